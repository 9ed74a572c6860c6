// Everything that players buy or wear must make a difference: in a fight, or in what they own on the next day.
#include <algorithm>
#include <map>

#include <gtest/gtest.h>

#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/model/Money.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

// What the heroes of a party wear. Only the first one has a costume, since it fits only him.
struct Outfit {
    std::string name;
    RUNE_TYPE rune = RUNE_TYPE::NONE;
    RUNE_STAT runeStat = RUNE_STAT::NONE;
    ITEM_STAT itemStat = ITEM_STAT::NONE;
    ITEM_SET set = ITEM_SET::NONE;
    int costume = 0;
    int first = 1100; // the kind of the first hero
};

std::vector<Outfit> allOutfits() {
    Emulation device;
    const auto& tables = GameDataTable::Instance();
    std::vector<Outfit> outfits;
    for (auto type : enumValues<RUNE_TYPE>())
        if (type != RUNE_TYPE::NONE)
            for (auto stat : tables.GetAvailableRuneStatInfo(type, false))
                outfits.push_back({.name = enumText(stat) + " of a rune", .rune = type, .runeStat = stat});
    for (auto stat : enumValues<ITEM_STAT>())
        if (stat != ITEM_STAT::NONE) outfits.push_back({.name = enumText(stat) + " of items", .itemStat = stat});
    for (auto set : enumValues<ITEM_SET>())
        if (set != ITEM_SET::NONE) outfits.push_back({.name = enumText(set), .set = set});
    for (auto& offer : tables.GetShopCostumeAllDatas())
        outfits.push_back({.name = format("costume {0}", offer->id), .costume = offer->id, .first = offer->HeroVnum});
    return outfits;
}

std::vector<Shared<CharacterInformation>> dressedParty(const UserDataManagerStandalone& player, const Outfit& outfit) {
    std::vector<Shared<CharacterInformation>> party;
    for (const int vnum : {outfit.first, 3100, 28200, 28500, 29500}) {
        CharacterInformation& hero = *party.emplace_back(player.CreateCharacter(vnum, 6, 30));
        hero.ITEMS = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
        hero.RUNES = make<OrderedMap<int64_t, Shared<RuneInformation>>>();
        hero.cnum = party.size() == 1 ? outfit.costume : 0;
        if (outfit.rune != RUNE_TYPE::NONE) {
            const auto rune =
                player.CreateNewRuneWithFixedMainStat(outfit.rune, RUNE_GRADE::LEGEND, outfit.runeStat, 1);
            for (auto& option : rune->options()) option.stat = RUNE_STAT::NONE;
            hero.RUNES->set(hero.runeSlot0 = rune->id, rune);
        }
        if (outfit.itemStat == ITEM_STAT::NONE && outfit.set == ITEM_SET::NONE) continue;
        for (int64_t* slot : {&hero.itemSlot0, &hero.itemSlot1, &hero.itemSlot2, &hero.itemSlot3}) {
            auto item = make<NewItemInformation>();
            item->id = *slot = player.ITEM_ID();
            item->main_stat = outfit.itemStat;
            item->main_value = 10;
            item->set_type = outfit.set;
            hero.ITEMS->set(item->id, item);
        }
    }
    return party;
}

// Returns a hash of all blows of a fight between two parties, and of the health that everybody has in the end.
std::string fight(const Outfit& outfit) {
    BattleGround ground(1, WORLD_TYPE::ARENA_OFFENSE);
    const UserDataManagerStandalone& player = ground.device.player;
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::ARENA_OFFENSE), 1);
    for (int place = 0; auto& hero : dressedParty(player, outfit)) ground.realHero(hero, place++);
    for (const int vnum : {30100, 31300, 54200, 90100, 95500}) ground.oppose(player.CreateCharacter(vnum, 6, 30));
    gameRandom().seed(1);
    ground.runStage(60);
    std::string story = joined(ground.screen->damage, "\n");
    for (auto side : {names::Player, names::Monster})
        eachUnit(side, [&](PlayerController& unit) { story += format(" {0}", unit.HP()); });
    return std::to_string(std::hash<std::string>()(story));
}

// ---- What the player owns ----

bool isFood(const CharacterInformation& hero) { return hero.proto()->Job > JOB_TYPE::Boss; }

std::string belongings(const UserDataManager& player) {
    const UserInfo& user = *player.userinfo;
    const auto heroes = std::ranges::count_if(*player.charInfo, [](auto& entry) { return !isFood(*entry.second); });
    std::string text = format("{0}: {1} ambushes, {2} heroes", user.username, user.guerillaCost, heroes);
    for (const Currency* currency : Currency::all())
        for (int grade = currency->hasGrades ? 1 : 0; grade <= (currency->hasGrades ? 6 : 0); grade++)
            text += format(", {0} {1}", owned(player, currency->type, grade), currency->name);
    for (auto& [id, item] : *player.newItemInfo) text += format(", thing*{0}", item->star_rate);
    for (auto& [id, mail] : *player.mailInfos)
        for (auto& reward : *mail->rewards)
            text += format(", {0} {1} in a letter", enumText(reward->reward), reward->value0);
    return text;
}

