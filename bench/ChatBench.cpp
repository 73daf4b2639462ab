// What a flood of chat lines costs while the chat window is open in the city.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <string>
#include <vector>

#include "core/login/DataCollection.h"
#include "core/tables/DataManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Director.h"
#include "player/Tour.h"
#include "social/chat/ChatCommand.h"
#include "social/chat/ChatController.h"

using namespace engine;

namespace {

constexpr int kLines = 1000;

/// Guild lines cost the most: they are stored in two channels.
std::string messageOf(int first, int count) {
    Json::Value message = jsonObject({{"result", 1}});
    for (int number = first; number < first + count; ++number)
        message["data"]["msgList"].append(
            jsonObject({{"msgtype", kChatGuild},
                        {"msgstr", "今晚八点聚义厅议事，各位不要迟到" + std::to_string(number)},
                        {"nickName", "侠客" + std::to_string(number % 100)},
                        {"characterId", 900000 + number % 100},
                        {"vipLvl", number % 16},
                        {"msgtime", "2027-03-10 10:00:00"}}));
    return json::write(message);
}

class Chatter : public Tour {
public:
    Chatter() {
        setLogSink([](const std::string&) {});
        start();
        tap("btn_liaotian");
        pass(1);
    }

    /// One message a frame, as the connection hands them over. Gives each frame's milliseconds.
    std::vector<double> flood(int linesAMessage) {
        std::vector<double> times;
        for (int sent = 0; sent < kLines; sent += linesAMessage) {
            const auto deliver = [message = messageOf(mSaid + sent, linesAMessage)](float) {
                ChatController::getInstance()->onRecvMessage(kChatLines, message.c_str());
            };
            Director::getInstance().getRunningScene()->scheduleOnce("flood", deliver);
            const double before = player().getBusyTime();
            player().frame();
            drawCalls = std::max(drawCalls, player().rehearseDrawing());
            times.push_back((player().getBusyTime() - before) * 1000);
        }
        mSaid += kLines;
        pass(1);
        expect("不要迟到" + std::to_string(mSaid - 1));
        return times;
    }

    int drawCalls = 0;

private:
    int mSaid = 0;
};

/// The main thread's time for the frames of a flood, and what it leaves behind that an earlier one didn't.
void chatFlood(benchmark::State& state) {
    DataCollection::clearData();
    DataManager::destroyInstance();  // other timings bring tables of their own
    {
        const auto linesAMessage = static_cast<int>(state.range(0));
        Chatter chatter;
        chatter.flood(linesAMessage);
        const auto objects = static_cast<double>(Ref::getLivingCount());
        const auto bytes = static_cast<double>(TextureCache::getLivingBytes());
        std::vector<double> times;
        for (auto _ : state)
            times = chatter.flood(linesAMessage);
        std::ranges::sort(times);
        state.counters["median_ms"] = times[times.size() / 2];
        state.counters["busiest_ms"] = times.back();
        state.counters["draw_calls"] = chatter.drawCalls;
        state.counters["more_objects"] = static_cast<double>(Ref::getLivingCount()) - objects;
        state.counters["more_texture_bytes"] = static_cast<double>(TextureCache::getLivingBytes()) - bytes;
    }
    setLogSink([](const std::string&) {});  // the tour has given the log back to the terminal
}
BENCHMARK(chatFlood)->ArgName("linesAMessage")->Arg(1)->Arg(50)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
