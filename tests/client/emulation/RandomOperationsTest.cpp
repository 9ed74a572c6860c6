// Random requests, valid and invalid, must not break what the player has. To cover a request, add it to the table.
#include <gtest/gtest.h>

#include <functional>
#include <set>

#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/data/Mixing.h"
#include "client/emulation/Beginning.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Format.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;

namespace {

// Draws the arguments of a request. One id in ten is wrong.
struct Draw {
    // Ids are looked up at the moment of the draw, so they reflect what the player owns after all
    // earlier requests. The Emulation that holds the player must outlive this object.
    UserDataManagerStandalone& player;
    // The fixed seed repeats the same draws from run to run, so the request number in a failure
    // message helps to find the failure again.
    Random random{20};

    // The upper end of range is excluded, so 1 is added and both ends can be drawn: number(0, 3)
    // gives 0, 1, 2 or 3.
    int number(int from, int to) { return random.range(from, to + 1); }
    bool coin() { return random.chance(0.5f); }

    template <class T>
    int64_t idOf(const ById<T>& owned) {
        // Takes a plain number in one case of ten, and also when the collection is null or empty,
        // because then there is nothing to choose from. By chance such a number may still belong
        // to something that the player owns.
        if (random.chance(0.1f) || !owned || owned->empty()) return number(-1, 3000);
        return (owned->begin() + number(0, static_cast<int>(owned->size()) - 1))->first;
    }
    template <class T>
    std::vector<int64_t> idsOf(const ById<T>& owned) {
        // Up to three ids are drawn independently, so the list may be empty, contain wrong ids or
        // name the same object twice. The requests have to cope with each of these.
        std::vector<int64_t> ids;
        for (int left = number(0, 3); left > 0; left--) ids.push_back(idOf(owned));
        return ids;
    }
    template <class T>
    T any() {
        // The list is static inside a template, so it is built once for each enumeration, at its
        // first draw.
        static const std::vector<T> values = enumValues<T>();
        return *random.pick(values);
    }
    // Returns only heroes that the player has: the requests don't check the members of a party.
    std::vector<int64_t> members() {
        // Starts from heroes() and strikes out the wrong ids. The result may be empty and may
        // still contain a hero twice.
        std::vector<int64_t> members = heroes();
        std::erase_if(members, [&](int64_t id) { return !player.charInfo->contains(id); });
        return members;
    }
    Shared<Party> party() { return make<Party>(0, members()); }
    int64_t hero() { return idOf(player.charInfo); }
    std::vector<int64_t> heroes() { return idsOf(player.charInfo); }
    int64_t item() { return idOf(player.newItemInfo); }
    std::vector<int64_t> items() { return idsOf(player.newItemInfo); }
    int64_t rune() { return idOf(player.runeInfo); }
    std::vector<int64_t> runes() { return idsOf(player.runeInfo); }
    int64_t grinder() { return idOf(player.GrinderInfos); }
    std::vector<int64_t> grinders() { return idsOf(player.GrinderInfos); }
};

using Player = UserDataManagerStandalone;
// A row draws its arguments when it is called and returns a task for the test to run. Tasks with
// another kind of result are converted to Task<>, so that all fit in one table. C++ leaves open in
// which order arguments are evaluated, so with the same seed another compiler may produce other
// requests. Adding a row changes the sequence, too.
const struct {
    const char* name;
    std::function<Task<>(Player&, Draw&)> ask;
} operations[] = {
    // Heroes
    {"FusionHero", [](Player& p, Draw& d) { return p.heroes().FusionHero(d.hero(), d.heroes()); }},
    {"PromoteHero", [](Player& p, Draw& d) { return p.heroes().PromoteHero(d.hero(), d.heroes()); }},
    {"AwakeHero", [](Player& p, Draw& d) { return p.heroes().AwakeHero(d.hero()); }},
    {"TranscendenceHero", [](Player& p, Draw& d) { return p.heroes().TranscendenceHero(d.hero(), d.hero()); }},
    {"HeroMix", [](Player& p, Draw& d) { return p.heroes().HeroMix(d.number(0, 40), d.heroes()); }},
    {"ExtractSoulStone", [](Player& p, Draw& d) { return p.heroes().ExtractSoulStone(d.heroes()); }},
    {"SellHero", [](Player& p, Draw& d) { return p.heroes().SellHero(d.heroes()); }},
    {"LockHero", [](Player& p, Draw& d) { return p.heroes().LockHero(d.hero(), d.coin()); }},
    {"TestGetHero", [](Player& p, Draw&) { return p.account().TestGetHero(0); }},
    {"GetCharacterInfo", [](Player& p, Draw&) { return p.heroes().GetCharacterInfo({}); }},
    {"GetHeroSoulStoneInfos", [](Player& p, Draw&) { return p.shop().GetHeroSoulStoneInfos(); }},
    {"EditFavoriteHeroes",
     [](Player& p, Draw& d) { return p.parties().EditFavoriteHeroes(d.number(-1, 5), d.members()); }},
    {"UnlockFavoriteSlot", [](Player& p, Draw& d) { return p.parties().UnlockFavoriteSlot(d.number(-1, 6)); }},
    {"RequestEquipCostume",
     [](Player& p, Draw& d) { return p.heroes().RequestEquipCostume(d.hero(), d.number(0, 9)); }},
    {"RequestChangeCostumeState",
     [](Player& p, Draw& d) { return p.heroes().RequestChangeCostumeState(d.hero(), d.any<CostumeState>()); }},

    // Items, gems and grinders
    {"SellItem", [](Player& p, Draw& d) { return p.items().SellItem(d.items()); }},
    {"EquipItemTo", [](Player& p, Draw& d) { return p.items().EquipItemTo(d.hero(), d.item(), d.number(-1, 6)); }},
    {"UnequipItem", [](Player& p, Draw& d) { return p.items().UnequipItem(d.item()); }},
    {"FusionItem", [](Player& p, Draw& d) { return p.items().FusionItem(d.item(), d.items()); }},
    {"GetItems", [](Player& p, Draw&) { return p.items().GetItems(); }},
    {"LockItem", [](Player& p, Draw& d) { return p.items().LockItem(d.item(), d.coin()); }},
    {"GetGrinderInformation", [](Player& p, Draw&) { return p.items().GetGrinderInformation(); }},
    {"GrindingItem", [](Player& p, Draw& d) { return p.items().GrindingItem(d.item(), d.grinder()); }},
    {"ItemGrinderReset", [](Player& p, Draw& d) { return p.items().ItemGrinderReset(d.item()); }},
    {"SellGrinder", [](Player& p, Draw& d) { return p.items().SellGrinder(d.grinders()); }},
    {"RefineGem",
     [](Player& p, Draw& d) {
         // any<GEM_TYPE>() would draw only values of the enumeration. The cast from a plain number
         // is not bound to them, so the request has to check the type as well as the second
         // number.
         return p.items().RefineGem(static_cast<GEM_TYPE>(d.number(-1, 6)), d.number(-1, 6), d.coin());
     }},
    {"RefineRainbowGem", [](Player& p, Draw&) { return p.items().RefineRainbowGem(); }},

    // Runes
    {"SellRune", [](Player& p, Draw& d) { return p.items().SellRune(d.runes()); }},
    {"LockRune", [](Player& p, Draw& d) { return p.items().LockRune(d.rune(), d.coin()); }},
    {"OpenRuneSlot", [](Player& p, Draw& d) { return p.items().OpenRuneSlot(d.hero(), d.number(0, 2)); }},
    {"EquipRuneTo", [](Player& p, Draw& d) { return p.items().EquipRuneTo(d.hero(), d.rune(), d.number(-1, 2)); }},
    {"UnequipRune", [](Player& p, Draw& d) { return p.items().UnequipRune(d.rune()); }},
    {"EnhanceRune", [](Player& p, Draw& d) { return p.items().EnhanceRune(d.rune(), d.runes()); }},
    {"RandomPromoteRune", [](Player& p, Draw& d) { return p.items().RandomPromoteRune(d.rune(), d.rune()); }},
    {"FixedPromoteRune", [](Player& p, Draw& d) { return p.items().FixedPromoteRune(d.rune(), d.rune()); }},
    {"GetRunes", [](Player& p, Draw&) { return p.items().GetRunes(); }},

    // Dungeons, parties and the tower
    {"GetWorldInfo", [](Player& p, Draw& d) { return p.world().GetWorldInfo(d.any<WORLD_TYPE>()); }},
    {"DungeonEnter",
     [](Player& p, Draw& d) {
         // Entering and leaving are separate rows, so a battle may also be entered twice in a row
         // or left without having begun.
         return p.world().DungeonEnter(d.any<WORLD_TYPE>(), d.number(0, 9), d.number(0, 9), d.party(),
                                       d.any<DUNGEON_DIFFICULTY>(), d.coin());
     }},
    {"DungeonLeave", [](Player& p, Draw& d) { return p.world().DungeonLeave(d.any<DungeonLeaveReason>(), nullptr); }},
    {"GetDungeonRankInfo",
     [](Player& p, Draw&) {
         return p.world().GetDungeonRankInfo(Player::DUNGEON_RANK_MODE::All, WORLD_TYPE::DUNGEON, 1, 1,
                                             DUNGEON_DIFFICULTY::HELL);
     }},
    {"DungeonRevive", [](Player& p, Draw&) { return p.world().DungeonRevive(); }},
    {"GetDungeonOpenInfo", [](Player& p, Draw& d) { return p.world().GetDungeonOpenInfo(d.any<WORLD_TYPE>()); }},
    {"GetChapterRewardInfo", [](Player& p, Draw&) { return p.quests().GetChapterRewardInfo(); }},
    {"UnlockPropDungeon", [](Player& p, Draw& d) { return p.world().UnlockPropDungeon(d.number(-1, 9)); }},
    {"GetChapterReward", [](Player& p, Draw& d) { return p.quests().GetChapterReward(d.number(790, 830)); }},
    {"GetScenarioHeroInfo",
     [](Player& p, Draw& d) {
         return p.world().GetScenarioHeroInfo(WORLD_TYPE::DUNGEON, d.number(0, 9), d.number(0, 9),
                                              DUNGEON_DIFFICULTY::EASY);
     }},
    {"SetParty",
     [](Player& p, Draw& d) { return p.parties().SetParty(d.any<PARTY_TYPE>(), d.number(0, 3), d.party()); }},
    {"GetUserParty",
     [](Player& p, Draw& d) { return p.social().GetUserParty(d.number(0, 9), PARTY_TYPE::DUNGEON, 0); }},
    {"GetTowerInfo", [](Player& p, Draw&) { return p.world().GetTowerInfo(); }},
    {"GetTowerRank",
     [](Player& p, Draw& d) {
         return p.world().GetTowerRank(9, d.number(-1, 9), d.number(-1, 20), Player::TOWER_RANK_MODE::Guild);
     }},
    {"GetTowerHistory",
     [](Player& p, Draw& d) { return p.world().GetTowerHistory(d.number(-1, 9), d.number(-1, 20)); }},
    {"CulvertReset", [](Player& p, Draw&) { return p.world().CulvertReset(); }},

    // Friends
    {"GetRecommendFriendList", [](Player& p, Draw&) { return p.social().GetRecommendFriendList(); }},
    {"RequestAddFriend", [](Player& p, Draw& d) { return p.social().RequestAddFriend(100 * d.number(0, 11)); }},
    {"CancelAddRequest", [](Player& p, Draw& d) { return p.social().CancelAddRequest(100 * d.number(0, 11)); }},
    {"GetAddAwaitingList", [](Player& p, Draw&) { return p.social().GetAddAwaitingList(); }},
    {"AnswerToFriendAddRequest",
     [](Player& p, Draw& d) { return p.social().AnswerToFriendAddRequest(d.coin(), 1111 * d.number(0, 7)); }},
    {"GetGameFriendList", [](Player& p, Draw&) { return p.social().GetGameFriendList(); }},
    {"DeleteFriend", [](Player& p, Draw& d) { return p.social().DeleteFriend(d.idOf(p.friendInfos)); }},
    {"SendFriendshipMailTo", [](Player& p, Draw& d) { return p.social().SendFriendshipMailTo(d.idOf(p.friendInfos)); }},
    {"SendFriendshipMailsToAll", [](Player& p, Draw&) { return p.social().SendFriendshipMailsToAll(); }},

    // The shop and summons
    {"BuyResource",
     [](Player& p, Draw& d) {
         p.userinfo->soulcoin += 10000; // so that products can be paid
         return p.shop().BuyResource(d.any<PRODUCT_TYPE>(), {}, "1");
     }},
    {"BuySlots", [](Player& p, Draw& d) { return p.shop().BuySlots(d.any<SLOT_TYPE>()); }},
    {"SummonHero",
     [](Player& p, Draw& d) { return p.shop().SummonHero(d.any<SUMMON_TYPE>(), d.coin() ? 80100 : 1, {}, false); }},
    {"SummonItem", [](Player& p, Draw& d) { return p.shop().SummonItem(d.any<SUMMON_TYPE>()); }},
    {"GetShopPackageList", [](Player& p, Draw&) { return p.shop().GetShopPackageList(); }},
    {"RefreshShopItems", [](Player& p, Draw&) { return p.shop().RefreshShopItems(); }},
    {"ShopUnlockSlot", [](Player& p, Draw&) { return p.shop().ShopUnlockSlot(); }},
    {"BuyShopItem", [](Player& p, Draw& d) { return p.shop().BuyShopItem(d.number(-1, 20)); }},

    // Account
    {"Unregister",
     [](Player& p, Draw& d) {
         // One draw in ten deletes the account, the others ask for the hot time events. With 71
         // rows, 10000 requests reach this one about 140 times and delete about 14 accounts, which
         // leaves long stretches for the player's things to change. Both branches are converted to
         // Task<> because the conditional operator needs a common type.
         return d.random.chance(0.1f) ? Task<>(p.account().Unregister()) : Task<>(p.quests().GetHotTimeEvents());
     }},
    {"Login", [](Player& p, Draw&) { return p.account().Login("", true, "", {}); }},
};

// Checks that each worn object is in one slot of its wearer, and returns what is wrong.
template <class T, class Slots>
std::string wornFaults(const Player& player, const ById<T>& owned, Slots slotsOf) {
    std::set<int64_t> seen;
    for (auto& [heroId, hero] : *player.charInfo)
        for (int64_t* slot : slotsOf(*hero)) {
            // Both values mean that the slot holds no object, so there is nothing to look up.
            if (*slot == 0 || *slot == -1) continue;
            const auto thing = owned->valueOr(*slot, nullptr);
            if (!thing) return format("hero {0} wears {1}, which is gone", heroId, *slot);
            if (thing->equip_char_id != heroId) return format("{0} is not worn by the hero {1}", *slot, heroId);
            // Finds what the check above lets through: if hero 5 has object 7 in two of his slots,
            // equip_char_id is 5 both times, and the second insert fails.
            if (!seen.insert(*slot).second) return format("{0} is worn twice", *slot);
        }
    // Goes the other way, from the objects to the heroes. This finds an object whose wearer was
    // sold or used up without taking it off. No slot could show that, since the slots went with
    // the hero.
    for (auto& [id, thing] : *owned) {
        if (thing->exp < 0 || thing->level < 1) return format("{0} has a level or experience below its start", id);
        if (thing->equip_char_id != 0 && !player.charInfo->contains(thing->equip_char_id))
            return format("the hero that wears {0} is gone", id);
    }
    return "";
}

// Whether the tables have the levels of the hero and of his skills. Without them he has no stats, or a skill that does
// nothing.
bool isInTables(const CharacterInformation& hero) {
    if (hero.level > hero.MAX_LEVEL() || hero.trans_level > Constants::TRANSCENDENCE_MAX_LEVEL) return false;
    // A hero whose skills are not enabled needs no rows for them, so his skill levels are not
    // looked up.
    if (!hero.proto()->SkillEnable) return true;
    CHeroSkillLevelData row;
    const auto& tables = GameDataTable::Instance();
    // Skill 0 must have a row for its present level. Skill 1 is looked up only if its highest
    // level is not 0. The contents of row are not used, only whether it was found.
    return tables.GetSkillLevelData(row, hero.vnum, 0, hero.skill_level_0) &&
           (hero.skill_max_level_1 == 0 || tables.GetSkillLevelData(row, hero.vnum, 1, hero.skill_level_1));
}

// Returns the first fault it meets, or "" if there is none. It uses charInfo, newItemInfo and
// runeInfo without a check, so the player must have logged in before. The parties and favourites
// may still be null.
std::string faults(Player& player) {
    for (auto& [id, hero] : *player.charInfo) {
        // The key of the collection and the hero's own id must agree, since requests find a hero
        // by the key.
        if (hero->id != id || hero->exp < 0 || hero->level < 1 || hero->star_rate < 1 || hero->star_rate > 6)
            return format("hero {0} has wrong values", id);
        if (!isInTables(*hero))
            return format("hero {0} ({1}, {2} stars, step {3}) has level {4} and skills {5}, {6}", id, hero->vnum,
                          hero->star_rate, hero->trans_level, hero->level, hero->skill_level_0, hero->skill_level_1);
    }
    for (auto& [id, item] : *player.newItemInfo) {
        if (item->level > item->MAX_LEVEL() || item->star_rate > Constants::MAX_ITEM_STAT_LEVEL ||
            item->GrinderCount < 0 || item->GrinderCount > 3)
            return format("item {0} has wrong values", id);
        for (auto& option : item->options())
            if (option.value_01 < 0 || option.value < 0) return format("item {0} lost an option", id);
    }
    // In a party, 0 is an empty place. A request that takes a hero away must therefore also clear
    // his place in each party.
    if (player.partyInfo)
        for (auto& [type, parties] : *player.partyInfo)
            for (auto& [index, party] : parties)
                for (int64_t id : party->GetPartySlotArr())
                    if (id != 0 && !player.charInfo->contains(id)) return format("hero {0} of a party is gone", id);
    // Favourites have no mark for an empty place: each id in these lists must belong to a hero
    // whom the player has.
    if (player.heroFavorites)
        for (auto& favourites : *player.heroFavorites)
            for (int64_t id : favourites)
                if (!player.charInfo->contains(id)) return format("the favourite {0} is gone", id);
    // Gold may be below zero: battles that repeat themselves take it without a check.
    if (player.userinfo->soulcoin < 0) return "the soul coins are below zero";
    if (player.userinfo->dungeonCost < 0) return "the keys are below zero";
    // Items and runes share one check and differ only in the slots. The runes are looked at only
    // when the items show no fault, since a single text is returned.
    auto items = wornFaults(player, player.newItemInfo, [](auto& hero) { return hero.itemSlots(); });
    return items.empty() ? wornFaults(player, player.runeInfo, [](auto& hero) { return hero.runeSlots(); }) : items;
}

} // namespace

