/*
 * Plays the rows of a story scene one after another as a chain of tasks, and then leads on to what
 * follows it. Initialize() and the two replay functions set the state through Begin() and start
 * Play() inside SkipIfFailed(), so that a failure ends in OnSkip(). Play() turns rows into clips,
 * loads what they need and awaits them in order. When a place arrives, onSceneLoaded() runs
 * StartProcess(), which strips the battle's scene and remembers its cameras for GiveSceneBack().
 * OnSkip() stops the running tasks before it plays the last clip alone.
 */
#include "client/story/scenario/ScenarioPlayer.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/entry/LobbyRoad.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/data/GameDataTable.h"
#include "client/presentation/ObjectShake.h"
#include "client/presentation/UtilScene.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioStageCaption.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

using SCENE_FUNC = CScenarioClipData::SCENE_FUNC;

constexpr Color black{0, 0, 0, 1};

// Looks the object up by name on each call, so no pointer is kept that could outlive the player.
ScenarioPlayer* ScenarioPlayer::Current() {
    const Object* object = findObject("ScenarioPlayer");
    return object ? object->component<ScenarioPlayer>() : nullptr;
}
bool ScenarioPlayer::IsPlaying() {
    const ScenarioPlayer* player = Current();
    return player && player->isPlaying;
}

void ScenarioPlayer::onCreated() { log::info("[ScenarioPlayer] {0} is there", object().name()); }

void ScenarioPlayer::onDestroyed() {
    log::info("[ScenarioPlayer] {0} goes", object().name());
    // The exchange stands first so that fastButtonTime is reset in either case. A player that is
    // destroyed while idle leaves the time scale alone.
    if (std::exchange(fastButtonTime, 0.0f) > 0 || isPlaying) setTimeScale(1);
}

// ---- Beginning ----

void ScenarioPlayer::Begin(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int act, int stage) {
    InitializeCamera();
    this->world = world;
    this->difficult = difficult;
    this->act = act;
    this->stage = stage;
    // Begin() clears bSkipForReplay too, so the replay functions have to set it afterwards.
    bSkipPressed = bPendingSkip = bSkipForReplay = false;
}

void ScenarioPlayer::Initialize(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int act, int stage, SCENE_TYPE type,
                                Shared<EnterStageScript::CScenarioPartyInfo> partyInfo) {
    Begin(world, difficult, act, stage);
    scene_type = type;
    currentPartyInfo = std::move(partyInfo);
    const Scene rows = GameDataTable::Instance().GetScenario(world, difficult, act, stage, type);
    // Play() needs at least one row, because it reads the first and the last clip. A stage without
    // a scene therefore starts nothing.
    if (!rows.empty()) start(SkipIfFailed(Play(rows)));
}

// Adds the scenes before and after a stage for a replay, without the rows that lead into the battle or back to the map.
static void addForReplay(std::vector<ScenarioPlayer::Scene>& scenes, WORLD_TYPE world, DUNGEON_DIFFICULTY difficult,
                         int act, int stage) {
    for (const SCENE_TYPE type : {SCENE_TYPE::PRE, SCENE_TYPE::POST}) {
        ScenarioPlayer::Scene rows = GameDataTable::Instance().GetScenario(world, difficult, act, stage, type);
        std::erase_if(rows, [](auto& row) {
            return row->MainValue == SCENE_FUNC::EnterStage || row->MainValue == SCENE_FUNC::GoWorld;
        });
        // Leaving out empty scenes keeps Play()'s need for at least one row, also when a stage has
        // only one of the two scenes or loses all its rows to the filter above.
        if (!rows.empty()) scenes.push_back(std::move(rows));
    }
}

void ScenarioPlayer::InitializeForReplay(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int act, int stage) {
    Begin(world, difficult, act, stage);
    bSkipForReplay = true;
    std::vector<Scene> scenes;
    addForReplay(scenes, world, difficult, act, stage);
    if (!scenes.empty()) start(SkipIfFailed(PlayMulipleScenario(std::move(scenes))));
}

void ScenarioPlayer::InitializeForReplayAll(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int act) {
    constexpr int lastStage = 15;
    Begin(world, difficult, act, 0);
    bSkipForReplay = true;
    std::vector<Scene> scenes;
    // Stage 0 counts too, so up to 16 stages with two scenes each are collected. The member stage
    // stays 0 for the whole replay.
    for (int stage = 0; stage <= lastStage; stage++) addForReplay(scenes, world, difficult, act, stage);
    if (!scenes.empty()) start(SkipIfFailed(PlayMulipleScenario(std::move(scenes))));
}

