// Starts a battle: from the party screen to the battle's scene.
#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Waves.h"
#include "client/model/BattleKind.h"
#include "client/model/DungeonRules.h"
#include "client/model/GuildChat.h"
#include "client/model/LobbyMenu.h"
#include "client/model/PartyScreen.h"
#include "client/model/PlayerSession.h"
#include "client/model/RefusedEntry.h"
#include "client/model/StageProgress.h"
#include "client/model/Stopwatch.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/MessageBox.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/draw/WarmUp.h"
#include "engine/widgets/Localization.h"

namespace game {

using Entry = EnterStageScript::Entry;

static const SessionState forgets(RefusedEntry::bGuildRaidEnterError, RefusedEntry::GuildRaidEnterError_msg,
                                  RefusedEntry::bWorldBossEnterError, RefusedEntry::bWorldBossEnterError_msg);

static bool isRaid(WORLD_TYPE world) { return kindOf(world).isRaid(); }

// ---- The server ----

static Task<Shared<CharacterInformationFriend>> askForLentHero(WORLD_TYPE world, int64_t lender) {
    const Ref<UserDataManager> player = UserDataManager::Instance;
    auto [hero, items, runes] = isRaid(world) ? co_await player->guild().GetGuildMemberLeaderInfo(lender)
                                              : co_await player->social().GetFriendLeaderInfo(lender);
    if (!hero) co_return nullptr;
    auto lent = std::dynamic_pointer_cast<CharacterInformationFriend>(hero);
    if (!lent) {
        lent = make<CharacterInformationFriend>();
        static_cast<CharacterInformation&>(*lent) = *hero;
    }
    lent->ITEMS = items;
    lent->RUNES = runes;
    co_return lent;
}

// Updates the lent hero, whose level or items may have changed. If the friend now lends another hero or none, shows a
// message and returns false.
Task<bool> EnterStageScript::RefreshLentHero(Shared<Entry> entry) {
    const FailureNotice failure;
    const int chosen = entry->friendInfo->leaderInfo ? entry->friendInfo->leaderInfo->vnum : 0;
    entry->lentHero = co_await askForLentHero(entry->world, entry->friendInfo->pzguid);
    const int now = entry->lentHero ? entry->lentHero->vnum : 0;
    if (now != 0 && now == chosen) co_return true;
    log::error("Friend leader changed : {0} -> {1}", chosen, now);
    co_await failure.Tell(now != 0 ? "Text_FriendLeaderChanged" : "Text_FriendLeaderGone");
    co_return false;
}

Task<> EnterStageScript::Surrender(WORLD_TYPE world, int act, bool isLoaded) {
    const BattleServer& server = *kindOf(world).server;
    if (!UserDataManager::Instance || !server.surrender) co_return;
    auto* report = BattleReportTableScript::Instance();
    co_await outcomeOf(server.surrender(
        {.world = world, .act = act, .statistics = report ? report->ToJson() : "", .isLoaded = isLoaded}));
}

// Whether the player has to pay: only if his own heroes fight.
static bool costsSomething(const Entry& entry) {
    const UserDataManager* player = UserDataManager::Instance.get();
    return player && player->userinfo && entry.characterDict == player->charInfo;
}

static Task<> useGuests(Shared<Entry> entry) {
    std::vector<int> ids;
    for (auto& guest : entry->scenarioHeroes)
        if (guest) ids.push_back(static_cast<int>(guest->id));
    if (ids.empty()) co_return;
    co_await user().world().UseScenarioHero(entry->world, entry->act, entry->stage, entry->difficult, ids);
}

// ---- When the battle can't begin ----

// Ends the entry and tells the screen that has started it. A repeated battle must not begin again by itself.
void EnterStageScript::Cancel() {
    bEnteringLevel = false;
    setBattleRepeated(false);
    onCancelled();
    Object* screen = eventObject ? eventObject.get() : findObject(PartyScreen::panel);
    if (screen) // called directly, since the screen is hidden and would get no message
        for (Component& component : screen->components()) {
            bool known = false;
            component.call("OnCancelEnterStage", {}, known);
        }
    if (!object().parent()) object().destroy();
}

// Ends the battle from which the player starts the new one. Also closes the old battle's pause menu, because the
// loading screen can't appear while the game is paused.
static void leaveLastBattle() {
    Battle* last = Battle::Current();
    if (!last) return;
    last->Abandon();
    if (Object* screen = UtilFunctions::GetUIRoot()) screen->send("ClosePauseMenu");
}

// Returns to the lobby, where a screen tells the player why the server has refused the battle.
static void leaveRefused(const Entry& entry, const std::string& error) {
    leaveLastBattle();
    LobbyMenu::SetWorldMapForDungeon(entry.world);
    if (entry.world == WORLD_TYPE::GUILDRAID) {
        RefusedEntry::bGuildRaidEnterError = true;
        RefusedEntry::GuildRaidEnterError_msg = error;
    } else if (entry.world == WORLD_TYPE::WORLDBOSS) {
        RefusedEntry::bWorldBossEnterError = true;
        RefusedEntry::bWorldBossEnterError_msg = error;
    }
    PageDoorScript::LeaveForLobby(entry.world, entry.act, entry.stage, entry.difficult);
}

// ---- The record of the battle ----

// Returns the record of the new battle. For the same stage, the last battle's record is used again. For another stage,
// `known` gets the templates of the last battle, which needn't be loaded again.
static EnterBattleInfo& recordFor(const Entry& entry, EnterStageScript::Templates& known) {
    EnterBattleInfo* info = UtilFunctions::GetBattleInfo();
    const bool isSame = info && info->world == entry.world && info->Act == entry.act && info->Stage == entry.stage &&
                        info->difficult == entry.difficult;
    if (info && !isSame) {
        known = info->LoadedPrefabs;
        info->object().destroy();
    }
    if (!isSame) info = &World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    info->world = entry.world;
    info->difficult = entry.difficult;
    info->Act = entry.act;
    info->Stage = entry.stage;
    return *info;
}

// Stores the leader buffs and portraits of the second and third party, which fight the world boss after the first one.
static void addPartyBuffs(const Entry& entry, EnterBattleInfo& info) {
    const auto& heroes = user().charInfo;
    for (int number = 1; number < std::min(3, static_cast<int>(entry.WorldBossParties.size())); number++) {
        const Shared<Party>& party = entry.WorldBossParties[static_cast<size_t>(number)];
        if (!party || !heroes || party->leader < 0 || party->leader > 7) continue;
        const auto leader = heroes->valueOr(party->Get(party->leader), nullptr);
        CHeroSkillLevelData row;
        const bool hasBuff =
            leader && GameDataTable::Instance().GetSkillLevelData(row, leader->vnum, CHeroSkillLevelData::Leader, 1);
        if (hasBuff) info.ApplyLeaderBuff(row, number);
        for (int slot = 0; slot < 8; slot++) {
            const auto hero = heroes->valueOr(party->Get(slot), nullptr);
            if (!hero) continue;
            if (hasBuff) info.ApplyPassiveBuff(*hero->proto(), number);
            info.nextPartyFace[{number, slot}] = hero->FACE();
        }
    }
}

static Task<> addServerData(Shared<Entry> entry, Ref<EnterBattleInfo> info) {
    const Ref<UserDataManager> player = UserDataManager::Instance;
    if (kindOf(entry->world).continuesRaid) {
        auto raid = co_await player->guild().GetGuildRaidInfo(player->userinfo->guildId);
        if (!raid) throw Error("The server does not tell how the raid stands");
        info->raidInfo = raid;
        // The guild may have won the raid once more since the raid screen has set this number.
        Battle::RaidRageCount = raid->current_number;
    }
    if (entry->world != WORLD_TYPE::WORLDBOSS) co_return;
    auto [isKnown, scores] = co_await player->arena().GetWorldBossScore(entry->act);
    if (isKnown && scores) info->WorldBossScoreTable = *scores;
    else log::warning("Can't Get WorldBossScoreTable");
    info->WorldBossParties = entry->WorldBossParties;
    info->nextPartyFace.clear();
    addPartyBuffs(*entry, *info);
}

static std::string sceneOf(const Entry& entry) {
    const BattleKind& kind = kindOf(entry.world);
    if (kind.scene) return kind.scene;
    const WORLD_TYPE table = kind.stages();
    const auto scene = GameDataTable::Instance().GetSceneName(table, entry.act, entry.stage, entry.difficult);
    if (!scene || scene->empty())
        throw MissingKeyError(format("The stage {0} {1}-{2} has no scene", enumText(table), entry.act, entry.stage));
    return *scene;
}

// Returns the scene of the zone where the battle begins. Only raids have a scene for each zone: a guild's raid goes on
// in the zone that the guild has reached, and a practice begins in the zone that the player has chosen.
static std::string sceneOfZone(const Entry& entry, const EnterBattleInfo& info) {
    if (!isRaid(entry.world)) return sceneOf(entry);
    const bool isGuilds = kindOf(entry.world).continuesRaid && info.raidInfo;
    const int zone = isGuilds ? info.raidInfo->current_zone + 1 : Battle::Zone;
    const auto waves = GameDataTable::Instance().GetWaveData(kindOf(entry.world).stages(), entry.act, entry.stage, zone,
                                                             entry.difficult);
    return waves.empty() || waves.front()->SceneName.empty() ? sceneOf(entry) : waves.front()->SceneName;
}

// ---- The party ----

// Throws if a hero, a monster or the scene is missing. Called before the player pays for the battle.
static void checkParts(const Entry& entry) {
    const auto heroes = EnterStageScript::PartyTemplates(*entry.enterParty, entry.scenarioHeroes, *entry.characterDict);
    if (heroes.empty() && !entry.lentHero) throw Error("Nobody is in the party");
    if (entry.arenaParty && entry.arenaInfo) EnterStageScript::PartyTemplates(*entry.arenaParty, {}, *entry.arenaInfo);
    EnterStageScript::MobTemplates(kindOf(entry.world).stages(), entry.act, entry.stage, entry.difficult);
    sceneOf(entry);
}

static Task<> loadTemplates(Shared<Entry> entry, Ref<EnterBattleInfo> info, EnterStageScript::Templates known) {
    float& progress = PageDoorScript::NewProgressValue;
    co_await EnterStageScript::LoadCharacterPrefabs(info, entry->enterParty, entry->scenarioHeroes,
                                                    *entry->characterDict, entry->world != WORLD_TYPE::DUNGEON, known);
    progress += 0.1f;
    co_await EnterStageScript::LoadMobPrefabs(info);
    progress += 0.1f;
    if (entry->arenaParty && entry->arenaInfo) {
        co_await EnterStageScript::LoadCharacterPrefabs(info, entry->arenaParty, {}, *entry->arenaInfo, true, {});
        const auto heroes = EnterStageScript::BuildCharacterPartyArray(*entry->arenaParty, *entry->arenaInfo);
        info->arenaTier = entry->arenaTier;
        info->arenaOpponentLeaderSlot = entry->arenaParty->leader;
        info->arenaOpponentHeroes = {heroes.begin(), heroes.end()};
        info->arenaOpponentName = entry->arenaTargetName;
        info->arenaOpponentPZGUID = entry->arenaTargetPZGUID;
        progress += 0.1f;
    }
    if (!entry->friendInfo) co_return;
    entry->friendInfo->leaderInfo = entry->lentHero;
    co_await EnterStageScript::LoadFriendPrefabs(info, entry->friendInfo);
    progress += 0.1f;
}

static Task<EnterStageScript::Heroes> chooseHeroes(Shared<Entry> entry) {
    EnterStageScript::Heroes heroes;
    const auto ids = entry->enterParty->GetPartySlotArr();
    for (size_t slot = 0; slot < heroes.size(); slot++) {
        if (entry->friendInfo && static_cast<int>(slot) == entry->friendSlot) {
            // Seconds after which the message closes by itself, since the player may be away while battles are
            // repeated.
            constexpr float patience = 10;
            if (isRaid(entry->world) || co_await user().social().UseFriendLeader(entry->friendInfo->pzguid))
                heroes[slot] = entry->lentHero;
            else // the friend no longer lends him: the party fights without him
                co_await MessageBox::Show({.text = "Text_FriendLeaderGone", .waitSeconds = patience, .onlyOk = true});
            continue;
        }
        heroes[slot] = entry->characterDict->valueOr(ids[slot], nullptr);
        if (!heroes[slot]) heroes[slot] = entry->scenarioHeroes[slot];
    }
    co_return heroes;
}

// Returns the slot of the party's leader, or of the first hero if the leader was borrowed and could not come.
static int leaderOf(const Party& party, const EnterStageScript::Heroes& heroes) {
    const auto leader = static_cast<size_t>(party.leader);
    if (leader < heroes.size() && heroes[leader]) return party.leader;
    const auto first = std::ranges::find_if(heroes, [](auto& hero) { return hero != nullptr; });
    if (first == heroes.end()) throw Error("Nobody is left in the party");
    return static_cast<int>(first - heroes.begin());
}

// In raids and battles of WORLD_TYPE::ADVENT, the fifth hero is borrowed and counts as a leader, too: his leader skill
// works.
static void markFifthLeader(const Entry& entry, const EnterBattleInfo& info) {
    if (entry.world != WORLD_TYPE::ADVENT && !isRaid(entry.world)) return;
    if (info.heroes.size() < 5 || !info.heroes[4]) return;
    if (auto* unit = info.heroes[4]->component<PlayerController>()) unit->Leader = true;
    else log::error("[StartEntering] Not found PlayerController in GuildMember's character");
}

// ---- After loading ----

static void tellGuilds(const Entry& entry) {
    const UserInfo& self = *user().userinfo;
    GuildChat::send(self.guildId, localized("Text_GuildChat_GuildWarAttack", self.username, entry.arenaTargetName));
    GuildChat::send(self.guildWarOpponent,
                    localized("Text_GuildChat_GuildWarDefence", self.username, entry.arenaTargetName));
}

// ---- The whole entry ----

static void removeUnits(const Ref<EnterBattleInfo>& info) {
    if (!info) return;
    for (auto& hero : std::exchange(info->heroes, {}))
        if (hero) hero->destroy();
    info->object().destroy();
}

Task<> EnterStageScript::StartEntering(Entry given) {
    bEnteringLevel = true;
    const auto entry = make<Entry>(std::move(given));
    entry->scenarioHeroes.resize(8);
    if (co_await outcomeOf(Enter(entry)) != Outcome::Failed) co_return;

    // Something could not be loaded (the log says what), so the loading screen is removed and the battle is given up.
    if (Object* door = findObject("Loading_PageDoor")) door->destroy();
    if (!entry->isChecked) {
        co_await MessageBox::Tell("Text_Battle_Missing");
        co_return Cancel();
    }
    removeUnits(UtilFunctions::GetBattleInfo());
    // Clears the results of the last battle: Surrender() would send them.
    if (auto* report = BattleReportTableScript::Instance()) report->BattleReportClear();
    if (entry->isPaid) co_await Surrender(entry->world, entry->act, false);
    co_await MessageBox::Tell("Text_Battle_CannotLoad");
    bEnteringLevel = false;
    setBattleRepeated(false);
    LobbyMenu::SetWorldMapForDungeon(entry->world);
    leaveLastBattle();
    PageDoorScript::LeaveForLobby(entry->world, entry->act, entry->stage, entry->difficult);
    object().destroy();
}

static Task<bool> canPay(Shared<BattleEntry> entry) { // if the player can't pay, shows him why
    std::string error;
    MessageBox::PopupType ignored{};
    if (UtilFunctions::CheckDungeonCost(entry->world, entry->act, entry->stage, entry->difficult, error, ignored))
        co_return true;
    co_await MessageBox::Tell(error);
    co_return false;
}

static Task<> showLoadingScreen(Shared<BattleEntry> entry) {
    if (PageDoorScript::Held()) co_return; // the last picture of a story scene covers the screen already
    const Ref<PageDoorScript> door = PageDoorScript::Close();
    if (!door) co_return;
    UtilFunctions::KeepInSession(door->object());
    door->Initialize(entry->world, entry->act, entry->stage, entry->difficult);
    while (door && !door->IsClosed()) co_await nextFrame();
}

Task<> EnterStageScript::Enter(Shared<Entry> entry) {
    Stopwatch watch("EnterStageScript");
    if (!entry->enterParty || !entry->characterDict) throw Error("[EnterStageScript] enterParty is null!");
    const BattleServer& server = *kindOf(entry->world).server;
    if (entry->friendInfo && !co_await RefreshLentHero(entry)) co_return Cancel();
    checkParts(*entry);
    entry->isChecked = true;
    if (costsSomething(*entry)) {
        if (!co_await canPay(entry)) co_return Cancel();
        const EntryAnswer answer = server.enter ? co_await server.enter(entry) : EntryAnswer{true};
        if (!answer.isAccepted) {
            if (entry->world != WORLD_TYPE::GUILDRAID && entry->world != WORLD_TYPE::WORLDBOSS) co_return Cancel();
            co_return leaveRefused(*entry, answer.error);
        }
        entry->isPaid = server.enter != nullptr;
    }
    co_await useGuests(entry);
    rememberStage(entry->world, entry->act, entry->stage, entry->difficult);
    watch.lap("server");

    Templates known;
    const Ref<EnterBattleInfo> info = recordFor(*entry, known);
    info->bScenarioGame = !costsSomething(*entry);
    if (entry->world != WORLD_TYPE::GUILDPRACTICE) Battle::Zone = 1;
    co_await addServerData(entry, info);
    const std::string scene = sceneOfZone(*entry, *info);

    UtilFunctions::KeepInSession(info->object());
    object().setParent(nullptr);
    UtilFunctions::KeepInSession(object());
    leaveLastBattle();
    co_await showLoadingScreen(entry);
    watch.lap("door");
    bTransLevelWasLoaded = false;
    co_await AssetBundleManager::Instance().UnloadUnusedAssets(true);
    co_await loadTemplates(entry, info, std::move(known));
    watch.lap("templates");

    const Heroes heroes = co_await chooseHeroes(entry);
    CleanupLobbyParty();
    info->heroes = BuildHeroes(info->LoadedPrefabs, heroes, leaderOf(*entry->enterParty, heroes));
    markFifthLeader(*entry, *info);
    co_await AssetBundleManager::Instance().UnloadUnusedAssets(true);
    watch.lap("heroes");

    const auto load = co_await AssetBundleManager::Instance().LoadScene(scene);
    watch.lap("scene");
    co_await warmUpAll(); // otherwise the game would freeze in the first frames of the battle
    watch.lap("graphics card");
    // The last battle's statistics are cleared only now, since its result screen reads them.
    if (auto* report = BattleReportTableScript::Instance()) report->BattleReportClear();
    load->allow();
    log::info("[EnterStageScript.StartEntering] Loaded scene : {0}", scene);
    co_await load->done();
    watch.lap("first frame");

    const EntryAnswer answer = server.check ? co_await server.check(entry) : EntryAnswer{true};
    if (!answer.isAccepted) {
        leaveRefused(*entry, answer.error);
    } else if (entry->world == WORLD_TYPE::GUILDARENA) tellGuilds(*entry);
    bEnteringLevel = false;
    object().destroy();
}

} // namespace game
