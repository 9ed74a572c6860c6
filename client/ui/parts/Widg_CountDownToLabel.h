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
    float refreshSpeed = 0;   // seconds between two changes of the number, and also the amount of each change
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
