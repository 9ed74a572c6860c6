#pragma once

#include <array>
#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "client/records/BaseInformation.h"

namespace game {

struct CItemInfos;

// A piece of equipment.
class NewItemInformation : public BaseInformation {
public:
    ITEM_GRADE grade = ITEM_GRADE::NONE;
    ITEM_TYPE itemType = ITEM_TYPE::NONE;
    ITEM_STAT main_stat = ITEM_STAT::NONE;
    int main_level = 1;
    int main_value = 0;
    ITEM_STAT opt1_stat = ITEM_STAT::NONE;
    int opt1_level = 1;
    int opt1_value = 0;
    int opt1_level_01 = 0; // number of grinders (items that improve a stat) used on this option
    int opt1_value_01 = 0;
    ITEM_STAT opt2_stat = ITEM_STAT::NONE;
    int opt2_level = 1;
    int opt2_value = 0;
    int opt2_level_01 = 0;
    int opt2_value_01 = 0;
    ITEM_STAT opt3_stat = ITEM_STAT::NONE;
    int opt3_level = 1;
    int opt3_value = 0;
    int opt3_level_01 = 0;
    int opt3_value_01 = 0;
    ITEM_STAT opt4_stat = ITEM_STAT::NONE;
    int opt4_level = 1;
    int opt4_value = 0;
    int opt4_level_01 = 0;
    int opt4_value_01 = 0;
    ITEM_SET set_type = ITEM_SET::NONE;
    int64_t equip_char_id = 0; // id of the hero who wears the item
    bool is_lock = false;
    int GrinderCount = 0;

    // The members of one additional stat, for example opt1_stat and opt1_value. An unused option has the stat NONE.
    struct Option {
        ITEM_STAT& stat;
        int& level;
        int& value;
        int& value_01; // added to the value by grinders, which are items that improve a stat
        int& level_01; // number of grinders used on this option

        std::string VALUE_STR() const;
        std::string VALUE_01_STR() const;
    };
    std::array<Option, 4> options() {
        return {{{opt1_stat, opt1_level, opt1_value, opt1_value_01, opt1_level_01},
                 {opt2_stat, opt2_level, opt2_value, opt2_value_01, opt2_level_01},
                 {opt3_stat, opt3_level, opt3_value, opt3_value_01, opt3_level_01},
                 {opt4_stat, opt4_level, opt4_value, opt4_value_01, opt4_level_01}}};
    }

    int LEVEL() const override { return level; }
    int MAX_LEVEL() const override;
    int MAX_EXP() const override;
    int FUSION_EXP() const override;

    int SELL_PRICE() const;
    int UNEQUIP_PRICE() const;
    int BUILD_PRICE() const; // gold for each item that is consumed to improve this one

    int SLOT_IDX() const; // the hero's slot for this type of item, 0 to 5; throws for an unknown type
    bool IsPossibleGrinding() const { return LEVEL() == MAX_LEVEL(); }
    bool IsMaxGrinding() const;

    std::string ICON_PATH() const;
    std::string ITEM_NAME() const; // in the player's language
    std::string MAIN_VALUE_STR() const;
    std::string STR() const; // all stats in one line, for battle reports

private:
    Row<CItemInfos> levelInfo() const; // throws if the table lacks the item's level
};

} // namespace game
