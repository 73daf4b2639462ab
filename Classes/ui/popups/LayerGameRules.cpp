#include "ui/popups/LayerGameRules.h"

#include "Utils/DisplayConstants.h"
#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"
#include "ui/Kit.h"

using namespace engine;

namespace {

constexpr float kFontSize = 24, kLineHeight = 32;
constexpr float kGap = 40;  ///< above a heading's middle, and from there to its text
constexpr float kHeadingHeight = 64;
constexpr float kLeftShift = 40;

std::vector<std::string> split(const std::string& text, const char* mark) {
    std::vector<std::string> pieces;
    if (!text.empty()) StringFormat::split(pieces, text, mark);
    return pieces;
}

std::string textOf(const std::string& id) {
    RowData* row = DataManager::getInstance()->searchRulesTextById(std::atoi(id.c_str()));
    return row ? row->getStringData("rule") : "";
}

/// A section's paragraphs with an empty line between each two.
struct Body {
    std::string text;
    float height = 0;
};

Body join(const std::vector<std::string>& paragraphs, float width) {
    const int lineLength = std::max(1, static_cast<int>(width));
    Body body;
    for (const std::string& paragraph : paragraphs) {
        if (&paragraph != &paragraphs.front()) {
            body.text += "\n\n";
            body.height += kLineHeight;
        }
        const auto length =
            static_cast<int>(Text::create(paragraph, kCommonFont, kFontSize)->getContentSize().width);
        const int lines = (length + lineLength - 1) / lineLength;
        body.text += paragraph;
        body.height += static_cast<float>(lines) * kLineHeight;
    }
    return body;
}

}  // namespace

std::vector<labelAndPlayDes> LayerGameRules::parseDesByRuleId(int ruleId) {
    std::vector<labelAndPlayDes> sections;
    RowData* row = DataManager::getInstance()->searchRulesLabelById(ruleId);
    if (!row) return sections;
    for (const std::string& id : split(row->getStringData("label"), "|"))
        sections.push_back({textOf(id), {}});
    const auto groups = split(row->getStringData("ruleId"), "|");
    for (size_t i = 0; i < std::min(groups.size(), sections.size()); ++i)
        for (const std::string& id : split(groups[i], ";"))
            sections[i].playDes.push_back(textOf(id));
    return sections;
}

bool LayerGameRules::init(int ruleId) {
    if (!initPopup("Image/UIHelp/UIHelp.ExportJson", "", "Btn_Close")) return false;
    setContent(parseDesByRuleId(ruleId));

    auto* view = getRoot()->need<ScrollView>("ScrollView_Help");
    auto* bar = CustomScrollBar::create();
    bar->initScrollBar(view->getContentSize().height);
    bar->setPosition(view->getPosition() - Vec2{6, 0});
    bar->follow(view);
    getRoot()->need<Widget>("Img_di2")->addChild(bar);
    return true;
}

void LayerGameRules::setContent(const std::vector<labelAndPlayDes>& sections) {
    auto* view = getRoot()->need<ScrollView>("ScrollView_Help");
    auto* heading = getRoot()->need<Text>("Lab_Tga");
    auto* underline = getRoot()->need<Widget>("Img_TgaLine");
    auto* paragraphs = getRoot()->need<Text>("Lab_Rule");
    for (Widget* pattern : std::initializer_list<Widget*>{heading, underline, paragraphs})
        pattern->setVisible(false);

    const float width = paragraphs->getContentSize().width;
    std::vector<Body> bodies;
    float height = 0;
    for (const labelAndPlayDes& section : sections) {
        bodies.push_back(join(section.playDes, width));
        height += bodies.back().height + kHeadingHeight + kGap;
    }
    view->setInnerContainerSize({view->getInnerContainerSize().width, height});

    auto place = [view](Widget* pattern, Vec2 at) {
        Widget* copy = pattern->clone();
        copy->setPosition(at);
        copy->setVisible(true);
        view->addChild(copy, 1);
        return copy;
    };
    auto write = [&](Text* pattern, float y, const std::string& words, Rgb outline) {
        auto* text = static_cast<Text*>(place(pattern, {pattern->getPositionX() - kLeftShift, y}));
        text->setString(words);
        setTextAddStroke(text, outline, 2);
        return text;
    };
    heading->setAnchorPoint({0.5f, 0.5f});
    paragraphs->setAnchorPoint({0.5f, 1});
    float y = view->getInnerContainerSize().height - kGap;
    for (size_t i = 0; i < sections.size(); ++i) {
        const float x = write(heading, y, sections[i].label, {127, 104, 14})->getPositionX();
        place(underline, {x, y - 30});
        write(paragraphs, y - kGap, bodies[i].text, {121, 17, 17})->setContentSize({width, bodies[i].height});
        y -= kGap + bodies[i].height + kGap;
    }
}
