/*
 * Loads skill descriptions and skill slot limits, finds a skill's numbers for a level, and turns
 * both into texts for the player. A CSkillDesc holds no numbers itself: its SkillName encodes hero
 * and slot, which the text methods cut out and pass to findSkillLevel to get a row of the hero's
 * skillLevelData. The parameters of that row then fill placeholders or are compared between two
 * levels. The skill tables and the hero data have to be loaded before these methods give complete
 * results.
 */
#include "client/data/Skills.h"

#include <algorithm>
#include <cmath>

#include "client/data/Heroes.h"
#include "client/data/StoppingSkills.h"
#include "client/data/Tables.h"
#include "client/data/UtilTexts.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

// ---- Loading ----

void GameDataTable::Initialize_SkillData() {
    announceLoad(__func__);
    auto csv = findTable("skill_data");
    // A missing table is tolerated here: the look-ups then find no skills.
    if (!csv) return;
    eachRow(*csv, [&](int row) {
        auto skill = make<CSkillDesc>();
        skill->id = toInt(csv->GetData(row, "id"));
        std::string type(csv->GetData(row, "SkillType"));
        auto member = enumTable<CSkillDesc::ESkillType>().exact(type);
        // An unknown type name ends the loading with an error, since the code below could not tell
        // where the skill belongs.
        if (!member) throw Error("[Initialize_SkillData] skill type error : " + type);
        skill->SkillType = static_cast<CSkillDesc::ESkillType>(*member);
        skill->SkillName = csv->GetData(row, "SkillName");
        skill->SkillDesc = csv->GetData(row, "SkillDesc");
        skill->IconPath = csv->GetData(row, "IconPath");

        // Rows with the same id share one container, created by the first of them. `skills` is a
        // reference, so the assignment below stores the new container in the table.
        auto& skills = tables->_skill_datas[skill->id];
        if (!skills) skills = make<CSkillContainer>();
        // Active skills accumulate, even under id 0, while other types with id 0 are dropped. A
        // later leader or passive row replaces an earlier one with the same id, and a type other
        // than Active and Leader counts as passive.
        if (skill->SkillType == CSkillDesc::ESkillType::Active) skills->activeSkills.push_back(skill);
        else if (skill->id == 0) return;
        else if (skill->SkillType == CSkillDesc::ESkillType::Leader) skills->leaderSkill = skill;
        else skills->passiveSkill = skill;
    });
}

void GameDataTable::Initialize_HeroSkillSlotTable() {
    announceLoad(__func__);
    auto csv = findTable("skill_slots");
    if (!csv) return;
    eachRow(*csv, [&](int row) {
        int vnum = csv->GetDataInt(row, "vnum");
        // The first row of a hero wins; later ones are reported and skipped.
        if (tables->heroMaxSkills.contains(vnum)) {
            log::warning("[Initialize_HeroSkillSlotTable]error duplicate keys vnum ={0}", vnum);
            return;
        }
        auto slots = make<SSkillLevelInfo>();
        slots->active_activation_0 = csv->GetDataInt(row, "active0");
        slots->active_max_0 = csv->GetDataInt(row, "active0_maxlevel");
        slots->active_activation_1 = csv->GetDataInt(row, "active1");
        slots->active_max_1 = csv->GetDataInt(row, "active1_maxlevel");
        slots->active_activation_2 = csv->GetDataInt(row, "active2");
        slots->active_max_2 = csv->GetDataInt(row, "active2_maxlevel");
        slots->passive_activation = csv->GetDataInt(row, "passive");
        slots->passive_max = csv->GetDataInt(row, "passive_maxlevel");
        slots->leader_activation = csv->GetDataInt(row, "leader");
        slots->leader_max = csv->GetDataInt(row, "leader_maxlevel");
        tables->heroMaxSkills.add(vnum, slots);
    });
}

// ---- Look-ups ----

