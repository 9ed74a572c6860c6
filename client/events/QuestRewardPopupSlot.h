#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class TextureWidget;
}

namespace game {

class QuestRewardPopupSlot : public Component {
public:
    Ref<TextureWidget> rewardTex;
    std::string iconPath;
    REWARD_TYPE rewardType{};

    void Initialize(REWARD_TYPE type, const std::string& value0, const std::string& value1);
    void TextureUpdate();
    void onFrame() override { TextureUpdate(); }
};

} // namespace game
