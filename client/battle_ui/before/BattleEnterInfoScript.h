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
    Ref<HeroSlot> monsterSlot; // copied for each monster
    Ref<CSUIElementViewGrid> MonstElementViewScript;
    Ref<RewardSlot> rewardSlot; // copied for each reward
    Ref<CSUIElementViewGrid> RewardElementViewScript;
    Ref<Label> stageNumberText, stageTitle, gold_text, exp_text, difficulty_text, bestPlayTime_text, lastPlayTime_text;
    Ref<Label> zonesText;
    std::vector<Ref<Label>> costTexts; // price of an entry, on enterButton and on setOutButton
    std::vector<Ref<Sprite>> costIcons;
    Ref<TextureWidget> placePicture;
    Ref<Object> gainsTitle, goldGain, experienceGain;
    Ref<Object> seasonGain; // replaces goldGain and experienceGain if only the end of a season gives rewards
    Ref<TextureWidget> seasonPicture; // the boss of the season
    std::vector<Ref<RewardSlot>> seasonRewards;
    Ref<Object> findsTitle; // title of the possible rewards; hidden if there are none
    Ref<Object> infoContainer; // hidden until all pictures are loaded
    Ref<Object> enterButton; // leads to the party screen
    Ref<Object> setOutButton, partyButton; // shown instead of enterButton if no other hero can join the saved party
    Ref<BattleRankingScript> RankingScript;
    Ref<Label> challengeText; // how hard the stage is for the player's party
    Ref<Object> improveButton; // leads to the screen where the party can become stronger
    Ref<Label> improveCaption;
    Ref<Object> RankingButton;
    Ref<Object> UserForumButton;
    Ref<Object> UserForum; // the stage's forum

    // Shows a stage, or does nothing while another stage is still loading. `NewDiffculty`: shown instead of the
    // difficulty's usual name.
    void Initialize(WORLD_TYPE World, int Act, int Stage, DUNGEON_DIFFICULTY difficulty, bool bMissionToEnter = false,
                    std::string NewDiffculty = {});
    void BringToFront();
    void OnEnter();
    void OnSetOut(); // begins the battle without the party screen
    void OnEnterBattle(bool setsOut = false);
    void OnClose();
    void OnImprove();
    void OnRanking();
    void OnUserForum();
    void OnTopAgain();
    static std::string MakePlayTimeString(int playTime); // seconds as "01:23"; "--:--" for 0

    void onDisabled() override { bInit = false; }

    WORLD_TYPE world{};
    int act = 0, stage = 0;
    DUNGEON_DIFFICULTY dungeon_difficulty{};
    std::string newDiffcultyString; // replaces the name of the difficulty, unless empty
    bool bInit = false;
    bool bResultMissionViaToEnter = false; // opened from a mission on the result screen

private:
    WorldDungeonRewardData Definition() const;
    Task<> InitProcess();
    void ShowStage(const WorldDungeonRewardData& info);
    void ShowChallenge(const WorldDungeonRewardData& info);
    void ShowEnterButtons(const WorldDungeonRewardData& info);
    void InitializeMobInfo();
    void ShowCertainRewards(const WorldDungeonRewardData& info);
    void InitializeRewards(const WorldDungeonRewardData& info);
    static std::vector<CWorldDropData> Rewards(const WorldDungeonRewardData& info);
    Task<> CheckUserDataExceed(bool setsOut);

    Improvement improvement;
};

} // namespace game
