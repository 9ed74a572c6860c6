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

// The raid of the player's guild: the bosses of its zones, what each member has done, and the ways into the fight. The
// lobby opens and closes it. Widgets are optional.
class GuildRaidScript : public Component {
public:
    Ref<Object> refreshContainer; // all that depends on the raid
    std::vector<Ref<HeroSlot>> zoneSlot; // a boss for each zone
    std::vector<Ref<Sprite>> zoneProgress; // their gauges
    std::vector<Ref<Label>> zoneProgressLabel;
    Ref<TextureWidget> bossTexture; // the last boss
    Ref<Label> stageLabel, raidNumber;
    Ref<Label> RemainTimeLabel, RemainLabel; // until the raid closes; entries that are left
    Ref<Label> HighScoreTitle, HighScoreText;
    Ref<RowList> memberViewGrid; // of GuildMemberSlot: the members by damage
    Ref<Object> receiveRewardON, receiveRewardOFF; // whether a reward waits
    Ref<Object> enterButtonON, enterButtonOFF;
    std::vector<Ref<Label>> enterButtonLabels;
    Ref<Object> possibleLabel, impossibleLabel; // whether the way is free
    Ref<RaidRewardListScript> raidRewardScript;
    Ref<GuildRaidPracticeScript> guildRaidPracticeScript;
    Ref<Object> DungeonSelectButton, DungeonSelectPopup; // the stage of the next raid

    void Initialize();
    void OnRefresh();
    void OnStartRaid();
    void ReceiveReward();
    void OpenRewardList();
    void OnHelp();
    void OnGuildLobby();
    void OnGuildRaidPractice(Object* pressed); // named like "2_Practice": the zone

    void OnDungeonSelectButton();
    void OnDungeonToggle(Toggle* toggle); // named like "DUNGEON_170101": the stage
    void OnDungeonSelectOk();
    void OnDungeonSelectCancel();

    void onLateFrame() override; // the countdown

    Shared<GuildRaidInfo> raidInfo; // null until it has arrived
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
    double lastUpdateTime = 0; // of the countdown
};

} // namespace game
