#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "client/lobby/WorldMapScript.h"
#include "engine/base/Registered.h"
#include "engine/core/Functions.h"

namespace game {

// A member of LobbyWayRow: an operation of the lobby, which templates and messages call by its name. Its function gets
// the lobby and the argument of the message, if any:
//     static void OpenUserForum(WorldMapScript& lobby, int vnum) { ... }
//     .open = {"OpenUserForum", OpenUserForum}
// If only the name is given, the operation gets a standard function, such as LobbyWay::Open.
struct LobbyStep {
    const char* name = nullptr;
    std::function<void()> add;

    LobbyStep() = default;
    LobbyStep(const char* name) : name(name) {}
    template <class F>
    LobbyStep(const char* name, F function) : name(name), add([=] { addOperation(name, +function); }) {}
};

// Describes how the player gets from the lobby to a screen and back. Each feature creates a LobbyWay from such a
// description; client/README.md has an example.
struct LobbyWayRow {
    // `open` darkens the screen and calls `show`, which opens the panel. `close` darkens the screen and calls `back`,
    // which closes the panel. `show` and `back` are optional.
    LobbyStep open, show, close, back;
    std::vector<LobbyStep> others;

    const char* panel = "";
    void (*fill)(Object& panel) = nullptr; // null: sends "Initialize" to the panel

    // The value of LobbyMenu::current that stands for this screen.
    ECurrentMenu menu = ECurrentMenu::NONE;
    // Opens the screen again if LobbyMenu::current is `menu` when the lobby's scene has loaded, for example after a
    // battle. Null: calls `open`.
    void (*reopen)(WorldMapScript& lobby) = nullptr;
    enum Records { Both, OnOpen, OnShow } records = Both; // whether `open`, `show` or both set LobbyMenu::current
    ECurrentMenu recorded = ECurrentMenu::NONE; // if set, becomes LobbyMenu::current instead of `menu`
    bool townLoads = false; // before `reopen`, the town's scenery and heroes are loaded
    bool townFirst = false; // before `reopen`, the town is shown with its notices and offers
    bool isOverTown = false; // the town and its menus can appear behind this screen

    // The town or the sub-menu from which the player opens the screen, and to which he returns. Opening the screen
    // closes the sub-menu.
    enum From { Town, Dungeons, Shops } from = Town;
    bool hidesMenus = true; // hides the lobby's bottomLeftMenu and middleMenu while the screen is open
    bool hidesTown = false; // hides the town's scenery while the screen is open
    const char* costs = nullptr; // an operation of MyInfoScript that shows the needed tickets: "ToggleGoldenCatCost"

    // What locks the screen. The reason is shown beside `lockAt`, or else beside the button that was pressed. If there
    // is neither, `open` ignores `lock`: code that opens the screen without a button has to check WhyNot() first.
    std::optional<Tutorial::LOCK_CATEGORY> lock;
    const Object* (*lockAt)(const WorldMapScript& lobby) = nullptr;
    bool lockToLeft = false; // the box with the reason extends to the left
    std::string (*whyClosed)() = nullptr; // checked besides `lock`: returns why the screen can't open, or an empty text

    // The shortcut that leads from a quest to this screen. Without `overView`, the town is shown first.
    struct Shortcut {
        QUEST_SHORTCUT quest = QUEST_SHORTCUT::NONE;
        std::optional<Tutorial::LOCK_CATEGORY> lock;
        bool overView = false;
        std::string (*whyNot)() = nullptr; // returns why the shortcut is locked; empty: not locked
        ECurrentMenu afterBattle = ECurrentMenu::NONE; // optional: the menu to open if the player comes from a battle
    } shortcut;

    // The badge in the town that shows that this screen has news. Several screens can share a badge.
    struct Badge {
        Ref<Object> WorldMapScript::* mark = nullptr;
        bool (*isNew)() = nullptr;
    } badge;

    // If set, the sub-menu of `from` has a button for this screen. `door` contains the parameters for the template
    // LobbyDoor, for example:
    // "caption=Text_Menu_Garden note=Text_Menu_Garden_Note picture=Doors/Garden"
    const char* door = nullptr;

    // A button in MiddleMenuScript, the town's menu of features that are open only for a time. `entry` contains the
    // parameters for the template LobbyShort, for example:
    // "caption=Text_Menu_Garden icon=icon.wood"
    struct Timed {
        const char* entry = nullptr;
        // Returns the text below the caption, such as the remaining time. nullopt: the button is hidden.
        std::optional<std::string> (*left)() = nullptr;
    } timed;
};

class LobbyWay : public LobbyWayRow, public Registered<LobbyWay> {
public:
    LobbyWay(LobbyWayRow row) : LobbyWayRow(std::move(row)) {}

    static const LobbyWay* To(ECurrentMenu menu); // null if there is none
    static const LobbyWay* To(QUEST_SHORTCUT quest);
    static void AddOperations();

    bool IsClosed() const;
    std::string WhyNot() const; // why a quest's shortcut to this screen is locked; empty: not locked
    // If the screen is locked, shows the reason and returns true.
    bool TellsWhyClosed(WorldMapScript& lobby, const Object* pressed = nullptr) const;
    void Reopen(WorldMapScript& lobby) const;
    // Returns the button for this screen in a grid, and creates the button from the template `source` if needed.
    // Outside the lobby, returns null.
    Object* EntryIn(Object& grid, const char* source, const char* parameters) const;
    bool OpensInventory() const { return ECurrentMenu::Inventory <= menu && menu <= ECurrentMenu::Inventory_Grinder; }
    bool HasNews() const { return badge.isNew && !IsClosed() && badge.isNew(); }

    // The standard functions for `open`, `show`, `close` and `back`.
    static void Open(WorldMapScript& lobby, const LobbyWay& way, const Object* pressed);
    static void Show(WorldMapScript& lobby, const LobbyWay& way);
    static void Close(WorldMapScript& lobby, const LobbyWay& way);
    static void Back(WorldMapScript& lobby, const LobbyWay& way);
};

// Calls an operation of the lobby by its name: TellLobby("CloseCulvert"). Outside the lobby, only returns false.
template <class... A>
bool TellLobby(Name operation, const A&... argument) {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (lobby) lobby->object().send(operation, argument..., Receiver::Required);
    return lobby != nullptr;
}

} // namespace game
