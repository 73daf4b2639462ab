// Paints the pictures that the demo's lists ask for, those alone whose line is new or whose file is gone.
//
//     make_pictures FOLDER LIST...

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

/// What was painted last time: the line of each file. Everything counts as new when the painter itself is
/// newer.
static std::map<std::string, std::string> readRecord(const fs::path& record, const fs::path& painter) {
    std::map<std::string, std::string> lines;
    std::error_code error;
    if (fs::last_write_time(painter, error) > fs::last_write_time(record, error) || error) return lines;
    std::ifstream in(record);
    for (std::string path, line; std::getline(in, path) && std::getline(in, line);)
        lines[path] = line;
    return lines;
}

int main(int argc, char** argv) {
    if (argc < 3) {
        std::cerr << "Usage: make_pictures FOLDER LIST...\n";
        return 2;
    }
    fs::path folder = argv[1], record = folder / ".pictures";
    std::atomic<int> mistakes = 0;
    std::mutex speaking;
    auto complain = [&](const std::string& what) {
        std::lock_guard lock(speaking);
        std::cerr << what << "\n";
        ++mistakes;
    };

    auto before = readRecord(record, argv[0]);
    std::map<std::string, std::string> now;
    std::vector<paint::Order> orders;
    for (int i = 2; i < argc; ++i)
        for (auto& order : paint::readOrders(argv[i], complain)) {
            if (!now.emplace(order.path, order.line).second) {
                complain(order.source + ": " + order.path + " is already on a list");
                continue;
            }
            if (auto it = before.find(order.path);
                it == before.end() || it->second != order.line || !fs::exists(folder / order.path))
                orders.push_back(std::move(order));
        }
    for (const auto& [path, line] : before)
        if (!now.count(path)) fs::remove(folder / path);

    std::atomic<size_t> next = 0;
    auto work = [&] {
        for (size_t i; (i = next++) < orders.size();) {
            const paint::Order& order = orders[i];
            paint::Painter painter = paint::findLook(order.look);
            if (!painter) {
                std::string known;
                for (const auto& name : paint::lookNames())
                    known += " " + name;
                complain(order.source + ": no look \"" + order.look + "\"; there are" + known);
                continue;
            }
            paint::Picture picture(order.width, order.height);
            painter(picture, order);
            if (!picture.save((folder / order.path).string())) complain("Can't write " + order.path);
        }
    };
    std::vector<std::thread> painters;
    for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 1u, 8u); ++i)
        painters.emplace_back(work);
    for (auto& painter : painters)
        painter.join();
    if (mistakes) return 1;

    fs::create_directories(folder);
    std::ofstream out(record);
    for (const auto& [path, line] : now)
        out << path << "\n" << line << "\n";
    std::cout << orders.size() << " of " << now.size() << " pictures painted\n";
    return 0;
}
