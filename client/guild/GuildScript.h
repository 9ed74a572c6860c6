#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/guild/GuildPopupInfoScript.h"
#include "client/model/DayWatch.h"
#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Grid;
class Label;
class RowList;
class TextInput;
class Toggle;
} // namespace engine

namespace game {

class CommonRewardPopup;
class GuildHall;
class GuildInfoSlot;
class GuildMemberSlot;
class GuildShopScript;
struct GuildInfo;
struct GuildMemberInformation;

// The guild: a list of guilds for players without one, and the hall with its tabs for members. The guild's master has two
// tabs of his own. One source for each heading.
//
// A task that was started for a tab shows its answer only while that tab is on.
class GuildScript : public Component {
public:
    MEMBER_ENUM(Mode, Non, Guild);

    // ---- The hub and the hall (GuildScript.cpp) ----

    Ref<Object> dusk; // hides the town until the hall is prepared
    Ref<Object> front; // everything before the hall: hidden while another place covers it
    Ref<Object> NonGuildObj, GuildObj; // one of them is shown
    Ref<Toggle> NonGuildFirstToggle, GuildFirstToggle;
    Ref<Object> group_info, group_search, group_histroy, group_manage, group_contribution; // what the tabs show
    Ref<Grid> menu; // the tabs
    Ref<GuildInfoSlot> myGuildInfo; // has the player's guild
    Ref<GuildMemberSlot> myEntry; // the player himself, with the button to check in
    Ref<Object> memberSheet; // on group_info: all members
    Ref<Object> group_info_managerObj, group_info_memberObj; // for the master, and for the others
    std::vector<Ref<Object>> managerMenu; // for the master only
    Ref<Label> guildNameLabel;
    Ref<Object> getRewardOn, getRewardOff;
    Ref<Object> GuildContributionNewMark;
    Ref<Object> requestsMark; // on the master's tab: there are requests to join
    Ref<Label> requestsCount;
    Ref<Object> GuildBoardButton; // with an object "NewMark" below it
    Ref<Label> GuildBoardRecentMessage;
    std::vector<Ref<Object>> GuildWarLockObjs, GuildRaidLockObjs; // in the hall, and on the contribution tab
    Ref<GuildShopScript> guildShopScript;

    void Initialize();
    Task<> InitializeProcess(Mode mode);
    void OnClose();
    void OnMyGuildInfo();
    void OnMyGuildInfoMenu(Toggle* toggle);
    void OnMembers(Toggle* toggle);
    Task<> MyGuildInfoProcess();
    void ShowHall(); // turns its tab on, or draws it again
    Shared<GuildInfo> MY_GUILD_INFO() const; // null until it has arrived
    bool IsMaster() const; // otherwise the master-only operations say so
    void OnGuildRaid(Button* button);
    void OnGuildWar(Button* button);
    void OnGuildShop();
    void OnGuildForum();
    void OnGuildButton(Object* pressed); // says what an update will bring
    void OpenUserInfo(GuildMemberSlot* slot);
    void OnGuildInfo(GuildInfoSlot* slot);
    void OnGuildInfoFromID(int64_t id);

    // Once a day the guild's books are closed for a while. Then this tells the player until when, closes the hub and
    // returns true: nothing may be sent to the server.
    Task<bool> GuildInspectionProcess();

    void onFrame() override; // on a new day members may sign again; who is sent away leaves the hall
    void onDisabled() override;
    void onDestroyed() override;

    // ---- Finding, joining and founding a guild (GuildSearch.cpp) ----

    Ref<Label> guildCreationPriceLabel;
    Ref<Object> createFormObj;
    Ref<RowList> recommendViewGrid, searchViewGrid; // of players without a guild, and of members
    Ref<Object> non_noGuildLabel, non_noRecordLabel, noGuildLabel; // instead of an empty list
    Ref<Object> searchContainer; // the field for a name

    void OnNonGuildSearch(Toggle* toggle);
    void OnGuildAwaitingList(Toggle* toggle);
    void OnRefresh();
    void OnAwaitingList();
    void OnSearch(TextInput* name);
    void OnRequestJoin(GuildInfoSlot* slot);
    void OnCancelRrequestJoin(GuildInfoSlot* slot);
    void OnCreateGuildForm();
    void OnCreateGuild(TextInput* name);
    void OnCloseGuildForm();
    void OnGuildSearchInfo(Toggle* toggle);
    void OnGuildSearchRefresh();
    void OnGuildSearch(TextInput* name);
    Task<> RecommendProcess();
    Task<> SearchProcess(std::string name);
    Task<> AwaitingListProcess();
    Task<> RequestJoinProcess(int64_t id, std::string name);
    Task<> CancelRequestJoinProcess(int64_t id, std::string name);
    Task<> CreateGuildProcess(Ref<TextInput> input);
    Task<> GuildSearchProcess(bool all, std::string name = {});

    // ---- Requests to join, answered by the master (GuildJoining.cpp) ----

    Ref<Toggle> guildJoinTypeToggle; // players may join without a request

    void OnGuildRequestManagement(Toggle* toggle);
    Task<> GuildRequestManagementProcess();
    void OnAgreeRequest(GuildMemberSlot* slot);
    void OnRejectRequest(GuildMemberSlot* slot);
    Task<> AgreeRequestProcess(int64_t player, std::string name);
    Task<> RejectRequestProcess(int64_t player, std::string name);
    void OnGuildJoinTypeChange(Toggle* toggle);
    Task<> GuildJoinTypeChangeProcess(bool free);

