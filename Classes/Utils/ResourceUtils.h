/// The one place that knows where an asset lies: relative paths from resource ids and names.
#pragma once

#include <string>

class ResourceUtils {
public:
    // Icons and pictures.
    static std::string getSmallIconPath(int resId);
    static std::string getSmallIconPath(std::string name);
    static std::string getCornerIconPatn(std::string name);
    static std::string getHalfCardPath(int resId);
    static std::string getHeroCompleteCardPath(int resId);
    static std::string getHeroCardPath(int resId);
    static std::string getHeroChipPath(int resId);
    static std::string getFateIconPath(int fateId);
    static std::string getStarSpritePath(int id);
    static std::string getMazeIconPath(int id);
    static std::string getFightSkillText(int id);
    static std::string getFightTipsText(int id);
    static std::string getChatNpcPath(int id);
    static std::string getTaskIconPath(int iconId);
    static std::string getNickNamePath(int titleId);
    static std::string getHeroTalentPath(int level);

    // Given with their extension.
    static std::string getIconGlobalPath(const std::string& fileName);
    static std::string getIconJobPath(const std::string& fileName);

    // The star camp.
    static std::string getStarCampPathById(int id);
    static std::string getStarCampPathByStr(std::string name);
    static std::string getStarCampDiPathById(int id);
    static std::string getStarCampDiPathByStr(std::string name);
    static std::string getStarCampBuffPathById(int id);

    // Folders, ending in a slash.
    static std::string getFighterSkeletonPath(int resId);
    static std::string getSkillSkeletonPath(int effectId);
    static std::string getFightBgPath(int backgroundId);
    static std::string getUIPath(std::string layoutName);

    // Layouts of the guide, and sounds.
    static std::string getGuideResPath(const std::string& layoutName);
    static std::string getSoundMusicPath(const std::string& key);
    static std::string getSoundEffectPath(const std::string& key);
};
