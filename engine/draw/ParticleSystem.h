#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/draw/Geometry.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/motion/Curve.h"

namespace engine {

struct RibbonVertex;

ENUM(Emitter, Point, Ball, Cone, Box, Ring); // Cone: along the forward axis, `spread` degrees wide
ENUM(Facing, Camera, Motion, Ground);        // Motion turns particles along their way and stretches them

struct Burst {
    float time = 0; // seconds after the start of each round
    int count = 10;
};

// Emits small pictures that fly and fade. All fields may change while it plays; start values apply to new particles. It
// also runs without graphics, so that code can wait for its end.
//
//     [Sparks] : ParticleSystem materials=[spark] duration=0.5 loops=false rate=0 bursts=[{count=20}]
//                startLifetime=0.6 startSpeed=3 startSize=0.1 variety=0.4 gravity=1 sizeOverLife=[0,1 1,0]
class ParticleSystem final : public ObjectRenderer {
public:
    float duration = 5; // seconds of a round of emission
    bool loops = true;
    bool playsAutomatically = true; // whenever the object is shown
    bool emits = true;
    float startDelay = 0;

    float rate = 10; // particles per second
    std::vector<Burst> bursts;
    int most = 500; // particles at the same time

    float startLifetime = 1;
    float startSpeed = 2;
    float startSize = 0.3f;
    float startTurn = 0; // degrees
    float variety = 0; // 0..1: share by which lifetime, speed and size are randomly reduced, and range of random turns
    Color startColor;
    float gravity = 0; // 1: 9.81 m/s²
    float drag = 0; // share of the speed lost per second
    float spin = 0; // degrees per second; in both directions if variety is above 0

    Emitter emitter = Emitter::Cone;
    float radius = 0.1f; // of Ball, Cone and Ring
    Vector3 size{1, 1, 1}; // of Box
    float spread = 25; // degrees
    bool inWorld = true; // false: particles move with the object

    Curve sizeOverLife{.keys = {{0, 1}}};
    Gradient colorOverLife;
    Facing facing = Facing::Camera;
    float stretch = 0.1f; // for Facing::Motion: seconds of movement added to the length
    int columns = 1, rows = 1; // of pictures on the texture, played once over a particle's life
    int picture = -1; // shows only this one of them, counted from 0

    void play(); // starts a round after startDelay; does nothing while it plays
    void stop(); // stops emission; living particles play on
    void clear();
    // True from play() until emission has ended and the last particle is gone.
    bool isPlaying() const { return playing || !particles.empty(); }
    int count() const { return static_cast<int>(particles.size()); }
    void advance(float seconds); // also all systems below its object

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
    void addCorners(const View& view, std::vector<RibbonVertex>& corners) const;

    std::vector<Particle> particles;
    Random random{1};
    bool playing = false;
    float waited = 0; // seconds of startDelay that have passed
    float time = 0; // seconds since the round began
    float owed = 0; // particles due, with fraction
    Geometry geometry;
};

} // namespace engine
