#pragma once

#include "client/Game.h"
#include "client/ui/UISoundManager.h"
#include "engine/core/Component.h"

namespace game {

// Plays a sound when the enabled button or toggle on its object is clicked.
class UIButtonClickSound : public Component {
public:
    UISoundManager::UISOUNDKEY KEY = UISoundManager::UISOUNDKEY::UI_BtTouch;
    float Volume = 1;

    bool canPlay() const;
    void Play();
    void OnClick();
};

} // namespace game
