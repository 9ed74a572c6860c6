/*
 * Fills a panel with the level, experience, stats and skills of one hero. Only the hero's id is
 * kept, and each use looks the hero up again through Hero(). Both entry points that take an id
 * store it first, because the stat overload and OnSkillDesc depend on it. The skill details and
 * the detailed stat panel take turns: opening one closes the other.
 */
#include "client/heroes/HeroInformationScript.h"

#include <algorithm>

#include "client/data/Heroes.h"
#include "client/data/Skills.h"
#include "client/heroes/HeroDetailStatInfoScript.h"
#include "client/heroes/ShownSkill.h"
#include "client/heroes/SkillSlot.h"
#include "client/heroes/StatLines.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

Shared<CharacterInformation> HeroInformationScript::Hero() const { return ownHero(curHeroID); }

// Returns how much of the experience for the next level the hero has, from 0 to 1. The value is limited, since a server
// may leave a promoted hero more experience than the level needs.
static float progressOf(const CharacterInformation& hero) {
    // A MAX_EXP of 0 counts as 1, which keeps the division defined. With 150 of 100 points the
    // quotient 1.5 becomes 1.
    return clamp01(static_cast<float>(hero.exp) / static_cast<float>(std::max(hero.MAX_EXP(), 1)));
}

void HeroInformationScript::ShowInformation(int64_t heroID) {
    curHeroID = heroID;
    const auto hero = Hero();
    if (!hero) return;
    // At the highest level the bar stays empty and the text is fixed, whatever experience the
    // record holds.
    const bool isGrown = hero->LEVEL() == hero->MAX_LEVEL();
    const float progress = isGrown ? 0 : progressOf(*hero);
    setFill(expGuage, progress);
    // This overload calls Hero() itself, so curHeroID must already be set here.
    ShowInformation(*hero->STAT());
    setText(CurrentLevel, format("Lv.{0}/{1}", hero->LEVEL(), hero->MAX_LEVEL()));
    // The cast cuts off decimals instead of rounding: a progress of 0.999 is shown as 99%.
    setText(CurrentExpPercent, isGrown ? "0.00%" : format("{0}%", static_cast<int>(progress * 100)));
    SetSkills(*hero);
}

// Names must match exactly. Every other object in the list is hidden, so an unknown name hides
// them all.
static void showNamed(const std::vector<Ref<Object>>& marks, std::string_view name) {
    for (auto& mark : marks)
        if (mark) mark->show(mark->name() == name);
}

void HeroInformationScript::ShowInformation(const CharacterStatInfo& stat) {
    const auto& features = user().serverLockInfo;
    setShown(CostumeBtn, features && features->bCostumeShop);
    // If curHeroID belongs to one of the player's heroes, the lines also get his PureSTAT;
    // otherwise they show the given stats alone.
    if (const auto hero = Hero(); hero && stats) stats->ShowOver(stat, *hero->PureSTAT());
    else if (stats) stats->Show(stat);
    showNamed(propTypes, enumText(stat.Type));
    showNamed(jobTypes, enumText(stat.Job));
}

void HeroInformationScript::ShowCompareInformation(int64_t heroID, const Shared<NewItemInformation>& selectedItem) {
    curHeroID = heroID;
    const auto hero = Hero();
    if (!hero) return;
    setFill(expGuage, progressOf(*hero));
    // These are copies of the equipped ids, so trying out another item leaves the hero's own slots
    // unchanged.
    std::array<int64_t, 6> items;
    std::array<int64_t, 2> runes = {hero->runeSlot0, hero->runeSlot1};
    for (size_t i = 0; i < items.size(); i++) items[i] = *hero->itemSlots()[i];
    // For slot 2, items[2] gets the new id and GetStat computes the stats with the other five
    // items and both runes as they are. A negative slot skips the comparison. The slot must be
    // below 6, since the array access isn't checked.
    if (const int slot = selectedItem->SLOT_IDX(); slot >= 0) {
        items[static_cast<size_t>(slot)] = selectedItem->id;
        ShowCompareInformation(*hero->STAT(), *hero->GetStat(items, runes));
    }
    SetSkills(*hero);
}
void HeroInformationScript::ShowCompareInformation(const CharacterStatInfo& stat, const CharacterStatInfo& newStat) {
    if (stats) stats->Compare(stat, newStat);
}

// ---- Skills ----

void HeroInformationScript::SetSkills(const CharacterInformation& info) {
    // Each pair is a slot index and a skill. Index 2 occurs twice because the third active skill
    // and the leader skill share that slot.
    const bool hasSkill = showSkills(skillSlot, {{0, activeSkill(info, 0)},
                                                 {1, activeSkill(info, 1)},
                                                 {2, activeSkill(info, 2)},
                                                 {3, passiveSkill(info)},
                                                 {2, leaderSkill(info)}});
    setShown(skillNotFound, !hasSkill);
}

void HeroInformationScript::OnSkillDesc(Object* obj) {
    const auto hero = Hero();
    if (!hero || obj->name().empty()) return;
    // Only the last character counts: a name ending in 3 gives number 3 and so active skill 2,
    // counted from 0. If that skill has no description, the passive skill is taken.
    const int number = obj->name().back() - '0';
    const ShownSkill active = activeSkill(*hero, number - 1);
    const ShownSkill skill = active.DESC ? active : passiveSkill(*hero);
    if (skill.DESC) UtilFunctions::CreateSkillInfoPanel(skill.DESC, skill.LEVEL);
}

void HeroInformationScript::OnSkillInfo(SkillSlot* slot) {
    with(heroDetailStatInfoScript, [](HeroDetailStatInfoScript& panel) { panel.OnClose(); });
    slot->OnButtonPressed();
    // CloseSkill needs this slot later to reach the details that belong to it.
    prevSkillSlot = *slot;
}
void HeroInformationScript::CloseSkill() {
    if (prevSkillSlot) with(prevSkillSlot->detailSkillSlot, [](SkillSlot& detail) { detail.OnClose(); });
}
void HeroInformationScript::OnDetailStatInfo() {
    // This check comes first, so without a stat panel the open skill details stay open.
    if (!heroDetailStatInfoScript) return;
    CloseSkill();
    heroDetailStatInfoScript->OnOpen();
}
void HeroInformationScript::OnCloseDetailStatInfo() {
    CloseSkill();
    with(heroDetailStatInfoScript, [](HeroDetailStatInfoScript& panel) { panel.OnClose(); });
}

REGISTER(HeroInformationScript, Component) {
    FIELDS(stats, expGuage, CurrentLevel, CurrentExpPercent, propTypes, jobTypes, skillSlot, skillNotFound, CostumeBtn,
           heroDetailStatInfoScript);
    OPERATIONS(OnSkillDesc, OnSkillInfo, OnDetailStatInfo, OnCloseDetailStatInfo);
}

} // namespace game
