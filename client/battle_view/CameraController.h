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

std::optional<Vector2> readPair(const std::string& text); // "0.3,1" becomes {0.3, 1}; nothing if invalid

// Moves the camera of a battle. It shows the opening of each zone, then keeps all fighters in the picture by moving the
// point at which it looks and by changing the field of view. It also shakes, and shows the winners at the end. The
// scene decides how far and how high the camera stands from the middle of the ground, which is the origin of the world.
class CameraController final : public BattleCamera {
public:
    bool Force2DCam = false; // the first zone opens with the view of WinCameraEnd, like all later zones
    float zoom_in_fov = 35, zoom_out_fov = 45; // degrees: limits of the field of view
    float zoom_boss_fov = 45; // degrees: the upper limit while a boss doesn't fit into the picture
    Ref<Camera> IntroCamera; // the first view of a stage
    Ref<Object> stageName; // text over the view of IntroCamera
    Ref<Camera> WinCameraEnd; // the last view of a zone, and the first of the next
    Ref<Camera> VictoryCamera; // the view of the winners at the end of the stage
    bool FixedCamera = false; // during the fight, only shakes move the camera
    // waveCall is heard when a fight without a boss begins; bossCall when a boss appears, at the beginning or later.
    Ref<SoundClip> waveCall, bossCall;
    Ref<SoundClip> bossMusic; // replaces the music when a boss appears
    float rotateX = 0, rotateY = 0; // degrees per frame by which the camera orbits; 0: no orbit
    float limitRotateX = 0, limitRotateY = 0; // degrees at which the orbit turns back; 0: never

    static CameraController* Main(); // null without a battle camera
    bool IntroCameraComplete() const override { return introCameraComplete; }
    // Returns 0 normally. Rises to 1 within a second while the player chooses a target or sends a unit somewhere.
    float INTERACTION_FACTOR() const;

    void SetShakeIntensity(float strength, float seconds);
    // Shows a close-up of the loser and of the hero who has struck him. The close-up begins a third of a second later.
    // Does nothing if the player turns the camera himself.
    void FilmLastBlow(PlayerController& loser);
    bool IsCloseUp() const { return isCloseUp; }
    // True from shortly before the close-up until its end. CloseUpFade hides parts of the screen meanwhile.
    bool FilmsLastBlow() const;

    // ---- Messages ----

    void SetShake(float strength) override { SetShakeIntensity(strength, 0.7f); }
    void StartInteractionMode() override;
    void EndInteractionMode() override;
    void SetWinCamera() override;
    void RegisterHideObject(HideObject* piece);
    void CameraControl(Vector3 moved); // turns the view by the pixels that the player has dragged
    void OnSelectTarget(Vector3 place) {}

    // ---- For animations ----

    void SetSkillCameraPos(Object* skill); // saves the present view, without moving the camera
    void UnsetSkillCameraPos(Object* skill); // returns to the saved view
    void SetSkillCameraTarget(Object* target) {}
    void PlayIntroMotion(); // lets bosses play their intro, during a cinematic opening only

    // Called to show the greeting of a unit over its head.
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
    void AnnounceBoss();
    void StartZoneEntry();
    void SetupIntroUI(int group);
    void Talk(Object* unit, int number) const;

    bool IsFirstBattleCam() const;
    float IntroShare() const; // 0: the first view of the stage, 1: the view of the fight
    void FollowWindow();
    void FrameIntro();
    void FrameVictory();
    void LineUpWinners() const;
    static void HideSummonedAndFallen();
    void BlendTo(const Camera& other, float weight); // weight 0: the saved view, 1: the view of `other`
    void EndBlend();
    void SaveCamera();
    void ReturnToSavedView();

    bool FrameLastBlow();
    void FollowLoser();
    void ClearSight();
    void Hide(const Object& figure); // hides the object until the close-up ends
    void EndCloseUp();
    Pose ChooseCloseUp(const PlayerController& winner, const Object& loser) const;

    void Calculate(const Pose& blend, float weight);
    void Frame();
    void FrameTutorial();
    void FrameChoice(); // brings all possible targets into the picture
    void Show(const Box& box, const float (&covered)[4], float pace);
    Box BuildCenterAndRadius(); // returns a box around all fighters; also sets framed, boss and watched
    float WidestView() const;
    static bool CalcFrustumDistances(const View& view, const Box& box, float (&margins)[4]);
    static Matrix UpdatePerspectiveOtho(const Matrix& first, const Matrix& second, float weight);
    void RoteteCamera(float pitch, float heading);
    std::optional<Vector3> ShakeOffset();
    Pose CurrentPose() const;
    void ClearView(); // lets the player see through scenery that hides the fight

    Ref<Camera> cameraComponent;
    Ref<Object> cameraTargetObject;
    Vector3 targetPosition, adjustTargetPos, viewDirection;
    Vector3 savedTargetPosition, savedPosition;
    float savedTargetFov = 0;
    float narrowness = 1; // factor by which the window is narrower than 16:9; at least 1
    Matrix savedMatrix;

    bool bShake = false;
    Vector3 shake_Position;
    double shake_StartTime = 0;
    float shake_DurationTime = 0, shake_Intensity = 0;
    Random random{id()};

    double StartTime = 0;
    float openedFor = 0; // seconds since the zone opened; each physics step adds its length
    bool bIntroCam = true, bIntroCamTransition = false;
    double IntroToGameCamTime = 0;
    bool introCameraComplete = false;
    // Whether the fight of this zone has begun, and whether a boss has been announced in it.
    bool hasBegun = false, hasAnnouncedBoss = false;
    bool cinematicMode = false;
    bool bWinCameraMode = false;
    double WinCameraTime = 0;

    Ref<PlayerController> pendingLoser; // the unit that died by the last blow; null once the close-up has begun
    double lastBlowTime = 0; // real time
    bool isCloseUp = false;
    std::vector<Ref<Object>> filmed; // the winner and the loser of the close-up
    std::vector<std::pair<Ref<Object>, Vector3>> startPlaces; // where each unit stood when the close-up began
    std::vector<Ref<ObjectRenderer>> inTheWay; // parts of units and effects that the close-up hides

    Vector3 OriginalLocalCamPos, SavedBattleCamPos;
    Vector2 OriginalAngles; // degrees: pitch and heading
    float additional_x = 0, additional_y = 0;
    bool reverseRotateX = false, reverseRotateY = false;

    std::vector<Ref<HideObject>> hideObjects;
    Ref<Object> SkillCameraPos;
    Pose savedSkillCam;
    bool bInteractionMode = false;
    double InteractionStartRealTime = 0;
    int InteractionModeRefCount = 0;
    // Real time when the latest interaction began. Several can overlap: InteractionStartRealTime is for the first.
    double lastInteractionStart = 0;
    Ref<BattleDisplay> hud;
    std::vector<Box> framed; // the boxes of all units that should be in the picture
    std::optional<Box> boss; // around all bosses, with room for their panel at the top of the screen
    std::optional<Box> watched; // around all units that the player must see, such as heroes in danger
    float openness = 0; // 0: scenery in front of the fight is solid, 1: the player sees through it
};

} // namespace game
