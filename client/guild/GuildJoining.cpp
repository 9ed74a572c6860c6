// Requests to join the guild, which the master answers.
#include "client/guild/GuildInfoSlot.h"
#include "client/guild/GuildMemberSlot.h"
#include "client/guild/GuildScript.h"
#include "client/model/GuildChat.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Toggle.h"

namespace game {

void GuildScript::OnGuildRequestManagement(Toggle* toggle) {
    if (!toggle->isOn() || !IsMaster()) return;
    chosenTab = Tab::Requests;
    listsRequests.reset(); // makes RefreshGuildManage() begin at the top of the list
    start(GuildRequestManagementProcess());
}

// Loads the guild's record and hands its waiting players to RefreshGuildManage().
// AgreeRequestProcess() and RejectRequestProcess() also end here, to draw the list again.
Task<> GuildScript::GuildRequestManagementProcess() {
    if (co_await GuildInspectionProcess()) co_return;
    const BusySign busy;
    const auto guild = co_await user().guild().GetGuildInfo(user().userinfo->guildId);
    // The player may have changed to another tab while the request was pending, and a late answer
    // must not switch back.
    if (!IsOn(Tab::Requests)) co_return;
    ShowTab(Tab::Requests);
    if (guild) ShowRequests(*guild);
    // Without a record this passes nullopt, which RefreshGuildManage() treats like an empty list.
    co_await RefreshGuildManage(guild ? guild->awaiting_members : std::nullopt, true);
}

void GuildScript::OnAgreeRequest(GuildMemberSlot* slot) {
    if (const auto& player = slot->GuildMember()) start(AgreeRequestProcess(player->pzguid, player->name));
}
void GuildScript::OnRejectRequest(GuildMemberSlot* slot) {
    if (const auto& player = slot->GuildMember()) start(RejectRequestProcess(player->pzguid, player->name));
}

// Takes the id and name by value, so the coroutine has its own copies while the question is open,
// even if the row shows another player by then.
Task<> GuildScript::AgreeRequestProcess(int64_t player, std::string name) {
    if (co_await GuildInspectionProcess()) co_return;
    if (!co_await Ask("Text_Guild_AgreeRequest", name)) co_return;
    if (const auto guild = MY_GUILD_INFO()) {
        // Made after the player's answer and gone at the end of this block, before the list is
        // loaded again with a sign of its own.
        const BusySign busy;
        if (co_await user().guild().AgreeGuildRequest(guild->id, player))
            GuildChat::send(guild->id, localized("Text_GuildChat_JoinGuild", name));
    }
    // Loads the list again whatever the server answered.
    co_await GuildRequestManagementProcess();
}

Task<> GuildScript::RejectRequestProcess(int64_t player, std::string name) {
    if (co_await GuildInspectionProcess()) co_return;
    if (!co_await Ask("Text_AskRejectRequest", name)) co_return;
    if (const auto guild = MY_GUILD_INFO()) {
        const BusySign busy;
        co_await user().guild().RejectGuildRequest(guild->id, player);
    }
    co_await GuildRequestManagementProcess();
}

// ---- Whether players may join without a request ----

void GuildScript::OnGuildJoinTypeChange(Toggle* toggle) {
    const auto guild = MY_GUILD_INFO();
    // Compares with the guild's record, so a toggle that is merely set to the present state sends
    // no request.
    if (guild && toggle->isOn() != guild->join_free) start(GuildJoinTypeChangeProcess(toggle->isOn()));
}

Task<> GuildScript::GuildJoinTypeChangeProcess(bool free) {
    const auto guild = MY_GUILD_INFO();
    if (!guild || co_await GuildInspectionProcess()) co_return;
    const BusySign busy;
    if (co_await user().guild().SetGuildJoinType(guild->id, free)) guild->join_free = free;
    // Takes the state from the record and not from `free`. If the server refuses a change from
    // false to true, join_free is still false and the toggle goes back to off.
    if (guildJoinTypeToggle) guildJoinTypeToggle->setQuietly(guild->join_free);
    // The server may have accepted the open requests to join.
    if (guild->join_free) co_await GuildRequestManagementProcess();
}

} // namespace game
