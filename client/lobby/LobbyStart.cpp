// The start of the lobby: the player's data, the scenery of the town and the heroes in it.
#include <algorithm>
#include <optional>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle_view/SetupEnvironmentMaterial.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/ModelTouchAnimSlot.h"
#include "client/lobby/MyInfoScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/lobby/heroPositions.h"
#include "client/model/InventoryMenu.h"
#include "client/model/Stopwatch.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/social/chat/ChatManager.h"
#include "client/story/ScenarioReplayScript.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/draw/WarmUp.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr int shownSlots = 4; // party slots whose heroes stand in the town

static Task<> removeLastBattle() { // units and data that the last battle has left
    for (Object& unit : objectsWithTag("Player")) {
        unit.hide();
        unit.destroy();
    }
    Object* battle = findObject("enterBattleInfo");
    if (!battle) co_return;
    battle->destroyNow();
    co_await AssetBundleManager::Instance().UnloadUnusedAssets(true);
}

Task<> WorldMapScript::Initialize() {
    Stopwatch watch("WorldMapScript");
    auto& player = user();
    const During starting(bStarting); // bStarting is true until the lobby can be shown, or this task ends
    std::optional<BusySign> busy(std::in_place); // blocks touches while the lobby loads
    co_await removeLastBattle();
    co_await player.account().UpdateServerLockInfo();
    watch.lap("last scene");
    if (novisitContainer) novisitContainer->show(!bVisitOtherUserMode);
    if (returnMyWorldBtn) returnMyWorldBtn->show(bVisitOtherUserMode);
    InitializeThemeAndParty = false;
    const LobbyWay* way = LobbyWay::To(currentMenu);
    const bool beginsInTown = way ? way->townLoads || way->townFirst : currentMenu != ECurrentMenu::Adventure;
    Running<> town; // the town loads while the requests below are running
    if (beginsInTown && !bVisitOtherUserMode && player.charInfo) town = start(LoadTown());
    if (!bVisitOtherUserMode) co_await RenewPlayer();
    watch.lap("player");
    std::vector<Object*> base;
    for (Object* panel : {bottomLeftMenu.get(), middleMenu.get(), myInfoScript ? &myInfoScript->object() : nullptr})
        if (panel) base.push_back(panel);
    UILoadManager::Instance().OnWorldMapScene(base);

    if (beginsInTown) {
        InitializeThemeAndParty = true;
        if (town.isRunning()) co_await town;
        if (!loadedTheme) co_await LoadThemeProcess();
        co_await LoadPaties(false); // RenewPlayer() may have changed the party
        watch.lap("town");
        ClearObjects();
        UtilFunctions::ClearUtilAssets();
    }
    if (currentMenu == ECurrentMenu::Adventure) ShowWorldMap();
    way = LobbyWay::To(currentMenu);
    const bool followsAdvice = InventoryMenu::IsDefeatResultGo && way && way->OpensInventory();
    if (followsAdvice) co_await LoadThemeProcess();
    LockIconInit();
    TutorialGuildMakerInit();
    busy.reset();
    bStarting = false;

    const ECurrentMenu wanted = currentMenu;
    bool hasLeft = false;
    way = LobbyWay::To(wanted);
    if (way && way->townFirst) {
        co_await ShowTownMapProcess();
        hasLeft = currentMenu != ECurrentMenu::Town; // the player has opened something else
        if (!hasLeft) currentMenu = wanted;
    }
    if (followsAdvice) ReopenInventory();
    else if (!hasLeft) ReopenMenu(wanted);
    InventoryMenu::IsDefeatResultGo = followsAdvice;
    if (ChatManager& chat = ChatManager::Instance(); !bVisitOtherUserMode && chat.IsAvailable()) chat.OnOpenChat();
    bStarted = true;
    watch.lap("panels");
}

Task<> WorldMapScript::LoadTown() {
    co_await LoadThemeProcess();
    co_await LoadPaties(false);
    InitializeThemeAndParty = true;
}

void WorldMapScript::ReopenMenu(ECurrentMenu menu) {
    if (menu == ECurrentMenu::Adventure) return ScenarioReplayScript::ReopenOverMap(); // the map itself is open already
    if (const LobbyWay* way = LobbyWay::To(menu)) way->Reopen(*this);
    else ShowTownMap(); // Town, or a menu without a LobbyWay
}

void WorldMapScript::StartInitializeUserData() { start(InitializeUserData()); }

Task<> WorldMapScript::RenewPlayer(bool bShowMsg) {
    co_await user().Initialize();
    const Running<> dungeons = start(InitializeDungeons(bShowMsg));
    co_await UpdateUserData(bShowMsg);
    co_await InitializeGuildRaid();
    co_await dungeons;
}

Task<> WorldMapScript::InitializeUserData() {
    co_await user().Initialize();
    co_await UpdateUserData();
}

