/*
 * Derives the prices, experience values and texts of a rune from its stored fields. Prices and
 * experience come from the table row for its grade and level, while the maximum level is one
 * constant for all runes. Image paths are built from enum names or numbers, and names and
 * descriptions from localized strings.
 */
#include "client/records/RuneInformation.h"

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/Runes.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"

namespace game {

// Unlike equipment, a rune is looked up without its star rate. A missing level throws, so the
// methods below use the row without a null check.
Row<CRuneInfos> RuneInformation::levelInfo() const { return GameDataTable::Instance().GetRuneLevelInfo(grade, level); }
int RuneInformation::MAX_LEVEL() const { return Constants::MAX_RUNE_ITEM_ENHANCE_LEVEL; }
int RuneInformation::MAX_EXP() const { return levelInfo()->NextEXP; }
int RuneInformation::FUSION_EXP() const { return levelInfo()->FusionEXP; }
int RuneInformation::SELL_PRICE() const { return levelInfo()->SellGold; }
int RuneInformation::UNEQUIP_PRICE() const { return levelInfo()->LiftSoulCoin; }
int RuneInformation::BUILD_PRICE() const { return levelInfo()->BuildGold; }
int RuneInformation::RANDOM_PROMOTE_PRICE() const { return levelInfo()->PromotionGold; }
int RuneInformation::FIXED_PROMOTE_PRICE() const { return levelInfo()->PromotionSoulCoin; }

// The range test relies on Rune1 to Rune3 being neighbours in the enum; a type added outside that
// range counts as special.
bool RuneInformation::IS_SPECIAL_RUNE() const { return itemType < RUNE_TYPE::Rune1 || itemType > RUNE_TYPE::Rune3; }

// The path contains the names of the enum members, so renaming a member changes which image is
// requested. A rune without a type shows the typical icon.
std::string RuneInformation::ICON_PATH() const {
    return itemType == RUNE_TYPE::NONE ? TYPICAL_ICON_PATH
                                       : format("Rune/{0}_{1}", enumText(itemType), enumText(grade));
}
// Uses the number of the type, not its name: a type of value 2 gives "hero_rune_img2".
std::string RuneInformation::TYPE_ICON_PATH() const { return format("hero_rune_img{0}", static_cast<int>(itemType)); }

std::string RuneInformation::RUNE_NAME() const {
    // Type and grade are arguments of a localized pattern, so each language can set their order.
    return localized("Text_RuneName", RUNE_TYPE_NAME(), memberText<"Text_Rune_RUNEGRADE_">(grade));
}
std::string RuneInformation::RUNE_TYPE_NAME() const { return memberText<"Text_Rune_">(itemType); }
std::string RuneInformation::RUNE_TYPE_DESC() const { return memberText<"Text_Rune_RUNEDESC_">(itemType); }

static std::string valueText(RUNE_STAT stat, int value, bool isOption) {
    return stat == RUNE_STAT::NONE ? "" : GameDataTable::Instance().GetRuneValueString(stat, value, isOption);
}
std::string RuneInformation::MAIN_VALUE_STR() const { return valueText(main_stat, main_value, false); }
std::string RuneInformation::Option::VALUE_STR() const { return valueText(stat, value, true); }

std::string RuneInformation::STR() const {
    std::string text = format("grade:{0},type:{1},main_stat:{2},main_value:{3}", enumText(grade), enumText(itemType),
                              enumText(main_stat), main_value);
    // The copy is needed because options() returns references to non-const members, which a const
    // method can't get from itself.
    RuneInformation copy = *this;
    for (int number = 1; auto& option : copy.options()) {
        text += format(",opt{0}_stat:{1},opt{0}_value:{2}", number, enumText(option.stat), option.value);
        number++;
    }
    return text;
}

// Packages have no equip_char_id, equip_slot or is_lock, so a rune converted from one keeps the
// defaults, including slot -1.
RECORD_FROM(RuneInformation, BaseInformation) {
    FIELDS(grade, itemType, main_stat, main_value, opt1_stat, opt1_value, opt2_stat, opt2_value, opt3_stat, opt3_value,
           opt4_stat, opt4_value, equip_char_id, equip_slot, is_lock);
}

} // namespace game
