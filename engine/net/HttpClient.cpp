/*
 * Runs web requests through one curl multi handle on a worker thread and hands the answers to the
 * scheduler. `send` files the callback under a fresh number and gives the worker only that number
 * and the request. The worker's loop starts, drives and finishes transfers; `finish` passes number
 * and response to a function that posts them, and `receive` then looks the callback up. Calling
 * off therefore means dropping the entry: an answer whose number is no longer filed reaches
 * nobody.
 */
#include "engine/net/HttpClient.h"

#include <curl/curl.h>

#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Director.h"

namespace engine {
namespace {

/// No page or list of the game comes near it; what is larger counts as failed.
constexpr size_t kLargestBody = 32 << 20;

// curl calls this on the worker thread for each piece of a body; its size argument is always 1, so
// `count` is the number of bytes. Returning less than `count` makes curl break off the transfer
// with a write error, which `finish` sees as a failure even if the status was 200.
size_t append(char* bytes, size_t, size_t count, void* response) {
    std::string& body = static_cast<HttpResponse*>(response)->body;
    if (body.size() + count > kLargestBody) return 0;
    body.append(bytes, count);
    return count;
}

}  // namespace

/// The thread. It sees requests and answers, never the callbacks: those hold objects of the main thread.
class HttpClient::Worker {
public:
    using Deliver = std::function<void(uint64_t id, HttpResponse response)>;

    explicit Worker(Deliver deliver) : mDeliver(std::move(deliver)) {
        static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
        (void)ready;
        mMulti = curl_multi_init();
        mThread = std::thread([this] { run(); });
    }

    ~Worker() {
        {
            // The flag is set before the wakeup, so the loop finds it on its next round. The multi
            // handle may go only after the join, as `run` uses it to its last line.
            std::lock_guard lock(mMutex);
            mStopped = true;
        }
        curl_multi_wakeup(mMulti);
        mThread.join();
        curl_multi_cleanup(mMulti);
    }

    void add(uint64_t id, HttpRequest request) {
        {
            std::lock_guard lock(mMutex);
            mNew.push_back(std::make_unique<Transfer>(id, std::move(request)));
        }
        curl_multi_wakeup(mMulti);
    }

private:
    // Held by pointer and never moved once started: curl keeps the addresses of the body to send
    // and of `response` until the transfer is over.
    struct Transfer {
        Transfer(uint64_t id, HttpRequest request) : id(id), request(std::move(request)) {}
        ~Transfer() { curl_easy_cleanup(easy); }

        uint64_t id;
        HttpRequest request;
        HttpResponse response;
        CURL* easy = nullptr;
    };

    void run() {
        while (takeNew()) {
            int running = 0;
            curl_multi_perform(mMulti, &running);
            int left = 0;
            while (CURLMsg* message = curl_multi_info_read(mMulti, &left))
                if (message->msg == CURLMSG_DONE) finish(message->easy_handle, message->data.result);
            // Sleeps until there is traffic, a timer of curl's is due or somebody wakes it. A
            // wakeup that comes before the poll isn't lost: the poll then returns at once, so a
            // request added just after `takeNew` needn't wait the minute.
            curl_multi_poll(mMulti, nullptr, 0, 60000, nullptr);
        }
        // What is unfinished at the stop gets no answer. Each handle leaves the multi handle
        // before `clear` frees it.
        for (auto& [easy, transfer] : mTransfers)
            curl_multi_remove_handle(mMulti, easy);
        mTransfers.clear();
    }

    // Swaps the queue out under the lock and starts the transfers without it, so `add` never waits
    // for curl. False means stopped; what was still queued then is never started.
    bool takeNew() {
        std::vector<std::unique_ptr<Transfer>> fresh;
        {
            std::lock_guard lock(mMutex);
            if (mStopped) return false;
            fresh.swap(mNew);
        }
        for (auto& transfer : fresh)
            start(std::move(transfer));
        return true;
    }

    void start(std::unique_ptr<Transfer> transfer) {
        CURL* easy = transfer->easy = curl_easy_init();
        const HttpRequest& request = transfer->request;
        curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
        curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
        curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
        // Milliseconds: 30 becomes 30000. To curl, 0 means no limit.
        curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, append);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer->response);
        // An empty body still makes a POST. The size is given because the data may hold zero
        // bytes, and curl doesn't copy the data.
        if (request.body) {
            curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE,
                             static_cast<curl_off_t>(request.body->size()));
            curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body->data());
        }
        curl_multi_add_handle(mMulti, easy);
        mTransfers[easy] = std::move(transfer);
    }

    // Takes the transfer out of the map into a local, so the handle lives until the status is read
    // and is freed on return.
    void finish(CURL* easy, CURLcode result) {
        auto transfer = std::move(mTransfers.extract(easy).mapped());
        curl_multi_remove_handle(mMulti, easy);
        HttpResponse& response = transfer->response;
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        response.status = static_cast<int>(status);
        response.succeeded = result == CURLE_OK && status >= 200 && status < 300;
        // The address stays out of the log: its query holds what only the player and the service may know.
        if (result != CURLE_OK) logInfo("HttpClient", "a request failed: %s", curl_easy_strerror(result));
        mDeliver(transfer->id, std::move(response));
    }

    Deliver mDeliver;
    CURLM* mMulti = nullptr;
    std::mutex mMutex;  // guards the two below
    std::vector<std::unique_ptr<Transfer>> mNew;
    bool mStopped = false;
    // Used by the thread alone, hence outside the mutex.
    std::unordered_map<CURL*, std::unique_ptr<Transfer>> mTransfers;
    std::thread mThread;
};

HttpClient& HttpClient::getInstance() {
    static HttpClient client(Director::getInstance().getScheduler());
    return client;
}

HttpClient::HttpClient(Scheduler& scheduler)
    : mScheduler(scheduler), mSelf(std::make_shared<HttpClient*>(this)) {}

HttpClient::~HttpClient() {
    *mSelf = nullptr;
    // Joins the thread while `mScheduler` and `mSelf`, which its deliver function uses, still
    // exist.
    shutDown();
}

void HttpClient::send(HttpRequest request, Callback callback) {
    if (!mWorker) {
        // This function runs on the worker thread and only posts. The posted one holds its own
        // share of `mSelf`, so it can tell that the client is gone.
        mWorker = std::make_unique<Worker>([this](uint64_t id, HttpResponse response) {
            mScheduler.post([self = mSelf, id, response = std::move(response)] {
                if (*self) (*self)->receive(id, response);
            });
        });
    }
    mWaiting[++mLastId] = std::move(callback);
    mWorker->add(mLastId, std::move(request));
}

// Waits for the thread to end, then forgets the callbacks. `mLastId` goes on counting, so a late
// answer can't meet a newer request's callback.
void HttpClient::shutDown() {
    mWorker.reset();
    mWaiting.clear();
}

// The entry is taken out before the call, so a callback may send again or shut down without
// destroying the function that is running.
void HttpClient::receive(uint64_t id, const HttpResponse& response) {
    auto waiting = mWaiting.extract(id);
    // Called off while its answer lay in the scheduler.
    if (waiting.empty()) return;
    if (waiting.mapped()) waiting.mapped()(response);
}

}  // namespace engine
