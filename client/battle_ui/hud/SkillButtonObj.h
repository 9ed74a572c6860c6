#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Sprite;
}

namespace game {

// The button of one skill on a hero's plate. Against the world boss, the button stays even if the hero has no skill for
// it, since another hero may take over the plate.
class SkillButtonObj final : public Component {
public:
    Ref<Object> skillTextureObj, cooltimeLabelObj, ReservedObj, ActiveObj, SkillType, SkillFrameInner;
    Ref<Sprite> cooltimeSprObj;
    bool bSetting = true; // false: the button is empty

    void Init(bool hasSkill);
};

} // namespace game
