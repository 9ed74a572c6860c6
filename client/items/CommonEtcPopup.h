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

    void Initialize(const RewardInfo& reward);
};

} // namespace game
