#include "client/battle_ui/way/BattleZoneProgressScript.h"

#include <algorithm>

#include "client/presentation/UtilScene.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/widgets/Set.h"

namespace game {

void BattleZoneProgressScript::onStarted() {
    object().setParent(nullptr);
    UtilFunctions::KeepInSession(object());
    setAlpha(root, 0);
    if (const Object* other = others && !folder.empty() ? others->find(folder) : nullptr) {
        setShown(treeRepeat, false);
        treeRepeat = other->component<TextureWidget>();
        setShown(treeRepeat, true);
    }
    if (Texture* trees = treeRepeat ? treeRepeat->texture.get() : nullptr) trees->setSampling({.repeatX = true});
    for (size_t i = 0; i < zoneBars.size(); i++) setShown(zoneBars[i], static_cast<int>(i) == zoneBarIndex);
}

void BattleZoneProgressScript::onSceneLoaded(const std::string&) { fadeIn = false; }

float BattleZoneProgressScript::PlaceOf(size_t zone, float otherwise) const {
    return zone < zonePosX.size() ? zonePosX[zone] : otherwise;
}

void BattleZoneProgressScript::onFrame() {
    const float step = std::min(stepLength(), realFrameTime()); // a long frame does not end the fade at once
    fadeTime = clamp01(fadeTime + (fadeIn ? step : -step));
    setAlpha(root, clamp01(fadeTime * 2.5f)); // fully visible after 0.4 s, before the scene changes
    if (!fadeIn && fadeTime <= 0 && !isLeaving) {
        isLeaving = true;
        object().destroyAfter(1);
    }
    with(treeRepeat, [&](TextureWidget& trees) { trees.uv.x += step * 0.1f; });
    with(zoneObject, [&](Object& party) {
        progressTime = clamp01(progressTime + step);
        const auto zone = static_cast<size_t>(std::max(startZone, 0));
        const float from = PlaceOf(zone, 0), to = PlaceOf(zone + 1, PlaceOf(0, 0));
        Vector3 place = party.transform().localPosition();
        place.x = mix(from, to, progressTime);
        party.transform().setLocalPosition(place);
    });
}

REGISTER(BattleZoneProgressScript, Component) {
    FIELDS(root, treeRepeat, others, folder, zoneObject, zoneBars, zoneBarIndex, zonePosX, startZone);
}

} // namespace game
