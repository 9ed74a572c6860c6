#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Texture;
class TextureWidget;
} // namespace engine

namespace game {

// Shows the picture of something that was found in a battle.
class LootItemSlot : public Component {
public:
    Ref<TextureWidget> Texture;
    void SetThumnail(Ref<engine::Texture> picture);
};

} // namespace game
