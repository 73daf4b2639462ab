/*
 * Turns a text list into one Order per picture and answers questions about the words left on each
 * line. A raw line is first multiplied by the rows of a table, then by its braces, and only then
 * cut into words, so a table cell may itself bring braces that spread. A folder line stays in
 * force until the next one, which makes the order of lines matter. What can't be used is reported
 * through the callback, and reading goes on with the next line.
 */
#include "Order.h"

#include <algorithm>
#include <fstream>
#include <sstream>

namespace paint {
namespace {

/// Words apart; what stands in quotes is one, with its first quote kept as a mark.
std::vector<std::string> split(const std::string& line) {
    // `red "a b"` becomes `red` and `"a b`. The kept quote is how readOrders tells a caption from
    // a plain word; it also keeps an empty caption from being dropped as an empty word.
    std::vector<std::string> words;
    std::string word;
    bool quoted = false;
    for (char c : line) {
        if (c == '"') {
            quoted = !quoted;
            if (quoted) word += c;
        } else if (!quoted && std::isspace(static_cast<unsigned char>(c))) {
            if (!word.empty()) words.push_back(word);
            word.clear();
        } else {
            word += c;
        }
    }
    if (!word.empty()) words.push_back(word);
    return words;
}

/// "{1..3}" and "{a,b}" in a line give one line each, with "{}" standing for the same value.
std::vector<std::string> spread(const std::string& line) {
    size_t open = line.find('{'), close = line.find('}', open);
    // Only the first pair of braces is looked at. If that is "{}", there is no value to put in and
    // the line stays as it is.
    if (open == std::string::npos || close == std::string::npos || close == open + 1) return {line};
    std::string inside = line.substr(open + 1, close - open - 1);
    std::vector<std::string> values;
    if (size_t dots = inside.find(".."); dots != std::string::npos) {
        // Both ends count, so "{1..3}" gives 1, 2 and 3, and leading zeros are lost. A range that
        // runs backwards gives no lines at all, which readOrders reports.
        int last = std::atoi(inside.c_str() + dots + 2);
        for (int i = std::atoi(inside.c_str()); i <= last && values.size() < 10000; ++i)
            values.push_back(std::to_string(i));
    } else {
        std::stringstream parts(inside);
        for (std::string part; std::getline(parts, part, ',');)
            values.push_back(part);
    }
    std::vector<std::string> lines;
    for (const auto& value : values) {
        std::string one = line;
        one.replace(open, close - open + 1, value);
        for (size_t at; (at = one.find("{}")) != std::string::npos;)
            one.replace(at, 2, value);
        lines.push_back(one);
    }
    return lines;
}

std::vector<std::string> cells(const std::string& row) {
    std::vector<std::string> result(1);
    for (char c : row) {
        // Each comma separates, even between quotes. Dropping '\r' keeps Windows line ends out of
        // the last column's name and cells.
        if (c == ',')
            result.emplace_back();
        else if (c != '\r')
            result.back() += c;
    }
    return result;
}

/// "each TABLE [but COLUMN=START]... LINE" gives the line once for every row, with the row's cells in the place
/// of their columns' names; rows whose cell starts so are left out.
std::vector<std::string> eachRow(const std::string& line, const std::string& folder) {
    std::istringstream words(line);
    std::string word, table;
    words >> word;
    if (word != "each") return {line};
    words >> table;
    std::string rest = line.substr(line.find(table) + table.size());
    std::vector<std::pair<std::string, std::string>> unwanted;
    // The stream only finds the words, while `rest` is cut from the line itself. So the word that
    // ends this loop is still in `rest`, with its spacing.
    while (words >> word && word == "but" && words >> word) {
        size_t equals = std::min(word.find('='), word.size() - 1);
        unwanted.emplace_back(word.substr(0, equals), word.substr(equals + 1));
        rest = rest.substr(rest.find(word) + word.size());
    }
    std::vector<std::string> lines;
    std::ifstream in(folder + table);
    std::string text;
    // The first row names the columns. If the table can't be opened, no row follows and the result
    // stays empty.
    std::getline(in, text);
    auto names = cells(text);
    while (std::getline(in, text)) {
        auto row = cells(text);
        // Short rows get empty cells, so that `row[i]` exists for each name.
        row.resize(names.size());
        std::string one = rest;
        bool leftOut = false;
        for (size_t i = 0; i < names.size(); ++i) {
            for (const auto& [column, start] : unwanted)
                leftOut = leftOut || (names[i] == column && row[i].starts_with(start));
            std::string place = "{" + names[i] + "}";
            for (size_t at; (at = one.find(place)) != std::string::npos;)
                one.replace(at, place.size(), row[i]);
        }
        // Rows that differ only in columns the line doesn't use would ask for the same picture
        // again, so equal lines are kept once.
        if (!leftOut && std::find(lines.begin(), lines.end(), one) == lines.end()) lines.push_back(one);
    }
    return lines;
}

}  // namespace

bool Order::has(const std::string& word) const {
    return std::find(words.begin(), words.end(), word) != words.end();
}

std::string Order::get(const std::string& key, const std::string& fallback) const {
    // The first match wins. The '=' must follow the key at once, so "edge" doesn't find "edges=1".
    for (const auto& word : words)
        if (word.size() > key.size() && word.starts_with(key) && word[key.size()] == '=')
            return word.substr(key.size() + 1);
    return fallback;
}

float Order::number(const std::string& key, float fallback) const {
    std::string text = get(key);
    // Text that isn't a number gives 0, not the fallback.
    return text.empty() ? fallback : std::strtof(text.c_str(), nullptr);
}

Color Order::color(const std::string& key, Color fallback) const {
    std::string text = get(key);
    return text.empty() ? fallback : rgb(static_cast<uint32_t>(std::strtoul(text.c_str(), nullptr, 16)));
}

uint32_t Order::seed() const {
    // Only the name between the last slash and the first dot counts: "a/x.png" and "b/x.jpg" share
    // a seed. Changing the sum changes what is drawn for existing names.
    std::string name = path.substr(path.rfind('/') + 1);
    uint32_t hash = 2166136261u;
    for (char c : name.substr(0, name.find('.')))
        hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
    return hash ^ (hash >> 15);
}

std::vector<Order> readOrders(const std::string& file,
                              const std::function<void(const std::string&)>& complain) {
    std::vector<Order> orders;
    std::ifstream in(file);
    if (!in) complain(file + ": can't be read");
    // Tables are looked for relative to the list's own folder; without a slash this is empty.
    std::string folder, text, place = file.substr(0, file.rfind('/') + 1);
    for (int number = 1; std::getline(in, text); ++number) {
        std::string source = file + ":" + std::to_string(number);
        std::vector<std::string> lines;
        for (const auto& row : eachRow(text, place))
            for (auto& one : spread(row))
                lines.push_back(std::move(one));
        if (lines.empty()) complain(source + ": the table is empty or missing");
        for (const auto& line : lines) {
            auto words = split(line);
            if (words.empty() || words[0][0] == '#') continue;
            if (words[0][0] == '[') {
                folder = words[0].substr(1, words[0].find(']') - 1) + "/";
                continue;
            }
            Order order;
            // The count is tested first, so that `words[1]` and `words[2]` exist.
            if (words.size() < 3 ||
                std::sscanf(words[1].c_str(), "%dx%d", &order.width, &order.height) != 2 || order.width < 1 ||
                order.height < 1 || order.width > 4096 || order.height > 4096) {
                complain(source + ": expected a file, a size such as 180x70, and a look");
                continue;
            }
            order.path = folder + words[0];
            order.look = words[2];
            for (size_t i = 3; i < words.size(); ++i) {
                if (words[i][0] == '"')
                    order.caption = words[i].substr(1);
                else
                    order.words.push_back(words[i]);
            }
            // This is the line after spreading, so it differs from picture to picture, while
            // `source` is the same for all that came from one line.
            order.line = line;
            order.source = source;
            orders.push_back(std::move(order));
        }
    }
    return orders;
}

}  // namespace paint
