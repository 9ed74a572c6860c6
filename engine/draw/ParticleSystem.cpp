#include "engine/draw/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <utility>

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Ribbon.h"
#include "engine/draw/Shader.h"

namespace engine {

static constexpr float pi = std::numbers::pi_v<float>;

ParticleSystem::ParticleSystem() : random(id()), geometry(RibbonVertex::parts(), Geometry::Shape::Triangles, true) {
    geometry.useQuadIndices();
}

// ---- Playing ----

void ParticleSystem::play() {
    if (playing) return;
    playing = true;
    waited = time = owed = 0;
}
void ParticleSystem::stop() { playing = false; }
void ParticleSystem::clear() { particles.clear(); }

void ParticleSystem::onEnabled() {
    ObjectRenderer::onEnabled();
    if (playsAutomatically) play();
}
void ParticleSystem::onDisabled() {
    ObjectRenderer::onDisabled();
    playing = false;
    clear();
}
void ParticleSystem::onAnimate() { step(frameTime()); }

void ParticleSystem::advance(float seconds) {
    constexpr float longest = 1.0f / 20; // seconds; in longer steps, gravity and drag would bend the paths inaccurately
    for (ParticleSystem* system : object().allBelow<ParticleSystem>(Hidden::Include))
        for (float left = seconds; left > 0; left -= longest) system->step(std::min(left, longest));
}

void ParticleSystem::step(float seconds) {
    if (seconds <= 0) return;
    for (Particle& particle : particles) move(particle, seconds);
    std::erase_if(particles, [](const Particle& p) { return p.age >= p.life; });
    if (playing && waited < startDelay) {
        float wait = std::min(seconds, startDelay - waited);
        waited += wait;
        seconds -= wait;
    }
    while (playing && seconds > 0) { // a long step may span several emission cycles
        const float length = std::max(duration, 0.01f), to = std::min(time + seconds, length);
        if (emits) emitDue(time, to, seconds);
        seconds -= to - time;
        time = to;
        if (time < length) break;
        time = 0;
        playing = loops;
    }
}

// Emits the particles that are due between the times `from` and `to` of an emission cycle. `from` was `sinceFrom`
// seconds ago, so each particle begins with the age that it would have now.
void ParticleSystem::emitDue(float from, float to, float sinceFrom) {
    if (rate > 0) {
        owed += rate * (to - from);
        while (owed >= 1) {
            owed--;
            emit(sinceFrom - (to - from) + owed / rate);
        }
    }
    for (const Burst& burst : bursts)
        if (burst.time >= from && burst.time < to)
            for (int i = 0; i < burst.count; i++) emit(sinceFrom - (burst.time - from));
}

void ParticleSystem::emit(float age) {
    if (count() >= most) return;
    auto less = [&] { return 1 - clamp01(variety) * random.unit(); };
    Vector3 place, direction{0, 0, 1};
    float turn = random.unit() * 2 * pi;
    switch (emitter) {
        case Emitter::Point: direction = randomRotation(random) * Vector3::forward(); break;
        case Emitter::Ball:
            direction = randomRotation(random) * Vector3::forward();
            place = direction * (radius * std::cbrt(random.unit()));
            break;
        case Emitter::Cone: {
            float out = std::sqrt(random.unit()), open = out * spread * pi / 180;
            Vector3 aside{std::cos(turn), std::sin(turn), 0};
            place = aside * (radius * out);
            direction = aside * std::sin(open) + Vector3{0, 0, std::cos(open)};
            break;
        }
        case Emitter::Box:
            place = Vector3{random.range(-0.5f, 0.5f), random.range(-0.5f, 0.5f), random.range(-0.5f, 0.5f)} * size;
            break;
        case Emitter::Ring:
            direction = {std::cos(turn), 0, std::sin(turn)};
            place = direction * radius;
            break;
    }
    Particle born{place,
                  direction * (startSpeed * less()),
                  0,
                  std::max(startLifetime * less(), 0.001f),
                  startSize * less(),
                  startTurn + (variety > 0 ? random.range(-180.0f, 180.0f) * clamp01(variety) : 0),
                  spin,
                  startColor};
    if (variety > 0 && random.chance(0.5f)) born.spin *= -1;
    if (inWorld) {
        const Matrix& world = transform().world();
        born.place = world.point(born.place);
        born.speed = world.direction(born.speed);
        born.size *= std::abs(transform().scale().x);
    }
    move(born, std::max(age, 0.0f));
    if (born.age < born.life) particles.push_back(born);
}

void ParticleSystem::move(Particle& particle, float seconds) const {
    particle.age += seconds;
    particle.speed.y -= 9.81f * gravity * seconds;
    if (drag > 0) particle.speed *= std::exp(-drag * seconds);
    particle.place += particle.speed * seconds;
    particle.turn += particle.spin * seconds;
}

// ---- Showing ----

Box ParticleSystem::bounds() const {
    if (particles.empty()) return {transform().position(), transform().position()};
    Box all{particles[0].place, particles[0].place};
    float largest = 0;
    for (const Particle& particle : particles) {
        all = all.with(particle.place);
        const float grown = std::max(1.0f, sizeOverLife.at(particle.age / particle.life));
        largest = std::max(largest, particle.size * grown + particle.speed.length() * stretch);
    }
    Vector3 edge = Vector3::one() * largest;
    all = {all.low - edge, all.high + edge};
    return inWorld ? all : all.moved(transform().world());
}

// Particles with additive blending need no sorting, so one system draws the particles of all systems with the same
// material and `order` in a single call.
using Together = std::vector<const ParticleSystem*>;
static Together& together(const Material* material, int order) { // returns the systems that share a draw call
    static std::map<std::pair<const Material*, int>, Together> all;
    static uint32_t frame = 0;
    if (std::exchange(frame, frameNumber()) != frameNumber()) all.clear();
    return all[{material, order}];
}
static bool addsLight(const Material& material) {
    const Shader* shader = material.shader();
    return shader && shader->state().blend == DrawState::Blend::Add;
}

void ParticleSystem::collect(const View&, DrawList& list, float distance) {
    if (particles.empty() || !material()) return;
    if (addsLight(*material())) {
        Together& others = together(material(), order);
        others.push_back(this);
        if (others.size() > 1) return;
    }
    list.add(*this, 0, material()->queue(), distance, order);
}

void ParticleSystem::draw(const View& view, int) {
    static std::vector<RibbonVertex> corners;
    corners.clear();
    if (addsLight(*material()))
        for (const ParticleSystem* system : std::exchange(together(material(), order), {}))
            system->addCorners(view, corners);
    else addCorners(view, corners);
    geometry.setVertices(corners);
    Graphics::draw(view, geometry, *material(), {});
}

void ParticleSystem::addCorners(const View& view, std::vector<RibbonVertex>& corners) const {
    const Matrix& world = transform().world();
    Vector3 toRight{view.view.at(0, 0), view.view.at(0, 1), view.view.at(0, 2)},
        toTop{view.view.at(1, 0), view.view.at(1, 1), view.view.at(1, 2)};
    float scale = inWorld ? 1 : std::abs(transform().scale().x);
    int pictures = std::max(columns, 1) * std::max(rows, 1);
    for (const Particle& particle : particles) {
        float life = particle.age / particle.life, half = particle.size * sizeOverLife.at(life) * scale / 2;
        if (half <= 0) continue;
        Vector3 place = inWorld ? particle.place : world.point(particle.place), right, up;
        if (facing == Facing::Motion) {
            Vector3 speed = inWorld ? particle.speed : world.direction(particle.speed);
            Vector3 along = speed.normalized();
            right = cross(along, (view.place - place).normalized()).normalized() * half;
            up = along * half + speed * (stretch / 2);
        } else {
            float angle = particle.turn * pi / 180, s = std::sin(angle), c = std::cos(angle);
            Vector3 x = facing == Facing::Ground ? Vector3::right() : toRight,
                    y = facing == Facing::Ground ? Vector3::forward() : toTop;
            right = (x * c + y * s) * half;
            up = (y * c - x * s) * half;
        }
        const int shown = picture >= 0 ? picture : static_cast<int>(life * static_cast<float>(pictures));
        const int index = std::min(shown, pictures - 1);
        Vector2 part{1 / static_cast<float>(std::max(columns, 1)), 1 / static_cast<float>(std::max(rows, 1))};
        Vector2 corner{static_cast<float>(index % std::max(columns, 1)) * part.x,
                       1 - static_cast<float>(index / std::max(columns, 1) + 1) * part.y};
        Color color = particle.color * colorOverLife.at(life);
        corners.emplace_back(place - right - up, corner, color);
        corners.emplace_back(place + right - up, corner + Vector2{part.x, 0}, color);
        corners.emplace_back(place + right + up, corner + part, color);
        corners.emplace_back(place - right + up, corner + Vector2{0, part.y}, color);
    }
}

RECORD(Burst) { FIELDS(time, count); }
REGISTER(ParticleSystem, ObjectRenderer) {
    FIELDS(duration, loops, playsAutomatically, emits, startDelay, rate, bursts, most, startLifetime, startSpeed,
           startSize, startTurn, variety, startColor, gravity, drag, spin, emitter, radius, size, spread, inWorld,
           sizeOverLife, colorOverLife, facing, stretch, columns, rows, picture);
    OPERATIONS(play, stop);
}

} // namespace engine
