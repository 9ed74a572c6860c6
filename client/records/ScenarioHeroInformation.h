#pragma once

#include <array>
#include <memory>

#include "client/Game.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformationScenario;

// The guest heroes of a story stage and the times of their last use.
struct ScenarioHeroInformation : std::enable_shared_from_this<ScenarioHeroInformation> {
    int64_t owner = 0;
    int proto_id = 0;
    DateTime hero1UseDate;
    DateTime hero2UseDate;
    DateTime hero3UseDate;
    DateTime hero4UseDate;
    DateTime hero5UseDate;

    // Returns the guest hero at a position from 1 to 5. Null: the stage has fewer guests. All callers get the same
    // record as long as one of them keeps it; after that, the next call makes a new one.
    Shared<CharacterInformationScenario> INFO(int position);

private:
    Shared<CharacterInformationScenario> BuildCharacterInformation(int position);

    std::array<std::weak_ptr<CharacterInformationScenario>, 5> infos;
};

} // namespace game
