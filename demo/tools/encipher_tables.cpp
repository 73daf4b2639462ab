// Turns the demo's tables into what the game reads: encipher_tables DEMO_FOLDER ASSET_FOLDER
// Every tables/NAME.csv becomes Data/NAME.d under the key of settings.json, which is copied along.
// A row that is too short or too long, or an id that is there twice, is told with its line and fails.

#include <cstdio>
#include <filesystem>

#include "checkTable.h"
#include "core/GameSettings.h"
#include "core/net/TEACrypt.h"
#include "deriveRows.h"
#include "engine/system/Files.h"

int main(int count, char** arguments) {
    if (count != 3) {
        std::fputs("encipher_tables DEMO_FOLDER ASSET_FOLDER\n", stderr);
        return 2;
    }
    const std::string demo = std::string(arguments[1]) + "/", assets = std::string(arguments[2]) + "/";
    engine::Files::setSearchPaths({demo});
    TEACrypt crypt;
    crypt.setKey(GameSettings::getInstance().cipherKey.data());

    bool valid = true;
    bool written =
        engine::Files::makeFolder(assets + "Data") &&
        engine::Files::write(assets + "settings.json", engine::Files::read("settings.json").value_or(""));
    for (const auto& table : std::filesystem::directory_iterator(demo + "tables")) {
        auto csv = engine::Files::read(table.path().string());
        if (table.path().extension() != ".csv" || !csv) continue;
        csv = deriveRows(*csv, [](const std::string& name) {
            return engine::Files::read("tables/" + name + ".csv").value_or("");
        });
        for (const auto& mistake : checkTable(*csv)) {
            std::fprintf(stderr, "%s:%s\n", table.path().c_str(), mistake.c_str());
            valid = false;
        }
        crypt.encrypt(csv->data(), static_cast<unsigned>(csv->size()));
        written = written && engine::Files::write(assets + "Data/" + table.path().stem().string() + ".d",
                                                  {crypt.getBuffer(), crypt.getBufferSize()});
    }
    if (!written) std::fprintf(stderr, "encipher_tables: can't write to %s\n", assets.c_str());
    return written && valid ? 0 : 1;
}
