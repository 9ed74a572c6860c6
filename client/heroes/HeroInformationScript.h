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

// Shows level, stats and skills of one of the player's heroes. ShowCompareInformation shows how another item would
// change his stats.
class HeroInformationScript : public Component {
public:
    // Set by templates; all are optional.
    Ref<StatLines> stats;
    Ref<Sprite> expGuage;
    Ref<Label> CurrentLevel, CurrentExpPercent;
    // An object for each element and each job, named for example Fire. Only those of the hero are shown.
    std::vector<Ref<Object>> propTypes, jobTypes;
    // Slots: 0 and 1 for active skills, 2 for the leader skill or a third active skill, 3 for the passive skill.
    std::vector<Ref<SkillSlot>> skillSlot;
    Ref<Object> skillNotFound;
    Ref<Object> CostumeBtn;
    Ref<HeroDetailStatInfoScript> heroDetailStatInfoScript;

    void ShowInformation(int64_t heroID); // an unknown id, such as 0, leaves the panel as it is
    void ShowInformation(const CharacterStatInfo& stat);
    void ShowCompareInformation(int64_t heroID, const Shared<NewItemInformation>& selectedItem);
    void ShowCompareInformation(const CharacterStatInfo& stat, const CharacterStatInfo& newStat);
    void SetSkills(const CharacterInformation& info);

    void OnSkillDesc(Object* obj); // shows a skill; obj's name ends in the skill's number, from 1
    void OnSkillInfo(SkillSlot* slot);
    void OnDetailStatInfo();
    void OnCloseDetailStatInfo();

private:
    Shared<CharacterInformation> Hero() const;
    void CloseSkill();

    int64_t curHeroID = 0;
    Ref<SkillSlot> prevSkillSlot; // the skill that was pressed last
};

} // namespace game
