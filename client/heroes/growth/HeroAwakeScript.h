#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;
class WorldInventoryScript;

// Turns a hero into his next awakened form for gems and gold.
class HeroAwakeScript : public Component {
public:
    Ref<WorldInventoryScript> invScript;

    void Initialize(const Shared<CharacterInformation>& target);
};

} // namespace game
