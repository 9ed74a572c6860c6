#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

// Slides a widget in from one side each time the widget is shown.
class StartMoveAnimation final : public Component {
public:
    MEMBER_ENUM(TransitionType, Left, Right, Top, Bottom);
    TransitionType Transition = TransitionType::Left;
    float Amount = 600, Speed = 2, Acceleration = 2;

    void onCreated() override;
    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;

private:
    Vector3 InitialPosition, StartPosition;
    double StartTime = 0;
    float CurSpeed = 0;
};

} // namespace game
