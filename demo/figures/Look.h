/// How a figure looks, in words: "hair topknot #2a2230". Read from heroes.txt, which says what the words can
/// be.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "demo/figures/Paint.h"

namespace figures {

class Look {
public:
    /// All figures of the file, in its order.
    static std::vector<Look> read(const std::string& path);

    int id = 0;
    /// The skins besides the default one, each with its own look.
    std::map<std::string, Look> skins;

    /// "none" when the figure has nothing of the kind.
    std::string word(const std::string& kind) const;
    bool is(const std::string& kind, const std::string& word) const { return this->word(kind) == word; }
    /// The n-th colour after the word.
    Color color(const std::string& kind, size_t n = 0) const;
    double number(const std::string& kind, double fallback) const;

private:
    std::map<std::string, std::vector<std::string>> mWords;
};

}  // namespace figures
