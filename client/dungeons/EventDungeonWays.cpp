// How the lobby opens and closes the screens of element dungeons, soul dungeons, ambushes and visiting heroes.
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"

namespace game {

// Only starts the fade and hands on the name of the next step, which elements registers below. The
// panels are swapped there, not here.
static void CloseEventDungeon(WorldMapScript& lobby) { lobby.StartFading(true, "SwitchEventDungeonToMap"); }

static void SwitchEventDungeonToMap(WorldMapScript& lobby) {
    using enum ECurrentMenu;
    // Copied before the calls below, so the choice of the way back rests on the menu that was
    // current on entry, whatever closing a panel does to it.
    const ECurrentMenu menu = LobbyMenu::current;
    lobby.StartFading(false);
    lobby.ClosePanel("PropDungeon");
    if (menu == PropDungeon || menu == Soul) {
        // Matches LobbyWay::Dungeons, the place from which elements and souls are entered.
        lobby.OpenDungeonSubMenu();
    } else if (menu == HeroAdvent || menu == Guerilla) {
        // Guerilla was drawn in PropDungeon, closed above, and advent in its own panel. Both kinds
        // are entered with townFirst, so they return to the map and not to the sub menu.
        lobby.ClosePanel("HeroAdvent");
        lobby.ReturnMap();
    }
    // Released last and for whichever menu was current, so neither panel is given up while the
    // branches above still work with it.
    lobby.ReleasePanel("PropDungeon");
    lobby.ReleasePanel("HeroAdvent");
}

// A function of its own, and not just a name as for the other three ways, because the top has to
// be told before the panel is shown.
static void ShowHeroAdventDungeon(WorldMapScript& lobby) {
    lobby.TellTop("SetAdventExpression");
    LobbyWay::Show(lobby, *LobbyWay::To(ECurrentMenu::HeroAdvent));
}

static const Object* timedMenu(const WorldMapScript& lobby) { return lobby.middleMenu.get(); }

// Carries the closing steps for all four ways of this file: the panels of the other three send
// CloseEventDungeon too, so these two entries must stay even if elements changes.
static const LobbyWay elements({.open = "OpenPropDungeon",
                                .show = "ShowPropDungeon",
                                .others = {{"CloseEventDungeon", CloseEventDungeon},
                                           {"SwitchEventDungeonToMap", SwitchEventDungeonToMap}},
                                .panel = "PropDungeon",
                                .fill = [](Object& panel) { panel.send("Initialize", WORLD_TYPE::PROP); },
                                .menu = ECurrentMenu::PropDungeon,
                                .records = LobbyWay::OnShow,
                                .from = LobbyWay::Dungeons,
                                .shortcut = {QUEST_SHORTCUT::PROP, Tutorial::LOCK_CATEGORY::PROP_DUNGEON}});

// Shares the PropDungeon panel with elements and guerilla. The world type sent by fill is what
// makes PropDungeonScript show the soul tabs.
static const LobbyWay souls({.open = "OpenSoulDungeon",
                             .show = "ShowSoulDungeon",
                             .panel = "PropDungeon",
                             .fill = [](Object& panel) { panel.send("Initialize", WORLD_TYPE::SOUL); },
                             .menu = ECurrentMenu::Soul,
                             .from = LobbyWay::Dungeons,
                             .shortcut = {QUEST_SHORTCUT::SOUL, Tutorial::LOCK_CATEGORY::SOUL_DUNGEON},
                             .badge = {&WorldMapScript::DungeonNotify, [] { return user().CAN_PLAY_SOULDUNGEON(); }}});

// Has no shortcut to carry a lock category, so the lock is named directly, together with the
// object it belongs to.
static const LobbyWay guerilla({.open = "OpenGuerillaDungeon",
                                .show = "ShowGuerillaDungeon",
                                .panel = "PropDungeon",
                                .fill = [](Object& panel) { panel.send("Initialize", WORLD_TYPE::GUERILLA); },
                                .menu = ECurrentMenu::Guerilla,
                                .townFirst = true,
                                .lock = Tutorial::LOCK_CATEGORY::GUERILLA_DUNGEON,
                                .lockAt = timedMenu});

// Needs no fill, as HeroAdventScript serves a single world type and its Initialize takes no
// argument.
static const LobbyWay advent({.open = "OpenHeroAdventDungeon",
                              .show = {"ShowHeroAdventDungeon", ShowHeroAdventDungeon},
                              .panel = "HeroAdvent",
                              .menu = ECurrentMenu::HeroAdvent,
                              .townFirst = true,
                              .lock = Tutorial::LOCK_CATEGORY::HEROADVENT,
                              .lockAt = timedMenu,
                              .shortcut = {QUEST_SHORTCUT::ADVENT, Tutorial::LOCK_CATEGORY::HEROADVENT, true}});

} // namespace game
