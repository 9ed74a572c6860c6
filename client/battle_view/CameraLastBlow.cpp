// The close-up of the last blow of a stage, which shows the winner and the loser.
#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>
#include <utility>

#include "client/battle/Units.h"
#include "client/battle_view/CameraController.h"
#include "client/battle_view/TransformScript.h"
#include "client/places/PlaceGround.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/motion/Collider.h"

namespace game {

static constexpr float viewHeight = 36; // degrees: the field of view of the close-up

// ---- Who is seen ----

// Returns a living hero to show in the close-up, preferably the one who struck the loser last. Null if all heroes are
// dead.
static PlayerController* winnerOver(const PlayerController& loser) {
    PlayerController* last = loser.LastAttacker.get();
    if (last && last->object().tag() == names::Player && !last->IsDead() && !isSummonHero(*last)) return last;
    PlayerController* nearest = nullptr;
    const auto rank = [&](const PlayerController& hero) {
        return std::pair(isSummonHero(hero), distance(hero.transform().position(), loser.transform().position()));
    };
    eachUnit(names::Player, [&](PlayerController& hero) {
        if (!hero.IsDead() && (!nearest || rank(hero) < rank(*nearest))) nearest = &hero;
    });
    return nearest;
}

// Returns the box around a unit, with its limbs and weapons in their present pose.
static Box bodyOf(const Object& unit) {
    const auto* collider = unit.component<Collider>();
    Box body = collider ? collider->bounds() : Box{centreOf(unit), centreOf(unit)};
    for (const SkinRenderer* figure : unit.allBelow<SkinRenderer>()) body = body.with(figure->bounds());
    return body;
}

static Vector3 kneesOf(const Box& body) { return body.centre() - Vector3::up() * (0.25f * body.size().y); }

// Returns the box in which a body will lie after a blow from this place.
static Box fallen(const Box& body, Vector3 from) {
    const Vector3 foot{body.centre().x, body.low.y, body.centre().z};
    const float height = body.size().y;
    const Vector3 away = Vector3{foot.x - from.x, 0, foot.z - from.z}.normalized();
    return Box::around(foot + (away * 0.5f + Vector3::up() * 0.2f) * height, Vector3{0.5f, 0.3f, 0.5f} * height);
}

// Hides dead units where the loser stands or will fall, since he would sink into their bodies.
static void clearGround(const Object& loser, Vector3 winner) {
    const Box body = bodyOf(loser), ground = body.with(fallen(body, winner));
    eachUnit(loser.tag(), [&](PlayerController& other) {
        if (&other.object() == &loser || !other.IsDead() || !bodyOf(other.object()).meets(ground)) return;
        for (ObjectRenderer* part : other.object().allBelow<ObjectRenderer>()) part->setEnabled(false);
    });
}

static void addCorners(const Box& box, std::vector<Vector3>& corners) {
    for (const float x : {box.low.x, box.high.x})
        for (const float y : {box.low.y, box.high.y})
            for (const float z : {box.low.z, box.high.z}) corners.push_back({x, y, z});
}

// ---- What hides the winner and the loser ----

// Returns 12 points spread over a body as the camera sees it. The points on a standing body keep to the middle, since a
// weapon can make the box `body` too wide.
static std::vector<Vector3> pointsOf(const Box& body, Vector3 right) {
    const Vector3 size = body.size();
    const bool lies = size.y < 0.7f * std::max(size.x, size.z);
    const float wide = lies ? std::abs(right.x) * size.x + std::abs(right.z) * size.z : std::min(size.x, size.z);
    const Vector3 across = right * (0.3f * wide);
    std::vector<Vector3> points;
    for (const float height : {0.2f, 0.5f, 0.7f, 0.9f})
        for (const float aside : {-1.0f, 0.0f, 1.0f})
            points.push_back(body.centre() + Vector3::up() * ((height - 0.5f) * size.y) + across * aside);
    return points;
}

// Returns how many of the points are hidden behind the limbs and weapons of other units.
static int hiddenByOthers(const Object& filmed, Vector3 eye, const std::vector<Vector3>& points) {
    std::vector<bool> hidden(points.size());
    for (const SkinRenderer& figure : componentsOf<SkinRenderer>()) {
        if (!figure.mesh || figure.object().isBelow(filmed)) continue;
        const auto& bones = figure.mesh->bones();
        for (size_t k = 0; k < bones.size(); k++) {
            const Object* bone = bones[k].reach == Box() ? nullptr : figure.bone(static_cast<int>(k));
            if (!bone) continue;
            const Matrix toBone = bone->transform().world().inverse();
            const Vector3 from = toBone.point(eye);
            for (size_t i = 0; i < points.size(); i++) {
                const Vector3 way = toBone.point(points[i]) - from;
                const auto met = bones[k].reach.hit({from, way.normalized()});
                if (met && *met < way.length()) hidden[i] = true;
            }
        }
    }
    return static_cast<int>(std::ranges::count(hidden, true));
}

// Whether a body hides most of the upper half of a filmed unit. Only such bodies are removed from the close-up. All
// others stay in the picture, since they have helped to win.
static bool isInTheWay(const Box& body, Vector3 eye, const std::vector<Vector3>& points) {
    constexpr size_t legs = 6; // the first six points lie below the chest, and don't count
    constexpr int most = 4; // a body that hides at least 4 of the 6 upper points is in the way
    return std::count_if(points.begin() + legs, points.end(), [&](Vector3 point) {
               const auto met = body.hit({eye, (point - eye).normalized()});
               return met && *met < distance(eye, point);
           }) >= most;
}

namespace {
// A camera position from which all given corners fit into the picture.
struct Shot {
    Vector3 eye, ahead, right, up;
    float wide = 0, high = 0; // half the width and height of the picture, in metres, at a distance of 1 metre

