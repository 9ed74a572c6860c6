#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class HeroDetailStatInfoScript;

// The stats and skills of one of the player's heroes.
class HeroInformationScript : public Component {
public:
    Ref<HeroDetailStatInfoScript> heroDetailStatInfoScript;

    void ShowInformation(int64_t heroID);
    void OnCloseDetailStatInfo();
};

} // namespace game
