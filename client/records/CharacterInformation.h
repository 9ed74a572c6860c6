#pragma once

#include <array>
#include <span>
#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "client/records/BaseInformation.h"
#include "engine/base/DateTime.h"

namespace game {

class NewItemInformation;
class RuneInformation;
struct CHeroCostumeData;
struct CHeroData;
struct CHeroTranscendenceData;
struct CItemSetInfo;
struct CSkillContainer;
struct CharacterSpecialRuneStatInfo;
struct CharacterStatInfo;
struct ScenarioHeroInformation;

// A hero of the player or of another player. Copies share only the maps ITEMS and RUNES.
class CharacterInformation : public BaseInformation {
public:
    int vnum = 0; // hero number, see CHeroData::vnum
    int64_t owner = 0;
    // Ids of the worn items and runes. 0: the slot is empty.
    int64_t itemSlot0 = 0;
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
    int cnum = 0; // id of the worn costume; 0: none
    bool bHideCostume = false;
    CostumeState show_style = CostumeState::COSTUME;
    // Items and runes of another player's hero, by id. Null for own heroes: their things are in UserDataManager.
    Shared<OrderedMap<int64_t, Shared<NewItemInformation>>> ITEMS;
    Shared<OrderedMap<int64_t, Shared<RuneInformation>>> RUNES;

    std::array<int64_t*, 6> itemSlots() {
        return {&itemSlot0, &itemSlot1, &itemSlot2, &itemSlot3, &itemSlot4, &itemSlot5};
    }
    std::array<int64_t*, 2> runeSlots() { return {&runeSlot0, &runeSlot1}; }
    bool operator==(const CharacterInformation&) const = default;

    // ---- The hero's rows in the tables ----

    Row<CHeroData> proto() const; // throws for an unknown vnum
    Row<CHeroCostumeData> costume() const; // null without a costume; throws for an unknown one
    Row<CSkillContainer> SKILL_INFO() const;
    std::string FACE() const; // name of the portrait and the model for the look that the player has chosen (show_style)
    bool IS_NAMED() const;

    // ---- Growth ----

    int LEVEL() const override { return level; }
    int MAX_LEVEL() const override;
    int MAX_EXP() const override;
    int FUSION_EXP() const override;
    int REAL_LEVEL() const; // the level plus the levels of all lower star ranks
    int REAL_MAX_LEVEL() const;
    int FUSION_COST() const; // gold for each consumed hero
    int PROMOTE_COST() const;
    bool IS_SECOND_RUNE_SLOT_OPEN() const { return runeSlot1 != -1; }
    bool MAX_ALL_SKILLLEVEL() const;
    bool CAN_TRANSCENDENCE() const;
    bool CAN_AWAKE() const; // whether the player has the gems for the hero's next awakening
    PARTY_TYPE PartyType() const; // type of a saved party that includes this hero; NONE: he is in no party
    static int GetItemSlot(const NewItemInformation& item); // the item's slot, 0 to 5; throws if it has no type
    void PushExp(int gained);

    // ---- Battle stats (client/model/CharacterStats.cpp shows how they add up) ----

    Shared<CharacterStatInfo> STAT(); // stats with all worn items and runes
    Shared<CharacterStatInfo> PureSTAT() const; // stats without items, runes, costume and transcendence
    // Returns the hero's stats with these items and runes. Sets the ids of missing items and runes to 0, in the
    // arguments and in the hero's own slots.
    Shared<CharacterStatInfo> GetStat(std::array<int64_t, 6>& itemIds, std::array<int64_t, 2>& runeIds);
    CharacterSpecialRuneStatInfo SPECIAL_RUNE_STAT() const;
    CharacterSpecialRuneStatInfo GetSpecialRuneStat(std::span<int64_t> runeIds) const;

private:
    // Table data that GetStat looks up again only if the hero's values below have changed.
    struct CachedStatInfo {
        Shared<const CharacterStatInfo> stat_info;
        int star = 0, vnum = 0, level = 0;
        Rows<CHeroTranscendenceData> trans_info;
        int trans_vnum = 0, trans_level = 0;
        Rows<CItemSetInfo> set_info;
        std::array<ITEM_SET, 6> item_sets{};
        bool operator==(const CachedStatInfo&) const { return true; } // heroes are equal whatever their caches contain
    };
    CachedStatInfo _cached_stat_info;
};

class CharacterInformationFriend : public CharacterInformation {};

class CharacterInformationScenario : public CharacterInformation {
public:
    Shared<ScenarioHeroInformation> info;
    DateTime lastUseTime;

    DateTime NextUseTime() const;
    bool CAN_USE() const;
};

struct CostumeInformation {
    int cnum = 0;

    Row<CHeroCostumeData> proto() const; // null for an unknown costume
};

} // namespace game
