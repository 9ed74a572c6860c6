#include "client/battle_ui/statistics/StoredReport.h"

#include "client/battle_ui/statistics/BattleReportScript.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"

namespace game {

bool showStoredReport(BattleReportScript& panel, const std::string& text, bool isDefence) {
    if (text.empty()) return false;
    // Reads the text into a new table, since the table of the last battle may still be needed. The text comes from
    // another player's game and can be damaged.
    Object& holder = World::make("StoredReport");
    const Guard used([&] { holder.destroy(); });
    auto& table = holder.add<BattleReportTableScript>();
    try {
        table.ToObject(text);
    } catch (const Error& error) {
        log::warning("The statistics of a fight cannot be read: {0}", error.what());
        return false;
    }
    if (table.ReportDataTable.empty()) return false;
    BattleReportScript::Rows mine, others;
    table.DataReporting(mine, others);
    if (isDefence) std::swap(mine, others);
    panel.object().show();
    panel.isInit = false;
    panel.initialize(mine, others, table.playTime);
    return true;
}

} // namespace game
