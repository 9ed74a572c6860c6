// How the battle camera keeps the fighters in the picture.
#include <algorithm>
#include <cmath>
#include <limits>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle_view/CameraController.h"
#include "client/places/PlaceGround.h"
#include "client/presentation/UtilScene.h"
#include "client/presentation/WholeWidth.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/input/Input.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

// ---- What must be seen ----

// Returns the box of a boss with a metre above his head for the panel at the top of the screen. The model can be higher
// than `body`, since a boss stretches and swings his weapon.
static Box withPanel(Box body, const Object& unit) {
    float top = 0;
    for (const SkinRenderer* figure : unit.allBelow<SkinRenderer>()) top = std::max(top, figure->bounds().high.y);
    body.high.y = (top > 0 ? top : body.high.y) + 1;
    return body;
}

// Whether the tutorial points at the unit.
static bool isPointedAt(const Object& unit) {
    for (const Object& mark : objectsWithTag("TutorialObject"))
        if (mark.parent() == &unit) return true;
    return false;
}

// Whether the player has to see the unit to react to its sign. If the sign announces a blow that can't be stopped and
// strikes somewhere else, the player needs to see only the place that will be struck.
static bool mustBeSeen(const UnitSign& sign) {
    if (sign.meaning != UnitSign::Meaning::Danger) return sign.meaning == UnitSign::Meaning::First && !sign.isForFinger;
    return !sign.ready || sign.canBeStopped || sign.isCarried || sign.reach > 0;
}

Box CameraController::BuildCenterAndRadius() {
    constexpr float gauge = 0.4f, sign = 0.6f; // metres above a head, for the health bar and for the sign
    constexpr float wayOut = 1; // extra metres around a hero who stands where a blow will strike, to show a way out
    constexpr float coming = 3; // metres outside the battlefield; units farther away are ignored
    // Metres above the ground. If an enemy jumps higher, the camera uses this height, or the other units would leave
    // the picture.
    constexpr float highest = 1;
    if (!hud) {
        Object* root = UtilFunctions::GetUIRoot();
        hud = root ? root->component<BattleDisplay>() : nullptr;
    }
    Box box; // at first only the middle of the ground, which is always in the picture
    std::vector<Object*> candidates;
    auto add = [&](const std::vector<Object*>& more) { candidates.insert(candidates.end(), more.begin(), more.end()); };
    if (hud && hud->CurrentSkillObject())
        if (const auto* collider = hud->CurrentSkillObject()->component<Collider>()) box = collider->bounds();
    if (hud && hud->CurrentSkillObject() && !hud->choiceTargets.empty()) {
        for (auto& target : hud->choiceTargets) candidates.push_back(target.get());
    } else {
        for (const Name tag : {names::Player, names::Monster, Name("Item")}) add(UtilFunctions::GetPlayers(tag));
    }
    const Battle* battle = Battle::Current();
    boss.reset();
    watched.reset();
    framed = {box};
    for (const Object* candidate : candidates) {
        const auto* collider = candidate ? candidate->component<Collider>() : nullptr;
        if (!collider) continue;
        Box body = collider->bounds();
        if (const auto* unit = unitOf(candidate)) {
            const float skin = unit->skinCollider ? unit->skinCollider->radius : 0;
            const Vector3 place = unit->LandPosition();
            const float outside = battle ? place.length() - skin - battle->GroundSize : 0;
            const std::vector<UnitSign> signs = UnitSign::Of(*unit);
            const bool hasSign = !signs.empty();
            const bool isThreatened =
                candidate->tag() == names::Player && !unit->IsDead() && isInStruckPlace(*unit, place);
            const bool isWatched = (hasSign && mustBeSeen(signs.front())) || isThreatened || isPointedAt(*candidate);
            if (outside > coming && !unit->Boss) continue;
            // A unit that is still outside the ground is framed where it will come in, unless it must be seen at once.
            Vector3 centre = body.centre() - (isWatched ? Vector3() : place.normalized() * std::max(outside, 0.0f));
            if (candidate->tag() == names::Monster && !unit->Boss)
                centre.y -= std::max(0.0f, unit->transform().position().y - highest);
            const float side = 2 * unit->move_radius() + (isThreatened ? wayOut : 0);
            body = Box::around(centre, {side, body.size().y, side});
            if (unit->Boss) {
                const Box room = withPanel(body, *candidate);
                boss = boss ? boss->with(room) : room;
            } else if (!unit->IsDead()) {
                body.high.y += gauge + (hasSign ? sign : 0);
                if (isWatched) watched = watched ? watched->with(body) : body;
            }
        }
        body.low.y = std::max(body.low.y, 0.0f);
        framed.push_back(body);
        box = box.with(body);
    }
    box.low.y = std::max(box.low.y, 0.0f);
    if (Battle::ArenaMode()) box.high.y += 0.5f; // for the panel at the top of the screen
    return box;
}

