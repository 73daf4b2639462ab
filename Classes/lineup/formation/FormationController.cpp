/*
 * Carries the player's edits of the line-up to the model and exchanges line-ups with the server,
 * for the normal formation and the trail alike. Touches select a hero first and then move him on
 * or off the field, with a FORMATION code as the answer. Which of the two line-ups is meant
 * follows from the model's mode at the moment of the call. Since the mode can change before a
 * reply comes, upload replies carry their own kind.
 */
#include "lineup/formation/FormationController.h"

#include <algorithm>
#include <utility>

#include "core/JsonRead.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"
#include "lineup/formation/FormationModel.h"
#include "ui/boxes/CustomPop.h"

namespace {

constexpr int kFormation = 10002;
constexpr int kUpload = 10003;
constexpr int kTrailFormation = 14032;
constexpr int kTrailUpload = 14033;

constexpr int kOnFieldLimit = 5;

FormationModel& model() {
    return *FormationModel::getInstance();
}

bool isTrail() {
    return model().getFormationMode() == FORMATION_TRAIL;
}

HeroParam* findHero(int heroId) {
    return HeroModel::getInstance()->searchHeroById(heroId);
}

/// A hero whom the player doesn't have would take a place that no touch could free.
std::vector<int> readCells(const Json::Value& list) {
    std::vector<int> cells;
    for (auto& cell : json::toArray(list))
        cells.push_back(findHero(json::toInt(cell)) ? json::toInt(cell) : -1);
    return cells;
}

}  // namespace

// --- loading and uploading

void FormationController::handleFormation() {
    if (isTrail()) return sendRequest(kTrailFormation);
    std::vector<int> cells(kFormationCells, -1);
    for (const HeroParam* hero : HeroModel::getInstance()->getOnBattleHero())
        if (hero->battleflag >= 1 && hero->battleflag <= kFormationCells)
            cells[hero->battleflag - 1] = hero->id;
    load(cells);
    // Must follow load: selectHero puts a hero on the field if he isn't there yet.
    procFirstEnter(cells);
}

void FormationController::load(const std::vector<int>& formation) {
    model().setOnFieldLimit(kOnFieldLimit);
    model().updateFormation(formation);
}

void FormationController::procFirstEnter(const std::vector<int>& formation) {
    for (int heroId : formation) {
        if (heroId == -1) continue;
        const HeroParam* hero = findHero(heroId);
        if (!hero) return;
        if (hero->isMainHero()) selectHero(heroId);
    }
}

void FormationController::procTrailFirstEnter(const std::vector<int>& formation) {
    auto first = std::find_if(formation.begin(), formation.end(), [](int heroId) { return heroId != -1; });
    if (first != formation.end()) selectHero(*first);
}

// An unchanged normal line-up is reported as uploaded without asking the server, while a trail
// line-up is sent every time.
int FormationController::handleFormationLocal() {
    if (!isTrail() && !model().isFormationChanged()) {
        model().procUploadFormation(true);
        return FORMATION_OK;
    }
    std::vector<int> cells;
    model().getFormation(cells, false);
    if (cells.size() < kFormationCells) return FORMATION_NOT_LOADED;
    sendRequest(isTrail() ? kTrailUpload : kUpload,
                {{"petList", jsonArray(cells)}, {"maxCombo", model().getMaxCombo()}});
    // Kept because the player may go on editing before the reply; what was accepted is this copy,
    // not the cells of that moment.
    if (!isTrail()) mSent = std::move(cells);
    return FORMATION_OK;
}

// --- edits

int FormationController::selectHero(int heroId) {
    const HeroParam* hero = heroId == -1 ? nullptr : findHero(heroId);
    if (!hero) return FORMATION_NO_HERO;
    model().setCurSelected(heroId, kNoCell);
    model().updateSkillInfo(heroId);
    if (model().isHeroOnField(heroId)) return FORMATION_OK;
    if (isTrail() && hero->trialHp < 1) return FORMATION_DEAD;
    return handleHeroField();
}

// Unlike selectHero, this goes on to handleHeroField for a hero on the field, so touching his cell
// takes him off. An empty cell is merely selected.
int FormationController::selectHeroByPos(HERO_POS pos) {
    if (pos == kNoCell) return FORMATION_NO_HERO;
    model().setCurSelected(-1, pos);
    const int heroId = model().getHeroAtPos(pos);
    if (heroId == -1) return FORMATION_OK;
    model().updateSkillInfo(heroId);
    return handleHeroField();
}

