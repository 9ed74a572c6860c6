#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "client/Hook.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle/PlayerController.h"
#include "engine/base/Random.h"
#include "engine/core/Task.h"

namespace engine {
class SceneLoad;
class SoundClip;
} // namespace engine

namespace game {

struct SMonsterInfo;
struct SWaveInfo;

// Runs the fight of one zone: it knows the units of both sides, the time and the waves. Each zone has its own scene,
// with a Battle on the object "battleObject". The heroes and the EnterBattleInfo stay when the scene changes;
// HandOver() passes the clocks, counters and random numbers on to the next zone's Battle.
class Battle : public Component {
public:
    // Returns null outside a battle. The Battle is cached, since units call this function in every physics step.
    static Battle* Current() {
        Battle* known = current.get();
        return known ? known : FindCurrent();
    }
    static EnterBattleInfo* BATTLE_INFO() { return UtilFunctions::GetBattleInfo(); }
    static WORLD_TYPE World(); // kind of the current battle; DUNGEON without an EnterBattleInfo
    static bool ArenaMode();
    static bool GoldenCatMode();

    static constexpr const char* battle_key = "battleObject";
    static inline int Zone = 1; // current zone of the stage, from 1
    static inline int GoldenCatZone = 0;
    static inline bool bShowDPS = false;
    static inline int RaidRageCount = 0;
    static inline int64_t mobCreateID = -1;

    // ---- Units ----

    std::vector<Ref<Object>> players_objects, monsters_objects;
    std::vector<int64_t> used_hero_ids;
    Ref<Object> lastHitPlayer;
    std::vector<int> KillMobs; // CharacterStatInfo::No of the killed monsters, in the order of their deaths
    int keyMobLength = 0, keyMobCount = 0;
    bool bKeyMobAllDeath = false, bAllKeyMob = false;
    bool KillTheCat = false;
    int boxCount = 0;

    const std::vector<Ref<Object>>& Players() const { return players_objects; }
    const std::vector<Ref<Object>>& Monsters() const { return monsters_objects; }
    void AddPlayer(Object* unit);
    void RemovePlayer(Object* unit);
    void OnDead(Object* unit);
    static int GetDeathCount(const std::vector<Ref<Object>>& units);
    static bool CheckAllState(const std::vector<Ref<Object>>& units); // all are dead or in their victory pose
    void JoinFight(PlayerController& hero); // adds a hero to a running fight
    static Task<> LoadHeroTemplates(Shared<CharacterInformation> hero); // skips templates that are already loaded
    Task<std::vector<Ref<Object>>> BuildWave(Shared<SWaveInfo> wave); // returns the new units
    Object* InstantiateMob(SMonsterInfo& monster, float direction, bool isModified);
    void SetTargetMonster(Object* unit);
    Object* GetTargetMonster() const;

    // ---- Progress ----

    bool bGameStart = false, bLevelEnded = false;

    bool IsPlaying() const { return TestGame || bGameStart; }
    bool HasBegun() const { return bSetStartRealTime; } // the fight has begun, in this zone or an earlier one
    static bool IsDecided(); // the whole battle is won or lost: no zone follows
    bool LEVEL_ENDED() const { return bLevelEnded; }
    bool IsLevelTraveled() const { return bLevelTraveled; }
    void GameStart() { bGameStart = true; }
    void SetLevelEnded() { bLevelEnded = true; }
    void Abandon(); // stops the fight without a result, since the player leaves
    void ReturnToLobby(); // returns to the lobby without a result screen
    // Ends a world boss battle early, so that the damage done counts. Returns false if there is none to end.
    bool EndEarly();
    static inline Hook<bool()> isStoryPlaying; // whether a story scene is playing: then no fight begins

    // ---- Waves, victory and defeat ----

    enum Result { LOSE, WIN, DRAW }; // argument of the message "ShowResult"
    std::vector<Shared<SWaveInfo>> waveInfos;
    std::set<Shared<SWaveInfo>> firedWaveInfo;
    bool bFirstWave = false;

