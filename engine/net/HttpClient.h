/// Requests to web services: they run on a thread of their own, the answers come back on the main thread.
///
///     client.send({.url = host + "/list"}, [](const engine::HttpResponse& response) { … });
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

namespace engine {

class Scheduler;

struct HttpRequest {
    std::string url;
    std::optional<std::string> body = {};  ///< with one it is a form post, without one a GET
    float timeout = 30;                    ///< seconds for everything, the connecting included
};

struct HttpResponse {
    bool succeeded = false;  ///< false for an error status too
    int status = 0;          ///< 0 when no answer came
    std::string body;
};

/// Lives on the main thread. Each request is answered exactly once, on a later frame, unless it was called
/// off.
class HttpClient {
public:
    using Callback = std::function<void(const HttpResponse&)>;

    /// The one that the game uses.
    static HttpClient& getInstance();

    explicit HttpClient(Scheduler& scheduler);
    /// Calls everything off: no callback runs from here on.
    ~HttpClient();

    void send(HttpRequest request, Callback callback = {});
    /// Calls off what is under way and ends the thread; the next request starts it again.
    void shutDown();

private:
    class Worker;

    void receive(uint64_t id, const HttpResponse& response);

    Scheduler& mScheduler;
    std::unordered_map<uint64_t, Callback> mWaiting;
    uint64_t mLastId = 0;
    std::shared_ptr<HttpClient*> mSelf;  // tells answers that still lie in the scheduler whether it is there
    std::unique_ptr<Worker> mWorker;
};

}  // namespace engine
