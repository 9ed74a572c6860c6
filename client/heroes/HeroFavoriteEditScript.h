#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class WorldInventoryScript;

// Edits the sets of favourite heroes.
class HeroFavoriteEditScript : public Component {
public:
    Ref<WorldInventoryScript> heroInventoryScript;

    void Initialize();
    void OnHeroFromInventory(int64_t heroUID); // adds a hero to the shown set, or removes him
};

} // namespace game
