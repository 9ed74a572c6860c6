#include "client/battle_ui/hud/FigureUnder.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <iterator>
#include <limits>
#include <numbers>
#include <tuple>

#include "client/battle/Units.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/Trouble.h"
#include "client/battle_ui/hud/SharedArea.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

// A touch grabs a unit up to this many screen units away. The screen is 720 units high.
static constexpr float thumb = 45;

// A unit on the screen, as an upright capsule, and how far the finger is from it. The capsule is a little wider than
// the unit's collider, since heads and weapons stick out.
struct Figure {
    PlayerController* unit;
    float far; // distance of the finger from the middle line, in radii; below 1: the finger is on the figure
    float gap; // screen units between the finger and the figure's edge; 0: the finger is on the figure
    float radius; // screen units
    float depth; // distance from the camera
    bool isOnModel = false; // the finger is on the unit's model, not only on the capsule around it
};

// A unit's place on the screen, in pixels.
struct Outline {
    Vector3 feet, head;
    float radius;
};

static Outline outlineOf(const Camera& camera, const PlayerController& unit) {
    constexpr float widening = 1.25f, least = 0.3f;
    const CapsuleCollider* body = unit.skinCollider.get();
    const float scale = unit.transform().scale().y;
    const float wide = widening * std::max(least, (body ? body->radius : unit.move_radius()) * scale);
    const float tall = std::max(wide, (body ? body->centre.y + body->height / 2 : 1) * scale);
    const Vector3 at = unit.transform().position(), feet = camera.worldToScreen(at),
                  side = camera.worldToScreen(at + camera.transform().right() * wide);
    return {feet, camera.worldToScreen(at + Vector3::up() * tall), std::max(1.0f, std::abs(side.x - feet.x))};
}

// Measures how far the finger is from the unit. If the unit is in a soap bubble, the bubble and the hand icon above it
// belong to the figure.
static Figure figureOf(const Camera& camera, Vector2 point, PlayerController& unit) {
    const auto [feet, head, body] = outlineOf(camera, unit);
    const bool isAwaited = waitsForTouch(unit);
    const float radius = isAwaited ? 2 * body : body;
    const float low = std::min(feet.y + body / 2, head.y),
                high = std::max(isAwaited ? head.y + body : head.y - body, low);
    const Vector2 middle{(feet.x + head.x) / 2, std::clamp(point.y, low, high)};
    const float far = distance(point, middle), unitSize = static_cast<float>(Graphics::height()) / 720;
    return {&unit, far / radius, std::max(0.0f, far - radius) / unitSize, radius / unitSize, feet.z};
}

Rect figureRect(const Camera& camera, const PlayerController& unit) {
    const auto [feet, head, radius] = outlineOf(camera, unit);
    const float low = std::min(feet.y, head.y) - radius / 4;
    return {(feet.x + head.x) / 2 - radius, low, 2 * radius, std::max(head.y, feet.y) - low};
}

bool isInPicture(const PlayerController& unit) {
    const Camera* camera = Camera::main();
    if (!camera) return true;
    const Vector3 point = camera->worldToScreen(centreOf(unit.object()));
    const auto width = static_cast<float>(Graphics::width()), height = static_cast<float>(Graphics::height());
    return point.z > 0 && point.x > 0 && point.x < width && point.y > 0 && point.y < height;
}

std::vector<PlayerController*> hidersOf(const Camera& camera, const PlayerController& unit) {
    constexpr float share = 0.15f;
    const Rect body = figureRect(camera, unit);
    const float depth = camera.worldToScreen(unit.transform().position()).z;
    std::vector<PlayerController*> hiders;
    const auto add = [&](PlayerController& other) {
        if (&other == &unit || other.IsDead() || other.IsInvisible()) return;
        if (camera.worldToScreen(other.transform().position()).z >= depth) return;
        if (sharedArea(body, figureRect(camera, other)) > share * body.width * body.height) hiders.push_back(&other);
    };
    eachUnit(names::Player, add);
    eachUnit(names::Monster, add);
    return hiders;
}

// Weapons don't count as a part of the figure: a bow is mostly air, and a sword reaches over other units.
static bool isWeapon(const Mesh::Bone& bone) { return bone.name == "Weapon"; }
static bool isOfWeapon(const Mesh& mesh, size_t vertex) {
    const auto& [bones, weights] = std::tie(mesh.vertices()[vertex].bones, mesh.vertices()[vertex].weights);
    const auto main = static_cast<size_t>(std::ranges::max_element(weights) - weights.begin());
    return weights[main] > 0 && bones[main] < mesh.bones().size() && isWeapon(mesh.bones()[bones[main]]);
}

