#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct SMonsterInfo;
class WaveConditionChecker;

// A wave of monsters and when it comes. Whoever asked for it owns it.
struct SWaveInfo {
    MEMBER_ENUM(ECheckerGroupType, ECheckGroupType_Or, ECheckGroupType_And) // one condition is enough, or all

    WORLD_TYPE world_type{};
    int Act = 0;
    int Stage = 0;
    int Zone = 0;      // from 1
    int waveRound = 0; // within the zone, from 1
    DUNGEON_DIFFICULTY difficulty{};
    int waveNo = 0; // the group of monsters
    float waveDelayTime = 0;
    ECheckerGroupType checkerGroupType{};
    std::vector<Shared<WaveConditionChecker>> checkers;
    std::vector<float> Direction; // that monsters may face
    std::string LevelName;        // key of the stage's name
    std::string SceneName;
    std::vector<Shared<SMonsterInfo>> mobs; // filled by the battle

    Shared<SWaveInfo> Clone() const; // with monsters of its own
};

} // namespace game
