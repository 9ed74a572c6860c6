// How the lobby opens and closes the guild's screen, its raid, its board and its war.
#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- The guild ----

static void OpenGuild(WorldMapScript& lobby) {
    // Both tests come before the first change, so if either stops the opening, the current menu,
    // the portrait and the lobby's menus stay as they were.
    if (lobby.ShowsLock(Tutorial::LOCK_CATEGORY::GUILD, lobby.GuildIcon.get()) || !lobby.IsThere("Guild")) return;
    LobbyMenu::current = ECurrentMenu::Guild;
    if (Object* panel = lobby.OpenPanel("Guild")) panel->send("Initialize");
    lobby.TellTop("TogglePortrait", false);
    lobby.HideMenus();
}
// Reverses OpenGuild(): Town becomes the current menu again, and the portrait and the menus come
// back. The panel is closed first but released last, after the lobby has been restored.
static void CloseGuild(WorldMapScript& lobby) {
    lobby.ClosePanel("Guild");
    lobby.UpdateNotifies();
    LobbyMenu::current = ECurrentMenu::Town;
    lobby.TellTop("TogglePortrait", true);
    lobby.ShowMenus();
    lobby.ReleasePanel("Guild");
}
// Reached from the purchase popup when there is no room for the product. HasRoom() passes HERO or
// ITEM as full, and the inventory of that kind opens in place of the town's menus.
static void CloseGuildShopToInventroy(WorldMapScript& lobby, SLOT_TYPE full) {
    LobbyMenu::current = ECurrentMenu::Town;
    if (Object* panel = lobby.MadePanel("Guild")) panel->send("OnClose");
    lobby.OpenInventoryOf(full);
    lobby.ReleasePanel("Guild");
}

// The current menu, the portrait and the lobby's menus are left alone here, so CloseGuildForum()
// has nothing to restore and only closes and releases the panel.
static void OpenGuildForum(WorldMapScript& lobby) {
    if (!lobby.IsThere("GuildForum")) return;
    if (Object* panel = lobby.OpenPanel("GuildForum")) panel->send("Initialize");
}
static void CloseGuildForum(WorldMapScript& lobby) {
    lobby.ClosePanel("GuildForum");
    lobby.ReleasePanel("GuildForum");
}

// Decides whether the guild's icon carries a badge. The user record and a guild id other than 0
// are required first, so for a player with guild id 0 the result is false and the four checks
// behind it are not called.
static bool hasNews() {
    return user().userinfo && user().userinfo->guildId != 0 &&
           (user().CAN_GUILD_ATTENDANCE() || user().IS_NEW_GUILDRAID() || user().IS_NEW_GUILDWAR() ||
            user().HAS_GUILD_REWARD());
}

// The strings are the names by which other screens reach these functions through TellLobby(). They
// have to match letter by letter, including the spelling of CloseGuildShopToInventroy, which the
// purchase popup sends.
static const LobbyWay guild({.open = {"OpenGuild", OpenGuild},
                             .close = {"CloseGuild", CloseGuild},
                             .others = {{"CloseGuildShopToInventroy", CloseGuildShopToInventroy},
                                        {"OpenGuildForum", OpenGuildForum},
                                        {"CloseGuildForum", CloseGuildForum}},
                             .panel = "Guild",
                             .menu = ECurrentMenu::Guild,
                             .reopen = [](WorldMapScript& lobby) { lobby.ShowTownMap(); },
                             .townLoads = true,
                             .isOverTown = true,
                             .badge = {&WorldMapScript::GuildNotify, hasNews}});

// ---- The raid ----

static void CloseGuildRaid(WorldMapScript& lobby) {
    // If the panel was not made, the current menu and the portrait stay untouched, so a stray call
    // can't move the player from another menu to Town.
    if (lobby.MadePanel("GuildRaid")) {
        LobbyMenu::current = ECurrentMenu::Town;
        lobby.ClosePanel("GuildRaid");
        // The raid can lie over the guild's screen. While that screen is still shown the portrait
        // stays off, and CloseGuild() turns it on later.
        if (!lobby.IsShown("Guild")) lobby.TellTop("TogglePortrait", true);
    }
    lobby.ReleasePanel("GuildRaid");
}

static const LobbyWay raid({.open = "OpenGuildRaid",
                            .close = {"CloseGuildRaid", CloseGuildRaid},
                            .panel = "GuildRaid",
                            .menu = ECurrentMenu::GuildRaid,
                            .reopen =
                                [](WorldMapScript& lobby) {
                                    // The guild is opened first, so that it lies under the raid
                                    // and is there again when the raid closes. The raid itself is
                                    // opened by message, because this entry holds only the name of
                                    // its opening operation and no function.
                                    OpenGuild(lobby);
                                    lobby.object().send("OpenGuildRaid");
                                },
                            .townLoads = true,
                            .townFirst = true,
                            .isOverTown = true,
                            .hidesMenus = false,
                            .shortcut = {.quest = QUEST_SHORTCUT::GUILDRAID, .whyNot = [] {
                                             // An empty text means that the quest's shortcut may
                                             // lead to the raid. Otherwise the result is the
                                             // reason, already localised.
                                             return user().CAN_GUILDRAID()
                                                        ? std::string()
                                                        : localized("Text_QuestShortcut_CannotMoveGuildRaid");
                                         }}});

// ---- The war ----

