/*
 * Compares the player's account as the game's models hold it with the one that the server gives
 * for "read". `checkAccount` builds a `Comparison`, whose constructor does the work: tables pair a
 * JSON key with a member of the game's record, and each mismatch becomes a sentence in one shared
 * list. `tell` joins that list, and an empty text means that both sides agree. A first mismatch is
 * looked at again after a short wait, and what is still there then is thrown as a failure.
 */
#include "player/AccountCheck.h"

#include <algorithm>
#include <set>

#include "campaign/ChapterModel.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"

namespace {

// Differences beyond this number are counted in the message but not spelled out.
constexpr size_t kMostTold = 6;

/// A number by its name in the replies.
template <class Record>
struct Field {
    const char* key;
    // A pointer to an `int` member, so a table can't take a field of any other type.
    int Record::*member;
};

constexpr Field<tagMainParam> kRole[] = {
    {"id", &tagMainParam::id},
    {"gold", &tagMainParam::gold},
    {"coin", &tagMainParam::coin},
    {"power", &tagMainParam::power},
    {"maxPower", &tagMainParam::maxPower},
    {"energy", &tagMainParam::energy},
    {"maxEnergy", &tagMainParam::maxEnergy},
    {"vipLevel", &tagMainParam::vipLevel},
    {"vipexp", &tagMainParam::vipexp},
    {"hunTiandan", &tagMainParam::hunTiandan},
    {"jiuZhuandan", &tagMainParam::jiuZhuandan},
    {"credit", &tagMainParam::credit},
    {"quenching", &tagMainParam::quenching},
    {"score", &tagMainParam::score},
    {"trials", &tagMainParam::trials},
    {"bangpaiId", &tagMainParam::bangpaiId},
};

constexpr Field<tagTradingStatus> kToday[] = {
    {"powerNum", &tagTradingStatus::powerNum},
    {"energyNum", &tagTradingStatus::energyNum},
    {"actionNum", &tagTradingStatus::actionNum},
    {"coinNum", &tagTradingStatus::coinNum},
    {"activityNum", &tagTradingStatus::activityNum},
    {"towerNum", &tagTradingStatus::towerNum},
    {"arenashopNum", &tagTradingStatus::arenashopNum},
    {"trailshopNum", &tagTradingStatus::trailshopNum},
    {"factionshopNum", &tagTradingStatus::factionshopNum},
    {"hunTiandanNum", &tagTradingStatus::hunTiandanNum},
    {"jiuZhuandanNum", &tagTradingStatus::jiuZhuandanNum},
    {"goldshopNum", &tagTradingStatus::goldshopNum},
};

constexpr Field<HeroParam> kHero[] = {
    {"templateId", &HeroParam::templateId},
    {"level", &HeroParam::level},
    {"exp", &HeroParam::exp},
    {"stars", &HeroParam::stars},
    {"advLvl", &HeroParam::advLvl},
    {"battleflag", &HeroParam::battleflag},
    {"battlePower", &HeroParam::battlePower},
    {"head", &HeroParam::head},
    {"body", &HeroParam::body},
    {"weapon", &HeroParam::weapon},
    {"earring", &HeroParam::earring},
    {"warhorse", &HeroParam::warhorse},
    {"warbook", &HeroParam::warbook},
    {"atkID", &HeroParam::atkID},
    {"a_sklID", &HeroParam::a_sklID},
    {"p1_sklID", &HeroParam::p1_sklID},
    {"p2_sklID", &HeroParam::p2_sklID},
    {"p3_sklID", &HeroParam::p3_sklID},
};

constexpr Field<tagTOOL_INFO> kItem[] = {
    {"templateId", &tagTOOL_INFO::templateId}, {"stack", &tagTOOL_INFO::stack},
    {"warePetId", &tagTOOL_INFO::warePetId},   {"advLvl", &tagTOOL_INFO::advLvl},
    {"level", &tagTOOL_INFO::level},           {"exp", &tagTOOL_INFO::exp},
};

constexpr Field<tagFightRecordBarrier> kStage[] = {
    {"star", &tagFightRecordBarrier::star},
    {"daycount", &tagFightRecordBarrier::daycount},
    {"buycount", &tagFightRecordBarrier::buycount},
};

// The models are read once, while the object is made. What changes afterwards needs a new
// `Comparison`.
class Comparison {
public:
    explicit Comparison(const Json::Value& server) {
        const Json::Value& record = server["record"];
        compare("", MainModel::getInstance()->getMainParam(), record, kRole);
        compare("", MainModel::getInstance()->getTradingStatus(), record, kToday);
        // These three parts wait until their model is loaded. Otherwise what the server lists
        // could be told as missing here, though the game just hasn't asked for it.
        if (HeroModel::getInstance()->isLoaded()) compareHeroes(server["heroes"]);
        if (ToolModel::getInstance()->isInit()) compareItems(server["items"]);
        if (ChapterModel::getInstance()->isRecordLoaded())
            compareStages(json::get(json::get(server["state"], "campaign"), "chapters"));
    }

