#pragma once

#include "client/records/RewardInfo.h"
#include "client/ui/InfoPopup.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

// The pop-up about a reward that is no hero, item or rune, such as gold.
class CommonEtcPopup : public InfoPopup {
public:
    Ref<TextureWidget> iconTexture;
    Ref<Label> title, content;
    Ref<Label> amount; // optional

    void Initialize(const RewardInfo& reward);
};

} // namespace game
