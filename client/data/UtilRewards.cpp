#include "client/data/UtilRewards.h"

#include <algorithm>
#include <cmath>

#include "client/data/Currency.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/Runes.h"
#include "client/data/UtilTexts.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game::UtilFunctions {

// ---- Icons ----

static bool isRewardAtlas(std::string_view name) {
    if (name == "RewardIcon_Atlas") return true;
    log::error("[GetRewardSpriteName] Reward Object Atlas Not RewardIcon");
    return false;
}

static std::string heroIcon(int vnum) {
    switch (vnum) {
        case 80100:
        case 80200:
        case 80300:
        case 80400:
        case 80500: return "NARSEER";
        case 801500: return "SKILLCHIC";
        case 802400: return "MAXCHIC";
        case 815500:
        case 816500: return "TRANSCHIC";
        case 817400: return "SUPERCHIC";
        default: return {};
    }
}

static std::string cashIcon(int amount) {
    switch (amount) {
        case 100: return "CRYSTAL01";
        case 200:
        case 300: return "CRYSTAL02";
        case 500: return "CRYSTAL03";
        default: return "CRYSTAL00";
    }
}

static std::string selectIcon(int star, int kind) {
    if (star == 5) return "SELECTSCROLL01";
    if (star == 4) return kind == 3 ? "SELECTSCROLL02" : "SELECTSCROLL00";
    return {};
}

std::optional<std::string> GetRewardSpriteName(REWARD_TYPE reward_type, std::string_view reward_value_0,
                                               std::string_view reward_value_1, std::string_view AtlasName) {
    if (!isRewardAtlas(AtlasName)) return std::nullopt;
    int value0 = toIntOr(reward_value_0, 0), value1 = toIntOr(reward_value_1, 0);
    using enum REWARD_TYPE;
    switch (reward_type) {
        case HERO: return heroIcon(value0);
        case ITEM: return format("ITEM0{0}", value0 >= 1 && value0 <= 4 ? value0 : 0);
        case GRINDER: return "GRINDER00";
        case GOLD:
            return value0 <= 10000 ? "GOLD00" : value0 <= 20000 ? "GOLD01" : value0 <= 50000 ? "GOLD02" : "GOLD03";
        case CASH: return cashIcon(value0);
        case SOUL_COIN: return "SOULCOIN00";
        case FRIENDSHIP: return "attendance_item09";
        case KEY: return value0 <= 100 ? "KEY00" : "KEY01";
        case ARENA_KEY: return "ARENAMAX";
        case GOLDEN_TICKET: return "GOLDENTICKET";
        case GEM_RED: return "Gem_R03";
        case GEM_BLUE: return "Gem_B03";
        case GEM_GREEN: return "Gem_G03";
        case GEM_YELLOW: return "Gem_Y03";
        case GEM_GRAY: return "Gem_D03";
        case GEM_RAINBOW: return "stone_rainbow";
        case NORMAL_SCROLL: return "NORMALSCROLL00";
        case RARE_SCROLL: return "RARESCROLL00";
        case EVENT_SCROLL: return value0 == 5 ? "RARESCROLL02" : value0 == 4 ? "EVENTSCROLL00" : "";
        case JOB_SCROLL: return "JOBSCROLL00";
        case SELECT_SCROLL: return selectIcon(value0, value1);
        case EXP2X: return "EXPX01";
        default: return "";
    }
}

std::optional<std::string> GetRewardSpriteName(PRODUCT_TYPE type, std::string_view AtlasName) {
    if (!isRewardAtlas(AtlasName)) return std::nullopt;
    using enum PRODUCT_TYPE;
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
                                                                {MAXMON_1, "MAXCHIC"},
                                                                {MAXMON_2, "MAXCHIC"},
                                                                {MAXMON_3, "MAXCHIC"},
                                                                {MAXMON_4, "MAXCHIC"},
                                                                {MAXMON_5, "MAXCHIC"},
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
    return icons.valueOr(type, "");
}

