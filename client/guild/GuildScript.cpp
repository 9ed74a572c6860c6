/*
 * Runs the guild screen: it picks the pages for players with or without a guild, loads the guild
 * from the server and keeps what is shown up to date. Initialize starts InitializeProcess, which
 * for members leads through ShowHall and MyGuildInfoProcess to ShowMyGuild, where the answer is
 * spread over the screen. The tab handlers set chosenTab before they start loading, and the
 * loading code compares it after waiting, so a late answer doesn't switch the page. From frame to
 * frame, onFrame reloads by the clock and compares the player's guild ID with openedFor to notice
 * that he was expelled or accepted.
 */
#include "client/guild/GuildScript.h"

#include <algorithm>

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/data/Constants.h"
#include "client/data/UtilTexts.h"
#include "client/guild/GuildHall.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/guild/GuildInspection.h"
#include "client/guild/GuildMemberSlot.h"
#include "client/guild/GuildPopupInfoScript.h"
#include "client/guild/GuildShopScript.h"
#include "client/items/CommonRewardPopup.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/GuildRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"
#include "client/social/UserInfoPopup.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "client/ui/Screens.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Scene.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"

namespace game {

static constexpr const char* hallName = "GuildHall";

Shared<GuildInfo> GuildScript::MY_GUILD_INFO() const { return myGuildInfo ? myGuildInfo->Data : nullptr; }

// A player whose guild hasn't loaded yet also counts as not being the master. Since a refusal
// opens a message, this suits actions that the player has chosen. Code that only adapts the
// display, such as ShowMasterParts, compares the owner itself.
bool GuildScript::IsMaster() const {
    const auto guild = MY_GUILD_INFO();
    if (guild && guild->owner == user().userinfo->pzguid) return true;
    MessageBox::Tell("Text_NotGuildManager", "Text_OK");
    return false;
}

// ---- Opening and closing ----

void GuildScript::Initialize() {
    setText(guildCreationPriceLabel, UtilFunctions::GetMoneyUnit(Constants::GUILD_CREATION_PRICE));
    start(InitializeProcess(user().userinfo->guildId != 0 ? Mode::Guild : Mode::Non));
}

Task<> GuildScript::InitializeProcess(Mode mode) {
    // Set before the first wait, because onFrame takes a guild ID that differs from this one as
    // news that a guild has accepted the player.
    openedFor = user().userinfo->guildId;
    setShown(NonGuildObj, mode == Mode::Non);
    setShown(GuildObj, mode == Mode::Guild);
    if (mode == Mode::Guild) {
        start(ShowScenery());
        // Leads to MyGuildInfoProcess, which checks for the inspection itself. That is why only
        // the branch for players without a guild calls GuildInspectionProcess below.
        ShowHall();
        start(GuildPointProcess());
        co_return co_await nextFrame();
    }
    setShown(hall, false);
    setShown(group_info, false); // may still show the guild that the player has left
    setShown(myGuildInfo, false);
    // A toggle that is already on has no change to report, so the list is loaded directly then.
    if (NonGuildFirstToggle && !NonGuildFirstToggle->isOn()) NonGuildFirstToggle->set(true);
    else OnRefresh();
    co_await GuildInspectionProcess();
}

Task<> GuildScript::ShowScenery() {
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    // The scenery is fetched once and kept in `hall`, so opening the screen again reuses it.
    // onDestroyed releases it.
    if (!hall && panels && panels->Exists(hallName))
        if (Object* place = panels->GetAsset(hallName)) hall = place->component<GuildHall>();
    setShown(dusk, true);
    // Takes the cover away however this coroutine ends, also at the early return below.
    const Guard light([this] { setShown(dusk, false); });
    // Calls prepare again and again until it reports success. Without a hall the wait ends at
    // once.
    co_await until([this] { return !hall || prepare(hall->object()); });
    // The player may have closed the screen or lost his guild during the wait. The scenery must
    // not appear then.
    if (!hall || !GuildObj || !GuildObj->isShown()) co_return;
    hall->screen = front;
    hall->object().show();
}

void GuildScript::OnClose() {
    if (guildShopScript && guildShopScript->object().isShown()) guildShopScript->OnClose();
    // CloseScreen is the fallback for when TellLobby returns false, so the screen isn't closed
    // twice.
    if (!TellLobby("CloseGuild")) CloseScreen(object());
}

void GuildScript::onFrame() {
    if (user().userinfo->pzguid == 0) return; // the player has logged out, and the title screen is loading
    const int64_t guild = user().userinfo->guildId;
    const bool isMember = guild != 0;
    // Only the updates by the clock pause while the screen is covered. The two checks below still
    // run, since a change of guild makes an open form pointless.
    if (!IsCovered()) FollowTime(isMember);
    if (!isMember && !isLeaving && GuildObj && GuildObj->isShown()) BeSentAway();
    // For example, with openedFor 0 and a guild ID that turns from 0 to 7, the player is let in.
    // InitializeProcess then sets openedFor to 7, and the condition no longer holds.
    if (isMember && guild != openedFor && !isJoining && NonGuildObj && NonGuildObj->isShown()) BeLetIn();
}

// Returns whether a form or another panel covers this screen. If so, the screen isn't updated, since the busy sign of a
// request would cover the text that the player is writing.
bool GuildScript::IsCovered() const {
    const auto isShown = [](const Ref<Object>& form) { return form && form->isShown(); };
    return isShown(createFormObj) || isShown(noticeForm) || isShown(introduceForm) ||
           UILoadManager::Instance().Above(object());
}

void GuildScript::FollowTime(bool isMember) {
    // Both watches are read before the branches, because the chain would skip them whenever an
    // earlier condition holds. At most one branch runs: on a new day BeginDay already reloads
    // everything that the hourly and the minutely branch would.
    const bool isNewHour = hour.HasChanged(), isNewMinute = minute.HasChanged();
    if (day.HasChanged()) {
        if (isMember) start(BeginDay());
    } else if (isNewHour && isMember) {
        start(Reload()); // other members may have checked in
    } else if (isNewMinute && isMember && !lookingForNewcomers.isRunning()) {
        // The handle keeps a second check from starting while one still runs. This also makes the
        // long pause after a failed request work: the task counts as running during it, so the
        // following minutes start nothing.
        lookingForNewcomers = start(LookForNewcomers());
    } else if (isNewMinute && !isMember && IsOn(Tab::Requests) && !listing.isRunning()) {
        OnAwaitingList(); // a guild may have accepted the player
    }
}

// Called if the guild has expelled the player. Any answer of the server can show this, since each contains the ID of
// his guild.
void GuildScript::BeSentAway() {
    // Hidden first, since onFrame calls this method only while GuildObj is shown. The message thus
    // appears once and not in every frame.
    setShown(GuildObj, false);
    OnClose();
    ReloadLobby();
    MessageBox::Tell("Text_Guild_SentAway", "Text_OK");
}
// Called if a guild has accepted the player's request to join.
void GuildScript::BeLetIn() {
    // An answer that is still on its way would otherwise fill the list of a page that the player
    // is leaving.
    listing.stop();
    setShown(createFormObj, false);
    start(InitializeProcess(Mode::Guild));
    ReloadLobby(); // loads the badges for the new guild's raid and war
    MessageBox::Tell("Text_Guild_Welcome", "Text_OK");
}

Task<> GuildScript::BeginDay() {
    // Isn't awaited, so the guild points and the reload proceed side by side.
    start(GuildPointProcess());
    co_await Reload();
}
Task<> GuildScript::Reload() {
    // Comes first, because the tabs show parts of the guild that it loads. The tab is compared
    // anew after each wait, as the player may choose another one meanwhile. The hall needs no line
    // of its own: MyGuildInfoProcess shows it.
    co_await MyGuildInfoProcess();
    if (IsOn(Tab::Contribution)) co_await GuildContributionProcess();
    if (IsOn(Tab::Members)) co_await GuildManagementProcess();
    if (IsOn(Tab::Requests)) co_await GuildRequestManagementProcess();
}

// For the guild's master: loads the page again if the number of members or of requests to join has changed. Other
// members don't need to know this at once.
Task<> GuildScript::LookForNewcomers() {
    const auto shown = MY_GUILD_INFO();
    if (!shown || shown->owner != user().userinfo->pzguid) co_return;
    const auto latest = co_await user().guild().GetGuildInfo(shown->id);
    // After a failed request, waits for an hour, since each failure shows the player a message.
    if (!latest) co_return co_await realSeconds(3600);
    // Compares the two numbers as a pair and not as a sum. When a request is accepted, 20 members
    // and 2 requests become 21 and 1: the sum stays 22, but the pair differs. A missing list
    // counts as no requests.
    const auto sizes = [](const GuildInfo& guild) {
        return std::pair(guild.members, guild.awaiting_members ? guild.awaiting_members->size() : 0);
    };
    // Read after the wait, since the player may have left the guild in the meantime.
    const bool isStillMember = user().userinfo->guildId == shown->id;
    if (isStillMember && sizes(*latest) != sizes(*shown)) co_await Reload();
}

// The scenery comes from the PrefabLoadManager and is an object of its own, so it is hidden here
// along with the screen.
void GuildScript::onDisabled() { setShown(hall, false); }
void GuildScript::onDestroyed() {
    if (!hall) return;
    // Pairs with GetAsset in ShowScenery, and therefore runs only if a hall was obtained. The
    // manager itself may be missing by now.
    if (PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager()) panels->Release(hallName);
}

void GuildScript::ReloadLobby() {
    if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript()) lobby->StartInitializeUserData();
}