Task<> WorldMapScript::UpdateUserData(bool bShowMsg) {
    auto& player = user();
    // The next five requests run at the same time: none needs the answer of another, and the player is waiting.
    auto info = player.start(player.account().UpdateInfo());
    auto guerilla = player.start(player.world().GetDungeonOpenInfo(WORLD_TYPE::GUERILLA, bShowMsg));
    auto advent = player.start(player.world().GetDungeonOpenInfo(WORLD_TYPE::ADVENT, bShowMsg));
    auto events = player.start(player.quests().GetHotTimeEvents());
    co_await player.account().GetLobbyNewInfo(bShowMsg);
    co_await info;
    co_await until([&] { return !guerilla.isRunning() && !advent.isRunning() && !events.isRunning(); });
    UpdateNotifies();
}

Task<> WorldMapScript::InitializeDungeons(bool bShowMsg) {
    auto& player = user();
    const Running<> dungeons = player.start(player.world().GetWorldInfo(WORLD_TYPE::DUNGEON));
    if (player.userinfo && player.IS_WORLDBOSS()) co_await player.arena().GetWorldBossInfo({}, bShowMsg);
    co_await dungeons;
}

Task<> WorldMapScript::InitializeGuildRaid() {
    auto& player = user();
    if (!player.IS_GUILD_RAID_INSPECTION() && player.userinfo && player.userinfo->guildId != 0)
        co_await player.guild().GetGuildRaidInfo(player.userinfo->guildId);
}

// ---- The scenery ----

Task<> WorldMapScript::LoadThemeProcess() {
    if (bLoadingTheme) co_return;
    const During loading(bLoadingTheme);
    BusySign busy;
    const int act = std::max(1, PlayerPrefsScript::GetInt("LastAct", 0));
    const int stage = PlayerPrefsScript::GetInt("LastStage", 1);
    const auto difficulty = static_cast<DUNGEON_DIFFICULTY>(PlayerPrefsScript::GetInt("LastDifficult", 0));
    std::string scene =
        GameDataTable::Instance().GetSceneName(WORLD_TYPE::DUNGEON, act, stage, difficulty).value_or("");
    if (scene.empty()) scene = "001_Forest/Forest";
    if (Ref<Object> theme = co_await AssetBundleManager::Instance().LoadThemePrefab(scene.substr(0, scene.find('/')))) {
        if (loadedTheme) loadedTheme->destroy();
        loadedTheme = TownMap ? clone(*theme, *TownMap) : clone(*theme);
        loadedTheme->hide();
        co_await until([place = loadedTheme] { return !place || prepare(*place); });
        if (loadedTheme) loadedTheme->show();
    }
    co_await nextFrame();
}

// ---- The heroes ----

static int vnumOf(int64_t uid) {
    auto& heroes = user().charInfo;
    const auto* hero = heroes ? heroes->find(uid) : nullptr;
    return hero && *hero ? (*hero)->vnum : 0;
}

// The heroes are placed in the order of their width, the slimmest first.
static float widthOf(const Ref<Object>& hero) {
    const CapsuleCollider* body = hero ? hero->component<CapsuleCollider>() : nullptr;
    return body ? body->radius : 0;
}

Task<> WorldMapScript::LoadPaties(bool bForceLoad) {
    if (bLoadingPaties) co_return;
    const During loading(bLoadingPaties);
    auto& player = user();
    std::vector<int64_t> party, vnums;
    for (int slot = 0; slot < shownSlots; slot++) {
        party.push_back(player.GetParty(PARTY_TYPE::DUNGEON)->Get(slot));
        vnums.push_back(vnumOf(party.back()));
    }
    if (!bForceLoad && vnums == loadedParty) co_return;

    BusySign busy;
    for (auto& hero : prev_heroes)
        if (hero) hero->destroy();
    prev_heroes.clear();
    std::vector<std::string> models;
    for (int64_t uid : party)
        if (vnumOf(uid)) models.push_back(EnterStageScript::TemplatesOf(*player.charInfo->at(uid)).back());
    std::vector<Ref<Object>> heroes;
    // Reads the models over several frames. At the start, the loading screen hides long frames, so this is not needed.
    if (bStarted)
        for (auto& model : models) co_await AssetBundleManager::Instance().ReadHeroAhead(model);
    if (!models.empty()) heroes = co_await AssetBundleManager::Instance().LoadHeros(models);
    std::erase(heroes, nullptr);
    if (!heroes.empty()) co_await warmUpAll(heroes);
    std::ranges::stable_sort(heroes, {}, widthOf);
    for (size_t i = 0; i < heroes.size() && !hero_positions.empty(); i++)
        // Wide heroes come last, and get the positions at both ends of the row.
        PlaceHero(*heroes[i], *hero_positions[(i + 1) % hero_positions.size()]);
    loadedParty = vnums;
    co_await nextFrame();
}

void WorldMapScript::PlaceHero(Object& source, Object& place) {
    if (heroPositions* marker = place.component<heroPositions>()) marker->ResetHeroPos();
    Object& hero = clone(source, place);
    hero.transform().setLocalPosition({});
    hero.need<ModelTouchAnimSlot>();
    hero.need<SetupEnvironmentMaterial>();
    prev_heroes.emplace_back(hero);
}

} // namespace game
