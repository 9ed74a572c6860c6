/*
 * Reports table rows whose portraits, icons or templates do not exist. For each table,
 * checkPictures() takes the picture's path or name from the row or asks the game's own data
 * classes for it. The names then go to helpers that search among the icons, in one atlas or among
 * the files.
 */
#include "client/check/TableCheck.h"

#include "client/data/Costumes.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/UtilRewards.h"
#include "client/records/RuneInformation.h"
#include "engine/base/Text.h"

namespace game {

void TableCheck::needPicture(const Sheet& sheet, int row, const std::string& path) {
    // Only the last part of the path counts, in lower case: "Skill/Fire" is looked up as "fire".
    // Without a slash, rfind() gives npos, and adding 1 makes it 0, so the whole text is used.
    if (path.empty() || icons.contains(lower(path.substr(path.rfind('/') + 1)))) return;
    // Many rows can share a picture, so a missing path is reported only at the first row that
    // needs it.
    if (missingPictures.insert(path).second) fault(sheet, row, "there is no picture " + path);
}

void TableCheck::needSprite(const Sheet& sheet, int row, const std::string& name) {
    if (!files.contains("atlases/RewardIcon_Atlas/" + name + ".png"))
        fault(sheet, row, format("there is no picture \"{0}\" in RewardIcon_Atlas", name));
}

// Reports a hero or costume without a portrait or a template.
void TableCheck::needHero(const Sheet& sheet, int row, const std::string& name) {
    needPicture(sheet, row, name);
    needFile(sheet, row, fileOf(name));
}

void TableCheck::checkPictures() {
    auto& tables = GameDataTable::Instance();
    auto eachOf = [&](const char* name, auto look) {
        auto& rows = table(name);
        each(rows, [&](int row) { look(rows, row); });
    };
    eachOf("hero_table", [&](const Sheet& rows, int row) {
        if (auto hero = tables.GetHeroInfo(rows.GetDataInt(row, "vnum"))) needHero(rows, row, hero->MODEL());
    });
    eachOf("HeroCostumeData", [&](const Sheet& rows, int row) {
        if (auto costume = tables.GetHeroCostumeData(rows.GetDataInt(row, "Id"))) needHero(rows, row, costume->FACE());
    });
    eachOf("ShopCostumeData", [&](const Sheet& rows, int row) {
        needFile(rows, row, format("pictures/costumes/{0}.png", rows.GetData(row, "IconName")));
        // The answer is dropped: the call only serves to run the game's own code on this row
        // within inGame().
        inGame(rows, row, [&] { tables.IsSellTime(rows.GetDataInt(row, "id")); });
        if (rows.GetDataInt(row, "Cash") <= 0 && rows.GetDataInt(row, "SoulCoin") <= 0)
            fault(rows, row, "the costume costs nothing: Cash or SoulCoin is its price");
    });
    eachOf("skill_data", [&](const Sheet& rows, int row) {
        needPicture(rows, row, "Skill/" + std::string(rows.GetData(row, "IconPath")));
    });
    eachOf("GuildMarkData", [&](const Sheet& rows, int row) {
        needPicture(rows, row, "GuildMark/" + std::string(rows.GetData(row, "GuildMarkName")));
    });
    eachOf("grinder_data", [&](const Sheet& rows, int row) {
        // A grinder without a path gives an empty text, which needPicture() accepts without a
        // report.
        needPicture(rows, row, tables.GetGrinderIconPath(rows.GetDataInt(row, "ID")).value_or(""));
    });
    eachOf("herorunelevel", [&](const Sheet& rows, int row) {
        RuneInformation rune;
        rune.grade = rows.GetDataEnum<RUNE_GRADE>(row, "Grade");
        for (auto type : enumValues<RUNE_TYPE>()) {
            rune.itemType = type;
            needPicture(rows, row, rune.ICON_PATH());
        }
    });
    eachOf("heroitemlevel", [&](const Sheet& rows, int row) {
        std::string star(rows.GetData(row, "StarRate")), grade(rows.GetData(row, "Grade"));
        // Item types without a SELECT_ITEM_ counterpart among the rewards are passed over.
        for (auto type : enumValues<ITEM_TYPE>())
            if (auto piece = tryEnum<REWARD_TYPE>("SELECT_ITEM_" + enumText(type)))
                needPicture(rows, row, tables.GetRewardIconPath(*piece, star, grade, false));
    });
    eachOf("shopproductdata", [&](const Sheet& rows, int row) {
        std::string icon(rows.GetData(row, "product_icon"));
        auto type = rows.GetDataEnum<PRODUCT_TYPE>(row, "product_type");
        // The sprite of the product type counts only if the row names no icon of its own.
        needSprite(rows, row, icon.empty() ? *UtilFunctions::GetRewardSpriteName(type, "RewardIcon_Atlas") : icon);
    });
    eachOf("shopattendancedata",
           [&](const Sheet& rows, int row) { needSprite(rows, row, std::string(rows.GetData(row, "iconName"))); });
}

} // namespace game
