#include "client/heroes/SkillInfoScript.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/Skills.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

void SkillInfoScript::Open(const UtilFunctions::SkillInfo& skill) {
    object().show();
    setText(Name, skill.desc->GetSkillName());
    setText(Description, skill.desc->GetSkillDesc(skill.Level, true));
    setShown(Stops, skill.desc->StopsBlows());
    setTexture(Icon, LoadFaceIcons().GetIcon("Skill/" + skill.desc->IconPath));
    ResetPosition();
}

REGISTER(SkillInfoScript, BaseInfoScript) {
    FIELDS(Icon, Stops, Name, Description);
    OPERATIONS(Open);
}

} // namespace game
