#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "client/lobby/WorldMapScript.h"
#include "engine/base/Registered.h"
#include "engine/core/Functions.h"

namespace game {

// An operation of the lobby: templates and messages reach it by its name. The function gets the lobby, and the argument
// of the message if it has one:
//     static void OpenUserForum(WorldMapScript& lobby, int vnum) { ... }
//     .open = {"OpenUserForum", OpenUserForum}
// With a name alone it is the standard step of its way.
struct LobbyStep {
    const char* name = nullptr;
    std::function<void()> add;

    LobbyStep() = default;
    LobbyStep(const char* name) : name(name) {}
    template <class F>
    LobbyStep(const char* name, F function) : name(name), add([=] { addOperation(name, +function); }) {}
};

// The way from the lobby to a screen and back. The feature that has the screen declares it in a source of its own, and
// nothing else has to know it; client/README.md has an example.
struct LobbyWayRow {
    // `open` darkens the picture, `show` opens the panel, `close` darkens the picture again, `back` closes the panel.
    // Without `show`, the panel opens at once. Without a panel, `open` is an operation that the lobby has already.
    LobbyStep open, show, close, back;
    std::vector<LobbyStep> others; // with functions of their own

    const char* panel = "";
    void (*fill)(Object& panel) = nullptr; // null: sends "Initialize"

    // The menu with which the lobby opens this way again when its scene is loaded, and what it does for that.
    ECurrentMenu menu = ECurrentMenu::NONE;
    void (*reopen)(WorldMapScript& lobby) = nullptr; // null: `open`
    enum Records { Both, OnOpen, OnShow } records = Both; // the steps that record the menu
    ECurrentMenu recorded = ECurrentMenu::NONE; // in place of `menu`
    bool townLoads = false; // the place and the heroes are loaded before
    bool townFirst = false; // the town greets the player before
    bool isOverTown = false; // the town stays below it

    // Where it begins and ends. Entries of a sub-menu close it, and lead back to it.
    enum From { Town, Dungeons, Shops } from = Town;
    bool hidesMenus = true; // those at the bottom and in the middle
    bool hidesTown = false; // the place of the town is not drawn
    const char* costs = nullptr; // "ToggleArenaCost": what the bar at the top shows in place of gold and crystals

    // What keeps it closed. The reason is shown at `lockAt`, or else at the button that was pressed. A lock does not hold up
    // code that opens the way without a button: it asks WhyNot() before.
    std::optional<Tutorial::LOCK_CATEGORY> lock;
    const Object* (*lockAt)(const WorldMapScript& lobby) = nullptr;
    bool lockToLeft = false; // the reason extends to the left
    std::string (*whyClosed)() = nullptr; // what else keeps it closed, such as the server; empty: nothing

    // The short way from a quest. It leaves the quests for the town, or else opens over the present view.
    struct Shortcut {
        QUEST_SHORTCUT quest = QUEST_SHORTCUT::NONE;
        std::optional<Tutorial::LOCK_CATEGORY> lock;
        bool overView = false;
        std::string (*whyNot)() = nullptr; // empty: it is open
        ECurrentMenu afterBattle = ECurrentMenu::NONE; // with which the lobby opens it then, in place of `menu`
    } shortcut;

    // The mark in the town that tells of something new here.
    struct Badge {
        Ref<Object> WorldMapScript::* mark = nullptr;
        bool (*isNew)() = nullptr;
    } badge;

    // An entry of its own in the sub-menu of dungeons or shops, as parameters of the template LobbyDoor:
    // "caption=Text_Menu_Garden note=Text_Menu_Garden_Note picture=Doors/Garden"
    const char* door = nullptr;

    // An entry of its own among what is open only for a time, as parameters of the template LobbyShort:
    // "caption=Text_Menu_Garden icon=icon.wood"
    struct Timed {
        const char* entry = nullptr;
        std::optional<std::string> (*left)() = nullptr; // the text below the caption; nullopt while it is closed
    } timed;
};

class LobbyWay : public LobbyWayRow, public Registered<LobbyWay> {
public:
    LobbyWay(LobbyWayRow row) : LobbyWayRow(std::move(row)) {}

    static const LobbyWay* To(ECurrentMenu menu); // null if there is none
    static const LobbyWay* To(QUEST_SHORTCUT quest);
    static void AddOperations(); // to the lobby's class

    bool IsClosed() const;
    std::string WhyNot() const; // why quests do not lead here yet; empty: they do
    bool TellsWhyClosed(WorldMapScript& lobby, const Object* pressed = nullptr) const; // false: it is open
    void Reopen(WorldMapScript& lobby) const;
    // Its button in a grid, made by the first call from a template and its parameters. Null outside the lobby.
    Object* EntryIn(Object& grid, const char* source, const char* parameters) const;
    bool OpensInventory() const { return ECurrentMenu::Inventory <= menu && menu <= ECurrentMenu::Inventory_Grinder; }
    bool HasNews() const { return badge.isNew && !IsClosed() && badge.isNew(); }

    // The standard steps, for functions that do more.
    static void Open(WorldMapScript& lobby, const LobbyWay& way, const Object* pressed);
    static void Show(WorldMapScript& lobby, const LobbyWay& way);
    static void Close(WorldMapScript& lobby, const LobbyWay& way);
    static void Back(WorldMapScript& lobby, const LobbyWay& way);
};

// Calls an operation of the lobby by name: TellLobby("CloseCulvert"). Returns false, and does nothing, outside the lobby.
template <class... A>
bool TellLobby(Name operation, const A&... argument) {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (lobby) lobby->object().send(operation, argument..., Receiver::Required);
    return lobby != nullptr;
}

} // namespace game
