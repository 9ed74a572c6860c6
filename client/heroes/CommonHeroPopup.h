#pragma once

#include <functional>
#include <vector>

#include "client/heroes/HeroPopupInfo.h"
#include "client/ui/InfoPopup.h"

namespace engine {
class Label;
}

namespace game {

class HeroSlot;
class ImmuneInfoPopupScript;
class SkillSlot;
struct CHeroData;
struct CharacterStatInfo;
struct ShownSkill;

// The pop-up with the stats and skills of a hero or a monster.
class CommonHeroPopup : public InfoPopup {
public:
    // Set by templates; all but heroSlot are optional.
    Ref<HeroSlot> heroSlot;
    Ref<Label> hp, atk, def, atk_speed, move_speed, critical, critical_dmg, resist, accuracy, receive_heal;
    // Slots of a hero: 0 and 1 for active skills, 2 for the passive skill or a third active skill, 3 for the leader
    // skill. A monster's skills fill the slots from the first one on.
    std::vector<Ref<SkillSlot>> skillSlots;
    Ref<Object> noSkills; // shown in place of the skills if there are none
    // Says what a unit that can't fight is good for. To make room for this text, the stats (`values`) move to
    // smallValuesPlace.
    Ref<Label> use;
    Ref<Object> values, valuesPlace, smallValuesPlace;
    Ref<Label> skill1LevelLabel, skill2LevelLabel;
    Ref<SkillSlot> skillPopup; // describes the skill that was touched
    Ref<Object> practiceButton;
    Ref<Object> ImmuneButton; // only for monsters that are immune to something
    Ref<ImmuneInfoPopupScript> immuneInfoPopupScript;

    static std::string UseOf(int vnum); // what a unit that can't fight is good for; empty for all others

    void Initialize(const HeroPopupInfo& info);
    void Initialize(int vnum, int star, int level);
    void Initialize(const CHeroData& hero); // shows the hero at level 1, with his initial stars

    using ON_EXTRA_DELEGATE = std::function<void()>;
    // Shows practiceButton until the next Initialize. The button calls `action`.
    void SetExtraButton(ON_EXTRA_DELEGATE action);
    void OnExtraButton();
    void OnImmunePopupButton();
    void OnSkillPopup(SkillSlot* slot);

private:
    void ShowHero(const HeroPopupInfo& info);
    void ShowUse();
    void ShowMonster(const HeroPopupInfo& info);
    void ShowSkills(const CharacterInformation& hero);
    void ShowSkills(const SMonsterInfo& monster, bool withLevels);
    void ShowSkill(size_t index, const ShownSkill& skill);
    void HideSkills();
    void ShowStats(const CharacterStatInfo& stats, const CharacterStatInfo* plain);
    void ShowImmuneButton();
    bool IsSpecialMob() const; // whether this is a monster whose health is not shown

    int nVnum = 0;
    bool isMob = false;
    bool displaySkillDetail = true;
    ON_EXTRA_DELEGATE extra_delegate_func;
};

} // namespace game
