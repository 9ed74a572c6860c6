#include "client/check/TableCheck.h"

#include <cmath>

#include "client/battle/AI_Base.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/Skills.h"
#include "engine/base/Text.h"

namespace game {

void TableCheck::checkHeroes() {
    auto& tables = GameDataTable::Instance();
    auto& heroes = table("hero_table");
    each(heroes, [&](int row) {
        auto hero = tables.GetHeroInfo(heroes.GetDataInt(row, "vnum"));
        if (!hero) return; // reported by the loader
        needText(heroes, row, hero->NAME());
        if (hero->BaseHP <= 0) fault(heroes, row, format("hero {0} has no Hp", hero->vnum));
        if (!keysOf("heroStateData", "Job").contains(enumText(hero->Job)))
            fault(heroes, row, format("heroStateData has no row for the job {0}", enumText(hero->Job)));
        if (!hero->SkillEnable) return;

        auto skills = tables.GetSkills(hero->vnum);
        if (!skills || skills->activeSkills.empty())
            return fault(heroes, row, format("hero {0} has no active skills in skill_data", hero->vnum));
        for (int slot = 0; slot < static_cast<int>(skills->activeSkills.size()); slot++)
            if (tables.GetSkillLevelMax(hero->vnum, slot) == 0)
                fault(heroes, row, format("hero {0} has no levels of skill {1} in HeroSkillData", hero->vnum, slot));
    });
    auto& slots = table("skill_slots");
    each(slots, [&](int row) {
        int vnum = slots.GetDataInt(row, "vnum");
        const std::pair<const char*, int> columns[] = {{"active0_maxlevel", 0},
                                                       {"active1_maxlevel", 1},
                                                       {"active2_maxlevel", 2},
                                                       {"passive_maxlevel", CHeroSkillLevelData::Passive},
                                                       {"leader_maxlevel", CHeroSkillLevelData::Leader}};
        for (auto& [column, slot] : columns) {
            int highest = slots.GetDataInt(row, column), levels = tables.GetSkillLevelMax(vnum, slot);
            if (highest != levels)
                fault(slots, row, format("{0} is {1}, but the skill has {2} levels", column, highest, levels));
        }
    });
    auto& percents = table("HeroSkillData_LeaderPassive"); // texts show Percent, battles use Amount
    each(percents, [&](int row) {
        if (std::abs(percents.GetDataFloat(row, "Amount") * 100 - percents.GetDataFloat(row, "Percent")) > 0.01f)
            fault(percents, row, "Percent is not Amount times 100");
    });
    auto& levels = table("HeroSkillData"); // players give heroes away for each level
    each(levels, [&](int row) {
        const int vnum = toInt(replaced(split(levels.GetData(row, "ID"), '_').front(), "H", ""));
        const int level = levels.GetDataInt(row, "Level");
        const auto skills = tables.GetActiveSkill(vnum);
        const auto slot = static_cast<size_t>(levels.GetDataInt(row, "Slot"));
        const auto hero = tables.GetHeroInfo(vnum);
        if (level < 2 || slot >= skills.size() || !hero || !hero->Appearance) return;
        const std::string gain = skills[slot]->GetSkillLevelDesc(level).value_or("");
        if (gain.empty()) fault(levels, row, format("level {0} brings nothing", level));
        if (gain.find("Text_") != std::string::npos) fault(levels, row, gain + " has no text");
    });
}

void TableCheck::checkSummons() {
    auto& summons = table("gachaProto");
    each(summons, [&](int row) {
        if (summons.GetData(row, "reward_type") != "HERO") return;
        for (auto& hero : split(summons.GetData(row, "reward_value"), ','))
            needKey(summons, row, "reward_value", hero, "hero_table", "vnum");
    });
    auto& recipes = table("heroMixData");
    each(recipes, [&](int row) {
        if (auto hero = recipes.GetData(row, "MixHeroVnum"); hero != "GATCHA")
            needKey(recipes, row, "MixHeroVnum", hero, "hero_table", "vnum");
        for (auto& column : columnsOf(recipes, "MaterialHero0#ID"))
            if (recipes.GetData(row, replaced(column, "ID", "Type")) == "ID")
                needKey(recipes, row, column, recipes.GetData(row, column), "hero_table", "vnum");
    });
}

void TableCheck::checkMonsters() {
    auto& tables = GameDataTable::Instance();
    auto& groups = table("mob_table");
    auto& used = keysOf("wave_table", "WaveNo");
    each(groups, [&](int row) {
        std::string no(groups.GetData(row, "No"));
        if (!used.contains(no)) fault(groups, row, format("no wave uses group {0}", no));
        auto monsters = tables.GetMonsterInfos(toIntOr(no, 0));
        for (auto& monster : monsters)
            for (size_t i = 0; i < monster->usedSkills.size(); i++) {
                int skill = monster->usedSkills[i], level = monster->usedSkillLevel[i];
                int highest = tables.GetSkillLevelMax(monster->No, skill > 100 ? skill : skill - 1);
                if (highest == 0) fault(groups, row, format("monster {0} has no skill {1}", monster->No, skill));
                else if (level > highest)
                    fault(groups, row, format("skill {0} of monster {1} has no level {2}", skill, monster->No, level));
            }
        tables.LoadPrefabs(monsters); // needs the growth factors of their levels
    });
}

void TableCheck::checkPatterns() {
    auto& sheet = table("BossPatternData");
    each(sheet, [&](int row) {
        std::vector<std::string> unknown;
        const Shared<const CSVReader> borrowed(Shared<const CSVReader>(), &sheet);
        AI_Base::ReadStep(CSVRow(borrowed, row, "ID", "No"), unknown);
        for (auto& column : unknown) fault(sheet, row, "patterns have no column " + column);
    });
}

} // namespace game
