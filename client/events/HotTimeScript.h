#pragma once

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

struct HotTimeInfo;

// The banner of the hours with higher rewards.
class HotTimeScript : public Component {
public:
    Ref<Object> HotTimeContainer;
    Ref<Label> InfoLabel;
    Shared<HotTimeInfo> lastHotTime; // the one on the banner; null: none

    void OnLocalize();
    void onFrame() override;
};

} // namespace game
