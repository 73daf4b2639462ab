// Paints the pictures that the demo's lists ask for, those alone whose line or painter has changed or whose
// file is gone. PAINTERS is the folder of the painters' sources.
//
//     make_pictures FOLDER PAINTERS LIST...

#include <SDL.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <mutex>
#include <set>
#include <thread>

#include "paint/Looks.h"

namespace fs = std::filesystem;

/// A painter's file with all that it stands on: the headers beside it that it includes, and their sources.
static void gather(const fs::path& file, std::map<std::string, std::string>& texts) {
    std::ifstream in(file);
    auto name = file.filename().string();
    // The name is noted before its includes are followed, so headers that include each other, or
    // one that is met twice, end here. So does a header without a source beside it, as the file
    // doesn't open.
    if (!in || !texts.emplace(name, "").second) return;
    const std::string include = "#include \"";
    for (std::string line; std::getline(in, line);) {
        texts[name] += line + "\n";
        if (!line.starts_with(include)) continue;
        // What stands between the quotes; the path is then taken from the folder of the including
        // file.
        auto header = line.substr(include.size(), line.find('"', include.size()) - include.size());
        gather(file.parent_path() / header, texts);
        gather((file.parent_path() / header).replace_extension(".cpp"), texts);
    }
}

/// For each look a text that changes with the code that paints it.
static std::map<std::string, std::string> fingerprints(const fs::path& painters) {
    std::map<std::string, std::string> byFile, byLook;
    for (const auto& [name, look] : paint::Looks::all()) {
        // Looks that share a source file share its print, so the sources are gathered once for
        // each file.
        std::string& print = byFile[look.file];
        if (print.empty()) {
            std::map<std::string, std::string> texts;
            gather(painters / fs::path(look.file).filename(), texts);
            std::string all;
            // The map is sorted by file name, so the joined text doesn't depend on the order of
            // the includes.
            for (const auto& [file, text] : texts)
                all += text;
            // Serves only to be compared with the record; a different value means no more than
            // painting again.
            print = std::to_string(std::hash<std::string>{}(all));
        }
        byLook[name] = print;
    }
    return byLook;
}

/// What was painted last time: for each file, its look's fingerprint and its line.
static std::map<std::string, std::string> readRecord(const fs::path& record) {
    std::map<std::string, std::string> lines;
    std::ifstream in(record);
    // Two lines for each picture, the path and its recipe, as main() writes them. Without a record
    // the map stays empty and everything is painted.
    for (std::string path, line; std::getline(in, path) && std::getline(in, line);)
        lines[path] = line;
    return lines;
}

int main(int argc, char** argv) {
    if (argc < 4) {
        std::cerr << "Usage: make_pictures FOLDER PAINTERS LIST...\n";
        return 2;
    }
    fs::path folder = argv[1], record = folder / ".pictures";
    std::atomic<int> mistakes = 0;
    std::mutex speaking;
    // The painting threads call this too, so the lock keeps their messages apart and the count is
    // atomic.
    auto complain = [&](const std::string& what) {
        std::lock_guard lock(speaking);
        std::cerr << what << "\n";
        ++mistakes;
    };

    auto before = readRecord(record);
    auto prints = fingerprints(argv[2]);
    std::map<std::string, std::string> now;
    std::vector<paint::Order> orders;
    for (int i = 3; i < argc; ++i)
        for (auto& order : paint::readOrders(argv[i], complain)) {
            if (!prints.contains(order.look)) {
                std::string known;
                for (const auto& [name, print] : prints)
                    known += " " + name;
                complain(order.source + ": no look \"" + order.look + "\"; there are" + known);
                continue;
            }
            // When an order's glyph is itself the name of a look, the picture also depends on that
            // look's code, so its print joins the recipe.
            const auto sign = prints.find(order.get("glyph"));
            std::string recipe =
                prints[order.look] + " " + (sign == prints.end() ? "" : sign->second + " ") + order.line;
            // A path belongs to one order only; a second would overwrite the first one's picture.
            if (!now.emplace(order.path, recipe).second) {
                complain(order.source + ": " + order.path + " is already on a list");
                continue;
            }
            // New, changed or missing. The order is moved away last, when nothing here needs it
            // any more.
            if (auto it = before.find(order.path);
                it == before.end() || it->second != recipe || !fs::exists(folder / order.path))
                orders.push_back(std::move(order));
        }
    // Up to here nothing in the folder has been touched, and all the mistakes in the lists have
    // been told at once.
    if (mistakes) return 1;
    // Removes the pictures that no list asks for any longer. For this reason a call has to name
    // all the lists: those of a list left out would go.
    for (const auto& [path, line] : before)
        if (!now.count(path)) fs::remove(folder / path);

    std::atomic<size_t> next = 0;
    auto work = [&] {
        // The shared counter gives each index to one thread only, so none needs a lock to take an
        // order; a thread ends when the index passes the last.
        for (size_t i; (i = next++) < orders.size();) {
            const paint::Order& order = orders[i];
            paint::Picture picture(order.width, order.height);
            paint::Looks::all().at(order.look).paint(picture, order);
            if (!picture.save((folder / order.path).string())) complain("Can't write " + order.path);
        }
    };
    std::vector<std::thread> painters;
    // The number of processors may be given as 0 when it isn't known; then one thread paints.
    for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 1u, 8u); ++i)
        painters.emplace_back(work);
    for (auto& painter : painters)
        painter.join();
    // The old record stays after a failed picture, so the next run still sees the changed recipes
    // and paints them again.
    if (mistakes) return 1;

    fs::create_directories(folder);
    std::ofstream out(record);
    // Holds all pictures and not just those painted now, since the next run compares every order
    // with it.
    for (const auto& [path, line] : now)
        out << path << "\n" << line << "\n";
    std::cout << orders.size() << " of " << now.size() << " pictures painted\n";
    return 0;
}