// Makes a row that is not in the table. It closes the last scene of a replay, and OnSkip() uses it
// to leave a replay early.
static Row<CScenarioClipData> endOfReplay() {
    auto row = make<CScenarioClipData>();
    row->MainValue = SCENE_FUNC::GoWorldForReplay;
    return row;
}

Task<> ScenarioPlayer::PlayMulipleScenario(std::vector<Scene> scenes) {
    currentPartyInfo = nullptr;
    for (size_t i = 0; i < scenes.size(); i++) {
        // Each scene starts with fresh flags, since OnSkip() does nothing while one of them is
        // set.
        bSkipPressed = bPendingSkip = false;
        InitializeCamera();
        // Only the last scene gets the closing row: of three scenes, the first two simply run into
        // the next one.
        if (i + 1 == scenes.size()) scenes[i].push_back(endOfReplay());
        co_await Play(scenes[i]);
        // Destroys this scene's characters and empties the map, so that the next scene's Find()
        // cannot return them.
        ReleaseResources();
    }
}

// ---- Playing ----

// Ends a scene that fails, for example because its place is missing, as if the player had skipped it. Otherwise, he
// would be left with a black screen.
Task<> ScenarioPlayer::SkipIfFailed(Task<> story) {
    if (co_await outcomeOf(std::move(story)) != Outcome::Failed) co_return;
    // OnSkip() returns at once if either flag is set, for example when the failure happens while a
    // place loads. Clearing both lets it through.
    bSkipPressed = bPendingSkip = false;
    OnSkip();
}

// Makes the clips of the rows. The first row that loads a place is moved to the beginning.
ScenarioPlayer::Clips ScenarioPlayer::InitScenario(const Scene& rows) {
    Clips clips;
    for (auto& row : rows) {
        Shared<ScenarioClipBase> clip = ScenarioClipMaker::Make(row->MainValue);
        // Thrown before lastClip is set, so the skip that follows finds no last clip, and
        // DoLastProcessor() goes to the world instead.
        if (!clip) throw Error(format("[InitScenario]{0} is not implementation.", enumText(row->MainValue)));
        clip->SetClip(*this, row);
        clips.push_back(std::move(clip));
    }
    const auto place =
        std::ranges::find_if(clips, [](auto& clip) { return clip->clip->MainValue == SCENE_FUNC::Scene; });
    // The other clips keep their order: A, B, Scene, C becomes Scene, A, B, C. A second Scene row
    // stays where it is among them.
    if (place != clips.end()) std::rotate(clips.begin(), place, place + 1);
    return clips;
}

// Whether the row shows something that the player has not seen yet, or ends the scene.
static bool isNews(SCENE_FUNC kind) {
    using enum SCENE_FUNC;
    static constexpr SCENE_FUNC news[] = {Scene,       Speech,        Narraition, EventImage, StageCaption,
                                          ChapterName, ChapterFinish, EnterStage, GoWorld,    GoWorldForReplay};
    return std::ranges::count(news, kind) > 0;
}

// Expects at least one row. The order matters: the old state is reset first, then the clips are
// made, then a loading screen is closed over the picture, and only then is anything loaded.
Task<> ScenarioPlayer::Play(Scene rows) {
    // Takes over a loading screen that is already there, so that ShowLoadingScreen() does not open
    // a second one below.
    const bool isNextOfReplay = bSkipForReplay && !LobbyRoad::isOpen();
    if (const PageDoorScript* last = isNextOfReplay ? PageDoorScript::Hold() : PageDoorScript::Held())
        loadingScreen = last->object();
    setColor(Screen, black);
    if (Material* behind = BackScreen ? BackScreen->ownMaterial() : nullptr) behind->setColor({0, 0, 0, 0});
    // Events left over from a scene that was skipped must not happen in this one.
    timeEvents.clear();
    setTimeScale(1); // the last battle may have run faster
    row = 0;
    isPlaying = true;
    lastClip = nullptr; // stays null if InitScenario throws
    scenarioClipProcessors = InitScenario(rows);
    lastClip = scenarioClipProcessors.back();
    // InitScenario() has moved the first Scene row to the front, so looking at the first clip is
    // enough.
    const bool hasPlace = scenarioClipProcessors.front()->clip->MainValue == SCENE_FUNC::Scene;
    if (hasPlace && !loadingScreen) co_await ShowLoadingScreen();
    SetLoading(true);
    co_await LoadAssets(scenarioClipProcessors);
    // With a place, the loading state stays on when this function goes on to the clips. Without
    // one, nothing else would remove the loading screen, so it happens here.
    if (!hasPlace) {
        RemoveLoadingScreen();
        SetLoading(false);
    }

    // The loop works on a copy, because it is suspended at each clip and the member can be
    // replaced meanwhile. The copy also keeps the clips alive.
    const Clips clips = scenarioClipProcessors;
    for (auto& clip : clips) {
        // Counts up the member. The reference declared next has the same name and hides it for the
        // rest of the loop.
        row++;
        const CScenarioClipData& row = *clip->clip;
        log::info("PlayClip: {0}, {1}, 1:{2}, 2:{3}, 3:{4}, 4:{5}", enumText(row.MainValue), row.Identity,
                  row.SubValue01, row.SubValue02, row.SubValue03, row.SubValue04);
        // Comes before the clip runs, so that a new line or picture does not begin at hurried
        // speed.
        if (isNews(row.MainValue)) EndHurry();
        co_await clip->ScenarioProcess();
    }
    co_await nextFrame();
}

