#pragma once

#include <optional>
#include <string>

#include "client/Game.h"
#include "engine/base/DateTime.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class RowList;
} // namespace engine

namespace game {

class GuildWarBannedHero;
class GuildWarGuildScore;
class GuildWarLobbyScript;
class GuildWarRewardScript;
class GuildWarScript;
class GuildWarSelectJoinInPopUp;
struct GuildInfo;
struct WarInfo;

// Shows today's guild war: both guilds, the members who take part, and the time that is left. Loads everything again
// when a phase of the war ends.
class GuildWarBattleInfoScript : public Component {
public:
    Ref<RowList> OffenceInfoListContainer; // each row is a GuildWarMemberOffenceInfoSlot
    Ref<Object> nobody; // shown if the list is empty
    Ref<GuildWarGuildScore> MyGuildScoreInfo, OpponentGuildScoreInfo;
    Ref<GuildWarBannedHero> BannedHero;
    Ref<Object> JoinInGuildWarButton; // only shown to the guild's master
    Ref<GuildWarSelectJoinInPopUp> SelectJoinInPopUp;
    Ref<Label> EnterInfoLabel; // the time until the attacks begin or end
    Ref<Object> EnterButtonOn, EnterButtonOff;
    Ref<Label> GuildWarBattleCostLabel; // optional: the player's remaining attacks
    Ref<Object> OpponentGuildInfoButton;
    Ref<GuildWarScript> GuildWar;
    Ref<GuildWarRewardScript> GuildWarRewardPopUp;

    void Initialize();
    void Refresh(bool fromInit);
    void ShowRewardListPopUp();
    void ShowJoinInGuildWarSettingPopUp();
    void ShowDefenceDeckSettingPopUp();
    void EnterBattle();
    void ShowMyGuildInfoPopUp();
    void ShowOpponentGuildInfoPopUp();

    static std::string GetRemainingTimeString(TimeSpan span); // for example "3 hours 5 minutes"

    bool HasOpponent() const;
    bool IsNewbie() const; // true if the player is not among the members who fight in this war

    Shared<GuildInfo> MyGuildInfo;
    Shared<WarInfo> warInfo;
    bool onInitializing = false;
    std::optional<DateTime> autoRefreshTime; // when to load everything again; none: no further war is planned

private:
    Task<> Initializing(bool fromInit);
    Task<> AutoRefreshTimer();
    Task<> GetGuildArenaDefenceParty();
    void TellState(bool fromInit) const;
    void ShowWar(const Shared<std::vector<int>>& banned);
    void ShowMembers();
    void ShowAttacksLeft();
    void SetOpenState();
    void CloseParent();

    Running<> loading, timer;
    bool isOpeningParty = false;
};

} // namespace game
