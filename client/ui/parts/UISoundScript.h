#pragma once

#include "client/Game.h"
#include "client/ui/UISoundManager.h"
#include "engine/core/Component.h"

namespace game {

// Plays a sound of the user interface when a button calls Play or a toggle calls Play_Toggle.
class UISoundScript : public Component {
public:
    UISoundManager::UISOUNDKEY KEY = UISoundManager::UISOUNDKEY::UI_BtTouch;
    float Volume = 1;

    void Play();
    void Play_Toggle(); // ignores the first call, with which a toggle reports its initial state

private:
    bool bFristStart = true;
};

} // namespace game
