#include "client/heroes/InvSkillScript.h"

#include "client/data/Skills.h"
#include "client/heroes/SkillSlot.h"
#include "engine/core/Object.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

void InvSkillScript::InitializeSkill(const ShownSkill& skill) {
    setShown(SkillInfoPanel, skill.DESC != nullptr);
    setShown(SkillNotFoundPanel, skill.DESC == nullptr);
    if (!skill.DESC) return;
    setText(HeroName, skill.DESC->GetSkillName());
    setText(SkillName, skill.DESC->GetSkillName());
    if (skillSlot) skillSlot->Initialize(skill);
    setText(SkillContent, skill.DESC->GetSkillDesc(skill.LEVEL, true));

    std::string lines;
    for (int level = 2; level <= skill.LEVEL_MAX; level++) {
        lines += level < skill.LEVEL ? "[FFFFFF]" : level == skill.LEVEL ? "[FF0000]" : "[AAAAAA]";
        lines += skill.DESC->GetSkillLevelDesc(level).value_or("") + "[FFFFFF]\n";
    }
    setText(SkillLevelDesc, lines);
    if (scrollView) scrollView->ResetPosition();
    for (Tween* tween : object().allBelow<Tween>(Hidden::Include)) {
        tween->Reset();
        tween->PlayForward();
    }
}

void InvSkillScript::OnBackButton() {
    if (heroInfoTab) heroInfoTab->set(true);
}

REGISTER(InvSkillScript, Component) {
    FIELDS(HeroName, SkillName, SkillContent, SkillLevelDesc, scrollView, skillSlot, SkillInfoPanel,
           SkillNotFoundPanel, heroInfoTab);
    OPERATIONS(OnBackButton);
}

} // namespace game
