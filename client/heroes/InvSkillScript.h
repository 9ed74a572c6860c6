#pragma once

#include "client/heroes/ShownSkill.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class ScrollView;
class Toggle;
} // namespace engine

namespace game {

class SkillSlot;

// The panel that describes a skill with all its levels: boxes/SkillPanel.
class InvSkillScript : public Component {
public:
    Ref<Label> HeroName, SkillName, SkillContent, SkillLevelDesc;
    Ref<ScrollView> scrollView;
    Ref<SkillSlot> skillSlot;
    Ref<Object> SkillInfoPanel, SkillNotFoundPanel; // one of them is shown
    Ref<Object> levels; // around SkillLevelDesc; hidden for a skill that does not grow
    Ref<Toggle> heroInfoTab; // of the screen that it belongs to, if the back button returns there

    void InitializeSkill(const ShownSkill& skill);
    void OnBackButton();
};

} // namespace game
