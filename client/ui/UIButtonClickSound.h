#pragma once

#include "client/Game.h"
#include "client/ui/UISoundManager.h"
#include "engine/core/Component.h"

namespace game {

// Sounds when its button or toggle is clicked, as long as that does anything.
class UIButtonClickSound : public Component {
public:
    UISoundManager::UISOUNDKEY KEY = UISoundManager::UISOUNDKEY::UI_BtTouch;
    float Volume = 1;

    void OnClick();
};

} // namespace game
