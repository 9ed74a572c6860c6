#pragma once

#include "client/Game.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformationScenario;

// The guest heroes that a story stage lends, and when each was last used.
struct ScenarioHeroInformation {
    int64_t owner = 0;
    int proto_id = 0;
    DateTime hero1UseDate;
    DateTime hero2UseDate;
    DateTime hero3UseDate;
    DateTime hero4UseDate;
    DateTime hero5UseDate;
    Shared<CharacterInformationScenario> info_1; // built on first use
    Shared<CharacterInformationScenario> info_2;
    Shared<CharacterInformationScenario> info_3;
    Shared<CharacterInformationScenario> info_4;
    Shared<CharacterInformationScenario> info_5;
};

} // namespace game