Row<CSkillContainer> GameDataTable::GetSkills(int no) const { return tables->_skill_datas.valueOr(no, nullptr); }
Row<CSkillDesc> GameDataTable::GetLeaderSkill(int no) const {
    auto skills = GetSkills(no);
    return skills ? skills->leaderSkill : nullptr;
}
Row<CSkillDesc> GameDataTable::GetPassiveSkill(int no) const {
    auto skills = GetSkills(no);
    return skills ? skills->passiveSkill : nullptr;
}
Rows<CSkillDesc> GameDataTable::GetActiveSkill(int no) const {
    auto skills = GetSkills(no);
    return skills ? skills->activeSkills : Rows<CSkillDesc>();
}

// Needs an exact match of slot and level. `data` is written just on success, so it keeps its old
// content when the result is false. findSkillLevel adds the limit to the highest level.
bool GameDataTable::GetSkillLevelData(CHeroSkillLevelData& data, int Vnum, int Slot, int Level) const {
    auto hero = GetHeroInfo(Vnum);
    if (!hero) return false;
    for (auto& level : hero->skillLevelData) {
        if (level.Slot != Slot || level.Level != Level) continue;
        data = level;
        return true;
    }
    return false;
}

// 0 means that the hero is unknown or has no rows for this slot.
int GameDataTable::GetSkillLevelMax(int Vnum, int Slot) const {
    int highest = 0;
    if (auto hero = GetHeroInfo(Vnum))
        for (auto& level : hero->skillLevelData)
            if (level.Slot == Slot) highest = std::max(highest, level.Level);
    return highest;
}

Row<SSkillLevelInfo> GameDataTable::GetSkillSlotInfo(int vnum) const {
    if (auto* slots = tables->heroMaxSkills.find(vnum)) return *slots;
    log::error("[GetSkillSlotInfo] not found vnum = {0}", vnum);
    return nullptr;
}

// Levels above the highest one use its row: with five levels, level 7 reads level 5. Low levels
// are not raised, so level 0 fails unless the data has a row for it.
bool findSkillLevel(CHeroSkillLevelData& row, int vnum, int slot, int level) {
    const auto& tables = GameDataTable::Instance();
    return tables.GetSkillLevelData(row, vnum, slot, std::min(level, tables.GetSkillLevelMax(vnum, slot)));
}

// ---- Texts ----

// SkillName has the form Skill_H001100_00: after the first "_" a letter, the hero number in six digits, a separator
// and, for active skills, the slot in two digits.
static std::string_view partOfKey(std::string_view key, size_t from, size_t count) {
    // A key without "_" or one that is too short gives an empty view, because `start` then reaches
    // the end, where substr is not called.
    size_t start = std::min(key.find('_'), key.size()) + from;
    return start < key.size() ? key.substr(start, count) : std::string_view();
}
// The offsets count from the first "_": in Skill_H001100_00 it is at 5, so the hero 001100 starts
// at 7 and the slot 00 at 14.
static std::string_view heroInKey(std::string_view key) { return partOfKey(key, 2, 6); }
static std::string_view slotInKey(std::string_view key) { return partOfKey(key, 9, 2); }

std::string CSkillDesc::GetSkillName() const { return localized("Text_SkillDesc_" + SkillName); }
// The last digit of the id marks these skills: 1103 is one, 1102 is not.
bool CSkillDesc::IsTranscendence() const { return id % 10 == 3; }

// The cooldown is the parameter "Cost" of the level's row. The result is empty if there is no such
// row or parameter; a key without a readable slot uses slot -1.
std::optional<std::string> CSkillDesc::GetSkillCoolTime(int skillLevel) const {
    int vnum = toIntOr(heroInKey(SkillName), 0), slot = toIntOr(slotInKey(SkillName), -1);
    CHeroSkillLevelData level;
    bool known = findSkillLevel(level, vnum, slot, skillLevel) && level.Params.has("Cost");
    return known ? std::optional(std::string(level.Params["Cost"])) : std::nullopt;
}

