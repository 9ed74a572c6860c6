#include "client/battle_view/CameraController.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle_view/CameraTargetController.h"
#include "client/battle_view/HideObject.h"
#include "client/battle_view/LandBeside.h"
#include "client/battle_view/Lineup.h"
#include "client/battle_view/Posture.h"
#include "client/data/GameDataTable.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/places/GivesWay.h"
#include "client/places/PlaceGround.h"
#include "client/presentation/SoundManager.h"
#include "client/presentation/UtilScene.h"
#include "client/presentation/WholeWidth.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/DrawnAside.h"
#include "engine/sound/SoundClip.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenPosition.h"

namespace game {

static constexpr float quarterTurn = std::numbers::pi_v<float> / 2;
static float easedOut(float share) { return std::sin(clamp01(share) * quarterTurn); }

std::optional<Vector2> readPair(const std::string& text) {
    const auto parts = split(text, ',');
    if (parts.size() < 2) return {};
    const auto first = tryDouble(parts[0]), second = tryDouble(parts[1]);
    if (!first || !second) return {};
    return Vector2{static_cast<float>(*first), static_cast<float>(*second)};
}

CameraController* CameraController::Main() {
    Camera* camera = Camera::main();
    return camera ? camera->object().component<CameraController>() : nullptr;
}

// ---- Set-up ----

void CameraController::onCreated() { cameraComponent = object().component<Camera>(); }

void CameraController::onStarted() {
    StartTime = gameTime();
    if (auto* target = object().below<CameraTargetController>()) {
        cameraTargetObject = target->object();
        const Vector3 place = target->transform().position();
        target->object().setParent(nullptr);
        target->transform().setPosition(place);
    }
    OriginalLocalCamPos = SavedBattleCamPos = transform().position();
    const Vector3 out = OriginalLocalCamPos.normalized();
    auto turned = [](float degrees) { return degrees < 0 ? degrees + 360 : degrees; };
    OriginalAngles = {-turned(-arcSine(out.y)), turned(std::atan2(out.x, out.z) * 90 / quarterTurn)};
    if (cameraComponent) FollowWindow();
    SaveCamera();
    const auto* player = object().component<ClipPlayer>();
    cinematicMode = player && player->isPlaying();

    const Battle* battle = Battle::Current();
    if (battle && battle->TestGame) {
        SetupIntroUI(0);
        if (!IsFirstBattleCam()) StartZoneEntry();
    } else {
        start(Open());
    }
}

void CameraController::onDestroyed() {
    if (cameraTargetObject) cameraTargetObject->destroy();
}

void CameraController::SaveCamera() {
    savedTargetPosition = cameraTargetObject ? cameraTargetObject->transform().position() : Vector3();
    savedPosition = transform().position();
    if (!cameraComponent) return;
    savedTargetFov = cameraComponent->fieldOfView;
    savedMatrix = cameraComponent->projection();
}

void CameraController::ReturnToSavedView() {
    transform().setPosition(savedPosition);
    transform().setRotation(Quaternion::looking(savedTargetPosition - savedPosition));
    cameraComponent->fieldOfView = savedTargetFov;
}

// ---- The opening. It counts physics steps, so that the fight begins at the same step at any frame rate ----

Task<> CameraController::Open() {
    const auto hasFighters = [] {
        const Battle* battle = Battle::Current();
        return battle && !battle->Players().empty() && !battle->Monsters().empty();
    };
    const auto plays = [] { return Battle::Current() && Battle::Current()->IsPlaying(); };
    do co_await physicsStep();
    while (!hasFighters() && !plays());
    // In a guild raid, other members may have cleared this zone already. There is nothing to show then, but the heroes
    // wait for introCameraComplete.
    if (!hasFighters()) {
        EndFilm();
        introCameraComplete = true;
        co_return StartZoneEntry();
    }
    if (cinematicMode) co_await OpenWithCinematic();
    else co_await OpenWithHeroes();
}

void CameraController::Talk(Object* unit, int number) const {
    if (unit) talk(*unit, GameDataTable::Instance().GetHeroTalkBoxMsg(number));
}

static void showLeaderSkill(Battle* battle) {
    if (battle) battle->ShowLeaderSkill();
}

// Announces the first boss that appears in a zone. Called in each physics step, since bosses often come with a later
// wave.
void CameraController::AnnounceBoss() {
    if (!hasBegun || hasAnnouncedBoss) return;
    eachUnit(names::Monster, [&](PlayerController& monster) { hasAnnouncedBoss |= monster.Boss && !monster.IsDead(); });
    if (!hasAnnouncedBoss) return;
    auto& sound = SoundManager::Instance();
    sound.PlaySound(bossCall, {}, 1, true);
    if (bossMusic && sound.Music() != bossMusic.get()) sound.PlayBGM(bossMusic);
}

void CameraController::StartGame() {
    hasBegun = true;
    AnnounceBoss();
    if (!hasAnnouncedBoss) SoundManager::Instance().PlaySound(waveCall, {}, 1, true);
    if (Object* root = UtilFunctions::GetUIRoot()) root->send("GameStart");
    if (Battle* battle = Battle::Current()) battle->GameStart();
}

Task<> CameraController::OpenWithCinematic() {
    for (Object* monster : UtilFunctions::GetPlayers(names::Monster)) {
        const auto* unit = unitOf(monster);
        if (!unit || !unit->Boss) continue;
        if (auto* animator = monster->component<Animator>()) animator->trigger("Intro_Idle");
        Talk(monster, unit->characterInfo->No);
    }
    const auto* film = object().component<ClipPlayer>();
    // Waits for the length of the clip in battle time. If this waited for the ClipPlayer, the beginning of the fight
    // would depend on the frame rate.
    if (film && film->clip()) co_await battleSeconds(film->clip()->length);
    EndFilm();
    if (!IsFirstBattleCam()) StartZoneEntry();
    co_await physicsStep();
    if (cameraComponent) cameraComponent->fieldOfView = savedTargetFov;
    SetupIntroUI(0);
    showLeaderSkill(Battle::Current());
    co_await battleSeconds(1);
    StartGame();
    co_await battleSeconds(0.5);
    introCameraComplete = true;
    Tutorial::SendTutorialMessage("EVENT_INTRO_CAMERA_END");
}

void CameraController::EndFilm() {
    if (auto* film = object().component<ClipPlayer>()) film->stop();
    cinematicMode = false;
}

Task<> CameraController::OpenWithHeroes() {
    Ref<Object> leader;
    for (auto& hero : Battle::Current()->Players())
        if (const auto* unit = unitOf(hero.get()); unit && !unit->IsDead() && !leader) leader = hero;
    co_await battleSeconds(0.4);
    StartZoneEntry();

    const Battle* battle = Battle::Current();
    auto* player = UserDataManager::Instance.get();
    const Shared<Party> party = player ? player->ActiveParty() : nullptr;
    if (party && party->leader >= 0) {
        const auto* hero = player->charInfo ? player->charInfo->find(party->Get(party->leader)) : nullptr;
        if (hero) Talk(leader.get(), (*hero)->vnum);
    } else if (battle && !battle->Players().empty()) {
        Object* first = battle->Players().front().get();
        if (const auto* unit = unitOf(first)) Talk(first, unit->characterInfo->No);
    }
    auto isWalkingIn = [] {
        bool walks = false;
        eachUnit(names::Player, [&](PlayerController& hero) { walks |= !hero.IsDead() && hero.bStartWalking; });
        return walks;
    };
    do co_await physicsStep();
    while (isWalkingIn());
    showLeaderSkill(Battle::Current());
    constexpr float moment = 1;
    if (std::exchange(followsTalk, false)) co_await battleSeconds(moment);
    co_await battleSeconds(0.5);
    setShown(stageName, false);
    if (Object* root = UtilFunctions::GetUIRoot()) root->send("GameReady");
    co_await battleSeconds(0.5);
    SetupIntroUI(0);
    co_await battleSeconds(0.5);
    StartGame();
    co_await battleSeconds(0.5);
    introCameraComplete = true;
    co_await nextFrame();
}

void CameraController::StartZoneEntry() {
    bIntroCamTransition = true;
    IntroToGameCamTime = gameTime();
}

void CameraController::SetupIntroUI(int group) {
    Object *top = findObject("TopCine"), *bottom = findObject("BottomCine");
    if (top && bottom)
        for (Object* bar : {top, bottom})
            for (auto* tween : bar->all<TweenPosition>())
                if (tween->group == group) tween->setEnabled(true);
    if (Object* root = UtilFunctions::GetUIRoot()) root->send("FadeGamePanel", group);
}

void CameraController::PlayIntroMotion() {
    if (!cinematicMode) return;
    eachUnit(names::Monster, [](PlayerController& unit) {
        if (auto* animator = unit.Boss ? unit.object().component<Animator>() : nullptr)
            animator->trigger("Intro_Motion");
    });
}

// ---- Each frame ----

// Adapts all fields of view when the window has changed: narrow windows show as much from side to side as wide ones.
void CameraController::FollowWindow() {
    const float before = std::exchange(narrowness, WholeWidth::Narrowness(*cameraComponent));
    if (narrowness == before) return;
    const auto follow = [&](float& degrees) {
        degrees = WholeWidth::FieldOfView(*cameraComponent, degrees, 1 / before);
    };
    follow(savedTargetFov);
    for (Camera* camera : {cameraComponent.get(), IntroCamera.get(), WinCameraEnd.get(), VictoryCamera.get()})
        if (camera) follow(camera->fieldOfView);
}

bool CameraController::IsFirstBattleCam() const { return Battle::Zone == 1 && IntroCamera && !Force2DCam; }
float CameraController::IntroShare() const { return clamp01(gameTime() - StartTime - 2); }

void CameraController::onPhysicsStep() {
    AnnounceBoss();
    openedFor += stepLength();
    if (bIntroCam && !cinematicMode && IsFirstBattleCam() && openedFor >= 3) introCameraComplete = true;
}

void CameraController::onFrame() {
    std::erase_if(hideObjects, [](auto& piece) { return !piece; });
    for (size_t i = 0; i < hideObjects.size(); i++)
        if (hideObjects[i]) hideObjects[i]->UpdateVisibility();
    if (cinematicMode || !cameraComponent) return;
    FollowWindow();
    if (bIntroCam) FrameIntro();
    else if (bWinCameraMode) FrameVictory();
    else if (!FrameLastBlow()) Calculate(CurrentPose(), 1);
    ClearView();
}

void CameraController::ClearView() {
    // `behind`: metres that the camera can move back before scenery becomes transparent. `pace`: change of `openness`
    // per second.
    constexpr float behind = 3, pace = 3;
    const auto fromMiddle = [](Vector3 place) { return Vector3{place.x, 0, place.z}.length(); };
    // In a fight at the front edge of the ground, the camera stands farther out than usual, where trees and walls can
    // hide the fight.
    const bool isOutside = fromMiddle(transform().position()) > fromMiddle(SavedBattleCamPos) + behind;
    constexpr float usual = 0.98f; // cosine of 11 degrees
    const bool isTurned = dot(transform().forward(), -SavedBattleCamPos.normalized()) < usual;
    const bool isCovered = !FixedCamera && !bIntroCam && !bWinCameraMode && !isCloseUp && (isOutside || isTurned);
    openness = std::clamp(openness + (isCovered ? pace : -pace) * realFrameTime(), 0.0f, 1.0f);
    for (PlaceGround& ground : componentsOf<PlaceGround>()) ground.openTo(targetPosition, openness);
    for (GivesWay& flame : componentsOf<GivesWay>())
        flame.openTo(transform().position(), targetPosition, openness > 0.5f);
}

CameraController::Pose CameraController::CurrentPose() const {
    return {transform().position(), transform().rotation()};
}

void CameraController::BlendTo(const Camera& other, float weight) {
    cameraComponent->setProjection(UpdatePerspectiveOtho(savedMatrix, other.projection(), weight));
    cameraComponent->fieldOfView = std::lerp(savedTargetFov, other.fieldOfView, weight);
    cameraComponent->orthographic = other.orthographic;
    if (other.orthographic)
        transform().setLocalScale(mix(Vector3::one(), Vector3::one() * (2 * other.orthographicSize), weight));
    transform().setPosition(mix(savedPosition, other.transform().position(), weight));
    transform().setRotation(
        slerp(Quaternion::looking(savedTargetPosition - savedPosition), other.transform().rotation(), weight));
}

void CameraController::EndBlend() {
    cameraComponent->resetProjection();
    cameraComponent->orthographic = false;
    transform().setLocalScale(Vector3::one());
}

// Blends from the first view of the zone to the view of the fight, which follows the fighters already during the blend.
void CameraController::FrameIntro() {
    OriginalLocalCamPos = SavedBattleCamPos;
    EndBlend();
    ReturnToSavedView();
    Calculate(CurrentPose(), 1);
    SaveCamera();
    if (IsFirstBattleCam()) {
        const float share = IntroShare();
        if (share >= 1) introCameraComplete = true, bIntroCam = false;
        else if (!FixedCamera) BlendTo(*IntroCamera, 1 - easedOut(share));
        return;
    }
    const float passed = bIntroCamTransition ? clamp01((gameTime() - IntroToGameCamTime) * 0.5f) : 0;
    const float weight = std::cos(passed * quarterTurn);
    if (WinCameraEnd && passed < 1) return BlendTo(*WinCameraEnd, weight * weight);
    if (!bIntroCamTransition) return;
    bIntroCam = false;
    Tutorial::SendTutorialMessage("EVENT_INTRO_CAMERA_END");
}

void CameraController::FrameVictory() {
    OriginalLocalCamPos = SavedBattleCamPos;
    const float weight = easedOut(gameTime() - WinCameraTime);
    if (Battle::HasNextStage() && WinCameraEnd) {
        BlendTo(*WinCameraEnd, weight);
    } else if (VictoryCamera) {
        Calculate({VictoryCamera->transform().position(), VictoryCamera->transform().rotation()}, 1 - weight);
        cameraComponent->fieldOfView = std::lerp(savedTargetFov, VictoryCamera->fieldOfView, weight);
    }
}

// ---- Messages ----

// Hides summoned units, dead enemies and the golden cat from the picture of the winners. They would stand, lie or run
// between the camera and the heroes.
void CameraController::HideSummonedAndFallen() {
    for (const PlayerController& unit : componentsOf<PlayerController>())
        if (unit.object().tag() == names::Player ? isSummonHero(unit) : unit.IsDead() || unit.Goldencat)
            for (ObjectRenderer* part : unit.object().allBelow<ObjectRenderer>()) part->setEnabled(false);
}

// Sets the StartPosition of each winner to his place in a row in front of VictoryCamera.
void CameraController::LineUpWinners() const {
    constexpr float away = 6, widest = 4.4f, space = 0.25f;
    const Battle* battle = Battle::Current();
    if (!battle || !VictoryCamera) return;
    std::vector<PlayerController*> winners;
    eachAlive(battle->Players(), [&](PlayerController& hero) { winners.push_back(&hero); });
    putTallOnesOutside(winners, [](PlayerController* hero) { return hero->skinHeight; });
    const auto widthOf = [](const PlayerController& hero) {
        const float body = hero.skinCollider ? hero.skinCollider->radius * hero.transform().scale().x : 0;
        return 2 * std::max(0.4f, body) + space;
    };
    HideSummonedAndFallen();
    float width = 0;
    for (const auto* hero : winners) width += widthOf(*hero);
    const float share = std::min(1.0f, widest / width);
    const Transform& view = VictoryCamera->transform();
    const Vector3 middle = view.position() + cross(view.right(), Vector3::up()) * away;
    // The row runs halfway between the right of VictoryCamera and the right of the battle camera, so that both show the
    // heroes side by side.
    const Vector3 right = (view.right() + Vector3::right()).normalized();
    float x = -width / 2;
    for (auto* hero : winners) {
        const float half = widthOf(*hero) / 2;
        const Vector3 place = middle + right * ((x + half) * share);
        hero->StartPosition = {place.x, 0, place.z};
        // Puts the model back to its unit, since StepAside may have drawn it a little to the side during the fight.
        if (auto* figure = hero->object().component<DrawnAside>()) figure->set({});
        if (auto* posture = hero->object().below<Posture>()) posture->StandAnew();
        x += 2 * half;
    }
    const float heading = view.rotation().euler().y + 160; // degrees; 180 would be exactly towards the camera
    for (LandBeside& chest : componentsOf<LandBeside>()) { // chests move here, since they may lie out of sight
        const Vector3 place = middle + right * (x * share + 0.5f);
        chest.Stand({place.x, 0, place.z}, heading);
        x += 1;
    }
    // Monsters that still sleep are moved behind the left end of the row.
    float left = -width / 2 * share;
    eachUnit(names::Monster, [&](PlayerController& foe) {
        constexpr float behind = 1.2f, edge = -2.6f;
        if (foe.IsDead() || !foe.object().component<Sleeper>()) return;
        const float half = widthOf(foe) / 2;
        const Vector3 place =
            middle + right * std::max(left - 0.8f * half, edge) + cross(view.right(), Vector3::up()) * (behind + half);
        foe.transform().setPosition({place.x, 0, place.z});
        foe.SetRotation(Quaternion::euler(0, heading, 0));
        left -= 2 * half;
    });
}

void CameraController::SetWinCamera() {
    WinCameraTime = gameTime();
    bWinCameraMode = true;
    pendingLoser = nullptr;
    EndCloseUp();
    if (!Battle::HasNextStage()) LineUpWinners();
    if (PlayerPrefsScript::GetInt("freecam") == 1 && !Battle::HasNextStage()) {
        OriginalLocalCamPos = SavedBattleCamPos;
        transform().setPosition(SavedBattleCamPos);
    }
    SetupIntroUI(1);
    SaveCamera();
}

void CameraController::StartInteractionMode() {
    lastInteractionStart = realTime();
    if (!std::exchange(bInteractionMode, true)) InteractionStartRealTime = lastInteractionStart;
    InteractionModeRefCount++;
}

void CameraController::EndInteractionMode() {
    if (InteractionModeRefCount-- == 1) bInteractionMode = false;
}

float CameraController::INTERACTION_FACTOR() const {
    return bInteractionMode ? clamp01(realTime() - InteractionStartRealTime) : 0;
}

void CameraController::RegisterHideObject(HideObject* piece) {
    if (std::ranges::find(hideObjects, piece, &Ref<HideObject>::get) == hideObjects.end())
        hideObjects.emplace_back(piece);
}

void CameraController::CameraControl(Vector3 moved) {
    if (bIntroCam || bWinCameraMode) return;
    additional_y += moved.x * 0.1f;
    additional_x -= moved.y * 0.1f;
    for (float* angle : {&additional_x, &additional_y}) {
        if (*angle < 360) *angle += 360;
        if (*angle > 360) *angle -= 360;
    }
}

void CameraController::SetSkillCameraPos(Object* skill) {
    SkillCameraPos = skill;
    savedSkillCam = CurrentPose();
}

void CameraController::UnsetSkillCameraPos(Object* skill) {
    if (!skill || SkillCameraPos.get() != skill) return;
    transform().setPosition(savedSkillCam.position);
    transform().setRotation(savedSkillCam.rotation);
}

REGISTER(CameraController, BattleCamera) {
    FIELDS(Force2DCam, zoom_in_fov, zoom_out_fov, zoom_boss_fov, IntroCamera, stageName, WinCameraEnd, VictoryCamera,
           FixedCamera, waveCall, bossCall, bossMusic, rotateX, rotateY, limitRotateX, limitRotateY);
    OPERATIONS(RegisterHideObject, CameraControl, OnSelectTarget, SetSkillCameraPos, UnsetSkillCameraPos,
               SetSkillCameraTarget, PlayIntroMotion);
}

} // namespace game
