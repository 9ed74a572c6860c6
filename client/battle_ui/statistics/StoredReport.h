#pragma once

#include <string>

namespace game {

class BattleReportScript;

// Shows the statistics of an earlier fight that the server has kept. `isDefence`: the player's side was attacked, so it
// stands second in the text. Returns false, and shows nothing, if the text has none.
bool showStoredReport(BattleReportScript& panel, const std::string& text, bool isDefence);

} // namespace game
