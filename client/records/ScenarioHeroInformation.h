#pragma once

#include <array>
#include <memory>

#include "client/Game.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformationScenario;

// The guest heroes that a story stage lends, and when each was last used.
struct ScenarioHeroInformation : std::enable_shared_from_this<ScenarioHeroInformation> {
    int64_t owner = 0;
    int proto_id = 0;
    DateTime hero1UseDate;
    DateTime hero2UseDate;
    DateTime hero3UseDate;
    DateTime hero4UseDate;
    DateTime hero5UseDate;

    // The guest of a place from 1 to 5, ready for battle; none where the stage lends none. It holds this
    // lending, so only one that is still in use is answered again.
    Shared<CharacterInformationScenario> INFO(int place);

private:
    Shared<CharacterInformationScenario> BuildCharacterInformation(int place);

    std::array<std::weak_ptr<CharacterInformationScenario>, 5> infos;
};

} // namespace game
