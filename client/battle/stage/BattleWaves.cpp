// One zone of a battle against waves of monsters: who comes when, who has won, and what follows.
#include <algorithm>
#include <set>
#include <utility>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Minion.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle/minds/Regrouping.h"
#include "client/battle/signs/BattleCamera.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/stage/Reserves.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/Leaderless.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/UtilRandom.h"
#include "client/data/WaveConditionChecker.h"
#include "client/data/Waves.h"
#include "client/model/BattleKind.h"
#include "client/model/HeroNames.h"
#include "client/model/PartyRules.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/WorldRequests.h"
#include "client/presentation/SoundManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/draw/Camera.h"
#include "engine/sound/SoundClip.h"
#include "engine/widgets/Localization.h"

namespace game {

using Units = std::vector<Ref<Object>>;

static void tellScreen(Name message) {
    if (Object* screen = UtilFunctions::GetUIRoot()) screen->send(message);
}
static void tellCamera(Name message) {
    if (Camera* camera = Camera::main()) camera->object().send(message);
}

// ---- What is left to come ----

static bool canCome(const SWaveInfo& wave, const std::set<int>& rounds) {
    auto canHold = [&](auto& checker) { return checker->CanHold(rounds); };
    if (wave.checkerGroupType == SWaveInfo::ECheckerGroupType::ECheckGroupType_Or)
        return std::ranges::any_of(wave.checkers, canHold);
    return !wave.checkers.empty() && std::ranges::all_of(wave.checkers, canHold);
}

// Removes waves that can never come, for example because they have no condition. Otherwise, the zone would not end.
void Battle::DropWavesThatNeverCome() {
    std::set<int> rounds;
    size_t before = 0;
    do {
        before = rounds.size();
        for (auto& wave : waveInfos)
            if (wave == waveInfos.front() || canCome(*wave, rounds)) rounds.insert(wave->waveRound);
    } while (rounds.size() > before);
    std::erase_if(waveInfos, [&](auto& wave) {
        if (rounds.contains(wave->waveRound)) return false;
        log::warning("Wave {0} of zone {1} can never come", wave->waveRound, wave->Zone);
        return true;
    });
}

bool Battle::HasNextWave() const {
    if (TestGame) return false;
    if (bTestInfinite) return true;
    return !bKeyMobAllDeath &&
           std::ranges::any_of(waveInfos, [&](auto& wave) { return !firedWaveInfo.contains(wave); });
}

static std::vector<Shared<SWaveInfo>> wavesOf(const EnterBattleInfo& info, int zone) {
    return GameDataTable::Instance().GetWaveData(info.world, info.Act, info.Stage, zone, info.difficult);
}
bool Battle::HasNextStage() {
    const Battle* battle = Current();
    const EnterBattleInfo* info = BATTLE_INFO();
    return info && !(battle && battle->TestGame) && !wavesOf(*info, Zone + 1).empty();
}

bool Battle::HasLivingMonster() const {
    return std::ranges::any_of(monsters_objects,
                               [](auto& monster) { return isAlive(monster) && !isLeftAlone(*unitOf(monster.get())); });
}

// Whether the last key monster is dead and all others are running away: nothing can take this victory away.
static bool areLeaderless(const Battle& battle) {
    return battle.bKeyMobAllDeath && std::ranges::all_of(battle.Monsters(), [](auto& monster) {
               return !isAlive(monster) || isLeftAlone(*unitOf(monster.get())) ||
                      monster->template component<Leaderless>();
           });
}

// ---- The start ----

void Battle::CountKeyMonsters() {
    keyMobLength = keyMobCount = 0;
    bKeyMobAllDeath = false;
    int all = 0;
    for (auto& wave : waveInfos)
        for (auto& monster : wave->mobs) {
            if (!monster || monster->isAsleep) continue;
            all++;
            keyMobLength += monster->bKeyMob;
        }
    const EnterBattleInfo* info = BATTLE_INFO();
    const GameDataTable& tables = GameDataTable::Instance();
    // Without key monsters in the tables, all monsters of the last zone are key monsters. This doesn't apply to guild
    // practice, since its world has no zones in the tables.
    bAllKeyMob =
        keyMobLength == 0 && info && tables.GetZoneCount(info->world, info->Act, info->Stage, info->difficult) == Zone;
    if (bAllKeyMob) keyMobLength = all;
}

// Waits until the camera has finished its opening and started the fight. Without a camera or a living monster to show,
// the fight begins when all heroes have reached their places.
Task<> Battle::Opening() {
    auto stands = [](const Ref<Object>& hero) { return !isAlive(hero) || unitOf(hero.get())->IsReady(); };
    while (!bGameStart) {
        co_await physicsStep();
        const bool hasOpening = BattleCamera::Main() && HasLivingMonster();
        if (!hasOpening && std::ranges::all_of(players_objects, stands)) GameStart();
    }
    if (std::exchange(bSetStartRealTime, true)) startRealTimeGap += realClock - loadStartTime;
    else startRealTime = realClock;
}

void Battle::StopClock() {
    bGameStart = false;
    endRealTimePlayTime = PlayTime();
    bSetEndRealTime = true;
}

Task<bool> Battle::BeginZone() {
    const bool isThere = co_await LoadMobPrefabs() && (!waveInfos.empty() || TestGame);
    if (!isThere) { // the zone isn't in the tables, or its monsters can't be loaded
        co_await BreakOff("TEXT_DUNGEON_NOTENTER");
        co_return false;
    }
    if (Zone == 1) mobCreateID = -1;
    if (waveInfos.empty()) co_return false;
    CountKeyMonsters();
    firedWaveInfo.insert(waveInfos.front());
    co_await BuildWave(waveInfos.front());
    co_return true;
}

// Ends bombs on the heroes, and statuses that hold them, such as frost: the player can't help them any more, and they
// have to walk to the next zone.
static void freeHeroes(const Units& heroes) {
    eachAlive(heroes, [](PlayerController& hero) {
        for (const StatusKind& kind : StatusKind::All())
            if (kind.type == EffectType::Bomb ||
                (kind.stopsSkills && kind.sign != StatusKind::Good && hero.Has(kind.type)))
                hero.Status.ClearStatus(kind.type);
        hero.Status.StatusProcess(0);
    });
}

Task<> Battle::Wave() {
    if (!co_await BeginZone()) co_return;
    Tutorial::SendTutorialMessage("EVENT_BATTLE_START");
    co_await Opening();
    co_await physicsStep();

    const bool isWon = co_await Fight();
    clearedAt = clock;
    dice = gameRandom();
    if (isWon && HasNextStage()) bGameStart = false;
    else StopClock();
    if (isWon) {
        freeHeroes(players_objects);
        for (Object& ground : objectsWithTag("Ground")) ground.send("OnClearZone", Zone);
    }
    constexpr float usualWait = 1, leastWait = 0.5f, closeUp = 2; // seconds; closeUp counts from the last blow
    const auto sinceBlow = static_cast<float>(clock - lastBlowAt);
    co_await battleSeconds(lastBlowAt > 0 ? std::max(leastWait, closeUp - sinceBlow) : usualWait);
    if (isWon) co_await EndWon();
    else co_await EndLost();
}

// ---- The fight, step by step ----

Task<bool> Battle::Fight() {
    for (;; co_await physicsStep()) {
        if (GoldenCatMode() && GoldenCatZone == Zone && PlayTime() > 3 && !std::exchange(bHasAppearanceGoldenCat, true))
            if (AppearanceGoldenCat()) tellScreen("OnAppearanceCat");
        if (!HasLivingMonster() && !HasNextWave() && firedDelayWave.empty() && !TestGame) co_return true;
        if (lastBlowAt > 0) freeHeroes(players_objects);
        const bool isOpen = !areLeaderless(*this);
        if (isOpen && !anyAlive(players_objects) && !co_await FightsOn()) co_return false;
        if (isOpen && IsTimeUp()) {
            eachAlive(monsters_objects, [](PlayerController& monster) { monster.SetBackToEnd(); });
            co_return false;
        }
        const float warnsAt = kindOf(World()).warnsAt;
        if (warnsAt > 0 && PlayTime() >= warnsAt) tellScreen("SetGoldencatTimeWarn");
        co_await ReleaseWaves();
    }
}

bool Battle::IsTimeUp() const {
    const BattleKind& kind = kindOf(World());
    return kind.isLostAtLimit && PlayTime() >= kind.timeLimit;
}

bool Battle::CanFire(const SWaveInfo& wave) const {
    auto holds = [](auto& checker) { return checker->Check(); };
    if (wave.checkerGroupType == SWaveInfo::ECheckerGroupType::ECheckGroupType_Or)
        return std::ranges::any_of(wave.checkers, holds);
    // Not all_of: Check() has to be called for each, since the first call starts the clock of a WaveTimeChecker.
    return std::ranges::count_if(wave.checkers, holds) == std::ssize(wave.checkers);
}

Task<> Battle::ReleaseWaves() {
    if (!HasNextWave() && firedDelayWave.empty()) co_return;
    for (size_t i = 0; i < waveInfos.size(); i++) {
        if (bKeyMobAllDeath) {
            firedDelayWave.clear();
            co_return;
        }
        const Shared<SWaveInfo> wave = waveInfos[i];
        if (float* delay = firedDelayWave.find(wave)) {
            *delay -= stepLength();
            if (*delay > 0 || isAnybodyHeldUp()) continue;
            firedDelayWave.remove(wave);
            co_await BuildWave(wave);
        } else if (!firedWaveInfo.contains(wave) && CanFire(*wave)) {
            firedWaveInfo.insert(wave);
            firedDelayWave.set(wave, wave->waveDelayTime);
            regroup(*this, *wave);
        }
    }
}

// ---- Deaths ----

void Battle::OnDead(Object* object) {
    PlayerController* unit = object && object->tag() == names::Monster ? unitOf(object) : nullptr;
    if (!unit) return;
    const CharacterStatInfo& stats = *unit->characterInfo;
    if (!AlreadyKilledMobs.insert(stats.Id).second) {
        if (!object->component<AI_Minion>())
            log::warning("[OnDead]Already killed mob id : {0}, vnum : {1}", stats.Id, stats.No);
        return;
    }
    KillMobs.push_back(stats.No);
    if (unit->Goldencat) { // the golden cat belongs to no wave: its death wins nothing, and no monster runs away
        KillTheCat = true;
        goldenTicketMob = object;
        if (GoldencatTreasureBox) callLater("InvokeGoldencatTreasureBox", 1);
        return;
    }
    if (!unit->KeyMob || ++keyMobCount < keyMobLength || bKeyMobAllDeath) return LetStragglersRun(*unit);
    Win(*unit); // before letRun, which needs to know whether the whole battle is won
    std::vector<PlayerController*> others;
    eachUnit(names::Monster, [&](PlayerController& other) {
        if (&other != unit && !other.IsDead() && !isLeftAlone(other)) others.push_back(&other);
    });
    constexpr float first = 1, between = 0.3f; // seconds until the first monster disappears, and between two monsters
    letRun(others, *unit, IsDecided(), first, between, bAllKeyMob ? "" : localized("Text_Battle_Leaderless"));
}

// Called when the death of this monster wins the zone.
void Battle::Win(PlayerController& fallen, bool isFilmed) {
    bKeyMobAllDeath = true;
    if (!HasNextStage()) lastBlowAt = clock;
    lastHitPlayer = fallen.object();
    if (isFilmed) fallen.object().broadcast("OnLastHit");
    if (TreasureBox) callLater("InvokeTreasureBox", 1);
}

// ---- When all heroes are dead ----

double Reserves::StrengthLeft(const Battle& battle) {
    std::vector<FoeGroup> groups(1);
    for (auto& object : battle.Monsters()) {
        const PlayerController* unit = unitOf(object.get());
        if (!unit || unit->IsDead() || isLeftAlone(*unit)) continue;
        groups[0].push_back(*unit->characterInfo);
        groups[0].back().HPMaximum = unit->HP();
    }
    for (auto& wave : battle.waveInfos)
        if (!battle.firedWaveInfo.contains(wave)) groups.push_back(foesOf(*wave));
    if (const EnterBattleInfo* info = Battle::BATTLE_INFO())
        for (auto& wave : GameDataTable::Instance().GetStageData(info->world, info->Act, info->Stage, info->difficult))
            if (wave->Zone > Battle::Zone) groups.push_back(foesOf(*wave));
    return strengthOf(groups);
}

Task<bool> Battle::FightsOn() {
    constexpr float hope = 0.8f; // seconds in which a hero may be revived
    for (const float latest = battleTime() + hope; battleTime() < latest;) {
        co_await physicsStep();
        if (anyAlive(players_objects)) co_return true;
    }
    if (kindOf(World()).isRaid() || !mayContinue() || isBattleRepeated()) co_return false;
    PauseGame();
    const Guard goesOn([this] { UnpauseGame(); });
    co_return co_await CheckAndContinue();
}

Task<bool> Battle::CheckAndContinue() {
    const EnterBattleInfo* info = BATTLE_INFO();
    const UserDataManager* player = UserDataManager::Instance.get();
    if (!info || !player || !player->userinfo) co_return false;
    const int price = GameDataTable::Instance().GetDungeonRetake(info->world, info->Act, info->Stage, info->difficult);
    std::string names;
    for (auto& hero : Reserves::who(*this)) names += (names.empty() ? "" : ", ") + shortNameOf(*hero);
    const std::string question = localized("Text_Battle_Continue", price, names);
    if (!co_await MessageBox::Confirm({.text = question, .bNoLocalization = true})) co_return false;
    player = UserDataManager::Instance.get();
    info = BATTLE_INFO();
    if (!player || !player->userinfo || !info) co_return false;
    if (player->userinfo->cash < price) {
        co_await MessageBox::Tell("Text_NotEnoughCash");
        co_return false;
    }
    if (!player->GetStageInfo(info->world, info->Act, info->Stage, info->difficult)) {
        MessageBox::Tell("TEXT_DUNGEON_NOTENTER");
        co_return false;
    }
    co_return co_await ContinueGame();
}

// Lets the player choose a new party. It only replaces the dead one when the server has taken the price.
Task<bool> Battle::ContinueGame() {
    const Shared<NewParty> answer = chooseNewParty(*this);
    if (!answer) co_return false;
    co_await until([=] { return answer->isChosen; });
    const Ref<UserDataManager> player = UserDataManager::Instance;
    if (!answer->party || !player || !player->charInfo) co_return false;
    if (!co_await player->world().DungeonRevive()) {
        co_await MessageBox::Tell("Text_NotBought");
        co_return false;
    }
    const Party& party = *answer->party;
    const auto heroes = EnterStageScript::BuildCharacterPartyArray(party, *player->charInfo);
    for (auto& hero : heroes)
        if (hero) co_await LoadHeroTemplates(hero);
    const EnterBattleInfo* info = BATTLE_INFO();
    if (!info) co_return false;
    for (auto& object : std::exchange(players_objects, {})) {
        if (PlayerController* unit = unitOf(object.get())) unit->SetDontDestroyOnLoad(false);
        if (object) object->destroy();
    }
    for (auto& object : EnterStageScript::BuildHeroes(info->LoadedPrefabs, heroes, party.leader)) {
        PlayerController* unit = unitOf(object.get());
        if (!unit) continue;
        JoinFight(*unit);
        unit->characterInfo->bRevive = true;
    }
    eachAlive(monsters_objects, [](PlayerController& monster) {
        HitInfo push;
        push.Type = HitInfo::DamageType::Crush;
        push.bForceDamageMotion = true;
        push.ForcePushPower = {10, 0, 0};
        monster.object().send("OnHit", push);
        monster.RemoveActiveBuff(true, 999);
    });
    tellScreen("InitCharacters");
    ShowLeaderSkill();
    co_return true;
}

// ---- The end ----

void Battle::PlayEndMusic(bool isWon) {
    auto* sound = findAny<SoundManager>();
    const Ref<SoundClip>& music = isWon ? WinBGM : LoseBGM;
    if (!sound || !music) return;
    sound->PlayBGM(music, isWon ? WinBGMVolume : LoseBGMVolume, false);
    start(PlayRestMusicAfter(music));
}
Task<> Battle::PlayRestMusicAfter(Ref<SoundClip> music) {
    const Ref<SoundManager> sound = findAny<SoundManager>();
    co_await until([=] { return !sound || sound->Music() == music.get(); });
    co_await until([=] { return !sound || sound->Music() != music.get(); });
    if (sound && !sound->Music()) PlayRestMusic();
}
void Battle::PlayRestMusic() const {
    constexpr float softly = 0.8f;
    if (auto* sound = findAny<SoundManager>(); sound && RestBGM) sound->PlayBGM(RestBGM, softly);
}

void Battle::ShowResult(int result) const {
    if (Object* screen = objectWithTag("UIRoot")) screen->send("ShowResult", result);
    else log::error("UIRoot tag objects are not found!!");
}

Task<> Battle::EndLost() {
    const bool isCleared = World() == WORLD_TYPE::GUILDRAID && !Reconfirm_GuildRaid();
    if (isCleared && !HasNextStage()) PlayEndMusic(true);
    else PlayEndMusic(false);
    if (isCleared) co_await Draw_GuildRaid();
    else ShowResult(LOSE);
    bLevelEnded = true;
    co_await nextFrame();
}

// Whether a living unit is still busy. After ten seconds it returns false in any case, so that a unit that never
// finishes can't keep the player from the result. `waited` counts these seconds.
bool Battle::IsHeldUp(const Units& by, bool (*isBusy)(const PlayerController&), float& waited) {
    constexpr float patience = 10; // seconds
    const auto busy =
        std::ranges::find_if(by, [=](auto& unit) { return isAlive(unit) && isBusy(*unitOf(unit.get())); });
    if (busy == by.end()) return false;
    waited += stepLength();
    if (waited <= patience) return true;
    const PlayerController& unit = *unitOf(busy->get());
    log::error("{0} holds up the end of the battle: {1}", unit.object().name(), unit.StateName().text());
    return false;
}

bool Battle::WalksBack(const PlayerController& unit) { return !unit.IsCompleteBackToEnd(); }

// The living heroes walk back to their places. While the screen is dark, heroes who are still on the way are moved
// there.
Task<> Battle::WinProcess() {
    PlayEndMusic(true);
    eachAlive(players_objects, [](PlayerController& hero) { hero.SetBackToEnd(); });
    const auto first = std::ranges::find_if(players_objects, isAlive);
    if (first == players_objects.end()) co_return;
    const Units leader{*first};
    const auto isElsewhere = [](const PlayerController& hero) { return hero.StateName() != "BackToEnd"; };
    for (float waited = 0; IsHeldUp(leader, isElsewhere, waited);) co_await physicsStep();
    Object* screen = UtilFunctions::GetUIRoot();
    if (screen) screen->send("PlayBlackBoard", true);
    constexpr float closing = 0.4f; // seconds until the screen is dark
    co_await seconds(closing);
    tellCamera("SetWinCamera");
    eachAlive(players_objects, [](PlayerController& hero) { hero.SetBackToEndLast(); });
    screen = UtilFunctions::GetUIRoot();
    if (screen) screen->send("PlayBlackBoard", false);
}

// The winners finish their skills and pose.
Task<> Battle::Celebrate() {
    const auto casts = [](const PlayerController& hero) { return hero.IsPlayingSkill(); };
    for (float waited = 0; IsHeldUp(players_objects, casts, waited);) co_await physicsStep();
    Units winners;
    const bool hasNext = HasNextStage();
    eachAlive(players_objects, [&](PlayerController& hero) {
        hero.object().send("OnVictory", hasNext);
        winners.emplace_back(hero.object());
    });
    if (const Ref<Object> speaker = UtilFunctions::GetRandValue(winners)) speaker->send("OnWinSound");
}

static void setOut(const Units& heroes) {
    eachAlive(heroes, [](PlayerController& hero) {
        if (hero.StateName() != "MoveNextStage") hero.object().send("OnNextStage", Receiver::Required);
    });
}

Task<> Battle::EndWon() {
    const bool isLast = !HasNextStage();
    if (isLast) {
        co_await WinProcess();
        for (float waited = 0; IsHeldUp(players_objects, WalksBack, waited);) co_await physicsStep();
        co_await Celebrate();
    } else tellCamera("SetWinCamera");

    if (!std::exchange(bNextLevel, true)) GroundSize *= 2;
    loadStartTime = realClock;
    if (World() == WORLD_TYPE::GUILDRAID) {
        // The heroes set out now. Otherwise, they would go on healing each other until the server answers.
        if (!isLast) setOut(players_objects);
        if (!co_await ReportRaidZone()) co_return;
    }
    if (!isLast) co_return co_await Leave();
    WinPrefab = nullptr;
    co_await seconds(1);
    ShowResult(WIN);
    bLevelEnded = true;
    co_await nextFrame();
}

// ---- On to the next zone ----

static std::string sceneOf(int zone) {
    const std::string here = currentScene();
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    const auto waves = info ? wavesOf(*info, zone) : std::vector<Shared<SWaveInfo>>();
    const bool leadsOn =
        !waves.empty() && !waves.front()->LevelName.empty() && !waves.front()->SceneName.ends_with(here);
    return leadsOn ? waves.front()->SceneName : here;
}

// Whether the scene is in the same folder as the scene of the zone. Otherwise it can't be loaded while the present
// scene is still shown, since LoadScene closes the bundle of that scene first.
static bool isInSameFolder(const std::string& scene, int zone) {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    const auto waves = info ? wavesOf(*info, zone) : std::vector<Shared<SWaveInfo>>();
    const size_t folder = scene.find('/');
    return folder == scene.npos ||
           (!waves.empty() && waves.front()->SceneName.starts_with(scene.substr(0, folder + 1)));
}

Task<> Battle::Leave() {
    co_await until([] { return !MessageBox::IsAsking(); }); // a question would disappear with the scene
    setOut(players_objects);
    co_await seconds(1);
    if (Object* screen = UtilFunctions::GetUIRoot()) screen->send("ShowZoneProgress", Zone - 1);
    co_await seconds(0.5);
    // Loading begins when the picture of ShowZoneProgress covers this scene, since new textures can hold up a frame.
    auto& content = AssetBundleManager::Instance();
    if (const std::string scene = sceneOf(Zone + 1); isInSameFolder(scene, Zone))
        nextScene = content.start(content.LoadScene(scene));
    Zone++;
    co_await NextStage(false);
}

Task<> Battle::NextStage(bool bFillHPSP) {
    for (auto& object : Units(players_objects)) {
        PlayerController* unit = unitOf(object.get());
        if (!unit) continue;
        object->show();
        if (bFillHPSP) unit->characterInfo->HP = unit->characterInfo->HPMaximum;
        object->send("SetDontDestroyOnLoad", true);
    }
    UtilFunctions::KeepInSession(object());
    bLevelTraveled = true;
    auto& content = AssetBundleManager::Instance();
    auto load = std::exchange(nextScene, {});
    if (!load.state.get()) load = content.start(content.LoadScene(sceneOf(Zone)));
    if (const auto scene = co_await load) scene->allow();
    co_await nextFrame();
}

} // namespace game