// If no loading screen can be made, loadingScreen stays null, and SetLoading() shows the busy icon
// instead. The wait also ends if the screen is destroyed before it has closed, since the Ref then
// becomes null.
Task<> ScenarioPlayer::ShowLoadingScreen() {
    const Ref<PageDoorScript> script = PageDoorScript::Close();
    if (!script) co_return;
    loadingScreen = script->object();
    script->Initialize(world, act, stage, difficult);
    UtilFunctions::KeepInSession(*loadingScreen);
    while (script && !script->IsClosed()) co_await seconds(0.1f);
}

// Hides the skip button while a place loads, and shows a busy icon if there is no loading screen.
void ScenarioPlayer::SetLoading(bool on) {
    // Can be called repeatedly with the same value: a second true adds no second icon because
    // busySign is set, and a second false finds busySign already emptied.
    setShown(SkipButton, !on);
    if (!on) {
        with(SkipButton, [](Object& button) { restartTweens(button); });
        with(std::exchange(busySign, nullptr), [](Object& sign) { sign.send("SetDestroy"); });
    } else if (!loadingScreen && !busySign) {
        busySign = UtilFunctions::GetLoadingProgress();
    }
}

// Removes the loading screen. Needed only if no place has loaded: otherwise the loading screen disappears by itself.
void ScenarioPlayer::RemoveLoadingScreen() {
    // The member is emptied first, so another call does nothing.
    with(std::exchange(loadingScreen, nullptr), [](Object& closed) { closed.destroy(); });
}

// Loads what the rows need, one row after another, since later rows use what earlier ones have loaded.
Task<> ScenarioPlayer::LoadAssets(Clips clips) {
    for (auto& clip : clips) co_await clip->LoadAsset();
    co_await nextFrame();
}

// Finds the clip by its address and returns null beyond either end: for the first clip, step -1
// gives index -1. Neighbours follow the order of playing, in which the first Scene row has been
// moved to the front.
static Shared<ScenarioClipBase> neighbour(const ScenarioPlayer::Clips& clips, const ScenarioClipBase& clip, int step) {
    const auto here = std::ranges::find(clips, &clip, &Shared<ScenarioClipBase>::get);
    if (here == clips.end()) return nullptr;
    const auto index = here - clips.begin() + step;
    return index >= 0 && index < std::ssize(clips) ? clips[static_cast<size_t>(index)] : nullptr;
}
Shared<ScenarioClipBase> ScenarioPlayer::GetNextClip(const ScenarioClipBase& clip) const {
    return neighbour(scenarioClipProcessors, clip, 1);
}
Shared<ScenarioClipBase> ScenarioPlayer::GetPrevClip(const ScenarioClipBase& clip) const {
    return neighbour(scenarioClipProcessors, clip, -1);
}

void ScenarioPlayer::ReleaseResources() {
    // The exchange empties the map before anything is destroyed, so Find() already returns null
    // for these keys.
    for (auto& [key, thing] : std::exchange(resources, {}))
        if (const auto* character = std::get_if<Ref<Object>>(&thing))
            with(*character, [](Object& object) { object.destroy(); });
}

// Goes over the tweens once per frame and ends with the first pass that finds none above 0. Only
// tweens of the style Once count, because a repeating one might never come to rest. The Ref ends
// the loop if the window is destroyed meanwhile.
Task<> ScenarioPlayer::Rewind(Ref<Object> window) {
    for (bool isBack = false; !isBack && window;) {
        isBack = true;
        for (Tween* tween : tweensBelow(*window))
            if (tween->style == TweenStyle::Once && tween->factor() > 0) {
                tween->PlayReverse();
                isBack = false;
            }
        if (!isBack) co_await nextFrame();
    }
}

