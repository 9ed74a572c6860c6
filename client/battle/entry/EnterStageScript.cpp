#include "client/battle/entry/EnterStageScript.h"

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/entry/LobbyRoad.h"
#include "client/data/GameDataTable.h"
#include "client/model/LobbyMenu.h"
#include "client/model/StageEntry.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Steps.h"
#include "engine/core/World.h"

namespace game {

void EnterStageScript::Begin(const char* refusal, Entry entry) {
    if (bEnteringLevel) return log::warning("{0}", refusal);
    start(StartEntering(std::move(entry)));
}

void EnterStageScript::Initialize(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty,
                                  Shared<Party> enterParty, ById<CharacterInformation> charInfos,
                                  Shared<FriendInformation> friendInfo, bool bFriendLeader, int friendSlot,
                                  Guests scenarioHeroes, bool bBattlePost, bool bOnlyBattle) {
    Initialize({.world = world,
                .act = act,
                .stage = stage,
                .difficult = difficulty,
                .enterParty = enterParty,
                .characterDict = charInfos,
                .friendInfo = friendInfo,
                .friendSlot = friendSlot,
                .scenarioHeroes = scenarioHeroes},
               bBattlePost, bOnlyBattle);
}

void EnterStageScript::Initialize(BattleEntry entry, bool bBattlePost, bool bOnlyBattle) {
    if (bEnteringLevel) return log::warning("Already enter stage");
    world = entry.world;
    act = entry.act;
    stage = entry.stage;
    difficult = entry.difficult;
    eventObject = nullptr;
    const SCENE_TYPE scene = bBattlePost ? SCENE_TYPE::POST : SCENE_TYPE::PRE;
    const bool isStory = !bOnlyBattle && entry.WorldBossParties.empty();
    if (isStory && hasScenario(world, difficult, act, stage, scene))
        return DoScenario(world, act, stage, difficult, scene, make<BattleEntry>(std::move(entry)));
    start(StartEntering(std::move(entry)));
}

void EnterStageScript::InitializeArena(ARENA_TIER tier, Shared<Party> enterParty, ById<CharacterInformation> charInfos,
                                       Shared<Party> opponentParty, ById<CharacterInformation> opponentInfo,
                                       bool bRevenge, int64_t battleID, int64_t targetPZGUID, std::string targetName) {
    Begin("Already enter arena", {.world = WORLD_TYPE::ARENA_OFFENSE,
                                  .act = 1,
                                  .stage = static_cast<int>(tier),
                                  .enterParty = enterParty,
                                  .characterDict = charInfos,
                                  .bArenaRevenge = bRevenge,
                                  .arenaTier = tier,
                                  .arenaBattleID = battleID,
                                  .arenaTargetPZGUID = targetPZGUID,
                                  .arenaParty = opponentParty,
                                  .arenaInfo = opponentInfo,
                                  .arenaTargetName = targetName});
}

void EnterStageScript::InitializeArenaTwo(Shared<Party> enterParty, ById<CharacterInformation> charInfos,
                                          Shared<Party> opponentParty, ById<CharacterInformation> opponentInfo,
                                          std::string targetName) {
    Begin("Already enter arenaTwo", {.world = WORLD_TYPE::ARENATWO,
                                     .act = 1,
                                     .stage = 1,
                                     .enterParty = enterParty,
                                     .characterDict = charInfos,
                                     .arenaParty = opponentParty,
                                     .arenaInfo = opponentInfo,
                                     .arenaTargetName = targetName});
}

void EnterStageScript::InitializeFriendBattle(Shared<Party> enterParty, ById<CharacterInformation> charInfos,
                                              Shared<Party> opponentParty, ById<CharacterInformation> opponentInfo,
                                              std::string targetName) {
    Begin("Already enter arena", {.world = WORLD_TYPE::FRIEND_BATTLE,
                                  .act = 1,
                                  .stage = 1,
                                  .enterParty = enterParty,
                                  .characterDict = charInfos,
                                  .arenaParty = opponentParty,
                                  .arenaInfo = opponentInfo,
                                  .arenaTargetName = targetName});
}

void EnterStageScript::InitializeGuildArena(Shared<Party> enterParty, ById<CharacterInformation> charInfos,
                                            int64_t targetPZGUID, int defencePartyIndex, std::string targetName,
                                            Shared<Party> targetParty, ById<CharacterInformation> targetCharInfos) {
    Begin("Already enter arena", {.world = WORLD_TYPE::GUILDARENA,
                                  .act = 1,
                                  .stage = 1,
                                  .enterParty = enterParty,
                                  .characterDict = charInfos,
                                  .arenaBattleID = defencePartyIndex,
                                  .arenaTargetPZGUID = targetPZGUID,
                                  .arenaParty = targetParty,
                                  .arenaInfo = targetCharInfos,
                                  .arenaTargetName = targetName});
}

void EnterStageScript::InitializeWorldBoss(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty,
                                           std::vector<Shared<Party>> enterParties,
                                           ById<CharacterInformation> charInfos) {
    if (enterParties.empty() || !enterParties.front()) return log::warning("Already enter stage");
    Initialize({.world = world,
                .act = act,
                .stage = stage,
                .difficult = difficulty,
                .enterParty = enterParties.front(),
                .characterDict = charInfos,
                .WorldBossParties = enterParties});
}

bool EnterStageScript::hasScenario(WORLD_TYPE world, DUNGEON_DIFFICULTY difficulty, int act, int stage,
                                   SCENE_TYPE scene) {
    return GameDataTable::Instance().HasScenario(world, difficulty, act, stage, scene);
}

void EnterStageScript::DoScenario(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty,
                                  SCENE_TYPE sceneType, Shared<CScenarioPartyInfo> partyInfo) {
    Object* player = findObject("ScenarioPlayer");
    if (!player && !scenarioPrefab) return log::error("ScenarioPrefab is null!");
    const bool setsOut = !player && partyInfo && partyInfo->enterParty;
    // Between two scenes of a story, the last frame stays on the screen until the next scene is ready.
    if (!LobbyRoad::isOpen() && !setsOut && hasScenario(world, difficulty, act, stage, sceneType))
        PageDoorScript::Hold();
    CleanupLobbyParty();
    if (!player) {
        player = UtilFunctions::MakeClone(scenarioPrefab.get());
        player->setName("ScenarioPlayer");
    }
    playScenario(*player, world, difficulty, act, stage, sceneType, partyInfo);
}

void EnterStageScript::ToWorld(bool goTown) {
    if (goTown) LobbyMenu::current = ECurrentMenu::Town;
    PageDoorScript::LeaveForLobby(world, act, stage, difficult);
}

void EnterStageScript::CleanupLobbyParty() {
    if (!UtilFunctions::GetUIRoot() || removeLobbyHeroes()) return;
    if (Battle* last = Battle::Current()) last->Abandon();
    for (Object& hero : objectsWithTag(names::Player)) {
        PlayerController* unit = unitOf(&hero);
        if (!unit) {
            log::info("[CleanupLobbyParty] Invalid oldPlayer");
            continue;
        }
        unit->SetDontDestroyOnLoad(false);
        hero.setName("Deleted");
        hero.setTag("Untagged");
        hero.hide();
        hero.destroy();
    }
    // The next heroes are created before the old scene is gone. So the last battle's monsters and shots are removed
    // now: they could hit these heroes.
    for (Object* object : rootObjects())
        if (livesInSteps(*object)) {
            object->hide();
            object->destroy();
        }
}

// ---- The start of the game, which begins the opening story or opens the lobby ----

static EnterStageScript* loaderOn(const Object* panel) {
    return panel ? panel->component<EnterStageScript>() : nullptr;
}

static const bool playsOpening = StageEntry::DoScenario.always(
    [](Object* panel, WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty, SCENE_TYPE scene) {
        EnterStageScript* loader = loaderOn(panel);
        if (!loader || !EnterStageScript::hasScenario(world, difficulty, act, stage, scene)) return false;
        loader->DoScenario(world, act, stage, difficulty, scene, nullptr);
        return true;
    });
static const bool leadsToLobby = StageEntry::ToWorld.always([](Object* panel, bool goTown) {
    EnterStageScript* loader = loaderOn(panel);
    if (loader) loader->ToWorld(goTown);
    return loader != nullptr;
});

EnterStageScript* UtilFunctions::CloneEnterStage(Object& loader) {
    if (!loader.component<EnterStageScript>()) return nullptr;
    Object& copy = clone(loader);
    copy.show();
    return copy.component<EnterStageScript>();
}

} // namespace game
