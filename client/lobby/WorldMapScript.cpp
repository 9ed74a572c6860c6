// The lobby itself: its panels, the black cover that hides changes of the view, and its start.
#include "client/lobby/WorldMapScript.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/assets/UtilAssets.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/MyInfoScript.h"
#include "client/model/UserDataManager.h"
#include "client/platform/OrvanePlatform.h"
#include "client/presentation/SoundManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/BackBtnComponent_Lobby.h"
#include "client/ui/LoadingProgressScript.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/StartFadeScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/sound/SoundClip.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

// ---- Panels ----

Object* WorldMapScript::Panel(const std::string& name) {
    // An unknown name or a missing manager gives null. Unlike MadePanel(), this doesn't require
    // that the panel has been made already.
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    return panels && panels->Exists(name) ? panels->GetAsset(name) : nullptr;
}
Object* WorldMapScript::MadePanel(const std::string& name) {
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    return panels && panels->IsInstantiate(name) ? panels->GetAsset(name) : nullptr;
}
bool WorldMapScript::IsShown(const std::string& name) {
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    return panels && panels->IsActive(name);
}

void WorldMapScript::ClearObjects() {
    // Panels that belong to a LobbyWay are cleared by the second loop, so only the others need a
    // name here.
    for (const char* name : {"StartEnterPanel", "NewInventory", "OptionPanel", "MyInfoPanel", "WorldDropInfo",
                             "EnterGamePanel", "PartySetupPanel", "WorldUI", "ChapterMission", "World"})
        UtilFunctions::ClearObject(name);
    for (const LobbyWay* way : LobbyWay::all()) UtilFunctions::ClearObject(way->panel);
}

// ---- The cover of the screen ----

float WorldMapScript::SetFadePanel(bool enable, bool reverse, float speed) {
    // Returns how long the fade takes, for callers that wait or use callLater(). With `reverse`
    // the cover goes towards black, otherwise towards the clear view. If there is no cover, or it
    // has already reached that end, the result is 0 and nothing is changed, not even by `enable`.
    // The settings come before Play(), which gives the length.
    if (!fadePanel || (reverse ? fadePanel->CompleteFadeOut() : fadePanel->CompleteFadeIn())) return 0;
    fadePanel->setEnabled(enable);
    fadePanel->Reverse = reverse;
    fadePanel->Speed = speed;
    return fadePanel->Play();
}

void WorldMapScript::StartFading(bool bReverse, const std::string& invokeMethod) {
    const float length = SetFadePanel(true, bReverse, 10);
    if (!invokeMethod.empty()) callLater(invokeMethod, length);
}

// Dims the screen while `loading` runs, then makes the screen black.
Task<> WorldMapScript::DarkenFor(Task<> loading) {
    constexpr float dimmed = 0.3f;
    // Most limits how dark the cover gets: 0.3 while `loading` runs, and 1 afterwards. That is why
    // two fades are played.
    if (fadePanel) fadePanel->Most = dimmed;
    {
        // Becomes true only after co_await has returned. If `loading` throws, or this task is
        // destroyed while it waits, the guard still runs and finds false.
        bool isLoaded = false;
        const Guard restoresCover([this, &isLoaded] {
            with(fadePanel, [](StartFadeScript& cover) { cover.Most = 1; });
            if (!isLoaded) StartFading(false); // `loading` has failed, so the screen becomes bright again
        });
        SetFadePanel(true, true, 10);
        co_await std::move(loading);
        isLoaded = true;
    }
    // This must stay outside the block above, because the guard puts Most back to 1 at the closing
    // brace. Inside it, the cover would stop at 0.3 again. The wait means that the caller goes on
    // behind a black screen.
    co_await seconds(SetFadePanel(true, true, 10));
}

bool WorldMapScript::IsReady() const {
    // LoadingCount is static, so loading that was begun elsewhere counts too. The page door is
    // told that the scene is busy until all of these conditions hold.
    return bStarted && !bLoadingTheme && !bLoadingPaties && LoadingProgressScript::LoadingCount == 0 && !IsFading();
}
// An enabled cover counts whether it is getting darker or brighter.
bool WorldMapScript::IsFading() const { return fadePanel && fadePanel->isEnabled(); }

// ---- Others ----

MyInfoScript* WorldMapScript::GetMyInfo() const { return myInfoScript.get(); }

void WorldMapScript::TellTop(Name message) {
    if (myInfoScript) myInfoScript->object().send(message);
}
void WorldMapScript::TellTop(Name message, bool on) {
    if (myInfoScript) myInfoScript->object().send(message, on);
}

void WorldMapScript::PlayTweens(Object* below) {
    if (below) restartTweens(*below);
}
void WorldMapScript::PlayReverseTweens(Object* below) {
    if (below) below->broadcast("PlayReverse");
}

bool WorldMapScript::ShowsLock(Tutorial::LOCK_CATEGORY category, const Object* anchor, bool TBreverse, bool LRreverse) {
    std::string why;
    // True tells the caller to stop, since the player has been shown the reason. Without an anchor
    // the tooltip has no place, and the answer is false even for a locked category.
    if (!anchor || !Tutorial::IsLock(category, &why)) return false;
    UtilFunctions::CreateTooltipBox(anchor->transform().position(), why, TBreverse, LRreverse);
    return true;
}

