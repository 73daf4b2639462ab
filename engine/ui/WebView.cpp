#include "engine/ui/WebView.h"

#include <cctype>
#include <string_view>

#include "engine/net/HttpClient.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {

constexpr float kMargin = 16;
/// More than anybody reads in a frame, in bytes: a longer page would cost memory and time at every frame.
constexpr size_t kLongestText = 30000;

std::string lower(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    return result;
}

/// The element's name, with a "/" in front at its end.
std::string nameOf(std::string_view tag) {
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
    mText = Text::create("", TextStyle{}.font, 24);
    mText->setAnchorPoint({0, 1});
    mText->setTextColor({60, 40, 20});
    addChild(mText, 0);
    setBackgroundColor({250, 243, 224});
    return true;
}

void WebView::loadUrl(const std::string& url) {
    mRequest = std::make_shared<int>();
    HttpClient::getInstance().send({.url = url},
                                   [this, request = std::weak_ptr(mRequest)](const auto& response) {
                                       if (request.expired()) return;
                                       mText->setString(response.succeeded ? readText(response.body) : "");
                                       layOut();
                                   });
}

void WebView::setContentSize(Size size) {
    ScrollView::setContentSize(size);
    if (mText) layOut();
}

void WebView::layOut() {
    Size view = getContentSize();
    mText->setContentSize({std::max(1.0f, view.width - 2 * kMargin), 0});
    setInnerContainerSize({view.width, mText->getContentSize().height + 2 * kMargin});
    mText->setPosition(kMargin, getInnerContainerSize().height - kMargin);
}

std::string WebView::readText(const std::string& html) {
    std::string text, small;  // the page in lower-case letters, once it is needed
    auto newLine = [&] {
        while (!text.empty() && text.back() == ' ')
            text.pop_back();
        if (!text.empty() && text.back() != '\n') text += '\n';
    };
    for (size_t at = 0; at < html.size(); ++at) {
        char c = html[at];
        if (text.size() >= kLongestText && !isInsideCharacter(c)) return text + "……";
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
                if (small.empty()) small = lower(html);
                size_t close = small.find("</" + name, end);
                if (close == std::string::npos) break;
                at = html.find('>', close);
                if (at == std::string::npos) break;
            } else if (startsLine(name)) {
                newLine();
            }
        } else if (c == '&') {
            appendEntity(text, html, at);
        } else if (std::isspace(static_cast<unsigned char>(c))) {
            if (!text.empty() && text.back() != ' ' && text.back() != '\n') text += ' ';
        } else {
            text += c;
        }
    }
    newLine();
    if (!text.empty()) text.pop_back();
    return text;
}

}  // namespace engine
