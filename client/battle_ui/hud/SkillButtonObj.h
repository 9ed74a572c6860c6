#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Sprite;
}

namespace game {

// The button of one skill, which can also be empty: plates keep all their slots when heroes replace each other.
class SkillButtonObj final : public Component {
public:
    Ref<Object> skillTextureObj, cooltimeLabelObj, ReservedObj, ActiveObj, SkillType, SkillFrameInner;
    Ref<Sprite> cooltimeSprObj;
    bool bSetting = true; // it shows a skill

    void Init(bool hasSkill);
};

} // namespace game
