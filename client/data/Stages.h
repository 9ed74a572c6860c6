#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/DateTime.h"

namespace game {

// A stage: its price, rewards, drops and opening times. Act 0 means that there is no such stage.
struct WorldDungeonRewardData {
    int id = 0;
    WORLD_TYPE world{};
    int act = 0;
    int stage = 0;
    DUNGEON_DIFFICULTY difficulty{};
    int cost = 0;
    int slots = 0; // heroes per party
    int exp = 0;
    int gold = 0;
    int drop_item01 = 0, drop_item02 = 0, drop_item03 = 0, drop_item04 = 0, drop_item05 = 0; // CWorldDropData::id
    std::string next_stage_id_1, next_stage_id_2;
    std::string openflag_stage_desc; // id of the stage that must be cleared first
    std::string open_date_str, close_date_str;
    std::string open_time01_str, open_time02_str, open_time03_str, open_time04_str, open_time05_str;
    int open_min = 0;          // length of each opening in minutes
    std::vector<int> open_day; // weekdays; 0 is Sunday
    int retake = 0;            // crystals for continuing after a defeat
    int limited_userlevel = 0;
    int winPoint = 0, losePoint = 0; // guild contribution for a victory or a defeat
    int open_week = 0;

    // These parse texts such as open_date_str. An empty text gives the minimum, which means that no date or time is
    // set. An unreadable date keeps the stage closed.
    DateTime open_date() const;
    DateTime close_date() const;
    TimeSpan open_time01() const;
    TimeSpan open_time02() const;
    TimeSpan open_time03() const;
    TimeSpan open_time04() const;
    TimeSpan open_time05() const;
    bool IS_PROPDUNGEON_HARD() const { return world == WORLD_TYPE::PROP && difficulty > DUNGEON_DIFFICULTY::EASY; }
};

} // namespace game
