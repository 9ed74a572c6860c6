#include "client/data/Monsters.h"

#include <algorithm>

#include "client/data/Heroes.h"
#include "client/data/Skills.h"
#include "client/data/Tables.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace game {

void GameDataTable::Initialize_MobDataTable() {
    announceLoad(__func__);
    auto index = findTable("mob_data_dict");
    if (!index) throw Error("[Initialize_MobDataTable] mobdata_dict_str is null!");
    eachRow(*index, [&](int row) {
        int group = index->GetDataInt(row, "no");
        if (!tables->mob_dict_for_no.contains(group)) tables->mob_dict_for_no.add(group, index->GetDataInt(row, "row"));
        else log::error("[Initialize_MobDataTable] Mob dict key already defined :{0}", group);
    });
    tables->mobdata_csv = findTable("mob_table");
    if (!tables->mobdata_csv) throw Error("[Initialize_MobDataTable] mobdata_str is null!");
}

// ---- Groups ----

std::vector<Shared<SMonsterInfo>> GameDataTable::GetMonsterInfos(int id) const {
    auto* row = tables->mob_dict_for_no.find(id);
    if (!row) throw MissingKeyError("[GetMonsterInfos] Not found id : " + std::to_string(id));
    std::vector<Shared<SMonsterInfo>> monsters;
    readRow(*tables->mobdata_csv, *row, [&] { monsters = ParseMonsterInfo(*tables->mobdata_csv, *row); });
    return monsters;
}

std::vector<Shared<SMonsterInfo>> GameDataTable::ParseMonsterInfo(const CSVReader& reader, int row) {
    try {
        toInt(reader.GetData(row, "No"));
    } catch (const Error& error) {
        log::error("{0} Line: {1}", error.what(), row);
        return {};
    }
    std::vector<Shared<SMonsterInfo>> monsters;
    for (int slot = 1; slot <= 5; slot++) {
        auto column = [&](const char* suffix) { return "Monster_" + std::to_string(slot) + suffix; };
        int no = reader.GetDataInt(row, column("_No"));
        if (no == 0) continue;
        int place = reader.GetDataInt(row, column("_Place"));
        auto monster =
            GetStringToMonsterInfo(no, reader.GetDataInt(row, column("_Level")),
                                   reader.GetDataEnum<MonsterType>(row, column("_MobType")),
                                   std::string(reader.GetData(row, column("_Skills"))),
                                   std::string(reader.GetData(row, column("_Stats"))),
                                   reader.GetDataFloat(row, column("_Dir")), reader.GetDataBool(row, column("_KeyMob")),
                                   reader.GetDataFloat(row, column("_Scale")), reader.GetDataInt(row, column("_AI")),
                                   place == 0 ? slot : place);
        if (!monster) continue;
        monster->sign = trimmed(reader.GetData(row, column("_Sign")));
        monster->name = trimmed(reader.GetData(row, column("_Name")));
        monster->isAsleep = reader.GetDataBool(row, column("_Asleep"));
        monster->isDebut = reader.GetDataInt(row, "Debut") == slot;
        monsters.push_back(monster);
    }
    return monsters;
}

// ---- Monsters ----

static std::vector<std::string> entriesOf(std::string_view text) {
    auto entries = split(trimmed(text), '/');
    std::erase(entries, "");
    return entries;
}

// Reads a text such as "[Type=A|Rate=0.5]". The brackets are optional.
static SMonsterInfo::Properties readProperties(std::string_view text) {
    while (!text.empty() && (text.front() == '[' || text.front() == ']')) text.remove_prefix(1);
    while (!text.empty() && (text.back() == '[' || text.back() == ']')) text.remove_suffix(1);
    SMonsterInfo::Properties properties;
    for (auto& piece : split(text, '|')) {
        auto sides = split(piece, '=');
        if (sides.size() < 2) throw FormatError("\"" + piece + "\" is no property");
        properties.emplace_back(sides[0], sides[1]);
    }
    return properties;
}

// Reads a text such as "1:5/101:0:2:[Type=A]": for each skill its number, cool time, level and properties.
static void readSkills(SMonsterInfo& monster, std::string_view text) {
    for (auto& entry : entriesOf(text)) {
        auto parts = split(entry, ':');
        if (parts.size() < 2) throw FormatError("\"" + entry + "\" is no skill");
        monster.usedSkills.push_back(toInt(parts[0]));
        monster.usedSkillCooltime.push_back(toFloat(parts[1]));
        monster.usedSkillLevel.push_back(parts.size() > 2 ? toInt(parts[2]) : 1);
        monster.usedSkillPropValues.push_back(parts.size() > 3 ? readProperties(parts[3]) : SMonsterInfo::Properties());
    }
}

