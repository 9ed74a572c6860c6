#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct SMonsterInfo;
class WaveConditionChecker;

// A wave of monsters and its conditions. Each look-up in the tables returns new objects, so callers may change them.
struct SWaveInfo {
    MEMBER_ENUM(ECheckerGroupType, ECheckGroupType_Or, ECheckGroupType_And)

    WORLD_TYPE world_type{};
    int Act = 0;
    int Stage = 0;
    int Zone = 0; // from 1
    int waveRound = 0; // number of the wave in its zone, from 1
    DUNGEON_DIFFICULTY difficulty{};
    int waveNo = 0; // number of the monster group
    float waveDelayTime = 0;
    ECheckerGroupType checkerGroupType{};
    std::vector<Shared<WaveConditionChecker>> checkers;
    std::vector<float> Direction; // clock positions from which the wave may come; empty: any
    std::string LevelName; // localisation key of the stage name
    std::string SceneName;
    // The zone's light: an object under "Hours" in the scene, for example "Evening". Empty: the usual light.
    std::string Hour;
    std::vector<Shared<SMonsterInfo>> mobs; // set by the battle

    Shared<SWaveInfo> Clone() const; // copies the monsters too
};

} // namespace game
