#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Hook.h"
#include "client/battle/signs/BattleCamera.h"
#include "engine/base/Box.h"
#include "engine/base/Matrix.h"
#include "engine/base/Random.h"
#include "engine/core/Task.h"

namespace engine {
class Camera;
class ObjectRenderer;
class SoundClip;
struct View;
} // namespace engine

namespace game {

class BattleDisplay;
class EffectController;
class HideObject;
class PlayerController;

std::optional<Vector2> readPair(const std::string& text); // "0.3,1"; empty unless both are numbers

// Moves the view of a battle. It opens each zone, keeps all fighters in the picture by moving its target and changing the
// field of view, shakes, and shows the winners. The middle of the ground is the origin of the world. The distance and the
// height of the camera are those at which the scene has placed it, seen from there.
class CameraController final : public BattleCamera {
public:
    // Set by the scene. The three cameras are hidden: only their place and view are used.
    bool Force2DCam = false; // the first zone opens like the others
    float zoom_in_fov = 35, zoom_out_fov = 45; // limits of the field of view
    float zoom_boss_fov = 45; // the upper one while a boss would not fit otherwise
    Ref<Camera> IntroCamera; // the first view of a stage
    Ref<Object> stageName; // written over it
    Ref<Camera> WinCameraEnd; // the last view of a zone, and the first of the next
    Ref<Camera> VictoryCamera; // at the end of the stage
    bool FixedCamera = false; // only shakes move it
    Ref<SoundClip> waveCall, bossCall; // heard when the fight of a zone begins
    Ref<SoundClip> bossMusic; // from the fight against a boss on
    float rotateX = 0, rotateY = 0; // degrees in each frame by which it orbits; only above 0
    float limitRotateX = 0, limitRotateY = 0; // where it turns back; 0: never

    static CameraController* Main(); // null in a battle without a camera
    bool IntroCameraComplete() const override { return introCameraComplete; }
    float INTERACTION_FACTOR() const; // rises from 0 to 1 in the first second of the interaction mode

    void SetShakeIntensity(float strength, float seconds);
    void FilmLastBlow(PlayerController& loser); // for a moment, with whoever struck it
    bool IsCloseUp() const { return isCloseUp; }
    bool FilmsLastBlow() const; // from shortly before the close-up to its end

    // ---- Messages ----

    void SetShake(float strength) override { SetShakeIntensity(strength, 0.7f); }
    void StartInteractionMode() override;
    void EndInteractionMode() override;
    void SetWinCamera() override;
    void RegisterHideObject(HideObject* piece);
    void CameraControl(Vector3 moved); // the player turns the camera; pixels
    void OnSelectTarget(Vector3 place) {}

    // ---- For animations ----

    void SetSkillCameraPos(Object* skill); // remembers the view
    void UnsetSkillCameraPos(Object* skill); // returns to it
    void SetSkillCameraTarget(Object* target) {}
    void PlayIntroMotion(); // of the bosses, during a cinematic opening

    // Says a unit's greeting over its head.
    static inline Hook<void(Object& unit, const std::string& text)> talk;

    void onCreated() override;
    void onStarted() override;
    void onPhysicsStep() override;
    void onFrame() override;
    void onDestroyed() override;

private:
    struct Pose {
        Vector3 position;
        Quaternion rotation;
    };
    Task<> Open();
    Task<> OpenWithCinematic();
    void EndFilm();
    Task<> OpenWithHeroes();
    void StartGame();
    void HearBoss();
    void StartZoneEntry();
    void SetupIntroUI(int group);
    void Talk(Object* unit, int number) const;

    bool IsFirstBattleCam() const;
    float IntroShare() const; // 0 to 1: from the first view of the stage to the battle
    void FollowWindow();
    void FrameIntro();
    void FrameVictory();
    void LineUpWinners() const;
    static void HideSummonedAndFallen();
    void BlendTo(const Camera& other, float weight); // from the saved view
    void EndBlend();
    void SaveCamera();
    void ReturnToSavedView();

    bool FrameLastBlow(); // false: the fight is seen as usual. Source: CameraLastBlow.cpp
    void FollowLoser();
    void ClearSight();
    void Hide(const Object& figure); // until the close-up ends
    void EndCloseUp();
    Pose ChooseCloseUp(const PlayerController& winner, const Object& loser) const;

    void Calculate(const Pose& blend, float weight); // sources: CameraFraming.cpp
    void Frame();
    void FrameTold();
    void FrameChoice(); // nothing slides away below the finger of a player who chooses
    void Show(const Box& box, const float (&covered)[4], float pace);
    Box BuildCenterAndRadius(); // also finds the boss, and who has a sign
    float WidestView() const;
    static bool CalcFrustumDistances(const View& view, const Box& box, float (&margins)[4]);
    static Matrix UpdatePerspectiveOtho(const Matrix& first, const Matrix& second, float weight);
    void RoteteCamera(float pitch, float heading);
    std::optional<Vector3> ShakeOffset();
    Pose Now() const;
    void ClearView(); // of what stands between the viewer and the fight

    Ref<Camera> cameraComponent;
    Ref<Object> cameraTargetObject;
    Vector3 targetPosition, adjustTargetPos, viewDirection;
    Vector3 savedTargetPosition, savedPosition;
    float savedTargetFov = 0;
    float narrowness = 1; // of the window for which the fields of view are
    Matrix savedMatrix;

    bool bShake = false;
    Vector3 shake_Position;
    double shake_StartTime = 0;
    float shake_DurationTime = 0, shake_Intensity = 0;
    Random random{id()};

    double StartTime = 0;
    float openedFor = 0; // seconds of physics steps
    bool bIntroCam = true, bIntroCamTransition = false;
    double IntroToGameCamTime = 0;
    bool introCameraComplete = false;
    bool hasBegun = false, hasHeardBoss = false; // the fight of this zone; a boss in it
    bool cinematicMode = false;
    bool bWinCameraMode = false;
    double WinCameraTime = 0;

    Ref<PlayerController> beaten; // by the last blow; null again when its close-up begins
    double lastBlowTime = 0; // real time
    bool isCloseUp = false;
    std::vector<Ref<Object>> filmed; // the winner and the loser of the close-up
    std::vector<std::pair<Ref<Object>, Vector3>> bystanders; // with their places when it began
    std::vector<Ref<ObjectRenderer>> inTheWay; // parts of others, hidden meanwhile

    Vector3 OriginalLocalCamPos, SavedBattleCamPos;
    Vector2 OriginalAngles; // pitch and heading
    float additional_x = 0, additional_y = 0;
    bool reverseRotateX = false, reverseRotateY = false;

    std::vector<Ref<HideObject>> hideObjects;
    Ref<Object> SkillCameraPos;
    Pose savedSkillCam;
    bool bInteractionMode = false;
    double InteractionStartRealTime = 0;
    int InteractionModeRefCount = 0;
    double lastStart = 0; // of the latest choice or order; InteractionStartRealTime: of the first one
    Ref<BattleDisplay> hud;
    std::vector<Box> framed; // everybody who is to be seen
    std::optional<Box> boss; // of all bosses there, with room for their panel
    std::optional<Box> watched; // of those who have a sign, or of whom the guide speaks
    float openness = 0; // 0 to 1: how far what stands before the fight has given way
};

} // namespace game
