// The game's own currencies. Features add others in their own sources: see client/data/Currency.h.
#include "client/data/Constants.h"
#include "client/data/Currency.h"
#include "client/data/UtilRewards.h"
#include "client/model/UserDataManager.h"
#include "client/records/GemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Text.h"

namespace game {
namespace {

template <int UserInfo::* member>
int* account(const UserDataManager& player, int) {
    return player.userinfo ? &(player.userinfo.get()->*member) : nullptr;
}

template <int SummonResourceInformation::* member>
int* scrolls(const UserDataManager& player, int) {
    auto& resources = player.userSummonResourceInformation;
    return resources ? &(resources.get()->*member) : nullptr;
}

template <size_t colour>
int* soulStones(const UserDataManager& player, int) {
    auto& resources = player.userSummonResourceInformation;
    if (!resources) return nullptr;
    if (resources->soul_stones.size() <= colour) resources->soul_stones.resize(5);
    return &resources->soul_stones[colour];
}

template <GEM_TYPE colour>
int* gems(const UserDataManager& player, int grade) {
    return player.userGemInfo ? player.userGemInfo->Count(colour, grade) : nullptr;
}

// ---- Pictures that depend on the amount ----

std::string goldPicture(const RewardInfo& reward) {
    const int amount = toIntOr(reward.value0, 0);
    return amount <= 10000 ? "GOLD00" : amount <= 20000 ? "GOLD01" : amount <= 50000 ? "GOLD02" : "GOLD03";
}
std::string cashPicture(const RewardInfo& reward) {
    switch (toIntOr(reward.value0, 0)) {
        case 100: return "CRYSTAL01";
        case 200:
        case 300: return "CRYSTAL02";
        case 500: return "CRYSTAL03";
        default: return "CRYSTAL00";
    }
}
std::string keyPicture(const RewardInfo& reward) { return toIntOr(reward.value0, 0) <= 100 ? "KEY00" : "KEY01"; }

// ---- Gems ----

std::string gemIcon(const RewardInfo& reward) {
    return UtilFunctions::GetGemTexturePath(reward.reward, toIntOr(reward.value0, 0));
}
CurrencyRow gemsOf(const char* name, const char* picture, decltype(CurrencyRow::total) total) {
    return {.name = name,
            .icon = gemIcon,
            .picture = picture,
            .hasGrades = true,
            .tooFew = "Text_RefineNotEnoughGem",
            .total = total};
}

using Reward = RewardInformation;
using Scrolls = SummonResourceInformation;
using namespace Constants;

const Currency currencies[] = {
    Currency({.name = "GOLD",
              .price = "gold",
              .icon = "etc/gold_icon",
              .picture = goldPicture,
              .sprite = "gold",
              .most = USER_GOLD_MAX,
              .tooFew = "Text_NotEnoughGold",
              .tooMuch = "Text_Exceed_UserGold",
              .total = account<&UserInfo::gold>,
              .reward = &Reward::GOLD}),
    Currency({.name = "CASH",
              .price = "cash",
              .icon = "etc/crystal",
              .picture = cashPicture,
              .sprite = "crystal",
              .tooFew = "Text_NotEnoughCash",
              .total = account<&UserInfo::cash>,
              .reward = &Reward::CASH}),
    Currency({.name = "SOUL_COIN",
              .price = "soulcoin",
              .icon = "etc/soul_coin",
              .picture = "SOULCOIN00",
              .sprite = "soulcoin",
              .most = USER_SOULCOIN_MAX,
              .tooFew = "Text_CrystalShop_NotEnoughSoulCoin",
              .tooMuch = "Text_Exceed_UserSoulCoin",
              .total = account<&UserInfo::soulcoin>,
              .reward = &Reward::SOUL_COIN}),
    Currency({.name = "FRIENDSHIP",
              .price = "friendshipScore",
              .icon = "etc/friendship_icon",
              .picture = "attendance_item09",
              .sprite = "heart",
              .most = USER_FRIENDSHIPSCORE_MAX,
              .tooFew = "Text_CrystalShop_NotEnoughFriendship",
              .tooMuch = "Text_Exceed_UserFriendship",
              .total = account<&UserInfo::friendshipScore>,
              .reward = &Reward::FRIENDSHIP}),
    Currency({.name = "HONOR",
              .price = "honor",
              .icon = "etc/honor_icon",
              .sprite = "honor",
              .tooFew = "Text_CrystalShop_NotEnoughHonor",
              .total = account<&UserInfo::honor>,
              .reward = &Reward::HONOR}),
    Currency({.name = "GUILD_POINT", // no .reward, since Reward::GUILD_POINT is the player's new total
              .price = "guild_point",
              .icon = "etc/guild_coin",
              .sprite = "guildcoin",
              .most = USER_GUILDPOINTMAX,
              .tooFew = "Text_Guild_Point_Enough",
              .tooMuch = "Text_Exceed_UserGuildPoint",
              .total = account<&UserInfo::guildPoint>}),

    // ---- Entries to battles ----
    Currency({.name = "KEY",
              .price = "dungeonCost",
              .icon = "etc/key_icon",
              .picture = keyPicture,
              .sprite = "key",
              .most = USER_DUNGEONCOST_MAX,
              .tooFew = "Text_NotEnoughCost",
              .tooMuch = "Text_Exceed_UserDGCost",
              .refill = {.seconds = DUNGEON_COST_ADD_TIME_S,
                         .upTo = [](const UserInfo& user) { return user.maxKey(); },
                         .since = &UserInfo::dungeonUpdateTS},
              .total = account<&UserInfo::dungeonCost>,
              .reward = &Reward::DUNGEON_COST}),
    Currency({.name = "ARENA_KEY",
              .price = "arenaCost",
              .icon = "etc/arena_key",
              .picture = "ARENAMAX",
              .sprite = "icon.arena",
              .most = USER_ARENACOST_MAX,
              .tooFew = "Text_NotEnoughArena",
              .tooMuch = "Text_Exceed_UserArenaCost",
              .refill = {.seconds = ARENA_COST_ADD_TIME_S,
                         .upTo = [](const UserInfo& user) { return MAX_ARENA_COST(user.level); },
                         .since = &UserInfo::arenaUpdateTS},
              .total = account<&UserInfo::arenaCost>,
              .reward = &Reward::ARENA_COST}),
    Currency({.name = "GOLDEN_TICKET",
              .price = "goldenticket",
              .icon = "etc/golden_ticket",
              .picture = "GOLDENTICKET",
              .sprite = "ticket.golden",
              .most = USER_GOLDENTICKET_MAX,
              .tooFew = "Text_NotEnoughGoldenTicket",
              .tooMuch = "Text_Exceed_UserGoldenTicket",
              .total = account<&UserInfo::goldenticket>,
              .reward = &Reward::GOLDEN_TICKET}),
    Currency({.name = "ADVENT_KEY",
              .price = "adventCost",
              .icon = "etc/visitor_ticket",
              .picture = "ADVENTMAX",
              .sprite = "ticket.visitor",
              .tooFew = "Text_NotEnoughAdvent",
              .refill = {.seconds = ADVENT_COST_ADD_TIME_S,
                         .upTo = [](const UserInfo&) { return MAX_ADVENT_COST; },
                         .since = &UserInfo::adventUpdateTS},
              .total = account<&UserInfo::adventCost>,
              .reward = &Reward::HEROADVENT_COST}),
    Currency({.name = "GUERILLA_TICKET",
              .price = "guerillaCost",
              .icon = "etc/ambush_ticket",
              .sprite = "ticket",
              .tooFew = "Text_GuerillaReset_01",
              .total = account<&UserInfo::guerillaCost>}),
    Currency({.name = "SOUL_TICKET",
              .price = "soulDungeonCost",
              .icon = "etc/soul_ticket",
              .sprite = "ticket",
              .tooFew = "Text_Soul_Cash",
              .total = account<&UserInfo::soulDungeonCost>}),

    // ---- Summoning ----
    Currency({.name = "NORMAL_SCROLL",
              .icon = "etc/normal_scroll",
              .picture = "NORMALSCROLL00",
              .sprite = "letter",
              .total = scrolls<&Scrolls::normal_scroll>,
              .reward = &Reward::NORMAL_SCROLL}),
    Currency({.name = "RARE_SCROLL",
              .icon = "etc/rare_scroll_op",
              .picture = "RARESCROLL00",
              .sprite = "letter.rare",
              .total = scrolls<&Scrolls::rare_scroll>,
              .reward = &Reward::RARE_SCROLL}),
    Currency({.name = "SOULSTONE_RED",
              .price = "fire_soulstone",
              .icon = "etc/soulstone_red",
              .sprite = "soulstone.fire",
              .most = MAX_SOULSTONE_COUNT,
              .tooFew = "Text_SoulStoneShop_NotEnoughFireSoulStone",
              .total = soulStones<0>}),
    Currency({.name = "SOULSTONE_BLUE",
              .price = "water_soulstone",
              .icon = "etc/soulstone_blue",
              .sprite = "soulstone.water",
              .most = MAX_SOULSTONE_COUNT,
              .tooFew = "Text_SoulStoneShop_NotEnoughWaterSoulStone",
              .total = soulStones<1>}),
    Currency({.name = "SOULSTONE_GREEN",
              .price = "forest_soulstone",
              .icon = "etc/soulstone_green",
              .sprite = "soulstone.wood",
              .most = MAX_SOULSTONE_COUNT,
              .tooFew = "Text_SoulStoneShop_NotEnoughForestSoulStone",
              .total = soulStones<2>}),
    Currency({.name = "SOULSTONE_YELLOW",
              .price = "light_soulstone",
              .icon = "etc/soulstone_light",
              .sprite = "soulstone.light",
              .most = MAX_SOULSTONE_COUNT,
              .tooFew = "Text_SoulStoneShop_NotEnoughLightSoulStone",
              .total = soulStones<3>}),
    Currency({.name = "SOULSTONE_GRAY",
              .price = "dark_soulstone",
              .icon = "etc/soulstone_dark",
              .sprite = "soulstone.dark",
              .most = MAX_SOULSTONE_COUNT,
              .tooFew = "Text_SoulStoneShop_NotEnoughDarkSoulStone",
              .total = soulStones<4>}),

    // ---- Gems ----
    Currency(gemsOf("GEM_RED", "Gem_R03", gems<GEM_TYPE::RED_GEM>)),
    Currency(gemsOf("GEM_BLUE", "Gem_B03", gems<GEM_TYPE::BLUE_GEM>)),
    Currency(gemsOf("GEM_GREEN", "Gem_G03", gems<GEM_TYPE::GREEN_GEM>)),
    Currency(gemsOf("GEM_YELLOW", "Gem_Y03", gems<GEM_TYPE::YELLOW_GEM>)),
    Currency(gemsOf("GEM_GRAY", "Gem_D03", gems<GEM_TYPE::GRAY_GEM>)),
    Currency(gemsOf("GEM_RAINBOW", "stone_rainbow", gems<GEM_TYPE::RAINBOW_GEM>)),
};

} // namespace
} // namespace game