// ---- The place ----

void ScenarioPlayer::onSceneLoaded(const std::string& scene) {
    // Other scenes can load as well; loadSceneWait marks the one that a Scene row has asked for.
    if (isPlaying && loadSceneWait) StartProcess();
}

// Moves objects of the place from the characters' layer to the layer "Background", so that only the background's camera
// draws them.
static void moveToPlace(Object& thing) {
    // The layer numbers are looked up only on the first call. Children are visited even if their
    // parent is on another layer, since each object has its own.
    static const int speakers = layerNumber("Default"), place = layerNumber("Background");
    if (thing.layer() == speakers) thing.setLayer(place);
    for (Object& part : thing.children()) moveToPlace(part);
}
static void moveToPlace() {
    for (Object* root : rootObjects())
        if (!root->isKept()) moveToPlace(*root);
}

// Turns the loaded scene of a battle into the background of the story: its fight does not begin, and its own units,
// cameras and menus disappear.
void ScenarioPlayer::StartProcess() {
    log::info("[ScenarioPlayer] {0} takes the scene over", object().name());
    loadSceneWait = false;
    // The loading screen disappears by itself from now on, so RemoveLoadingScreen() must not destroy it.
    loadingScreen = nullptr;
    // The story's characters may carry the same tags as the battle's units, so they are recognised
    // by their entry in scenarioResources. Without this test they would be destroyed as well.
    const auto isOwn = [this](const Object& unit) {
        return std::ranges::any_of(scenarioResources, [&](auto& thing) {
            const auto* character = std::get_if<Ref<Object>>(&thing);
            return character && character->get() == &unit;
        });
    };
    for (const Name side : {names::Player, names::Monster})
        for (Object& unit : objectsWithTag(side))
            if (!isOwn(unit)) {
                unit.hide();
                unit.destroy();
            }
    for (Battle& battle : componentsOf<Battle>()) battle.setEnabled(false);
    // Forgets the cameras of an earlier place, so that GiveSceneBack() shows only those of the
    // current one.
    coveredCameras.clear();
    // Cameras below this object belong to the story and stay on.
    for (Object& camera : objectsWithTag("MainCamera"))
        if (!camera.isBelow(object())) {
            camera.hide();
            coveredCameras.emplace_back(camera);
        }
    for (UIBattleHUD& screen : componentsOf<UIBattleHUD>()) {
        screen.setEnabled(false);
        // Hides what lies below the HUD's camera, not the camera's own object.
        if (const Camera* camera = screen.object().below<Camera>())
            for (Object& area : camera->object().children()) area.hide();
    }
    ResetCamera();
    setShown(characterCameraObject, true);
    moveToPlace();
    for (Object* root : rootObjects()) {
        if (!root->isActive()) continue;
        root->broadcast("SetMainScript", DefferedBGStageName);
        root->broadcast("SetSubScript", DefferedBGStageSubName);
    }
}

// Hides the story's cameras, and shows the battle's place again behind the result screen.
void ScenarioPlayer::GiveSceneBack(Object& screen) {
    if (coveredCameras.empty()) return; // the player has skipped the story before its place had loaded
    setShown(characterCameraObject, false);
    for (Camera& camera : componentsOf<Camera>()) // includes the camera of a close-up
        if (const Object& root = camera.object().root(); &root != &screen && !root.isKept()) camera.object().hide();
    // Has to follow the loop above, which hides the battle's cameras too; in the reverse order
    // they would disappear again. The exchange leaves the list empty, so a second call returns
    // early.
    for (auto& camera : std::exchange(coveredCameras, {})) setShown(camera, true);
    if (const Battle* battle = Battle::Current()) battle->PlayRestMusic();
}

// ---- The end ----

