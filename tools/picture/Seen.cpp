#include "tools/picture/Seen.h"

#include <algorithm>
#include <cstdio>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/UnitSign.h"
#include "client/battle/Units.h"
#include "client/battle_ui/UIBattleHUD.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/UIRoot.h"

using namespace engine;
using namespace game;

namespace picture {

namespace {

struct Share {
    int count = 0, of = 0;
    void add(bool on) { count += on, of++; }
    double percent() const { return of ? 100.0 * count / of : 0; }
};

// A figure as an upright capsule.
struct Body {
    const PlayerController* unit;
    Vector3 foot;
    float height, radius, depth;
};

std::vector<Body> bodiesBefore(const Camera& camera) {
    std::vector<Body> bodies;
    const float edge = Battle::Current()->GroundSize;
    const Vector3 eye = camera.transform().position(), ahead = camera.transform().forward();
    for (const PlayerController& unit : componentsOf<PlayerController>()) {
        if (unit.IsDead() || !unit.skinCollider) continue;
        if (unit.LandPosition().length() > (UnitSign::Of(unit).empty() ? edge : edge + 3)) continue;
        const Vector3 place = unit.transform().position();
        const float size = unit.transform().scale().y;
        bodies.push_back(
            {&unit, place, unit.skinHeight - 0.7f * size, unit.skinCollider->radius * size, dot(place - eye, ahead)});
    }
    return bodies;
}

// Whether the line of sight to a point meets a figure in front of it.
bool covers(const Body& body, Vector3 eye, Vector3 point) {
    Vector3 way = body.foot - eye;
    way.y = 0;
    const Vector3 ahead = way.normalized(), side = cross(Vector3::up(), ahead);
    const float share = dot(way, ahead) / dot(point - eye, ahead);
    if (share >= 1 || share <= 0) return false;
    const Vector3 met = eye + (point - eye) * share - body.foot;
    return std::abs(dot(met, side)) < body.radius && met.y > 0 && met.y < body.height;
}

bool isHidden(const Body& body, const std::vector<Body>& all, const Camera& camera) {
    const Vector3 eye = camera.transform().position(), right = camera.transform().right();
    int seen = 0, points = 0;
    for (const float up : {0.05f, 0.2f, 0.35f, 0.5f, 0.65f, 0.8f, 0.95f})
        for (const float aside : {-0.8f, -0.4f, 0.0f, 0.4f, 0.8f}) {
            const Vector3 point = body.foot + Vector3::up() * (up * body.height) + right * (aside * body.radius);
            points++;
            seen += std::ranges::none_of(all, [&](const Body& other) {
                return other.unit != body.unit && other.depth < body.depth && covers(other, eye, point);
            });
        }
    return 2 * seen < points;
}

// Whether the whole figure stands where no button, plate or edge cuts it off.
bool isFree(const Body& body, const Camera& camera) {
    constexpr float left = 0.01f, right = 0.925f, lower = 0.18f, upper = 0.99f; // of the picture
    const Vector3 foot = camera.worldToViewport(body.foot),
                  head = camera.worldToViewport(body.foot + Vector3::up() * body.height),
                  side = camera.worldToViewport(body.foot + camera.transform().right() * body.radius);
    const float half = side.x - foot.x;
    return foot.x - half > left && foot.x + half < right && foot.y > lower && head.y < upper;
}

Rect rectOf(const Widget& widget, const Object& screen) { // in units from the middle of the screen
    const Matrix way = between(widget.object(), screen);
    const Rect own = widget.rect();
    const Vector3 low = way.point({own.x, own.y, 0}), high = way.point({own.right(), own.top(), 0});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

float shared(const Rect& a, const Rect& b) { // units squared
    const float wide = std::min(a.right(), b.right()) - std::max(a.x, b.x);
    const float high = std::min(a.top(), b.top()) - std::max(a.y, b.y);
    return wide > 0 && high > 0 ? wide * high : 0;
}

// What lies over words, or beside the screen.
std::vector<Rect> blindSpots(const UIBattleHUD& hud, const Object& screen) {
    constexpr float far = 9999;
    const Vector2 corner = UIRoot::sizeFor(hud.object()) / 2;
    std::vector<Rect> spots{{-far, -far, far - corner.x, 2 * far},
                            {corner.x, -far, far, 2 * far},
                            {-far, corner.y, 2 * far, far},
                            {-far, -far, 2 * far, far - corner.y}};
    const auto add = [&](const Widget* widget) {
        if (widget && widget->object().isActive()) spots.push_back(rectOf(*widget, screen));
    };
    for (const Object* area : {hud.bossContainer.get(), hud.stageProgressContainer.get()})
        if (area) add(area->component<Widget>());
    add(hud.pauseButton.get());
    for (auto& [unit, bar] : hud.characterBars)
        if (bar.Badge && bar.Badge->isActive())
            for (const char* part : {"Dial/Rim", "Dial/Burst/Flash", "Dial/Plate/Paint"})
                if (const Object* shape = bar.Badge->findPath(part)) add(shape->component<Widget>());
    return spots;
}

} // namespace

void measureSight(double seconds) {
    Share heroes, enemies, faces, numbers, names, cut, marked, blind;
    size_t moments = 0, allTexts = 0, mostTexts = 0;
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(Battle::World()), 1); // or there would be little to read
    for (double passed = 0; passed < seconds; passed += 0.1) {
        World::run(6);
        const Battle* battle = Battle::Current();
        const UIBattleHUD* hud = UIBattleHUD::Current();
        const Camera* camera = Camera::main();
        if (!battle || !battle->IsPlaying() || !hud || !hud->uiCamera || !camera) continue;
        const Object& screen = hud->uiCamera->object();
        const auto bodies = bodiesBefore(*camera);
        std::vector<std::pair<const PlayerController*, Rect>> gauges;
        for (auto& [unit, bar] : hud->characterBars)
            if (bar.Panel && bar.Panel->isShown())
                for (auto* part : bar.Panel->allBelow<Sprite>())
                    if (bar.uiSpr && bar.uiSpr->color.a > 0.3f) gauges.emplace_back(unit.get(), rectOf(*part, screen));
        for (const Body& body : bodies) {
            (body.unit->object().tag() == names::Player ? heroes : enemies).add(isHidden(body, bodies, *camera));
            cut.add(!isFree(body, *camera));
            if (!UnitSign::Of(*body.unit).empty()) marked.add(!isFree(body, *camera));
            const Vector3 face = body.foot + Vector3::up() * (body.height - 0.35f);
            const Vector3 place = screen.transform().toLocal(hud->uiCamera->screenToWorld(camera->worldToScreen(face)));
            faces.add(std::ranges::any_of(gauges, [&](auto& gauge) {
                const Rect& where = gauge.second;
                return gauge.first != body.unit && place.x > where.x && place.x < where.right() && place.y > where.y &&
                       place.y < where.top();
            }));
        }
        std::vector<const Label*> texts;
        for (auto& info : hud->damageInfos) texts.push_back(info.text.get());
        for (auto& word : hud->words) texts.push_back(word.text.get());
        std::erase_if(texts, [](auto* text) { return !text || !text->object().isShown(); });
        moments++;
        allTexts += texts.size();
        mostTexts = std::max(mostTexts, texts.size());
        auto isCovered = [&](const Label& text) { // by a newer one
            const Rect own = rectOf(text, screen);
            return std::ranges::any_of(texts, [&](auto* other) {
                return other->depth > text.depth &&
                       shared(own, rectOf(*other, screen)) > 0.25f * own.width * own.height;
            });
        };
        for (auto& info : hud->damageInfos) // those that have grown and not yet faded
            if (const float age = gameTime() - info.time; info.text && age > 0.25f && age < 0.7f)
                numbers.add(isCovered(*info.text));
        const auto spots = blindSpots(*hud, screen);
        for (auto& word : hud->words) {
            if (!word.text) continue;
            constexpr float readable = 0.08f; // of a word may be gone
            const Rect own = rectOf(*word.text, screen);
            names.add(isCovered(*word.text));
            blind.add(std::ranges::any_of(spots, [&](auto& spot) {
                return shared(own, spot) > readable * own.width * own.height;
            }));
        }
    }
    std::printf("cut off or below buttons: %.0f %% of the fighters, %.0f %% of %d with a sign\n", cut.percent(),
                marked.percent(), marked.of);
    std::printf(
        "hidden: %.0f %% of %d enemies, %.0f %% of %d heroes; under gauges of others: %.0f %% of the faces; "
        "covered: %.0f %% of %d numbers, %.0f %% of %d words, %.0f %% by signs, panels or the edge; texts at once: "
        "%.1f, at most %zu\n",
        enemies.percent(), enemies.of, heroes.percent(), heroes.of, faces.percent(), numbers.percent(), numbers.of,
        names.percent(), names.of, blind.percent(),
        static_cast<double>(allTexts) / static_cast<double>(std::max<size_t>(moments, 1)), mostTexts);
}

} // namespace picture
