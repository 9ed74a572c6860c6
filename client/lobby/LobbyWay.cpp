#include "client/lobby/LobbyWay.h"

#include <algorithm>
#include <functional>

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/core/Scene.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

const LobbyWay* LobbyWay::To(ECurrentMenu menu) {
    const auto way = std::ranges::find(all(), menu, &LobbyWay::menu);
    return menu == ECurrentMenu::NONE || way == all().end() ? nullptr : *way;
}

const LobbyWay* LobbyWay::To(QUEST_SHORTCUT quest) {
    const auto way = std::ranges::find_if(all(), [&](const LobbyWay* way) { return way->shortcut.quest == quest; });
    return quest == QUEST_SHORTCUT::NONE || way == all().end() ? nullptr : *way;
}

bool LobbyWay::IsClosed() const { return (lock && Tutorial::IsLock(*lock)) || (whyClosed && !whyClosed().empty()); }

std::string LobbyWay::WhyNot() const {
    std::string why = shortcut.whyNot ? shortcut.whyNot() : "";
    if (why.empty() && whyClosed) why = whyClosed();
    if (!why.empty()) return why;
    for (const auto& each : {shortcut.lock, lock})
        if (each && Tutorial::IsLock(*each, &why)) return why.empty() ? localized("Text_NotYet") : why;
    return "";
}

static void openUnpressed(WorldMapScript& lobby, const LobbyWay& way) { LobbyWay::Open(lobby, way, nullptr); }

void LobbyWay::AddOperations() {
    auto add = [](const LobbyWay& way, const LobbyStep& step, auto... standard) {
        if (step.add) step.add();
        else if (step.name && *way.panel) (addOperation(way, step.name, standard), ...);
    };
    for (const LobbyWay* way : all()) {
        add(*way, way->open, &LobbyWay::Open, &openUnpressed);
        add(*way, way->show, &LobbyWay::Show);
        add(*way, way->close, &LobbyWay::Close);
        add(*way, way->back, &LobbyWay::Back);
        for (auto& other : way->others) add(*way, other);
    }
}

void LobbyWay::Reopen(WorldMapScript& lobby) const {
    if (reopen) reopen(lobby);
    else lobby.object().send(Name(std::string_view(open.name)), Receiver::Required);
}

Object* LobbyWay::EntryIn(Object& grid, const char* source, const char* parameters) const {
    if (Object* entry = grid.find(open.name)) return entry;
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) return nullptr;
    const std::string text = format("[{0}]  use={1} panel={2} onClick=none {3}", open.name, source, panel, parameters);
    Object* made = readObjects(text, open.name)[0];
    Object& entry = grid.component<Grid>()->addChild(*made);
    made->destroy();
    entry.setName(open.name);
    entry.component<Button>()->onClick.add(*lobby, Name(std::string_view(open.name)));
    return &entry;
}

static void record(const LobbyWay& way, LobbyWayRow::Records step) {
    const ECurrentMenu menu = way.recorded == ECurrentMenu::NONE ? way.menu : way.recorded;
    if (menu != ECurrentMenu::NONE && (way.records == LobbyWayRow::Both || way.records == step))
        LobbyMenu::current = menu;
}

// Loads the panel while the screen is dimmed, then calls the operation `show`. Without this, the panel's first frame
// would take too long.
static Task<> showWhenPrepared(Ref<WorldMapScript> lobby, std::string panel, Name show) {
    co_await lobby->DarkenFor(WorldMapScript::PreparePanel(panel));
    lobby->callLater(show, 0);
}

// Opens the panel of a LobbyWay that has no `show` function. Reads the panel's template over several frames, since
// reading a large template in one frame would take too long.
static Task<> showWhenRead(Ref<WorldMapScript> lobby, std::reference_wrapper<const LobbyWay> way) {
    {
        const BusySign busy;
        co_await UtilFunctions::GetPrefabLoadManager()->LoadAhead(way.get().panel);
    }
    LobbyWay::Show(*lobby, way);
}

bool LobbyWay::TellsWhyClosed(WorldMapScript& lobby, const Object* pressed) const {
    const Object* anchor = lockAt ? lockAt(lobby) : pressed;
    if (lock && lobby.ShowsLock(*lock, anchor, false, lockToLeft)) return true;
    const std::string why = whyClosed ? whyClosed() : "";
    if (why.empty()) return false;
    if (anchor) UtilFunctions::CreateTooltipBox(anchor->transform().position(), why, false, lockToLeft);
    lobby.ShowTownInstead();
    return true;
}

void LobbyWay::Open(WorldMapScript& lobby, const LobbyWay& way, const Object* pressed) {
    if (way.TellsWhyClosed(lobby, pressed) || !lobby.IsThere(way.panel)) return;
    record(way, OnOpen);
    if (!way.show.name) return (void)lobby.start(showWhenRead(lobby, way));
    lobby.start(showWhenPrepared(lobby, way.panel, Name(std::string_view(way.show.name))));
}

void LobbyWay::Show(WorldMapScript& lobby, const LobbyWay& way) {
    record(way, OnShow);
    lobby.StartFading(false);
    const auto& menu = way.from == Dungeons ? lobby.DungeonSubMenus : lobby.ShopSubMenu;
    if (way.from != Town && menu) UILoadManager::Instance().Close(*menu);
    if (Object* panel = lobby.OpenPanel(way.panel)) {
        if (way.hidesTown) setShown(lobby.TownMap, false);
        if (way.fill) way.fill(*panel);
        else panel->send("Initialize");
    }
    if (way.from == Dungeons) lobby.CloseDungeonToolTip();
    if (way.costs) lobby.TellTop(Name(std::string_view(way.costs)), true);
    lobby.TellTop("TogglePortrait", false);
    if (way.hidesMenus) lobby.HideMenus();
}

void LobbyWay::Close(WorldMapScript& lobby, const LobbyWay& way) {
    if (way.back.name) lobby.StartFading(true, way.back.name);
    else Back(lobby, way);
}

void LobbyWay::Back(WorldMapScript& lobby, const LobbyWay& way) {
    if (way.from != Shops) lobby.StartFading(false);
    lobby.ClosePanel(way.panel);
    if (way.hidesTown) setShown(lobby.TownMap, true);
    if (way.from != Dungeons) {
        if (way.hidesMenus) lobby.ShowMenus();
        lobby.ReturnMap();
    }
    if (way.costs) lobby.TellTop(Name(std::string_view(way.costs)), false);
    lobby.TellTop("TogglePortrait", true);
    if (way.from == Dungeons) lobby.OpenDungeonSubMenu();
    if (way.from == Shops) lobby.OpenShopSubMenu();
    lobby.ReleasePanel(way.panel);
}

} // namespace game
