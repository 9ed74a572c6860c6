#include "client/heroes/InvSkillScript.h"

#include "client/data/Skills.h"
#include "client/heroes/SkillSlot.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

void InvSkillScript::InitializeSkill(const ShownSkill& skill) {
    setShown(SkillInfoPanel, skill.DESC != nullptr);
    setShown(SkillNotFoundPanel, skill.DESC == nullptr);
    setShown(levels, skill.DESC && skill.LEVEL_MAX > 1);
    if (!skill.DESC) return;
    setText(HeroName, skill.DESC->GetSkillName());
    setText(SkillName, skill.DESC->GetSkillName());
    if (skillSlot) skillSlot->Initialize(skill);
    setText(SkillContent, skill.DESC->GetSkillDesc(skill.LEVEL, true));

    std::string lines;
    for (int level = 2; level <= skill.LEVEL_MAX; level++) {
        lines += level < skill.LEVEL ? "[FFFFFF]" : level == skill.LEVEL ? "[FF0000]" : "[AAAAAA]";
        lines += format("Lv.{0}  {1}[FFFFFF]\n", level, skill.DESC->GetSkillLevelDesc(level).value_or(""));
    }
    setText(SkillLevelDesc, lines);
    if (scrollView) scrollView->ResetPosition();
    for (Tween* tween : object().allBelow<Tween>(Hidden::Include)) {
        tween->Reset();
        tween->PlayForward();
    }
}

void InvSkillScript::OnBackButton() {
    object().hide();
    if (heroInfoTab) heroInfoTab->set(true);
}

REGISTER(InvSkillScript, Component) {
    FIELDS(HeroName, SkillName, SkillContent, SkillLevelDesc, scrollView, skillSlot, SkillInfoPanel, SkillNotFoundPanel,
           levels, heroInfoTab);
    OPERATIONS(OnBackButton);
}

} // namespace game