// Callers that get true must stop, since the screen has been closed.
Task<bool> GuildScript::GuildInspectionProcess() {
    const bool isClosed = co_await tellGuildInspection();
    if (isClosed) OnClose();
    co_return isClosed;
}

// ---- Tabs ----

void GuildScript::ShowTab(Tab tab) {
    // Sets the toggle before it appears for the first time. Otherwise it would report its state then, as if the master
    // had changed it.
    if (const auto guild = MY_GUILD_INFO(); guild && guildJoinTypeToggle)
        guildJoinTypeToggle->setQuietly(guild->join_free);
    setShown(group_info, tab == Tab::Hall);
    setShown(group_search, tab == Tab::Search);
    setShown(group_histroy, tab == Tab::Chronicle);
    // Members and requests share one page and its list.
    setShown(group_manage, tab == Tab::Members || tab == Tab::Requests);
    setShown(group_contribution, tab == Tab::Contribution);
}

void GuildScript::ShowHall() {
    if (!GuildFirstToggle || GuildFirstToggle->isOn()) OnMyGuildInfo();
    else GuildFirstToggle->set(true);
}

void GuildScript::OnMyGuildInfoMenu(Toggle* toggle) {
    // The handler also runs for a tab that is switched off. Only the one switched on may load.
    if (toggle->isOn()) OnMyGuildInfo();
}
void GuildScript::OnMyGuildInfo() {
    // Must precede the loading: MyGuildInfoProcess shows the page only if this tab is still chosen
    // when the answer arrives.
    chosenTab = Tab::Hall;
    start(MyGuildInfoProcess());
}
void GuildScript::OnMembers(Toggle* toggle) {
    // The sheet lies inside the hall's page, so opening it counts as Tab::Hall. Tab::Members is
    // the master's page for managing members.
    setShown(memberSheet, toggle->isOn());
    OnMyGuildInfoMenu(toggle);
}