// Returns the names of the set flags: for "1:0:0:1", the names of memberAt(0) and memberAt(3).
template <class F>
static std::string textOfFlags(std::string_view flags, const std::string& key, F memberAt) {
    std::vector<std::string> names;
    auto list = split(flags, ':');
    for (size_t i = 0; i < list.size(); i++)
        if (list[i] == "1") names.push_back(localized(key + enumText(memberAt(i))));
    // Five set flags are shown as one word for "all" instead of five names. Jobs and elements
    // share this number, so a sixth member of either would need a change here.
    return names.size() == 5 ? localized(key + "All") : joined(names, "/");
}
// The first flag stands for the enumerator with value 1, so value 0 has no flag.
static JOB_TYPE jobAt(size_t index) { return static_cast<JOB_TYPE>(index + 1); }
static PROPERTY_TYPE elementAt(size_t index) {
    using enum PROPERTY_TYPE;
    // The order here is that of the flags in the data, independent of the enumerators' values: in
    // "0:0:1" the third flag means Forest.
    static constexpr PROPERTY_TYPE elements[] = {Fire, Water, Forest, Light, Dark};
    return index < std::size(elements) ? elements[index] : None;
}

// Whether a hero's skill can stop attacks that monsters announce by an icon. One suitable status effect is enough,
// whatever its chance.
static bool stopsAnnounced(int hero, const CHeroSkillLevelData& level) {
    // Heroes announce no attacks, so a monster's skill has nothing to stop.
    constexpr int firstMonster = 900'000;
    if (hero >= firstMonster) return false;
    for (const char* status : {"Status1_Type", "Status2_Type", "Status3_Type"})
        if (level.Params.has(status) && stopsBlows(level.Params[status])) return true;
    return false;
}

// Judges the skill by its row for level 1, so a status effect that first appears at a higher level
// does not count. GetSkillDesc checks the row of the level it shows.
bool CSkillDesc::StopsBlows() const {
    if (SkillType != ESkillType::Active) return false;
    const int hero = toIntOr(heroInKey(SkillName), 0), slot = toIntOr(slotInKey(SkillName), -1);
    CHeroSkillLevelData level;
    return findSkillLevel(level, hero, slot, 1) && stopsAnnounced(hero, level);
}

// Checks for the text first, because localized returns the key itself when a text is missing, and
// that would reach the player.
std::string CSkillDesc::GetPlainDesc() const {
    const std::string key = "Text_SkillDesc_" + SkillName + "_Aim";
    return Localization::has(key) ? localized(key) : "";
}

// Picks a text for the skill, then fills its placeholders with the parameters of the level's row.
// Without a row the text is returned unfilled.
std::string CSkillDesc::GetSkillDesc(int skillLevel, bool displayCooltime) const {
    if (skillLevel == 0) {
        log::warning("Skill Level : 0 ??");
        skillLevel = 1;
    }
    // Level 3 of Skill_H001100_00 first tries Text_SkillDesc_Skill_H001100_00_03_Desc. If that is
    // missing, localized gives back the key, and the text shared by the levels is used.
    std::string key = format("Text_SkillDesc_{0}_0{1}_Desc", SkillName, skillLevel);
    std::string text = localized(key);
    if (text == key) text = localized("Text_SkillDesc_" + SkillName + "_Desc");

    // An Error while the values are read or filled in must not cost the player the description: it
    // is logged, and the unfilled text is returned.
    try {
        bool active = SkillType == ESkillType::Active;
        // Active skills have their slot in the key. Passive and leader skills use fixed slot
        // constants and, below, the row for level 1 whatever level was asked for.
        int slot = active                             ? toInt(slotInKey(SkillName))
                   : SkillType == ESkillType::Passive ? CHeroSkillLevelData::Passive
                                                      : CHeroSkillLevelData::Leader;
        int vnum = toInt(heroInKey(SkillName));
        CHeroSkillLevelData level;
        if (!findSkillLevel(level, vnum, slot, active ? skillLevel : 1)) return text;

        OrderedMap<std::string, std::string> values;
        for (auto [name, value] : level.Params) {
            std::string shown(value);
            // Some parameters are codes and need a translation before they can stand in a
            // sentence. An active skill's "Type" stays as it is in the data.
            if (name == "Type" && !active) {
                shown = localized((SkillType == ESkillType::Passive ? "Text_Passive_" : "Text_Leader_") + shown);
            } else if (name == "JobFlags") {
                shown = textOfFlags(value, "TextCommonCharacter_Job_", jobAt);
            } else if (name == "PropertyFlags") {
                shown = textOfFlags(value, "Text_Common_Prop_", elementAt);
            }
            values.set(std::string(name), shown);
        }
        // The additions go into a copy, so that `text` is still the bare description if the catch
        // block returns it. They are appended before the formatting and can therefore use the same
        // placeholders.
        std::string whole = text;
        if (active && stopsAnnounced(vnum, level)) whole += localized("Text_SkillDesc_StopsBlows");
        // The cooldown is left out when "Cost" is 1, but is appended when the parameter is
        // missing.
        if (displayCooltime && active && !(values.contains("Cost") && toInt(values.at("Cost")) == 1))
            whole += localized("Text_SkillDesc_CoolTime"); // the text begins with a blank in languages that need one
        return UtilFunctions::FormatPropertyDict(whole, values, "");
    } catch (const Error& error) {
        log::error("[GetSkillDesc] {0}, level {1}: {2}", SkillName, skillLevel, error.what());
        return text;
    }
}

