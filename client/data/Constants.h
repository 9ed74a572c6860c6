#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "client/data/Enumerations.h"

// Rules that are fixed in the client: prices, refill intervals, limits, and heroes with special rules. Screens,
// requests and the emulated server use these values. Names that end in _S are in seconds, _M in minutes, _H in hours.
namespace game::Constants {

// Prices in crystals
inline constexpr int SUMMON_CASH_COST = 70;
inline constexpr int SUMMON_CASH_COST_10 = 700;
inline constexpr int STORE_REFRESH_PRICE = 5;
inline constexpr int UNLOCK_PROP_DUNGEON_CASH_PRICE = 300; // opens an element's dungeon on a day when it is closed
inline constexpr int CULVERT_RESET_PRICE = 300;
inline constexpr int SECOND_RUNE_SLOT_OPEN_COST = 100;
inline constexpr int HERO_FAVORITE_SLOT_UNLOCK_CASH = 300;
inline constexpr int LEVELUP_REWARD_CASH_PER_ONE = 3; // crystals that the player gets for each new level

// Prices in gold
inline constexpr int AWAKE_COST = 50000;
inline constexpr int AWAKE_COST_FOR_NAMED = 100000;
inline constexpr int AUTO_BATTLE_EASY_GOLD = 300;
inline constexpr int AUTO_BATTLE_HARD_GOLD = 500;
inline constexpr int AUTO_BATTLE_HELL_GOLD = 1000;
inline constexpr int GUILD_CREATION_PRICE = 100000;
inline constexpr int GUILD_MARK_CHANGE_GOLD = 50000;
inline constexpr int REFINE_COST_FOR_RAINBOWGEM = 100000;
inline constexpr std::array REFINE_GRADE_COSTS = {5000, 20000};
inline constexpr std::array DECOMPOSITION_GRADE_COSTS = {0, 20000, 40000};

// Friendship points and soul coins
inline constexpr int SUMMON_FRIENDSHIP_COST = 300;
inline constexpr int SUMMON_ITEM_FRIENDSHIP_COST = 100;
inline constexpr int GRINDER_RESET_PRICE = 200; // soul coins
inline constexpr int USER_SEND_FRIENDSHIPSCORE = 5; // friendship points for sending a heart to a friend

// Times
inline constexpr float DUNGEON_COST_ADD_TIME_S = 180;
inline constexpr float ARENA_COST_ADD_TIME_S = 1800;
inline constexpr float ADVENT_COST_ADD_TIME_S = 1800;
inline constexpr int ARENA_BUFF_EXPIRATION_M = 60; // the next victory within this time earns a bonus
inline constexpr int STORE_REFRESH_TIME_H = 6;
inline constexpr int FRIEND_HERO_REST_H = 24; // wait before a friend's hero can be borrowed again
inline constexpr float REVIVETIME = 5; // seconds of invulnerability for a hero who joins a running battle

// Gems
inline constexpr int REFINE_GEM_AMOUNT = 10;
inline constexpr int DECOMPOSITION_GEM_AMOUNT = 1;
inline constexpr int EACH_GEM_MATERIAL_COUNT_FOR_RAINBOWGEM = 10;
inline constexpr int MATERIAL_GEM_GRADE_FOR_RAINBOWGEM = 3;

// Heroes and equipment
inline constexpr int MAX_STARS = 6;
inline constexpr int BASE_1STAR_LEVEL = 31;
inline constexpr int TRANSCENDENCE_MAX_LEVEL = 2;
inline constexpr int MAX_ITEM_STAT_LEVEL = MAX_STARS; // highest star rank of an item
inline constexpr int MAX_EQUIPMENT_ITEM_ENHANCE_LEVEL = 10;
inline constexpr float MAX_LEVEL_ITEM_MAINMOREADD = 0.2f;
inline constexpr int MAX_RUNE_ITEM_ENHANCE_LEVEL = 3;
inline constexpr int GRINDING_MAX = 3;
inline constexpr int HERO_FAVORITE_COUNT_PER_SLOT = 28;

// Guild
inline constexpr int GUILD_LIMITLEVEL = 10; // player level from which guilds are open
inline constexpr int GUILD_MAX_LEVEL = 10;
inline constexpr int GUILD_MAX_MEMBER_COUNT = 30;
inline constexpr int MAX_GUILDRAID_COST = 3; // entries per member and day
inline constexpr int MAX_GUILDWAR_COST = 2; // attacks per member and day
inline constexpr int MAX_GUILDWAR_DECK = 2; // defence parties per member
inline constexpr int MAX_GUILDWAR_POINT = 3; // flags that attackers can win from a defence party
inline constexpr int GUILDWAR_RECORD_DAYS = 6; // days for which the records of past wars are kept
inline constexpr int GUILD_WAR_EMPTY_BOT_VNUM = 908500; // a training dummy that stands in for a missing defence party

// World boss
inline constexpr int WORLDBOSS_ENTER_MAXKEY = 2; // entries per day
inline constexpr int WORLDBOSS_MAXPARTY = 3;
inline constexpr int WORLDBOSS_LIMITLEVEL = 10;

// Limits of currencies
inline constexpr int MAX_SOULSTONE_COUNT = 9999;
inline constexpr int USER_DUNGEONCOST_MAX = 999;
inline constexpr int USER_GOLD_MAX = 99999999;
inline constexpr int USER_FRIENDSHIPSCORE_MAX = 1000;
inline constexpr int USER_ARENACOST_MAX = 99;
inline constexpr int USER_GOLDENTICKET_MAX = 999;
inline constexpr int USER_SOULCOIN_MAX = 999999;
inline constexpr int USER_MILEAGEMAX = 7000;
inline constexpr int USER_GUILDPOINTMAX = 4999;
inline constexpr int MAX_GUERILLA_COST = 10;
inline constexpr int MAX_ADVENT_COST = 10;
inline constexpr int MAX_SOUL_COST = 1;
constexpr int MAX_ARENA_COST([[maybe_unused]] int user_level) { return 10; }

// Other limits
inline constexpr int HERO_SLOTS_MAX = 500;
inline constexpr int ITEM_SLOTS_MAX = 300;
inline constexpr int GRINDER_SLOTS_MAX = 100;
inline constexpr int RUNE_SLOTS_MAX = 200;
inline constexpr int STORE_SLOTS_MAX = 12;
inline constexpr int STORE_DEFAULT_UNLOCKED_PACKAGE_COUNT = 3;
inline constexpr int MAX_FRIENDS = 100;
inline constexpr int USER_MAX_PARTYSLOT = 5; // saved parties for each kind of battle
inline constexpr int MAX_HEROSLOT_PER_PARTY = 6;
inline constexpr int DUNGEON_STAGE_MAX = 8; // stages in an act
inline constexpr int STARTERPACKAGE_POPUP_USERLEVEL_MIN = 2;
inline constexpr int STARTERPACKAGE_POPUP_USERLEVEL_MAX = 40;

// Room for heroes and items after the given number of purchased extensions.
constexpr int HeroSlots(int bought) { return 40 + 4 * bought; }
constexpr int ItemSlots(int bought) { return 150 + 10 * bought; }

// Heroes with special rules
inline constexpr int SUPER_CHICK_VNUM = 817400;
inline constexpr int64_t VNUM_SuperChic = SUPER_CHICK_VNUM;
inline constexpr int64_t VNUM_SkillChic = 801500;
inline constexpr int64_t VNUM_SkillChic_Dark = 801400;
inline constexpr int64_t VNUM_TransChic = 815500;
inline constexpr int64_t VNUM_TransChic_5 = 815600;
inline constexpr int64_t VNUM_Nasser_Fire = 80100;

// Hero numbers; in the SHORT lists, without the last two digits.
inline constexpr std::array CANNOT_SOUL_EXTRACTION_VNUMS = {801500, 801400, 815500, 816500};
inline constexpr std::array CANNOT_SOUL_EXTRACTION_VNUMS_SHORT = {8015, 8014, 8155, 8165};
inline constexpr std::array CANNOT_BE_FUSION_MATERIAL_FOR_NAMED = {801500};
inline constexpr std::array CANNOT_BE_FUSION_MATERIAL_FOR_NON_NAMED = {801400};
inline constexpr std::array CANNOT_BE_FUSION_MATERIAL_FOR_NAMED_VNUM_SHORT = {8015};
inline constexpr std::array CANNOT_BE_FUSION_MATERIAL_FOR_NON_NAMED_VNUM_SHORT = {8014};
inline constexpr std::array CANNOT_BE_PROMOTE_MATERIAL = {817400, 801400, 801500, 803100, 803200,
                                                          803300, 803400, 803500, 815500, 816500};

// Summoned creatures with a material of one of these shaders are not highlighted while the player chooses a target.
inline constexpr std::array<std::string_view, 2> HeroChoiceNotShaderList = {"Zandrel/Effect/Effect_Fresnel_Additive",
                                                                            "Zandrel/Effect/Effect_Fresnel_AlphaBlend"};

constexpr int GetLevelupReward([[maybe_unused]] int user_level) { return LEVELUP_REWARD_CASH_PER_ONE; } // crystals

constexpr int GetNextTranscendencePrice(int transcendence) {
    return transcendence >= 0 && transcendence <= 4 ? 1000000 * (transcendence + 1) : 0;
}

constexpr int GetAutoBattleNeedGold(DUNGEON_DIFFICULTY difficulty) {
    switch (difficulty) {
        case DUNGEON_DIFFICULTY::EASY: return AUTO_BATTLE_EASY_GOLD;
        case DUNGEON_DIFFICULTY::HARD: return AUTO_BATTLE_HARD_GOLD;
        case DUNGEON_DIFFICULTY::HELL: return AUTO_BATTLE_HELL_GOLD;
    }
    return 0;
}

// ---- Unused, since tables or the server decide. Only the emulated server reads USER_GET_FRIENDSHIPSCORE ----

inline constexpr int BATTLE_COST_PRICE_CASH = 10;
inline constexpr int ARENA_COST_PRICE_CASH = 30;
inline constexpr int SOUL_DUNGEON_CASH_PRICE = 100;
inline constexpr int GUERRILLA_DUNGEON_CASH_PRICE = 300;
inline constexpr int REFRESH_SHOP_PACKAGES_COST = 50;
inline constexpr int ArenaRefreshCash = 3;
inline constexpr int LEVELUP_REWARD_CASH_PER_FIVE = 3;
inline constexpr int LEVELUP_REWARD_CASH_PER_TEN = 3;
inline constexpr int USER_MAX_LEVEL = 50;
inline constexpr int STORE_MAX_PACKAGE_COUNT = STORE_SLOTS_MAX;
inline constexpr int GUERILLAMAXKEY = MAX_GUERILLA_COST;
inline constexpr int MAX_WORLDBOSS_COST = WORLDBOSS_ENTER_MAXKEY;
inline constexpr int USER_GET_FRIENDSHIPSCORE = USER_SEND_FRIENDSHIPSCORE;
inline constexpr int USER_LIMITEDBUY_GHOSTNASSER = 5;
inline constexpr int USER_PER_ARENA_GROUP = 18;
inline constexpr int ARENA_OFFENCE_WIN_SCORE = 10;
inline constexpr int ARENA_OFFENCE_LOSE_SCORE = 5;
inline constexpr int ARENA_DEFENCE_WIN_SCORE = 5;
inline constexpr int ARENA_DEFENCE_LOSE_SCORE = 5;
inline constexpr int MIN_GUILDMEMBERS_FOR_GUILDWAR = 15;
inline constexpr int STAGEINFO_ACT_MAX = 5;
inline constexpr int STAGEINFO_STAGE_MAX = DUNGEON_STAGE_MAX;
inline constexpr int AGGRO_RESET_COUNT = 2;

} // namespace game::Constants

// The server's names of chapters and dungeons. Nothing reads them.
namespace game::SpecInfo {

inline constexpr std::string_view CHAPTER_1 = "chapter_1";
inline constexpr std::string_view CHAPTER_2 = "chapter_2";
inline constexpr std::string_view CHAPTER_3 = "chatper_3"; // misspelt as on the server
inline constexpr std::string_view SOUL_DUNGEON = "souldungeon";
inline constexpr std::string_view PROP_DUNGEON = "propdungeon";
inline constexpr std::string_view GOLDENCAT_DUNGEON = "goldencatdungeon";
inline constexpr std::string_view EXAM_DUNGEON = "examdungeon";
inline constexpr std::string_view ARENA_DUNGEON = "arenadungeon";

} // namespace game::SpecInfo
