/*
 * Builds asset paths by joining a fixed folder, an id or name and mostly an extension. Nothing is
 * looked up or checked, so a path may name a file that doesn't exist; ResourceLoader tests for
 * that itself. The paths are relative, without a leading slash. Moving or renaming a folder of
 * assets means changing each function that spells it out.
 */
#include "Utils/ResourceUtils.h"

// The id is written in plain decimal without padding: 12 gives "Image/Icon/Small/12.png".
std::string ResourceUtils::getSmallIconPath(int resId) {
    return "Image/Icon/Small/" + std::to_string(resId) + ".png";
}

// For icons with a name instead of a number, in the same folder; the name comes without its
// extension.
std::string ResourceUtils::getSmallIconPath(std::string name) {
    return "Image/Icon/Small/" + name + ".png";
}

// Shares its folder with getIconGlobalPath, but adds the extension itself, so a name that already
// has one would end in ".png.png".
std::string ResourceUtils::getCornerIconPatn(std::string name) {
    return "Image/Icon/global/" + name + ".png";
}

std::string ResourceUtils::getHalfCardPath(int resId) {
    return "Image/Icon/halfcard/" + std::to_string(resId) + ".png";
}

std::string ResourceUtils::getHeroCompleteCardPath(int resId) {
    return "Image/Icon/integrityCard/" + std::to_string(resId) + ".png";
}

std::string ResourceUtils::getHeroCardPath(int resId) {
    return "Image/Icon/newcard/" + std::to_string(resId) + ".png";
}

// The folder is "shop", unlike the function's name.
std::string ResourceUtils::getHeroChipPath(int resId) {
    return "Image/Icon/shop/" + std::to_string(resId) + ".png";
}

std::string ResourceUtils::getFateIconPath(int fateId) {
    return "Image/Icon/Fate/" + std::to_string(fateId) + ".png";
}

std::string ResourceUtils::getStarSpritePath(int id) {
    return "Image/Icon/star/" + std::to_string(id) + ".png";
}

std::string ResourceUtils::getMazeIconPath(int id) {
    return "Image/Icon/maze/" + std::to_string(id) + ".png";
}

std::string ResourceUtils::getFightSkillText(int id) {
    return "Image/Icon/fightSkill/" + std::to_string(id) + ".png";
}

std::string ResourceUtils::getFightTipsText(int id) {
    return "Image/Icon/fightInfo/" + std::to_string(id) + ".png";
}

std::string ResourceUtils::getChatNpcPath(int id) {
    return "Image/Icon/ChatNpc/" + std::to_string(id) + ".png";
}

std::string ResourceUtils::getTaskIconPath(int iconId) {
    return "Image/Icon/task/" + std::to_string(iconId) + ".png";
}

std::string ResourceUtils::getNickNamePath(int titleId) {
    return "Image/Icon/nickname/" + std::to_string(titleId) + ".png";
}

// The level is part of a file name in the global folder: 3 gives "img_zizhi_3.png".
std::string ResourceUtils::getHeroTalentPath(int level) {
    return "Image/Icon/global/img_zizhi_" + std::to_string(level) + ".png";
}

std::string ResourceUtils::getIconGlobalPath(const std::string& fileName) {
    return "Image/Icon/global/" + fileName;
}

// Gives the same path as getIconGlobalPath; if the global icons move, both must change.
std::string ResourceUtils::getIconJobPath(const std::string& fileName) {
    return "Image/Icon/global/" + fileName;
}

std::string ResourceUtils::getStarCampPathById(int id) {
    return "Image/Icon/xingpan/" + std::to_string(id) + ".png";
}

std::string ResourceUtils::getStarCampPathByStr(std::string name) {
    return "Image/Icon/xingpan/" + name + ".png";
}

// Differs from getStarCampPathById by the prefix "btn_xingwei_" alone, within the same folder.
std::string ResourceUtils::getStarCampDiPathById(int id) {
    return "Image/Icon/xingpan/btn_xingwei_" + std::to_string(id) + ".png";
}

std::string ResourceUtils::getStarCampDiPathByStr(std::string name) {
    return "Image/Icon/xingpan/btn_xingwei_" + name + ".png";
}

// The prefix here is "img_", not "btn_": the same id names two different pictures.
std::string ResourceUtils::getStarCampBuffPathById(int id) {
    return "Image/Icon/xingpan/img_xingwei_" + std::to_string(id) + ".png";
}

std::string ResourceUtils::getFighterSkeletonPath(int resId) {
    return "Image/HeroAction/" + std::to_string(resId) + "/";
}

std::string ResourceUtils::getSkillSkeletonPath(int effectId) {
    return "Image/HeroEffect/" + std::to_string(effectId) + "/";
}

// The id belongs to the folder's name: 2 gives "Image/Fight/FightBg2/".
std::string ResourceUtils::getFightBgPath(int backgroundId) {
    return "Image/Fight/FightBg" + std::to_string(backgroundId) + "/";
}

// ResourceLoader adds the name once more and a number, so the sheets of "Bag" begin with
// "Image/Bag/Bag0.png".
std::string ResourceUtils::getUIPath(std::string layoutName) {
    return "Image/" + layoutName + "/";
}

// Here the layout's name is a file in one shared folder, not a folder of its own.
std::string ResourceUtils::getGuideResPath(const std::string& layoutName) {
    return "Image/UIguideChain1/" + layoutName + ".ExportJson";
}

std::string ResourceUtils::getSoundMusicPath(const std::string& key) {
    return "Sound/music/" + key + ".mp3";
}

// Effects are ".ogg" while music is ".mp3", so a sound can't change folders without being
// converted.
std::string ResourceUtils::getSoundEffectPath(const std::string& key) {
    return "Sound/effect/" + key + ".ogg";
}
