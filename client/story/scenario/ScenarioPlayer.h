#pragma once

#include <functional>
#include <list>
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "client/battle/entry/EnterStageScript.h"
#include "client/data/Row.h"
#include "client/data/Story.h"
#include "engine/core/Object.h"
#include "engine/core/Task.h"
#include "engine/draw/Font.h"
#include "engine/draw/Texture.h"
#include "engine/sound/SoundClip.h"

namespace engine {
class Camera;
class Label;
class MeshRenderer;
class Sprite;
class TextureWidget;
} // namespace engine

namespace game {

class PageDoorScript;
class ScenarioClipBase;
class ScenarioStageCaption;

// Plays the scenes of the story: the rows of a scene one after the other, before or after a battle, or once more from the
// list of seen stories. It stands on the object "ScenarioPlayer", a copy of the template "story/ScenarioPlayer", which
// holds all that the rows show. What follows a scene is decided by its last row.
class ScenarioPlayer : public Component {
public:
    using SCENE_TYPE = CScenarioClipData::SCENE_TYPE;
    using Clips = std::vector<Shared<ScenarioClipBase>>;
    using Scene = Rows<CScenarioClipData>;

    static ScenarioPlayer* Current(); // null without one
    static bool IsPlaying();
    static constexpr const char* noTitle = "black"; // of a place

    // ---- Set by the template ----

    Ref<SoundClip> nextClickSound;
    Ref<Object> SpeechWindow;
    Ref<Label> SpeechLabel, SpeechHeroName, NarraitionLabel,
        NarraitionSubtitleLabel; // the parent of the first is the box
    Ref<TextureWidget> SpeechPortrait;
    Ref<MeshRenderer> BackScreen; // a coloured layer behind the characters
    Ref<Sprite> Screen; // one in front of everything
    Ref<Object> ChapterName, ChapterFinish;
    std::vector<Ref<Font>> scenarioNarraitionFonts;
    Ref<Object> EventImageWindow;
    Ref<TextureWidget> EventTexture;
    Ref<Object> SpeechAnchorL, SpeechAnchorR, SpeechAnchorM; // where the box stands
    Ref<Object> enterBattleObject; // with an EnterStageScript
    Ref<Object> characterCameraRootObject; // with an ObjectShake
    Ref<Object> characterCameraObject; // with the flat camera that shows the characters
    Ref<Object> SkipButton;
    Ref<Object> TouchCursor;
    std::vector<Ref<Object>> emoticons;
    Ref<ScenarioStageCaption> captionScript;
    Ref<Object> Foot; // the dark behind words
    Ref<Object> resultPrefab;

    // ---- Ways in (ScenarioPlayer.cpp). None of them waits for the end. ----

    void Initialize(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int act, int stage, SCENE_TYPE type,
                    Shared<EnterStageScript::CScenarioPartyInfo> partyInfo);
    void InitializeForReplay(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int act, int stage);
    void InitializeForReplayAll(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int act);
    void OnSkip();
    void OnCancelEnterStage() { ToWorld(); } // the battle after the scene was refused

    // ---- The scene that is being played ----

    WORLD_TYPE world{};
    DUNGEON_DIFFICULTY difficult{};
    int act = 0;
    int stage = 0;
    SCENE_TYPE scene_type{};
    Shared<EnterStageScript::CScenarioPartyInfo> currentPartyInfo; // of the coming battle; null in replays
    Clips scenarioClipProcessors;
    Shared<ScenarioClipBase> lastClip; // skipping jumps there
    int row = 0; // of the clip that is being played, from 1; 0 while the scene loads
    bool isPlaying = false; // until one of the last rows clears it
    bool bPendingSkip = false; // the player cannot skip now
    bool bSkipPressed = false;
    bool bSkipForReplay = false;
    Ref<Object> detail; // of the place, which has the whole picture as long as it is shown
    bool loadSceneWait = false; // a clip waits for the scene that it lets in
    std::string DefferedBGStageName, DefferedBGStageSubName; // titles for that scene
    float narraitionFadeSpeed = 0.3f; // seconds

    Shared<ScenarioClipBase> GetNextClip(const ScenarioClipBase& clip) const;
    Shared<ScenarioClipBase> GetPrevClip(const ScenarioClipBase& clip) const;
    void SetLoading(bool on); // a place of the scene
    void EndProcess(); // hides what is shown of a scene and stops it
    void OpenResultPanel(); // of the battle before this scene; the player goes
    EnterStageScript* Loader() const; // of battles, on enterBattleObject
    void ToWorld(); // leaves for the map

    // ---- What the clips have loaded. Keys begin with "BGM_", "CHARACTER_", "FACE_", "EVENTIMAGE_" or "SOUND_". ----

