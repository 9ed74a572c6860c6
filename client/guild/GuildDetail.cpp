/*
 * Opens a guild by its ID and fills a GuildInfoSlot with the record that GetGuildInfo() returns.
 * Initialize() hides the slot and starts InitializeProcess(), which shows it again only once the
 * record is there. If tellGuildInspection() returns true or no record comes, the pop-up closes
 * instead.
 */
#include "client/guild/GuildDetail.h"

#include "client/guild/GuildInfoSlot.h"
#include "client/guild/GuildInspection.h"
#include "client/guild/GuildMemberSlot.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/social/UserInfoPopup.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildDetail::Initialize(int64_t id) {
    setShown(guild, false);
    loading.stop(); // another guild may still be loading
    loading = start(InitializeProcess(id));
}

Task<> GuildDetail::InitializeProcess(int64_t id) {
    if (co_await tellGuildInspection()) {
        OnClose();
        co_return;
    }
    // Declared outside the block, so that the record outlives the busy sign, which ends before the
    // guild is shown.
    Shared<GuildInfo> info;
    {
        const BusySign busy;
        info = co_await user().guild().GetGuildInfo(id);
    }
    if (!info || !guild) co_return OnClose();
    guild->object().show();
    guild->Initialize(info, false);
}

void GuildDetail::OpenUserInfo(GuildMemberSlot* slot) {
    const auto& member = slot->GuildMember();
    // Without both records the call does nothing, since the pop-up needs the member's data and the
    // guild's name.
    if (member && slot->GuildData())
        OpenPopup<UserInfoPopup>("UserInfoPopup", member->name, faceOf(member->leaderInfo), member->level,
                                 member->pzguid, slot->GuildData()->name);
}

void GuildDetail::OnClose() { CloseScreen(object()); }

REGISTER(GuildDetail, Component) {
    FIELDS(guild);
    OPERATIONS(Initialize, OpenUserInfo, OnClose);
}

} // namespace game