bool buy(Emulation& device, PRODUCT_TYPE product) {
    using enum PRODUCT_TYPE;
    UserDataManagerStandalone& player = device.player;
    if (product == NICKNAMEEDIT) return device.ask(player.account().BuyNickNameChange("Miller"));
    if (product < SOULSTONE_SCROLL_1 || product > SOULSTONE_SCROLL_5)
        return device.ask(player.shop().BuyResource(product, {}, ""));
    const int colour = static_cast<int>(product) - static_cast<int>(SOULSTONE_SCROLL_1);
    const auto letter = static_cast<SUMMON_TYPE>(static_cast<int>(SUMMON_TYPE::SOULSTONE_SCROLL_1) + colour);
    return !std::get<0>(device.ask(player.shop().SummonHero(letter, 0, {}, false)))->empty();
}

// Returns what a player owns on the next day, after some victories and the training of a hero. If `product` is set, the
// player buys it first and gets the price back, so that only the product can make a difference.
std::string nextDay(const Outfit& outfit, const CProductData* product = nullptr) {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    DateTime::startClock(DateTime(2026, 12, 18, 9));
    device.run(player.account().Login("", true, "", {}));
    UserInfo& user = *player.userinfo;
    user.soulcoin = user.honor = user.guildPoint = 50000;
    user.dungeonCost = 200;
    user.arenaCost = user.guerillaCost = user.soulDungeonCost = 0;
    player.userSummonResourceInformation->soul_stones.assign(5, 200);
    player.charInfo->clear();
    player.newItemInfo->clear();
    player.mailInfos->clear();
    player.limitedGoodsInformation.clear();
    std::vector<int64_t> ids, food;
    for (auto& hero : dressedParty(player, outfit)) {
        player.charInfo->set(hero->id, hero);
        ids.push_back(hero->id);
    }
    const auto eater = player.CreateHero(1100, 3);
    const int64_t usualFood = player.CreateHero(3100, 3)->id;

    if (product) {
        EXPECT_TRUE(buy(device, product->productType)) << enumText(product->productType);
        for (auto& cost : priceOf(product->priceType1, product->GetBuyPrice1(0)))
            give(player, cost.currency, cost.amount, cost.grade);
        for (auto& [id, hero] : *player.charInfo)
            if (isFood(*hero)) food.push_back(id);
    }
    std::string text = belongings(player);

    const auto party = make<Party>(0, ids);
    for (uint64_t number = 1; number <= 20; number++) {
        gameRandom().seed(number); // the same rewards, whatever random numbers the purchase has used
        device.run(player.world().DungeonEnter(WORLD_TYPE::DUNGEON, 1, 5, party, DUNGEON_DIFFICULTY::EASY, false));
        const auto end = device.ask(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr));
        text += format(", {0} experience", end->reward->EXP);
    }
    if (food.empty()) food.push_back(usualFood);
    else player.charInfo->remove(usualFood);
    EXPECT_TRUE(device.ask(player.heroes().FusionHero(eater->id, food)));
    text += format(", fed to level {0}, skills {1} {2}", eater->level, eater->skill_level_0, eater->skill_level_1);

    DateTime::setClock(DateTime(2026, 12, 19, 9));
    device.run(player.shop().GetLimitedGoodsInfo());
    for (auto& [type, bonus] : OrderedMap(player.dailyBonusInformation))
        device.run(player.shop().GetDailyBonusInfo(type));
    return text + belongings(player);
}

} // namespace

TEST(Worth, EverythingSoldOrWornMakesADifference) {
    const std::string plainDay = nextDay({});
    EXPECT_EQ(nextDay({}), plainDay);
    std::map<int, std::string> plainFights; // by the kind of the first hero
    for (auto& outfit : allOutfits()) {
        std::string& plain = plainFights[outfit.first];
        if (plain.empty()) {
            plain = fight({.first = outfit.first});
            EXPECT_EQ(fight({.first = outfit.first}), plain);
        }
        EXPECT_TRUE(fight(outfit) != plain || nextDay(outfit) != plainDay) << outfit.name;
    }
    std::vector<CProductData> products;
    {
        Emulation device;
        for (auto type : enumValues<PRODUCT_TYPE>())
            for (auto& row : GameDataTable::Instance().FindProductByProductType(type)) products.push_back(*row);
    }
    for (auto& product : products) EXPECT_NE(nextDay({}, &product), plainDay) << enumText(product.productType);
}

} // namespace game
