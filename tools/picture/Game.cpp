#include "tools/picture/Game.h"

#include <algorithm>
#include <filesystem>

#include "client/assets/AssetBundleManager.h"
#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/battle/Battle.h"
#include "client/battle/entry/LobbyRoad.h"
#include "client/boot/StartGame.h"
#include "client/data/GameDataTable.h"
#include "client/data/SpecialUnits.h"
#include "client/data/Stages.h"
#include "client/emulation/Beginning.h"
#include "client/lobby/Greetings.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/InventoryMenu.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/Party.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/shop/offers/PackageOffers.h"
#include "client/story/tutorial/TutorialScript.h"
#include "client/ui/Screens.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/DateTime.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/Template.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "tools/picture/Sounds.h"
#include "tools/picture/Steps.h"

using namespace engine;

namespace picture {

bool isShown(std::string_view name) {
    Object* object = findObject(name);
    return object && object->isActive();
}

// Creates a new player who has won the stages of the story up to `last`, such as "1-2"; "0-0": none.
static Task<> liveUntil(std::string last) {
    using namespace game;
    auto& player = *UserDataManager::Instance;
    co_await player.account().Login("", true, "", {});
    co_await player.account().SetNickname("Tilda", {});
    const auto end = split(last, '-');
    // Before stage 1-1, the tutorial makes each player summon a hero. "0-0" is a player who has not done that yet.
    if (end.at(0) != "0") {
        player.userSummonResourceInformation->normal_scroll--;
        co_await player.shop().SummonHero(SUMMON_TYPE::NORMAL_SCROLL, 0, {}, false);
    }
    for (auto& row : GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::DUNGEON)) {
        if (std::pair(row.act, row.stage) > std::pair(toInt(end.at(0)), toInt(end.at(1)))) break;
        if (!player.userinfo || row.difficulty != DUNGEON_DIFFICULTY::EASY) continue;
        player.userinfo->dungeonCost += row.cost;
        co_await player.world().DungeonEnter(row.world, row.act, row.stage, make<Party>(), row.difficulty, false, {});
        co_await player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr, {});
        // In the game, the result screen adds this scroll.
        if (row.act == 1 && row.stage == 4) player.userSummonResourceInformation->rare_scroll++;
    }
}

