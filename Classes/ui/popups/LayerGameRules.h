/// The help popup: a feature's rules, as a page of headed sections from "RULE.d" and "RULE_DES.d".
///     showPopup(LayerGameRules::create(RULES_ARENA));
#pragma once

#include <string>
#include <vector>

#include "ui/kit/PopupLayer.h"

/// The rows of "RULE.d".
enum RULE_ID : int {
    RULES_ARENA = 1001,
    RULES_TOWER = 1002,
    RULES_AFFECTION = 1003,
    RULES_SIGN = 1004,
    RULES_WORLD_BOSS = 1005,
    RULES_STAR_CAMP = 1006,
    RULES_GUILD = 1007,
    RULES_LIMIT_TIME_HERO = 1008,
    RULES_LIMIT_TIME_BOX = 1009,
    RULES_GUILD_ACTIVITY = 1010,
};

/// One section: its heading and its paragraphs.
struct labelAndPlayDes {
    std::string label;
    std::vector<std::string> playDes;
};

class LayerGameRules : public PopupLayer {
public:
    /// An id without a row gives an empty page.
    static LayerGameRules* create(int ruleId) { return engine::create<LayerGameRules>(ruleId); }
    bool init(int ruleId);

    static std::vector<labelAndPlayDes> parseDesByRuleId(int ruleId);

private:
    using PopupLayer::init;

    void setContent(const std::vector<labelAndPlayDes>& sections);
};
