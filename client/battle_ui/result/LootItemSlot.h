#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Texture;
class TextureWidget;
} // namespace engine

namespace game {

// The picture of something that a battle has brought.
class LootItemSlot : public Component {
public:
    Ref<TextureWidget> Texture;
    void SetThumnail(Ref<engine::Texture> picture);
};

} // namespace game
