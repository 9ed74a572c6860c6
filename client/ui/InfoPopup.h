#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Base of the pop-ups that tell about a hero, an item, a rune or another reward.
class InfoPopup : public Component {
public:
    // Returns a copy above everything else, to be sent "Initialize" with what it shows. Null without a template.
    static Object* Open(const Ref<Object>& prefab);

    void OnClose();    // for pop-ups that are part of a screen
    void SetDestroy(); // for copies

protected:
    void PlayTweens();
};

} // namespace game
