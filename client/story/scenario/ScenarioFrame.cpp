// What ScenarioPlayer does in each frame, whichever row is played.
#include <algorithm>
#include <cmath>

#include "client/data/UtilRandom.h"
#include "client/presentation/WholeWidth.h"
#include "client/story/scenario/ScenarioActor.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/story/scenario/ScenarioStageCaption.h"
#include "engine/base/Number.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/widgets/Set.h"

namespace game {

void ScenarioPlayer::onFrame() {
    FollowWindow();
    UpdateSpeed();
    UpdateMoves();
    UpdateCamera();
    KeepHeadsInPicture();
    UpdateTimeEvents();
    UpdateFoot();
}

// Hides the dark layer behind texts while a close-up is shown without text, since it would only darken the picture.
void ScenarioPlayer::UpdateFoot() {
    const bool isCloseUp = closeUp && closeUp->isActive();
    const bool hasWords = isLineOpen || (captionScript && captionScript->object().isActive()) ||
                          (NarraitionSubtitleLabel && NarraitionSubtitleLabel->object().isActive());
    setShown(Foot, !isCloseUp || hasWords);
}

// Sets the speed of the game while a scene is played. At other times, the battle and the menus set it.
void ScenarioPlayer::UpdateSpeed() {
    const auto crosses = [this](const ConcurrencyCharacterMoveInfo& move) {
        return IsOutside(move.InitialPos) != IsOutside(move.DesiredMovePos);
    };
    constexpr double shortest = 1; // seconds for which something new is shown at usual speed, even after a touch
    const bool someoneComesOrGoes = comingOrGoing > 0 || std::ranges::any_of(concurrencyMoveInfos, crosses);
    // The scene is sped up less while somebody comes or goes, so that the player still sees him.
    const float fast = someoneComesOrGoes ? 1.5f : IsFastMode() ? 5 : 2;
    if (timeScale() == 0) return; // other code has paused the game, and will continue it
    if (isPlaying && Input::pointerWentDown() && !isLineOpen && lineTouchFrame != frameNumber()) {
        willHurry = true;
        if (captionScript) captionScript->Complete();
    }
    if (willHurry && realTime() - newsSince >= shortest) {
        willHurry = false;
        isHurried = true;
    }
    if (isPlaying && Input::pointerIsDown()) {
        fastButtonTime += frameTime();
        if (isHurried || IsFastMode()) setTimeScale(fast);
    } else if (isPlaying || fastButtonTime > 0) {
        fastButtonTime = 0;
        setTimeScale(isPlaying && isHurried ? fast : 1);
    }
}

void ScenarioPlayer::EndHurry() {
    newsSince = realTime();
    willHurry = false;
    if (!std::exchange(isHurried, false)) return;
    setTimeScale(1);
    setShown(captionScript, false); // hides the old caption, which would stay too long at usual speed
    // Characters who come or go still take a short walk, so that the player sees them. All other moves end at once.
    constexpr float longerThanAnyMove = 1000, shortWalk = 0.8f; // seconds
    for (auto& move : concurrencyMoveInfos) {
        if (!move.go || IsOutside(move.InitialPos) == IsOutside(move.DesiredMovePos)) {
            move.processTime = longerThanAnyMove;
            continue;
        }
        const Transform& place = move.go->transform();
        move.InitialPos = place.position();
        move.InitialRotY = place.rotation().yaw();
        move.MoveSpeed = move.RotSpeed = 1 / shortWalk;
        move.processTime = 0;
    }
    UpdateMoves();
}

void ScenarioPlayer::UpdateMoves() {
    std::erase_if(concurrencyMoveInfos, [](auto& move) { return !move.go; });
    for (auto& move : concurrencyMoveInfos) {
        move.processTime += frameTime();
        const float turned = move.RotSpeed * move.processTime, moved = move.MoveSpeed * move.processTime;
        Transform& place = move.go->transform();
        place.setRotation(
            Quaternion::euler(0, mix(move.InitialRotY, move.DesiredRotY, UtilFunctions::SinFactor(turned)), 0));
        place.setPosition(mix(move.InitialPos, move.DesiredMovePos, UtilFunctions::SinFactor(moved)));
        if (turned >= 1 && moved >= 1) move.go = nullptr;
    }
}

Camera* ScenarioPlayer::CharacterCamera() const {
    return characterCameraObject ? characterCameraObject->component<Camera>() : nullptr;
}

static void showMore(const Camera& camera, float wider) {
    for (WholeWidth* view : camera.object().allBelow<WholeWidth>(Hidden::Include)) view->wider = wider;
}

void ScenarioPlayer::InitializeCamera() {
    concurrencyMoveInfos.clear();
    with(characterCameraRootObject, [](Object& root) { root.transform().setLocalPosition({}); });
    ResetCamera();
    setShown(characterCameraObject, false); // until the place has loaded
}

void ScenarioPlayer::ResetCamera() {
    if (Camera* camera = CharacterCamera()) {
        if (!std::exchange(hasInitialCharacterCameraPos, true)) {
            initialCharacterCameraPos = camera->transform().localPosition();
            initialCharacterCameraSize = camera->orthographicSize;
        }
        camera->transform().setLocalPosition(initialCharacterCameraPos);
        camera->orthographicSize = initialCharacterCameraSize;
        initialOrthoSize = desiredOrthoSize = initialCharacterCameraSize;
        initialCameraPos = desiredCameraPos = initialCharacterCameraPos;
        orthoSizeInterpolationProcessTime = cameraPosInterpolationProcessTime = 1;
        showMore(*camera, 1);
    }
}

void ScenarioPlayer::UpdateCamera() {
    Camera* camera = CharacterCamera();
    if (!camera) return;
    if (camera->orthographicSize != desiredOrthoSize) {
        orthoSizeInterpolationProcessTime += frameTime();
        camera->orthographicSize =
            mix(initialOrthoSize, desiredOrthoSize,
                UtilFunctions::SinFactor(orthoSizeInterpolationProcessTime * orthoSizeInterpolationSpeed));
    }
    if (camera->transform().localPosition() != desiredCameraPos) {
        cameraPosInterpolationProcessTime += frameTime();
        camera->transform().setLocalPosition(
            mix(initialCameraPos, desiredCameraPos,
                UtilFunctions::SinFactor(cameraPosInterpolationProcessTime * cameraPosInterpolationSpeed)));
    }
}

void ScenarioPlayer::ShowAllAboveTitle() {
    constexpr float size = 1.95f, height = 0.2f, seconds = 1.2f;
    const Camera* camera = CharacterCamera();
    if (!camera) return;
    initialOrthoSize = camera->orthographicSize;
    desiredOrthoSize = size;
    initialCameraPos = desiredCameraPos = camera->transform().localPosition();
    desiredCameraPos.y = height;
    orthoSizeInterpolationSpeed = cameraPosInterpolationSpeed = 1 / seconds;
    orthoSizeInterpolationProcessTime = cameraPosInterpolationProcessTime = 0;
}

bool ScenarioPlayer::IsOutside(Vector3 position) const {
    return std::abs(position.x - desiredCameraPos.x) > desiredOrthoSize * WholeWidth::usualAspect;
}

Vector3 ScenarioPlayer::OnThisScreen(Vector3 position) const { return FartherOut(position, extraWidth); }

Vector3 ScenarioPlayer::FartherOut(Vector3 position, float more) const {
    if (IsOutside(position)) position.x += std::copysign(desiredOrthoSize * more, position.x - desiredCameraPos.x);
    return position;
}

// Moves characters who wait outside the picture farther out when the window becomes wider, so that they stay unseen.
void ScenarioPlayer::FollowWindow() {
    const Camera* camera = CharacterCamera();
    if (!camera) return;
    const float now = std::max(camera->aspect() - WholeWidth::usualAspect, 0.0f);
    const float more = now - std::exchange(extraWidth, now);
    if (more == 0) return;
    for (const ScenarioActor& actor : componentsOf<ScenarioActor>())
        actor.transform().setPosition(FartherOut(actor.transform().position(), more));
    for (auto& move : concurrencyMoveInfos)
        for (Vector3* place : {&move.InitialPos, &move.DesiredMovePos}) *place = FartherOut(*place, more);
}

// Widens the view a little if the edge of the picture would cut off a character's hat, hair or ears. The view then
// stays wider.
void ScenarioPlayer::KeepHeadsInPicture() {
    constexpr float margin = 0.07f, pace = 0.1f;
    const Camera* camera = CharacterCamera();
    auto* view = camera ? camera->object().component<WholeWidth>() : nullptr;
    if (!view) return;
    const float edge = camera->orthographicSize * WholeWidth::usualAspect, middle = camera->transform().position().x;
    float wanted = view->wider;
    for (const ScenarioActor& actor : componentsOf<ScenarioActor>()) {
        if (!actor.isActive() || actor.IsOnHisWay()) continue;
        const auto head = actor.Head();
        if (!head || std::abs((head->left + head->right) / 2 - middle) >= edge) continue; // the actor is out of sight
        wanted = std::max(wanted, (std::max(middle - head->left, head->right - middle) + margin) / edge);
    }
    const bool isDark = Screen && Screen->object().isActive() && Screen->color.a > 0.5f;
    showMore(*camera, isDark ? wanted : std::min(wanted, view->wider + pace * frameTime()));
}

void ScenarioPlayer::UpdateTimeEvents() {
    const auto due = std::ranges::find_if(timeEvents, [](auto& event) { return event.eventTime <= gameTime(); });
    if (due == timeEvents.end()) return;
    const EventFunc happens = std::move(due->eventFunc);
    timeEvents.erase(due);
    happens();
}

} // namespace game
