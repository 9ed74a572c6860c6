// Screens and tools that only the developer's console can open.
#include "client/battle/Battle.h"
#include "client/check/SummaryInfo.h"
#include "client/check/TestCenter.h"
#include "client/guild/raid/GuildRaidScript.h"
#include "client/heroes/older/HeroInventory.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/platform/Console.h"
#include "client/records/UserInfo.h"
#include "client/shop/offers/PackageOffers.h"
#include "client/social/FriendScript.h"
#include "client/social/forum/ForumScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/Localization.h"

namespace game {

// Opens the equipment of all heroes. Hides the town's menus until the screen is closed, since it doesn't cover them.
static Task<> showEquipment(WorldMapScript& lobby) {
    lobby.HideMenus();
    lobby.TellTop("TogglePortrait", false);
    const Ref<Object> panel = OpenScreen("BattleEquipment");
    co_await until([panel] { return !panel || !panel->isActive(); });
    lobby.TellTop("TogglePortrait", true);
    lobby.ShowMenus();
}
static void openEquipment() {
    if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript()) lobby->start(showEquipment(*lobby));
    else OpenScreen("BattleEquipment");
}
// Opens the screen of the guild's raid, and in it the pop-up to choose the next raid. The screen's own button for this
// pop-up is always hidden.
static Task<> showNextRaid(WorldMapScript& lobby) {
    LobbyWay::Show(lobby, *LobbyWay::To(ECurrentMenu::GuildRaid));
    const Object* panel = WorldMapScript::MadePanel("GuildRaid");
    const Ref<GuildRaidScript> raid = panel ? panel->component<GuildRaidScript>() : nullptr;
    co_await until([raid] { return !raid || !raid->object().isActive() || raid->raidInfo; });
    if (raid && raid->object().isActive()) raid->OnDungeonSelectButton();
}
static void chooseNextRaid() {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) return;
    if (user().userinfo->guildId == 0) MessageBox::Tell("Text_NoGuildMember");
    else lobby->start(showNextRaid(*lobby));
}
static void openBoard() {
    ForumScript* board = OpenScreen<ForumScript>("CommunityBoard");
    if (board) board->Open(nullptr, localized("Text_Forum_Title"), 1);
}
static void openLenders() {
    if (Object* panel = GetScreen("SelectBattleFriend")) panel->show(); // its own back button hides it again
}
// Plays the opening that new players see.
static void playOpening() {
    if (const Object* opening = loadTemplate("story/Opening")) clone(*opening);
}
static void showFrameRate() {
    static Ref<Object> shown;
    if (shown) return shown->destroy();
    shown = World::make("FrameRate");
    shown->add<SummaryInfo>();
}
static void testBattle() {
    if (Battle* battle = Battle::Current()) battle->object().need<TestCenter>();
}

static const ConsoleCommand commands[] = {
    {"Heroes", [] { OpenScreen<HeroInventory>(); }},
    {"Hero", [] { OpenScreen("HeroPanel"); }},
    {"Equipment", openEquipment},
    {"Friends", [] { OpenScreen<FriendScript>("OlderFriends"); }},
    {"Lenders", openLenders},
    {"Tower", [] { OpenScreen("TowerDoors"); }},
    {"Next raid", chooseNextRaid},
    {"Board", openBoard},
    {"Gear offer", [] { openOffer(PackageOffer::Equipment); }}, // opens at most once a day
    {"Cards", [] { OpenScreen("CardGallery"); }},
    {"Pop-ups", [] { OpenScreen("PopupGallery"); }},
    {"Opening", playOpening},
    {"Hero places", [] { OpenScreen("HeroPlaces"); }},
    {"Stage chart", [] { OpenScreen("StageChart"); }},
    {"Hero lists", [] { OpenScreen("HeroColumns"); }},
    {"Mail titles", [] { OpenScreen("MailTitles"); }},
    {"Frames", showFrameRate},
    {"Test fight", testBattle},
};

} // namespace game
