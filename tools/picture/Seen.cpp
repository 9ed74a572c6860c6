#include "tools/picture/Seen.h"

#include <algorithm>
#include <cstdio>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_view/GroundCircle.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"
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

struct Part {
    Matrix toMiddle; // maps this part of the body to a ball of radius 1 around the origin
};
struct Body {
    const PlayerController* unit;
    Vector3 foot;
    float height, radius, depth; // height and radius of the unit's capsule; `depth` is the distance from the camera
    std::vector<Part> parts;
};

std::vector<Part> partsOf(const PlayerController& unit) {
    std::vector<Part> parts;
    for (const SkinRenderer* figure : unit.object().allBelow<SkinRenderer>()) {
        if (!figure->mesh) continue;
        const auto& bones = figure->mesh->bones();
        for (size_t i = 0; i < bones.size(); i++) {
            const Object* bone = bones[i].reach == Box() ? nullptr : figure->bone(static_cast<int>(i));
            if (!bone || bone->name() == "Weapon") continue;
            constexpr float thinnest = 0.001f;
            const Vector3 size = bones[i].reach.size() / 2;
            const Vector3 half{std::max(size.x, thinnest), std::max(size.y, thinnest), std::max(size.z, thinnest)};
            parts.push_back(
                {(bone->transform().world() * Matrix::placed(bones[i].reach.centre(), {}, half)).inverse()});
        }
    }
    if (parts.empty()) { // a unit without bones, made of solid pieces
        const float size = unit.transform().scale().y, high = unit.skinHeight - 0.7f * size;
        const float wide = unit.skinCollider->radius * size;
        const Vector3 middle = unit.transform().position() + Vector3::up() * (high / 2);
        parts.push_back({Matrix::placed(middle, {}, {wide, high / 2, wide}).inverse()});
    }
    return parts;
}

std::vector<Body> bodiesBefore(const Camera& camera) {
    std::vector<Body> bodies;
    const float edge = Battle::Current()->GroundSize;
    const Vector3 eye = camera.transform().position(), ahead = camera.transform().forward();
    for (const PlayerController& unit : componentsOf<PlayerController>()) {
        if (unit.IsDead() || !unit.skinCollider) continue;
        if (unit.LandPosition().length() > (UnitSign::Of(unit).empty() ? edge : edge + 3)) continue;
        const Vector3 place = unit.transform().position();
        const float size = unit.transform().scale().y;
        bodies.push_back({&unit, place, unit.skinHeight - 0.7f * size, unit.skinCollider->radius * size,
                          dot(place - eye, ahead), partsOf(unit)});
    }
    return bodies;
}

Ray sightOf(const Camera& camera, Vector3 point) {
    const Vector3 at = camera.worldToScreen(point);
    return camera.ray({at.x, at.y});
}

// Whether a line of sight meets the figure itself, not only its capsule. Each bone counts as a ball that is stretched
// to the size of its part of the body.
bool isHit(const Body& body, const Ray& ray) {
    return std::ranges::any_of(body.parts, [&](const Part& part) {
        const Vector3 from = part.toMiddle.point(ray.from), direction = part.toMiddle.point(ray.at(1)) - from;
        return cross(from, direction).length() <= direction.length();
    });
}

// Whether other figures hide more than a third of this one.
bool isHidden(const Body& body, const std::vector<Body>& all, const Camera& camera) {
    const Vector3 right = camera.transform().right();
    int seen = 0, points = 0;
    for (float up = 0.04f; up < 1; up += 0.08f)
        for (float aside = -1.75f; aside < 2; aside += 0.25f) {
            const Vector3 point = body.foot + Vector3::up() * (up * body.height) + right * (aside * body.radius);
            const Ray ray = sightOf(camera, point);
            if (!isHit(body, ray)) continue;
            points++;
            seen += std::ranges::none_of(all, [&](const Body& other) {
                return other.unit != body.unit && other.depth < body.depth && isHit(other, ray);
            });
        }
    return 3 * seen < 2 * points;
}

