#pragma once

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformation;

// What a leader does for his party. Null: the party has no leader, and so no such skill.
void showLeaderSkill(const CharacterInformation* leader, const Ref<TextureWidget>& icon, const Ref<Label>& name,
                     const Ref<Label>& description);

} // namespace game
