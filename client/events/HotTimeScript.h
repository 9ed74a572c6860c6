#pragma once

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

struct HotTimeInfo;

// A banner during the hours in which battles bring more gold and experience ("hot time").
class HotTimeScript : public Component {
public:
    Ref<Object> HotTimeContainer;
    Ref<Label> InfoLabel;
    Shared<HotTimeInfo> lastHotTime; // what the banner shows now; null: nothing

    void OnLocalize();
    void onFrame() override;
};

} // namespace game
