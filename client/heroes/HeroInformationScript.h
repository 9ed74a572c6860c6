#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

class CharacterInformation;
class HeroDetailStatInfoScript;
class NewItemInformation;
class SkillSlot;
class StatLines;
struct CharacterStatInfo;

// Level, stats and skills of one of the player's heroes, also with another item than the one that he wears.
class HeroInformationScript : public Component {
public:
    // Set by templates; all are optional.
    Ref<StatLines> stats;
    Ref<Sprite> expGuage;
    Ref<Label> CurrentLevel, CurrentExpPercent;
    std::vector<Ref<Object>> propTypes, jobTypes; // one of each is shown; they have the names of the enumerations
    std::vector<Ref<SkillSlot>>
        skillSlot; // two active skills, the leader skill or a third active one, the passive skill
    Ref<Object> skillNotFound;
    Ref<Object> CostumeBtn;
    Ref<HeroDetailStatInfoScript> heroDetailStatInfoScript;

    void ShowInformation(int64_t heroID); // 0 changes nothing
    void ShowInformation(const CharacterStatInfo& stat);
    void ShowCompareInformation(int64_t heroID, const Shared<NewItemInformation>& selectedItem);
    void ShowCompareInformation(const CharacterStatInfo& stat, const CharacterStatInfo& newStat);
    void SetSkills(const CharacterInformation& info);

    void OnSkillDesc(Object* obj); // the last letter of its name is the number of the skill, from 1
    void OnSkillInfo(SkillSlot* slot);
    void OnDetailStatInfo();
    void OnCloseDetailStatInfo();

private:
    Shared<CharacterInformation> Hero() const;
    void CloseSkill();

    int64_t curHeroID = 0;
    Ref<SkillSlot> prevSkillSlot; // pressed last
};

} // namespace game
