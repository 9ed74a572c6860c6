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

// Tells all about a hero or a monster.
class CommonHeroPopup : public InfoPopup {
public:
    // Set by templates; all but heroSlot are optional.
    Ref<HeroSlot> heroSlot;
    Ref<Label> hp, atk, def, atk_speed, move_speed, critical, critical_dmg, resist, accuracy, receive_heal;
    std::vector<Ref<SkillSlot>> skillSlots; // of a hero, the third shows the passive and the fourth the leader skill
    Ref<Object> noSkills; // shown in their place if there are none
    Ref<Label> use; // what a hero is for who only feeds others. Then his values are small
    Ref<Object> values, valuesPlace, smallValuesPlace;
    Ref<Label> skill1LevelLabel, skill2LevelLabel;
    Ref<SkillSlot> skillPopup; // describes the skill that was touched
    Ref<Object> practiceButton;
    Ref<Object> ImmuneButton; // only for monsters that are immune to something
    Ref<ImmuneInfoPopupScript> immuneInfoPopupScript;

    static std::string UseOf(int vnum); // empty for heroes who fight

    void Initialize(const HeroPopupInfo& info);
    void Initialize(int vnum, int star, int level);
    void Initialize(const CHeroData& hero); // as a new one

    using ON_EXTRA_DELEGATE = std::function<void()>;
    void SetExtraButton(ON_EXTRA_DELEGATE action); // until the next Initialize
    void OnExtraButton();
    void OnImmunePopupButton();
    void OnSkillPopup(SkillSlot* slot);

private:
    void ShowHero(const HeroPopupInfo& info);
    void ShowUse();
    void ShowMonster(const HeroPopupInfo& info);
    void ShowSkills(const CharacterInformation& hero);
    void ShowSkills(const SMonsterInfo& monster, bool withLevels);
    void ShowSkill(size_t place, const ShownSkill& skill);
    void HideSkills();
    void ShowStats(const CharacterStatInfo& stats, const CharacterStatInfo* plain);
    void ShowImmuneButton();
    bool IsSpecialMob() const; // does not tell its health

    int nVnum = 0;
    bool isMob = false;
    bool displaySkillDetail = true;
    ON_EXTRA_DELEGATE extra_delegate_func;
};

} // namespace game