    bool HasNextWave() const;
    static bool HasNextStage();
    int MaxWave() const { return waveInfos.empty() ? 1 : static_cast<int>(waveInfos.size()); }
    // Returns how many waves have been triggered so far, including those whose delay hasn't ended.
    int WavesCome() const { return static_cast<int>(firedWaveInfo.size()); }
    const std::vector<Shared<SWaveInfo>>& GetWaveInfo() const { return waveInfos; }
    bool IsFirstWave() const { return bFirstWave; }
    Task<bool> ContinueGame();
    Task<> NextStage(bool bFillHPSP);
    void PlayRestMusic() const; // starts the quiet music of the result screen

    // These hooks are called when all heroes are dead. `mayContinue` returns whether the player has other heroes who
    // could continue the battle. `chooseNewParty` lets him choose a party of them; if he declines, the battle is lost.
    struct NewParty {
        bool isChosen = false; // the player has decided. If `party` is null, he has declined
        Shared<Party> party;
    };
    static inline Hook<bool()> mayContinue;
    static inline Hook<Shared<NewParty>(Battle& battle)> chooseNewParty;

    // ---- Time and speed ----

    struct GlobalStatModifier {
        float startT = 0; // PlayTime() from which the rate holds
        float Rate = 1;
    };
    static constexpr float GameSpeed = 1.5f; // time scale of the fast mode, b2xMode()
    double clock = 0, clearedAt = 0; // `clock` is battleTime(), `clearedAt` its value at the end of this zone's fight
    double lastBlowAt = 0; // battle time of the death that has won the stage; 0: not won yet
    double startRealTime = 0; // realClock at the start of the battle
    double loadStartTime = 0; // realClock when the last zone was won
    double startRealTimeGap = 0; // seconds spent between zones, which don't count as play time
    bool bPause = false;
    bool bSetEndRealTime = false;

    float PlayTime() const;
    void SetPlayTime(float seconds) { playTime = seconds; }
    bool IsTimeUp() const; // whether the battle is lost because its time limit has passed
    static float GetRemainTime(); // seconds left; without a time limit, seconds played
    static bool b2xMode();
    static bool CAN_AUTO_B2XMODE();
    static bool ForceAutoMode();
    static bool IsAutoMode();
    bool IsSlomo() const;
    void SetSlomo(float scale, float times, bool useParticleEffect = false);
    void SetDragSlomo(bool enable) { bDragSlomo = enable; }
    void PauseGame();
    void UnpauseGame();
    int CurrentGlobalAttackMode() const { return globalAttackModifierIdx + 1; }
    bool GlobalAttackUpMode() const;
    bool GlobalHealDownMode() const;
    float GlobalAttackRate();
    float GlobalHealRate();
    float GlobalAttackRemainTime() const;
    float GlobalAttackModiRemainTime() const;
    static std::string SettingKey(std::string_view suffix); // for example "DUNGEON_SpeedMode"
    static inline Hook<bool()> isHallOfArena;

    // ---- The ground and the camera ----

    bool bSideView = true;
    bool bAutoCamera = false;
    bool bFootstepPlaying = false;
    Ref<Object> floorConditionFX;
    BATTLE_FLOOR_CONDITION eFloorCondition{};
    OrderedMap<int, Ref<Object>> placemap, arena_placemap, player_placemap;

    bool IsAutoCamMode() const { return bAutoCamera; }
    void SetBattleFloorCondition(BATTLE_FLOOR_CONDITION condition, Ref<Object> effect);
    void ToggleTestCamera();
    static inline Hook<Object*()> testedUnit; // the unit that developers have chosen in the test panel

    // ---- Leader skills and treasure boxes ----

    bool bDefenseMode = false;