    // ---- Members (GuildManagement.cpp) ----

    Ref<RowList> manageViewGrid; // members, or players who want to join
    Ref<Label> manageTitle;
    Ref<Object> noRequestLabel;

    void OnGuildManagement(Toggle* toggle);
    Task<> GuildManagementProcess();
    using Members = std::vector<Shared<GuildMemberInformation>>;
    Task<> RefreshGuildManage(std::optional<Members> infos, bool bRequestMode);
    std::optional<bool> listsRequests; // what the list of the management shows
    void OnExileGuildMember(GuildMemberSlot* slot);
    void OnChangeGuildOwner(GuildMemberSlot* slot);
    void OnDeleteGuild();
    void OnGuildLeave();
    void OnVisit(GuildMemberSlot* slot);
    Task<> ExileGuildMemeberProcess(int64_t target, std::string name);
    Task<> ChangeGuildOwnerProcess(int64_t target, std::string name);
    Task<> DeleteGuildProcess();
    Task<> GuildLeaveProcess();

    // ---- Notice and introduction (GuildNotice.cpp) ----

    Ref<Object> noticeForm, introduceForm; // each with a field of text

    void OnGuildNoticePopup();
    void OnGuildNoticeChanged(TextInput* text);
    void OnGuildIntroducePopup();
    void OnGuildIntroduceChanged(TextInput* text);
    void OnCloseGuildTextForm();
    Task<> UpdateGuildInfoProcess(std::string notice, std::string introduce); // an empty text changes nothing

    // ---- Checking in (GuildAttendance.cpp) ----

    void OnRequestGuildCheck();
    void OnRequestGuildCheckReward();
    void OnRquestGuildCheckRewardOff(Object* button);
    void OpenAttendRewardInfo();
    Task<> RequestGuildCheckProcess();
    Task<> RequestGuildCheckRewardProcess();

    // ---- Contributions and their rewards (GuildContribution.cpp) ----

    Ref<CommonRewardPopup> guildPointPopup;
    Ref<GuildInfoSlot> myGuildContributionInfo;
    Ref<Object> contribution_managerObj;
    Ref<Object> getContributionOn, getContributionOff, getBuffOn, getBuffOff;
    Ref<GuildPopupInfoScript> guildPopupInfoScript;

    Task<> GuildPointProcess();
    void OnGuildContributionMenu(Toggle* toggle);
    void OnGuildContritubion();
    void OnRequestGuildContributionReward();
    void OnRequestGuildContributionRewardOff(Object* button);
    void OnRequestGuildContributionRankReward();
    void OnRequestGuildContributionRankRewardOff(Object* button);
    void OpenContributionRankInfo();
    void OpenContributionRewardInfo();
    void OpenContributionRankRewardInfo();
    Task<> GuildContributionProcess();
    Task<> RequestGuildContributionRewardProcess();
    Task<> RequestGuildContributionRankRewardProcess();
    Task<> ContributionRankInfoProcess();

    // ---- Buff, emblem and level (GuildGrowth.cpp) ----

    void OnRequestGuildBuff();
    void OnRequestGuildBuffOff(Object* button);
    void OpenBuffListInfo();
    void OpenChangeGuildMark();
    void OnChangeGuildMark();
    void OnRequestGuildLevelUp();
    Task<> RequestGuildBuffProcess();
    Task<> ChangeGuildMarkProcess();
    Task<> RequestGuildLevelUpProcess();

    // ---- The chronicle (GuildChronicle.cpp) ----

    Ref<RowList> historyViewGrid;

    void OnGuildHistroy(Toggle* toggle);
    Task<> GuildHistroyProcess();

private:
    enum class Tab { Hall, Search, Chronicle, Members, Requests, Contribution };
    bool IsOn(Tab tab) const { return chosenTab == tab; }
    void ShowTab(Tab tab);
    bool IsCovered() const;
    void FollowTime(bool isMember);
    Task<> BeginDay();
    Task<> Renew(); // what is shown
    Task<> LookForCallers();
    Task<> ShowPlace(); // when it is ready
    void ShowMyGuild(const Shared<GuildInfo>& guild);
    void ShowMasterParts(const GuildInfo& guild);
    void ShowLocks(size_t place);
    void ShowBoardNews(const GuildInfo& guild);
    void ShowRequests(const GuildInfo& guild);
    void ShowGuilds(const ListOf<GuildInfo>& guilds, bool areRequests);
    void ShowContribution(const Shared<GuildInfo>& guild);
    void CloseContributionReward();
    void OpenTable(GuildPopupInfoScript::GUILD_POPUP_TYPE type);
    void List(Task<> task);
    static Task<bool> Ask(const char* key, std::string name); // about a guild or a player
    static void Hint(const Object& button, const std::string& text); // for five seconds
    static void ReloadLobby();

    void BeSentAway();
    void BeLetIn();

    bool isJoining = false, isLeaving = false; // by the player's own hand
    int64_t openedFor = 0; // the player's guild when the hall or the list of guilds was shown
    Tab chosenTab = Tab::Hall;
    DayWatch day;
    HourWatch hour;
    MinuteWatch minute;
    Ref<GuildHall> hall;
    Running<> listing; // fills a list of guilds
    Running<> looking; // for callers
    bool bClickedContributionRankInfo = false, bClickedGuildBuff = false, bClickedGuildContributionRankReward = false,
         bClickedGuildContributionReward = false, bClickedChangeGuildMark = false;
};

} // namespace game
