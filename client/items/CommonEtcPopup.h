#pragma once

#include "client/records/RewardInfo.h"
#include "client/ui/InfoPopup.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

// Tells about a reward that is neither a hero nor an item.
class CommonEtcPopup : public InfoPopup {
public:
    Ref<TextureWidget> iconTexture;
    Ref<Label> title, content;
    Ref<Label> amount; // null: the card that has opened this shows it

    void Initialize(const RewardInfo& reward);
};

} // namespace game
