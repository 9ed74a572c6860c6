#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

// A reward on the result screen of a battle: an icon with an amount.
class RewardETCSlot : public Component {
public:
    // Set by templates; all are optional.
    Ref<TextureWidget> icon;
    Ref<Label> amount;
    Ref<Object> BonusByRune; // shown if a rune has raised the amount
    Ref<Object> etcPopupPrefab;

    void Initialize(REWARD_TYPE rewardType, const std::string& firstValue, const std::string& secondValue);
    void GetBonusByRune();
    void OpenInfo();
    void onFrame() override;

private:
    void UpdateTexture();

    REWARD_TYPE type{};
    std::string value0, value1, icon_path;
};

} // namespace game
