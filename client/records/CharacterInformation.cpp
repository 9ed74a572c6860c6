#include "client/records/CharacterInformation.h"

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "engine/base/Format.h"

namespace game {

Row<CHeroData> CharacterInformation::proto() const {
    if (auto hero = GameDataTable::Instance().GetHeroInfo(vnum)) return hero;
    throw MissingKeyError(format("[CharacterInformation.proto]Not found heroProto = {0}", vnum));
}
int CharacterInformation::MAX_LEVEL() const {
    return GameDataTable::Instance().GetStarMaxLevel(star_rate, trans_level);
}
int CharacterInformation::MAX_EXP() const { return GameDataTable::Instance().GetMaxExp(star_rate, level); }

// The column of the fusion table: one per star rank, and special ones for material heroes.
int CharacterInformation::FUSION_EXP() const {
    auto hero = proto();
    if (hero->Job == JOB_TYPE::Skill) return 0;
    int column = hero->Job != JOB_TYPE::Exp ? star_rate : hero->vnum == Constants::SUPER_CHICK_VNUM ? 7 : 0;
    return GameDataTable::Instance().GetFusionExp(column, LEVEL());
}

RECORD_FROM(CharacterInformation, BaseInformation) {
    FIELDS(vnum, owner, itemSlot0, itemSlot1, itemSlot2, itemSlot3, itemSlot4, itemSlot5, runeSlot0, runeSlot1, is_lock,
           skill_level_0, skill_max_level_0, skill_level_1, skill_max_level_1, skill_level_2, skill_max_level_2,
           passive_level, passive_max_level, leader_level, leader_max_level, trans_level, cnum, bHideCostume,
           show_style, ITEMS, RUNES);
}
RECORD_FROM(CharacterInformationFriend, CharacterInformation) {}
RECORD_FROM(CharacterInformationScenario, CharacterInformation) { FIELDS(lastUseTime); }
RECORD(CostumeInformation) { FIELDS(cnum); }

} // namespace game