// Whether hits(box, ray) is true for any bone of the unit's model: `box` is the box around the bone, and `ray` is the
// line of sight through the point. The boxes are rough, so the point may also be in the air beside the figure.
template <class Hits>
static bool anyBone(const Camera& camera, Vector2 point, const PlayerController& unit, Hits hits) {
    const Ray ray = camera.ray(point);
    for (const SkinRenderer* figure : unit.object().allBelow<SkinRenderer>()) {
        if (!figure->mesh) continue;
        const auto& bones = figure->mesh->bones();
        for (size_t k = 0; k < bones.size(); k++) {
            const Object* bone = bones[k].reach == Box() ? nullptr : figure->bone(static_cast<int>(k));
            if (!bone || isWeapon(bones[k])) continue;
            const Matrix toBone = bone->transform().world().inverse();
            const Vector3 from = toBone.point(ray.from), way = toBone.point(ray.at(1)) - from;
            if (hits(bones[k].reach, Ray{from, way.normalized()})) return true;
        }
    }
    return false;
}

static bool isDrawnAt(const Camera& camera, Vector2 point, const PlayerController& unit) {
    return anyBone(camera, point, unit, [](const Box& reach, const Ray& ray) { return reach.hit(ray).has_value(); });
}

// Like isDrawnAt, but without the corners of the boxes, where there is mostly air, for example beside the tip of a hat.
static bool isDrawnRoundlyAt(const Camera& camera, Vector2 point, const PlayerController& unit) {
    return anyBone(camera, point, unit, [](const Box& reach, const Ray& ray) {
        const Vector3 half = reach.size() / 2, from = ray.from - reach.centre();
        const auto scaled = [&](Vector3 v) {
            constexpr float thinnest = 0.001f;
            return Vector3{v.x / std::max(half.x, thinnest), v.y / std::max(half.y, thinnest),
                           v.z / std::max(half.z, thinnest)};
        };
        const Vector3 eye = scaled(from), way = scaled(ray.along).normalized();
        return (eye - way * dot(eye, way)).length() <= 1;
    });
}

// ---- What is seen below a fingertip ----

namespace {
struct Fingertip {
    struct Spot {
        Vector2 at; // pixels
        float depth = std::numeric_limits<float>::max();
        PlayerController* seen = nullptr;
    };
    std::vector<Spot> spots; // points spread over the fingertip; the first one is its middle
    Rect reach;

    explicit Fingertip(Vector2 point) {
        constexpr int around = 8;
        const float radius = 9 * static_cast<float>(Graphics::height()) / 720;
        spots.push_back({point});
        for (const float share : {0.5f, 1.0f})
            for (int i = 0; i < around; i++) {
                const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / around;
                spots.push_back({point + Vector2{std::cos(angle), std::sin(angle)} * (share * radius)});
            }
        reach = {point.x - radius, point.y - radius, 2 * radius, 2 * radius};
    }

    void Draw(Vector3 a, Vector3 b, Vector3 c, PlayerController& unit) {
        const auto [left, right] = std::minmax({a.x, b.x, c.x});
        const auto [low, high] = std::minmax({a.y, b.y, c.y});
        if (left > reach.right() || right < reach.x || low > reach.top() || high < reach.y) return;
        const auto area = [](Vector2 p, Vector2 q, Vector2 r) {
            return (q.x - p.x) * (r.y - p.y) - (q.y - p.y) * (r.x - p.x);
        };
        const Vector2 p{a.x, a.y}, q{b.x, b.y}, r{c.x, c.y};
        const float whole = area(p, q, r);
        if (whole == 0) return;
        for (Spot& spot : spots) {
            const float u = area(q, r, spot.at) / whole, v = area(r, p, spot.at) / whole, w = 1 - u - v;
            const float depth = u * a.z + v * b.z + w * c.z;
            if (u < 0 || v < 0 || w < 0 || depth >= spot.depth) continue;
            spot.depth = depth;
            spot.seen = &unit;
        }
    }

    void Draw(const Camera& camera, PlayerController& unit) {
        for (const SkinRenderer* figure : unit.object().allBelow<SkinRenderer>()) {
            if (!figure->mesh) continue;
            std::vector<Vector3> places = figure->vertices();
            for (Vector3& place : places) place = camera.worldToScreen(place);
            const auto& corners = figure->mesh->triangles();
            for (size_t i = 0; i + 2 < corners.size(); i += 3)
                if (!isOfWeapon(*figure->mesh, corners[i]))
                    Draw(places[corners[i]], places[corners[i + 1]], places[corners[i + 2]], unit);
        }
    }