std::string GetGemTexturePath(GEM_TYPE gem, int grade) {
    switch (gem) {
        case GEM_TYPE::RED_GEM: return format("etc/Gem_R0{0}", grade);
        case GEM_TYPE::BLUE_GEM: return format("etc/Gem_B0{0}", grade);
        case GEM_TYPE::GREEN_GEM: return format("etc/Gem_G0{0}", grade);
        case GEM_TYPE::YELLOW_GEM: return format("etc/Gem_Y0{0}", grade);
        case GEM_TYPE::GRAY_GEM: return format("etc/Gem_D0{0}", grade);
        case GEM_TYPE::RAINBOW_GEM: return "etc/stone_rainbow";
    }
    return {};
}

std::string GetGemTexturePath(REWARD_TYPE gem, int grade) { // both enumerations have the same order of colours
    return GetGemTexturePath(static_cast<GEM_TYPE>(static_cast<int>(gem) - static_cast<int>(REWARD_TYPE::GEM_RED)),
                             grade);
}

// ---- Texts ----

std::string GetRewardText(REWARD_TYPE reward_type, std::string_view value0, std::string_view value1,
                          std::string_view value2) {
    std::string pattern = localized("Text_RewardInfo_" + enumText(reward_type));
    auto filled = [&](std::vector<FormatValue> values) { return formatLeniently(pattern, values); };
    using enum REWARD_TYPE;
    switch (reward_type) {
        case HERO: {
            auto hero = GameDataTable::Instance().GetHeroInfo(toInt(value0));
            return filled({value1, hero ? localized(hero->NAME()) : std::string()});
        }
        case ITEM: return filled({GameDataTable::Instance().GetItemPerData(toInt(value1))->GetMinStar(), value2});
        case RUNE: {
            RUNE_GRADE grade = GameDataTable::Instance().GetRunePerData(toInt(value1))->GetMinGrade();
            return filled({localized("Text_Rune_RUNEGRADE_" + enumText(grade)), value2});
        }
        case GRINDER: return filled({toInt(value2)});
        case GOLD: return filled({GetMoneyUnit(toInt(value2))});
        case USER_EXP:
        case EVENT_SCROLL:
        case SELECT_SCROLL: return filled({value0});
        case JOB_SCROLL: return filled({value2});
        case EXP2X: return filled({toIntOr(value2, 0) / 1440});
        default: return Currency::of(reward_type) ? filled({value2}) : pattern;
    }
}

// Scales in steps of 10 % until the width differs from the wanted one by at most half a step.
Vector2 GetSpriteResize(Vector2 size, float Standard) {
    float width = size.x, step = width * 0.1f, half = step * 0.5f;
    if (width <= 0) return size; // the picture is missing
    int tenths = 0;
    if (width < Standard)
        for (float w = width; w + half < Standard; w += step) tenths++;
    else if (width > Standard)
        for (float w = width; w + half > Standard; w -= step) tenths--;
    float factor = 1 + 0.1f * static_cast<float>(tenths);
    return size * (factor > 0 ? factor : 0.1f * static_cast<float>(-tenths));
}

PARTY_TYPE GetWorldBossPartyType(int Act) {
    static constexpr PARTY_TYPE types[] = {PARTY_TYPE::WORLDBOSS_FIRE, PARTY_TYPE::WORLDBOSS_WATER,
                                           PARTY_TYPE::WORLDBOSS_FOREST, PARTY_TYPE::WORLDBOSS_DARK,
                                           PARTY_TYPE::WORLDBOSS_LIGHT};
    if (Act >= 1 && Act <= static_cast<int>(std::size(types))) return types[Act - 1];
    log::warning("Not Find WorldBoss PartyType Prop");
    return PARTY_TYPE::NONE;
}

} // namespace game::UtilFunctions
