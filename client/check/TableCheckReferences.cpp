#include "client/check/TableCheck.h"

#include "client/data/CSUtil.h"
#include "client/data/GameDataTable.h"
#include "client/data/RewardKind.h"
#include "client/data/Shop.h"
#include "client/data/TableFaults.h"
#include "client/model/UtilTime.h"
#include "client/records/RewardInfo.h"
#include "engine/base/Text.h"

namespace game {

// In the column names of this file, "#" stands for any digit.

struct Reference {
    const char *table, *column;
    const char *target, *key;
};
static const Reference references[] = {
    {"hero_table", "AwakeDest", "hero_table", "vnum"},
    {"hero_table", "trans_to", "hero_table", "vnum"},
    {"hero_table", "AIPattern", "BossPatternData", "ID"},
    {"hero_awake_table", "baseHeroVnum", "hero_table", "vnum"},
    {"HeroTranscendenceData", "Vnum", "hero_table", "vnum"},
    {"ExportImmuneData", "vnum", "hero_table", "vnum"},
    {"skill_data", "id", "hero_table", "vnum"},
    {"skill_slots", "vnum", "hero_table", "vnum"},
    {"heroesSelectData", "vnum", "hero_table", "vnum"},
    {"HeroTalkBoxData", "HeroVnum", "hero_table", "vnum"},
    {"ShopCostumeData", "id", "HeroCostumeData", "Id"},
    {"ShopCostumeData", "Heroid", "hero_table", "vnum"},
    {"scenarioherodata", "id", "world_dungeon_proto", "id"},
    {"scenarioherodata", "ScenarioHero0#Id", "hero_table", "vnum"},
    {"mob_table", "Monster_#_No", "hero_table", "vnum"},
    {"mob_table", "Monster_#_AI", "BossPatternData", "ID"},
    {"wave_table", "WaveNo", "mob_table", "No"},
    {"world_dungeon_proto", "drop_item0#", "worlddropdata", "id"},
    {"world_dungeon_proto", "next_stage_id_#", "world_dungeon_proto", "id"},
    {"world_dungeon_proto", "openflag_stage_desc", "world_dungeon_proto", "id"},
    {"chapter_reward", "mission_#", "quest_data", "id"},
    {"chapter_reward", "next_mission", "chapter_reward", "id"},
    {"GuildEXPData", "BuffLevel", "GuildContributionBuffData", "BuffClassId"},
    {"GuildEXPData", "RewardLevel", "GuildCheckRewardData", "RewardClassId"},
    {"ArenaTwoHeroData", "HeroVnum", "hero_table", "vnum"},
    {"ArenaTwoHeroData", "ItemNumber", "ArenaTwoItemData", "Group"},
    {"mob_table", "Monster_#_Level", "heroLevelStateData", "level"},
    {"world_dungeon_proto", "limited_userlevel", "userExpDataProto", "Level"},
    {"shopproductdata", "buy_level", "userExpDataProto", "Level"},
    {"shopproductdata", "buy_limit_level", "userExpDataProto", "Level"},
};

// The columns of a reward: its type and two values. Some tables have a further column for the amount.
struct RewardColumns {
    const char *table, *type, *value0, *value1;
    const char* amount = "";
};
static const RewardColumns rewards[] = {
    {"userExpDataProto", "reward_#_type", "reward_#_value_0", "reward_#_value_1"},
    {"quest_data", "reward_#_type", "reward_#_value_0", "reward_#_value_1"},
    {"chapter_reward", "reward_#_type", "reward_#_value_0", "reward_#_value_1"},
    {"shopmileagedata", "reward_#_type", "reward_#_value_0", "reward_#_value_1"},
    {"GuildRaidRewardData", "reward_#_type", "reward_#_value_0", "reward_#_value_1"},
    {"GuildWarRewardData", "Reward_#_Type", "Reward_#_Value_0", "Reward_#_Value_1"},
    {"GuildContributionRewardData", "Reward_#_Type", "Reward_#_Value_0", "Reward_#_Value_1"},
    {"GuildContributionRankRewardData", "Reward_#_Type", "Reward_#_Value_0", "Reward_#_Value_1"},
    {"GuildCheckRewardData", "RewardType0#", "GiveValue0#", ""},
    {"WorldBossRewardData", "Reward_#_Type1", "Reward_#_Type2", "Reward_#_Type3", "Reward_#_Value"},
    {"hero_awake_table", "type_#", "grade_#", "amount_#"},
    {"arena_rewards", "ArenaReward#_Type", "ArenaReward#_Value0", "ArenaReward#_Value1"},
    {"AttendanceRewards", "reward_type", "reward_value0", "reward_value1"},
    {"kakao_invitable_reward", "reward_type", "value0", "value1"},
    {"worlddropdata", "RewardType01", "RewardType02", "RewardType03", "RewardMinValue"},
};

// Keys of texts that must exist for each cell of a column. "{0}" stands for the cell.
struct TextOf {
    const char *table, *column, *key;
};
static const TextOf textsOf[] = {
    {"skill_data", "SkillName", "Text_SkillDesc_{0}"},
    {"skill_data", "SkillName", "Text_SkillDesc_{0}_Desc"},
    {"wave_table", "LevelName", "{0}"},
    {"mob_table", "Monster_#_Name", "{0}"},
    {"ContentsOpenFlag", "localKey", "{0}"},
    {"HeroTalkBoxData", "Key", "{0}"},
    {"shopattendancedata", "textKey", "{0}"},
    {"ShopCostumeData", "IconName", "Text_{0}"},
    {"shopproductdata", "buy_limit_group", "Text_CantBuyPackage{0}"},
    {"TutorialData", "Description_Nimue", "{0}"},
    {"TutorialData", "Description_Hand", "{0}"},
    {"TutorialData", "Description_Banner", "{0}"},
};

static bool fits(std::string_view name, std::string_view pattern) {
    return name.size() == pattern.size() && std::equal(name.begin(), name.end(), pattern.begin(), [](char c, char p) {
               return p == '#' ? c >= '0' && c <= '9' : c == p;
           });
}

std::vector<std::string> TableCheck::columnsOf(const Sheet& sheet, std::string_view pattern) {
    std::vector<std::string> fitting;
    for (int i = 0; i < sheet.COLS(); i++)
        if (fits(sheet.GetSubtitle(i), pattern)) fitting.emplace_back(sheet.GetSubtitle(i));
    return fitting;
}

void TableCheck::checkReferences() {
    for (auto& reference : references) {
        auto& sheet = table(reference.table);
        for (auto& column : columnsOf(sheet, reference.column))
            each(sheet, [&](int row) {
                for (auto& value : split(sheet.GetData(row, column), '/'))
                    if (!value.empty() && value != "0")
                        needKey(sheet, row, column, value, reference.target, reference.key);
            });
    }
}

// Whether the values of a reward contain an amount above 0. Also true for kinds of rewards that need no amount.
static bool hasAmount(const RewardKind& kind, const RewardInfo& reward) {
    try {
        return kind.amount == RewardAmount::Nothing || kind.Amount(reward) > 0;
    } catch (const Error&) {
        return false;
    }
}

void TableCheck::checkReward(const Sheet& sheet, int row, const RewardColumns& columns, const std::string& typeColumn) {
    const size_t digit = std::string_view(columns.type).find('#');
    const auto here = [&](const char* column) {
        return digit == std::string::npos ? column : replaced(column, "#", typeColumn.substr(digit, 1));
    };
    const auto value = [&](const char* column) { return std::string(sheet.GetData(row, here(column))); };
    const std::string first = value(columns.value0), second = value(columns.value1), amount = value(columns.amount);

    const std::string name(sheet.GetData(row, typeColumn));
    const auto type = name.empty() ? REWARD_TYPE::NONE : tryEnum<REWARD_TYPE>(name);
    if (!type) return; // an unreadable type, already reported
    if (*type == REWARD_TYPE::NONE) {
        for (const char* column : {columns.value0, columns.value1, columns.amount})
            if (const std::string text = value(column); !text.empty() && text != "0")
                fault(sheet, row, format("{0} \"{1}\" needs a reward in {2}", here(column), text, typeColumn));
        return;
    }

    size_t before = faults.size();
    const RewardKind& kind = RewardKind::of(*type);
    if (*columns.amount) {
        if (tryInt64(amount).value_or(0) <= 0)
            fault(sheet, row, format("{0} \"{1}\" is no amount of {2}", here(columns.amount), amount, name));
    } else if (!hasAmount(kind, {*type, first, second})) {
        const bool isSecond = kind.amount == RewardAmount::Value1;
        fault(sheet, row,
              format("{0} \"{1}\" is no amount of {2}", here(isSecond ? columns.value1 : columns.value0),
                     isSecond ? second : first, name));
    }
    const bool isSingle = kind.amount == RewardAmount::Value0 || kind.amount == RewardAmount::Minutes;
    if (isSingle && !second.empty() && second != "0")
        fault(sheet, row, format("{0} \"{1}\": {2} has no second value", here(columns.value1), second, name));
    const auto needType = [&](const EnumTable& types) { // the first value of ITEM and RUNE is a type
        if (!types.exact(first))
            fault(sheet, row, format("{0} \"{1}\" is no {2}", here(columns.value0), first, namesFor(types, first)));
    };
    if (*type == REWARD_TYPE::ITEM) needType(enumTable<ITEM_TYPE>());
    if (*type == REWARD_TYPE::RUNE) needType(enumTable<RUNE_TYPE>());
    if (*type == REWARD_TYPE::HERO && !second.empty() && !(toIntOr(second, -1) >= 0 && toIntOr(second, -1) <= 6))
        fault(sheet, row, format("{0} \"{1}\" is no star rank from 1 to 6", here(columns.value1), second));
    if (kind.refersTo.table)
        needKey(sheet, row, typeColumn, kind.refersTo.isValue1 ? second : first, kind.refersTo.table,
                kind.refersTo.key);
    if (*type == REWARD_TYPE::SELECT_SCROLL && !(tryInt64(first) && tryInt64(second)))
        fault(sheet, row,
              format("{0} SELECT_SCROLL needs two values: its stars and the form of the heroes", typeColumn));
    if (faults.size() > before) return; // a wrong reward has no icon either: one fault is enough
    const RewardInfo reward{*type, first, second};
    const bool isExplained = kind.popup == RewardPopup::Text;
    for (const std::string& shown : {kind.Name(reward), isExplained ? kind.Content(reward) : ""})
        if (shown.starts_with("Text")) fault(sheet, row, shown + " has no text");
    for (bool lowest : {false, true})
        needPicture(sheet, row, GameDataTable::Instance().GetRewardIconPath(*type, first, second, lowest));
}

void TableCheck::checkRewards() {
    for (auto& reward : rewards) {
        auto& sheet = table(reward.table);
        for (auto& column : columnsOf(sheet, reward.type))
            each(sheet, [&](int row) { checkReward(sheet, row, reward, column); });
    }
    auto& raids = table("GuildRaidRewardData"); // players see reward_0_value_2, but receive reward_0_value_0
    each(raids, [&](int row) {
        const std::string_view given = raids.GetData(row, "reward_0_value_0");
        const std::string_view shown = raids.GetData(row, "reward_0_value_2");
        if (!shown.empty() && shown != given)
            fault(raids, row, format("reward_0_value_2 {0} is not reward_0_value_0 {1}", shown, given));
    });
}

void TableCheck::checkTexts() {
    for (auto& need : textsOf) {
        auto& sheet = table(need.table);
        std::set<std::string> seen;
        for (auto& column : columnsOf(sheet, need.column))
            each(sheet, [&](int row) {
                std::string cell(sheet.GetData(row, column));
                if (!cell.empty() && seen.insert(cell).second) needText(sheet, row, format(need.key, cell));
            });
    }
    auto& products = table("shopproductdata");
    for (PRODUCT_TYPE type : SoldByScreen::All())
        needKey(products, 0, "product_type", enumText(type), "shopproductdata", "product_type");
    each(products, [&](int row) {
        for (auto& sold : GameDataTable::Instance().FindProductByProductType(
                 products.GetDataEnum<PRODUCT_TYPE>(row, "product_type")))
            inGame(products, row, [&] {
                UtilFunctions::CheckProductTime(*sold);
                UtilFunctions::CheckProductOpenDay(*sold);
            });
        CProductData product;
        product.id = products.GetDataInt(row, "id");
        product.shopType = tryEnum<SHOP_TYPE>(products.GetData(row, "shop_type")).value_or(product.shopType);
        for (const char* ending : {"_Name", "_Content"}) needText(products, row, product.TextKey(ending));
        const auto type = tryEnum<PRODUCT_TYPE>(products.GetData(row, "product_type"));
        if (type && !GameDataTable::Instance().GetAttendancePackageDatas(*type).empty())
            needText(products, row, format("Text_Attendance_{0}_Package", product.id));
    });
}

} // namespace game
