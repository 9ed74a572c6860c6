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

// The director of a zone: it knows the units of both sides, the time and the waves, and runs the fight. Each zone scene
// has one on the object "battleObject". The heroes and the entry record go on to the next zone, whose director takes over
// the rest. One source for each heading.
class Battle : public Component {
public:
    struct GlobalStatModifier {
        float startT = 0; // battle time at which it begins
        float Rate = 1;
    };
    struct sWorldBossPartySlot {
        int group = 0, index = 0;
    };
    struct sPlayerResultInfo {
        Shared<CharacterStatInfo> statInfo;
        double recovery_rate = 0;
        bool bFriend = false;
    };
    static constexpr float GameSpeed = 1.5f; // of double speed
    static constexpr const char* battle_key = "battleObject";

    static inline int Zone = 1; // of the stage
    static inline int GoldenCatZone = 0;
    static inline bool bShowDPS = false;
    static inline int RaidRageCount = 0;
    static inline int64_t mobCreateID = -1;

    // ---- The director and its units (Battle.cpp) ----

    static Battle* Current() { // null outside a battle; units ask in every step
        Battle* known = current.get();
        return known ? known : FindCurrent();
    }
    static EnterBattleInfo* BATTLE_INFO() { return UtilFunctions::GetBattleInfo(); }
    static WORLD_TYPE World(); // of the entry record; DUNGEON without one

    // Set by the scene.
    bool TestGame = false; // nothing but the units runs
    bool AllowSpeedMode = true, AllowAuto = true;
    bool testCenter = false; // the test panel of developers is on its object
    bool bNoDamage = false;
    float TestAttackTerm = 0;
    float StartSkillTime = 5; // seconds on a hero's gauge at the start
    float GroundSize = 5; // radius of the ground
    Ref<Object> WinPrefab, SelectionRing, TreasureBox, GoldencatTreasureBox, PortalEffect, partyPrefab;
    Ref<SoundClip> FootstepSound, WinBGM, LoseBGM, BGM;
    Ref<SoundClip> RestBGM; // after the music of the end
    bool bFootstepPlaying = false;
    float WinBGMVolume = 1, LoseBGMVolume = 1, BGMVolume = 1;
    std::vector<GlobalStatModifier> GlobalAttackRates, GlobalHealRates;
    std::vector<std::string> IgnoreUILoadList; // panels that do not count as open screens
    bool bTestInfinite = false;
    bool AILogEnable = false;

    const std::vector<Ref<Object>>& Players() const { return players_objects; }
    const std::vector<Ref<Object>>& Monsters() const { return monsters_objects; }
    void AddPlayer(Object* unit);
    void RemovePlayer(Object* unit);
    static int GetDeathCount(const std::vector<Ref<Object>>& units);
    static bool CheckAllState(const std::vector<Ref<Object>>& units); // all dead or in their victory pose

    static bool ArenaMode();
    static bool GoldenCatMode();
    static bool IsDecided(); // the present battle is won or lost: no zone follows
    bool IsPlaying() const { return TestGame || bGameStart; }
    bool HasBegun() const { return bSetStartRealTime; } // in this zone or an earlier one
    void GameStart() { bGameStart = true; }
    void SetLevelEnded() { bLevelEnded = true; }
    void Abandon(); // the player leaves: nobody wins or loses it any more, and nothing is asked
    bool LEVEL_ENDED() const { return bLevelEnded; }
    bool IsLevelTraveled() const { return bLevelTraveled; }
    bool IsAutoCamMode() const { return bAutoCamera; }
    void SetActiveLeaderSkill(bool inDefenseMode);
    bool IsDefenseMode() const { return bDefenseMode; }
    double LeaderSkillTime() const { return ActiveLeaderSkillTime; } // game time of the last change of mode
    void SetTargetMonster(Object* unit);
    Object* GetTargetMonster() const;
    void SetBattleFloorCondition(BATTLE_FLOOR_CONDITION condition, Ref<Object> effect);

    void onCreated() override;
    void onStarted() override;
    void onSceneLoaded(const std::string& scene) override;
    void onDisabled() override;
    void onDestroyed() override;

    static inline Hook<bool()> isStoryPlaying; // the zone waits for it

