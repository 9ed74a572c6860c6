#pragma once

#include <optional>
#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"

namespace game {

struct CHeroSkillLevelData;

struct CSkillDesc {
    MEMBER_ENUM(ESkillType, Leader, Passive, Active)

    int id = 0; // hero number
    ESkillType SkillType{};
    std::string SkillName; // for example "Skill_H001100_00": the first active skill of hero 1100
    std::string SkillDesc;
    std::string IconPath;

    std::string GetSkillName() const;
    bool IsTranscendence() const; // whether the skill belongs to a transcended form of the hero
    std::optional<std::string> GetSkillCoolTime(int skillLevel) const;
    std::string GetSkillDesc(int skillLevel, bool displayCooltime) const;
    // Returns a description in a few words and without numbers, to be read in a fight. Empty: the skill has none.
    std::string GetPlainDesc() const;
    bool StopsBlows() const; // whether the skill can stop attacks that monsters announce by an icon
    std::optional<std::string> GetSkillLevelDesc(int skillLevel) const; // the changes since the previous level
};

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

// Copies the table row of a skill's level into `row`. If `level` is too high, copies the row of the highest level.
// Returns false if there is no row, for example for level 0 of a locked skill.
bool findSkillLevel(CHeroSkillLevelData& row, int vnum, int slot, int level);

} // namespace game