// Checks the rims of all circles that show where a blow will strike heroes: `hidden` counts the points of a rim that
// are behind a character.
void addRims(Share& hidden, const std::vector<Body>& all, const Camera& camera) {
    for (const GroundCircle& circle : componentsOf<GroundCircle>()) {
        const auto* shape = circle.object().component<MeshRenderer>();
        if (!shape || !shape->material() || shape->material()->number("_Teeth") == 0) continue;
        constexpr int points = 32;
        const Vector3 middle = circle.transform().position();
        const float radius = shape->bounds().size().x / 2 * shape->material()->number("_Reach");
        for (int i = 0; i < points; i++) {
            const Vector3 direction =
                Quaternion::around(Vector3::up(), 360.0f * static_cast<float>(i) / points) * Vector3::forward();
            const Vector3 point = middle + direction * radius;
            const float depth = dot(point - camera.transform().position(), camera.transform().forward());
            const Ray ray = sightOf(camera, point);
            hidden.add(std::ranges::any_of(all, [&](const Body& one) { return one.depth < depth && isHit(one, ray); }));
        }
    }
}

// Whether the whole figure can be seen, without being cut off by a button, a panel or the edge of the screen.
bool isFree(const Body& body, const Camera& camera) {
    constexpr float left = 0.01f, right = 0.925f, lower = 0.18f, upper = 0.99f; // shares of the picture
    const Vector3 foot = camera.worldToViewport(body.foot),
                  head = camera.worldToViewport(body.foot + Vector3::up() * body.height),
                  side = camera.worldToViewport(body.foot + camera.transform().right() * body.radius);
    const float half = side.x - foot.x;
    return foot.x - half > left && foot.x + half < right && foot.y > lower && head.y < upper;
}

Rect rectOf(const Widget& widget, const Object& screen) { // area in units of UIRoot; 0,0 is the middle of the screen
    const Matrix toScreen = between(widget.object(), screen);
    const Rect own = widget.rect();
    const Vector3 low = toScreen.point({own.x, own.y, 0}), high = toScreen.point({own.right(), own.top(), 0});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

float shared(const Rect& a, const Rect& b) { // the area that both cover
    const float wide = std::min(a.right(), b.right()) - std::max(a.x, b.x);
    const float high = std::min(a.top(), b.top()) - std::max(a.y, b.y);
    return wide > 0 && high > 0 ? wide * high : 0;
}

// Returns the areas where text cannot be read: outside the screen, and behind panels, buttons and icons.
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
    Share heroes, enemies, faces, numbers, names, cut, marked, blind, rims;
    size_t moments = 0, allTexts = 0, mostTexts = 0;
    // Heroes use their skills by themselves, so that the names of skills appear.
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(Battle::World()), 1);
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
        addRims(rims, bodies, *camera);
        std::vector<const Label*> texts;
        for (auto& info : hud->damageInfos) texts.push_back(info.text.get());
        if (hud->word) texts.push_back(hud->word->text.get());
        std::erase_if(texts, [](auto* text) { return !text || !text->object().isShown(); });
        moments++;
        allTexts += texts.size();
        mostTexts = std::max(mostTexts, texts.size());
        auto isCovered = [&](const Label& text) {
            const Rect own = rectOf(text, screen);
            return std::ranges::any_of(texts, [&](auto* other) {
                return other->depth > text.depth &&
                       shared(own, rectOf(*other, screen)) > 0.25f * own.width * own.height;
            });
        };
        for (auto& info : hud->damageInfos) // only numbers at their full size, before they fade
            if (const float age = gameTime() - info.time; info.text && age > 0.25f && age < 0.7f)
                numbers.add(isCovered(*info.text));
        const Label* word = hud->word ? hud->word->text.get() : nullptr;
        if (!word) continue;
        constexpr float readable = 0.08f; // a word stays readable if no more than this share is hidden
        const Rect own = rectOf(*word, screen);
        names.add(isCovered(*word));
        blind.add(std::ranges::any_of(blindSpots(*hud, screen), [&](auto& spot) {
            return shared(own, spot) > readable * own.width * own.height;
        }));
    }
    std::printf("cut off or below buttons: %.0f %% of the fighters, %.0f %% of %d with a sign\n", cut.percent(),
                marked.percent(), marked.of);
    std::printf(
        "hidden: %.0f %% of %d enemies, %.0f %% of %d heroes, %.0f %% of the rims of circles; under gauges of others: "
        "%.0f %% of the faces; "
        "covered: %.0f %% of %d numbers, %.0f %% of %d words, %.0f %% by signs, panels or the edge; texts at once: "
        "%.1f, at most %zu\n",
        enemies.percent(), enemies.of, heroes.percent(), heroes.of, rims.percent(), faces.percent(), numbers.percent(),
        numbers.of, names.percent(), names.of, blind.percent(),
        static_cast<double>(allTexts) / static_cast<double>(std::max<size_t>(moments, 1)), mostTexts);
}

} // namespace picture