    std::vector<Ref<Object>> players_objects, monsters_objects;
    std::vector<int64_t> used_hero_ids;
    bool bSideView = true;
    Ref<PlayerController> BossPC;
    bool bBossTarget = false;
    Ref<Object> selectionRing;
    Ref<Object> floorConditionFX;
    BATTLE_FLOOR_CONDITION eFloorCondition{};
    bool bGameStart = false, bLevelEnded = false, bLevelTraveled = false, bNextLevel = false;
    bool bAutoCamera = false;
    bool friendUsed = false, KillTheCat = false;
    double ActiveLeaderSkillTime = 0;
    bool bDefenseMode = false;

private:
    static Battle* FindCurrent();
    static inline constinit Ref<Battle> current;
    Task<> Run(Task<> fight);
    Task<> BreakOff(std::string why); // the player reads it and returns to the lobby
    void PreInitialize();
    void BuildBattleInfo();
    void FindBoss();
    void HandOver(Battle& next) const;

public:
    // ---- Waves, victory and defeat (BattleWaves.cpp) ----

    void PlayRestMusic() const; // the player may stay with the result for a long time
    bool HasNextWave() const;
    static bool HasNextStage();
    int MaxWave() const { return waveInfos.empty() ? 1 : static_cast<int>(waveInfos.size()); }
    int WavesCome() const { return static_cast<int>(firedWaveInfo.size()); } // of those
    const std::vector<Shared<SWaveInfo>>& GetWaveInfo() const { return waveInfos; }
    bool IsFirstWave() const { return bFirstWave; }
    void OnDead(Object* unit);
    Task<> Wave(); // one zone, from its first monsters to its result
    Task<> WinProcess();
    Task<bool> CheckAndContinue();
    Task<bool> ContinueGame();
    Task<> NextStage(bool bFillHPSP);

    // The party screen answers with the party that fights on. Without it a lost party is lost.
    struct NewParty {
        bool isChosen = false; // or declined: no party then
        Shared<Party> party;
    };
    static inline Hook<bool()> mayContinue;
    static inline Hook<Shared<NewParty>(Battle& battle)> chooseNewParty;
    enum Result { LOSE, WIN, DRAW }; // the value of "ShowResult"

    std::vector<Shared<SWaveInfo>> waveInfos;
    std::set<Shared<SWaveInfo>> firedWaveInfo;
    bool bFirstWave = false;
    std::vector<int> KillMobs; // monster numbers, in the order of their deaths
    std::set<int64_t> AlreadyKilledMobs;
    int keyMobLength = 0, keyMobCount = 0;
    bool bKeyMobAllDeath = false, bAllKeyMob = false;
    Ref<Object> lastHitPlayer, goldenTicketMob;
    int boxCount = 0;

private:
    Task<bool> BeginZone(); // false: the zone has no enemies
    void DropWavesThatNeverCome();
    void CountKeyMonsters();
    Task<> Opening();
    Task<bool> Fight(); // whether the zone is won
    Task<bool> FightsOn(); // whether the fallen party stands up again
    Task<> ReleaseWaves();
    bool CanFire(const SWaveInfo& wave) const;
    bool HasLivingMonster() const;
    void Win(PlayerController& fallen, bool isFilmed = true);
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

    OrderedMap<Shared<SWaveInfo>, float> firedDelayWave; // seconds until a released wave comes
    bool bHasAppearanceGoldenCat = false;

public:
    // ---- The last ones of a group (BattleRunaways.cpp) ----

    std::vector<PlayerController*> RunawaysAfter(const PlayerController& fallen) const; // who would give up without it
    void LetStragglersRun(PlayerController& fallen);

    // ---- Spawning (BattleSpawning.cpp) ----

    void BuildEnemyTransforms();
    Task<bool> LoadMobPrefabs(); // false: the monsters of the stage cannot be had
    Task<std::vector<Ref<Object>>> BuildWave(Shared<SWaveInfo> wave); // the new units
    Object* InstantiateMob(SMonsterInfo& monster, float direction, bool isModified);
    Object* AppearanceGoldenCat();
    bool GetEnemyPositionLook(float clock, int place, Vector3& position, Quaternion& look) const;

    void JoinFight(PlayerController& hero); // in the middle of it
    static Task<> LoadHeroTemplates(Shared<CharacterInformation> hero); // those that the battle lacks

    OrderedMap<int, Ref<Object>> placemap, arena_placemap, player_placemap;

    // ---- Time and speed (BattleTime.cpp) ----

