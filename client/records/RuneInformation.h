#pragma once

#include <array>
#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "client/records/BaseInformation.h"

namespace game {

struct CRuneInfos;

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
    int64_t equip_char_id = 0; // id of the hero who wears the rune
    int equip_slot = -1;
    bool is_lock = false;

    // The members of one additional stat, for example opt1_stat and opt1_value. An unused option has the stat NONE.
    struct Option {
        RUNE_STAT& stat;
        int& value;

        std::string VALUE_STR() const;
    };
    std::array<Option, 4> options() {
        return {{{opt1_stat, opt1_value}, {opt2_stat, opt2_value}, {opt3_stat, opt3_value}, {opt4_stat, opt4_value}}};
    }

    int LEVEL() const override { return level; }
    int MAX_LEVEL() const override;
    int MAX_EXP() const override;
    int FUSION_EXP() const override;

    int SELL_PRICE() const;
    int UNEQUIP_PRICE() const; // in soul coins
    int BUILD_PRICE() const; // gold for each rune that is consumed to improve this one
    int RANDOM_PROMOTE_PRICE() const;
    int FIXED_PROMOTE_PRICE() const; // in soul coins

    bool IS_SPECIAL_RUNE() const; // also true for a rune without a type

    static constexpr const char* TYPICAL_ICON_PATH = "RUNE/TYPICAL_RUNE";
    static constexpr const char* SPECIAL_ICON_PATH = "RUNE/SPECIAL_RUNE";
    std::string ICON_PATH() const;
    std::string TYPE_ICON_PATH() const; // name of a sprite

    // These return texts in the player's language.
    std::string RUNE_NAME() const; // includes the grade
    std::string RUNE_TYPE_NAME() const;
    std::string RUNE_TYPE_DESC() const;

    std::string MAIN_VALUE_STR() const;
    std::string STR() const; // all stats in one line, for battle reports

private:
    Row<CRuneInfos> levelInfo() const; // throws if the table lacks the rune's level
};

} // namespace game
