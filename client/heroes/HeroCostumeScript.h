#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;
class WorldInventoryScript;

// Dresses the chosen hero.
class HeroCostumeScript : public Component {
public:
    Ref<WorldInventoryScript> invScript;

    void Initialize(const Shared<CharacterInformation>& charInfo);
    bool CHANGE_COSTUME() const; // a hero looks otherwise than when he was first shown here
    void ClearCostume(); // forgets the looks
    void OnClose();
};

} // namespace game
