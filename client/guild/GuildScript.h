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

// The guild screen. Players without a guild find, join or found one here. Members see the hall of their guild and its
// tabs, of which two are for the guild's master. Each section below names its source file.
//
// A tab asks the server for its data when it is chosen. The answer is shown only if the tab is still chosen then.
class GuildScript : public Component {
public:
    MEMBER_ENUM(Mode, Non, Guild);

    // ---- The screen and the hall (GuildScript.cpp) ----

    Ref<Object> dusk; // covers the town until the hall's scenery is ready
    Ref<Object> front; // everything in front of the hall's scenery; hidden while other scenery covers the hall
    Ref<Object> NonGuildObj, GuildObj; // pages for players without a guild, and for members
    Ref<Toggle> NonGuildFirstToggle, GuildFirstToggle;
    Ref<Object> group_info, group_search, group_histroy, group_manage, group_contribution; // the pages of the tabs
    Ref<Grid> menu; // the tabs
    Ref<GuildInfoSlot> myGuildInfo; // its `Data` is the player's guild
    Ref<GuildMemberSlot> myEntry; // the player's own entry, with the button to check in
    Ref<Object> memberSheet; // the list of all members, a part of group_info
    Ref<Object> group_info_managerObj; // shown to the guild's master
    Ref<Object> group_info_memberObj; // shown to members who are not the master
    std::vector<Ref<Object>> managerMenu; // tabs that only the guild's master sees
    Ref<Label> guildNameLabel;
    Ref<Object> getRewardOn, getRewardOff;
    Ref<Object> GuildContributionNewMark;
    Ref<Object> requestsMark; // shown while players ask to join
    Ref<Label> requestsCount;
    Ref<Object> GuildBoardButton; // its child "NewMark" is shown while there are new posts
    Ref<Label> GuildBoardRecentMessage;
    std::vector<Ref<Object>> GuildWarLockObjs, GuildRaidLockObjs; // [0] in the hall, [1] in the contribution tab
    Ref<GuildShopScript> guildShopScript;

    void Initialize();
    Task<> InitializeProcess(Mode mode);
    void OnClose();
    void OnMyGuildInfo();
    void OnMyGuildInfoMenu(Toggle* toggle);
    void OnMembers(Toggle* toggle);
    Task<> MyGuildInfoProcess();
    void ShowHall(); // chooses the hall's tab, or loads it again if it is chosen already
    Shared<GuildInfo> MY_GUILD_INFO() const; // the player's guild; null until the server has sent it
    // Returns whether the player is the guild's master. If not, tells him that only the master can do this.
    bool IsMaster() const;
    void OnGuildRaid(Button* button);
    void OnGuildWar(Button* button);
    void OnGuildShop();
    void OnGuildForum();
    // For buttons whose feature comes with a later update: shows the text "Text_Update_" + the button's name, or a
    // general text if there is none with this name.
    void OnGuildButton(Object* pressed);
    void OpenUserInfo(GuildMemberSlot* slot);
    void OnGuildInfo(GuildInfoSlot* slot);
    void OnGuildInfoFromID(int64_t id);

    // While the server calculates the guilds' contributions, shows a message, closes this screen and returns true.
    Task<bool> GuildInspectionProcess();

    // Keeps the data of the guild up to date. Closes the screen if the guild has expelled the player, and opens the
    // hall if a guild has accepted him.
    void onFrame() override;
    void onDisabled() override;
    void onDestroyed() override;

    // ---- Finding, joining and founding a guild (GuildSearch.cpp) ----

    Ref<Label> guildCreationPriceLabel;
    Ref<Object> createFormObj;
    Ref<RowList> recommendViewGrid; // the list of guilds for players without a guild
    Ref<RowList> searchViewGrid; // the list of guilds for players who have a guild
    // Shown if a list is empty. The first two labels belong to recommendViewGrid, the third to searchViewGrid.
    Ref<Object> non_noGuildLabel, non_noRecordLabel, noGuildLabel;
    Ref<Object> searchContainer; // the field for a guild's name, with its buttons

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

    Ref<Toggle> guildJoinTypeToggle; // on: players join without asking the master

    void OnGuildRequestManagement(Toggle* toggle);
    Task<> GuildRequestManagementProcess();
    void OnAgreeRequest(GuildMemberSlot* slot);
    void OnRejectRequest(GuildMemberSlot* slot);
    Task<> AgreeRequestProcess(int64_t player, std::string name);
    Task<> RejectRequestProcess(int64_t player, std::string name);
    void OnGuildJoinTypeChange(Toggle* toggle);
    Task<> GuildJoinTypeChangeProcess(bool free);

    // ---- Members (GuildManagement.cpp) ----

    Ref<RowList> manageViewGrid; // lists members, or players who ask to join
    Ref<Label> manageTitle;
    Ref<Object> noRequestLabel;

    void OnGuildManagement(Toggle* toggle);
    Task<> GuildManagementProcess();
    using Members = std::vector<Shared<GuildMemberInformation>>;
    Task<> RefreshGuildManage(std::optional<Members> infos, bool bRequestMode);
    // Whether manageViewGrid lists requests to join. Empty: the next list begins at the top.
    std::optional<bool> listsRequests;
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

    Ref<Object> noticeForm, introduceForm;

    void OnGuildNoticePopup();
    void OnGuildNoticeChanged(TextInput* text);
    void OnGuildIntroducePopup();
    void OnGuildIntroduceChanged(TextInput* text);
    void OnCloseGuildTextForm();
    Task<> UpdateGuildInfoProcess(std::string notice, std::string introduce); // an empty text keeps the old text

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
    Task<> Reload(); // loads the guild and the chosen tab again
    Task<> LookForNewcomers();
    Task<> ShowScenery(); // shows the hall's scenery as soon as it is ready
    void ShowMyGuild(const Shared<GuildInfo>& guild);
    void ShowMasterParts(const GuildInfo& guild);
    void ShowLocks(size_t index);
    void ShowBoardNews(const GuildInfo& guild);
    void ShowRequests(const GuildInfo& guild);
    void ShowGuilds(const ListOf<GuildInfo>& guilds, bool areRequests);
    void ShowContribution(const Shared<GuildInfo>& guild);
    void CloseContributionReward();
    void OpenTable(GuildPopupInfoScript::GUILD_POPUP_TYPE type);
    void StartListing(Task<> task);
    // Asks a question with the buttons "Yes" and "No", and returns whether the player has chosen "Yes". `name` is the
    // guild or the player that the question is about.
    static Task<bool> Ask(const char* key, std::string name);
    static void Hint(const Object& button, const std::string& text); // shows the text for five seconds
    static void ReloadLobby();

    void BeSentAway();
    void BeLetIn();

    // The player is joining or leaving a guild by his own request. Then onFrame doesn't tell him about the change.
    bool isJoining = false, isLeaving = false;
    // The ID of the player's guild when this screen was last initialized; 0: none.
    int64_t openedFor = 0;
    Tab chosenTab = Tab::Hall;
    DayWatch day;
    HourWatch hour;
    MinuteWatch minute;
    Ref<GuildHall> hall;
    Running<> listing;
    Running<> lookingForNewcomers;
    bool bClickedContributionRankInfo = false, bClickedGuildBuff = false, bClickedGuildContributionRankReward = false,
         bClickedGuildContributionReward = false, bClickedChangeGuildMark = false;
};

} // namespace game
