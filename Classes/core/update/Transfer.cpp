#include "core/update/Transfer.h"

#include <curl/curl.h>

#include <filesystem>
#include <fstream>
#include <memory>

#include "engine/base/Log.h"

namespace transfer {
namespace {

constexpr long kWhole = 200, kPartial = 206, kNothingLeft = 416;
constexpr long kLongestSilence = 5;  // seconds
constexpr size_t kLargestText = 1 << 20;

/// One GET request.
class Request {
public:
    Request(const std::string& url, unsigned connectionTimeout) {
        set(CURLOPT_URL, url.c_str());
        // The address of a package is the server's word, and mustn't name a file of the device.
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_CONNECTTIMEOUT, static_cast<long>(connectionTimeout));
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, kLongestSilence);
        set(CURLOPT_WRITEFUNCTION, receive);
        set(CURLOPT_WRITEDATA, this);
        set(CURLOPT_XFERINFOFUNCTION, tick);
        set(CURLOPT_XFERINFODATA, this);
        set(CURLOPT_NOPROGRESS, 0L);
    }

    void startAt(int64_t offset) { set(CURLOPT_RANGE, (std::to_string(offset) + "-").c_str()); }

    /// True when all of an answer has come, whatever its status.
    bool perform() {
        const CURLcode result = curl_easy_perform(mHandle.get());
        if (result != CURLE_OK)
            engine::logInfo("UpgradeManager", "a transfer ended: %s", curl_easy_strerror(result));
        return result == CURLE_OK;
    }

    long status() const {
        long status = 0;
        curl_easy_getinfo(mHandle.get(), CURLINFO_RESPONSE_CODE, &status);
        return status;
    }

    // Either ends the request with false.
    std::function<bool(std::string_view)> onData;
    std::function<bool()> onTick;

private:
    template <class Value>
    void set(CURLoption option, Value value) {
        curl_easy_setopt(mHandle.get(), option, value);
    }

    static size_t receive(char* bytes, size_t, size_t count, void* self) {
        return static_cast<Request*>(self)->onData({bytes, count}) ? count : 0;
    }

    static int tick(void* self, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
        auto& onTick = static_cast<Request*>(self)->onTick;
        return onTick && !onTick();
    }

    std::unique_ptr<CURL, void (*)(CURL*)> mHandle{curl_easy_init(), curl_easy_cleanup};
};

}  // namespace

std::optional<std::string> fetchText(const std::string& url, unsigned connectionTimeout) {
    std::string text;
    Request request(url, connectionTimeout);
    request.onData = [&text](std::string_view bytes) { return text.append(bytes).size() <= kLargestText; };
    if (!request.perform() || request.status() != kWhole) return std::nullopt;
    return text;
}

Result download(const std::string& url, const std::string& path, unsigned connectionTimeout,
                const Progress& progress) {
    const int64_t start = fileLength(path);
    std::ofstream file(path, std::ios::binary | std::ios::app);
    if (!file) return Result::CannotWrite;

    Request request(url, connectionTimeout);
    auto bringsData = [&request] { return request.status() == kWhole || request.status() == kPartial; };
    int64_t length = start;
    bool first = true;
    if (start > 0) request.startAt(start);
    request.onData = [&](std::string_view bytes) {
        if (!bringsData()) return false;
        if (first && request.status() == kWhole) {  // the server knows no ranges
            file = std::ofstream(path, std::ios::binary);
            length = 0;
        }
        first = false;
        length += std::ssize(bytes);
        if (length > kLargestFile) return false;
        return file.write(bytes.data(), std::ssize(bytes)) && progress(length);
    };
    request.onTick = [&] { return progress(length); };
    const bool ended = request.perform();
    file.close();
    if (length > kLargestFile) {
        std::error_code ignored;
        std::filesystem::remove(path, ignored);
        return Result::TooLarge;
    }
    if (file.fail()) return Result::CannotWrite;
    // An earlier download may have broken just behind its last byte: the digest will tell.
    if (start > 0 && request.status() == kNothingLeft) return Result::Complete;
    return ended && bringsData() ? Result::Complete : Result::Failed;
}

int64_t fileLength(const std::string& path) {
    std::error_code error;
    const auto length = std::filesystem::file_size(path, error);
    return error ? 0 : static_cast<int64_t>(length);
}

}  // namespace transfer