// Reads a text such as "HpPercent:1.5/AtkSpeed:0.8". Unknown names are logged and left out.
static void readAbilities(SMonsterInfo& monster, std::string_view text) {
    if (trimmed(text).empty()) return;
    auto& abilities = monster.addAbilities.emplace();
    for (auto& entry : entriesOf(text)) {
        auto parts = split(entry, ':');
        auto ability = tryEnum<SMonsterInfo::AdditionalAbility>(parts[0]);
        if (ability) abilities.emplace_back(*ability, toFloat(parts.size() > 1 ? parts[1] : ""));
        else log::warning("Monster {0} has an unknown stat \"{1}\"", monster.No, parts[0]);
    }
}

Shared<SMonsterInfo> GameDataTable::GetStringToMonsterInfo(int no, int level, MonsterType monsterType,
                                                           const std::string& skills, const std::string& abilities,
                                                           float direction, bool bKeyMob, float scale, int ai,
                                                           int place) {
    if (no == 0) return nullptr;
    auto monster = make<SMonsterInfo>();
    monster->No = no;
    monster->Level = level;
    monster->monsterType = monsterType;
    monster->Direction = direction;
    monster->bKeyMob = bKeyMob;
    monster->additional_scale = scale;
    monster->ai_index = ai;
    monster->PLACE = place;
    try {
        readSkills(*monster, skills);
        readAbilities(*monster, abilities);
    } catch (const Error& error) {
        log::warning("Monster {0} is left out: {1}", no, error.what());
        return nullptr;
    }
    return monster;
}

void GameDataTable::LoadPrefabs(const std::vector<Shared<SMonsterInfo>>& monsters) const {
    for (auto& monster : monsters) {
        if (!monster) continue;
        if (auto stats = GetCharacterInfo(0, monster->No, monster->Level, monster->monsterType == MonsterType::Boss))
            monster->statInfo = stats;
    }
}

Shared<SMonsterInfo> SMonsterInfo::Clone() const { return make<SMonsterInfo>(*this); }

static int scaled(int value, float factor) { return roundToInt(static_cast<float>(value) * factor); }

void SMonsterInfo::ModifyStat() {
    if (!addAbilities || !statInfo) return;
    bAlreadyModified = true;
    ModifyStat(*statInfo);
}

void SMonsterInfo::ModifyStat(CharacterStatInfo& stats) const {
    if (!addAbilities) return;
    for (auto& [ability, factor] : *addAbilities) {
        switch (ability) {
            case AdditionalAbility::NONE: break;
            case AdditionalAbility::AtkPercent: stats.ATK = scaled(stats.ATK, factor); break;
            case AdditionalAbility::DefPercent: stats.DEF = scaled(stats.DEF, factor); break;
            case AdditionalAbility::HpPercent: stats.HPMaximum = stats.HP = scaled(stats.HP, factor); break;
            case AdditionalAbility::CriRate: stats.CriRate *= factor; break;
            case AdditionalAbility::CriDmg: stats.CriDmgRate *= factor; break;
            case AdditionalAbility::AccuracyRate: stats.AccuracyRate *= factor; break;
            case AdditionalAbility::ResistRate: stats.ResistRate *= factor; break;
            case AdditionalAbility::AtkSpeed: stats.AtkSpeed *= factor; break;
            case AdditionalAbility::MoveSpeed: stats.MoveSpeed *= factor; break;
            case AdditionalAbility::RecoveryRate: stats.RecoveryRate *= factor; break;
            case AdditionalAbility::AtkRange: stats.AtkRange *= factor; break;
        }
    }
}

Shared<CSkillContainer> SMonsterInfo::GetSkillContainer() const {
    if (usedSkills.empty()) return nullptr;
    auto container = make<CSkillContainer>();
    if (auto skills = GameDataTable::Instance().GetSkills(No)) container->activeSkills = skills->activeSkills;
    return container;
}

bool SMonsterInfo::HasUsedSkill(int slot) const { return std::count(usedSkills.begin(), usedSkills.end(), slot) > 0; }
bool SMonsterInfo::HasPassive() const { return HasUsedSkill(CHeroSkillLevelData::Passive); }
bool SMonsterInfo::HasLeader() const { return HasUsedSkill(CHeroSkillLevelData::Leader); }

} // namespace game
