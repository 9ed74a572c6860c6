/*
 * Fills the pop-up that shows a hero or a monster with stats, skills, use and buttons. The other
 * overloads of Initialize build a hero record and pass it to the one for HeroPopupInfo, which
 * clears what the last content left, calls ShowMonster or ShowHero and then adjusts the parts that
 * depend on the result. nVnum, isMob and displaySkillDetail describe the current content for these
 * steps and for the buttons. SetExtraButton has to follow Initialize, which drops the action and
 * hides its button.
 */
#include "client/heroes/CommonHeroPopup.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/Skills.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/ImmuneInfoPopupScript.h"
#include "client/heroes/SkillSlot.h"
#include "client/heroes/StatLines.h"
#include "client/model/Belongings.h"
#include "client/model/HeroUse.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

constexpr int activeSkills = 3; // maximum per hero

void CommonHeroPopup::Initialize(const HeroPopupInfo& info) {
    // info.mob takes precedence if both are given. Without it, info.hero must be set.
    nVnum = info.mob ? info.mob->statInfo->No : info.hero->vnum;
    // With bMob but no mob, a monster comes as a hero record: it goes through ShowHero, yet it can
    // have the immune button and gets no text about its use.
    isMob = info.bMob || info.mob;
    displaySkillDetail = info.bDisplayCoolTime;
    extra_delegate_func = {};
    setShown(practiceButton, false);
    setShown(skillPopup, false);
    setShown(immuneInfoPopupScript, false);
    ShowImmuneButton();
    // ShowSkill only switches slots on, and it isn't called at all without bShowSkill, so the old
    // skills must be hidden here.
    HideSkills();
    info.mob ? ShowMonster(info) : ShowHero(info);
    // The pop-up may have shown a hero with fewer skills before, so the skill slots are arranged anew.
    Grid* row = skillSlots.empty() || !skillSlots[0] ? nullptr : skillSlots[0]->object().above<Grid>();
    if (row) row->Reposition();
    // Needs the final state of the slots, and has to precede ShowUse, which hides this hint again
    // if there is a text about the hero's use.
    setShown(noSkills, std::ranges::none_of(skillSlots, [](auto& slot) { return slot && slot->object().isShown(); }));
    ShowUse();
    PlayTweens();
}

void CommonHeroPopup::Initialize(int vnum, int star, int level) {
    auto hero = make<CharacterInformation>();
    hero->vnum = vnum;
    hero->star_rate = star;
    hero->level = level;
    // For a transcended form, the even levels 40 to 48 stand for trans_level 1 to 5: level 44
    // gives (44 - 38) / 2 = 3. Other levels leave trans_level at its default.
    if (isTranscendedForm(vnum) && level >= 40 && level <= 48 && level % 2 == 0) hero->trans_level = (level - 38) / 2;
    Initialize(HeroPopupInfo{.hero = hero});
}

void CommonHeroPopup::Initialize(const CHeroData& hero) { Initialize(hero.vnum, hero.StartStarRate, 1); }

void CommonHeroPopup::ShowHero(const HeroPopupInfo& info) {
    CharacterInformation& hero = *info.hero;
    // Comes before the name is set below, so that the special name of an owned hero is the one
    // that stays.
    heroSlot->Initialize(info.hero);
    // If the player owns, for example, two heroes named Wren, the weaker one is called "Wren's fan".
    if (ownHero(hero.id)) setText(heroSlot->displayName, nameOfLeaving(hero));
    ShowStats(*hero.STAT(), hero.PureSTAT().get());
    if (info.bShowSkill) ShowSkills(hero);
    // Gives, for example, "3/5", or an empty text that clears the label if levels aren't wanted.
    const auto level = [&](int now, int highest) {
        return info.bShowActiveSkillLevel ? format("{0}/{1}", now, highest) : "";
    };
    setText(skill1LevelLabel, level(hero.skill_level_0, hero.skill_max_level_0));
    setText(skill2LevelLabel, level(hero.skill_level_1, hero.skill_max_level_1));
}

// Chooses the text by the hero's Job. An unknown number counts as JOB_TYPE::None and gives an
// empty text, as do the jobs without a case; ShowUse then hides the label.
std::string CommonHeroPopup::UseOf(int vnum) {
    const auto kind = GameDataTable::Instance().GetHeroInfo(vnum);
    switch (kind ? kind->Job : JOB_TYPE::None) {
        case JOB_TYPE::Exp:
        case JOB_TYPE::Max: return localized("Text_Hero_Use_Exp");
        case JOB_TYPE::Skill:
            return localized(vnum == Constants::VNUM_SkillChic_Dark ? "Text_Hero_Use_LegendSkill"
                                                                    : "Text_Hero_Use_Skill");
        case JOB_TYPE::Trans: return localized("Text_Hero_Use_Trans");
        default: return {};
    }
}

