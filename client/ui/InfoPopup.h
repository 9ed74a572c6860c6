#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Base of the pop-ups with information about a hero, an item, a rune or another reward.
class InfoPopup : public Component {
public:
    // Returns a copy of the template, shown above everything else; null without a template. The caller sends it
    // "Initialize" with the hero, item or other reward to show.
    static Object* Open(const Ref<Object>& prefab);

    void OnClose(); // hides a pop-up that is part of a screen
    void SetDestroy(); // destroys a copy made by Open

protected:
    void PlayTweens();
};

} // namespace game