void ScenarioPlayer::OnSkip() {
    // One skip is enough: the first call sets bSkipPressed, and further touches end here until a
    // new scene clears the flags.
    if (bSkipPressed || bPendingSkip) return;
    bSkipPressed = true;
    // A copy of the pointer keeps the clip alive until DoLastProcessor() has taken it over.
    Shared<ScenarioClipBase> last = lastClip;
    const bool fights = !bSkipForReplay && last && last->clip->MainValue == SCENE_FUNC::EnterStage;
    // Hold() shows a loading screen that disappears by itself, so RemoveLoadingScreen() must not destroy it.
    if (fights && PageDoorScript::Hold()) loadingScreen = nullptr;
    setColor(Screen, black);
    // Must come before start() below, because it stops the tasks of this object and would stop the
    // last clip as well.
    EndProcess();
    RemoveLoadingScreen();
    if (bSkipForReplay) {
        // In a replay, lastClip belongs to the current scene only. Skipping the first of three
        // scenes has to end the whole replay, so the closing row is made anew.
        last = ScenarioClipMaker::Make(SCENE_FUNC::GoWorldForReplay);
        last->SetClip(*this, endOfReplay());
    }
    start(DoLastProcessor(last));
}

Task<> ScenarioPlayer::DoLastProcessor(Shared<ScenarioClipBase> clip) {
    // The lobby is the way out both for a missing clip and for one that fails, so the player is
    // not left on the black screen.
    if (!clip || co_await outcomeOf(clip->ScenarioProcess()) == Outcome::Failed) ToWorld();
    co_await nextFrame();
}

EnterStageScript* ScenarioPlayer::Loader() const {
    return enterBattleObject ? enterBattleObject->component<EnterStageScript>() : nullptr;
}

void ScenarioPlayer::ToWorld() {
    // From here on IsPlaying() is false, even if this object lives on for a while.
    isPlaying = false;
    EnterStageScript* loader = Loader();
    if (!loader) loader = &object().need<EnterStageScript>(); // the loader is destroyed once it has begun a battle
    loader->ToWorld(false);
}

void ScenarioPlayer::EndProcess() {
    EndHurry();
    isLineOpen = false;
    SetLoading(false);
    // Must follow SetLoading(false), which has just shown the button again.
    setShown(SkipButton, false);
    if (auto* shake = characterCameraRootObject ? characterCameraRootObject->component<ObjectShake>() : nullptr)
        shake->Shake({}, 0, 0);
    setShown(NarraitionLabel, false);
    setShown(NarraitionSubtitleLabel, false);
    setShown(captionScript, false);
    setShown(SpeechWindow, false);
    // Comes last in this function. A caller that wants to go on with a new task has to start it
    // after EndProcess().
    stopTasks();
}

void ScenarioPlayer::OpenResultPanel() {
    setShown(SkipButton, false);
    setShown(SpeechWindow, false);
    Object* screen = UtilFunctions::GetUIRoot();
    // Checked before GiveSceneBack(), so that a failure leaves the cameras and the list
    // coveredCameras unchanged.
    if (!resultPrefab || !screen) throw Error("There is no screen for the result");
    GiveSceneBack(*screen);
    const Camera* camera = screen->below<Camera>();
    // The panel goes below the screen's camera if there is one, otherwise directly below the
    // screen.
    Object& panel = clone(*resultPrefab, camera ? camera->object() : *screen);
    panel.show();
    if (auto* result = panel.component<ResultScript>()) result->Initialize(ResultScript::eRESULT::WIN);
    object().destroy(); // nothing of the scene must be seen behind the result
}

// The array exists for its initialisers, which connect the two hooks while the program's static
// objects are set up. Through them the battle's code can ask whether a story plays, or begin one.
// An object without a ScenarioPlayer is ignored.
static const bool connected[] = {Battle::isStoryPlaying.always(&ScenarioPlayer::IsPlaying),
                                 EnterStageScript::playScenario.always(
                                     [](Object& object, WORLD_TYPE world, DUNGEON_DIFFICULTY difficulty, int act,
                                        int stage, SCENE_TYPE type,
                                        Shared<EnterStageScript::CScenarioPartyInfo> party) {
                                         if (auto* player = object.component<ScenarioPlayer>())
                                             player->Initialize(world, difficulty, act, stage, type, std::move(party));
                                     })};

REGISTER(ScenarioPlayer, Component) {
    FIELDS(Foot, nextClickSound, SpeechWindow, SpeechLabel, SpeechHeroName, NarraitionLabel, NarraitionSubtitleLabel,
           SpeechPortrait, BackScreen, Screen, ChapterName, ChapterFinish, scenarioNarraitionFonts, EventImageWindow,
           EventTexture, SpeechAnchorL, SpeechAnchorR, SpeechAnchorM, enterBattleObject, characterCameraRootObject,
           characterCameraObject, SkipButton, TouchCursor, emoticons, captionScript, resultPrefab);
    OPERATIONS(OnSkip, OnCancelEnterStage);
}

} // namespace game
