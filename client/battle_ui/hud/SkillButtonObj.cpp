#include "client/battle_ui/hud/SkillButtonObj.h"

#include "engine/widgets/LongPress.h"
#include "engine/widgets/Set.h"

namespace game {

void SkillButtonObj::Init(bool hasSkill) {
    if (auto* info = object().component<LongPress>()) info->setEnabled(false);
    if (std::exchange(bSetting, hasSkill) == hasSkill) return;
    if (!hasSkill) setFill(cooltimeSprObj, 1);
    for (auto& part : {skillTextureObj, cooltimeLabelObj, ReservedObj, ActiveObj, SkillType, SkillFrameInner})
        setShown(part, hasSkill);
}

REGISTER(SkillButtonObj, Component) {
    FIELDS(skillTextureObj, cooltimeSprObj, cooltimeLabelObj, ReservedObj, ActiveObj, SkillType, SkillFrameInner);
}

} // namespace game
