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
    float start = 0, end = 0; // the end itself is not shown
    float refreshSpeed = 0;   // seconds, by which it counts too
    bool isRound = false;
    bool isAutoReactive = false; // hides and shows an object at each number, so that its animations start anew
    Ref<Object> targetObject;

    void onEnabled() override;
    void onFrame() override;

private:
    void Show(float number);
    double startTime = 0;
    float remainedTime = 0;
};

} // namespace game
