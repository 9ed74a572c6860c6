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

// A skill: icon, kind, level, description and what each level brings. All widgets are optional.
class SkillSlot : public Component {
public:
    // Set by templates.
    Ref<Label> levelLabel, limitLabel, cooltimeLabel, skillName, skillExplanation;
    Ref<TextureWidget> skillTexture;
    Ref<Object> activeSkill, passiveSkill, leaderSkill; // marks of the kind
    Ref<Object> stops; // the sign of what stops announced blows
    Ref<Grid> skillLevelExplantionGrid; // a widget beside it becomes as high as the lines
    Ref<ScrollView> scrollView;
    Ref<Object> levelDescObject; // a line of the grid, with the labels Level and Desc
    // What opens while the slot is pressed: the first one that is set.
    Ref<SkillSlot> detailSkillSlot; // stays open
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

// Shows skills in the slots of their numbers and hides all other slots. Of two skills with one number the later counts.
// Returns false if there is nothing to show.
bool showSkills(const std::vector<Ref<SkillSlot>>& slots, const std::vector<std::pair<size_t, ShownSkill>>& skills);

} // namespace game