static Task<> showGuildWar(Ref<WorldMapScript> lobby, bool openWarBattle) {
    {
        // Loading happens inside this scope, so the busy sign is gone before the panel opens. The
        // lobby is held through a Ref of the coroutine's own, since the caller's reference may not
        // outlast the waiting.
        const BusySign busy;
        // The camp is loaded ahead only for a player with a guild, while the panel of the war is
        // prepared in both cases.
        if (user().userinfo && user().userinfo->guildId != 0)
            co_await UtilFunctions::GetPrefabLoadManager()->LoadAhead("GuildWarCamp");
        co_await WorldMapScript::PreparePanel("GuildWarLobby");
    }
    if (Object* panel = lobby->OpenPanel("GuildWarLobby")) panel->send("Open");
    if (lobby->IsShown("GuildWarLobby")) { // Open() hides the panel again if the war is closed
        lobby->TellTop("TogglePortrait", false);
        lobby->HideMenus();
    }
    // Runs even if Open() has hidden the panel. With openWarBattle set, the name passed here leads
    // on to OpenGuildWarBattle(), which tests for the hidden panel itself.
    lobby->StartFading(false, openWarBattle ? "OpenGuildWarBattle" : "");
}
static void OpenGuildWar(WorldMapScript& lobby, bool openWarBattle) {
    if (!lobby.IsThere("GuildWarLobby")) return;
    // The current menu changes at once, while the panel appears only after showGuildWar() has
    // finished loading.
    LobbyMenu::current = openWarBattle ? ECurrentMenu::GuildWarBattle : ECurrentMenu::GuildWar;
    lobby.start(showGuildWar(lobby, openWarBattle));
}
// A form of OpenGuildWar() without the second argument. It is registered below under the same
// name, so a message without the flag opens the lobby of the war and not the battle.
static void OpenGuildWarLobby(WorldMapScript& lobby) { OpenGuildWar(lobby, false); }
static void CloseGuildWar(WorldMapScript& lobby) {
    if (!lobby.MadePanel("GuildWarLobby")) return;
    LobbyMenu::current = ECurrentMenu::Town;
    lobby.ClosePanel("GuildWarLobby");
    // The portrait is reset only if the panel is really hidden after ClosePanel().
    if (!lobby.IsShown("GuildWarLobby")) lobby.TellTop("SetBasePortrait");
    // With the guild's screen still open underneath, the portrait and the menus stay hidden until
    // CloseGuild() brings them back.
    if (lobby.IsShown("Guild")) return;
    lobby.TellTop("TogglePortrait", true);
    lobby.ShowMenus();
}

// Finds the child GuildWar in the panel once and keeps it in guildWarScriptObj for later calls.
// The result is null if nothing is kept and there is no panel to search, so callers have to test
// it.
static Object* guildWarScript(WorldMapScript& lobby) {
    if (Object* panel = lobby.MadePanel("GuildWarLobby"); panel && !lobby.guildWarScriptObj)
        lobby.guildWarScriptObj = panel->find("GuildWar");
    return lobby.guildWarScriptObj.get();
}
static void OpenGuildWarBattle(WorldMapScript& lobby) {
    // If the lobby of the war is hidden, the war is closed, and GuildWarLobbyScript::Open() has told the player why.
    if (!lobby.IsShown("GuildWarLobby")) return lobby.StartFading(false);
    // Attacks are possible only in the state OffenceTime. In other states the player gets a
    // message and stays in the lobby of the war.
    if (user().GuildWarOpenState() != GuildWarOpenState::OffenceTime) {
        MessageBox::Tell("Text_GuildWar_NotAvailableTimeToAttack");
        return;
    }
    Object* panel = guildWarScript(lobby);
    if (!panel) return;
    UILoadManager::Instance().Open(*panel);
    panel->send("Initialize", false);
    lobby.StartFading(false);
}
static void OpenGuildArenaOppenentDeck(WorldMapScript& lobby) {
    if (Object* panel = guildWarScript(lobby)) panel->broadcast("ShowOpponentDefenceDeckInfo");
}

static const LobbyWay war({.open = {"OpenGuildWar", OpenGuildWar},
                           .close = {"CloseGuildWar", CloseGuildWar},
                           .others = {{"OpenGuildWar", OpenGuildWarLobby},
                                      {"OpenGuildWarBattle", OpenGuildWarBattle},
                                      {"OpenGuildArenaOppenentDeck", OpenGuildArenaOppenentDeck}},
                           .panel = "GuildWarLobby",
                           .menu = ECurrentMenu::GuildWar,
                           .reopen =
                               [](WorldMapScript& lobby) {
                                   // The guild comes first, so that CloseGuildWar() finds it shown
                                   // and returns to it instead of to the town.
                                   OpenGuild(lobby);
                                   OpenGuildWar(lobby, false);
                               },
                           .townLoads = true,
                           .isOverTown = true,
                           .shortcut = {.quest = QUEST_SHORTCUT::GUILDARENA, .whyNot = [] {
                                            return user().CAN_GUILDWAR()
                                                       ? std::string()
                                                       : localized("Text_QuestShortcut_CannotMoveGuildArena");
                                        }}});
// Gives the menu GuildWarBattle a way back after the lobby is loaded again. It has no panel,
// opening or closing function of its own, since the war's entry above covers them. The true passed
// to OpenGuildWar() makes the battle's screen follow the lobby of the war.
static const LobbyWay warBattle({.menu = ECurrentMenu::GuildWarBattle,
                                 .reopen =
                                     [](WorldMapScript& lobby) {
                                         OpenGuild(lobby);
                                         OpenGuildWar(lobby, true);
                                     },
                                 .townLoads = true,
                                 .isOverTown = true});

} // namespace game
