#pragma once

#include <array>
#include <string>

#include "client/data/Enumerations.h"
#include "client/records/BaseInformation.h"

namespace game {

class RuneInformation : public BaseInformation {
public:
    RUNE_GRADE grade = RUNE_GRADE::NONE;
    RUNE_TYPE itemType = RUNE_TYPE::NONE;
    RUNE_STAT main_stat = RUNE_STAT::NONE;
    int main_value = 0;
    RUNE_STAT opt1_stat = RUNE_STAT::NONE;
    int opt1_value = 0;
    RUNE_STAT opt2_stat = RUNE_STAT::NONE;
    int opt2_value = 0;
    RUNE_STAT opt3_stat = RUNE_STAT::NONE;
    int opt3_value = 0;
    RUNE_STAT opt4_stat = RUNE_STAT::NONE;
    int opt4_value = 0;
    int64_t equip_char_id = 0; // id of the hero that wears it
    int equip_slot = -1;
    bool is_lock = false;

    // The four options. An unused one has the stat NONE.
    struct Option {
        RUNE_STAT& stat;
        int& value;
    };
    std::array<Option, 4> options() {
        return {{{opt1_stat, opt1_value}, {opt2_stat, opt2_value}, {opt3_stat, opt3_value}, {opt4_stat, opt4_value}}};
    }

    std::string ICON_PATH() const;
    int LEVEL() const override { return level; }
    int MAX_LEVEL() const override { return 3; }
    int MAX_EXP() const override;
    int FUSION_EXP() const override;
};

} // namespace game