// Opens the title at the same date and with the same random numbers each time, so that pictures can be compared with
// earlier ones.
static void startTitle(const Wish& wish) {
    DateTime::setClock(DateTime(2026, 12, 18, 9));
    gameRandom().seed(static_cast<uint64_t>(wish.seed));
    listen(wish);
    game::Beginning::startsNew = !wish.won.empty();
    if (!game::StartGame(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package"))
        throw Error("there is no package beside this program");
    game::Greetings::areOn = game::Lessons::areOn = false;
    loadScene("Title");
    runUntil("the title", [] { return isShown("Touch"); });
}

void showTitle(const Wish& wish) {
    startTitle(wish);
    startGraphics(wish);
    beginSound();
}

void startGame(const Wish& wish) {
    startTitle(wish);
    if (!wish.won.empty()) {
        auto life = game::UserDataManager::Instance->start(liveUntil(wish.won));
        runUntil("stage " + wish.won, [&] { return !life.isRunning(); });
    }
    findObject("Touch")->send("OnClick");
    runUntil("the lobby", [] { return currentScene() == "WorldMap" && !isShown("Loading_PageDoor"); });
}

Task<> enterScene(std::string scene) {
    auto load = co_await game::AssetBundleManager::Instance().LoadScene(scene);
    load->allow();
    co_await load->done();
}

void startGraphics(const Wish& wish) {
    if (Graphics::start(
            {.mode = Graphics::Mode::Offscreen, .width = wish.width, .height = wish.height, .samples = 4}) ==
        Graphics::Mode::None)
        throw Error("OpenGL does not start: install the package libgl1-mesa-dri");
    Graphics::setQuality(wish.quality);
}

// Returns the account's IDs of up to five heroes, one for each hero in wish.party. If the account has none of these
// heroes, returns any other hero.
std::vector<int64_t> ownHeroes(const Wish& wish) {
    const auto& owned = game::UserDataManager::Instance->charInfo;
    std::vector<int64_t> ids;
    for (int number : wish.party)
        for (auto& [id, hero] : *owned)
            if (hero->vnum == number && ids.size() < 5) {
                ids.push_back(id);
                break;
            }
    for (auto& [id, hero] : *owned)
        if (ids.empty()) ids.push_back(id);
    return ids;
}

// Joins the first guild that the game recommends, since this guild accepts every player.
Task<> joinGuild() {
    game::UserDataManager& player = *game::UserDataManager::Instance;
    const auto guilds = co_await player.guild().GetGuildRecommentList(true);
    co_await player.guild().RequestGuildJoin(guilds->front()->id);
}

static void openForStage(const std::string& screen, const std::string& stage) {
    using namespace game;
    const auto parts = split(stage, '-');
    if (parts.size() < 3) throw ArgumentError("a stage is written DUNGEON-1-3");
    const PartyScreen::Request request = {.world = toEnum<WORLD_TYPE>(parts[0]),
                                          .act = toInt(parts[1]),
                                          .stage = toInt(parts[2]),
                                          .difficulty = parts.size() > 3 ? toEnum<DUNGEON_DIFFICULTY>(parts[3])
                                                                         : DUNGEON_DIFFICULTY::EASY};
    auto progress = UserDataManager::Instance->start(UserDataManager::Instance->world().GetWorldInfo(request.world));
    runUntil("the stages", [&] { return !progress.isRunning(); });
    if (screen == PartyScreen::panel) LobbyRoad::OpenBattleParty(request);
    else LobbyRoad::OpenBattleInfo(request.world, request.act, request.stage, request.difficulty);
}

// Opens a screen from the lobby as players do, so that the screen gets the data that it needs. Returns false if the
// lobby does not lead to this screen.
static bool openByLobby(const std::string& name) {
    using namespace game;
    const auto way = std::ranges::find_if(LobbyWay::all(), [&](auto& way) { return way->panel == name; });
    if (name == InventoryMenu::panel) UtilFunctions::GetWorldMapScript()->ShowHeroInventory(true);
    else if (name == "ScenarioReplayPanel") UtilFunctions::CreateScenarioReplayPanel();
    else if (name == UtilFunctions::crystalShopAssetName) TellLobby("OpenCrystalShop");
    else if (name == "World" || name == "WorldUI") TellLobby("SwitchTownToWorldMap");
    else if (name == "UserForum") TellLobby("OpenUserForum", storyHeroNumber); // this screen needs a hero
    else if (way != LobbyWay::all().end() && !(*way)->IsClosed()) TellLobby(Name(std::string_view((*way)->open.name)));
    else return false;
    const UILoadManager& screens = UILoadManager::Instance();
    runUntil("the screen", 20, [&] { return isShown(name) || screens.view || !screens.OpenPanels().empty(); });
    run(1.5); // the lobby darkens the picture while a screen opens
    return true;
}

// Opens an offer of the shop. If the shop makes this offer only on some days of the week, the clock moves on to the
// next such day. Returns false if the screen is no offer.
static bool openAsOffer(const std::string& name) {
    using namespace game;
    for (PackageOffer offer : enumValues<PackageOffer>()) {
        const auto& row = offerRow(offer);
        if (name != row.panel) continue;
        UtilFunctions::RemoveStoredDateTimeKey(row.shownKey);
        const bool isAttendance = offer == PackageOffer::Attendance;
        for (int days = 0; days < 7; days++) {
            if (isAttendance ? openAttendanceOffer(row.products[0]) : openOffer(offer)) return true;
            DateTime::advanceClock(TimeSpan::days(1));
        }
    }
    return false;
}

static void openScreen(const std::string& name) {
    using namespace game;
    if (openByLobby(name) || openAsOffer(name)) return;
    Object* source = UtilFunctions::GetPrefabLoadManager()->GetPrefab(name);
    if (!source) throw Error("the screen cannot be opened");
    bool isFilled = false, fillsItself = false;
    for (Component& component : source->components()) {
        size_t count = 0;
        const Operation* initialize = component.kind().info->operations("Initialize", count);
        for (isFilled |= count > 0; count > 0; count--) fillsItself |= !(initialize++)->parameter;
    }
    const bool hasPlace = source->below<Camera>(Hidden::Include); // the screen has its own camera and scenery
    if (hasPlace && !fillsItself) clone(*source).show();
    else if (isFilled) OpenScreen(name);
    else UILoadManager::Instance().Open(*GetScreen(name));
}

void showInGame(const Wish& wish, const std::string& path) {
    startGame(wish);
    if (wish.hasParty) {
        using namespace game;
        *UserDataManager::Instance->GetParty(PARTY_TYPE::DUNGEON) = Party(0, ownHeroes(wish));
        WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
        auto placing = hub->start(hub->LoadPaties(true));
        runUntil("the heroes", [&] { return !placing.isRunning(); });
    }
    if (wish.isMember) {
        const auto joining = game::UserDataManager::Instance->start(joinGuild());
        runUntil("the guild", [&] { return !joining.isRunning(); });
    }
    if (wish.friendId) {
        game::UtilFunctions::GetWorldMapScript()->OpenOtherUser(wish.friendId);
        runUntil("the friend", [] { return game::WorldMapScript::visitOtherUserFI != nullptr; });
        World::run(30);
        runUntil("the town", [] { return currentScene() == "WorldMap" && !isShown("Loading_PageDoor"); });
    }
    startGraphics(wish); // nothing before this has to be drawn
    beginSound();
    const std::string inKind = path.substr(path.find('/') + 1, path.rfind('.') - path.find('/') - 1);
    const std::string name = inKind.substr(inKind.rfind('/') + 1);
    if (path.starts_with("templates/")) {
        if (!wish.stage.empty()) openForStage(name, wish.stage);
        else openScreen(name);
    } else if (name != currentScene()) {
        World::onSceneLoaded([](auto&) { // shows the scenery, but begins no battle
            if (game::Battle* battle = game::Battle::Current()) battle->TestGame = true;
        });
        auto entering = game::AssetBundleManager::Instance().start(enterScene(inKind));
        runUntil("the scene", [&] { return !entering.isRunning(); });
        if (entering.hasFailed()) throw Error("the scene is broken");
        if (game::Battle::Current()) game::UtilFunctions::GetUIRoot()->hide();
    }
}

} // namespace picture
