#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

class Skill;

// A part of a hero's model that can be seen only while one of his skills lasts.
class Hero_HideParts final : public Component {
public:
    MEMBER_ENUM(ReferenceDuration_TYPE, None, Status1, Status2, Status3, AddStatus);
    Ref<Object> hidePart;
    Ref<Object> showFxObj, hideFxObj; // templates
    ReferenceDuration_TYPE duration_type = ReferenceDuration_TYPE::None;
    int selectSkillSlot = 0;

    void ShowPart(float seconds, Object* owner);
    void HidePart();
    void CancelSkill();
    void ShowPartOf(const Skill& skill, Object& owner); // does nothing if the part belongs to another skill

    void onStarted() override;

private:
    void PlayAtPart(const Ref<Object>& effect, Object* parent) const;
    Vector3 originalSize{1, 1, 1};
    Ref<Object> ownerTransform;
};

} // namespace game