// ---- The player's guild ----

Task<> GuildScript::MyGuildInfoProcess() {
    // Declared outside the block so that the busy sign ends before another page or the
    // inspection's message appears.
    Shared<GuildInfo> guild;
    {
        const BusySign busy;
        ShowLocks(0);
        guild = co_await user().guild().GetGuildInfo(user().userinfo->guildId);
        // Happens on whatever tab is chosen, because the marks, the guild's name and the master's
        // tabs are visible beyond the hall.
        if (guild) ShowMyGuild(guild);
        if (IsOn(Tab::Hall)) ShowTab(Tab::Hall);
        setShown(GuildContributionNewMark, user().HAS_GUILD_CONTRIBUTION_REWARD());
    }
    // Without a guild in the answer, the screen falls back to the pages for players without one.
    if (!guild) co_return co_await InitializeProcess(Mode::Non);
    co_await GuildInspectionProcess();
}

// While the server's lock information hasn't arrived, both features count as locked, just as in
// OnGuildRaid and OnGuildWar. An index beyond the end of a list is skipped.
void GuildScript::ShowLocks(size_t index) {
    const auto& locks = user().serverLockInfo;
    if (GuildWarLockObjs.size() > index) setShown(GuildWarLockObjs[index], !locks || !locks->bGuildWar);
    if (GuildRaidLockObjs.size() > index) setShown(GuildRaidLockObjs[index], !locks || !locks->bGuildRaid);
}

