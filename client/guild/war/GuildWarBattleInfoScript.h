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

// The war of the day: both guilds, the members who take part, and the time that is left. It loads itself anew when a phase
// of the war ends.
class GuildWarBattleInfoScript : public Component {
public:
    Ref<RowList> OffenceInfoListContainer; // of GuildWarMemberOffenceInfoSlot
    Ref<Object> nobody; // says that the list is empty
    Ref<GuildWarGuildScore> MyGuildScoreInfo, OpponentGuildScoreInfo;
    Ref<GuildWarBannedHero> BannedHero;
    Ref<Object> JoinInGuildWarButton; // for the guild's master
    Ref<GuildWarSelectJoinInPopUp> SelectJoinInPopUp;
    Ref<Label> EnterInfoLabel; // the phase and how long it lasts
    Ref<Object> EnterButtonOn, EnterButtonOff;
    Ref<Label> GuildWarBattleCostLabel; // attacks that are left; null: that of the lobby's bar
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

    static std::string GetRemainingTimeString(TimeSpan span); // the two largest units

    bool HasOpponent() const;
    bool IsNewbie() const; // the player does not take part

    Shared<GuildInfo> MyGuildInfo;
    Shared<WarInfo> warInfo;
    bool onInitializing = false;
    std::optional<DateTime> autoRefreshTime; // none: there is no day to wait for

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
