#include "client/battle_view/Hero_HideParts.h"

#include "client/battle/PlayerController.h"
#include "client/battle/skills/Skill_Aura.h"
#include "engine/core/World.h"

namespace game {

void Hero_HideParts::onStarted() {
    if (!hidePart) return;
    originalSize = hidePart->transform().localScale();
    hidePart->transform().setLocalScale({});
}

void Hero_HideParts::PlayAtPart(const Ref<Object>& effect, Object* parent) const {
    if (!effect) return;
    const Transform& at = (hidePart ? *hidePart : object()).transform();
    Object& copy = clone(*effect, effect->transform().localPosition() + at.position(),
                         at.rotation() * effect->transform().localRotation());
    if (parent) copy.setParent(*parent);
}

void Hero_HideParts::ShowPart(float seconds, Object* owner) {
    ownerTransform = owner;
    if (hidePart) {
        hidePart->transform().setLocalScale(originalSize);
        callLater("HidePart", seconds);
    }
    PlayAtPart(showFxObj, hidePart.get());
}

void Hero_HideParts::HidePart() {
    if (hidePart) hidePart->transform().setLocalScale({});
    PlayAtPart(hideFxObj, ownerTransform.get());
}

void Hero_HideParts::CancelSkill() {
    cancelCalls("HidePart");
    HidePart();
}

void Hero_HideParts::ShowPartOf(const Skill& skill, Object& owner) {
    if (skill.Slot != selectSkillSlot) return;
    auto duration = [&] {
        switch (duration_type) {
            case ReferenceDuration_TYPE::Status1: return skill.Status1_Duration;
            case ReferenceDuration_TYPE::Status2: return skill.Status2_Duration;
            case ReferenceDuration_TYPE::Status3: return skill.Status3_Duration;
            case ReferenceDuration_TYPE::AddStatus: return skill.AddStatusEffectDuration;
            case ReferenceDuration_TYPE::None: break;
        }
        const auto* aura = dynamic_cast<const Skill_Aura*>(&skill);
        return aura ? aura->AuraDuration : 0.0f;
    };
    ShowPart(duration(), &owner);
}

REGISTER(Hero_HideParts, Component) {
    FIELDS(hidePart, showFxObj, hideFxObj, duration_type, selectSkillSlot);
    OPERATIONS(HidePart, CancelSkill);
}

} // namespace game
