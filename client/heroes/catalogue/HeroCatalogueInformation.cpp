#include "client/heroes/catalogue/HeroCatalogueInformation.h"

#include "client/heroes/ShownSkill.h"
#include "client/heroes/SkillSlot.h"
#include "client/heroes/StatLines.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Set.h"

namespace game {

void HeroCatalogueInformation::SetStatInfo(const CharacterStatInfo& stat, const CharacterInformation& info) {
    if (stats) stats->Show(stat);
    setText(LEVEL, format("Lv.{0}", stat.LEVEL));
    SetSkills(info);
}

void HeroCatalogueInformation::SetSkills(const CharacterInformation& info) {
    std::vector<std::pair<size_t, ShownSkill>> skills;
    if (object().isActive()) {
        skills = {{LEADER_SLOT, leaderSkill(info)}, {PASSIVE_SLOT, passiveSkill(info)}};
        for (int i = 0; i < ACTIVE_COUNT; i++)
            skills.emplace_back(FIRST_ACTIVE_SLOT + static_cast<size_t>(i), activeSkill(info, i));
    }
    setShown(skillNotFound, !showSkills(skillSlot, skills));
    if (skillGrid) skillGrid->Reposition();
}

REGISTER(HeroCatalogueInformation, Component) { FIELDS(stats, LEVEL, skillNotFound, skillGrid, skillSlot); }

} // namespace game
