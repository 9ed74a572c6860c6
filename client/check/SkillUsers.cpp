/*
 * Collects which heroes and monsters have each skill effect, and keeps the tables of a document in
 * step with that list. skillUsers reads the templates and level data of the heroes and leaves out
 * skills that slotsOfMonsters does not permit. withSkillUsers puts the names into the table rows,
 * shortened by listOf. missingSkillRows reads just the document and knows an unused effect by the
 * word that listOf writes for it, so it judges the names as they were last written.
 */
#include "client/check/SkillUsers.h"

#include <algorithm>
#include <map>
#include <set>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/units/PassiveScript.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/Tables.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/widgets/Localization.h"

namespace game {

// Returns the slots of the skills that each monster in the groups of mob_table can use. A monster
// in several groups gets the slots of all of them together. A normal monster without a pattern
// adds no slots, but still gets an entry.
static std::map<int, std::set<int>> slotsOfMonsters() {
    const auto& tables = GameDataTable::Instance();
    const auto groups = needTable("mob_table");
    std::map<int, std::set<int>> slots;
    for (int row = 0; row < groups->ROWS(); row++) {
        for (auto& monster : tables.GetMonsterInfos(groups->GetDataInt(row, "No"))) {
            const auto hero = tables.GetHeroInfo(monster->No);
            const bool hasPattern = monster->ai_index != 0 || (hero && hero->AIPattern != 0);
            auto& used = slots[monster->No];
            // A pattern opens slots 0 to 2, whatever usedSkills says. Without one, usedSkills
            // counts from 1 and slots count from 0, so skill 3 is slot 2.
            if (hasPattern) used.insert({0, 1, 2});
            else if (monster->monsterType != MonsterType::Normal)
                for (int number : monster->usedSkills) used.insert(number - 1);
        }
    }
    return slots;
}

OrderedMap<std::string, std::vector<std::string>> skillUsers() {
    OrderedMap<std::string, std::vector<std::string>> users;
    const auto& tables = GameDataTable::Instance();
    const auto monsters = slotsOfMonsters();
    for (auto& hero : tables.GetHeroInfos()) {
        if (!hero->SkillEnable || hero->vnum % 100 != 0) continue; // only base forms: other forms have the same skills
        const std::string name = localized(hero->NAME());
        // Two skills with the same status would list their hero twice without this search.
        auto add = [&](std::string_view kind) {
            auto& names = users[std::string(kind)];
            if (std::ranges::find(names, name) == names.end()) names.push_back(name);
        };
        const Object* unit =
            loadTemplate(format("heroes/{0}/{1}", AssetBundleManager::HeroShadKey(hero->MODEL()), hero->MODEL()));
        if (!unit) continue;
        for (auto* skill : unit->all<Skill>()) {
            // A hero with Appearance counts with every skill. Any other needs an entry from
            // mob_table that contains the slot of this skill.
            const auto used = monsters.find(hero->vnum);
            if (!hero->Appearance && (used == monsters.end() || !used->second.contains(skill->Slot))) continue;
            add(skill->className());
            add(enumText(skill->AddStatus));
            CHeroSkillLevelData row;
            if (!tables.GetSkillLevelData(row, hero->vnum, skill->Slot, 1)) continue;
            // One skill can cause several statuses, each in a column of its own, so the columns
            // are recognised by the two ends of their names.
            for (auto [column, value] : row.Params)
                if (column.starts_with("Status") && column.ends_with("_Type")) add(value);
        }
        // The passive comes from the level data alone, and counts without a look at the slots of
        // monsters.
        CHeroSkillLevelData row;
        if (tables.GetSkillLevelData(row, hero->vnum, CHeroSkillLevelData::Passive, 1) && row.Params.has("Type"))
            add(row.Params["Type"]);
    }
    return users;
}

// Null means that no one has the effect. Of eight names, the first six are written, followed by
// "and 2 more".
static std::string listOf(const std::vector<std::string>* names) {
    if (!names) return "nobody";
    constexpr size_t maximum = 6;
    const std::vector first(names->begin(),
                            names->begin() + static_cast<std::ptrdiff_t>(std::min(maximum, names->size())));
    return joined(first, ", ") + (names->size() > maximum ? format(" and {0} more", names->size() - maximum) : "");
}

std::string withSkillUsers(const std::string& document) {
    const auto users = skillUsers();
    std::vector<std::string> lines;
    bool listsUsers = false;
    for (auto part : split(document, '\n')) {
        std::string line(part);
        // A header that ends with the column "who" switches this on for the rows below it, and the
        // first line outside a table switches it off.
        listsUsers = line.starts_with('|') && (listsUsers || line.ends_with("| who |"));
        const size_t end = listsUsers && line.starts_with("| `") ? line.find("` |") : std::string::npos;
        if (end != std::string::npos && line.ends_with(" |")) {
            // The search starts before the closing " |", so it finds the bar that opens the last
            // cell. In "| `Stun` | x | Bram |", `end` is 7, the name is the 4 letters from
            // position 3, and the cell with "Bram" is replaced.
            const size_t cell = line.rfind('|', line.size() - 3);
            line = line.substr(0, cell) + "| " + listOf(users.find(line.substr(3, end - 3))) + " |";
        }
        lines.push_back(line);
    }
    return joined(lines, "\n");
}

std::vector<std::string> missingSkillRows(const std::string& document) {
    std::vector<std::string> faults;
    const auto need = [&](std::string_view name) {
        const size_t start = document.find(format("| `{0}` |", name));
        // The closing backtick and bar keep a name from matching a longer one that begins with it.
        // The last line may lack a line break: the length is then cut at the end of the document.
        if (start == std::string::npos) faults.push_back(format("has no row for {0}", name));
        else if (document.substr(start, document.find('\n', start) - start).ends_with("| nobody |"))
            faults.push_back(format("nobody shows {0}", name));
    };
    const auto needAll = [&]<class E>(E none) {
        for (const E type : enumValues<E>())
            if (type != none) need(enumText(type));
    };
    needAll(EffectType::None);
    needAll(PassiveScript::PassiveType::None);
    needAll(Skill::AddStatusType::None);
    // Kinds of skill are found through their base class, so a newly registered one needs a row
    // too.
    for (const auto* info : ClassInfo::all())
        if (const std::string_view name = info->name(); info->isA(ClassInfo::find("Skill")))
            if (name != "Skill" && name != "Skill_Strikes") need(name); // these two are only base classes
    return faults;
}

} // namespace game
