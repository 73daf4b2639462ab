/*
 * Keeps a fighter's HP, skills and buffs, and works out the attributes that the rules fight with.
 * The final attributes are added up from mAttr and the present buffs at each call, so nothing
 * needs refreshing when a buff comes or goes. After initHp, HP moves through onHarm, which also
 * empties the buff list on death. A skill slot keeps its object once it is filled, and a later id
 * loads new data into it. onChange uses these same setters to turn the fighter into a monster in
 * the middle of a battle.
 */
#include "battle/rules/Fighter.h"

#include <algorithm>

#include "battle/rules/skills/ActiveSkill.h"
#include "battle/rules/skills/BuffSkill.h"
#include "battle/rules/skills/NormalSkill.h"
#include "battle/rules/skills/RushSkill.h"
#include "battle/rules/skills/TriggerSkill.h"
#include "core/tables/DataManager.h"

namespace {

/// Far above all that lives, and low enough that the HP of a whole side can be added up.
constexpr int64_t kMostHp = 1'000'000'000'000'000;

/// Fills an empty slot, or makes the skill that is there another one; a bad id changes nothing.
template <class Skill>
void setSkill(engine::Own<Skill>& slot, int skillId, Fighter* owner) {
    // Reusing the object keeps pointers to it valid, such as the state machine's current skill,
    // when onChange swaps the skills.
    if (slot) {
        slot->init(skillId);
        return;
    }
    slot = Skill::create(skillId);
    // setAttacker also copies the owner's cell and side into the skill's result, so these are best
    // set before the skills.
    if (slot) slot->setAttacker(owner);
}

}  // namespace

Fighter::Fighter() = default;
Fighter::~Fighter() = default;

Fighter* Fighter::create() {
    return engine::handOver(new Fighter, true);
}

void Fighter::initHp(int64_t maxHp, int64_t hp) {
    // A negative HP becomes 0, which isAlive counts as dead.
    mMaxHp = std::clamp<int64_t>(maxHp, 0, kMostHp);
    mHp = mStartHp = std::clamp<int64_t>(hp, 0, kMostHp);
}

float Fighter::getPercentHP() const {
    if (mMaxHp <= 0) return 0;
    // The product is made in float and the division in double, so HP above 2^24 is rounded to
    // float precision first. 50 of 200 HP gives 5000 / 200 = 25.
    double hundredfold = static_cast<float>(mHp) * 100.0f;
    return static_cast<float>(hundredfold / static_cast<double>(mMaxHp));
}

void Fighter::onHarm(int delta) {
    // Both ends are capped: 30 HP with -50 ends at 0, and 90 of 100 HP with +20 ends at 100.
    mHp = std::min(std::max<int64_t>(mHp + delta, 0), mMaxHp);
    // This empties the list in place, so a loop over mBuffs must not go on after an onHarm that
    // may kill.
    if (!isAlive()) mBuffs.clear();
}

int Fighter::onBlood(int value) {
    int heal = 0;
    // The first buff that yields at least 1 heals, and later ones add nothing. A result below 1
    // means that no healing took place. The amount returned is the one before the cap at full HP.
    for (auto& buff : mBuffs) {
        heal = buff->doBlood(value);
        if (heal < 1) continue;
        onHarm(heal);
        break;
    }
    return heal;
}

void Fighter::setNormalSkill(int skillId) {
    setSkill(mNormalSkill, skillId, this);
}

void Fighter::setActiveSkill(int skillId) {
    setSkill(mActiveSkill, skillId, this);
}

void Fighter::setRushSkill(int skillId) {
    setSkill(mRushSkill, skillId, this);
}

void Fighter::setBuffSkill(int skillId) {
    setSkill(mBuffSkill, skillId, this);
}

void Fighter::setTriggerSkill(int skillId) {
    setSkill(mTriggerSkill, skillId, this);
}

BuffInfo Fighter::addBuff(AbstractBuff* buff) {
    mBuffs.emplace_back(buff);
    return buff->getInfo();
}

BuffInfo Fighter::removeBuff(AbstractBuff* buff) {
    // The record is taken before the erase, which may drop the last reference to the buff.
    BuffInfo info = buff->getInfo();
    auto place = std::find(mBuffs.begin(), mBuffs.end(), buff);
    if (place != mBuffs.end()) mBuffs.erase(place);
    return info;
}

