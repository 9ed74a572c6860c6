#include "client/data/Costumes.h"
#include "client/data/Currency.h"
#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/Runes.h"
#include "client/data/Tables.h"
#include "client/data/UtilRewards.h"
#include "client/records/RuneInformation.h"
#include "engine/base/Text.h"

namespace game {

static std::string heroIcon(int vnum) {
    if (auto hero = GameDataTable::Instance().GetHeroInfo(vnum)) return hero->FACE();
    throw MissingKeyError(format("[GetRewardIconPath] Not found vnum : {0}", vnum));
}

// The icons of earrings are called "Orb".
static std::string itemIcon(std::string_view piece, std::string_view star, std::string_view grade) {
    return format("ItemNew/{0}{1}_{2}", equalsIgnoringCase(piece, "earring") ? "Orb" : piece, star, grade);
}

static std::string itemBoxIcon(std::string_view piece, const CItemPerData& box, bool lowest) {
    if (piece == "NONE") return "ItemNew/None";
    return lowest ? itemIcon(piece, box.GetItemMinStar(), box.GetItemMinGrade())
                  : itemIcon(piece, box.GetItemMaxStar(), box.GetItemMaxGrade());
}

static std::string runeBoxIcon(std::string_view type, const CRunePerData& box, bool lowest) {
    if (box.IsOnlySpecialRune()) return "RUNE/SPECIAL_RUNE";
    RuneInformation rune;
    rune.itemType = static_cast<RUNE_TYPE>(enumTable<RUNE_TYPE>().exact(type).value_or(toIntOr(type, 0)));
    rune.grade = lowest ? box.GetMinGrade() : box.GetMaxGrade();
    return rune.ICON_PATH();
}

std::string GameDataTable::GetRewardIconPath(REWARD_TYPE reward_type, const std::string& reward_value_0,
                                             const std::string& reward_value_1, bool bMail) const {
    int value = toIntOr(reward_value_0, 0);
    using enum REWARD_TYPE;
    switch (reward_type) {
        case HERO: return heroIcon(toInt(reward_value_0));
        case ITEM: return itemBoxIcon(reward_value_0, *GetItemPerData(toInt(reward_value_1)), bMail);
        case RUNE: return runeBoxIcon(reward_value_0, *GetRunePerData(toInt(reward_value_1)), bMail);
        case GRINDER: return GetGrinderIconPath(value).value_or("");
        case EXP: return "etc/exp_icon";
        case USER_EXP: return "etc/exp02_icon";
        case GEM_RED:
        case GEM_BLUE:
        case GEM_GREEN:
        case GEM_YELLOW:
        case GEM_GRAY:
        case GEM_RAINBOW: return UtilFunctions::GetGemTexturePath(reward_type, value);
        case EVENT_SCROLL:
            return value == 4 ? "etc/event_scroll_op" : value == 5 ? "etc/unique_scroll_op" : "etc/job_scroll";
        case JOB_SCROLL: return "etc/job_scroll";
        case SELECT_SCROLL: return value == 5 ? "etc/select_unique_scroll" : "etc/select_scroll";
        case SELECT_ITEM_SWORD:
        case SELECT_ITEM_PLATE:
        case SELECT_ITEM_ROBE:
        case SELECT_ITEM_EARRING:
        case SELECT_ITEM_NECKLACE:
        case SELECT_ITEM_RING: {
            std::string piece = enumText(reward_type).substr(std::string_view("SELECT_ITEM_").size());
            return itemIcon(piece, format("{0:D2}", toInt(reward_value_0)),
                            format("{0:D2}", toEnum<ITEM_GRADE>(reward_value_1)));
        }
        case SELECT_GRINDER: return "etc/GRINDER_PACKAGE";
        case EXP2X: return "etc/exp2x";
        case EVENT_ITEM_00: return "etc/event_item_00";
        case COSTUME: {
            auto costume = GetHeroCostumeData(value);
            return costume ? costume->FACE() : std::string();
        }
        default: break;
    }
    const Currency* currency = Currency::of(reward_type);
    return currency ? currency->icon : std::string();
}

int GameDataTable::GetRewardAmount(REWARD_TYPE reward_type, const std::string& reward_value_0,
                                   const std::string& reward_value_1) const {
    using enum REWARD_TYPE;
    switch (reward_type) {
        case HERO:
        case ITEM:
        case RUNE:
        case COSTUME: return 1;
        case EXP:
        case USER_EXP:
        case EVENT_ITEM_00: return toInt(reward_value_0);
        case GEM_RED:
        case GEM_BLUE:
        case GEM_GREEN:
        case GEM_YELLOW:
        case GEM_GRAY:
        case GEM_RAINBOW: return toInt(reward_value_1); // the first value is the grade
        case EXP2X: return toInt(reward_value_0) / 60; // minutes to hours
        default: return Currency::of(reward_type) ? toInt(reward_value_0) : 0;
    }
}

} // namespace game