void CommonHeroPopup::ShowUse() {
    const std::string text = isMob ? "" : UseOf(nVnum);
    setShown(use, !text.empty());
    setText(use, text);
    if (!text.empty()) setShown(noSkills, false);
    // The text takes room from the values, so they move to the smaller place while it is shown.
    // They move back for the next hero without one, since the pop-up is reused.
    const Ref<Object>& place = text.empty() ? valuesPlace : smallValuesPlace;
    if (values && place) values->setParent(*place, Place::Local);
}

void CommonHeroPopup::ShowMonster(const HeroPopupInfo& info) {
    heroSlot->SetForceAwaken(info.bForceAwaken);
    // heroSlot takes a hero record, so the monster's number, stars and level are put into a
    // temporary one. The stats below come straight from statInfo.
    auto monster = make<CharacterInformation>();
    monster->vnum = nVnum;
    monster->star_rate = info.mob->statInfo->STAR_RATE;
    monster->level = info.mob->statInfo->LEVEL;
    heroSlot->Initialize(monster);
    ShowStats(*info.mob->statInfo, nullptr);
    if (info.bShowSkill) ShowSkills(*info.mob, info.bShowActiveSkillLevel);
    // Clears the levels that a hero shown before may have left.
    setText(skill1LevelLabel, "");
    setText(skill2LevelLabel, "");
}

// ---- Stats ----

bool CommonHeroPopup::IsSpecialMob() const { return nVnum >= 920100 && nVnum <= 920500 && nVnum % 100 == 0; }

// `plain` are the hero's stats without equipment: stats that differ from them are green. If it is null, all are white.
void CommonHeroPopup::ShowStats(const CharacterStatInfo& stats, const CharacterStatInfo* plain) {
    // `value` points to a member, so the same field is read from both sets of stats. The raw
    // values are compared, not the texts, so a difference too small to see also turns the label
    // green, and so does a lower value.
    const auto show = [&](const Ref<Label>& label, auto value, const std::string& text) {
        setText(label, text);
        setColor(label, plain && stats.*value != plain->*value ? Color{0.5f, 1, 0.5f, 1} : Color());
    };
    const auto number = [](int value) { return format("{0:N0}", value); };
    const auto whole = [](float value) { return std::to_string(cutToInt(value)); };
    // With `plain`, the percentage is rounded first: 0.126 becomes 12.6 and then 13%. Without it,
    // the unrounded value goes to cutToInt.
    const auto percent = [&](float rate) {
        const float value = rate * 100;
        return whole(plain ? std::nearbyint(value) : value) + "%";
    };
    using Stats = CharacterStatInfo;
    // IsSpecialMob holds for 920100, 920200 and so on up to 920500. For these, a text takes the
    // place of the number.
    show(hp, &Stats::HP, IsSpecialMob() ? localized("Text_SpecialMob_HpString") : number(stats.HP));
    show(atk, &Stats::ATK, number(stats.ATK));
    show(def, &Stats::DEF, number(shownDefence(stats)));
    show(atk_speed, &Stats::AtkSpeed, format("{0}", stats.AtkSpeed));
    show(move_speed, &Stats::MoveSpeed, format("{0}", stats.MoveSpeed));
    show(critical, &Stats::CriRate, percent(stats.CriRate));
    show(critical_dmg, &Stats::CriDmgRate, percent(stats.CriDmgRate));
    show(resist, &Stats::ResistRate, whole(stats.ResistRate));
    show(accuracy, &Stats::AccuracyRate, whole(stats.AccuracyRate));
    // Without `plain`, the fraction stays visible: 0.125 is shown as "+12.5%".
    show(receive_heal, &Stats::RecoveryRate,
         "+" + (plain ? percent(stats.RecoveryRate) : format("{0}%", stats.RecoveryRate * 100)));
}

// ---- Skills ----

void CommonHeroPopup::HideSkills() {
    for (auto& slot : skillSlots) setShown(slot, false);
}

void CommonHeroPopup::ShowSkill(size_t index, const ShownSkill& skill) {
    // A skill without DESC doesn't exist for this hero, so its slot stays hidden. Skills beyond
    // the template's slots are dropped.
    if (index >= skillSlots.size() || !skill.DESC) return;
    setShown(skillSlots[index], true);
    with(skillSlots[index], [&](SkillSlot& slot) { slot.Initialize(skill); });
}

