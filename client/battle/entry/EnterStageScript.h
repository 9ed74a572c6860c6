#pragma once

#include <array>
#include <string>
#include <vector>

#include "client/Hook.h"
#include "client/data/Enumerations.h"
#include "client/model/BattleEntry.h"
#include "client/records/Callback.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;
class CharacterInformationFriend;
class CharacterInformationScenario;
class EnterBattleInfo;
class Party;
class PlayerController;
struct FriendInformation;

// Starts a battle with a party: asks the server, shows the loading screen, loads all templates, creates the heroes'
// units and opens the scene. Each battle needs a new copy of the template, which destroys itself afterwards:
//
//     EnterStageScript* loader = UtilFunctions::CloneEnterStage(*prefab);
//     loader->Initialize(world, act, stage, difficulty, party, user().charInfo);
//     loader->SetEventReciever(&object());   // gets "OnCancelEnterStage" if the battle does not begin
class EnterStageScript : public Component {
public:
    using Heroes = std::array<Shared<CharacterInformation>, 8>; // by party slot; null: the slot is empty
    using HeroInfos = OrderedMap<int64_t, Shared<CharacterInformation>>; // by the hero's id
    using Templates = OrderedMap<std::string, Ref<Object>>; // by template name
    using Guests = std::vector<Shared<CharacterInformationScenario>>; // heroes that a story stage lends, by party slot

    using CScenarioPartyInfo = BattleEntry; // the code of story scenes uses this name

    // Set by templates.
    Ref<Object> scenarioPrefab; // template of a ScenarioPlayer, which plays the scenes of the story

    // ---- Starting a battle (EnterStageScript.cpp). While one is being started, further calls only log a warning. ----

    // Plays the stage's story first, unless bOnlyBattle is set. Pass UserDataManager::charInfo itself, not a copy:
    // otherwise, the battle costs nothing and the server isn't asked whether the player may enter.
    void Initialize(BattleEntry entry, bool bBattlePost = false, bool bOnlyBattle = false);
    void Initialize(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty, Shared<Party> enterParty,
                    ById<CharacterInformation> charInfos, Shared<FriendInformation> friendInfo = {},
                    bool bFriendLeader = false, int friendSlot = 0, Guests scenarioHeroes = {},
                    bool bBattlePost = false, bool bOnlyBattle = false);
    void InitializeArena(ARENA_TIER tier, Shared<Party> enterParty, ById<CharacterInformation> charInfos,
                         Shared<Party> opponentParty, ById<CharacterInformation> opponentInfo, bool bRevenge,
                         int64_t battleID, int64_t targetPZGUID, std::string targetName);
    void InitializeArenaTwo(Shared<Party> enterParty, ById<CharacterInformation> charInfos, Shared<Party> opponentParty,
                            ById<CharacterInformation> opponentInfo, std::string targetName);
    void InitializeFriendBattle(Shared<Party> enterParty, ById<CharacterInformation> charInfos,
                                Shared<Party> opponentParty, ById<CharacterInformation> opponentInfo,
                                std::string targetName);
    void InitializeGuildArena(Shared<Party> enterParty, ById<CharacterInformation> charInfos, int64_t targetPZGUID,
                              int defencePartyIndex, std::string targetName, Shared<Party> targetParty,
                              ById<CharacterInformation> targetCharInfos);
    void InitializeWorldBoss(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty,
                             std::vector<Shared<Party>> enterParties, ById<CharacterInformation> charInfos);

    void SetEventReciever(Object* receiver) { eventObject = receiver; }
    bool ENTERING_LEVEL() const { return bEnteringLevel; }
    void ToWorld(bool goTown);
    static void CleanupLobbyParty(); // removes the heroes of the lobby or, if it isn't open, of the last battle

    void onSceneLoaded(const std::string& scene) override { bTransLevelWasLoaded = true; }

    WORLD_TYPE world{};
    int act = 0;
    int stage = 0;
    DUNGEON_DIFFICULTY difficult{};
    bool bEnteringLevel = false;
    bool bTransLevelWasLoaded = false;
    Ref<Object> eventObject;

    // ---- The story before and after a stage ----

    void DoScenario(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty, SCENE_TYPE sceneType,
                    Shared<CScenarioPartyInfo> partyInfo);
    static bool hasScenario(WORLD_TYPE, DUNGEON_DIFFICULTY, int act, int stage, SCENE_TYPE);
    // Plays a scene of a stage's story, and then begins the battle. ScenarioPlayer implements it.
    static inline Hook<void(Object& player, WORLD_TYPE, DUNGEON_DIFFICULTY, int act, int stage, SCENE_TYPE,
                            Shared<CScenarioPartyInfo>)>
        playScenario;

    static inline Hook<bool()> removeLobbyHeroes; // implemented by the lobby; false: the lobby isn't open

    // ---- The entry itself (EnterStageEntry.cpp) ----

    using Entry = BattleEntry;
    Task<> StartEntering(Entry entry);
    static inline Hook<void()> onCancelled; // called when no battle begins and the player stays where he is
    // Tells the server that the battle is over, since the player has given up or the battle could not be loaded.
    static Task<> Surrender(WORLD_TYPE world, int act, bool isLoaded = true);

    // ---- Templates (EnterStageTemplates.cpp). Loaded ones are not loaded again; a missing one throws. ----

    // Return the names of the templates that the battle needs. They throw if the data of a hero or monster is missing.
    static std::vector<std::string> PartyTemplates(const Party& party, const Guests& guests,
                                                   const HeroInfos& heroInfos);
    static std::vector<std::string> MobTemplates(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty);

    static Task<> LoadCharacterPrefabs(Ref<EnterBattleInfo> enterInfo, Shared<Party> party, Guests scenarioHeroes,
                                       HeroInfos heroInfos, bool bNoCache, Templates cachePrefabs);
    static Task<> LoadMobPrefabs(Ref<EnterBattleInfo> enterInfo);
    static Task<> LoadFriendPrefabs(Ref<EnterBattleInfo> enterInfo, Shared<FriendInformation> friendInfo);

    // ---- Units (EnterStageHeroes.cpp) ----

    static Heroes BuildCharacterPartyArray(const Party& party, const HeroInfos& infos);
    static std::vector<Ref<Object>> BuildHeroes(const Templates& templates, const Heroes& heroes, int leaderIDX);
    static Object* BuildHero(const Templates& templates, const Shared<CharacterInformation>& info, bool bLeader,
                             int place_Index, int party_Index);
    static Object* InstantiateHero(const Templates& templates, const CharacterInformation& info);
    static void ApplyStat(PlayerController& unit, CharacterInformation& info, int place_Index, int party_Index = 0);
    static void ApplySkills(const CharacterInformation& info, Object& unit);
    static void ApplyCostume(const Object& model, Object& costume); // copies the model's skills to the costume
    // Returns the names of the templates for the hero's model and costume.
    static std::vector<std::string> TemplatesOf(const CharacterInformation& info);

private:
    void Begin(const char* refusal, Entry entry);
    Task<> Enter(Shared<Entry> entry);
    Task<bool> RefreshLentHero(Shared<Entry> entry);
    void Cancel();
};

namespace UtilFunctions {
EnterStageScript* CloneEnterStage(Object& loader); // a copy for one battle; null: the object has no EnterStageScript
}

} // namespace game
