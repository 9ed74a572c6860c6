// The master's list of members, and how players leave the guild.
#include "client/guild/GuildInfoSlot.h"
#include "client/guild/GuildMemberSlot.h"
#include "client/guild/GuildScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/GuildChat.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void GuildScript::OnGuildManagement(Toggle* toggle) {
    if (!toggle->isOn() || !IsMaster()) return;
    chosenTab = Tab::Members;
    listsRequests.reset(); // makes RefreshGuildManage() begin at the top of the list
    start(GuildManagementProcess());
}

// Loads the members for the master's tab. ExileGuildMemeberProcess() also ends here, to show the
// list after its request.
Task<> GuildScript::GuildManagementProcess() {
    if (co_await GuildInspectionProcess()) co_return;
    const BusySign busy;
    const auto guild = co_await user().guild().GetGuildInfo(user().userinfo->guildId);
    if (!guild || !IsOn(Tab::Members)) co_return;
    ShowTab(Tab::Members);
    co_await RefreshGuildManage(guild->guild_members, false);
}

// Fills the one list that both tabs of the master share. `bRequestMode` selects the tab to check,
// the title and the buttons in the rows. If `infos` is nullopt, the list is empty and the label
// for an empty list appears.
Task<> GuildScript::RefreshGuildManage(std::optional<Members> infos, bool bRequestMode) {
    if (co_await GuildInspectionProcess()) co_return;
    const auto latest = co_await user().guild().GetGuildInfo(user().userinfo->guildId);
    const auto guild = MY_GUILD_INFO();
    // Checked after the waits above, as a late answer for one tab must not overwrite the list of
    // the other.
    if (!guild || !IsOn(bRequestMode ? Tab::Requests : Tab::Members)) co_return;
    // The number of members appears in two places, on this sheet and in the player's own guild
    // info. If the request gave no record, both keep their old numbers.
    GuildInfoSlot* sheet = group_manage ? group_manage->component<GuildInfoSlot>() : nullptr;
    for (GuildInfoSlot* count : {sheet, myGuildInfo.get()})
        if (count && latest) count->Initialize_ManagementTab(latest->members, latest->max_members);
    setText(manageTitle, localized(bRequestMode ? "Text_Guild_Requests" : "Text_Guild_Members"));
    setShown(noRequestLabel, !infos || infos->empty());
    if (!manageViewGrid) co_return;
    ScrollView* view = manageViewGrid->object().above<ScrollView>();
    // Read before show() replaces the rows, because that may move the view.
    const Vector2 position = view ? view->position() : Vector2();
    // Captures copies, so the callback doesn't depend on this coroutine's variables if the list
    // fills rows later.
    manageViewGrid->show<GuildMemberSlot>(infos.value_or(Members()), [=](GuildMemberSlot& slot, auto& member) {
        slot.Initialize(guild, member);
        slot.SetRequestMode(bRequestMode);
    });
    // Loading the same tab again keeps the scroll position.
    if (std::exchange(listsRequests, bRequestMode) == bRequestMode && view) {
        // Choosing a tab empties listsRequests, so the comparison fails and the list stays at its
        // start. Loading the members again after an expulsion finds false equal to false and comes
        // here.
        view->setPosition(position);
        view->settle();
    }
}

// ---- What the master does with members ----

void GuildScript::OnExileGuildMember(GuildMemberSlot* slot) {
    if (const auto& member = slot->GuildMember()) start(ExileGuildMemeberProcess(member->pzguid, member->name));
}
void GuildScript::OnChangeGuildOwner(GuildMemberSlot* slot) {
    if (const auto& member = slot->GuildMember()) start(ChangeGuildOwnerProcess(member->pzguid, member->name));
}

Task<> GuildScript::ExileGuildMemeberProcess(int64_t target, std::string name) {
    if (co_await GuildInspectionProcess()) co_return;
    if (!co_await Ask("Text_AskExileGuildMember", name)) co_return;
    {
        // The inner block ends the sign before GuildManagementProcess() shows its own.
        const BusySign busy;
        if (co_await user().guild().ExileGuildMemeber(target))
            GuildChat::send(user().userinfo->guildId, localized("Text_GuildChat_LeaveGuild", name));
    }
    co_await GuildManagementProcess();
}

Task<> GuildScript::ChangeGuildOwnerProcess(int64_t target, std::string name) {
    if (co_await GuildInspectionProcess()) co_return;
    if (!co_await Ask("Text_AskChangeGuildOwner", name)) co_return;
    {
        const BusySign busy;
        co_await user().guild().ChangeGuildOwner(target);
    }
    // Goes to the hall whatever the server answered. A player who has handed over the guild can't
    // open the master's tabs, since their handlers return unless IsMaster().
    ShowHall();
}

// ---- Closing and leaving the guild ----

void GuildScript::OnDeleteGuild() { start(DeleteGuildProcess()); }
void GuildScript::OnGuildLeave() { start(GuildLeaveProcess()); }

Task<> GuildScript::DeleteGuildProcess() {
    if (co_await GuildInspectionProcess()) co_return;
    const auto guild = co_await user().guild().GetGuildInfo(user().userinfo->guildId);
    // The master must be the last member: with two in the list the player gets this message, with
    // one the question below. If the record or its list is missing, nothing can be counted here
    // and the answer of DeleteGuild() decides.
    if (guild && guild->guild_members && guild->guild_members->size() >= 2) {
        co_await MessageBox::Tell("Text_CantDeleteGuild", "Text_OK");
        co_return;
    }
    if (!co_await MessageBox::Confirm("Text_AskDeleteGuild", "Text_OK", "Text_Cancel")) co_return;
    // Made after the question, so that cancelling doesn't touch isLeaving. It lives to the end of
    // the coroutine and so spans the request, the change of mode and the closing message.
    const During leaving(isLeaving);
    // Declared outside the block because the busy sign must end before the result is used.
    bool isClosed = false;
    {
        const BusySign busy;
        isClosed = co_await user().guild().DeleteGuild();
    }
    if (!isClosed) co_return;
    // Waits for the change to the mode without a guild before the lobby reloads. The message comes
    // last, when both have been started.
    co_await InitializeProcess(Mode::Non);
    ReloadLobby();
    co_await MessageBox::Tell("Text_Guild_DeleteGuild", "Text_OK");
}

Task<> GuildScript::GuildLeaveProcess() {
    if (co_await GuildInspectionProcess()) co_return;
    if (!co_await MessageBox::Confirm("Text_Guild_AskWithdrawalGuild", "Text_Yes", "Text_No")) co_return;
    const During leaving(isLeaving);
    {
        const BusySign busy;
        co_await user().guild().WithdrawalGuild();
    }
    // Reached whatever WithdrawalGuild() returned, whereas DeleteGuildProcess() goes on only after
    // a success.
    ReloadLobby();
    Initialize();
}

void GuildScript::OnVisit(GuildMemberSlot* slot) {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    // Does nothing if there is no lobby or the row has no member yet.
    if (lobby && slot->GuildMember()) lobby->OpenOtherUser(slot->GuildMember()->pzguid);
}

} // namespace game
