#pragma once

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformation;

// Shows icon, name and description of a party's leader skill. `leader` is null if the party has none.
void showLeaderSkill(const CharacterInformation* leader, const Ref<TextureWidget>& icon, const Ref<Label>& name,
                     const Ref<Label>& description);

} // namespace game
