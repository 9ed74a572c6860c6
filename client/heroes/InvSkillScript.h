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

// The panel that describes a skill with all its levels (template boxes/SkillPanel).
class InvSkillScript : public Component {
public:
    Ref<Label> HeroName, SkillName, SkillContent, SkillLevelDesc;
    Ref<ScrollView> scrollView;
    Ref<SkillSlot> skillSlot;
    Ref<Object> SkillInfoPanel, SkillNotFoundPanel; // one of them is shown
    Ref<Object> levels; // frame around SkillLevelDesc; hidden for skills with a single level
    Ref<Toggle> heroInfoTab; // the tab that the back button opens; may be null

    void InitializeSkill(const ShownSkill& skill);
    void OnBackButton();
};

} // namespace game