// Writes to `margins` how far the box is inside the left, right, lower and upper edge of the view; values below 0 are
// outside. Returns whether the whole box is inside.
bool CameraController::CalcFrustumDistances(const View& view, const Box& box, float (&margins)[4]) {
    bool isInside = true;
    for (int i = 0; i < 4; i++) {
        const Vector4 plane = view.planes[i];
        const Vector3 normal{plane.x, plane.y, plane.z};
        const Vector3 nearest{normal.x > 0 ? box.low.x : box.high.x, normal.y > 0 ? box.low.y : box.high.y,
                              normal.z > 0 ? box.low.z : box.high.z};
        margins[i] = dot(normal, nearest) + plane.w;
        isInside &= margins[i] >= 0;
    }
    return isInside;
}

// Screen units that are covered at the left, right, lower and upper edge. The screen is 720 units high.
static constexpr float byButtons[] = {24, 92, 136, 64}, byTexts[] = {40, 92, 150, 110}, byChoice[] = {24, 24, 60, 24};

// Returns the camera's view without the covered edges of the screen.
static View freePartOf(const Camera& camera, const float (&covered)[4]) {
    constexpr float screen = 720; // height in screen units
    View view = camera.look();
    const Matrix& m = view.viewProjection;
    for (int i = 0; i < 4; i++) {
        const float edge = 1 - 2 * covered[i] / (i < 2 ? screen * camera.aspect() : screen);
        const float sign = i % 2 == 0 ? 1.0f : -1.0f;
        float plane[4];
        for (int column = 0; column < 4; column++) plane[column] = edge * m.at(3, column) + sign * m.at(i / 2, column);
        const float length = Vector3{plane[0], plane[1], plane[2]}.length();
        view.planes[i] = {plane[0] / length, plane[1] / length, plane[2] / length, plane[3] / length};
    }
    return view;
}

// Returns the upper limit of the field of view. If fighters stand far apart, some are cut off at the edges, since a
// view of all would make everybody small. The view gets wider only for a boss, until he fits, and a little for units
// that must be seen.
float CameraController::WidestView() const {
    constexpr float withSign = 50; // degrees; the limit while `watched` contains units
    const float now = cameraComponent->fieldOfView;
    float widest = WholeWidth::FieldOfView(*cameraComponent, watched ? withSign : zoom_out_fov);
    if (boss) {
        float margin[4];
        CalcFrustumDistances(cameraComponent->look(), *boss, margin);
        const float spare = std::min({margin[0], margin[1], margin[3]});
        widest = std::max(widest, std::min(now - spare, WholeWidth::FieldOfView(*cameraComponent, zoom_boss_fov)));
    }
    // The limit falls by at most 3 degrees per second, or the view would follow each movement.
    return std::max(widest, now - 3 * frameTime());
}

// Adjusts the view's planned movement `way` so that a whole body is in the picture. `low` and `high` are the body's
// distances from two opposite edges. A body that is too large is moved to the middle.
static float keepInside(float way, float low, float high) {
    return low + high < 0 ? (low - high) / 2 : std::clamp(way, -high, low);
}

// Returns the box of a unit that stands at this position, with room for its health bar and its sign.
static Box standingAt(Vector3 foot) { return {foot - Vector3{0.5f, 0, 0.5f}, foot + Vector3{0.5f, 2.1f, 0.5f}}; }

// Called while the fight is paused. Moves the view if the text of the tutorial would cover the units that the text is
// about.
void CameraController::FrameTutorial() {
    constexpr float pace = 6; // rate per second at which the remaining distance shrinks
    std::optional<Box> marked;
    for (const Object& mark : objectsWithTag("TutorialObject")) {
        const Transform& arrow = mark.transform(); // an arrow, or a ring under a unit
        const Vector3 way = arrow.forward() * std::max(arrow.scale().z - 1, 0.0f);
        const Vector3 begin = arrow.position(), end = begin + Vector3{way.x, 0, way.z};
        for (const Vector3 foot : {begin, end}) marked = marked ? marked->with(standingAt(foot)) : standingAt(foot);
    }
    if (marked && !Input::pointerIsDown()) Show(*marked, byTexts, pace);
}