    void SetActiveLeaderSkill(bool inDefenseMode);
    bool IsDefenseMode() const { return bDefenseMode; }
    double LeaderSkillTime() const { return ActiveLeaderSkillTime; } // game time when bDefenseMode last changed
    void ShowLeaderSkill();
    void InvokeTreasureBox();
    void InvokeGoldencatTreasureBox();

    // ---- Arena, guild raid and world boss ----

    bool ArenaResultByDeals = false;
    int ArenaOwnerDeals = 0, ArenaEnemyDeals = 0; // damage done by the player's heroes, and by the opponent's heroes

    Shared<CharacterStatInfo> RaidBoss;
    int start_raid_boss_hp = 0;
    Shared<CharacterStatInfo> RaidElite[4];
    int start_raid_hp[4] = {};

    struct sWorldBossPartySlot {
        int group = 0, index = 0;
    };
    struct sPlayerResultInfo {
        Shared<CharacterStatInfo> statInfo;
        double recovery_rate = 0;
        bool bFriend = false;
    };
    OrderedMap<int64_t, sWorldBossPartySlot> WorldBossPartySlot;
    int64_t accumulationDamage = 0;
    std::vector<Ref<PlayerController>> dieHeroCheckTime;
    std::vector<sPlayerResultInfo> playerInfo_worldbossMode;
    std::set<int64_t> remindHero; // ids of heroes for whom AddResultLine() is still to be called
    void SetDeadHero_WorldBossMode(int64_t hero, const std::string& templatePath);
    void AddResultLine(PlayerController& hero);

    // ---- What the scene sets ----

    bool TestGame = false; // only the units act: there are no waves, no end and no next zone
    bool AllowSpeedMode = true, AllowAuto = true;
    bool testCenter = false;
    bool bNoDamage = false;
    float TestAttackTerm = 0;
    float StartSkillTime = 5; // seconds for which the heroes' skills have already charged when the battle begins
    float GroundSize = 5; // metres: radius of the round ground
    Ref<Object> WinPrefab, SelectionRing, TreasureBox, GoldencatTreasureBox, PortalEffect, partyPrefab;
    Ref<Object> leaderSkillEffect, goReviveFx;
    Ref<SoundClip> FootstepSound, WinBGM, LoseBGM, BGM;
    Ref<SoundClip> RestBGM; // plays when WinBGM or LoseBGM has ended
    float WinBGMVolume = 1, LoseBGMVolume = 1, BGMVolume = 1;
    std::vector<GlobalStatModifier> GlobalAttackRates, GlobalHealRates;
    std::vector<std::string> IgnoreUILoadList; // panels that the battle shows and hides without the UILoadManager
    bool bTestInfinite = false;
    bool AILogEnable = false;

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;
    void onPhysicsStep() override;
    void onSceneLoaded(const std::string& scene) override;
    void onDisabled() override;
    void onDestroyed() override;

private: // Each heading names the source file that defines the functions below it.
    // ---- The battle and its units (Battle.cpp) ----

    static inline constinit Ref<Battle> current;
    Ref<PlayerController> BossPC;
    bool bBossTarget = false;
    Ref<Object> selectionRing;
    bool bLevelTraveled = false, bNextLevel = false;
    bool friendUsed = false;
    double ActiveLeaderSkillTime = 0;

    static Battle* FindCurrent();
    Task<> Run(Task<> fight);
    Task<> BreakOff(std::string why); // shows the reason to the player, then returns to the lobby
    void PreInitialize();
    void BuildBattleInfo();
    void FindBoss();
    void HandOver(Battle& next) const;

    // ---- Waves, victory and defeat (BattleWaves.cpp) ----

    OrderedMap<Shared<SWaveInfo>, float> firedDelayWave; // waves that are about to come, with the seconds until then
    bool bHasAppearanceGoldenCat = false;
    std::set<int64_t> AlreadyKilledMobs;
    Ref<Object> goldenTicketMob;

