#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows resultPanel some seconds after this object appears.
class WinCameraTimer : public Component {
public:
    float Time = 5; // seconds of game time
    Ref<Object> resultPanel;

    void OnResultShow();

    void onStarted() override { callLater("OnResultShow", Time); }
};

} // namespace game
