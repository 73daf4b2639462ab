// How long the player waits for the config tables: 81 files of 5 MB together.

#include <benchmark/benchmark.h>

#include "core/GameSettings.h"
#include "core/net/TEACrypt.h"
#include "core/tables/DataManager.h"
#include "engine/system/Files.h"
#include "support/TempFolder.h"

namespace {

/// A table of the usual shape: an id, numbers, some lists and a text.
std::string makeTable(size_t size) {
    std::string csv = "id,name,type,level,hp,atk,factor,items,reward,desc\n";
    // Stops at the first row that reaches the size, so the table can be longer by part of a row.
    // The reward stands in quotes because it has a comma in it.
    for (int row = 1; csv.size() < size; ++row) {
        std::string id = std::to_string(10000 + row);
        csv += id + ",花木兰," + std::to_string(row % 5) + "," + std::to_string(row % 80) + ",1860," + id +
               ",0.35,12001|12002|12003,\"11001,50|11002,3000\",连射四名随机敌人，各三箭。\n";
    }
    return csv;
}

void loadTables(benchmark::State& state) {
    constexpr size_t kTogether = 5'000'000;
    TempFolder folder;
    folder.write("settings.json", R"({"cipherKey": "00112233445566778899aabbccddeeff"})");
    // Search paths and settings belong to the whole process, so they are kept here and put back at
    // the end.
    auto oldPaths = engine::Files::getSearchPaths();
    engine::Files::setSearchPaths({folder.path()});
    // Has to follow the new search path and come before the key is taken, or the key would be that
    // of other settings.
    GameSettings::reload();
    TEACrypt crypt;
    crypt.setKey(GameSettings::getInstance().cipherKey.data());
    // About 61,700 bytes for each of 81 files. All get the same text, so it is encrypted only
    // once.
    std::string csv = makeTable(kTogether / DataManager::getFiles().size());
    crypt.encrypt(csv.data(), csv.size());
    for (const char* file : DataManager::getFiles())
        folder.write(std::string("Data/") + file, {crypt.getBuffer(), crypt.getBufferSize()});

    for (auto _ : state) {
        // Destroying the old tables is left out of the time; the next getInstance() has to make
        // and load them anew.
        state.PauseTiming();
        DataManager::destroyInstance();
        state.ResumeTiming();
        benchmark::DoNotOptimize(DataManager::getInstance());
    }
    // Goes before the old paths return, so that nobody after this meets the made-up tables.
    DataManager::destroyInstance();
    engine::Files::setSearchPaths(oldPaths);
    GameSettings::reload();
}
BENCHMARK(loadTables)->Unit(benchmark::kMillisecond);

void decipher(benchmark::State& state) {
    std::string plain(5'000'000, 'x');
    TEACrypt crypt;
    crypt.encrypt(plain.data(), plain.size());
    // A copy, so that the input stays the same whatever decrypt() does with the object's own
    // buffer.
    std::string cipher(crypt.getBuffer(), crypt.getBufferSize());
    for (auto _ : state)
        crypt.decrypt(cipher.data(), cipher.size());
}
BENCHMARK(decipher)->Unit(benchmark::kMillisecond);

}  // namespace
