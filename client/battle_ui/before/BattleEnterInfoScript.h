#pragma once

#include <string>
#include <vector>

#include "client/battle_ui/result/Improvements.h"
#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
} // namespace engine

namespace game {

class BattleRankingScript;
class CSUIElementViewGrid;
class HeroSlot;
class RewardSlot;
struct CWorldDropData;
struct WorldDungeonRewardData;

// Shows a stage before the player chooses his party for it: its monsters, its rewards and his best time.
class BattleEnterInfoScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> monsterSlot; // copied for each monster
    Ref<CSUIElementViewGrid> MonstElementViewScript;
    Ref<RewardSlot> rewardSlot; // copied for each reward
    Ref<CSUIElementViewGrid> RewardElementViewScript;
    Ref<Label> stageNumberText, stageTitle, gold_text, exp_text, difficulty_text, bestPlayTime_text, lastPlayTime_text;
    Ref<Label> zonesText;
    std::vector<Ref<Label>> costTexts; // on each golden button
    std::vector<Ref<Sprite>> costIcons;
    Ref<TextureWidget> placePicture;
    Ref<Object> gainsTitle, goldGain, experienceGain; // what each fight pays
    Ref<Object> seasonGain; // stands for them if only a season pays
    Ref<TextureWidget> seasonPicture; // the boss of the season
    std::vector<Ref<RewardSlot>> seasonRewards;
    Ref<Object> findsTitle; // hidden if nothing can be found
    Ref<Object> infoContainer; // hidden until everything is there
    Ref<Object> enterButton; // leads to the party screen
    Ref<Object> setOutButton, partyButton; // stand for it if the party is settled
    Ref<BattleRankingScript> RankingScript;
    Ref<Label> challengeText; // how hard it will be for the player's party
    Ref<Object> improveButton; // leads to what would help most
    Ref<Label> improveCaption;
    Ref<Object> RankingButton;
    Ref<Object> UserForumButton;
    Ref<Object> UserForum; // gets "Initialize" with the id of the stage

    // NewDiffculty replaces the name of the difficulty. Does nothing while it is being filled.
    void Initialize(WORLD_TYPE World, int Act, int Stage, DUNGEON_DIFFICULTY difficulty, bool bMissionToEnter = false,
                    std::string NewDiffculty = {});
    void BringToFront();
    void OnEnter();
    void OnSetOut(); // without the party screen
    void OnEnterBattle(bool setsOut = false);
    void OnClose();
    void OnImprove();
    void OnRanking();
    void OnUserForum();
    void OnTopAgain();
    static std::string MakePlayTimeString(int playTime); // "01:23"; "--:--" for 0

    void onDisabled() override { bInit = false; }

    WORLD_TYPE world{};
    int act = 0, stage = 0;
    DUNGEON_DIFFICULTY dungeon_difficulty{};
    std::string newDiffcultyString; // instead of the difficulty; kinds with more than three degrees name their own
    bool bInit = false;
    bool bResultMissionViaToEnter = false; // the player has come from a mission on the result of a battle

private:
    WorldDungeonRewardData Definition() const;
    Task<> InitProcess();
    void ShowStage(const WorldDungeonRewardData& info);
    void ShowChallenge(const WorldDungeonRewardData& info);
    void ShowWayOn(const WorldDungeonRewardData& info);
    void InitializeMobInfo();
    void ShowCertainRewards(const WorldDungeonRewardData& info);
    void InitializeRewards(const WorldDungeonRewardData& info);
    static std::vector<CWorldDropData> Rewards(const WorldDungeonRewardData& info);
    Task<> CheckUserDataExceed(bool setsOut);

    Improvement improvement;
};

} // namespace game
