#pragma once

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformation;

// Shows what a leader does for his party: icon, name and description. `leader` is null if the party has none.
void showLeaderSkill(const CharacterInformation* leader, const Ref<TextureWidget>& icon, const Ref<Label>& name,
                     const Ref<Label>& description);

} // namespace game
