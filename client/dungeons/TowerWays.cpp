// How the lobby opens and closes two dungeons: the tower and the culvert.
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"

namespace game {

static const LobbyWay tower({.open = "OpenTowerOfExam",
                             .show = "ShowTowerOfExam",
                             .close = "CloseTowerOfExam",
                             .back = "SwitchTowerOfExamToMap",
                             .panel = "TowerOfExam_r",
                             .menu = ECurrentMenu::TowerOfExam,
                             .from = LobbyWay::Dungeons,
                             .hidesTown = true,
                             .shortcut = {QUEST_SHORTCUT::EXAM, Tutorial::LOCK_CATEGORY::TOWER_OF_EXAM},
                             .badge = {&WorldMapScript::DungeonNotify, [] { return user().IS_TOWER_NEW(); }}});

static const LobbyWay culvert({.open = "OpenCulvert",
                               .show = "ShowCulvert",
                               .close = "CloseCulvert",
                               .back = "SwitchCulvertToMap",
                               .panel = "Culvert",
                               .menu = ECurrentMenu::Culvert,
                               .from = LobbyWay::Dungeons,
                               .shortcut = {QUEST_SHORTCUT::CULVERT, Tutorial::LOCK_CATEGORY::TOWER_OF_EXAM},
                               .badge = {&WorldMapScript::DungeonNotify, [] { return user().IS_CULVERT_NEW(); }}});

} // namespace game
