#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// All stats of the chosen hero, with what his equipment adds.
class HeroDetailStatInfoScript : public Component {
public:
    void OnOpen(); // or closes it
    void OnSeletedHeroID(int64_t heroID); // another hero is chosen
};

} // namespace game
