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
// rows of the table scenario_new; a row that is played is a clip (ScenarioClipBase.h). A row of the kind Scene loads
// the place: the scene file of a battle, of which only the scenery is used. The last row decides what follows. The
// object "ScenarioPlayer" is a copy of the template "story/ScenarioPlayer".
class ScenarioPlayer : public Component {
public:
    using SCENE_TYPE = CScenarioClipData::SCENE_TYPE;
    using Clips = std::vector<Shared<ScenarioClipBase>>;
    using Scene = Rows<CScenarioClipData>;

    static ScenarioPlayer* Current(); // null if there is none
    static bool IsPlaying();
    static constexpr const char* noTitle = "black"; // title of a Scene row that shows no title

    // ---- Set by the template ----

    Ref<SoundClip> nextClickSound;
    Ref<Object> SpeechWindow;
    // SpeechLabel has to be a child of the speech box, since ScenarioSpeech::PlaceBox() moves the label's parent.
    Ref<Label> SpeechLabel, SpeechHeroName, NarraitionLabel, NarraitionSubtitleLabel;
    Ref<TextureWidget> SpeechPortrait;
    Ref<MeshRenderer> BackScreen; // a coloured layer behind the characters
    Ref<Sprite> Screen; // a coloured layer in front of everything
    Ref<Object> ChapterName, ChapterFinish;
    std::vector<Ref<Font>> scenarioNarraitionFonts;
    Ref<Object> EventImageWindow;
    Ref<TextureWidget> EventTexture;
    Ref<Object> SpeechAnchorL, SpeechAnchorR, SpeechAnchorM; // positions of the speech box
    Ref<Object> enterBattleObject; // has an EnterStageScript, which begins battles
    Ref<Object> characterCameraRootObject; // contains two cameras: for the characters and for the background
    Ref<Object> characterCameraObject; // has the orthographic camera, which shows only the characters
    Ref<Object> SkipButton;
    Ref<Object> TouchCursor;
    std::vector<Ref<Object>> emoticons;
    Ref<ScenarioStageCaption> captionScript;
    Ref<Object> Foot; // the dark layer behind texts, at the lower edge of the screen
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
    Shared<EnterStageScript::CScenarioPartyInfo> currentPartyInfo; // the party for the coming battle; null in replays
    Clips scenarioClipProcessors;
    Shared<ScenarioClipBase> lastClip; // the row to which a skip jumps
    int row = 0; // number of the row that is being played, from 1; 0 while the scene loads
    bool isPlaying = false; // true until the last row of the scene
    bool bPendingSkip = false; // the skip button has no effect, because a place loads or the scene is ending
    bool bSkipPressed = false;
    bool bSkipForReplay = false;
    Ref<Object> closeUp; // the last close-up of the place, an object with a camera of its own; it may be hidden again
    bool loadSceneWait = false; // the place of a Scene row is loaded, but the game has not switched to it yet
    std::string DefferedBGStageName, DefferedBGStageSubName; // title and subtitle of the place
    float narraitionFadeSpeed = 0.3f; // seconds in which a subtitle fades in or out

    Shared<ScenarioClipBase> GetNextClip(const ScenarioClipBase& clip) const;
    Shared<ScenarioClipBase> GetPrevClip(const ScenarioClipBase& clip) const;
    void SetLoading(bool on); // true: a place loads, so the skip button is hidden
    void EndProcess(); // hides what is shown of a scene, and stops its tasks
    void OpenResultPanel(); // opens the result screen of the battle before this scene, and destroys this object
    EnterStageScript* Loader() const;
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
    static Task<> Rewind(Ref<Object> window); // plays the window's tweens backwards until they are at their beginning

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

    // The characters' camera moves from the initial to the desired values while the next rows are played. Speed:
    // 1 / duration in seconds. ProcessTime: seconds since the move began.
    float initialOrthoSize = 1, desiredOrthoSize = 1;
    float orthoSizeInterpolationSpeed = 1, orthoSizeInterpolationProcessTime = 0;
    Vector3 initialCameraPos, desiredCameraPos;
    float cameraPosInterpolationSpeed = 1, cameraPosInterpolationProcessTime = 0;
    Camera* CharacterCamera() const; // null if there is none
    // Zooms out until all characters are visible from head to foot above the title at a chapter's end.
    void ShowAllAboveTitle();
    // Scenes are written for 16:9 screens. If the position is outside the picture there, returns a position that is
    // outside on this screen, too.
    Vector3 OnThisScreen(Vector3 position) const;
    bool IsOutside(Vector3 position) const; // whether the position is left or right of what a 16:9 screen shows

    using EventFunc = std::function<void()>;
    struct TimeEvent {
        double eventTime = 0; // on the clock gameTime()
        EventFunc eventFunc;
    };
    std::list<TimeEvent> timeEvents; // at most one due event happens in each frame
    void AddTimeEvent(double t, EventFunc func) { timeEvents.push_back({t, std::move(func)}); }

    // A touch speeds the scene up until something new appears, such as a line or a picture. While a line waits for a
    // touch, touches do not speed up the scene.
    bool isHurried = false;
    bool willHurry = false; // a touch came within the first second of something new, and takes effect after this second
    double newsSince = 0; // real time at which the last new thing appeared
    bool isLineOpen = false; // a line waits for a touch
    // Frame in which a touch has completed or closed a line; the same touch must not speed up the scene.
    uint32_t lineTouchFrame = 0;
    void EndHurry(); // called when something new appears
    // Number of characters who are walking into or out of the picture. Meanwhile, a touch speeds the scene up less.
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
    Task<> SkipIfFailed(Task<> story);
    Task<> Play(Scene rows);
    Task<> ShowLoadingScreen();
    void RemoveLoadingScreen();
    Task<> LoadAssets(Clips clips);
    Task<> PlayMulipleScenario(std::vector<Scene> scenes);
    Task<> DoLastProcessor(Shared<ScenarioClipBase> clip);
    void StartProcess();
    void GiveSceneBack(Object& screen);

    // If the position is outside the picture, returns a position that is farther away by `more` * desiredOrthoSize.
    Vector3 FartherOut(Vector3 position, float more) const;
    void FollowWindow();
    void InitializeCamera();
    void ResetCamera(); // returns to the view with which each place begins
    void UpdateSpeed();
    void UpdateMoves();
    void UpdateCamera();
    void KeepHeadsInPicture();
    void UpdateTimeEvents();
    void UpdateFoot();

    std::vector<Ref<Object>> coveredCameras; // the battle's own cameras, hidden while the story is shown
    Ref<Object> loadingScreen; // the loading screen that RemoveLoadingScreen() has to destroy; null: none
    Ref<Object> busySign;
    bool hasInitialCharacterCameraPos = false;
    Vector3 initialCharacterCameraPos;
    float initialCharacterCameraSize = 1;
    // How much wider than 16:9 the window is: its width / height minus 16 / 9. 0 for narrower windows.
    float extraWidth = 0;
};

} // namespace game