void CommonHeroPopup::ShowSkills(const CharacterInformation& hero) {
    for (int i = 0; i < activeSkills; i++) ShowSkill(static_cast<size_t>(i), activeSkill(hero, i));
    // Shares slot 2 with the third active skill. A passive skill replaces it there; without one,
    // ShowSkill returns early and the active skill stays.
    ShowSkill(2, passiveSkill(hero));
    ShowSkill(3, leaderSkill(hero));
}

// Unlike a hero's skills, which have fixed slots, those of a monster are packed without gaps:
// `index` moves on only when a skill is passed to ShowSkill.
void CommonHeroPopup::ShowSkills(const SMonsterInfo& monster, bool withLevels) {
    const auto& tables = GameDataTable::Instance();
    auto skills = tables.GetSkills(nVnum);
    if (!skills) return;
    size_t index = 0;
    const size_t count = std::min<size_t>(skills->activeSkills.size(), activeSkills);
    for (size_t i = 0; i < count; i++) {
        const int slot = static_cast<int>(i);
        // usedSkills counts from 1, and usedSkillLevel runs parallel to it. With usedSkills {1, 3}
        // and levels {2, 4}, i = 2 finds the 3 at entry 1, so the third skill gets level 4 and
        // goes into slot 1.
        const auto used = std::ranges::find(monster.usedSkills, slot + 1);
        if (used == monster.usedSkills.end()) continue;
        ShownSkill skill{.DESC = skills->activeSkills[i]};
        const auto entry = static_cast<size_t>(used - monster.usedSkills.begin());
        // The list of levels may be shorter than that of the skills; a skill without an entry
        // keeps the default levels.
        if (withLevels && entry < monster.usedSkillLevel.size()) {
            skill.LEVEL = skill.LEVEL_BY_RUNE = monster.usedSkillLevel[entry];
            skill.LEVEL_MAX = tables.GetSkillLevelMax(nVnum, slot);
        }
        ShowSkill(index++, skill);
    }
    // passiveSkill is checked here because index++ would otherwise leave a gap before the leader
    // skill. The leader skill comes last, so the check in ShowSkill is enough for it.
    if (monster.HasPassive() && skills->passiveSkill)
        ShowSkill(index++, {.DESC = skills->passiveSkill, .PASSIVE = true});
    if (monster.HasLeader()) ShowSkill(index, {.DESC = skills->leaderSkill, .LEADER = true});
}

void CommonHeroPopup::OnSkillPopup(SkillSlot* slot) {
    if (!skillPopup || !slot) return;
    skillPopup->object().show();
    // Passes on the choice made by the last Initialize, as the slot itself knows only its skill.
    skillPopup->Initialize(slot->skill(), displaySkillDetail);
}

// ---- Buttons ----

void CommonHeroPopup::ShowImmuneButton() {
    // Relies on nVnum and isMob, so Initialize sets them before it calls this.
    setShown(ImmuneButton, isMob && immuneInfoPopupScript && ImmuneInfoPopupScript::ImmuneInfo(nVnum));
}

void CommonHeroPopup::OnImmunePopupButton() {
    if (!immuneInfoPopupScript) return;
    immuneInfoPopupScript->object().show();
    // Takes the name from the label, so that both pop-ups show the same one.
    immuneInfoPopupScript->Initialize(nVnum, heroSlot->displayName ? heroSlot->displayName->text : "");
}

void CommonHeroPopup::SetExtraButton(ON_EXTRA_DELEGATE action) {
    extra_delegate_func = std::move(action);
    setShown(practiceButton, true);
}

void CommonHeroPopup::OnExtraButton() {
    if (auto action = extra_delegate_func) action(); // copied, since the action may close the pop-up
}

REGISTER(CommonHeroPopup, InfoPopup) {
    FIELDS(heroSlot, hp, atk, def, atk_speed, move_speed, critical, critical_dmg, resist, accuracy, receive_heal,
           skillSlots, noSkills, use, values, valuesPlace, smallValuesPlace, skill1LevelLabel, skill2LevelLabel,
           skillPopup, practiceButton, ImmuneButton, immuneInfoPopupScript);
    // Initialize has several overloads, so the one to register is picked by its parameter.
    OVERLOAD(Initialize, void, const HeroPopupInfo&);
    OPERATIONS(OnExtraButton, OnImmunePopupButton, OnSkillPopup);
}

} // namespace game
