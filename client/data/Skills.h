#pragma once

#include <optional>
#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"

namespace game {

struct CHeroSkillLevelData;

// Name, description and icon of a skill.
struct CSkillDesc {
    MEMBER_ENUM(ESkillType, Leader, Passive, Active)

    int id = 0; // hero number
    ESkillType SkillType{};
    std::string SkillName; // part of its localisation keys; contains the hero number and the slot
    std::string SkillDesc;
    std::string IconPath;

    std::string GetSkillName() const;
    bool IsTranscendence() const; // whether it belongs to a transcended form
    std::optional<std::string> GetSkillCoolTime(int skillLevel) const;
    std::string GetSkillDesc(int skillLevel, bool displayCooltime) const;
    // In a few words without numbers, for whoever chooses a target. Empty: it has none.
    std::string GetPlainDesc() const; // in a few words, without numbers
    bool StopsBlows() const; // that an enemy has announced, if the player casts it
    std::optional<std::string> GetSkillLevelDesc(int skillLevel) const; // the changes since the previous level
};

// The skills of a hero.
struct CSkillContainer {
    Row<CSkillDesc> leaderSkill;
    Row<CSkillDesc> passiveSkill;
    Rows<CSkillDesc> activeSkills;
};

// The initial and the highest level of each skill of a hero.
struct SSkillLevelInfo {
    int active_activation_0 = 0, active_max_0 = 0;
    int active_activation_1 = 0, active_max_1 = 0;
    int active_activation_2 = 0, active_max_2 = 0;
    int passive_activation = 0, passive_max = 0;
    int leader_activation = 0, leader_max = 0;
};

// The row of this level, or of the highest one that the table has: a server may raise skills further. False if there is
// none, as for a closed skill.
bool findSkillLevel(CHeroSkillLevelData& row, int vnum, int slot, int level);

} // namespace game
