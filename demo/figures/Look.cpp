/*
 * Reads figures from a text file, a kind and its values on each line, and answers questions about
 * them. A "figure" line opens a new one. Lines for a skin wait in changes until the figure is
 * complete, because a skin is a copy of the whole look with its own lines laid over it. A missing
 * kind gives "none", the fallback or, for colours, an exception.
 */
#include "demo/figures/Look.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

namespace figures {

std::vector<Look> Look::read(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error("can't read " + path);
    std::vector<Look> looks;
    std::map<std::string, std::map<std::string, std::vector<std::string>>> changes;
    auto finish = [&] {
        for (auto& [skin, words] : changes) {
            Look look = looks.back();
            // Without this a skin would carry copies of the skins finished before it.
            look.skins.clear();
            for (auto& [kind, values] : words)
                look.mWords[kind] = values;
            looks.back().skins[skin] = look;
        }
        changes.clear();
    };
    std::string line;
    while (std::getline(file, line)) {
        std::istringstream words(line);
        std::string kind, word;
        if (!(words >> kind) || kind[0] == '/') continue;
        if (kind == "figure") {
            if (!looks.empty()) finish();
            words >> looks.emplace_back().id;
            continue;
        }
        if (looks.empty()) throw std::runtime_error(path + ": a line before the first figure: " + line);
        // One character after "skin" names a skin, as in "skin2"; plain "skin" is an ordinary
        // kind, the colour.
        bool ofSkin = kind.rfind("skin", 0) == 0 && kind.size() == 5;
        std::string skin = kind;
        if (ofSkin) words >> kind;
        std::vector<std::string> values;
        while (words >> word && word[0] != '/')
            values.push_back(word);
        (ofSkin ? changes[skin] : looks.back().mWords)[kind] = values;
    }
    if (!looks.empty()) finish();
    return looks;
}

std::string Look::word(const std::string& kind) const {
    auto found = mWords.find(kind);
    return found == mWords.end() || found->second.empty() ? "none" : found->second[0];
}

Color Look::color(const std::string& kind, size_t n) const {
    auto found = mWords.find(kind);
    if (found != mWords.end()) {
        for (const std::string& value : found->second) {
            // Counts colours alone: in "topknot #2a2230 #aa3322" the second colour is n = 1.
            if (value[0] == '#' && n-- == 0) return Color::parse(value);
        }
    }
    throw std::runtime_error("figure " + std::to_string(id) + " lacks a colour of its " + kind);
}

double Look::number(const std::string& kind, double fallback) const {
    auto found = mWords.find(kind);
    return found == mWords.end() ? fallback : std::stod(found->second.at(0));
}

}  // namespace figures
