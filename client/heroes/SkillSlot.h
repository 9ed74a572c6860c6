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
    Ref<Object> stops; // shown for skills that can interrupt an enemy's attack
    // One line for each level of the skill, with what the level improves.
    Ref<Grid> skillLevelExplantionGrid;
    Ref<ScrollView> scrollView;
    Ref<Object> levelDescObject; // hidden; all lines are copies of it. Has the labels Level and Desc
    // Pressing the slot opens the first of these that is set.
    Ref<SkillSlot> detailSkillSlot; // describes the skill until the player closes it
    Ref<InvSkillScript> skillScript; // stays open after a tap; closes when the player lets go after a longer touch
    Ref<Object> msgTarget; // receives the messages "OpenSkillDesc" and "CloseSkillDesc" with this slot as the argument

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

// Shows skills in their slots, and hides all other slots. Each pair contains the index of a slot and its skill. If an
// index appears twice, the later skill is shown. Returns false if there is nothing to show.
bool showSkills(const std::vector<Ref<SkillSlot>>& slots, const std::vector<std::pair<size_t, ShownSkill>>& skills);

} // namespace game
