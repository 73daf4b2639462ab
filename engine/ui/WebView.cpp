/*
 * Fetches a web page and shows it as a column of text labels in a scroll view. An answer to
 * loadUrl() goes through read(), which boils the HTML down to lines; these are kept in mLines, and
 * layOut() builds the labels from them. A change of size runs only layOut() again, so it needs no
 * new download. The token in mRequest decides whether an answer still counts.
 */
#include "engine/ui/WebView.h"

#include <algorithm>
#include <cctype>
#include <string_view>

#include "engine/net/HttpClient.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {

constexpr float kMargin = 16;
/// More than anybody reads in a frame, in bytes: a longer page would cost memory and time at every frame.
constexpr size_t kLongestText = 30000;
constexpr size_t kLeastOfLine = 100;  ///< that the shortest line counts for

/// How the lines of a page look: its text first, then the headings by their level.
struct Look {
    float size;
    Rgb color;
    float above;  ///< the space before it
};
// Indexed by Line::heading: 0 is the text, 1 the page's heading, and the last entry serves every
// deeper level too.
constexpr Look kLooks[] = {{24, {60, 40, 20}, 8}, {34, {150, 36, 16}, 4}, {27, {150, 36, 16}, 22}};

std::string lower(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    return result;
}

/// The element's name, with a "/" in front at its end.
std::string nameOf(std::string_view tag) {
    // The search skips a leading slash, so that "/p " gives "/p", while "br/" gives "br".
    size_t end = tag.find_first_of(" \t\r\n/", tag.empty() || tag[0] != '/' ? 0 : 1);
    return lower(tag.substr(0, end));
}

bool startsLine(const std::string& name) {
    for (const char* block :
         {"br", "p", "/p", "div", "/div", "li", "h1", "/h1", "h2", "/h2", "h3", "/h3", "tr"})
        if (name == block) return true;
    return false;
}

/// Of a character's UTF-8 bytes, any but the first.
bool isInsideCharacter(char byte) {
    return (byte & 0xc0) == 0x80;
}

// Leaves the index on the entity's last character, because the caller's loop steps on by one. An
// entity that isn't in the table gives a plain "&", and the rest of it follows as ordinary text.
void appendEntity(std::string& text, std::string_view html, size_t& at) {
    static constexpr std::pair<std::string_view, std::string_view> kEntities[] = {
        {"&nbsp;", " "}, {"&lt;", "<"}, {"&gt;", ">"}, {"&amp;", "&"}, {"&quot;", "\""}};
    for (auto [entity, character] : kEntities) {
        if (html.substr(at, entity.size()) != entity) continue;
        text += character;
        at += entity.size() - 1;
        return;
    }
    text += '&';
}

}  // namespace

bool WebView::init() {
    if (!ScrollView::init()) return false;
    setAnchorPoint({0.5f, 0.5f});
    return true;
}

void WebView::loadUrl(const std::string& url) {
    // The view holds the only strong reference. A newer request or the view's end therefore
    // expires the older callback's weak one, which is checked before anything of the view is used.
    mRequest = std::make_shared<int>();
    HttpClient::getInstance().send({.url = url},
                                   [this, request = std::weak_ptr(mRequest)](const auto& response) {
                                       if (request.expired()) return;
                                       mLines = read(response.succeeded ? response.body : "");
                                       layOut();
                                   });
}

void WebView::setContentSize(Size size) {
    ScrollView::setContentSize(size);
    layOut();
}

void WebView::layOut() {
    getInnerContainer()->removeAllChildren();
    const Size view = getContentSize();
    float height = kMargin;
    std::vector<std::pair<Text*, float>> texts;  // with their distance from the top
    for (const Line& line : mLines) {
        const Look& look = kLooks[std::min<size_t>(line.heading, std::size(kLooks) - 1)];
        auto* text = Text::create(line.text, TextStyle{}.font, look.size);
        text->setTextColor(look.color);
        text->setAnchorPoint({0, 1});
        if (line.heading == 1) text->setAlign(Align::Middle);
        // The lower bound keeps the width positive in a narrow frame: 20 wide less two margins of
        // 16 would be -12.
        text->setContentSize({std::max(1.0f, view.width - 2 * kMargin), 0});
        height += look.above;
        texts.push_back({text, height});
        height += text->getContentSize().height;
        addChild(text, 0);
    }
    // Positions count from the bottom, but the texts were measured from the top, so they are
    // placed only now that the total height is known. The height is read back so that they fit the
    // size that the container really has.
    setInnerContainerSize({view.width, height + kMargin});
    for (auto [text, fromTop] : texts)
        text->setPosition(kMargin, getInnerContainerSize().height - fromTop);
}

std::vector<WebView::Line> WebView::read(const std::string& html) {
    std::vector<Line> lines(1);
    std::string small;  // the page in lower-case letters, once it is needed
    int heading = 0;
    size_t length = 0;  // of the finished lines
    // Closes the open line, which is always the last in the vector. An empty one is used again, so
    // neighbouring blocks leave no blank lines between them.
    auto newLine = [&] {
        std::string& text = lines.back().text;
        while (!text.empty() && text.back() == ' ')
            text.pop_back();
        if (!text.empty()) {
            // Short lines count for 100 bytes, as each becomes a label of its own: 300 lines of
            // one letter already reach the limit of 30000.
            length += std::max(text.size(), kLeastOfLine);
            lines.emplace_back();
        }
        lines.back().heading = heading;
    };
    for (size_t at = 0; at < html.size(); ++at) {
        char c = html[at];
        // The cut waits for the start of a character, so a UTF-8 sequence is never split.
        if (length + lines.back().text.size() >= kLongestText && !isInsideCharacter(c)) {
            lines.back().text += "……";
            return lines;
        }
        if (html.compare(at, 4, "<!--") == 0) {
            size_t end = html.find("-->", at);
            if (end == std::string::npos) break;
            at = end + 2;
        } else if (c == '<') {
            size_t end = html.find('>', at);
            if (end == std::string::npos) break;
            std::string name = nameOf(std::string_view(html).substr(at + 1, end - at - 1));
            at = end;
            if (name == "script" || name == "style" || name == "title") {
                // Lowering goes byte by byte, so an offset found in this copy is valid in the page
                // as well.
                if (small.empty()) small = lower(html);
                size_t close = small.find("</" + name, end);
                if (close == std::string::npos) break;
                at = html.find('>', close);
                if (at == std::string::npos) break;
            } else if (startsLine(name)) {
                // Of the names that start a line, those with "h" are h1 to h3, so the second
                // character is a digit. The level must be set before newLine(), which gives it to
                // the line that opens.
                if (name[0] == 'h') heading = name[1] - '0';
                if (name.starts_with("/h")) heading = 0;
                newLine();
            }
        } else if (std::string& text = lines.back().text; c == '&') {
            appendEntity(text, html, at);
        } else if (std::isspace(static_cast<unsigned char>(c))) {
            if (!text.empty() && text.back() != ' ') text += ' ';
        } else {
            text += c;
        }
    }
    // If the last line has text, this opens an empty one behind it; either way the line taken off
    // next is empty.
    newLine();
    lines.pop_back();
    return lines;
}

}  // namespace engine