void GuildScript::ShowMyGuild(const Shared<GuildInfo>& guild) {
    ShowBoardNews(*guild);
    ShowRequests(*guild);
    if (hall) hall->ShowMembers(guild);
    // The parts above don't depend on this slot, so they are updated even without it.
    if (!myGuildInfo) return;
    myGuildInfo->object().show();
    myGuildInfo->Initialize(guild, false);
    if (group_manage)
        if (GuildInfoSlot* slot = group_manage->component<GuildInfoSlot>()) slot->Initialize(guild, false);
    ShowMasterParts(*guild);
    setShown(getRewardOn, guild->hasReward);
    setShown(getRewardOff, !guild->hasReward);
    setName(guildNameLabel, guild->name);
    if (myEntry && guild->guild_members) {
        // Finds the player among the members by his ID. If he isn't listed, his entry is hidden
        // and keeps its old content.
        const auto own = std::ranges::find(*guild->guild_members, user().userinfo->pzguid,
                                           [](auto& member) { return member->pzguid; });
        setShown(myEntry, own != guild->guild_members->end());
        if (own != guild->guild_members->end()) myEntry->Initialize(guild, *own);
    }
}

void GuildScript::ShowMasterParts(const GuildInfo& guild) {
    const bool isMaster = guild.owner == user().userinfo->pzguid;
    for (auto& entry : managerMenu) setShown(entry, isMaster);
    setShown(group_info_managerObj, isMaster);
    setShown(group_info_memberObj, !isMaster);
    setShown(contribution_managerObj, isMaster);
    // Showing or hiding the master's tabs changes how many there are, so the menu has to be
    // arranged again.
    if (menu) menu->RepositionLater();
}

void GuildScript::ShowRequests(const GuildInfo& guild) {
    const size_t count = guild.awaiting_members ? guild.awaiting_members->size() : 0;
    setShown(requestsMark, count > 0);
    setText(requestsCount, std::to_string(count));
}

void GuildScript::ShowBoardNews(const GuildInfo& guild) {
    const bool isNew = guild.IsGuildBoardUpdated();
    if (GuildBoardButton) setShown(UtilFunctions::FindChild(GuildBoardButton.get(), "NewMark"), isNew);
    const bool hasText = isNew && !guild.guildBoardRecentMessage.empty();
    setShown(GuildBoardRecentMessage, hasText);
    if (!hasText) return;
    std::string note = withoutCodes(guild.guildBoardRecentMessage);
    // Splits at the first ": ", so the text may contain more of them. "Ann: hi: all" has it at 3,
    // which gives "Ann" and, from 5 on, "hi: all". A note without it is shown unchanged.
    if (const size_t colon = note.find(": "); colon != std::string::npos) // "Name: text"
        note = localized("Text_Guild_Says", note.substr(0, colon), note.substr(colon + 2));
    const std::string age = UtilFunctions::MakeTimeSpanString(guild.guildBoardLastUpdate);
    setText(GuildBoardRecentMessage, localized("Text_WithNote", note, age.empty() ? localized("Text_Now") : age));
    with(GuildBoardRecentMessage, [](Label& news) {
        // The label is as wide as its text, but ends before the buttons at the right.
        news.width = 0;
        // Measured after the reset above, so the width of an earlier message has no influence. A
        // text 400 wide gets 400, one 1200 wide gets 860.
        news.width = std::min(static_cast<int>(news.printedSize().x), 860);
    });
}

// ---- Opening other screens ----

void GuildScript::Hint(const Object& button, const std::string& text) {
    // `text` is a key for the localization, not the words themselves.
    UtilFunctions::CreateTooltipBox(button.transform().position(), localized(text));
}

void GuildScript::OnGuildRaid(Button* button) {
    const auto& locks = user().serverLockInfo;
    if (locks && locks->bGuildRaid) TellLobby("OpenGuildRaid");
    else Hint(button->object(), "Text_ScheduledUpdates");
}
void GuildScript::OnGuildWar(Button* button) {
    const auto& locks = user().serverLockInfo;
    if (locks && locks->bGuildWar) TellLobby("OpenGuildWar", false);
    else Hint(button->object(), "Text_ScheduledUpdates");
}
void GuildScript::OnGuildShop() {
    if (!guildShopScript) return;
    UILoadManager::Instance().Open(guildShopScript->object());
    guildShopScript->Initialize();
}
void GuildScript::OnGuildForum() {
    TellLobby("OpenGuildForum");
    // Hides the news at once instead of waiting for the next answer. ShowBoardNews decides again
    // when the guild is loaded.
    if (GuildBoardButton) setShown(UtilFunctions::FindChild(GuildBoardButton.get(), "NewMark"), false);
    setShown(GuildBoardRecentMessage, false);
}
void GuildScript::OnGuildButton(Object* pressed) {
    const std::string own = "Text_Update_" + pressed->name();
    Hint(*pressed, Localization::has(own) ? own : "Text_ScheduledUpdates");
}

