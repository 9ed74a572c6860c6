#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/draw/Geometry.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/motion/Curve.h"

namespace engine {

struct RibbonVertex;

ENUM(Emitter, Point, Ball, Cone, Box, Ring); // Cone: directions up to `spread` degrees from the forward axis
ENUM(Facing, Camera, Motion, Ground); // particles face the camera, point along their movement, or lie on the ground

struct Burst {
    float time = 0; // seconds from the start of each emission cycle, see ParticleSystem::duration
    int count = 10;
};

// Emits small pictures that fly and fade. All fields may change while the system plays; startSize and the other start
// values affect only new particles. The system also runs without graphics, so that code can wait for its end.
//
//     [Sparks] : ParticleSystem materials=[spark] duration=0.5 loops=false rate=0 bursts=[{count=20}]
//                startLifetime=0.6 startSpeed=3 startSize=0.1 variety=0.4 gravity=1 sizeOverLife=[0,1 1,0]
class ParticleSystem final : public ObjectRenderer {
public:
    // Length of an emission cycle in seconds. Each burst happens once in a cycle. If `loops` is true, cycles follow
    // each other without end.
    float duration = 5;
    bool loops = true;
    bool playsAutomatically = true; // calls play() whenever the object is shown
    bool emits = true;
    float startDelay = 0;

    float rate = 10; // particles per second
    std::vector<Burst> bursts;
    int most = 500; // maximum number of particles at the same time

    float startLifetime = 1;
    float startSpeed = 2;
    float startSize = 0.3f;
    float startTurn = 0; // degrees by which a new particle is turned
    // 0..1: how much the particles differ. Lifetime, speed and size are reduced at random by up to this share, and each
    // particle is turned by up to this share of 180 degrees.
    float variety = 0;
    Color startColor;
    float gravity = 0; // 1: 9.81 m/s²
    float drag = 0; // each second, the speed falls to exp(-drag) of its value
    float spin = 0; // degrees per second; if variety is above 0, half of the particles turn the other way

    Emitter emitter = Emitter::Cone;
    float radius = 0.1f; // radius of Emitter::Ball, Cone and Ring, in metres
    Vector3 size{1, 1, 1}; // side lengths of Emitter::Box, in metres
    float spread = 25; // angle between the axis and the edge of Emitter::Cone, in degrees
    bool inWorld = true; // false: particles move with the object

    Curve sizeOverLife{.keys = {{0, 1}}};
    Gradient colorOverLife;
    Facing facing = Facing::Camera;
    float stretch = 0.1f; // Facing::Motion makes particles longer by the distance that they move in this many seconds
    // The texture is a grid of pictures, which are shown one after the other during a particle's life, row by row from
    // the top.
    int columns = 1, rows = 1;
    int picture = -1; // index of the only picture to show; -1: all

    void play(); // begins an emission cycle after startDelay; does nothing if the system is emitting already
    void stop(); // ends the emission; existing particles stay until the end of their lives
    void clear();
    // True from play() until emission has ended and the last particle is gone.
    bool isPlaying() const { return playing || !particles.empty(); }
    int count() const { return static_cast<int>(particles.size()); }
    void advance(float seconds); // simulates this time for all particle systems of the object and its children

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
    void emitDue(float from, float to, float sinceFrom);
    void emit(float age);
    void move(Particle& particle, float seconds) const;
    void addCorners(const View& view, std::vector<RibbonVertex>& corners) const;

    std::vector<Particle> particles;
    Random random{1};
    bool playing = false;
    float waited = 0; // seconds of startDelay that have passed
    float time = 0; // seconds since the emission cycle began
    float owed = 0; // number of particles that are due; a fraction below 1 waits for the next step()
    Geometry geometry;
};

} // namespace engine
