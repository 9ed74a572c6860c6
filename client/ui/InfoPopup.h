#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Base of the pop-ups with information about a hero, an item, a rune or another reward.
class InfoPopup : public Component {
public:
    // Shows a copy of `prefab` above everything else and returns it. The caller must then send it the message
    // "Initialize" with the hero, item or other reward to show. Returns null without a prefab or a user interface.
    static Object* Open(const Ref<Object>& prefab);

    void OnClose(); // hides a pop-up that is part of a screen
    void SetDestroy(); // destroys a copy made by Open

protected:
    void PlayTweens();
};

} // namespace game
