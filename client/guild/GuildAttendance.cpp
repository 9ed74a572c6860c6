// The daily check-in of the members. The more of them come, the better is the reward for each.
#include "client/guild/GuildPopupInfoScript.h"
#include "client/guild/GuildScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Object.h"

namespace game {

void GuildScript::OnRequestGuildCheck() { start(RequestGuildCheckProcess()); }
void GuildScript::OnRequestGuildCheckReward() { start(RequestGuildCheckRewardProcess()); }
void GuildScript::OnRquestGuildCheckRewardOff(Object* button) { Hint(*button, "Text_GuildCheckReward_NotYet"); }

Task<> GuildScript::RequestGuildCheckProcess() {
    if (co_await GuildInspectionProcess()) co_return;
    bool hasSigned = false;
    {
        const BusySign busy;
        hasSigned = co_await user().guild().RequestGuildCheck();
    }
    if (!hasSigned) co_return;
    start(MyGuildInfoProcess());
    ReloadLobby();
}

Task<> GuildScript::RequestGuildCheckRewardProcess() {
    if (co_await GuildInspectionProcess()) co_return;
    int grade = 0;
    {
        const BusySign busy;
        grade = co_await user().guild().RequestGuildCheckReward();
    }
    if (grade >= 1) {
        co_await MessageBox::Tell("Text_GuildCheckReward", "Text_OK");
        start(MyGuildInfoProcess());
    }
    ReloadLobby();
}

void GuildScript::OpenTable(GuildPopupInfoScript::GUILD_POPUP_TYPE type) {
    const auto guild = MY_GUILD_INFO();
    if (!guildPopupInfoScript || !guild) return;
    guildPopupInfoScript->object().show();
    guildPopupInfoScript->Initialize(type, guild->level);
}
void GuildScript::OpenAttendRewardInfo() { OpenTable(GuildPopupInfoScript::GUILD_POPUP_TYPE::AttendReward); }

} // namespace game
