#pragma once

#include <array>

#include "client/data/Row.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

struct CSkillDesc;

// Shows the skill levels that a hero has gained by a fusion or a promotion, one after the other.
class SkillLevelUpScript : public Component {
public:
    // Set by templates.
    Ref<TextureWidget> skill_icon;
    Ref<Object> passive, leader; // shown for skills of this kind
    Ref<Label> skill_name, skill_icon_level, levelup, levelup_before, change;

    void CaptureSkills(int64_t heroUID); // call it before a request that can raise skill levels
    void ProcessSkillLevelUp(); // shows the next gained level; hides the panel after the last one

    void onFrame() override;

private:
    void ShowStep(const Row<CSkillDesc>& skill, int level, int highest);

    static constexpr size_t skills = 5; // three active ones, the passive skill, the leader skill
    int64_t heroUID = 0;
    std::array<int, skills> original_active_Levels{};
    size_t current_process_idx = skills;
    Row<CSkillDesc> currentSkillDesc;
};

} // namespace game
