// The tab that lists what has happened in the guild.
#include "client/guild/GuildHistorySlot.h"
#include "client/guild/GuildScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Toggle.h"

namespace game {

void GuildScript::OnGuildHistroy(Toggle* toggle) {
    if (!toggle->isOn()) return;
    chosenTab = Tab::Chronicle;
    start(GuildHistroyProcess());
}

Task<> GuildScript::GuildHistroyProcess() {
    if (co_await GuildInspectionProcess()) co_return;
    const BusySign busy;
    const auto entries = co_await user().guild().GetGuildHistroy();
    if (!IsOn(Tab::Chronicle)) co_return;
    ShowTab(Tab::Chronicle);
    if (entries && historyViewGrid) historyViewGrid->show<GuildHistorySlot>(*entries);
}

} // namespace game