void Fighter::decreaseBuffRound(BuffUpdates& out) {
    // Expired buffs are gathered first, since removeBuff erases from mBuffs and would break the
    // loop over it. The owning copies keep them alive until their records are written.
    std::vector<engine::Own<AbstractBuff>> expired;
    for (auto& buff : mBuffs)
        if (buff->decreaseRound()) expired.push_back(buff);
    BuffUpdateParam update;
    for (auto& buff : expired)
        update.removed.push_back(removeBuff(buff));
    // A fighter gets an entry even when nothing ran out. emplace does not replace an entry that
    // the cell already has, so the map should hold one side and one count-down.
    out.emplace(mPos, std::move(update));
}

bool Fighter::hasBuff(BUFF_TYPE type) const {
    return std::any_of(mBuffs.begin(), mBuffs.end(), [type](auto& buff) { return buff->getType() == type; });
}

float Fighter::withBuffs(float base, double (AbstractBuff::*addition)() const) const {
    // Buff shares are added, not multiplied: a base of 100 with shares of 15 and -5 gives 110.
    float value = base;
    for (auto& buff : mBuffs)
        value = static_cast<float>(value + (buff.get()->*addition)());
    return value;
}

float Fighter::getFinalAtk() const {
    float atk = withBuffs(static_cast<float>(mAttr.atk), &AbstractBuff::atkAddition);
    // AbstractSkill::baseDamage relies on this floor, as it keeps its division away from a defence
    // of 0.
    return atk >= 1 ? atk : 1;
}

float Fighter::getFinalPDef() const {
    return withBuffs(static_cast<float>(mAttr.pdd), &AbstractBuff::defAddition);
}

float Fighter::getFinalMDef() const {
    return withBuffs(static_cast<float>(mAttr.mdd), &AbstractBuff::mdefAddition);
}

float Fighter::getFinalCrit() const {
    return withBuffs(mAttr.criPrb, &AbstractBuff::critAddition);
}

float Fighter::getFinalDodge() const {
    return withBuffs(mAttr.miss, &AbstractBuff::dodgeAddition);
}

float Fighter::getFinalHitPrb() const {
    return withBuffs(mAttr.hit, &AbstractBuff::hitAddition);
}

float Fighter::getFinalCritRes() const {
    return withBuffs(mAttr.criRes, &AbstractBuff::critResAddition);
}

float Fighter::getFinalCritCoe() const {
    return withBuffs(mAttr.criCoe, &AbstractBuff::critCoeAddition);
}

float Fighter::getFinalDamCoe() const {
    return withBuffs(mAttr.damCoe, &AbstractBuff::damageUpAddition);
}

float Fighter::getFinalDamRes() const {
    return withBuffs(mAttr.damRes, &AbstractBuff::damageDownAddition);
}

bool Fighter::onChange(int monsterId) {
    const RowData* row = DataManager::getInstance()->searchMonsterById(monsterId);
    // The row is checked before anything is written, so an unknown id leaves the fighter as it
    // was.
    if (!row) return false;
    mAttr.tagTyp = row->getIntData("tagTyp");
    mAttr.atkTyp = row->getIntData("atkTyp");
    mAttr.pdd = row->getIntData("pdd");
    mAttr.atk = row->getIntData("atk");
    int64_t hp = row->getLongData("hp");
    // This also moves the starting HP, so getStartHp now gives the monster's value.
    initHp(hp, hp);
    mAttr.mdd = row->getIntData("mdd");
    mAttr.criPrb = row->getFloatData("criPrb");
    mAttr.criCoe = row->getFloatData("criCoe");
    mAttr.ctrPrb = row->getFloatData("ctrPrb");
    mAttr.miss = row->getFloatData("miss");
    mAttr.hit = row->getFloatData("hit");
    mAttr.criRes = row->getFloatData("criRes");
    // These two are not read from the row; setting them to 0 keeps the earlier fighter's values
    // from carrying over.
    mAttr.damCoe = 0;
    mAttr.damRes = 0;
    setNormalSkill(row->getIntData("atkID"));
    setActiveSkill(row->getIntData("a_sklID"));
    setRushSkill(row->getIntData("p1_sklID"));
    // The buff skill's slot is not touched here and stays as it was.
    setTriggerSkill(row->getIntData("p3_sklID"));
    return true;
}