    // With 8 differences, the text has the first six, parted by commas, and ends in " and 2 more".
    std::string tell() const {
        std::string text;
        for (size_t i = 0; i < std::min(mDifferences.size(), kMostTold); ++i)
            text += (i > 0 ? ", " : "") + mDifferences[i];
        if (mDifferences.size() > kMostTold)
            text += " and " + std::to_string(mDifferences.size() - kMostTold) + " more";
        return text;
    }

private:
    void compare(const std::string& what, int here, int atServer) {
        if (here != atServer)
            mDifferences.push_back(what + " is " + std::to_string(here) + " here and " +
                                   std::to_string(atServer) + " at the server");
    }

    // Goes through a table and hands each pair of numbers to the overload above. The size of the
    // table is deduced, so a new row in it is compared without a change here.
    template <class Record, size_t Count>
    void compare(const std::string& whose, const Record& here, const Json::Value& atServer,
                 const Field<Record> (&fields)[Count]) {
        for (const Field<Record>& field : fields)
            compare(whose + field.key, here.*field.member, json::getInt(atServer, field.key));
    }

    // Looks both ways: first each of the server's heroes is sought in the game, then the game's
    // heroes are sought among the ids met on the way.
    void compareHeroes(const Json::Value& atServer) {
        std::set<int> known;
        for (const Json::Value& entry : atServer) {
            const std::string name = "hero " + json::getString(entry, "name");
            // `insert` gives the place of the id whether it is new or was there before, so noting
            // the id and looking it up take one step, and an id that comes twice does no harm.
            const HeroParam* hero =
                HeroModel::getInstance()->searchHeroById(*known.insert(json::getInt(entry, "id")).first);
            if (!hero) {
                mDifferences.push_back(name + " is missing here");
                continue;
            }
            compare(name + "'s ", *hero, entry, kHero);
            // Fates are compared for main heroes alone; for the others the numbers in the table
            // are enough.
            if (!hero->isMainHero()) continue;
            std::vector<int> fates;
            for (const Json::Value& fate : json::getArray(entry, "fateList"))
                fates.push_back(json::toInt(fate));
            // The order of the fates doesn't matter, but how often each occurs does: 3, 5, 5
            // matches 5, 3, 5 and not 3, 3, 5.
            if (!std::ranges::is_permutation(fates, hero->fateList))
                mDifferences.push_back(name + " has other fates at the server");
        }
        for (const HeroParam* hero : HeroModel::getInstance()->getHeroList())
            if (!known.contains(hero->id))
                mDifferences.push_back("hero " + hero->name + " is unknown to the server");
    }