// ---- Start ----

void WorldMapScript::onCreated() {
    if (Object* player = findObject("ScenarioPlayer")) { // left over from a story scene
        // Hidden first, so that it is out of sight even if its removal takes effect later.
        player->hide();
        player->destroy();
    }
}

void WorldMapScript::onStarted() {
    const UserDataManager* player = UserDataManager::Instance.get();
    const bool isKnown = player && player->userinfo;
    PlayerPrefsScript::DeleteKey(StoredKeys::OpeningStage);
    // The level is read only if the player is known. The button shows for an unknown player and
    // from level 5 on; at level 4 it is hidden.
    setShown(CBTSurveyButton, !isKnown || player->userinfo->level > 4);
    if (BGM) SoundManager::Instance().PlayBGM(BGM);
    OrvanePlatform::ShowFloatView();
    // This only turns the mark on. With no rewarded heroes it keeps its state.
    if (player && player->nRewardedHeroes > 0) setShown(HeroNotify, true);
    // Initialize() is a task and may still be running when onStarted() returns, so others have to
    // ask IsReady().
    start(Initialize());
}

void WorldMapScript::onFrame() { ShowCompletedQuest(); }

WorldMapScript* UtilFunctions::GetWorldMapScript() {
    const Object* root = GetUIRoot();
    // The lobby is a component of the UI root. A root without it gives null, which the answers
    // below check before they use the result.
    return root ? root->component<WorldMapScript>() : nullptr;
}

static const bool hasNothingToShow = PageDoorScript::isSceneUnfinished.always([] {
    const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    // Without a lobby the answer is false, so this doesn't hold up other scenes.
    return lobby && lobby->bStarting;
});
static const bool keepsDoorClosed = PageDoorScript::isSceneBusy.always([] {
    const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    return lobby && !lobby->IsReady();
});
static const bool answersBackKey = BackBtnComponent_Lobby::ShowsTown.always([] {
    const WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    // currentMenu is static and can still say Town when the lobby is gone, so `hub` is checked as
    // well.
    return WorldMapScript::currentMenu == ECurrentMenu::Town && hub && !hub->IsFading();
});

static const bool coversButtons = BackBtnComponent::isCovered.always([] {
    const WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    return hub && hub->IsFading();
});

REGISTER(WorldMapScript, Component) {
    FIELDS(myInfoScript, bottomLeftMenu, middleMenu, ShopSubMenu, DungeonSubMenus, TownMap, mainCam, previewCamForInv,
           previewModelForInv, fadePanel, BGM, novisitContainer, returnMyWorldBtn, hero_positions);
    FIELDS(GuildIcon, friendLockIcon, guildWarScriptObj, HeroNotify, FriendNotify, MailNotify, QuestNotify, ShopNotify,
           GuildNotify, DungeonNotify, NewGuildMessageNotify, NewGuildMessage, DailyQuestClearStatus, InvLockIcon,
           CBTSurveyButton, LockIcons, TutorialGuideMakers, summonCardPrefab, summonCard10Prefab, SurveyUrl);
    OPERATIONS(StartInitializeUserData, ShowTownMap, SwitchTownToWorldMap, SwitchWorldToTownMap, ShowWorldMap, HideMap,
               ReturnMap, OnMap, OpenShopSubMenu, OpenDungeonSubMenu, ShowDungeonSubMenu, CloseDungeonSubMenu,
               SwitchDungeonSubMenuToMap, CloseSubMenu, SwitchSubMenuToShowTownMap, DirectToInventory_Dungeon,
               DirectToInventory_SubDungen);
    OPERATIONS(OnOpenHeroInventory, OpenHeroFusionInventory, OpenHeroAwakeInventory, OpenHeroTransInventory,
               OnOpenItemInventory, OpenItemInventory, OpenRuneInventory, OpenItemGrinderInventory, CloseInventory,
               InvokeCloseInventory, SetInvPreviewMode, OnGoCatalogue);
    OPERATIONS(OpenMyInfoPopup, CloseMyInfoPopup, ShowNotYet, OpenOptionMenu);
    // EnterScenario is listed because SwitchToScenario() passes it to callLater() by name.
    OPERATIONS(CloseBattleInfo, CloseBattleParty, EnterScenario, OpenWorldDropInfo, CloseWorldDropInfo, UpdateNotifies,
               TutorialGuildMakerInit, UpdateDailyQuestClearStatus, CompleteQuestEnd, GoQuestMenu, GoFestivalMenu,
               CheckUserLevelUpResult, DoCheckUserLevelUpResult, OnCBTSurvey, RefreshMyInfo, OpenOtherUser,
               ShowOtherUser, CloseOtherUser, SwitchOtherUser, OpenNotice, OpenAttendance);
    // The operations of the LobbyWay list are added here, so they need no entry in the lists
    // above.
    LobbyWay::AddOperations();
}

} // namespace game
