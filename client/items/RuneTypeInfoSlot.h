#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

class RuneTypeInfoSlot : public Component {
public:
    Ref<Sprite> TypeIcon;
    Ref<Label> TypeLabel, TypeDescLabel;

    void Initialize(RUNE_TYPE type);
};

} // namespace game
