#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Area;
class TextureWidget;
} // namespace engine

namespace game {

// The way from one zone of a stage to the next. It covers the change of the scene and removes itself afterwards.
class BattleZoneProgressScript : public Component {
public:
    Ref<Area> root; // fades with all below it
    Ref<TextureWidget> treeRepeat; // passes by
    Ref<Object> others; // what passes by instead of the trees, by the folder of the next scene
    std::string folder; // such as "004_Castle"
    Ref<Object> zoneObject; // the party
    std::vector<Ref<Object>> zoneBars; // strips with different numbers of zones
    int zoneBarIndex = 0; // the one that is shown
    std::vector<float> zonePosX; // place of each zone
    int startZone = 0; // that the party leaves, from 0

    void onStarted() override;
    void onSceneLoaded(const std::string& scene) override;
    void onFrame() override;

private:
    float PlaceOf(size_t zone, float otherwise) const;
    bool fadeIn = true, isLeaving = false;
    float fadeTime = 0, progressTime = 0;
};

} // namespace game
