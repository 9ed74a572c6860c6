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

// Shows how the party walks from one zone of a stage to the next. It covers the screen while the scene changes, and
// then removes itself.
class BattleZoneProgressScript : public Component {
public:
    Ref<Area> root; // fades with all its children
    Ref<TextureWidget> treeRepeat; // the trees that pass by
    // Contains textures that replace treeRepeat in some scenes. Each texture has the name of a scene's folder.
    Ref<Object> others;
    std::string folder; // folder of the next scene, such as "004_Castle"
    Ref<Object> zoneObject; // the party's mark, which moves to the next zone
    std::vector<Ref<Object>> zoneBars; // strips with different numbers of zones
    int zoneBarIndex = 0; // index of the strip that is shown
    std::vector<float> zonePosX; // x of each zone on the strip
    int startZone = 0; // index of the zone that the party leaves

    void onStarted() override;
    void onSceneLoaded(const std::string& scene) override;
    void onFrame() override;

private:
    float PlaceOf(size_t zone, float otherwise) const;
    bool fadeIn = true, isLeaving = false;
    float fadeTime = 0, progressTime = 0;
};

} // namespace game