    using Resource = std::variant<Ref<Object>, Ref<Texture>, Ref<SoundClip>>;
    std::map<std::string, Resource> resources;
    std::vector<Resource> scenarioResources; // in the order in which they came

    template <class T>
    Ref<T> Find(const std::string& key) const { // null if it was not loaded, or is gone
        const auto found = resources.find(key);
        const Ref<T>* known = found == resources.end() ? nullptr : std::get_if<Ref<T>>(&found->second);
        return known ? *known : Ref<T>();
    }
    template <class T>
    void Keep(const std::string& key, Ref<T> thing) {
        resources[key] = thing;
        scenarioResources.push_back(thing);
    }
    void ReleaseResources(); // destroys the characters; pictures and sounds belong to their bundles
    static Task<> Rewind(Ref<Object> window); // plays its tweens back to their beginning

    // ---- From frame to frame (ScenarioFrame.cpp) ----

    // A character that moves while the scene goes on.
    struct ConcurrencyCharacterMoveInfo {
        Ref<Object> go; // null: it has arrived
        float processTime = 0;
        float InitialRotY = 0, DesiredRotY = 0; // degrees
        float RotSpeed = 1; // 1 / seconds
        Vector3 InitialPos, DesiredMovePos;
        float MoveSpeed = 1; // 1 / seconds
    };
    std::vector<ConcurrencyCharacterMoveInfo> concurrencyMoveInfos;

    // The flat camera moves towards its goals by itself.
    float initialOrthoSize = 1, desiredOrthoSize = 1;
    float orthoSizeInterpolationSpeed = 1, orthoSizeInterpolationProcessTime = 0; // 1 / seconds, seconds
    Vector3 initialCameraPos, desiredCameraPos;
    float cameraPosInterpolationSpeed = 1, cameraPosInterpolationProcessTime = 0;
    Camera* CharacterCamera() const; // null without one
    void ShowAllAboveTitle(); // from head to foot
    Vector3 OnThisScreen(Vector3 place) const; // what is beyond the edge of a usual screen is so on a wider one, too
    bool IsOutside(Vector3 place) const; // beyond that edge

    using EventFunc = std::function<void()>;
    struct TimeEvent {
        double eventTime = 0; // on the clock of the game
        EventFunc eventFunc;
    };
    std::list<TimeEvent> timeEvents; // one of those that are due happens in each frame
    void AddTimeEvent(double t, EventFunc func) { timeEvents.push_back({t, std::move(func)}); }

    // A touch hurries on whatever does not wait for one, until there is something new to read or to look at. That stays for
    // a moment, however quickly the next touch comes.
    bool isHurried = false;
    bool willHurry = false; // as soon as that moment is over
    double newsSince = 0; // on the real clock
    bool isLineOpen = false; // which takes the touches itself
    uint32_t lineTouched = 0; // the frame in which it has taken the last one
    void EndHurry(); // something new is there
    int comers = 0; // rows that let somebody come or go. That has to be seen, however much the player hurries

    float fastButtonTime = 0; // how long the player has held the pointer
    bool IsFastMode() const { return fastButtonTime >= fastModeDelay; }

    void onCreated() override;
    void onFrame() override;
    void onSceneLoaded(const std::string& scene) override;
    void onDestroyed() override;

private:
    static constexpr float fastModeDelay = 0.5f;

    void Begin(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int act, int stage);
    Clips InitScenario(const Scene& rows);
    Task<> Guide(Task<> story);
    Task<> Play(Scene rows);
    Task<> CloseDoor();
    void OpenDoor();
    Task<> LoadAssets(Clips clips);
    Task<> PlayMulipleScenario(std::vector<Scene> scenes);
    Task<> DoLastProcessor(Shared<ScenarioClipBase> clip);
    void StartProcess();
    void GiveSceneBack(Object& screen);

    Vector3 Beyond(Vector3 place, float more) const; // so much farther out, if it is outside
    void FollowWindow();
    void InitializeCamera();
    void ResetCamera(); // each place begins with the same view
    void UpdateSpeed();
    void UpdateMoves();
    void UpdateCamera();
    void KeepHeadsInPicture();
    void UpdateTimeEvents();
    void UpdateFoot();

    std::vector<Ref<Object>> coveredCameras; // of the scene that the story has taken over
    Ref<Object> door; // closed while a scene loads what it needs
    Ref<Object> busySign;
    bool hasInitialCharacterCameraPos = false;
    Vector3 initialCharacterCameraPos;
    float initialCharacterCameraSize = 1;
    float moreAtSides = 0; // of the present window than on a usual screen, in halves of its height
};

} // namespace game
