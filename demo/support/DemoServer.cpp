/*
 * Runs the server as a child process and talks to it in two ways. A pipe to its input is held open
 * as its lifeline, and its output is read once, for the line that names its ports. After that,
 * everything is asked by HTTP on the web port, and the answers are read as JSON. The destructor
 * asks for the last unknown commands while the server still runs, then closes the lifeline and
 * waits.
 */
#include "support/DemoServer.h"

#include <curl/curl.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <memory>
#include <stdexcept>

#include "core/GameSettings.h"
#include "core/JsonRead.h"

namespace {

// Curl may call this several times for one answer, so it appends. Returning any other number than
// the bytes given would make the transfer fail.
size_t collect(char* bytes, size_t size, size_t count, void* text) {
    static_cast<std::string*>(text)->append(bytes, size * count);
    return size * count;
}

// The wrapping lets a bare list or value be parsed as part of an object: `[7,9]` becomes
// `{"list":[7,9]}`. An empty answer is no JSON and throws.
Json::Value readList(const std::string& text) {
    Json::Value root;
    if (!json::parse("{\"list\":" + text + "}", root)) throw std::runtime_error("no JSON: " + text);
    return root["list"];
}

}  // namespace

DemoServer::DemoServer(const std::string& keptIn, bool controls) {
    // Its time is a local one, and the game's luck falls by the second: the same on machines of all zones.
    setenv("TZ", "UTC", 0);
    // An existing TZ is kept, since `setenv` got 0. This process takes the zone up here, the child
    // through `environ`.
    tzset();
    int input[2], output[2];
    // Closed on exec, so that no other child keeps this server alive.
    if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipes");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    // The copies made by dup2 stay open across the exec, while the pipes' original ends close.
    posix_spawn_file_actions_adddup2(&actions, input[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
    std::string settings = mFiles.folder().path() + "settings.json";
    std::vector<std::string> arguments = {DEMO_SERVER, "--with-parent", "--still", "--game", "0",   "--web",
                                          "0",         "--settings",    settings,  "--keep", keptIn};
    if (controls) arguments.push_back("--controls");
    // Pointers are taken after the last argument is added: a growing vector would move the strings
    // and leave them dangling.
    std::vector<char*> pointers;
    for (std::string& argument : arguments)
        pointers.push_back(argument.data());
    pointers.push_back(nullptr);
    int error = posix_spawn(&mProcess, DEMO_SERVER, &actions, nullptr, pointers.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(input[0]);
    // With this end still open here, a server that dies early would never cause an end of file,
    // and the read below would wait forever.
    close(output[1]);
    mInput = input[1];
    std::FILE* lines = fdopen(output[0], "r");
    // Blocks until the server has told both ports or its output ends.
    bool ready = error == 0 && std::fscanf(lines, "ready game=%d web=%d", &mGamePort, &mWebPort) == 2;
    std::fclose(lines);
    if (!ready) throw std::runtime_error("the demo server doesn't start");

    // The settings path given to the server lies in the folder that is searched first, so they are
    // read again once it is ready.
    GameSettings::reload();
}

DemoServer::~DemoServer() {
    // An exception must not leave a destructor.
    try {
        if (onUnknownCommand)
            for (int command : takeUnknownCommands())
                onUnknownCommand(command);
    } catch (const std::runtime_error&) {
        // The server has died, and has said why.
    }
    // Must come before the wait: the server lives as long as its input is open.
    close(mInput);
    waitpid(mProcess, nullptr, 0);
}

std::string DemoServer::control(const std::string& action, const std::string& body) {
    std::unique_ptr<CURL, void (*)(CURL*)> request(curl_easy_init(), curl_easy_cleanup);
    std::string answer, url = "http://127.0.0.1:" + std::to_string(mWebPort) + "/control/" + action;
    curl_easy_setopt(request.get(), CURLOPT_URL, url.c_str());
    curl_easy_setopt(request.get(), CURLOPT_NOSIGNAL, 1L);
    // Makes an HTTP status of 400 or above an error, which throws below.
    curl_easy_setopt(request.get(), CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(request.get(), CURLOPT_WRITEFUNCTION, collect);
    curl_easy_setopt(request.get(), CURLOPT_WRITEDATA, &answer);
    // A body makes it a POST, otherwise it is a GET. Curl doesn't copy these bytes, but `body`
    // outlives the request. The explicit size lets it hold zero bytes.
    if (!body.empty()) {
        curl_easy_setopt(request.get(), CURLOPT_POSTFIELDSIZE, static_cast<long>(body.size()));
        curl_easy_setopt(request.get(), CURLOPT_POSTFIELDS, body.data());
    }
    if (curl_easy_perform(request.get()) != CURLE_OK)
        throw std::runtime_error("the demo server refuses " + action);
    return answer;
}

Json::Value DemoServer::ask(const std::string& action, const std::string& body) {
    return readList(control(action, body));
}

std::vector<int> DemoServer::takeUnknownCommands() {
    std::vector<int> commands;
    for (const Json::Value& command : ask("unknown"))
        commands.push_back(command.asInt());
    return commands;
}

Json::Value DemoServer::received() {
    return readList(control("received"));
}

std::vector<int> DemoServer::receivedCommands() {
    std::vector<int> commands;
    for (const Json::Value& request : received())
        commands.push_back(request["command"].asInt());
    return commands;
}

std::string DemoServer::lastBody(int command) {
    std::string body;
    // Runs on to the end, so a later match replaces an earlier one.
    for (const Json::Value& request : received())
        if (request["command"] == command) body = request["body"].asString();
    return body;
}

Json::Value DemoServer::requests() {
    return readList(control("requests"));
}
