/*
 * Fills a grid with sample rewards and opens pop-ups on request, so that they can be looked at
 * without earning anything. Initialize copies one slot for each reward. OnOpen looks up the name
 * of the pressed button in a table of actions and runs the one it finds. Some actions show made-up
 * data from `received` or from literals, others the first hero, item or rune of the player.
 */
#include "client/check/PopupGallery.h"

#include <algorithm>
#include <functional>
#include <map>

#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/RewardKind.h"
#include "client/heroes/CommonHeroPopup.h"
#include "client/heroes/HeroInfoScript.h"
#include "client/items/CommonRewardPopup.h"
#include "client/items/ItemInfoScript.h"
#include "client/items/RewardPopupScript.h"
#include "client/items/RewardSlot.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/InfoPopup.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"

namespace game {

static const RewardInfo rewards[] = {
    {REWARD_TYPE::HERO, "87400", "5"},
    {REWARD_TYPE::HERO, "1102", "6"},
    {REWARD_TYPE::ITEM, "SWORD", "1"},
    {REWARD_TYPE::ITEM, "RING", ""},
    {REWARD_TYPE::RUNE, "Rune1", "1"},
    {REWARD_TYPE::RUNE, "Rune6", ""},
    {REWARD_TYPE::GRINDER, "14"},
    {REWARD_TYPE::GOLD, "15000"},
    {REWARD_TYPE::CASH, "50"},
    {REWARD_TYPE::SOUL_COIN, "25"},
    {REWARD_TYPE::FRIENDSHIP, "10"},
    {REWARD_TYPE::HONOR, "5"},
    {REWARD_TYPE::KEY, "30"},
    {REWARD_TYPE::ARENA_KEY, "3"},
    {REWARD_TYPE::GOLDEN_TICKET, "1"},
    {REWARD_TYPE::GEM_RED, "3", "5"},
    {REWARD_TYPE::GEM_RAINBOW, "1", "2"},
    {REWARD_TYPE::SOULSTONE_BLUE, "7"},
    {REWARD_TYPE::NORMAL_SCROLL, "2"},
    {REWARD_TYPE::RARE_SCROLL, "1"},
    {REWARD_TYPE::EVENT_SCROLL, "5", "1"},
    {REWARD_TYPE::SELECT_SCROLL, "4", "1"},
    {REWARD_TYPE::EXP2X, "1440"},
    {REWARD_TYPE::GUILD_POINT, "80"},
    {REWARD_TYPE::COSTUME, "1101"},
    {REWARD_TYPE::SELECT_ITEM_RING, "5", "LEGEND"},
};

void PopupGallery::Initialize() {
    std::vector<RewardInfo> shown(std::begin(rewards), std::end(rewards));
    // The count runs over `shown`, not `rewards`, so a kind added here is not added twice. Only
    // counted kinds are taken, since both values are the plain number 3.
    for (const RewardKind* kind : RewardKind::all()) // features can add kinds that `rewards` lacks
        if (kind->isCounted() && std::ranges::count(shown, kind->type, &RewardInfo::reward) == 0)
            shown.push_back({kind->type, "3", "3"});
    for (auto& reward : shown)
        grid->addChild(slot->object()).component<RewardSlot>()->Initialize(reward.reward, reward.value0, reward.value1);
    // The slot is the pattern for the copies and shows no reward itself, so it is hidden once the
    // last copy is made.
    slot->object().hide();
}

// `kinds` is a switch rather than an exact count: below 4 the result has only a hero, gold and
// cash, from 4 on every field set below. So received(3) fills a short pop-up and received(12) a
// full one.
static RewardInformation received(int kinds) {
    RewardInformation all;
    auto hero = make<CharacterInformation>();
    hero->vnum = 87400;
    hero->star_rate = 5;
    auto item = make<NewItemInformation>();
    item->itemType = ITEM_TYPE::SWORD;
    item->star_rate = 4;
    item->grade = ITEM_GRADE::HEROIC;
    auto rune = make<RuneInformation>();
    rune->itemType = RUNE_TYPE::Rune2;
    rune->grade = RUNE_GRADE::RARE;
    all.HERO = {hero};
    all.GOLD = 15000;
    all.CASH = 50;
    if (kinds < 4) return all;
    all.ITEM = {item};
    all.RUNE = {rune};
    all.DUNGEON_COST = 30;
    all.RARE_SCROLL = 1;
    all.SOUL_COIN = 20;
    all.GEM = {{"red_3", 5}, {"blue_1", 12}};
    all.HONOR = 3;
    all.FRIENDSHIP = 10;
    auto stone = make<GrinderInformation>();
    stone->set_type = ITEM_SET::SetATK;
    stone->grade = ITEM_GRADE::HEROIC;
    all.GRINDER = {stone};
    all.COSTUME = {make<CostumeInformation>(CostumeInformation{1101})};
    // EXP2X is a point in time, here 1440 minutes or one day from now, so the amount gained is
    // given apart in gainedMinutes. Guild points also come as two numbers, 500 and 30.
    all.EXP2X = UserDataManager::Now().addMinutes(1440);
    all.gainedMinutes = 1440;
    all.GUILD_POINT = 500;
    all.gainedGuildPoints = 30;
    all.EVENT_ITEM_00 = 4;
    all.USER_EXP = 250;
    return all;
}

// Opens a small panel about a hero or an item, where the player has touched the screen.
template <class T, class Record>
static void hint(const char* name, const Shared<Record>& about) {
    if (Object* panel = GetScreen(name)) panel->component<T>()->Open(about);
}

void PopupGallery::OnOpen(Button* button) {
    using namespace UtilFunctions;
    // Passes its arguments on as they are, so one helper serves each form of Initialize used
    // below: a reward with one or two texts, or two numbers such as 120 and 60.
    const auto rewardPopup = [](const auto&... what) {
        CreateCommonRewardPopup(*GetModalParent())->component<CommonRewardPopup>()->Initialize(what...);
    };
    const auto popup = [](const char* name, const auto& about) {
        InfoPopup::Open(loadTemplate(name))->send("Initialize", about);
    };
    const auto heroPopup = [&](const HeroPopupInfo& info) { popup("boxes/HeroPopup", info); };
    // This is the player's own record, not a copy: "LevelUp" sets its event flag and "LevelGifts"
    // sets the level to 45, and closing the gallery doesn't undo either.
    auto& player = user();
    // The keys must match the object names of the buttons; `at` below throws for a name that is
    // not here. The actions capture by reference, which holds because the table lives only within
    // this call and the action runs before it ends.
    const std::map<std::string, std::function<void()>> popups = {
        {"LevelUp", [&] { player.hasUserLevelUpEvent = true, player.ShowUserLevelUpResult(); }},
        {"LevelGifts", [&] { player.userinfo->level = 45, CreateLevelUpRewardPanel(true); }},
        {"Reward", [&] { rewardPopup(received(3), localized("Text_Success"), localized("Text_Today")); }},
        {"Rewards", [&] { rewardPopup(received(12), localized("Text_Success")); }},
        {"RewardList",
         [&] {
             const std::vector<RewardPopupScript::RewardData> gifts = {{REWARD_TYPE::GOLD, 15000},
                                                                       {REWARD_TYPE::CASH, 50},
                                                                       {REWARD_TYPE::KEY, 30}};
             OpenPopup<RewardPopupScript>("RewardList", localized("Text_Mail_Attendance"), localized("Text_Today"),
                                          localized("Text_CashBonusRemainDay", 29), gifts);
         }},
        {"GuildPoints", [&] { rewardPopup(120, 60); }},
        {"Hero", [&] { heroPopup({.hero = player.charInfo->begin()->second, .bShowActiveSkillLevel = true}); }},
        {"Monster",
         [&] {
             const auto& tables = GameDataTable::Instance();
             auto monsters = tables.GetMonsterInfosForStage(WORLD_TYPE::DUNGEON, DUNGEON_DIFFICULTY::EASY, 1, 8);
             // Prefabs are loaded for the whole stage before the boss is picked. Only the first
             // boss is shown; a stage without one opens nothing.
             tables.LoadPrefabs(monsters);
             for (auto& monster : monsters)
                 if (monster->monsterType == MonsterType::Boss)
                     return heroPopup({.mob = monster, .bShowActiveSkillLevel = true});
         }},
        {"Item", [&] { popup("boxes/ItemPopup", player.newItemInfo->begin()->second); }},
        {"Rune", [&] { popup("boxes/RunePopup", player.runeInfo->begin()->second); }},
        {"HeroHint", [&] { hint<HeroInfoScript>("HeroInfoPanel", player.charInfo->begin()->second); }},
        {"ItemHint", [&] { hint<ItemInfoScript>("ItemInfoPanel", player.newItemInfo->begin()->second); }},
    };
    popups.at(button->object().name())();
}

void PopupGallery::OnClose() { CloseScreen(object()); }

REGISTER(PopupGallery, Component) {
    FIELDS(grid, slot);
    OPERATIONS(Initialize, OnOpen, OnClose);
}

} // namespace game
