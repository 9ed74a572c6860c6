/*
 * Creates the icons for a unit's states from templates and removes them again; `effects` records
 * which ones exist. A template belongs to the state that the third part of its name gives:
 * "Effect_CharacterState_Groggy" serves Groggy.
 */
#include "client/presentation/EffectCharacterState.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"

namespace game {

void EffectCharacterState::Create(TYPE type, Vector3 position) {
    const std::string name = enumText(type);
    for (auto& source : characterStateEffectPrefabs) {
        if (!source) {
            log::error("[EffectCharacterState] characterStateEffectPrefabs : prefab is null (type : " + name);
            continue;
        }
        const auto parts = split(source->name(), '_');
        if (parts.size() < 3 || parts[2] != name) continue;
        // A second Create for the same state changes nothing, and the icon that exists stays.
        if (effects.contains(type)) return;
        Object& icon = clone(*source, position, source->transform().localRotation());
        icon.setParent(object());
        effects.set(type, Ref<Object>(icon));
        return;
    }
}

void EffectCharacterState::End(TYPE type) {
    const Ref<Object>* icon = effects.find(type);
    if (!icon) return;
    // Copied, because remove ends the life of the entry that `icon` points to.
    const Ref<Object> shown = *icon;
    effects.remove(type);
    if (shown) shown->send("PlzDestroy");
}

REGISTER(EffectCharacterState, Component) { FIELDS(characterStateEffectPrefabs); }

} // namespace game