void FormationController::handleSelectEmptyPos(HERO_POS pos) {
    model().setCurSelected(-1, pos);
}

// Works on the model's selection, which must therefore be set before the call.
int FormationController::handleHeroField() {
    const int heroId = model().getSelectedHero();
    if (heroId == -1) return FORMATION_NO_HERO;
    return model().isHeroOnField(heroId) ? procHeroOffField(heroId) : procHeroOnField(heroId, kNoCell);
}

int FormationController::procHeroOnField(int heroId, HERO_POS pos) {
    if (!model().isLoaded()) return FORMATION_NOT_LOADED;
    // With a limit of 5, the fifth hero still gets in while four are on the field; the sixth is
    // refused.
    if (model().getHeroOnFieldCount() >= model().getOnFieldLimit()) return FORMATION_FULL;
    model().setHeroOnField(heroId, pos);
    return FORMATION_OK;
}

int FormationController::procHeroOffField(int heroId) {
    const HeroParam* hero = findHero(heroId);
    if (!hero) return FORMATION_NO_HERO;
    // The main hero can leave the field in the trail alone.
    if (hero->isMainHero() && !isTrail()) return FORMATION_MAIN_HERO;
    model().setHeroOffField(heroId);
    return FORMATION_OK;
}

int FormationController::handleSwapFormation(HERO_POS a, HERO_POS b) {
    model().swapFormation(a, b);
    return 1;
}

// The trail lets even the main hero leave, so its field can end up empty.
int FormationController::checkTrailFormation() {
    return model().getHeroOnFieldCount() == 0 ? FORMATION_EMPTY : FORMATION_OK;
}

// --- replies

FormationController::FormationController() {
    // The checked route hands over the data; the unchecked ones hand over the whole reply, whose
    // "result" the handler reads itself.
    route(kFormation, &FormationController::procFormation);
    routeUnchecked(kTrailFormation, &FormationController::procTrailFormation);
    // The flag is fixed by the command, so a reply knows its line-up whatever the mode is by then.
    for (int command : {kUpload, kTrailUpload})
        routeUnchecked(command, [this, trail = command == kTrailUpload](const Json::Value& root) {
            procUploadFormation(root, trail);
        });
}

void FormationController::procFormation(const Json::Value& data) {
    const std::vector<int> cells = readCells(json::get(data, "pets"));
    load(cells);
    procFirstEnter(cells);
}

void FormationController::procTrailFormation(const Json::Value& root) {
    if (!json::getBool(root, "result")) {
        CustomPop::show(json::getString(root, "msg"));
        return;
    }
    const Json::Value& data = json::get(root, "data");
    std::map<int, tagTrail_Formation_Attr> attributes;
    for (auto& entry : json::getArray(data, "petList")) {
        const int heroId = json::getInt(entry, "petId");
        // A repeated hero keeps his first entry here, while the hp below is overwritten by the
        // last.
        attributes.try_emplace(heroId, heroId, static_cast<float>(json::getDouble(entry, "battlePower")));
        HeroParam* hero = findHero(heroId);
        if (!hero) continue;
        hero->hp = json::getInt(entry, "fullHp");
        // Has to be set before procTrailFirstEnter, since selectHero turns away a hero whose
        // trialHp is below 1.
        hero->trialHp = json::getInt(entry, "hp");
    }
    HeroModel::getInstance()->trialRage = json::getInt(data, "nuqi");
    const std::vector<int> cells = readCells(json::get(data, "matrix"));
    // Handed over before load, so the attributes are in the model when the formation is updated.
    model().setTrailAttr(std::move(attributes));
    load(cells);
    procTrailFirstEnter(cells);
}

void FormationController::procUploadFormation(const Json::Value& root, bool trail) {
    const bool accepted = json::getBool(root, "result");
    // The player may have gone over to the other line-up meanwhile.
    if (trail == isTrail()) {
        if (accepted && !trail) model().setSaved(mSent);
        model().procUploadFormation(accepted);
    }
    // Accepted changes to the normal line-up are merged even if the player is in the trail by now,
    // as they concern the heroes themselves. Observers are told after the merge.
    if (!accepted || trail) return;
    const Json::Value& data = json::get(root, "data");
    mergeChanges(data, {Change::Player, Change::Heroes, Change::Items});
    HeroModel::getInstance()->notify(kFormation);
}
