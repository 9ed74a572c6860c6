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

// Plays the scenes of the story, before or after a battle, or again from the list of seen stories. A scene consists of
// rows of the table scenario_new; a row that is played is a clip (ScenarioClipBase.h). The last row decides what
// follows. The object "ScenarioPlayer" is a copy of the template "story/ScenarioPlayer".
class ScenarioPlayer : public Component {
public:
    using SCENE_TYPE = CScenarioClipData::SCENE_TYPE;
    using Clips = std::vector<Shared<ScenarioClipBase>>;
    using Scene = Rows<CScenarioClipData>;

    static ScenarioPlayer* Current(); // null if there is none
    static bool IsPlaying();
    static constexpr const char* noTitle = "black"; // a Scene row with this title shows none

    // ---- Set by the template ----

    Ref<SoundClip> nextClickSound;
    Ref<Object> SpeechWindow;
    // The parent of SpeechLabel is the speech box.
    Ref<Label> SpeechLabel, SpeechHeroName, NarraitionLabel, NarraitionSubtitleLabel;
    Ref<TextureWidget> SpeechPortrait;
    Ref<MeshRenderer> BackScreen; // a coloured layer behind the characters
    Ref<Sprite> Screen; // a coloured layer in front of everything
    Ref<Object> ChapterName, ChapterFinish;
    std::vector<Ref<Font>> scenarioNarraitionFonts;
    Ref<Object> EventImageWindow;
    Ref<TextureWidget> EventTexture;
    Ref<Object> SpeechAnchorL, SpeechAnchorR, SpeechAnchorM; // positions of the speech box
    Ref<Object> enterBattleObject; // with an EnterStageScript
    Ref<Object> characterCameraRootObject; // with an ObjectShake
    Ref<Object> characterCameraObject; // with the flat (orthographic) camera that shows the characters
    Ref<Object> SkipButton;
    Ref<Object> TouchCursor;
    std::vector<Ref<Object>> emoticons;
    Ref<ScenarioStageCaption> captionScript;
    Ref<Object> Foot; // the dark layer behind words
    Ref<Object> resultPrefab;

    // ---- To begin and to skip a scene (ScenarioPlayer.cpp). These functions return before the scene ends. ----

    void Initialize(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int act, int stage, SCENE_TYPE type,
                    Shared<EnterStageScript::CScenarioPartyInfo> partyInfo);
    void InitializeForReplay(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int act, int stage);
    void InitializeForReplayAll(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int act);
    void OnSkip();
    void OnCancelEnterStage() { ToWorld(); } // called if the battle after the scene is refused

    // ---- The scene that is being played ----

    WORLD_TYPE world{};
    DUNGEON_DIFFICULTY difficult{};
    int act = 0;
    int stage = 0;
    SCENE_TYPE scene_type{};
    Shared<EnterStageScript::CScenarioPartyInfo> currentPartyInfo; // for the coming battle; null in replays
    Clips scenarioClipProcessors;
    Shared<ScenarioClipBase> lastClip; // the row to which a skip jumps
    int row = 0; // number of the row that is being played, from 1; 0 while the scene loads
    bool isPlaying = false; // until the last row of the scene
    bool bPendingSkip = false; // the player cannot skip now
    bool bSkipPressed = false;
    bool bSkipForReplay = false;
    Ref<Object> detail; // a detail of the place that fills the picture while it is shown
    bool loadSceneWait = false; // a Scene row has loaded its place, and waits until it opens
    std::string DefferedBGStageName, DefferedBGStageSubName; // title and subtitle of the place
    float narraitionFadeSpeed = 0.3f; // seconds

    Shared<ScenarioClipBase> GetNextClip(const ScenarioClipBase& clip) const;
    Shared<ScenarioClipBase> GetPrevClip(const ScenarioClipBase& clip) const;
    void SetLoading(bool on); // while a place of the scene loads, the player cannot skip
    void EndProcess(); // hides what is shown of a scene, and stops its tasks
    void OpenResultPanel(); // opens the result of the battle before this scene, and destroys this object
    EnterStageScript* Loader() const; // begins battles; null if enterBattleObject is gone
    void ToWorld(); // leaves for the lobby

