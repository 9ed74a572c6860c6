// Finding, joining and founding a guild.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/guild/GuildScript.h"
#include "client/model/GuildChat.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/TextComplaint.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"

namespace game {

// Both limits are allowed. A character outside the Basic Multilingual Plane counts as two.
static constexpr int shortestName = 4, longestName = 8; // UTF-16 units

// Turns the single result of a search by name into a list, so that it can be shown like the
// recommended guilds. No result gives an empty list, not null.
static ListOf<GuildInfo> listOf(const Shared<GuildInfo>& guild) {
    auto list = make<std::vector<Shared<GuildInfo>>>();
    if (guild) list->push_back(guild);
    return list;
}

// Treats a missing answer like an empty one, so the player sees the same label for both.
static bool isEmpty(const ListOf<GuildInfo>& guilds) { return !guilds || guilds->empty(); }

// Starts a task that fills a list of guilds. Stops the previous task, which could otherwise replace the new list later.
void GuildScript::StartListing(Task<> task) {
    listing.stop();
    // The handle is kept so that FollowTime can see whether a list is still loading and BeLetIn
    // can stop it.
    listing = start(std::move(task));
}

// ---- Searching without a guild ----

void GuildScript::OnNonGuildSearch(Toggle* toggle) {
    if (!toggle->isOn()) return;
    setShown(searchContainer, true);
    OnRefresh();
}
void GuildScript::OnGuildAwaitingList(Toggle* toggle) {
    if (!toggle->isOn()) return;
    setShown(searchContainer, false);
    OnAwaitingList();
}
void GuildScript::OnRefresh() {
    chosenTab = Tab::Search;
    // Both lists share recommendViewGrid, so the label of the other list must go. This list's own
    // label is set once the answer is known.
    setShown(non_noRecordLabel, false);
    StartListing(RecommendProcess());
}
void GuildScript::OnAwaitingList() {
    // For a player without a guild, this tab means the requests that he has sent himself.
    // FollowTime loads them again on a new minute while it is chosen.
    chosenTab = Tab::Requests;
    setShown(non_noGuildLabel, false);
    StartListing(AwaitingListProcess());
}
void GuildScript::OnSearch(TextInput* name) {
    // An empty field leads back to the recommended guilds.
    if (name->text().empty()) OnRefresh();
    else StartListing(SearchProcess(name->text()));
}

// This and the next two tasks don't compare chosenTab after waiting. Choosing another of these
// lists goes through StartListing, which stops them.
Task<> GuildScript::RecommendProcess() {
    const BusySign busy;
    const auto guilds = co_await user().guild().GetGuildRecommentList(true);
    setShown(non_noGuildLabel, isEmpty(guilds));
    ShowGuilds(guilds, false);
}
Task<> GuildScript::SearchProcess(std::string name) {
    const BusySign busy;
    const auto guild = co_await user().guild().GetGuildSearch(name);
    setShown(non_noGuildLabel, !guild);
    ShowGuilds(listOf(guild), false);
}
Task<> GuildScript::AwaitingListProcess() {
    const BusySign busy;
    const auto guilds = co_await user().guild().GetGuildAwaitingList();
    setShown(non_noRecordLabel, isEmpty(guilds));
    ShowGuilds(guilds, true);
}

static void showGuilds(const Ref<RowList>& rows, const ListOf<GuildInfo>& guilds, bool areRequests) {
    if (!rows) return;
    // A missing list is shown as an empty one, so no rows of an earlier list remain.
    rows->show<GuildInfoSlot>(guilds ? *guilds : std::vector<Shared<GuildInfo>>(),
                              [areRequests](GuildInfoSlot& slot, const Shared<GuildInfo>& guild) {
                                  slot.Initialize(guild, areRequests);
                              });
}
void GuildScript::ShowGuilds(const ListOf<GuildInfo>& guilds, bool areRequests) {
    showGuilds(recommendViewGrid, guilds, areRequests);
}

// ---- Searching as a member of a guild ----

void GuildScript::OnGuildSearchInfo(Toggle* toggle) {
    if (!toggle->isOn()) return;
    chosenTab = Tab::Search;
    OnGuildSearchRefresh();
}
void GuildScript::OnGuildSearchRefresh() { StartListing(GuildSearchProcess(true)); }
void GuildScript::OnGuildSearch(TextInput* name) { StartListing(GuildSearchProcess(false, name->text())); }

Task<> GuildScript::GuildSearchProcess(bool all, std::string name) {
    // Checked before the busy sign appears, because the inspection shows a message of its own.
    if (co_await GuildInspectionProcess()) co_return;
    const BusySign busy;
    ListOf<GuildInfo> guilds;
    if (all) guilds = co_await user().guild().GetGuildRecommentList(false);
    else guilds = listOf(co_await user().guild().GetGuildSearch(name));
    // Needed here, since a member can switch to a tab such as the hall without stopping `listing`.
    // Without it, a late answer would pull him back to the search page.
    if (!IsOn(Tab::Search)) co_return;
    ShowTab(Tab::Search);
    setShown(noGuildLabel, isEmpty(guilds));
    showGuilds(searchViewGrid, guilds, false);
}

// ---- Joining ----

Task<bool> GuildScript::Ask(const char* key, std::string name) {
    return MessageBox::Confirm(localized(key, withoutCodes(name)), "Text_Yes", "Text_No");
}

void GuildScript::OnRequestJoin(GuildInfoSlot* slot) {
    // Passes the ID and the name by value, so the coroutine keeps its own copies. The slot may
    // show another guild by the time the player answers the question.
    if (slot->Data) start(RequestJoinProcess(slot->Data->id, slot->Data->name));
}
void GuildScript::OnCancelRrequestJoin(GuildInfoSlot* slot) {
    if (slot->Data) start(CancelRequestJoinProcess(slot->Data->id, slot->Data->name));
}

Task<> GuildScript::RequestJoinProcess(int64_t id, std::string name) {
    if (co_await GuildInspectionProcess()) co_return;
    if (!co_await Ask("Text_Non_Guild_RequestJoin", name)) co_return;
    // Stays set until the end of the coroutine, past the update of openedFor in InitializeProcess.
    // Otherwise onFrame would see the new guild ID first and call BeLetIn as well.
    const During joining(isJoining);
    bool isWaiting = false;
    {
        // The block ends the busy sign before a message or a new page appears.
        const BusySign busy;
        if (co_await user().guild().RequestGuildJoin(id)) {
            GuildChat::send(id, localized("Text_GuildChat_JoinGuild", user().userinfo->username));
        } else if (const auto asked = co_await user().guild().GetGuildAwaitingList()) {
            // RequestGuildJoin returns false for a refusal, but also if the guild's master has yet to answer.
            isWaiting = std::ranges::any_of(*asked, [id](auto& guild) { return guild->id == id; });
        }
    }
    // Say the player asks for guild 12. If 12 is in his list of requests, he is told that the
    // request is waiting. If his own guild ID has become 12, he has joined and the hall opens.
    // After a refusal neither holds, and the page stays as it is.
    if (isWaiting) {
        co_await MessageBox::Tell("Text_SuccessRequestGuild", "Text_OK");
        OnRefresh();
    } else if (user().userinfo->guildId == id) {
        ReloadLobby(); // loads the badges for the new guild's raid and war
        co_await InitializeProcess(Mode::Guild);
    }
}

Task<> GuildScript::CancelRequestJoinProcess(int64_t id, std::string name) {
    if (co_await GuildInspectionProcess()) co_return;
    if (!co_await Ask("Text_Non_Guild_CancenRequest", name)) co_return;
    bool isCancelled = false;
    {
        const BusySign busy;
        isCancelled = co_await user().guild().CancelGuildJoin(id);
    }
    if (isCancelled)
        co_await MessageBox::Tell(localized("Text_SuccessCancelRequestGuild", withoutCodes(name)), "Text_OK");
    // Loads the list also after a failure, since the request may have been answered in the
    // meantime.
    OnAwaitingList();
}

// ---- Founding ----

void GuildScript::OnCreateGuildForm() {
    const UserInfo& self = *user().userinfo;
    // Exactly the price and exactly the required level are enough.
    if (self.gold < Constants::GUILD_CREATION_PRICE || self.level < Constants::GUILD_LIMITLEVEL)
        MessageBox::Tell(localized("Text_CantCreateGuild", Constants::GUILD_LIMITLEVEL,
                                   Constants::GUILD_CREATION_PRICE),
                         "Text_OK");
    else setShown(createFormObj, true);
}
void GuildScript::OnCloseGuildForm() { setShown(createFormObj, false); }
void GuildScript::OnCreateGuild(TextInput* name) { start(CreateGuildProcess(name)); }

Task<> GuildScript::CreateGuildProcess(Ref<TextInput> input) {
    // Taken before the first wait, so later changes to the field don't alter the name that is
    // checked, asked about and sent.
    const std::string name(trimmed(input->text()));
    if (co_await GuildInspectionProcess()) co_return;
    const int length = utf16Length(name);
    // " Wolf " is trimmed to 4 units and passes these length and space checks. "Wolf Den" has 8
    // units, but fails because of the space inside.
    if (length < shortestName || length > longestName || name.find(' ') != name.npos || !isName(name)) {
        // The field is tested again, as the form may have gone during the wait above.
        if (input) complain(*input, "Text_NotAllowGuildName", {}, 15000);
        co_return;
    }
    if (!co_await Ask("Text_Non_Guild_CreateGuild", name)) co_return;
    // The player's guild ID can change as soon as the guild is founded, while the old page stays
    // up until the message below is closed. The flag keeps onFrame from welcoming him during that
    // time.
    const During joining(isJoining);
    bool isFounded = false;
    {
        const BusySign busy;
        isFounded = co_await user().guild().CreateGuild(name, true);
    }
    // The form stays open after a failure, so the player can try another name.
    if (!isFounded) co_return;
    setShown(createFormObj, false);
    ReloadLobby();
    co_await MessageBox::Tell("Text_Guild_LeaderWarring_00", {}, 15000);
    co_await InitializeProcess(Mode::Guild);
}

} // namespace game
