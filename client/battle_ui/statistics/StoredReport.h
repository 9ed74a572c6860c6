#pragma once

#include <string>

namespace game {

class BattleReportScript;

// Shows the statistics of an earlier fight, from the text that the server has kept. `isDefence`: the player's side was
// attacked, so it stands second in the text. Returns false, and shows nothing, if the text contains no statistics.
bool showStoredReport(BattleReportScript& panel, const std::string& text, bool isDefence);

} // namespace game