    // ---- What the clips have loaded. Keys begin with "BGM_", "CHARACTER_", "FACE_", "EVENTIMAGE_" or "SOUND_". ----

    using Resource = std::variant<Ref<Object>, Ref<Texture>, Ref<SoundClip>>;
    std::map<std::string, Resource> resources;
    std::vector<Resource> scenarioResources; // in the order in which they were loaded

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
    static Task<> Rewind(Ref<Object> window); // plays its tweens backwards, and waits until they are at their beginning

    // ---- From frame to frame (ScenarioFrame.cpp) ----

    // A character that moves while the next rows are played.
    struct ConcurrencyCharacterMoveInfo {
        Ref<Object> go; // the character; null when it has arrived
        float processTime = 0;
        float InitialRotY = 0, DesiredRotY = 0; // degrees
        float RotSpeed = 1; // 1 / duration of the turn in seconds
        Vector3 InitialPos, DesiredMovePos;
        float MoveSpeed = 1; // 1 / duration of the walk in seconds
    };
    std::vector<ConcurrencyCharacterMoveInfo> concurrencyMoveInfos;

    // The flat camera moves from the initial to the desired values while the next rows are played.
    float initialOrthoSize = 1, desiredOrthoSize = 1;
    float orthoSizeInterpolationSpeed = 1, orthoSizeInterpolationProcessTime = 0; // 1 / duration, passed seconds
    Vector3 initialCameraPos, desiredCameraPos;
    float cameraPosInterpolationSpeed = 1, cameraPosInterpolationProcessTime = 0;
    Camera* CharacterCamera() const; // null if there is none
    // Zooms out until everybody can be seen from head to foot, above the title of a chapter's end.
    void ShowAllAboveTitle();
    // Returns the position for this screen: what is beside the picture of a 16:9 screen stays beside a wider one.
    Vector3 OnThisScreen(Vector3 place) const;
    bool IsOutside(Vector3 place) const; // whether the place is beside the picture of a 16:9 screen

    using EventFunc = std::function<void()>;
    struct TimeEvent {
        double eventTime = 0; // on the clock gameTime()
        EventFunc eventFunc;
    };
    std::list<TimeEvent> timeEvents; // at most one due event happens in each frame
    void AddTimeEvent(double t, EventFunc func) { timeEvents.push_back({t, std::move(func)}); }

    // A touch hurries the scene on until there is something new to read or to look at. New things stay for a second at
    // least, however quickly the next touch comes. A line that waits for a touch is not hurried on.
    bool isHurried = false;
    bool willHurry = false; // a touch has come within this second, and counts when it is over
    double newsSince = 0; // real time at which the last new thing appeared
    bool isLineOpen = false; // a line waits for a touch
    uint32_t lineTouched = 0; // frame in which a line has used a touch, which then hurries nothing else
    void EndHurry(); // called when something new appears
    // Number of rows that let somebody come or go just now. They are hurried on less, so that the player sees him.
    int comingOrGoing = 0;

    float fastButtonTime = 0; // seconds for which the player has held the pointer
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
    Task<> ShowLoadingScreen();
    void RemoveLoadingScreen();
    Task<> LoadAssets(Clips clips);
    Task<> PlayMulipleScenario(std::vector<Scene> scenes);
    Task<> DoLastProcessor(Shared<ScenarioClipBase> clip);
    void StartProcess();
    void GiveSceneBack(Object& screen);

    // Moves a position that is outside the picture farther out, by `more` halves of the picture's height.
    Vector3 FartherOut(Vector3 place, float more) const;
    void FollowWindow();
    void InitializeCamera();
    void ResetCamera(); // each place begins with the same view
    void UpdateSpeed();
    void UpdateMoves();
    void UpdateCamera();
    void KeepHeadsInPicture();
    void UpdateTimeEvents();
    void UpdateFoot();

    std::vector<Ref<Object>> coveredCameras; // cameras of the battle's scene, hidden while the story uses its place
    Ref<Object> loadingScreen; // null when the scene has loaded
    Ref<Object> busySign;
    bool hasInitialCharacterCameraPos = false;
    Vector3 initialCharacterCameraPos;
    float initialCharacterCameraSize = 1;
    // What the window shows more at each side than a 16:9 screen, in halves of the picture's height.
    float extraWidth = 0;
};

} // namespace game