    Shot(Vector3 ahead, float aspect, const std::vector<Vector3>& corners);
    // `beyond` enlarges the picture for this test: 1.25 also accepts points just outside.
    bool shows(Vector3 point, float beyond = 1) const;
    float crowding(const Box& body) const; // share of the picture's height that the body fills
    bool beheads(const Box& body) const; // whether the upper edge of the picture cuts off the head
    bool showsOnlyHead(const Box& body) const; // shows the head, but not the knees
    float beyondEdge() const; // share of the picture beyond the edge of the battlefield
};
} // namespace

Shot::Shot(Vector3 ahead, float aspect, const std::vector<Vector3>& corners)
    : ahead(ahead), right(cross(Vector3::up(), ahead).normalized()), up(cross(ahead, right)) {
    constexpr float room = 0.92f; // share of the picture that the corners may fill
    high = std::tan(viewHeight / 2 * std::numbers::pi_v<float> / 180);
    wide = high * aspect;
    // Places the eye in the middle between the outermost corners, and so far back that all corners fit into the
    // picture.
    const auto fit = [&](Vector3 axis, float half) {
        float positive = std::numeric_limits<float>::lowest(), negative = positive;
        for (const Vector3& corner : corners) {
            positive = std::max(positive, dot(corner, axis) / half - dot(corner, ahead));
            negative = std::max(negative, -dot(corner, axis) / half - dot(corner, ahead));
        }
        return std::pair((positive - negative) / 2 * half, (positive + negative) / 2);
    };
    const auto [x, farForWidth] = fit(right, wide * room);
    const auto [y, farForHeight] = fit(up, high * room);
    eye = right * x + up * y - ahead * std::max(farForWidth, farForHeight);
}

float Shot::crowding(const Box& body) const {
    const Vector3 way = body.centre() - eye, size = body.size();
    const float depth = dot(way, ahead), radius = std::max(size.x, size.z) / 2;
    if (depth < -radius) return 0;
    const float near = std::max(depth, 0.3f);
    if (std::abs(dot(way, right)) > wide * near + radius || std::abs(dot(way, up)) > high * near + size.y / 2) return 0;
    return size.y / (2 * high * near);
}

bool Shot::shows(Vector3 point, float beyond) const {
    const Vector3 way = point - eye;
    const float depth = dot(way, ahead);
    return depth > 0 && std::abs(dot(way, right)) < beyond * wide * depth &&
           std::abs(dot(way, up)) < beyond * high * depth;
}

bool Shot::beheads(const Box& body) const {
    constexpr float head = 0.45f; // share of the body's height; the characters have large heads
    const Vector3 top{body.centre().x, body.high.y, body.centre().z};
    return shows(top - Vector3::up() * (head * body.size().y)) && !shows(top);
}

bool Shot::showsOnlyHead(const Box& body) const {
    constexpr float hat = 1.25f; // a head just outside the picture counts as shown, since its hat can be visible
    return !shows(kneesOf(body)) && shows({body.centre().x, body.high.y, body.centre().z}, hat);
}

// Returns the share of the picture that lies beyond the edge of the battlefield, such as the street below a roof.
float Shot::beyondEdge() const {
    // Counts ground at least `deep` metres below the battlefield and at most `near` metres from the camera.
    constexpr float deep = 0.3f, near = 12;
    int seen = 0, falls = 0;
    for (const float x : {-1.0f, -0.5f, 0.0f, 0.5f, 1.0f})
        for (const float y : {-1.0f, -0.6f, -0.2f, 0.2f, 0.6f, 1.0f}) {
            const Vector3 way = ahead + right * (x * wide) + up * (y * high);
            seen++;
            if (way.y >= 0 || eye.y <= 0 || way.length() * eye.y / -way.y > near) continue;
            const Vector3 place = eye + way * (eye.y / -way.y);
            for (const PlaceGround& ground : componentsOf<PlaceGround>())
                if (ground.heightAt(place) < -deep) {
                    falls++;
                    break;
                }
        }
    return static_cast<float>(falls) / static_cast<float>(seen);
}

// Returns a shot that shows each bystander from head to knees or not at all.
static Shot withHeads(Vector3 ahead, float aspect, std::vector<Vector3> corners, std::vector<Box> standing) {
    for (;;) {
        const Shot shot(ahead, aspect, corners);
        const auto cut =
            std::ranges::find_if(standing, [&](auto& body) { return shot.beheads(body) || shot.showsOnlyHead(body); });
        if (cut == standing.end()) return shot;
        corners.push_back({cut->centre().x, cut->high.y, cut->centre().z});
        if (shot.showsOnlyHead(*cut)) corners.push_back(kneesOf(*cut));
        standing.erase(cut);
    }
}

// Hides units that step between the camera and the winner or loser: during the close-up, all units go on moving.
void CameraController::ClearSight() {
    const Vector3 eye = transform().position();
    std::vector<std::vector<Vector3>> bodies;
    for (auto& unit : filmed)
        if (unit && unit->isActive()) bodies.push_back(pointsOf(bodyOf(*unit), transform().right()));
    for (const PlayerController& other : componentsOf<PlayerController>()) {
        const Object& unit = other.object();
        const auto* collider = unit.component<Collider>();
        if (!collider || std::ranges::find(filmed, &unit, &Ref<Object>::get) != filmed.end()) continue;
        constexpr float step = 1; // metres
        const bool hasStayed = std::ranges::any_of(startPlaces, [&](auto& one) {
            return one.first == &unit && distance(one.second, unit.transform().position()) < step;
        });
        // Units that have not moved stay visible, since the player would notice if they vanished.
        if (hasStayed) continue;
        const Box body = collider->bounds();
        if (std::ranges::none_of(bodies, [&](auto& points) { return isInTheWay(body, eye, points); })) continue;
        Hide(unit);
        for (const TransformScript& effect : componentsOf<TransformScript>())
            // Without the unit, its effects would float in the air.
            if (effect.Target() && effect.Target()->isBelow(unit)) Hide(effect.object());
    }
}

void CameraController::Hide(const Object& figure) {
    for (ObjectRenderer* part : figure.allBelow<ObjectRenderer>()) {
        if (!part->isEnabled()) continue;
        part->setEnabled(false);
        inTheWay.emplace_back(part);
    }
}

void CameraController::EndCloseUp() {
    isCloseUp = false;
    for (auto& part : inTheWay)
        if (part) part->setEnabled(true);
    inTheWay.clear();
}

// ---- The camera ----

void CameraController::FilmLastBlow(PlayerController& loser) {
    const bool isTurnedByPlayer = PlayerPrefsScript::GetInt("freecam") == 1;
    if (!cameraComponent || FixedCamera || isTurnedByPlayer || bIntroCam || bWinCameraMode) return;
    pendingLoser = loser;
    lastBlowTime = realTime();
}

bool CameraController::FilmsLastBlow() const {
    constexpr float seen = 0.15f; // seconds in which the player can read the damage before CloseUpFade hides it
    return isCloseUp || (pendingLoser && realTime() >= lastBlowTime + seen);
}

// Returns the best of several views from the side. Above all, the winner and the loser should not be hidden.
CameraController::Pose CameraController::ChooseCloseUp(const PlayerController& winner, const Object& loser) const {
    const Box first = bodyOf(winner.object()), second = bodyOf(loser);
    const struct {
        const Object& unit;
        Box body;
    } filmed[] = {{winner.object(), first}, {loser, second}, {loser, fallen(second, first.centre())}};
    std::vector<Vector3> corners;
    for (auto& [unit, body] : filmed) addCorners(body, corners);
    std::vector<Box> others, standing;
    for (const PlayerController& unit : componentsOf<PlayerController>()) {
        if (&unit == &winner || &unit.object() == &loser) continue;
        others.push_back(bodyOf(unit.object()));
        if (!unit.IsDead()) standing.push_back(others.back());
    }

    const Vector3 usual = Vector3{transform().forward().x, 0, transform().forward().z}.normalized();
    Vector3 aside = cross(Vector3::up(), second.centre() - first.centre()).normalized();
    if (aside == Vector3()) aside = usual; // both stand at the same place
    if (dot(aside, usual) < 0) aside = -aside;
    float least = std::numeric_limits<float>::max();
    Pose best = CurrentPose();
    for (const float heading : {0.0f, -25.0f, 25.0f, -50.0f, 50.0f, -70.0f, 70.0f})
        for (const float pitch : {16.0f, 24.0f, 36.0f}) { // degrees; in a flatter view, grass would hide the feet
            const Vector3 level = Quaternion::around(Vector3::up(), heading) * aside;
            const Vector3 right = cross(Vector3::up(), level);
            const Shot shot =
                withHeads(Quaternion::around(right, pitch) * level, cameraComponent->aspect(), corners, standing);
            std::vector<Vector3> all;
            int hidden = 0;
            for (auto& [unit, body] : filmed) {
                const auto points = pointsOf(body, shot.right);
                hidden += hiddenByOthers(unit, shot.eye, points);
                all.insert(all.end(), points.begin(), points.end());
            }
            for (const PlaceGround& ground : componentsOf<PlaceGround>()) hidden += ground.countHidden(shot.eye, all);
            float cost = 7 * static_cast<float>(hidden) / static_cast<float>(all.size());
            for (const Box& other : standing) {
                const bool vanishes = std::ranges::any_of(filmed, [&](auto& one) {
                    return isInTheWay(other, shot.eye, pointsOf(one.body, shot.right));
                });
                cost += vanishes ? 1.5f : 0;
            }
            for (const Box& other : others) cost += 3 * std::max(shot.crowding(other) - 0.45f, 0.0f);
            const float turned = dot(level, usual); // cosine of the angle to the view of the fight
            cost += 0.4f * (1 - turned) + pitch / 80 + distance(shot.eye, second.centre()) / 8;
            // The loser should show his face, and not be small behind the winner. The winner should not be seen right
            // from behind.
            cost += clamp01(0.3f + dot(level, loser.transform().forward()));
            cost += 0.4f * clamp01(dot(level, winner.transform().forward()) - 0.5f);
            const float near = std::max(distance(shot.eye, first.centre()), 0.1f);
            cost += 0.5f * std::max(distance(shot.eye, second.centre()) / near - 1.2f, 0.0f);
            cost += 2 * shot.beyondEdge();
            if (turned < 0.1f || shot.eye.y < PlaceGround::lowestEye(shot.eye)) cost += 5;
            if (cost < least) least = cost, best = {shot.eye, Quaternion::looking(shot.ahead)};
        }
    return best;
}

void CameraController::FollowLoser() {
    constexpr float speed = 8; // rate per second at which the remaining distance shrinks
    std::vector<Vector3> corners;
    for (auto& unit : filmed)
        if (unit && unit->isActive()) addCorners(bodyOf(*unit), corners); // some units vanish soon after their death
    if (corners.empty()) return;
    Shot now(transform().forward(), cameraComponent->aspect(), corners);
    now.eye = transform().position();
    for (auto& [unit, place] : startPlaces) { // whoever is in the picture must stay in it
        const PlayerController* other = unitOf(unit.get());
        const Box body = other && !other->IsDead() ? bodyOf(*unit) : Box();
        if (body == Box() || !now.shows(kneesOf(body))) continue;
        corners.push_back(kneesOf(body));
        corners.push_back({body.centre().x, body.high.y, body.centre().z});
    }
    const Shot wanted(transform().forward(), cameraComponent->aspect(), corners);
    const bool isSeen = std::ranges::all_of(corners, [&](Vector3 corner) { return now.shows(corner); });
    if (isSeen || wanted.eye.y < PlaceGround::lowestEye(wanted.eye)) return;
    transform().setPosition(now.eye + (wanted.eye - now.eye) * std::min(speed * realFrameTime(), 1.0f));
}

// Returns whether the close-up is shown. The view jumps to the close-up and back, since a moving camera would pass
// through other units.
bool CameraController::FrameLastBlow() {
    if (frameTime() == 0) lastBlowTime += realFrameTime(); // the game is paused
    constexpr float blow = 0.35f, closeUp = 1.9f; // seconds until the close-up begins, and seconds that it lasts
    const float passed = realTime() - lastBlowTime - blow;
    if (isCloseUp && passed < closeUp) {
        FollowLoser();
        ClearSight();
        return true;
    }
    if (isCloseUp) {
        ReturnToSavedView();
        EndCloseUp();
        return false;
    }
    if (!pendingLoser || passed < 0) return false;
    const PlayerController& loser = *std::exchange(pendingLoser, nullptr);
    const PlayerController* winner = winnerOver(loser);
    if (!winner) return false;
    clearGround(loser.object(), winner->transform().position());
    SaveCamera();
    const Pose pose = ChooseCloseUp(*winner, loser.object());
    transform().setPosition(pose.position);
    transform().setRotation(pose.rotation);
    cameraComponent->fieldOfView = viewHeight;
    filmed = {winner->object(), loser.object()};
    startPlaces.clear();
    ClearSight();
    for (const PlayerController& unit : componentsOf<PlayerController>())
        startPlaces.emplace_back(unit.object(), unit.transform().position());
    return isCloseUp = true;
}

} // namespace game
