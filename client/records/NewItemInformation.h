#pragma once

#include <array>

#include "client/data/Enumerations.h"
#include "client/records/BaseInformation.h"

namespace game {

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
    int opt1_level_01 = 0; // number of grindings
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
    int64_t equip_char_id = 0; // id of the hero that wears it
    bool is_lock = false;
    int GrinderCount = 0; // 0 to 3

    // The four options. An unused one has the stat NONE.
    struct Option {
        ITEM_STAT& stat;
        int& level;
        int& value;    // including the grinding bonus
        int& value_01; // the grinding bonus
    };
    std::array<Option, 4> options() {
        return {{{opt1_stat, opt1_level, opt1_value, opt1_value_01},
                 {opt2_stat, opt2_level, opt2_value, opt2_value_01},
                 {opt3_stat, opt3_level, opt3_value, opt3_value_01},
                 {opt4_stat, opt4_level, opt4_value, opt4_value_01}}};
    }

    int LEVEL() const override { return level; }
    int MAX_LEVEL() const override { return 10; }
    int MAX_EXP() const override;
    int FUSION_EXP() const override;
};

} // namespace game
