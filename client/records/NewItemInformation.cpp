/*
 * Derives the prices, experience values, slot and texts of a piece of equipment from its stored
 * fields. Prices and experience come from the table row that levelInfo picks by level, star rate
 * and grade, so they change as soon as one of those three does. The texts combine enum members
 * with localized strings and with values formatted by the data table. The field list at the end is
 * what converted() in PackageItem.cpp walks by name.
 */
#include "client/records/NewItemInformation.h"

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/GearName.h"
#include "client/data/Items.h"
#include "client/data/MemberText.h"
#include "engine/base/Error.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"

namespace game {

// Looks the row up again on each call, so the result can't go stale after a level-up. The callers
// below need no null check, since a missing level ends in an exception.
Row<CItemInfos> NewItemInformation::levelInfo() const {
    return GameDataTable::Instance().GetItemLevelInfo(level, star_rate, grade);
}
int NewItemInformation::MAX_LEVEL() const { return Constants::MAX_EQUIPMENT_ITEM_ENHANCE_LEVEL; }
// A count above the limit also counts as finished.
bool NewItemInformation::IsMaxGrinding() const { return GrinderCount >= Constants::GRINDING_MAX; }
int NewItemInformation::MAX_EXP() const { return levelInfo()->NextEXP; }
int NewItemInformation::FUSION_EXP() const { return levelInfo()->FusionEXP; }
int NewItemInformation::SELL_PRICE() const { return levelInfo()->SellGold; }
int NewItemInformation::UNEQUIP_PRICE() const { return levelInfo()->LiftGold; }
int NewItemInformation::BUILD_PRICE() const { return levelInfo()->BuildGold; }

int NewItemInformation::SLOT_IDX() const {
    // NONE gets its own message, so an item that was never filled in can be told from one with an
    // unexpected type.
    if (itemType == ITEM_TYPE::NONE) throw ArgumentError(format("itemType is none(ID:{0})", id));
    if (itemType < ITEM_TYPE::SWORD || itemType > ITEM_TYPE::RING)
        throw ArgumentError(format("itemType is unknown(ID:{0}, type:{1})", id, enumText(itemType)));
    // Relies on the types from SWORD to RING being consecutive: SWORD must have the value 1 to
    // give slot 0, and RING the value 6 to give slot 5.
    return static_cast<int>(itemType) - 1;
}

// These words are parts of image names, not texts for the player. They can differ from the
// member's name: EARRING gives "Orb".
static const char* iconWord(ITEM_TYPE type) {
    switch (type) {
        case ITEM_TYPE::SWORD: return "Sword";
        case ITEM_TYPE::PLATE: return "Plate";
        case ITEM_TYPE::ROBE: return "Robe";
        case ITEM_TYPE::EARRING: return "Orb";
        case ITEM_TYPE::NECKLACE: return "Necklace";
        case ITEM_TYPE::RING: return "Ring";
        // An unknown type leaves the word out of the path instead of throwing, unlike SLOT_IDX.
        default: return "";
    }
}
std::string NewItemInformation::ICON_PATH() const {
    // D2 pads to two digits: a SWORD with 3 stars and a grade of value 4 gives
    // "ItemNew/Sword03_04".
    return format("ItemNew/{0}{1:D2}_{2:D2}", iconWord(itemType), star_rate, static_cast<int>(grade));
}

std::string NewItemInformation::ITEM_NAME() const {
    const std::string name = gearName(set_type, memberText<"Text_Item_ITEMTYPE_">(itemType), grade);
    // The suffix appears only after the first grinder; with a count of 2 the name ends in " + 2".
    return GrinderCount == 0 ? name : format("{0} + {1}", name, GrinderCount);
}

static std::string valueText(ITEM_STAT stat, int value, bool isOption) {
    // An unused stat gives an empty text without asking the table.
    return stat == ITEM_STAT::NONE ? "" : GameDataTable::Instance().GetItemValueString2(stat, value, isOption);
}
std::string NewItemInformation::MAIN_VALUE_STR() const { return valueText(main_stat, main_value, false); }
std::string NewItemInformation::Option::VALUE_STR() const { return valueText(stat, value, true); }
std::string NewItemInformation::Option::VALUE_01_STR() const { return value_01 == 0 ? "" : format("(+{0})", value_01); }

std::string NewItemInformation::STR() const {
    std::string text = format("grade:{0},itemType:{1},main_stat:{2},main_value:{3}", enumText(grade),
                              enumText(itemType), enumText(main_stat), main_value);
    // options() hands out references to non-const members, so this const method can call it only
    // on a copy.
    NewItemInformation copy = *this;
    for (int number = 1; auto& option : copy.options()) {
        text += format(",opt{0}_stat:{1},opt{0}_value:{2}", number, enumText(option.stat), option.value);
        number++;
    }
    return text;
}

// converted() matches these names with those of the package record and skips a field without a
// counterpart. An item made from a package therefore keeps the defaults of GrinderCount,
// equip_char_id, is_lock and the opt*_level_01 fields.
RECORD_FROM(NewItemInformation, BaseInformation) {
    FIELDS(grade, itemType, main_stat, main_level, main_value, opt1_stat, opt1_level, opt1_value, opt1_level_01,
           opt1_value_01, opt2_stat, opt2_level, opt2_value, opt2_level_01, opt2_value_01, opt3_stat, opt3_level,
           opt3_value, opt3_level_01, opt3_value_01, opt4_stat, opt4_level, opt4_value, opt4_level_01, opt4_value_01,
           set_type, equip_char_id, is_lock, GrinderCount);
}

} // namespace game