    // Returns the unit that covers the most spots. Null if no unit covers more than the share `least` of all spots.
    PlayerController* Touched(float least) const {
        PlayerController* best = nullptr;
        auto most = static_cast<std::ptrdiff_t>(least * static_cast<float>(spots.size()));
        for (const Spot& spot : spots) {
            const auto count = std::ranges::count(spots, spot.seen, &Spot::seen);
            if (spot.seen && count > most) {
                best = spot.seen;
                most = count;
            }
        }
        return best;
    }
};
} // namespace

// Returns a sort key: first come figures with the finger near their middle, then figures with the finger at their edge,
// then the rest. Within each of these groups, the figure nearest to the camera comes first.
static auto touchOrder(const Figure& figure) {
    constexpr float core = 0.7f;
    return std::tuple(figure.far > core, figure.far > 1, figure.depth);
}

template <class Order>
static PlayerController* best(std::vector<Figure>& figures, float room, Order order) {
    std::erase_if(figures, [&](const Figure& figure) { return figure.gap > room; });
    const auto first = std::ranges::min_element(figures, {}, order);
    return first == figures.end() ? nullptr : first->unit;
}

static std::vector<Figure> figuresOf(const Camera& camera, Vector2 point, const std::vector<PlayerController*>& units) {
    std::vector<Figure> figures;
    for (PlayerController* unit : units) figures.push_back(figureOf(camera, point, *unit));
    return figures;
}

// Returns how urgently the hero has to be saved: 0 (first) if he has a sign of danger, such as a bomb, 1 if he has
// little health left or still has to leave a place that will be struck, and otherwise 2.
static int rescueRank(const PlayerController& unit) {
    const bool isDangerous = std::ranges::any_of(UnitSign::Of(unit), [](const UnitSign& sign) {
        return sign.meaning == UnitSign::Meaning::Danger;
    });
    const bool hasToLeave = isInStruckPlace(unit, unit.LandPosition()) && !goesToPlace(unit);
    return isDangerous ? 0 : hasToLeave || isInTrouble(unit) ? 1 : 2;
}

static PlayerController* touchedBy(const Camera& camera, Vector2 point, const std::vector<Figure>& figures,
                                   float least = 0) {
    Fingertip finger(point);
    for (const Figure& figure : figures)
        if (figure.gap < thumb) finger.Draw(camera, *figure.unit);
    return finger.Touched(least);
}

PlayerController* figureUnder(const Camera& camera, Vector2 point, const std::vector<PlayerController*>& units) {
    auto figures = figuresOf(camera, point, units);
    constexpr float beyondDoubt = 0.5f;
    PlayerController* touched = touchedBy(camera, point, figures, beyondDoubt);
    const bool isLeaving = touched && goesToPlace(*touched) && isInStruckPlace(*touched, touched->LandPosition());
    // If the touched hero is already leaving a danger, the player may mean another hero near the finger.
    if (touched && !isLeaving) return touched;

    for (Figure& figure : figures) figure.isOnModel = figure.gap == 0 && isDrawnAt(camera, point, *figure.unit);
    return best(figures, thumb, [](const Figure& figure) {
        constexpr float inHaste = 25; // screen units by which a touch may miss a hero in danger
        const int rank = rescueRank(*figure.unit);
        return std::tuple(rank == 0 ? std::max(0.0f, figure.gap - inHaste) : figure.gap, rank, !figure.isOnModel,
                          figure.isOnModel ? figure.depth : 0, touchOrder(figure));
    });
}

bool isOnFigure(const Camera& camera, Vector2 point, PlayerController& unit) {
    constexpr float fingertip = 28; // screen units
    const Figure figure = figureOf(camera, point, unit);
    return figure.far * figure.radius <= fingertip || isDrawnRoundlyAt(camera, point, unit) ||
           touchedBy(camera, point, {figure});
}

bool isAtMiddle(const Camera& camera, Vector2 point, PlayerController& unit) {
    constexpr float core = 0.6f;
    return figureOf(camera, point, unit).far <= core;
}

PlayerController* targetUnder(const Camera& camera, Vector2 point, const std::vector<PlayerController*>& units,
                              float beside) {
    auto figures = figuresOf(camera, point, units);
    if (PlayerController* seen = touchedBy(camera, point, figures)) return seen;
    return best(figures, beside, [](const Figure& figure) { return std::tuple(figure.gap, figure.far); });
}

} // namespace game