// The flag is set in the constructor because that runs before the test's body, which creates the
// Emulation and logs in.
struct EmulatedPlayer : testing::TestWithParam<bool> {
    EmulatedPlayer() { Beginning::startsNew = GetParam(); }
    // The flag is static and outlives the test. Without this, later tests in the same process
    // could begin with a new player, too.
    ~EmulatedPlayer() override { Beginning::startsNew = false; }
};
// Bool() gives false and true, so the test runs twice with the same seed, once for each value of
// startsNew.
INSTANTIATE_TEST_SUITE_P(RichAndNew, EmulatedPlayer, testing::Bool());

TEST_P(EmulatedPlayer, SurvivesRandomRequests) {
    Emulation device;
    Draw draw{device.player};
    BoxScript boxes;
    // Stops the test if the login fails, because the checks below need the collections of a player
    // who is logged in.
    ASSERT_TRUE(device.run(device.player.account().Login("", true, "", {})));
    for (int i = 0; i < 10000; i++) {
        // number includes both ends, so the last index is the size less one.
        auto& operation = operations[draw.number(0, std::size(operations) - 1)];
        // A refused request must end in an orderly way as well: run has to return true for wrong
        // ids just as for right ones.
        ASSERT_TRUE(device.run(operation.ask(device.player, draw))) << operation.name << ", request " << i;
        // Checked after each request and not only at the end, so that the message names the
        // request that did the damage, before later ones hide or spread it.
        ASSERT_EQ(faults(device.player), "") << "after " << operation.name << ", request " << i;
    }
}
