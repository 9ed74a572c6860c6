/*
 * Registers the fields of the hero and costume records. The records for friends and scenarios are
 * based on CharacterInformation, so its list serves all three kinds of hero.
 */
#include "client/heroes/CharacterInformation.h"

#include "client/items/NewItemInformation.h"
#include "client/items/RuneInformation.h"

namespace game {

int CharacterInformation::MAX_LEVEL() const { throw NotImplementedError("CharacterInformation::MAX_LEVEL waits for its table"); }
int CharacterInformation::MAX_EXP() const { throw NotImplementedError("CharacterInformation::MAX_EXP waits for its table"); }
int CharacterInformation::FUSION_EXP() const { throw NotImplementedError("CharacterInformation::FUSION_EXP waits for its table"); }

RECORD_FROM(CharacterInformation, BaseInformation) {
    FIELDS(vnum, owner, itemSlot0, itemSlot1, itemSlot2, itemSlot3, itemSlot4, itemSlot5, runeSlot0,
           runeSlot1, is_lock, skill_level_0, skill_max_level_0, skill_level_1, skill_max_level_1,
           skill_level_2, skill_max_level_2, passive_level, passive_max_level, leader_level, leader_max_level,
           trans_level, cnum, bHideCostume, show_style, ITEMS, RUNES);
}
// Adds no field to those of its base, but is a record type of its own.
RECORD_FROM(CharacterInformationFriend, CharacterInformation) {}
RECORD_FROM(CharacterInformationScenario, CharacterInformation) {
    FIELDS(lastUseTime);
}
// Has no base record: a costume is registered with its cnum alone, a field that heroes have as
// well.
RECORD(CostumeInformation) {
    FIELDS(cnum);
}

} // namespace game
