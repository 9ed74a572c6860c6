#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/draw/Ribbon.h"

namespace game {

// The trail of light behind a swung weapon. The component belongs on a child of the character's object.
class BladeTrail final : public ObjectRenderer {
public:
    Color color{1, 0.62f, 0.26f, 1};
    float duration = 0.2f; // seconds for which each part of the trail stays visible
    // Speeds of the tip in metres per second: the trail appears at `slowest`, and is brightest from `quickest` on.
    float slowest = 20, quickest = 27;

    BladeTrail();
    Box bounds() const override;
    void collect(const View& view, DrawList& list, float distance) override;
    void draw(const View& view, int part) override;
    void onStarted() override;
    void onLateFrame() override;
    void onDisabled() override;

private:
    struct Edge { // the blade in one frame
        Vector3 grip, tip;
        double time;
        float light;
    };
    Edge Between(size_t before, float share) const;

    std::vector<Edge> edges; // the newest is the last
    Ref<Object> grip, tip;
    Vector3 lastTip; // position of the tip in the last frame, relative to the character
    double lastTime = 0;
    Geometry geometry;
};

} // namespace game
