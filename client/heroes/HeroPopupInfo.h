#pragma once

#include "client/data/Row.h"

namespace game {

class CharacterInformation;
struct SMonsterInfo;

// What a pop-up shall show of a hero or monster. The pop-up gets this with the message "Initialize".
struct HeroPopupInfo {
    Shared<CharacterInformation> hero;
    Shared<SMonsterInfo> mob; // if set, the pop-up shows the stats and skills of this monster
    bool bShowSkill = true;
    bool bDisplayCoolTime = true;
    bool bShowActiveSkillLevel = false;
    bool bForceAwaken = false;
    bool bMob = false; // set it if `hero` describes a monster and `mob` is null
};

} // namespace game
