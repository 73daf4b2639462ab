#include "affection/window/LoveStage.h"

#include "affection/LoveModel.h"
#include "affection/LoveRules.h"
#include "core/tables/DataManager.h"
#include "ui/Kit.h"
#include "ui/kit/Typewriter.h"

LoveStage::LoveStage(engine::Node* screen)
    : mScreen(screen),
      mRoot(loadLayout(screen, "Image/UIqingyuan/UIqingyuan.ExportJson", "Image/Bg/img_love_bg.jpg")),
      mTalkBox(mRoot->need("Img_duibai"), SlidingWidget::kBelow) {}

LOVE_HERO_INFO LoveStage::getHero() const {
    const LOVE_HERO_INFO* hero = LoveModel::getInstance()->getHeroByHeroId(mCurPetId);
    return hero ? *hero : LOVE_HERO_INFO();
}

void LoveStage::say(const std::string& line, std::function<void()> done) const {
    animationTalkOut(mTalkBox->need<engine::Text>("Lab_duibai"), line, std::move(done));
}

void LoveStage::setHeroRandSay(const std::string& column) const {
    if (auto line = love::pickTalk(DataManager::getInstance()->searchLoveHeroById(mCurPetId), column))
        say(*line);
}

void LoveStage::setHeroRandFingerSay(const std::string& column) const {
    if (auto line = love::pickTalk(DataManager::getInstance()->searchLoveFingerById(mCurPetId), column))
        say(*line);
}
