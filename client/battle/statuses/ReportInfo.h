#pragma once

#include "client/battle/statuses/EffectType.h"

namespace game {

// The identity of a unit in the battle statistics.
struct ReportIDInfo {
    int64_t id = 0;
    int vnum = 0;
    bool Friend = false;   // a friend's hero
    bool Scenario = false; // a guest hero of the story
};

// Damage or healing that reaches a unit, and who caused it.
struct HITReportInfo {
    int value = 0;
    int fixedDamage = 0; // the part that no defence reduces
    EffectType SkillEffect = EffectType::None; // the status that caused it; no rule and no statistic uses this
    ReportIDInfo AttakerInfo;
    bool isSilent = false; // counted in the statistics, but not shown on the screen

    HITReportInfo() = default;
    HITReportInfo(int Value, EffectType skilltype, int64_t _Id, int _vnum, bool isFriend, bool scenario)
        : value(Value), SkillEffect(skilltype), AttakerInfo{_Id, _vnum, isFriend, scenario} {}
};

} // namespace game