// ---- Other players and guilds ----

void GuildScript::OpenUserInfo(GuildMemberSlot* slot) {
    const auto& member = slot->GuildMember();
    if (!member) return;
    // While the guild isn't loaded, the member counts as not having joined, and the popup gets no
    // guild name.
    const auto guild = MY_GUILD_INFO();
    // Players in the list of requests have not joined the guild yet.
    const bool hasJoined =
        guild && guild->guild_members &&
        std::ranges::any_of(*guild->guild_members, [&](auto& other) { return other->pzguid == member->pzguid; });
    OpenPopup<UserInfoPopup>("UserInfoPopup", member->name, faceOf(member->leaderInfo), member->level, member->pzguid,
                             hasJoined ? guild->name : "");
}

void GuildScript::OnGuildInfo(GuildInfoSlot* slot) {
    if (slot->Data) OnGuildInfoFromID(slot->Data->id);
}
void GuildScript::OnGuildInfoFromID(int64_t id) { OpenPopup("GuildDetail", id); }

// The coroutines aren't listed here. The plain handlers start them, and those are the ones to add
// for a new button.
REGISTER(GuildScript, Component) {
    FIELDS(dusk, front, NonGuildObj, GuildObj, NonGuildFirstToggle, GuildFirstToggle, menu, group_info, group_search,
           group_histroy, group_manage, group_contribution, myGuildInfo, myEntry, memberSheet, group_info_managerObj,
           group_info_memberObj, managerMenu, guildNameLabel, getRewardOn, getRewardOff, GuildContributionNewMark,
           requestsMark, requestsCount, GuildBoardButton, GuildBoardRecentMessage, GuildWarLockObjs, GuildRaidLockObjs,
           guildShopScript);
    OPERATIONS(Initialize, OnClose, OnMyGuildInfo, OnMyGuildInfoMenu, OnMembers, OnGuildRaid, OnGuildWar, OnGuildShop,
               OnGuildForum, OnGuildButton, OpenUserInfo, OnGuildInfo, OnGuildInfoFromID);
    FIELDS(guildCreationPriceLabel, createFormObj, recommendViewGrid, searchViewGrid, non_noGuildLabel,
           non_noRecordLabel, noGuildLabel, searchContainer);
    OPERATIONS(OnNonGuildSearch, OnGuildAwaitingList, OnRefresh, OnAwaitingList, OnSearch, OnRequestJoin,
               OnCancelRrequestJoin, OnCreateGuildForm, OnCreateGuild, OnCloseGuildForm, OnGuildSearchInfo,
               OnGuildSearchRefresh, OnGuildSearch);
    FIELDS(guildJoinTypeToggle, manageViewGrid, manageTitle, noRequestLabel);
    OPERATIONS(OnGuildRequestManagement, OnAgreeRequest, OnRejectRequest, OnGuildJoinTypeChange, OnGuildManagement,
               OnExileGuildMember, OnChangeGuildOwner, OnDeleteGuild, OnGuildLeave, OnVisit);
    FIELDS(noticeForm, introduceForm);
    OPERATIONS(OnGuildNoticePopup, OnGuildNoticeChanged, OnGuildIntroducePopup, OnGuildIntroduceChanged,
               OnCloseGuildTextForm, OnRequestGuildCheck, OnRequestGuildCheckReward, OnRquestGuildCheckRewardOff,
               OpenAttendRewardInfo);
    FIELDS(guildPointPopup, myGuildContributionInfo, contribution_managerObj, getContributionOn, getContributionOff,
           getBuffOn, getBuffOff, guildPopupInfoScript, historyViewGrid);
    OPERATIONS(OnGuildContributionMenu, OnGuildContritubion, OnRequestGuildContributionReward,
               OnRequestGuildContributionRewardOff, OnRequestGuildContributionRankReward,
               OnRequestGuildContributionRankRewardOff, OpenContributionRankInfo, OpenContributionRewardInfo,
               OpenContributionRankRewardInfo, OnRequestGuildBuff, OnRequestGuildBuffOff, OpenBuffListInfo,
               OpenChangeGuildMark, OnChangeGuildMark, OnRequestGuildLevelUp, OnGuildHistroy);
}

} // namespace game
