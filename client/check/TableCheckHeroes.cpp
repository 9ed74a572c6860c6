#include "client/check/TableCheck.h"

#include "client/battle/blows/AI_Base.h"
#include "client/battle/dangers/FixedSign.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Growth.h"
#include "client/data/Heroes.h"
#include "client/data/Mixing.h"
#include "client/data/Monsters.h"
#include "client/data/Skills.h"
#include "client/data/TableFaults.h"
#include "engine/base/Text.h"

namespace game {

void TableCheck::checkHeroes() {
    auto& tables = GameDataTable::Instance();
    auto& heroes = table("hero_table");
    each(heroes, [&](int row) {
        auto hero = tables.GetHeroInfo(heroes.GetDataInt(row, "vnum"));
        if (!hero) return; // an unreadable row, already reported
        needText(heroes, row, hero->NAME());
        if (isTranscendedForm(hero->vnum))
            for (auto& step : tables.GetHeroTranscendence(hero->vnum))
                needText(heroes, row, format("Text_Transcendence_H{0}_{1}", hero->vnum, step->Transcendence));
        if (hero->BaseHP <= 0) fault(heroes, row, format("hero {0} has no Hp", hero->vnum));
        if (!keysOf("heroStateData", "Job").contains(enumText(hero->Job)))
            fault(heroes, row, format("heroStateData has no row for the job {0}", enumText(hero->Job)));
        if (hero->Kind != hero->vnum / 100)
            fault(heroes, row, format("Kind {0} is not the hero number without its last two digits", hero->Kind));
        for (const int next : {hero->AwakeDest, hero->trans_to})
            if (next != 0 && next / 100 != hero->vnum / 100)
                fault(heroes, row, format("hero {0} is no form of hero {1}", next, hero->vnum));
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
    auto& texts = table("skill_data");
    each(texts, [&](int row) {
        const auto skills = tables.GetSkills(texts.GetDataInt(row, "id"));
        if (!skills) return; // an unreadable row, already reported
        auto all = skills->activeSkills;
        all.push_back(skills->passiveSkill);
        all.push_back(skills->leaderSkill);
        for (auto& skill : all)
            if (skill && skill->SkillName == texts.GetData(row, "SkillName"))
                inGame(texts, row, [&] { skill->GetSkillDesc(1, false); });
    });
    // Players use up other heroes to raise a skill, so each level must improve the skill.
    auto& levels = table("HeroSkillData");
    each(levels, [&](int row) {
        const int vnum = toInt(replaced(split(levels.GetData(row, "ID"), '_').front(), "H", ""));
        const int level = levels.GetDataInt(row, "Level");
        const auto skills = tables.GetActiveSkill(vnum);
        const auto slot = static_cast<size_t>(levels.GetDataInt(row, "Slot"));
        const auto hero = tables.GetHeroInfo(vnum);
        if (level < 2 || slot >= skills.size() || !hero || !hero->Appearance) return;
        const std::string gain = skills[slot]->GetSkillLevelDesc(level).value_or("");
        const int base = vnum / 100 * 100; // the form whose levels describe the skill
        if (gain.ends_with("_LevelDesc")) { // only a text key, since the base form lacks this level or the previous one
            CHeroSkillLevelData previous;
            const bool hasPrevious = tables.GetSkillLevelData(previous, base, static_cast<int>(slot), level - 1);
            const int missing = hasPrevious ? level : level - 1;
            if (tables.GetHeroInfo(base))
                fault(levels, row, format("hero {0} lacks level {1} of this skill", base, missing));
            return;
        }
        if (vnum != base && tables.GetHeroInfo(base)) return; // faults are reported for the base form
        if (gain.empty()) fault(levels, row, format("level {0} brings nothing", level));
        for (size_t key = gain.find("Text_"); key != std::string::npos; key = gain.find("Text_", key + 1))
            fault(levels, row, gain.substr(key, gain.find(',', key) - key) + " has no text");
    });
}

void TableCheck::needLevels(const Sheet& sheet, int row, int hero, const std::string& star, const std::string& level,
                            const std::vector<std::string>& skills) {
    auto& tables = GameDataTable::Instance();
    if (!tables.GetHeroInfo(hero)) return; // checkReferences() reports unknown heroes
    const int rank = sheet.GetDataInt(row, star), reached = sheet.GetDataInt(row, level);
    if (rank < 1 || rank > Constants::MAX_STARS) {
        // checkNumbers() has reported all wrong ranks except 0.
        if (!isReported(sheet, row, star)) fault(sheet, row, format("{0} {1} is less than 1", star, rank));
        return;
    }
    if (const int highest = tables.GetStarMaxLevel(rank, 0); reached < 1 || reached > highest)
        fault(sheet, row,
              format("{0} {1} is no level from 1 to {2}, which {3} stars have", level, reached, highest, rank));
    for (int slot = 0; auto& skill : skills) {
        const int learnt = sheet.GetDataInt(row, skill), highest = tables.GetSkillLevelMax(hero, slot++);
        if (learnt < 1 || learnt > highest)
            fault(sheet, row, format("{0} {1} is no level from 1 to {2}, which the skill has", skill, learnt, highest));
    }
}

// Checks heroes whose levels a table sets: guests in stages of the story, opponents in the second arena, and heroes
// that a summon offers for selection.
void TableCheck::checkGuests() {
    auto& guests = table("scenarioherodata");
    for (auto& column : columnsOf(guests, "ScenarioHero0#Id"))
        each(guests, [&](int row) {
            const std::string guest = column.substr(0, column.size() - 2);
            if (const int hero = guests.GetDataInt(row, column); hero != 0)
                needLevels(guests, row, hero, guest + "Star", guest + "Level",
                           {guest + "SkillLV01", guest + "SkillLV02"});
        });
    auto& opponents = table("ArenaTwoHeroData");
    each(opponents, [&](int row) {
        needLevels(opponents, row, opponents.GetDataInt(row, "HeroVnum"), "Star", "Level",
                   {"SkillLevel1", "SkillLevel2"});
    });
    auto& offers = table("heroesSelectData"); // some of its columns repeat columns of hero_table
    auto& heroes = table("hero_table");
    std::map<std::string_view, int> rows;
    for (int row = 0; row < heroes.ROWS(); row++) rows.emplace(heroes.GetData(row, "vnum"), row);
    each(offers, [&](int row) {
        const auto hero = rows.find(offers.GetData(row, "vnum"));
        if (hero == rows.end()) return; // checkReferences() reports unknown heroes
        for (auto [own, column] : {std::pair("Name", "Name"), std::pair("Grade", "Grade"), std::pair("Job", "TYPE"),
                                   std::pair("Prop", "Prop"), std::pair("StartStarRate", "StartStarRate")})
            if (offers.hasSubtitle(own) && offers.GetData(row, own) != heroes.GetData(hero->second, column))
                fault(offers, row,
                      format("{0} {1} is not {2}, as in hero_table", own, offers.GetData(row, own),
                             heroes.GetData(hero->second, column)));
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
        else needOneOf(recipes, row, "MixHeroStar", {"RANDOM_SCROLL_4", "RANDOM_SCROLL_5"});
        for (auto& column : columnsOf(recipes, "MaterialHero0#ID"))
            if (const auto type = recipes.GetData(row, replaced(column, "ID", "Type")); type == "ID" || type == "KIND")
                needKey(recipes, row, column, recipes.GetData(row, column), "hero_table",
                        type == "ID" ? "vnum" : "Kind");
        inGame(recipes, row, [&] {
            const auto recipe = GameDataTable::Instance().GetHeroMixData(recipes.GetDataInt(row, "id"));
            recipe->StarRate();
            recipe->HeroVnum();
            for (auto& material : recipe->materialList) {
                material.Vnum(); // throws if the cell cannot be read
                needText(recipes, row, material.TextKey());
            }
            for (auto& material : recipe->materialList)
                if (material.star >= 1 && material.star <= Constants::MAX_STARS &&
                    material.LEVEL() > GameDataTable::Instance().GetStarMaxLevel(material.star, 0))
                    TableFaults::tell(format("no hero of {0} stars has level {1}", material.star, material.levelStr));
        });
    });
}

void TableCheck::checkMonsters() {
    auto& tables = GameDataTable::Instance();
    auto& groups = table("mob_table");
    auto& used = keysOf("wave_table", "WaveNo");
    each(groups, [&](int row) {
        std::string no(groups.GetData(row, "No"));
        if (!used.contains(no)) fault(groups, row, format("no wave uses group {0}", no));
        for (int i = 0; i < groups.COLS(); i++) {
            const std::string column(groups.GetSubtitle(i)), monster = column.substr(0, column.rfind('_')) + "_No";
            if (column.starts_with("Monster_") && !groups.GetData(row, column).empty() &&
                groups.GetData(row, monster).empty())
                fault(groups, row, format("{0} needs a monster in {1}", column, monster));
        }
        auto monsters = tables.GetMonsterInfos(toIntOr(no, 0));
        for (auto& monster : monsters) {
            if (monster->Level < 1) fault(groups, row, format("monster {0} has no level", monster->No));
            else if (monster->Level > tables.GetMaxLevel(tables.GetStar(monster->Level)))
                fault(groups, row,
                      format("star_level has no rank for level {0} of monster {1}", monster->Level, monster->No));
            if (!monster->sign.empty()) {
                FixedSign sign;
                inGame(groups, row, [&] { sign.Read(monster->sign); }); // unknown words become faults
                if (!files.contains(format("atlases/theme/{0}.png", sign.icon)) &&
                    !files.contains(format("atlases/BattleHUD/{0}.png", sign.icon))) // icons of statuses
                    fault(groups, row, format("there is no icon \"{0}\"", sign.icon));
            }
            checkChangedSkills(groups, row, *monster);
            for (size_t i = 0; i < monster->usedSkills.size(); i++) {
                int skill = monster->usedSkills[i], level = monster->usedSkillLevel[i];
                int highest = tables.GetSkillLevelMax(monster->No, skill > 100 ? skill : skill - 1);
                if (highest == 0) fault(groups, row, format("monster {0} has no skill {1}", monster->No, skill));
                else if (level > highest)
                    fault(groups, row, format("skill {0} of monster {1} has no level {2}", skill, monster->No, level));
            }
        }
        tables.LoadPrefabs(monsters); // throws if a level has no growth factors
    });
}

void TableCheck::checkPatterns() {
    auto& tables = GameDataTable::Instance();
    std::map<int, std::set<int>> users; // hero numbers by attack pattern
    for (auto& hero : tables.GetHeroInfos())
        if (hero->AIPattern != 0) users[hero->AIPattern].insert(hero->vnum);
    auto& groups = table("mob_table");
    for (int row = 0; row < groups.ROWS(); row++)
        for (auto& column : columnsOf(groups, "Monster_#_AI"))
            if (const int pattern = toIntOr(groups.GetData(row, column), 0); pattern != 0)
                users[pattern].insert(toIntOr(groups.GetData(row, replaced(column, "AI", "No")), 0));

    for (auto& id : keysOf("BossPatternData", "ID")) {
        const auto pattern = tables.GetAI(toIntOr(id, 0));
        for (auto& step : pattern ? pattern->Sequence : std::vector<CHeroAIData::SequenceData>()) {
            std::vector<std::string> unknown; // columns that ReadStep() doesn't know; run() reports them for all tables
            const auto skills = AI_Base::ReadStep(step.Params, unknown).Skills;
            for (const int hero : users[toIntOr(id, 0)])
                for (const int slot : skills)
                    if (tables.GetSkillLevelMax(hero, slot) == 0)
                        step.Params.tell(format("UseSkill: hero {0} has no skill {1}", hero, slot));
        }
    }
}

} // namespace game
