#pragma once

#include <vector>

#include "client/Game.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Label;
class RowList;
class Sprite;
class TextureWidget;
class Toggle;
} // namespace engine

namespace game {

class GuildRaidPracticeScript;
class HeroSlot;
class RaidRewardListScript;
struct GuildInfo;
struct GuildRaidInfo;
struct WorldDungeonRewardData;

// The raid of the player's guild: the bosses of its zones, the damage of each member, and the buttons that lead into
// the battle. The lobby opens and closes this screen. Each widget may be null.
class GuildRaidScript : public Component {
public:
    Ref<Object> refreshContainer; // everything that shows the raid; hidden while it loads
    std::vector<Ref<HeroSlot>> zoneSlot; // the boss of each zone
    std::vector<Ref<Sprite>> zoneProgress; // health bars, one for the boss of each zone
    std::vector<Ref<Label>> zoneProgressLabel;
    Ref<TextureWidget> bossTexture; // the boss of the raid's final zone
    Ref<Label> stageLabel, raidNumber;
    Ref<Label> RemainTimeLabel; // time until the raid closes
    Ref<Label> RemainLabel; // how often the player can still enter the raid
    Ref<Label> HighScoreTitle, HighScoreText;
    Ref<RowList> memberViewGrid; // each row is a GuildMemberSlot; sorted by damage
    Ref<Object> receiveRewardON; // shown if there is a reward
    Ref<Object> receiveRewardOFF; // shown if there is no reward
    Ref<Object> enterButtonON, enterButtonOFF;
    std::vector<Ref<Label>> enterButtonLabels;
    Ref<Object> possibleLabel; // shown if the player can enter now
    Ref<Object> impossibleLabel; // shown if the player can't enter now
    Ref<RaidRewardListScript> raidRewardScript;
    Ref<GuildRaidPracticeScript> guildRaidPracticeScript;
    Ref<Object> DungeonSelectButton, DungeonSelectPopup; // to choose the stage of the next raid

    void Initialize();
    void OnRefresh();
    void OnStartRaid();
    void ReceiveReward();
    void OpenRewardList();
    void OnHelp();
    void OnGuildLobby();
    void OnGuildRaidPractice(Object* pressed); // the name of `pressed` begins with the zone's number: "2_Zone"

    void OnDungeonSelectButton();
    void OnDungeonToggle(Toggle* toggle); // the toggle's name ends with the stage's ID: "DUNGEON_170101"
    void OnDungeonSelectOk();
    void OnDungeonSelectCancel();

    void onLateFrame() override; // counts the time down, and refreshes when a new day begins

    Shared<GuildRaidInfo> raidInfo; // null while it is loading
    int dungeon_select_id = 0;

private:
    Task<> Refresh();
    Task<> Enter();
    Task<> TakeReward();
    Task<> ChooseDungeon();
    Task<> TellRefusedEntry();
    void ShowZones(const WorldDungeonRewardData& stage);
    void ShowMembers(const WorldDungeonRewardData& stage, const GuildInfo& guild);
    void ShowHighScore();
    void ShowEntry();

    Running<> refreshing;
    DayWatch day;
    bool isEntering = false, isTakingReward = false, isChoosing = false;
    double lastUpdateTime = 0; // realTime() of the last update of RemainTimeLabel; 0: update it in the next frame
};

} // namespace game
