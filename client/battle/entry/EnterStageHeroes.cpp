// Creates the heroes' units for a battle: their models, skills and stats.
#include <algorithm>

#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle/signs/UnitEffects.h"
#include "client/battle/units/LeaderScript.h"
#include "client/battle/units/PassiveScript.h"
#include "client/battle/units/PassiveStack.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Skills.h"
#include "client/model/HeroGrowth.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "engine/base/Log.h"

namespace game {

EnterStageScript::Heroes EnterStageScript::BuildCharacterPartyArray(const Party& party, const HeroInfos& infos) {
    Heroes heroes;
    const auto ids = party.GetPartySlotArr();
    for (size_t i = 0; i < ids.size(); i++) {
        if (ids[i] == 0) continue;
        heroes[i] = infos.valueOr(ids[i], nullptr);
        if (!heroes[i])
            throw MissingKeyError(format("[BuildCharacterPartyArray] Not found hero info vnum:{0}", ids[i]));
    }
    return heroes;
}

// ---- Models ----

static bool hasOwnLook(const CharacterInformation& info) {
    return (info.show_style == CostumeState::COSTUME && info.cnum != 0) || info.show_style == CostumeState::AWAKEN_0 ||
           info.show_style == CostumeState::AWAKEN_1;
}

std::vector<std::string> EnterStageScript::TemplatesOf(const CharacterInformation& info) {
    std::vector<std::string> names{info.proto()->MODEL()};
    if (info.show_style != CostumeState::NONE) names.push_back(info.FACE()); // the costume, often the same as MODEL()
    return names;
}

template <class T>
static void copyAll(const Object& from, Object& to) {
    for (auto* old : to.all<T>()) old->remove();
    for (auto* component : from.all<T>()) copyComponent(*component, to);
}

void EnterStageScript::ApplyCostume(const Object& model, Object& costume) {
    const PlayerController* from = unitOf(&model);
    PlayerController* to = unitOf(&costume);
    if (!from || !to) return;
    to->ImmuneFlags = from->ImmuneFlags;
    copyAll<Skill>(model, costume);
    copyAll<LeaderScript>(model, costume);
    copyAll<PassiveScript>(model, costume);
    copyAll<PassiveStack>(model, costume);
    for (auto* skill : costume.all<Skill>()) skill->ApplyShootBone(costume);
    const auto* effects = model.component<UnitEffects>();
    auto* shown = costume.component<UnitEffects>();
    if (effects && shown) shown->ApplyCostumeEffectData(*effects);
}

Object* EnterStageScript::InstantiateHero(const Templates& templates, const CharacterInformation& info) {
    const Ref<Object> model = templates.valueOr(info.proto()->MODEL(), nullptr);
    if (!model) return nullptr;
    const Ref<Object> look = hasOwnLook(info) ? templates.valueOr(info.FACE(), nullptr) : Ref<Object>();
    Object& hero = clone(look ? *look : *model);
    if (look) ApplyCostume(*model, hero);
    ApplySkills(info, hero);
    return &hero;
}

// ---- Skills ----

static bool findRow(CHeroSkillLevelData& row, int hero, int slot, int level, int shownLevel) {
    row = {};
    const bool isFound = findSkillLevel(row, hero, slot, level);
    if (!isFound || row.Level != level)
        log::warning("Skill data not found. Vnum:{0}, Slot:{1}, Level:{2}", hero, slot, shownLevel);
    return isFound;
}

void EnterStageScript::ApplySkills(const CharacterInformation& info, Object& unit) {
    const std::array levels = activeSkillLevels(info);
    CHeroSkillLevelData row;
    size_t next = 0;
    for (auto* skill : unit.all<Skill>()) {
        if (!skill->isEnabled() || next == levels.size()) continue;
        const int level = levels[next++];
        if (!findRow(row, info.vnum, skill->Slot, level, level)) {
            // Without the values of its level, the skill would be cast all the time and do nothing.
            skill->setEnabled(false);
            continue;
        }
        skill->ApplySkillData(row);
        skill->Level = level;
    }
    for (auto* passive : unit.all<PassiveScript>()) {
        if (!passive->isEnabled() ||
            !findRow(row, info.vnum, CHeroSkillLevelData::Passive, std::max(1, info.passive_level), info.passive_level))
            continue;
        passive->ApplySkillData(row);
        passive->Level = info.passive_level;
    }
    for (auto* leader : unit.all<LeaderScript>()) {
        if (!leader->isEnabled() ||
            !findRow(row, info.vnum, CHeroSkillLevelData::Leader, std::max(1, info.leader_level), info.leader_level))
            continue;
        leader->ApplySkillData(row);
        leader->Level = info.leader_level;
    }
}

// ---- Stats ----

void EnterStageScript::ApplyStat(PlayerController& unit, CharacterInformation& info, int place_Index, int party_Index) {
    unit.characterInfo = info.STAT();
    if (!unit.characterInfo) throw MissingKeyError(format("[LoadMobInfos]Not found hero info {0}", info.vnum));
    CharacterStatInfo& stats = *unit.characterInfo;
    const bool isBorrowed = dynamic_cast<const CharacterInformationFriend*>(&info);
    const bool isGuest = dynamic_cast<const CharacterInformationScenario*>(&info);
    stats.Id = isBorrowed || isGuest ? info.vnum : info.id;
    unit.Friend = stats.friendHero = isBorrowed;
    stats.scenarioHero = isGuest;
    stats.PLACE_INDEX = place_Index;
    stats.partyIndex = party_Index;
    stats.xdata = stats.xdata_count = 0;
    stats.TRANSCE = info.trans_level;
    stats.Cnum = info.cnum;
    stats.face_path = info.FACE();
    const CharacterSpecialRuneStatInfo runes = info.SPECIAL_RUNE_STAT();
    stats.reflectionRate = runes.ReflectionRate / 100;
    stats.bloodsuckingRate = runes.BloodsuckingRate / 100;
}

Object* EnterStageScript::BuildHero(const Templates& templates, const Shared<CharacterInformation>& info, bool bLeader,
                                    int place_Index, int party_Index) {
    Object* hero = InstantiateHero(templates, *info);
    PlayerController* unit = unitOf(hero);
    if (!unit) {
        log::error("Hero {0} has no unit", info->vnum);
        if (hero) hero->destroy();
        return nullptr;
    }
    hero->setTag(names::Player);
    hero->setLayerBelow(layerNumber("Player"));
    hero->transform().setLocalRotation(Quaternion::euler(0, 90, 0));
    unit->Leader = bLeader;
    ApplyStat(*unit, *info, place_Index, party_Index);
    hero->send("SetDontDestroyOnLoad", true);
    return hero;
}

std::vector<Ref<Object>> EnterStageScript::BuildHeroes(const Templates& templates, const Heroes& heroes,
                                                       int leaderIDX) {
    std::vector<Ref<Object>> units;
    for (int i = 0; i < static_cast<int>(heroes.size()); i++) {
        auto& info = heroes[static_cast<size_t>(i)];
        units.emplace_back(info ? BuildHero(templates, info, i == leaderIDX, i, 0) : nullptr);
    }
    return units;
}

} // namespace game
