/*
 * Describes to the lobby how the golden cat panel is opened, shown and closed, including the
 * CloseGoldenCat message that GoldenCatScript::OnClose sends.
 */
#include "client/lobby/LobbyWay.h"

namespace game {

// Close and back are plain names here, whereas the event dungeons bring their own functions for
// these steps.
static const LobbyWay goldenCat({.open = "OpenGoldenCat",
                                 .show = "ShowGoldenCat",
                                 .close = "CloseGoldenCat",
                                 .back = "SwitchGoldenCatToMap",
                                 .panel = "GoldenCat",
                                 .menu = ECurrentMenu::GoldenCat,
                                 .records = LobbyWay::OnShow,
                                 .from = LobbyWay::Dungeons,
                                 .costs = "ToggleGoldenCatCost",
                                 .shortcut = {QUEST_SHORTCUT::GOLDENCAT, Tutorial::LOCK_CATEGORY::CAT_DUNGEON}});

} // namespace game