    Task<> Wave(); // runs the zone from its first monsters to its result
    Task<bool> BeginZone(); // returns false if there is nobody to fight
    void DropWavesThatNeverCome();
    void CountKeyMonsters();
    Task<> Opening();
    Task<bool> Fight(); // returns true if the zone is won
    Task<bool> CheckAndContinue();
    Task<bool> FightsOn(); // called when all heroes are dead; returns true if the fight goes on
    Task<> ReleaseWaves();
    bool CanFire(const SWaveInfo& wave) const;
    bool HasLivingMonster() const;
    void Win(PlayerController& fallen, bool isFilmed = true);
    Task<> WinProcess();
    static bool IsHeldUp(const std::vector<Ref<Object>>& by, bool (*isBusy)(const PlayerController&), float& waited);
    static bool WalksBack(const PlayerController& unit);
    Task<> EndLost();
    Task<> EndWon();
    Task<> Celebrate();
    Task<> Leave();
    void PlayEndMusic(bool isWon);
    Task<> PlayRestMusicAfter(Ref<SoundClip> music);
    void ShowResult(int result) const;
    void StopClock();

    // ---- The last monsters of a wave (BattleRunaways.cpp) ----

    std::vector<PlayerController*> RunawaysAfter(const PlayerController& fallen) const; // monsters that now run away
    void LetStragglersRun(PlayerController& fallen);

    // ---- Spawning (BattleSpawning.cpp) ----

    void BuildEnemyTransforms();
    Task<bool> LoadMobPrefabs(); // returns false if the monsters can't be loaded
    Object* AppearanceGoldenCat();
    bool GetEnemyPositionLook(float clock, int place, Vector3& position, Quaternion& look) const;

    // ---- Time and speed (BattleTime.cpp) ----

    std::optional<Random> dice; // copy of gameRandom() at the end of the fight; the next zone continues with it
    double realClock = 0; // seconds of real time, including pauses
    float slomo = 1, slomoTime = 0;
    bool bDragSlomo = false;
    float saveTimeScale = 1;
    float playTime = 0;
    bool bSetStartRealTime = false;
    Running<std::shared_ptr<SceneLoad>> nextScene; // scene of the next zone; loads while the heroes leave this one
    float endRealTimePlayTime = 0;
    int globalAttackModifierIdx = -1, globalHealModifierIdx = -1;

    // ---- Parties against each other (BattleArena.cpp) ----

    Task<> ArenaChecker(); // runs in place of Wave()
    void BuildOpponents();
    std::optional<Result> ArenaOutcome();
    Result EndArenaByTime();

    // ---- Guild raid (BattleRaid.cpp) ----

    bool Reconfirm_GuildRaid() const; // the boss or one of his guards is still alive
    Task<> Draw_GuildRaid(); // called if the heroes have lost, but the boss and his guards are dead
    Task<bool> ReportRaidZone(); // returns false if the server refuses: then the player returns to the lobby
    void ShowNextRaidZone();

    // ---- World boss: several parties, one after the other (BattleWorldBoss.cpp) ----

    std::vector<sWorldBossPartySlot> nextPartyHero;
    bool isGivenUp = false;
    int heroesOnTheWay = 0; // heroes of the next party whose templates are still loading

    Task<> UpdateWorldBoss(); // runs in place of Wave()
    Task<> FightWorldBoss();
    void SetWorldBossPartySlot();
    static int64_t GetWorldBossParty(int group, int slot); // id of the hero; 0: empty slot; -1: no such slot
    Task<Ref<Object>> SetNextPartyHero(int group, int slot);
    Task<> CallNextHero(sWorldBossPartySlot next);
    void RemoveFallenHeroes();

    // ---- Leader skills and treasure boxes (BattleShows.cpp) ----

    static void ShowLeaderSkillImpl(const std::vector<Ref<Object>>& units, const Ref<Object>& effect);
    static void ShowLeaderSkillParty(PlayerController& unit, const Ref<Object>& effect,
                                     const EnterBattleInfo::PartyBuffInfo& buff);
    void DropBox(const Ref<Object>& box, const Ref<Object>& from);
};

} // namespace game