// Brings all possible targets into the picture.
void CameraController::FrameChoice() {
    constexpr float time = 0.35f, pace = 30;
    if (!cameraTargetObject || realTime() - lastInteractionStart > time) return;
    std::optional<Box> all;
    for (auto& target : hud->choiceTargets) {
        const PlayerController* unit = unitOf(target.get());
        if (!unit || !isOnField(*unit)) continue;
        const Box body = standingAt(unit->transform().position());
        all = all ? all->with(body) : body;
    }
    if (all) Show(*all, byChoice, pace);
}

// Moves the view just far enough to show the box in the part of the screen that isn't covered.
void CameraController::Show(const Box& box, const float (&covered)[4], float pace) {
    float margin[4];
    CalcFrustumDistances(freePartOf(*cameraComponent, covered), box, margin);
    const Vector3 right = transform().right(), ahead = cross(right, Vector3::up()).normalized();
    adjustTargetPos = right * keepInside(0, margin[0], margin[1]) + ahead * keepInside(0, margin[2], margin[3]);
    Transform& target = cameraTargetObject->transform();
    target.setPosition(target.position() + adjustTargetPos * std::min(pace * realFrameTime(), 1.0f));
}

void CameraController::Frame() {
    Object* target = cameraTargetObject.get();
    if (!target) return;
    if (frameTime() == 0) return FrameTutorial();
    BuildCenterAndRadius();
    const float usual = WholeWidth::FieldOfView(*cameraComponent, zoom_out_fov);
    // Keeps room for the panel above a boss, unless the view is zoomed in.
    if (boss && cameraComponent->fieldOfView > usual - 0.1f) framed.push_back(*boss);
    const View free = freePartOf(*cameraComponent, byButtons);
    constexpr float far = std::numeric_limits<float>::max();
    float margin[4] = {far, far, far, far}; // left, right, lower, upper
    for (const Box& body : framed) {
        float own[4];
        CalcFrustumDistances(free, body, own);
        for (int i = 0; i < 4; i++) margin[i] = std::min(margin[i], own[i]);
    }
    float ofWatched[4];
    if (watched) CalcFrustumDistances(free, *watched, ofWatched);
    const auto way = [&](int low) {
        const float toMiddle = (margin[low] - margin[low + 1]) / 2;
        return 2 * (watched ? keepInside(toMiddle, ofWatched[low], ofWatched[low + 1]) : toMiddle);
    };
    const Vector3 right = transform().right(), ahead = cross(right, Vector3::up()).normalized();
    constexpr float nearest = 1.2f; // smallest distance from the camera to the boss, as a multiple of the boss's height
    const float toBoss = boss ? dot(boss->centre() - transform().position(), ahead) - nearest * boss->size().y : far;
    adjustTargetPos = right * way(0) + ahead * std::min(way(2), toBoss);
    const float outside = watched ? std::max(0.0f, -*std::ranges::min_element(ofWatched)) : 0;
    const Vector3 place = target->transform().position();
    const Battle* battle = Battle::Current();
    const bool isQuiet = battle && std::ranges::none_of(battle->Monsters(), isAlive); // the next wave is on its way
    const float pace = isQuiet ? 0.15f : std::clamp(adjustTargetPos.length(), 0.5f, 1.0f) + std::min(2 * outside, 2.0f);
    constexpr float fastest = 4; // metres per second, so that a unit that appears at the edge doesn't jerk the view
    const float speed = std::min(pace * adjustTargetPos.length(), fastest);
    target->transform().setPosition(place + adjustTargetPos.normalized() * (speed * frameTime()));

    const float range = usual - zoom_in_fov;
    // Narrow screens have a wider range of fields of view, so they zoom faster.
    const float zoom = range / std::max(zoom_out_fov - zoom_in_fov, 1.0f);
    float wider = std::max(-(margin[0] + margin[1]), -(margin[2] + margin[3]) * cameraComponent->aspect());
    wider = std::min(wider, range * frameTime());
    if (isQuiet) wider = std::max(wider, 0.0f);
    float& view = cameraComponent->fieldOfView;
    const float goal = std::clamp(view + wider, zoom_in_fov, WidestView());
    view = wider < 0 ? std::lerp(view, goal, clamp01(2 * zoom * frameTime())) : goal;
}

