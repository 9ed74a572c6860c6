// The start of a zone, its units, and the change to the next zone.
#include "client/battle/Battle.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Units.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle/stage/BattleTestPanel.h"
#include "client/battle/stage/CharacterPlace.h"
#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/WaveConditionChecker.h"
#include "client/data/Waves.h"
#include "client/model/BattleKind.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/SoundManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/RewardInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UILoadManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/core/Scene.h"
#include "engine/sound/SoundClip.h"

namespace game {

// ---- The current battle ----

Battle* Battle::FindCurrent() {
    if (Object* found = findObject(battle_key)) current = found->component<Battle>();
    return current.get();
}

WORLD_TYPE Battle::World() {
    const EnterBattleInfo* info = BATTLE_INFO();
    return info ? info->world : WORLD_TYPE::DUNGEON;
}

bool Battle::ArenaMode() { return kindOf(World()).isAgainstPlayers; }

bool Battle::IsDecided() { return Current() && (Current()->bSetEndRealTime || Current()->lastBlowAt > 0); }

bool Battle::GoldenCatMode() {
    const UserDataManager* player = UserDataManager::Instance.get();
    return player && player->battleRewards && std::ranges::any_of(*player->battleRewards, [](auto& reward) {
               return reward && reward->reward == REWARD_TYPE::GOLDEN_TICKET;
           });
}

// ---- Its units ----

static bool contains(const std::vector<Ref<Object>>& units, const Object* unit) {
    return std::ranges::any_of(units, [&](auto& known) { return known.get() == unit; });
}

void Battle::AddPlayer(Object* unit) {
    if (!unit) return log::warning("[Battle] AddPlayer (null)");
    auto& side = unit->tag() == names::Player ? players_objects : monsters_objects;
    if (contains(side, unit)) return;
    side.emplace_back(unit);
    const PlayerController* hero = unitOf(unit);
    if (&side == &players_objects && hero && !hero->Friend && hero->characterInfo && !hero->characterInfo->scenarioHero)
        used_hero_ids.push_back(hero->characterInfo->Id);
}
void Battle::RemovePlayer(Object* unit) {
    if (!unit) return;
    std::erase_if(unit->tag() == names::Player ? players_objects : monsters_objects,
                  [&](auto& known) { return known.get() == unit; });
}

int Battle::GetDeathCount(const std::vector<Ref<Object>>& units) {
    return static_cast<int>(std::ranges::count_if(units, [](auto& object) {
        const PlayerController* unit = unitOf(object.get());
        return !unit || unit->IsDead();
    }));
}
bool Battle::CheckAllState(const std::vector<Ref<Object>>& units) {
    return std::ranges::all_of(units, [](auto& object) {
        const PlayerController* unit = unitOf(object.get());
        return !unit || unit->IsDead() || unit->LastStateName == "Victory";
    });
}

// ---- The start of a zone ----

void Battle::onCreated() {
    if (ArenaMode()) StartSkillTime /= 2;
}

// Sets the light for the time of day in wave_table, to match the story scenes before and after the battle.
static void showHour(const EnterBattleInfo& info, int zone) {
    const auto waves = GameDataTable::Instance().GetWaveData(info.world, info.Act, info.Stage, zone, info.difficult);
    if (waves.empty() || waves.front()->Hour.empty()) return;
    Object* hours = findObject("Hours");
    Object* light = hours ? hours->find(waves.front()->Hour) : nullptr;
    if (light) light->show();
    else log::error("The scene {0} has no hour {1}", currentScene(), waves.front()->Hour);
}

void Battle::onStarted() {
    log::info("Battle start");
    PreInitialize();
    if (isStoryPlaying()) return;
    if (const EnterBattleInfo* info = BATTLE_INFO()) showHour(*info, Zone);
    if (SelectionRing) {
        selectionRing = clone(*SelectionRing);
        selectionRing->hide();
    }
    Object* screen = UtilFunctions::GetUIRoot();
    for (auto& hero : players_objects) {
        PlayerController* unit = unitOf(hero.get());
        if (unit && unit->IsDead()) hero->hide();
        else if (unit && screen) screen->send("OnNewCharacter", unit);
    }
    if (testCenter) object().need<BattleTestPanel>();
    FindBoss();
    if (WinPrefab) WinPrefab->hide();
    if (!HasBegun()) // not "Zone == 1", since a guild raid can begin in any zone
        if (auto* sound = findAny<SoundManager>(); sound && BGM) sound->PlayBGM(BGM, BGMVolume);
    if (const EnterBattleInfo* info = BATTLE_INFO(); info && Zone == 1 && GoldenCatMode()) {
        const int zones = GameDataTable::Instance().GetZoneCount(info->world, info->Act, info->Stage, info->difficult);
        GoldenCatZone = gameRandom().range(1, zones + 1);
    }
    if (TestGame) return;
    if (World() == WORLD_TYPE::WORLDBOSS) start(Run(UpdateWorldBoss()));
    else if (ArenaMode()) start(Run(ArenaChecker()));
    else start(Run(Wave()));
}

// Runs the fight. If it fails, for example because a scene is missing, the player gets a message and returns to the
// lobby, instead of staying before a dark screen.
Task<> Battle::Run(Task<> fight) {
    if (std::ranges::none_of(players_objects, [](auto& hero) { return unitOf(hero.get()); })) {
        log::error("The battle has no heroes");
        StopClock();
        co_await nextFrame(); // the battle's screen still has to start, which takes this frame
        PlayEndMusic(false);
        ShowResult(LOSE);
        bLevelEnded = true;
        co_return;
    }
    if (co_await outcomeOf(std::move(fight)) == Outcome::Failed) co_await BreakOff("Text_Battle_CannotLoad");
}

// Ends a battle that can't go on. Also tells the server, which would otherwise wait for its end.
Task<> Battle::BreakOff(std::string why) {
    bGameStart = false;
    UnpauseGame();
    // While the heroes are still entering, the server may refuse the battle. Then EnterStageScript returns to the
    // lobby, and there is nothing to end.
    co_await until([] { return std::ranges::none_of(findAll<EnterStageScript>(), &EnterStageScript::ENTERING_LEVEL); });
    if (bLevelEnded) co_return;
    if (const EnterBattleInfo* info = BATTLE_INFO(); info && !info->bScenarioGame)
        co_await EnterStageScript::Surrender(info->world, info->Act, false);
    co_await MessageBox::Tell(why);
    ReturnToLobby();
}

void Battle::PreInitialize() {
    for (Object& hero : objectsWithTag(names::Player)) AddPlayer(&hero);
    if (isStoryPlaying()) return;
    if (Object* story = findObject("ScenarioPlayer")) {
        story->hide();
        story->destroy();
    }
    if (!BATTLE_INFO()) return;
    if (World() == WORLD_TYPE::WORLDBOSS) SetWorldBossPartySlot();
    BuildBattleInfo();
    for (auto& hero : std::vector(players_objects))
        if (PlayerController* unit = hero && hero->isActive() ? unitOf(hero.get()) : nullptr)
            unit->OnBattleInitialize();
}

void Battle::BuildBattleInfo() {
    const EnterBattleInfo& info = *BATTLE_INFO();
    if (kindOf(info.world).continuesRaid && info.raidInfo) Zone = info.raidInfo->current_zone + 1;
    BuildEnemyTransforms();
    const bool isDeep = (info.world == WORLD_TYPE::PROP && Zone == 2) ||
                        (info.world == WORLD_TYPE::DUNGEON && info.Act == 11 && info.Stage == 8 && Zone == 1);
    bSideView = !isDeep;
    if (TestGame) return;
    const GameDataTable& tables = GameDataTable::Instance();
    waveInfos = tables.GetWaveData(info.TableWorld(), info.Act, info.Stage, Zone, info.difficult);
    for (auto& wave : waveInfos) {
        wave->mobs = tables.GetMonsterInfos(wave->waveNo);
        tables.LoadPrefabs(wave->mobs);
        for (auto& checker : wave->checkers) {
            checker->Clear();
            checker->PostInitialize(waveInfos);
        }
    }
    DropWavesThatNeverCome();
}

void Battle::FindBoss() {
    for (auto& monster : monsters_objects) {
        if (!monster) continue;
        const bool isTroll = monster->name().find("_Troll") != std::string::npos;
        const bool isKing = monster->name().find("_GoblinKing") != std::string::npos;
        if (isTroll || (isKing && !BossPC)) BossPC = unitOf(monster.get());
    }
}

static const bool answersPanels = UILoadManager::isIgnore.always([](const std::string& panel) {
    const Battle* battle = Battle::Current();
    return battle && std::ranges::find(battle->IgnoreUILoadList, panel) != battle->IgnoreUILoadList.end();
});

// ---- The next zone: its Battle takes over from this one ----

void Battle::HandOver(Battle& next) const {
    next.bAutoCamera = bAutoCamera;
    next.playTime = PlayTime();
    next.clock = (clearedAt > 0 ? clearedAt : clock) + 10; // the walk to the next zone counts as 10 seconds
    if (dice) gameRandom() = *dice; // random numbers drawn between two zones don't change the next fight
    next.realClock = realClock;
    next.friendUsed = friendUsed;
    next.boxCount = boxCount;
    next.KillMobs = KillMobs;
    next.KillTheCat = KillTheCat;
    next.bSetStartRealTime = bSetStartRealTime;
    next.startRealTime = startRealTime;
    next.loadStartTime = loadStartTime;
    next.startRealTimeGap = startRealTimeGap;
}

void Battle::onSceneLoaded(const std::string& scene) {
    log::info("Battle: scene {0} has loaded", scene);
    if (isStoryPlaying()) return;
    UILoadManager::Instance().SetChangeScene();
    if (!bLevelTraveled) return;
    if (Object* other = findObject(battle_key, &object()))
        if (auto* next = other->component<Battle>()) HandOver(*next);
    object().hide();
    object().setName("battleObject_deleted");
    object().destroy();
    current = nullptr;
}

void Battle::Abandon() {
    if (IsPlaying()) stopTasks();
    bGameStart = false;
    SetLevelEnded();
}

void Battle::onDisabled() { log::info("Battle stops"); }

// Also destroys the units of a finished battle, which would outlive the scene.
void Battle::onDestroyed() {
    log::info("Battle end");
    setTimeScale(1);
    setStepLength(0.02f);
    if (!bLevelEnded) return;
    for (auto* side : {&players_objects, &monsters_objects})
        for (auto& object : std::exchange(*side, {}))
            if (PlayerController* unit = unitOf(object.get())) {
                unit->SetDontDestroyOnLoad(false);
                object->destroy();
            }
    WinBGM = LoseBGM = BGM = RestBGM = nullptr;
}

// ---- Orders ----

void Battle::SetActiveLeaderSkill(bool inDefenseMode) {
    if (std::exchange(bDefenseMode, inDefenseMode) != inDefenseMode) ActiveLeaderSkillTime = gameTime();
}

void Battle::SetTargetMonster(Object* object) {
    bBossTarget = false;
    if (selectionRing) selectionRing->setParent(nullptr);
    PlayerController* unit = unitOf(object);
    if (unit && !unit->IsDead()) {
        BossPC = unit;
        bBossTarget = true;
        if (selectionRing) {
            selectionRing->transform().setPosition(unit->transform().position());
            selectionRing->transform().setLocalScale(Vector3::one() * (1.5f * unit->move_radius()));
            selectionRing->setParent(unit->object());
        }
    }
    if (selectionRing) selectionRing->show(bBossTarget);
}
Object* Battle::GetTargetMonster() const {
    return bBossTarget && BossPC && !BossPC->IsDead() ? &BossPC->object() : nullptr;
}

void Battle::SetBattleFloorCondition(BATTLE_FLOOR_CONDITION condition, Ref<Object> effect) {
    eFloorCondition = condition;
    floorConditionFX = std::move(effect);
    if (condition == BATTLE_FLOOR_CONDITION::NONE) return;
    for (auto* side : {&players_objects, &monsters_objects})
        for (auto& object : *side)
            if (PlayerController* unit = unitOf(object.get())) unit->SetFloorCondition(condition);
}

RECORD(Battle::GlobalStatModifier) { FIELDS(startT, Rate); }
REGISTER(Battle, Component) {
    FIELDS(TestGame, AllowSpeedMode, AllowAuto, bNoDamage, TestAttackTerm, StartSkillTime, GroundSize, WinPrefab,
           SelectionRing, TreasureBox, GoldencatTreasureBox, PortalEffect, partyPrefab, FootstepSound, WinBGM, LoseBGM,
           BGM, RestBGM, WinBGMVolume, LoseBGMVolume, BGMVolume, goReviveFx, leaderSkillEffect);
    FIELDS(GlobalAttackRates, GlobalHealRates, IgnoreUILoadList, bTestInfinite, AILogEnable);
    OPERATIONS(GameStart, SetLevelEnded, OnDead, PauseGame, UnpauseGame, InvokeTreasureBox, InvokeGoldencatTreasureBox,
               ToggleTestCamera);
}

} // namespace game