// Returns the name that localisation keys use for a parameter: "Stun_Rate" for "Status1_Rate" if the skill's first
// status is Stun.
static std::string nameOfChange(const std::string& name, const OrderedMap<std::string, std::string>& values) {
    static constexpr std::string_view statusValues[] = {"Rate", "Amount", "Duration"};
    // Status1_Rate is split into Status1 and _Rate; the value of Status1_Type, for example Stun,
    // replaces the first part. Other status columns, such as Status1_Type itself, keep their
    // names.
    size_t end = name.find('_');
    if (end != std::string::npos &&
        (name.starts_with("Status1_") || name.starts_with("Status2_") || name.starts_with("Status3_")) &&
        std::find(std::begin(statusValues), std::end(statusValues), name.substr(end + 1)) != std::end(statusValues))
        return values.valueOr(name.substr(0, end) + "_Type", "") + name.substr(end);
    // A plain "Amount" takes the attack type as its prefix, so that the text can say what kind of
    // amount changes.
    if (name == "Amount" && values.contains("AttackType")) return values.at("AttackType") + "_Amount";
    return name;
}

// Describes what improves on reaching skillLevel, compared with the level before. Skills that are
// not active have no such text.
std::optional<std::string> CSkillDesc::GetSkillLevelDesc(int skillLevel) const {
    if (SkillType != ESkillType::Active) return std::nullopt;
    std::string key = format("Text_SkillDesc_{0}_{1:D2}_LevelDesc", SkillName, skillLevel);
    // A text written for this level takes precedence over the generated list of changes.
    if (Localization::has(key)) return localized(key);

    int vnum = toIntOr(heroInKey(SkillName), 0), slot = toIntOr(slotInKey(SkillName), -1);
    CHeroSkillLevelData before, now;
    // Level 1 is compared with level 0, so it usually ends here and returns the key. Above the
    // highest level both look-ups give the same row, and the result is an empty string.
    if (!findSkillLevel(before, vnum, slot, skillLevel - 1) || !findSkillLevel(now, vnum, slot, skillLevel)) return key;

    OrderedMap<std::string, std::string> old;
    for (auto [name, value] : before.Params) old.set(std::string(name), std::string(value));
    std::string changes;
    for (auto [column, value] : now.Params) {
        std::string name(column);
        const std::string* oldValue = old.find(name);
        // A parameter that the lower level lacks is not reported, because there is no value to
        // compare it with.
        if (!oldValue || name == "Level") continue;
        const float was = toFloatOr(*oldValue, 0);
        // From 20 to 25, `more` is 5 and `share` 0.25. An old value of 0 would divide by zero, so
        // its share counts as 1. A new value that is not a number gives NAN and is skipped below.
        const float more = toFloatOr(value, NAN) - was, share = was != 0 ? more / was : 1;
        if (std::isnan(more) || more == 0) continue;
        // The key carries the direction, so the numbers are passed without a sign: a fall from 20
        // to 15 uses Text_Dec_ with 5 and 0.25.
        const std::string change = localized((more < 0 ? "Text_Dec_" : "Text_Inc_") + nameOfChange(name, old),
                                             std::abs(more), std::abs(share));
        // Changes are joined in pairs through a localised pattern, which lets the language decide
        // what stands between them.
        changes = changes.empty() ? change : localized("Text_SkillDesc_Changes", changes, change);
    }
    return changes;
}

} // namespace game
