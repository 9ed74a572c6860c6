#pragma once

#include "client/Game.h"
#include "client/ui/UISoundManager.h"
#include "engine/core/Component.h"

namespace game {

// For the bindings of buttons and toggles in templates.
class UISoundScript : public Component {
public:
    UISoundManager::UISOUNDKEY KEY = UISoundManager::UISOUNDKEY::UI_BtTouch;
    float Volume = 1;

    void Play() { UISoundManager::PlaySound(KEY, Volume); }
    void Play_Toggle(); // not for the first state, which toggles tell by themselves

private:
    bool bFristStart = true;
};

} // namespace game
