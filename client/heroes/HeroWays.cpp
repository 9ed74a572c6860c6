// Lets the player open the heroes' screen, its menus, and the screen for combining heroes (HeroMix) from the lobby.
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"

namespace game {

static const LobbyWay heroes({.menu = ECurrentMenu::Inventory,
                              .reopen = [](WorldMapScript& lobby) { lobby.ShowHeroInventory(true); },
                              .badge = {&WorldMapScript::HeroNotify, [] { return user().HasNewHeroEvent(); }}});
static const LobbyWay fusion({.open = "OpenHeroFusionInventory",
                              .menu = ECurrentMenu::Inventory_HeroFusion,
                              .shortcut = {.quest = QUEST_SHORTCUT::HERO_FUSION, .overView = true}});
static const LobbyWay awakening({.open = "OpenHeroAwakeInventory",
                                 .menu = ECurrentMenu::Inventory_HeroAwake,
                                 .shortcut = {.quest = QUEST_SHORTCUT::HERO_AWAKE, .overView = true}});
static const LobbyWay transcendence({.open = "OpenHeroTransInventory",
                                     .menu = ECurrentMenu::Inventory_HeroTrans,
                                     .shortcut = {.quest = QUEST_SHORTCUT::HERO_TRANS, .overView = true}});

static const LobbyWay mixing({.open = "OpenHeroMix",
                              .show = "ShowHeroMix",
                              .close = "CloseHeroMix",
                              .back = "SwitchHeroMixToMap",
                              .panel = "HeroMix",
                              .menu = ECurrentMenu::HeroMix,
                              .records = LobbyWay::OnOpen,
                              .from = LobbyWay::Shops,
                              .lock = Tutorial::LOCK_CATEGORY::ETC,
                              .lockAt = [](const WorldMapScript& lobby) { return lobby.ShopEntry("Craft"); },
                              .lockToLeft = true,
                              .shortcut = {QUEST_SHORTCUT::HERO_MIX}});

} // namespace game