// ---- Shakes ----

void CameraController::SetShakeIntensity(float strength, float seconds) {
    const float passed = gameTime() - shake_StartTime;
    shake_Intensity = shake_DurationTime > 0 ? shake_Intensity * (1 - passed / shake_DurationTime) : 0;
    shake_StartTime = gameTime();
    shake_DurationTime -= passed;
    shake_Intensity = std::max(shake_Intensity, strength * 0.35f);
    shake_DurationTime = std::max(shake_DurationTime, seconds);
    if (!FixedCamera) shake_Position = cameraTargetObject ? cameraTargetObject->transform().position() : Vector3();
    else if (!bShake) shake_Position = transform().position();
    bShake = true;
}

// Returns how far the shake moves the camera in this frame. Returns nothing if no shake is running.
std::optional<Vector3> CameraController::ShakeOffset() {
    const float passed = gameTime() - shake_StartTime;
    if (passed >= shake_DurationTime) {
        shake_Intensity = 0;
        bShake = false;
        return {};
    }
    auto way = [this] { return std::nearbyint(random.range(-1.0f, 1.0f)); };
    const Vector3 direction{way(), way(), way()};
    return direction * (cameraComponent->fieldOfView / 35 * (1 - passed / shake_DurationTime) * shake_Intensity);
}

// ---- The orbit ----

void CameraController::RoteteCamera(float pitch, float heading) {
    if (bIntroCam || bWinCameraMode) return;
    auto turn = [](float step, float limit, bool& isBack, float angle, float& sum) {
        if (step <= 0) return;
        if (limit > 0) {
            if (isBack && angle < -limit) isBack = false;
            else if (isBack || angle > limit) isBack = true, step = -step;
        }
        sum += step;
    };
    turn(pitch, limitRotateX, reverseRotateX, OriginalAngles.x, additional_x);
    turn(heading, limitRotateY, reverseRotateY, OriginalAngles.y, additional_y);
}

static float inCircle(float degrees) {
    degrees = std::fmod(degrees, 360.0f);
    return degrees < 0 ? degrees + 360 : degrees;
}

void CameraController::Calculate(const Pose& blend, float weight) {
    if (FixedCamera) {
        if (!bShake) return;
        const auto offset = ShakeOffset();
        transform().setPosition(shake_Position + offset.value_or(Vector3()));
        return;
    }
    // bInteractionMode cannot be used here: it is also true after the player has sent a unit somewhere.
    const bool isChoosing = hud && hud->CurrentSkillObject();
    isChoosing ? FrameChoice() : Frame();
    targetPosition = cameraTargetObject ? cameraTargetObject->transform().position() : Vector3();
    RoteteCamera(rotateX, rotateY);
    const float heading = inCircle(OriginalAngles.y + additional_y);
    float pitch = inCircle(OriginalAngles.x + additional_x);
    pitch = std::clamp(pitch > 270 ? 0 : pitch, 10.0f, 85.0f);
    const Quaternion turn = Quaternion::around(Vector3::up(), heading) * Quaternion::around({-1, 0, 0}, pitch);
    const Vector3 offset = turn * Vector3::forward() * OriginalLocalCamPos.length();
    const Battle* battle = Battle::Current();
    if (bShake && (!battle || !battle->IsSlomo()) && frameTime() > 0)
        targetPosition += ShakeOffset().value_or(Vector3());

    Vector3 place = targetPosition + offset;
    place.y = std::max(place.y, PlaceGround::lowestEye(place)); // keeps the camera above slopes
    viewDirection = (targetPosition - place).normalized();
    transform().setPosition(mix(blend.position, place, weight));
    transform().setRotation(mix(blend.rotation, Quaternion::looking(viewDirection), weight));
    OriginalAngles.y += std::exchange(additional_y, 0.0f);
    OriginalAngles.x += std::exchange(additional_x, 0.0f);
}

Matrix CameraController::UpdatePerspectiveOtho(const Matrix& first, const Matrix& second, float weight) {
    Matrix mixed;
    for (int i = 0; i < 16; i++) mixed.m[i] = std::lerp(first.m[i], second.m[i], clamp01(weight));
    return mixed;
}

} // namespace game
