/*
 * Loads the hero tables and answers look-ups about heroes, their forms and their attack patterns.
 * Loading keeps the main table as raw rows, indexed by vnum and by kind. GetHeroInfo turns a row
 * into a record on the first request and caches it. The look-ups for forms, kinds and awakening
 * prices go through GetHeroInfo, so Initialize_HeroDataTable has to run before them.
 */
#include "client/data/Heroes.h"

#include <algorithm>
#include <utility>

#include "client/data/CSUtil.h"
#include "client/data/Tables.h"

namespace game {

void GameDataTable::Initialize_HeroDataTable() {
    announceLoad(__func__);
    auto heroIndex = needTable("hero_data_dict", "hero_data_dict is not found.");
    auto skillIndex = needTable("hero_skill_dict", "hero_skill_dict is not found.");
    tables->hero_table_csv = needTable("hero_table", "hero_table is not found.");
    tables->hero_active_skill_csv = needTable("HeroSkillData", "HeroSkillData is not found.");
    tables->hero_leader_passive_csv =
        needTable("HeroSkillData_LeaderPassive", "HeroSkillData_LeaderPassive is not found.");
    // The indexes are filled after all tables that they refer to are loaded. If one of these tables is missing,
    // needTable throws, the indexes stay empty, and look-ups find no hero instead of using a table that is null.
    CSUtil::ReadHeroBaseDataDict(*heroIndex, tables->hero_table_dict, tables->hero_table_kind_dict);
    tables->hero_skill_table_dict = CSUtil::ReadSkillLevelDict(*skillIndex);
    tables->hero_awake_data =
        CSUtil::GetHeroAwakeData(*needTable("hero_awake_table", "hero_awake_table is not found."));
    tables->heroStateDataDict = CSUtil::GetHeroStateData(*needTable("heroStateData", "Hero State table error!"));
    tables->heroLevelStateDataDict =
        CSUtil::GetHeroLevelStateData(*needTable("heroLevelStateData", "Hero Level State table error!"));
    tables->heroAIDataDict = CSUtil::GetHeroAIData(needTable("BossPatternData", "AI table error!"));
    tables->heroImmuneDict = CSUtil::GetHeroImmuneData(*needTable("ExportImmuneData", "Immune table error!"));
}

// ---- One hero ----

Row<CHeroData> GameDataTable::GetHeroInfo(int vnum) const {
    if (auto* known = tables->heroDataDict.find(vnum)) return *known;
    const int* row = tables->hero_table_dict.find(vnum);
    if (!row) {
        log::error("Not found hero data vnum : {0}", vnum);
        return nullptr;
    }
    Shared<CHeroData> hero;
    readRow(*tables->hero_table_csv, *row, [&] {
        hero = CSUtil::GetHeroData(vnum, tables->hero_table_dict, *tables->hero_table_csv,
                                   tables->hero_skill_table_dict, tables->hero_active_skill_csv,
                                   tables->hero_leader_passive_csv, tables->hero_awake_data);
    });
    // The cache also matters for identity: GetSelectHeroAwakeInfos detects a cycle by finding the
    // same record again.
    return tables->heroDataDict.add(vnum, hero);
}

// D6 pads the number with zeros to six digits, so vnum 1203 gives "Text_CharacterName_H001203".
std::string CHeroData::NAME() const { return format("Text_CharacterName_H{0:D6}", vnum); }
std::string CHeroData::MODEL() const { return format("H{0:D6}_{1}", vnum, Name); }
std::string CHeroData::FACE() const { return MODEL(); }

// ---- Groups of heroes ----

Rows<CHeroData> GameDataTable::GetHeroInfos() const {
    // The full list is built once. Before the table is loaded, the empty list is returned and not
    // remembered as the result, so a later call can still fill it.
    if (!tables->hero_table_csv || !tables->allHeroes.empty()) return tables->allHeroes;
    Rows<CHeroData> heroes;
    auto& csv = *tables->hero_table_csv;
    heroes.reserve(static_cast<size_t>(csv.ROWS()));
    // A row whose hero can't be built is skipped, so the list can be shorter than the table.
    for (int row = 0; row < csv.ROWS(); row++)
        if (auto hero = GetHeroInfo(csv.GetDataInt(row, "vnum"))) heroes.push_back(hero);
    return tables->allHeroes = std::move(heroes);
}

Row<CHeroData> GameDataTable::GetOriginalHero(int vnum) const {
    // The integer division drops the last two digits, so 1203 leads to 1200. The first look-up
    // makes an unknown number return null, even if a base form exists for it.
    return GetHeroInfo(vnum) ? GetHeroInfo(vnum / 100 * 100) : nullptr;
}

// Lists the forms of a hero in the order of their upgrades. The walk starts at the base form, so
// the result is the same whichever form is passed in.
Rows<CHeroData> GameDataTable::GetSelectHeroAwakeInfos(int vnum) const {
    Rows<CHeroData> forms;
    if (!tables->hero_table_dict.contains(vnum)) {
        log::error("Not found vnum : {0}", vnum);
        return forms;
    }
    auto hero = GetOriginalHero(vnum);
    while (hero && std::find(forms.begin(), forms.end(), hero) == forms.end()) { // stops if the table has a cycle
        forms.push_back(hero);
        // The transcended form comes into play only where the awakened chain ends. With 1200 to
        // 1201 to 1202 through AwakeDest and trans_to 1203 on the last, the list has these four
        // forms in that order.
        int next = hero->AwakeDest != 0 ? hero->AwakeDest : hero->trans_to;
        hero = next != 0 ? GetHeroInfo(next) : nullptr;
    }
    return forms;
}

Row<CHeroData> GameDataTable::GetFindTransHero(int vnum) const {
    for (auto& hero : GetSelectHeroAwakeInfos(vnum))
        if (isTranscendedForm(hero->vnum)) return hero;
    return nullptr;
}

// Uses the last row listed for the kind. An unknown kind or a hero that can't be built gives a
// blank record with vnum 0 instead of null, so callers have to test the vnum.
Row<CHeroData> GameDataTable::GetHeroKindInfo(int kind) const {
    if (auto* rows = tables->hero_table_kind_dict.find(kind)) {
        if (auto hero = GetHeroInfo(tables->hero_table_csv->GetDataInt(rows->back(), "vnum"))) return hero;
    } else {
        log::error("[GetHeroKindInfo] Not found kind : {0}", kind);
    }
    return make<CHeroData>();
}

std::vector<CHeroAwakeData> GameDataTable::GetAwakeFormular(int baseHeroVnum) const {
    auto hero = GetHeroInfo(baseHeroVnum);
    // An unknown hero and a hero without awakening prices both give an empty list.
    return hero ? hero->awakeDatas : std::vector<CHeroAwakeData>();
}

// Missing entries are a normal answer here and in GetHeroImmune: they give null or 0, and nothing
// is logged.
Row<CHeroAIData> GameDataTable::GetAI(int id) const { return tables->heroAIDataDict.valueOr(id, nullptr); }
int GameDataTable::GetHeroImmune(int vnum) const { return tables->heroImmuneDict.valueOr(vnum, 0); }

} // namespace game
