#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

// How many gems of a colour the player has, by grade.
class GemRefinerySlot : public Component {
public:
    GEM_TYPE gemType{};
    std::vector<Ref<TextureWidget>> grade; // a slot may have fewer than three grades
    std::vector<Ref<Label>> amounts;

    void InitTexturesAndAmounts();
};

} // namespace game
