#pragma once

#include <array>
#include <optional>
#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "client/records/BaseInformation.h"

namespace game {

class NewItemInformation;
class RuneInformation;
struct CHeroData;
struct ScenarioHeroInformation;

// A hero of the player or of another player.
class CharacterInformation : public BaseInformation {
public:
    int vnum = 0; // hero number
    int64_t owner = 0;
    int64_t itemSlot0 = 0; // ids of the worn items
    int64_t itemSlot1 = 0;
    int64_t itemSlot2 = 0;
    int64_t itemSlot3 = 0;
    int64_t itemSlot4 = 0;
    int64_t itemSlot5 = 0;
    int64_t runeSlot0 = 0;
    int64_t runeSlot1 = 0; // -1: still locked
    bool is_lock = false;
    int skill_level_0 = 0;
    int skill_max_level_0 = 0;
    int skill_level_1 = 0;
    int skill_max_level_1 = 0;
    int skill_level_2 = 0;
    int skill_max_level_2 = 0;
    int passive_level = 0;
    int passive_max_level = 0;
    int leader_level = 0;
    int leader_max_level = 0;
    int trans_level = 0;
    int cnum = 0; // costume
    bool bHideCostume = false;
    CostumeState show_style = CostumeState::COSTUME;
    Shared<OrderedMap<int64_t, Shared<NewItemInformation>>> ITEMS; // only for heroes of other players
    Shared<OrderedMap<int64_t, Shared<RuneInformation>>> RUNES;

    std::array<int64_t*, 6> itemSlots() {
        return {&itemSlot0, &itemSlot1, &itemSlot2, &itemSlot3, &itemSlot4, &itemSlot5};
    }
    std::array<int64_t*, 2> runeSlots() { return {&runeSlot0, &runeSlot1}; }

    Row<CHeroData> proto() const; // its row of the hero table; throws for an unknown vnum
    int LEVEL() const override { return level; }
    int MAX_LEVEL() const override;
    int MAX_EXP() const override;
    int FUSION_EXP() const override;
};

class CharacterInformationFriend : public CharacterInformation {};

class CharacterInformationScenario : public CharacterInformation {
public:
    Shared<ScenarioHeroInformation> info; // the guest heroes of the stage
    DateTime lastUseTime;
};

struct CostumeInformation {
    int cnum = 0;
};

} // namespace game
