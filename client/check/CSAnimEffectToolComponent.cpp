/*
 * Polls the keys of `animEffectLists` once per frame in the developer mode and plays the animation
 * that belongs to a pressed key on the unit of this object.
 */
#include "client/check/CSAnimEffectToolComponent.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "client/settings/ServerInfo.h"
#include "engine/motion/Animator.h"

namespace game {

Task<> CSAnimEffectToolComponent::KeyCheckerProcess() {
    while (ServerInfo::Current().DevMode) {
        // If several of the keys are down, the first entry in the list wins.
        const auto pressed = std::ranges::find_if(animEffectLists, Input::isDown, &SAnimEffectInfo::keyBindings);
        if (pressed != animEffectLists.end()) {
            // Copied, because the public list may change while the loop below waits for the key to
            // be released. That wait makes one press play the animation once.
            const Key key = pressed->keyBindings;
            const Name animation = Name(std::string_view(pressed->animName));
            object().send("ClearPreviewEffect");
            if (PlayerController* unit = unitOf(&object()); unit && unit->animator) unit->animator->play(animation);
            while (Input::isDown(key)) co_await nextFrame();
        }
        co_await nextFrame();
    }
}

RECORD(CSAnimEffectToolComponent::SAnimEffectInfo) { FIELDS(animName, keyBindings); }
REGISTER(CSAnimEffectToolComponent, Component) {
    FIELDS(animEffectLists);
    OPERATIONS(KeyCheckerProcess);
}

} // namespace game