    void compareItems(const Json::Value& atServer) {
        // Several items may share a template, so the message carries the item's own id as well.
        const auto nameOf = [](int id, int templateId) {
            return "item " + std::to_string(templateId) + " (id " + std::to_string(id) + ")";
        };
        std::set<int> known;
        for (const Json::Value& entry : atServer) {
            const int id = *known.insert(json::getInt(entry, "id")).first;
            const std::string name = nameOf(id, json::getInt(entry, "templateId"));
            if (const tagTOOL_INFO* item = ToolModel::getInstance()->GetToolInfo(id))
                compare(name + "'s ", *item, entry, kItem);
            else
                mDifferences.push_back(name + " is missing here");
        }
        // The other direction: an item that the game holds and the server hasn't listed.
        for (const auto& [id, item] : ToolModel::getInstance()->getToolList())
            if (!known.contains(id))
                mDifferences.push_back(nameOf(id, item.templateId) + " is unknown to the server");
    }

    // Works on a local record of the game's stages. Those that the server lists are compared and
    // struck off, and the rest is compared with an empty entry at the end.
    void compareStages(const Json::Value& atServer) {
        const ChapterModel& campaign = *ChapterModel::getInstance();
        tagFightRecordChapterStory here;
        campaign.getFightRecordData(here);
        for (auto chapter = atServer.begin(); chapter != atServer.end(); ++chapter) {
            // The server keys its chapters by number, "3" for chapter 3. `stoi` throws for a key
            // that doesn't start with one.
            const int chapterId = std::stoi(chapter.name());
            for (const Json::Value& entry : json::getArray(*chapter, "gkrecord")) {
                const int id = json::getInt(entry, "id");
                // The square brackets make a fresh entry where the game has none, so such a stage
                // is compared by its default numbers instead of being skipped.
                compareStage(id, here.barriers[chapterId][id], entry);
                int next = 0;
                // A stage won with at least one star has to have opened the one after it. Nothing
                // is asked where `getNextBarrier` finds no next stage.
                if (json::getInt(entry, "star") > 0 && campaign.getNextBarrier(id, next) &&
                    !campaign.findRecord(next))
                    mDifferences.push_back("stage " + std::to_string(next) + " isn't open here");
                // Struck off, or the last loop would compare this stage again with an empty entry
                // and tell of differences that don't exist.
                here.barriers[chapterId].erase(id);
            }
            const Json::Value& opened = json::getArray(*chapter, "rewards");
            // Whether a box was taken is compared as 0 or 1, so a message may read "star box 2 of
            // chapter 3 is 0 here and 1 at the server".
            for (int box : {1, 2, 3})
                compare("star box " + std::to_string(box) + " of chapter " + chapter.name(),
                        campaign.isGetStarReward(chapterId, box),
                        std::ranges::count(opened, Json::Value(box)) > 0);
        }
        // Those that are open and not yet fought.
        for (const auto& [chapterId, stages] : here.barriers)
            for (const auto& [id, stage] : stages)
                compareStage(id, stage, {});
    }

    // `atServer` may be null, for a stage that the game alone has. It then agrees only if its
    // numbers are what `getInt` gives for a missing key.
    void compareStage(int id, const tagFightRecordBarrier& here, const Json::Value& atServer) {
        compare("stage " + std::to_string(id) + "'s ", here, atServer, kStage);
    }

    std::vector<std::string> mDifferences;
};

}  // namespace

void checkAccount(Tour& tour) {
    const auto compare = [&tour] {
        tour.hearServer();
        return Comparison(tour.server().ask("read")).tell();
    };
    // Stamina comes back on both sides, but the game counts the seconds up to two ticks apart from the server.
    constexpr float kTicks = 3;
    if (compare().empty()) return;
    // A difference in timing is gone after the wait, while a real one stays. Both sides are read
    // anew, so the message tells the second look and not the first.
    tour.pass(kTicks);
    if (const std::string differences = compare(); !differences.empty())
        throw Tour::Failure("the account isn't the server's: " + differences);
}
