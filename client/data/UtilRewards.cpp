/*
 * Finds the pictures, texts and sizes with which rewards, products and gems are shown, and the
 * party type of a world boss. Icons and texts of a REWARD_TYPE come from the RewardKind that
 * belongs to the type, while products have a fixed table of icons here. Gem paths are put together
 * from colour and grade, and a gem given as REWARD_TYPE is first converted to GEM_TYPE. The only
 * state kept between calls is the icon table, which does not change once it is built.
 */
#include "client/data/UtilRewards.h"

#include <algorithm>
#include <cmath>

#include "client/data/RewardKind.h"
#include "client/records/RewardInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"

namespace game::UtilFunctions {

// ---- Icons ----

static bool isRewardAtlas(std::string_view name) {
    // Both overloads of GetRewardSpriteName ask this first and return nullopt on false, so a wrong
    // atlas is logged before an icon is looked up. The name must match exactly, including upper
    // and lower case.
    if (name == "RewardIcon_Atlas") return true;
    log::error("[GetRewardSpriteName] Reward Object Atlas Not RewardIcon");
    return false;
}

std::optional<std::string> GetRewardSpriteName(REWARD_TYPE reward_type, std::string_view reward_value_0,
                                               std::string_view reward_value_1, std::string_view AtlasName) {
    if (!isRewardAtlas(AtlasName)) return std::nullopt;
    // The choice of the sprite is left to the RewardKind, which gets the type and both values. The
    // views are copied into strings for it.
    return RewardKind::of(reward_type).picture({reward_type, std::string(reward_value_0), std::string(reward_value_1)});
}

std::optional<std::string> GetRewardSpriteName(PRODUCT_TYPE type, std::string_view AtlasName) {
    if (!isRewardAtlas(AtlasName)) return std::nullopt;
    using enum PRODUCT_TYPE;
    // Being static, the table is built at the first call and shared by later ones. Several
    // products can share a picture: KEY_FRIEND_10, KEY_FRIEND_50 and KEY_HONOR_10 all show KEY00.
    // Sprite names cannot be derived from product names, as PACKAGE_6 shows SOULPACK00 and
    // PACKAGE_GROWTH3 shows PACKAGE06, so a new product needs its own entry.
    static const OrderedMap<PRODUCT_TYPE, std::string> icons = {{RARE_SCROLL_1, "RARESCROLL00"},
                                                                {RARE_SCROLL_HONOR_1, "RARESCROLL00"},
                                                                {RARE_SCROLL_10, "RARESCROLL01"},
                                                                {KEY_100, "KEY01"},
                                                                {MONTHLYKEY, "KEY01"},
                                                                {KEY_FRIEND_10, "KEY00"},
                                                                {KEY_FRIEND_50, "KEY00"},
                                                                {KEY_HONOR_10, "KEY00"},
                                                                {ARENA_MAX, "ARENAMAX"},
                                                                {ADVENT_MAX, "ADVENTMAX"},
                                                                {GOLD_70000, "GOLD02"},
                                                                {GOLD_150000, "GOLD03"},
                                                                {GOLD_505000, "GOLD04"},
                                                                {GOLD_1020000, "GOLD05"},
                                                                {EXPX2_1440, "EXPX01"},
                                                                {EXPX2_4320, "EXPX01"},
                                                                {EXPX2_10080, "EXPX01"},
                                                                {SUMMON_4STAR, "EVENTSCROLL00"},
                                                                {SUMMON_5STAR, "RARESCROLL02"},
                                                                {MAXMON_1, "GOLDCHIC"},
                                                                {MAXMON_2, "GOLDCHIC"},
                                                                {MAXMON_3, "GOLDCHIC"},
                                                                {MAXMON_4, "GOLDCHIC"},
                                                                {MAXMON_5, "GOLDCHIC"},
                                                                {SKILLMON_1, "SKILLCHIC"},
                                                                {SKILLMON_HONOR_1, "SKILLCHIC"},
                                                                {SOULSTONE_SKILLMON, "SKILLCHIC"},
                                                                {GUILD_SKILLMON_1, "SKILLCHIC"},
                                                                {SOULHERO, "SOULSTONE00"},
                                                                {SELECT_SUMMON_4STAR, "SELECTSCROLL00"},
                                                                {SELECT_SUMMON_5STAR, "SELECTSCROLL01"},
                                                                {GOLDENTICKET, "GOLDENTICKET"},
                                                                {ITEM_FRIEND_SUMMON, "ITEMSCROLL00"},
                                                                {GUILD_ITEM00, "ITEMSCROLL00"},
                                                                {HERO_FRIEND_SUMMON, "NORMALSCROLL00"},
                                                                {NICKNAMEEDIT, "NICKNAMEEDIT"},
                                                                {CASH_1, "CRYSTAL00"},
                                                                {CASH_2, "CRYSTAL01"},
                                                                {CASH_3, "CRYSTAL02"},
                                                                {CASH_4, "CRYSTAL03"},
                                                                {CASH_5, "CRYSTAL04"},
                                                                {CASH_6, "CRYSTAL05"},
                                                                {PACKAGE_1, "PACKAGE01"},
                                                                {PACKAGE_2, "PACKAGE02"},
                                                                {PACKAGE_3, "PACKAGE03"},
                                                                {PACKAGE_4, "PACKAGE04"},
                                                                {PACKAGE_GROWTH2, "PACKAGE04"},
                                                                {PACKAGE_5, "PACKAGE05"},
                                                                {PACKAGE_6, "SOULPACK00"},
                                                                {PACKAGE_GROWTH, "PACKAGE00"},
                                                                {PACKAGE_GROWTH3, "PACKAGE06"},
                                                                {GUILD_RANDOM_BOX, "PACKAGE06"},
                                                                {MONTHLY, "CRYSTAL06"},
                                                                {PACKAGE_STARTER, "STARTERPACKAGE"},
                                                                {FIRE_GHOSTNASSER, "GHOSTNASSER_FIRE"},
                                                                {GUILD_FIRE_GHOSTNASSER, "GHOSTNASSER_FIRE"},
                                                                {WATER_GHOSTNASSER, "GHOSTNASSER_WATER"},
                                                                {GUILD_WATER_GHOSTNASSER, "GHOSTNASSER_WATER"},
                                                                {FOREST_GHOSTNASSER, "GHOSTNASSER_FOREST"},
                                                                {GUILD_FOREST_GHOSTNASSER, "GHOSTNASSER_FOREST"},
                                                                {DARK_GHOSTNASSER, "GHOSTNASSER_DARK"},
                                                                {GUILD_DARK_GHOSTNASSER, "GHOSTNASSER_DARK"},
                                                                {LIGHT_GHOSTNASSER, "GHOSTNASSER_LIGHT"},
                                                                {GUILD_LIGHT_GHOSTNASSER, "GHOSTNASSER_LIGHT"},
                                                                {SOULSTONE_BLACKSKILLMON, "BLACKSKILLCHIC"},
                                                                {SOULSTONE_SCROLL_1, "SOULSTONESCROLL00"},
                                                                {SOULSTONE_SCROLL_2, "SOULSTONESCROLL01"},
                                                                {SOULSTONE_SCROLL_3, "SOULSTONESCROLL02"},
                                                                {SOULSTONE_SCROLL_4, "SOULSTONESCROLL03"},
                                                                {SOULSTONE_SCROLL_5, "SOULSTONESCROLL04"},
                                                                {KV_PACKAGE_CHARACTER_1, "PACKAGE_SULA"},
                                                                {KV_PACKAGE_CHARACTER_2, "PACKAGE_MARI"},
                                                                {KV_PACKAGE_CHARACTER_3, "PACKAGE_BELKIEL"},
                                                                {KV_PACKAGE_CHARACTER_4, "PACKAGE_QUEENBAT"},
                                                                {GUILD_BRONZE_BOX, "BRONZEBOX"},
                                                                {GUILD_SILVER_BOX, "SILVERBOX"},
                                                                {GUILD_HERO_SCOLL, "HEROSCOLL00"},
                                                                {GUILD_HERO_DORNA, "HERODORNA00"}};
    // A product without an entry gives an empty name, not nullopt, which here means a wrong atlas.
    // Callers that must know whether there is a picture have to test for both.
    return icons.valueOr(type, "");
}

std::string GetGemTexturePath(GEM_TYPE gem, int grade) {
    // The grade follows a fixed 0, so a red gem of grade 3 has the path etc/Gem_R03. The number
    // has two digits only for grades 0 to 9, and the grade is not checked here.
    switch (gem) {
        case GEM_TYPE::RED_GEM: return format("etc/Gem_R0{0}", grade);
        case GEM_TYPE::BLUE_GEM: return format("etc/Gem_B0{0}", grade);
        case GEM_TYPE::GREEN_GEM: return format("etc/Gem_G0{0}", grade);
        case GEM_TYPE::YELLOW_GEM: return format("etc/Gem_Y0{0}", grade);
        // Gray has the letter D, since G belongs to green.
        case GEM_TYPE::GRAY_GEM: return format("etc/Gem_D0{0}", grade);
        // This path has no grade, so the argument is ignored.
        case GEM_TYPE::RAINBOW_GEM: return "etc/stone_rainbow";
    }
    // Reached by values without a case above, which the overload for REWARD_TYPE can produce from
    // a type that is not a gem. The path is then empty, and nothing is logged.
    return {};
}

std::string GetGemTexturePath(REWARD_TYPE gem, int grade) { // both enumerations have the same order of colours
    // The distance from GEM_RED becomes the value of the GEM_TYPE: GEM_RED itself gives 0, and the
    // type after it gives 1. A colour inserted into only one of the enumerations would shift the
    // colours behind it to wrong pictures.
    return GetGemTexturePath(static_cast<GEM_TYPE>(static_cast<int>(gem) - static_cast<int>(REWARD_TYPE::GEM_RED)),
                             grade);
}

// ---- Texts ----

std::string GetRewardText(REWARD_TYPE reward_type, std::string_view value0, std::string_view value1,
                          std::string_view value2) {
    // Unlike the request for a picture, this one also passes a third value. The RewardKind of the
    // type words the text.
    return RewardKind::of(reward_type)
        .Line({reward_type, std::string(value0), std::string(value1), std::string(value2)});
}

// Scales in steps of 10 % until the width differs from the wanted one by at most half a step.
Vector2 GetSpriteResize(Vector2 size, float Standard) {
    // The step is a tenth of the original width and stays the same while the loops run, so the
    // scale changes by equal amounts and does not compound.
    float width = size.x, step = width * 0.1f, half = step * 0.5f;
    // This must come before the loops: a width of 0 makes the step 0, and the growing loop would
    // never reach `Standard`.
    if (width <= 0) return size; // the picture is missing
    int tenths = 0;
    // For a width of 100 and a `Standard` of 143, the step is 10 and half of it 5. The loop counts
    // at 100, 110, 120 and 130, and stops at 140 because 145 is not below 143. Four tenths give
    // the factor 1.4 and the width 140. If the width already equals `Standard`, neither loop runs
    // and the factor is 1.
    if (width < Standard)
        for (float w = width; w + half < Standard; w += step) tenths++;
    else if (width > Standard)
        for (float w = width; w + half > Standard; w -= step) tenths--;
    float factor = 1 + 0.1f * static_cast<float>(tenths);
    // Width and height get the same factor, which keeps the proportions of the picture.
    return size * (factor > 0 ? factor : 0.1f * static_cast<float>(-tenths));
}

PARTY_TYPE GetWorldBossPartyType(int Act) {
    // The position in this array is the mapping: act 1 is the first entry, WORLDBOSS_FIRE, and act
    // 5 the last, WORLDBOSS_LIGHT. Reordering the entries would assign bosses to other parties.
    static constexpr PARTY_TYPE types[] = {PARTY_TYPE::WORLDBOSS_FIRE, PARTY_TYPE::WORLDBOSS_WATER,
                                           PARTY_TYPE::WORLDBOSS_FOREST, PARTY_TYPE::WORLDBOSS_DARK,
                                           PARTY_TYPE::WORLDBOSS_LIGHT};
    // Acts count from 1 and the array from 0, hence the subtraction. The upper limit follows the
    // length of the array, so an appended type is accepted without a change here. The cast avoids
    // comparing a signed with an unsigned number.
    if (Act >= 1 && Act <= static_cast<int>(std::size(types))) return types[Act - 1];
    // Acts such as 0 or 6 end here, so callers must be ready for NONE.
    log::warning("Not Find WorldBoss PartyType Prop");
    return PARTY_TYPE::NONE;
}

} // namespace game::UtilFunctions
