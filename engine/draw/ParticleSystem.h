#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/draw/Geometry.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/motion/Curve.h"

namespace engine {

ENUM(Emitter, Point, Ball, Cone, Box, Ring); // Cone: along its forward axis, opened by `spread` degrees
ENUM(Facing, Camera, Motion, Ground);        // where a particle looks; Motion stretches it along its way

struct Burst {
    float time = 0; // in each round
    int count = 10;
};

// Many small pictures that are born, fly and fade. Everything here may be changed while it plays; what concerns birth
// holds for those that are born later. It works without graphics too.
//
//     [Sparks] : ParticleSystem materials=[spark] duration=0.5 loops=false rate=0 bursts=[{count=20}]
//                startLifetime=0.6 startSpeed=3 startSize=0.1 variety=0.4 gravity=1 sizeOverLife=[0,1 1,0]
class ParticleSystem final : public ObjectRenderer {
public:
    float duration = 5; // of a round of births
    bool loops = true;
    bool playsAutomatically = true; // each time it is shown
    bool emits = true;
    float startDelay = 0;

    float rate = 10; // births a second
    std::vector<Burst> bursts;
    int most = 500; // alive at the same time

    float startLifetime = 1;
    float startSpeed = 2;
    float startSize = 0.3f;
    float startTurn = 0; // degrees
    float variety =
        0; // 0..1: how much smaller lifetime, speed and size may turn out; turns differ by as much of a circle
    Color startColor;
    float gravity = 0; // 1: as on earth
    float drag = 0;    // share of speed lost in a second
    float spin = 0;    // degrees a second, either way round when there is variety

    Emitter emitter = Emitter::Cone;
    float radius = 0.1f;   // of Ball, Cone and Ring
    Vector3 size{1, 1, 1}; // of Box
    float spread = 25;     // degrees
    bool inWorld = true;   // what is born stays where it is when the object moves on

    Curve sizeOverLife{.keys = {{0, 1}}};
    Gradient colorOverLife;
    Facing facing = Facing::Camera;
    float stretch = 0.1f;      // with Facing::Motion: seconds of way that it is longer
    int columns = 1, rows = 1; // pictures on its texture, shown one after the other over a life

    void play(); // from the beginning of a round, after the delay; one that plays goes on
    void stop(); // no more births; the living play out
    void clear();
    // From its start until it is stopped or its last round is over, and as long as anything lives.
    bool isPlaying() const { return playing || !particles.empty(); }
    int count() const { return static_cast<int>(particles.size()); }
    void advance(float seconds); // with all systems below it

    Box bounds() const override;
    void collect(const View& view, DrawList& list, float distance) override;
    void draw(const View& view, int part) override;
    void onEnabled() override;
    void onDisabled() override;
    void onAnimate() override;
    ParticleSystem();

private:
    struct Particle {
        Vector3 place, speed;
        float age, life, size, turn, spin;
        Color color;
    };
    void step(float seconds);
    void giveBirths(float from, float to, float left);
    void giveBirth(float age);
    void move(Particle& particle, float seconds) const;

    std::vector<Particle> particles;
    Random random{1};
    bool playing = false;
    float waited = 0; // of the delay
    float time = 0;   // in the round
    float owed = 0;   // births
    Geometry geometry;
};

} // namespace engine
