// How the lobby opens and closes the arena and the world boss.
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"

namespace game {

// Does nothing if the arena's panel has not been made. Otherwise the message reaches ArenaScript,
// which shows the party of the opponent chosen there.
static void OpenArenaOppenentDeck(WorldMapScript& lobby) {
    if (Object* panel = lobby.MadePanel("Arena")) panel->send("OpenOpponentBattleDeckInfo");
}

// Without a panel nothing happens, so the current menu is left alone. Otherwise the menu is
// already Town when the panel closes, and the portrait is switched on last.
static void CloseWorldBoss(WorldMapScript& lobby) {
    if (!lobby.MadePanel("WorldBoss")) return;
    LobbyMenu::current = ECurrentMenu::Town;
    lobby.ClosePanel("WorldBoss");
    lobby.TellTop("TogglePortrait", true);
}

// The panel gets "Initialize" with false because it opens from the lobby and not over a battle
// result. Messages are sent by name, so renaming a receiving method means changing the string here
// too. C++ also requires these designated fields to keep the order in which LobbyWay declares
// them.
static const LobbyWay arena({.open = "OpenArena",
                             .show = "ShowArena",
                             .close = "CloseArena",
                             .back = "SwitchArenaToMap",
                             .others = {{"OpenArenaOppenentDeck", OpenArenaOppenentDeck}},
                             .panel = "Arena",
                             .fill = [](Object& panel) { panel.send("Initialize", false); },
                             .menu = ECurrentMenu::Arena,
                             .records = LobbyWay::OnShow,
                             .from = LobbyWay::Dungeons,
                             .shortcut = {QUEST_SHORTCUT::ARENA_OFFENSE, Tutorial::LOCK_CATEGORY::ARENA},
                             .badge = {&WorldMapScript::DungeonNotify, [] { return user().HAS_ARENA_REWARD(); }}});

// Closing runs CloseWorldBoss in place of a plain message name, since the menu and the portrait
// have to change along with the panel.
static const LobbyWay worldBoss({.open = "OpenWorldBoss",
                                 .close = {"CloseWorldBoss", CloseWorldBoss},
                                 .panel = "WorldBoss",
                                 .fill = [](Object& panel) { panel.send("InitializePorcess"); },
                                 .menu = ECurrentMenu::WorldBoss,
                                 .townLoads = true,
                                 .townFirst = true,
                                 .isOverTown = true,
                                 .hidesMenus = false,
                                 .shortcut = {QUEST_SHORTCUT::WORLDBOSS, Tutorial::LOCK_CATEGORY::WROLD_BOSS}});

} // namespace game