    float PlayTime() const;
    bool IsTimeUp() const; // and the battle is lost by that
    void SetPlayTime(float seconds) { playTime = seconds; }
    static float GetRemainTime(); // seconds left, or played where there is no limit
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
    static std::string SettingKey(std::string_view suffix); // "DUNGEON_SpeedMode"
    static inline Hook<bool()> isHallOfArena; // a friendly battle runs by itself
    void onFrame() override;
    void onPhysicsStep() override;

    double clock = 0, clearedAt = 0; // see battleTime; the second one when the zone was won
    std::optional<Random> dice; // the state of gameRandom() when the zone was won
    double lastBlowAt = 0; // the one that has won the stage; 0: not yet
    double realClock = 0; // real time, counted in steps: the same at any frame rate
    float slomo = 1, slomoTime = 0;
    bool bDragSlomo = false;
    float saveTimeScale = 1;
    bool bPause = false;
    float playTime = 0;
    bool bSetStartRealTime = false;
    double startRealTime = 0, loadStartTime = 0, startRealTimeGap = 0; // of realClock
    Running<std::shared_ptr<SceneLoad>> nextScene; // loads while the heroes leave a zone
    bool bSetEndRealTime = false;
    float endRealTimePlayTime = 0;
    int globalAttackModifierIdx = -1, globalHealModifierIdx = -1;

    // ---- Parties against each other (BattleArena.cpp) ----

    Task<> ArenaChecker(); // runs instead of Wave

    bool ArenaResultByDeals = false;
    int ArenaOwnerDeals = 0, ArenaEnemyDeals = 0; // HP lost by the opponent's side, and by the player's

private:
    void BuildOpponents();
    std::optional<Result> ArenaOutcome();
    Result EndArenaByTime();

public:
    // ---- Guild raid (BattleRaid.cpp) ----

    bool Reconfirm_GuildRaid() const; // the boss or one of his guards still stands
    Task<> Draw_GuildRaid(); // both sides have fallen
    void ReturnToLobby(); // gives the battle up

    Shared<CharacterStatInfo> RaidBoss;
    int start_raid_boss_hp = 0;
    Shared<CharacterStatInfo> RaidElite[4];
    int start_raid_hp[4] = {};

private:
    Task<bool> ReportRaidZone(); // false: refused, and the way back to the lobby has begun
    void ShowNextRaidZone();

public:
    // ---- World boss: several parties, one after the other (BattleWorldBoss.cpp) ----

    Task<> UpdateWorldBoss(); // runs instead of Wave
    bool EndEarly(); // as if the time were over, so that the damage counts; false for other kinds of battle
    void SetWorldBossPartySlot();
    static int64_t GetWorldBossParty(int group, int slot); // the hero's id; -1: there is no such place
    void SetDeadHero_WorldBossMode(int64_t hero, const std::string& templatePath);
    Task<Ref<Object>> SetNextPartyHero(int group, int slot); // null: no hero is left
    void AddResultLine(PlayerController& hero);

    OrderedMap<int64_t, sWorldBossPartySlot> WorldBossPartySlot;
    int64_t accumulationDamage = 0;
    Ref<Object> goReviveFx;
    std::vector<Ref<PlayerController>> dieHeroCheckTime;
    std::vector<sPlayerResultInfo> playerInfo_worldbossMode;
    std::set<int64_t> remindHero; // heroes without a result line
    std::vector<sWorldBossPartySlot> nextPartyHero;

private:
    Task<> FightWorldBoss();
    bool isGivenUp = false;
    void RemoveFallenHeroes();
    Task<> CallNextHero(sWorldBossPartySlot next);
    int heroesOnTheWay = 0; // their templates are loading

public:
    // ---- What leaders, treasures and developers add (BattleShows.cpp) ----

    void ShowLeaderSkill();
    static void ShowLeaderSkillImpl(const std::vector<Ref<Object>>& units, const Ref<Object>& effect);
    static void ShowLeaderSkillParty(PlayerController& unit, const Ref<Object>& effect,
                                     const EnterBattleInfo::PartyBuffInfo& buff);
    void InvokeTreasureBox();
    void InvokeGoldencatTreasureBox();
    void ToggleTestCamera();

    Ref<Object> leaderSkillEffect;
    static inline Hook<Object*()> testedUnit; // of the test panel

private:
    void DropBox(const Ref<Object>& box, const Ref<Object>& from);
};

} // namespace game
