/// The heroes who stand in the protagonist's eight fate slots, and the bonus that each brings him.
#pragma once

#include <string>
#include <vector>

#include "core/LoadedFlag.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "engine/base/Geometry.h"

struct FateItemInfo {
    int petId = -1;
    std::string propTyp = {};  ///< the attribute that is raised, such as "hp"
    float propVal = 0;         ///< by what share
    float newVal = 0;          ///< rolled, and not yet accepted; 0: there is none
    int qua = 0;
    int newQua = 0;
    bool isTied = false;   ///< else he was only placed there, or has been released
    int pos = -1;          ///< 1 to 8
    bool hasRoll = false;  ///< the new value is the one that the server holds for him to accept
};

/// Its observers hear when fate pills were spent; the hero list's hear of every reply.
class FateModel : public Singleton<FateModel>, public Observable {
public:
    virtual ~FateModel() = default;

    void setInited() { mListLoaded = true; }
    bool isInited() const { return mListLoaded; }

    /// In place of the hero's entry, if he has one.
    void addFateItem(FateItemInfo info);
    void removeFateItem(int petId);
    /// Binds a hero who was placed.
    void updateFateInfo(int petId, std::string propTyp, float propVal, int qua);

    const std::vector<FateItemInfo>& getFateInfos() const { return mFates; }
    // Null when there is none. An entry lives until the next one is added or removed.
    FateItemInfo* getFateInfo(int petId);
    FateItemInfo* getFateInfoByPos(int pos);
    bool heroIsTiedFate(int petId);

    /// The price of binding and of rolling anew; false when the table names none.
    static bool getRefreshCost(int& itemId, int& count);

    // Empty for an attribute that has none.
    static std::string getAttriIconName(const std::string& propTyp);
    static std::string getFateAttriName(const std::string& propTyp);
    static engine::Rgb getColorByQua(int qua);
    /// "+5%".
    static std::string getBonusText(float value);

private:
    friend class Singleton<FateModel>;
    FateModel() = default;

    LoadedFlag mListLoaded;
    std::vector<FateItemInfo> mFates;
};
