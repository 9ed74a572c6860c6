#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class Widg_CountDownToLabel : public Component {
public:
    Ref<Label> labelTarget;
    float start = 0, end = 0; // the count stops before it shows `end`
    float refreshSpeed = 0;   // with 0.5, the number drops by 0.5 every 0.5 seconds
    bool isRound = false;
    bool isAutoReactive = false; // restarts the animations of targetObject with each number
    Ref<Object> targetObject;

    void onEnabled() override;
    void onFrame() override;

private:
    double startTime = 0;
    float remainedTime = 0;
};

} // namespace game
