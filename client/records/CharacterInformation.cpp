/*
 * Answers questions about a hero by combining its stored numbers with the game's tables. vnum and
 * cnum select the rows for the hero, its skills and its costume, while star_rate, level and
 * trans_level select limits, costs and experience. Most methods only read; PushExp changes level
 * and exp.
 */
#include "client/records/CharacterInformation.h"

#include "client/data/Constants.h"
#include "client/data/Costumes.h"
#include "client/data/GameDataTable.h"
#include "client/data/Growth.h"
#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/Limits.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "engine/base/Format.h"

namespace game {

// ---- The hero's rows in the tables ----

static Row<CHeroData> heroRow(int vnum) {
    // The result is never null, so callers such as FACE and IS_NAMED use the row without a check.
    if (auto hero = GameDataTable::Instance().GetHeroInfo(vnum)) return hero;
    throw MissingKeyError(format("[CharacterInformation.proto]Not found heroProto = {0}", vnum));
}
Row<CHeroData> CharacterInformation::proto() const { return heroRow(vnum); }

Row<CHeroCostumeData> CharacterInformation::costume() const {
    if (cnum == 0) return nullptr;
    if (auto worn = GameDataTable::Instance().GetHeroCostumeData(cnum)) return worn;
    throw MissingKeyError(format("[CharacterInformation.costume]Not found costume = {0}", cnum));
}

Row<CSkillContainer> CharacterInformation::SKILL_INFO() const { return GameDataTable::Instance().GetSkills(vnum); }

std::string CharacterInformation::FACE() const {
    // Integer division clears the last digit, which gives the number of the base form: 1234
    // becomes 1230, and the first awakened look is then 1231.
    const int baseForm = vnum / 10 * 10;
    if (show_style == CostumeState::AWAKEN_1) return heroRow(baseForm + 1)->FACE();
    if (show_style == CostumeState::AWAKEN_0) return heroRow(baseForm)->FACE();
    // A hero set to show a costume but wearing none falls through to the face of its own row, as
    // costume() would be null.
    if (show_style == CostumeState::COSTUME && cnum != 0) return costume()->FACE();
    return proto()->FACE();
}

bool CharacterInformation::IS_NAMED() const { return proto()->IS_NAMED(); }

// Passes on the result of the lookup, whereas CharacterInformation::costume() throws for an
// unknown number.
Row<CHeroCostumeData> CostumeInformation::proto() const { return GameDataTable::Instance().GetHeroCostumeData(cnum); }

// ---- Growth ----

int CharacterInformation::MAX_LEVEL() const {
    return GameDataTable::Instance().GetStarMaxLevel(star_rate, trans_level);
}
int CharacterInformation::MAX_EXP() const { return GameDataTable::Instance().GetMaxExp(star_rate, level); }
int CharacterInformation::REAL_LEVEL() const {
    return GameDataTable::Instance().ConvertLevelToRealLevel(star_rate, level);
}
int CharacterInformation::REAL_MAX_LEVEL() const {
    return GameDataTable::Instance().GetMaxLevel(added(star_rate, trans_level));
}

static int expToHighestLevel(int stars) {
    const GameDataTable& tables = GameDataTable::Instance();
    int sum = 0;
    // Stops before the highest level, from which no further level is reached. If that level were
    // 3, the needs of levels 1 and 2 would be added. The limit is the one without transcendence.
    for (int level = 1; level < tables.GetStarMaxLevel(stars, 0); level++) sum += tables.GetMaxExp(stars, level);
    return sum;
}

// A golden dumpling (JOB_TYPE::Max) gives as much experience as a hero with the same stars needs from level 1 to the
// highest level. The columns 0 and 7 of the fusion table are for heroes whose only use is to give experience.
int CharacterInformation::FUSION_EXP() const {
    auto hero = proto();
    if (hero->Job == JOB_TYPE::Skill) return 0;
    // A hero of this job with fewer stars than its StartStarRate does not return here and gets the
    // table value for its star rate instead.
    if (hero->Job == JOB_TYPE::Max && star_rate >= hero->StartStarRate) return expToHighestLevel(star_rate);
    int column = hero->Job != JOB_TYPE::Exp ? star_rate : hero->vnum == Constants::SUPER_CHICK_VNUM ? 7 : 0;
    return GameDataTable::Instance().GetFusionExp(column, LEVEL());
}
int CharacterInformation::FUSION_COST() const { return GameDataTable::Instance().GetFusionCost(star_rate); }
int CharacterInformation::PROMOTE_COST() const { return GameDataTable::Instance().GetPromoteCost(star_rate); }

bool CharacterInformation::MAX_ALL_SKILLLEVEL() const {
    // Compares with >=, so a skill whose level and maximum are both 0 counts as complete.
    return skill_level_0 >= skill_max_level_0 && skill_level_1 >= skill_max_level_1 &&
           skill_level_2 >= skill_max_level_2 && passive_level >= passive_max_level && leader_level >= leader_max_level;
}

bool CharacterInformation::CAN_TRANSCENDENCE() const {
    if (!proto()->Appearance) return false;
    // A hero already in transcended form can go on until the level limit. Any other hero needs a
    // transcended counterpart in the tables, and that one must have Appearance set as well.
    if (isTranscendedForm(vnum)) return trans_level < Constants::TRANSCENDENCE_MAX_LEVEL;
    auto transcended = GameDataTable::Instance().GetFindTransHero(vnum);
    return transcended && transcended->Appearance;
}

int CharacterInformation::GetItemSlot(const NewItemInformation& item) { return item.SLOT_IDX(); }

// Adds experience and raises the level as often as the total allows. If level 1 needs 100 and
// level 2 needs 150, a hero of level 1 with 80 who gains 200 has 280, pays 100 and then 150, and
// ends at level 3 with 30. A hero already at the highest level keeps its exp unchanged.
void CharacterInformation::PushExp(int gained) {
    if (LEVEL() >= MAX_LEVEL()) return;
    // 64 bits keep the sum of two large int values from overflowing.
    int64_t total = int64_t{exp} + gained;
    // The need is looked up again after each step because it depends on the level just raised. A
    // total equal to the need is enough for the next level and leaves 0.
    for (int needed = MAX_EXP(); total >= needed; needed = MAX_EXP()) {
        total -= needed;
        level++;
        if (LEVEL() >= MAX_LEVEL()) { // the remaining experience is lost
            exp = 0;
            return;
        }
    }
    exp = static_cast<int>(total);
}

// The id, level, exp, star_rate and bNewItem come from the base record. The cached stats are not
// listed, as GetStat can look them up again.
RECORD_FROM(CharacterInformation, BaseInformation) {
    FIELDS(vnum, owner, itemSlot0, itemSlot1, itemSlot2, itemSlot3, itemSlot4, itemSlot5, runeSlot0, runeSlot1, is_lock,
           skill_level_0, skill_max_level_0, skill_level_1, skill_max_level_1, skill_level_2, skill_max_level_2,
           passive_level, passive_max_level, leader_level, leader_max_level, trans_level, cnum, bHideCostume,
           show_style, ITEMS, RUNES);
}
// Adds no fields of its own to those of a hero.
RECORD_FROM(CharacterInformationFriend, CharacterInformation) {}
RECORD_FROM(CharacterInformationScenario, CharacterInformation) { FIELDS(lastUseTime); }
RECORD(CostumeInformation) { FIELDS(cnum); }

} // namespace game
