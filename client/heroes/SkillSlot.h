#pragma once

#include <utility>
#include <vector>

#include "client/heroes/ShownSkill.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class TextureWidget;
} // namespace engine

namespace game {

class InvSkillScript;

// Shows a skill: icon, kind, level, description and what each level brings. All widgets are optional.
class SkillSlot : public Component {
public:
    // Set by templates.
    Ref<Label> levelLabel, limitLabel, cooltimeLabel, skillName, skillExplanation;
    Ref<TextureWidget> skillTexture;
    Ref<Object> activeSkill, passiveSkill, leaderSkill; // marks for the kind of skill; one is shown
    Ref<Object> stops; // shown for skills that can stop an attack which an enemy has announced
    // A grid with a line for each level. The Widget on its object grows with the number of lines.
    Ref<Grid> skillLevelExplantionGrid;
    Ref<ScrollView> scrollView;
    Ref<Object> levelDescObject; // hidden; all lines are copies of it. Has the labels Level and Desc
    // Pressing the slot opens the first of these that is set.
    Ref<SkillSlot> detailSkillSlot; // describes the skill; stays open
    Ref<InvSkillScript> skillScript; // stays open after a tap; closes when the player lets go after a longer touch
    Ref<Object> msgTarget; // gets "OpenSkillDesc" and "CloseSkillDesc" with the slot

    void Initialize(const ShownSkill& skill, bool bDisplayCoolTime = false);
    const ShownSkill& skill() const { return shown; }

    void OnButtonPressed();
    void OnButtonReleased();
    void OnPress(bool down);
    void OnClose();
    void OnLocalize();

private:
    void Show(bool bDisplayCoolTime);
    void ShowLevel();
    void ShowLevelLines();

    ShownSkill shown;
    double pressedAt = 0;
    std::vector<Ref<Object>> levelLines;
};

// Shows each skill in the slot with this index, and hides all other slots. If two skills have the same index, the later
// one is shown. Returns false if there is nothing to show.
bool showSkills(const std::vector<Ref<SkillSlot>>& slots, const std::vector<std::pair<size_t, ShownSkill>>& skills);

} // namespace game
