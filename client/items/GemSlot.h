#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

// Shows a kind of gem, how many of it the player has, and how many he needs.
class GemSlot : public Component {
public:
    // Set by templates; all are optional.
    Ref<Label> AmountLabel, AmountLabelNotEnough; // AmountLabelNotEnough replaces AmountLabel if gems are missing
    Ref<TextureWidget> GemTexture;

    void Initialize(REWARD_TYPE material_type, int grade, int need_gem); // need_gem -1: shows only what the player has

    void onFrame() override;

private:
    REWARD_TYPE gem_type{};
    int grade = 0;
};

} // namespace game
