#include "client/heroes/growth/HeroTranscendenceScript.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Growth.h"
#include "client/data/Heroes.h"
#include "client/heroes/AskBeforeUse.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/StatLines.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/heroes/growth/HeroMoment.h"
#include "client/heroes/growth/transcendenceEffectScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/BragChat.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static constexpr int steps = Constants::TRANSCENDENCE_MAX_LEVEL;

bool HeroTranscendenceScript::EMPTY_TARGET() const { return !heroOn(targetSlot); }
bool HeroTranscendenceScript::EMPTY_MATERIAL() const { return !heroOn(mtlSlot); }

// Returns the number of the hero's transcended form, or 0 if he has none.
static int transcendedForm(const CharacterInformation& hero) {
    if (hero.trans_level != 0) return hero.vnum;
    const auto form = GameDataTable::Instance().GetFindTransHero(hero.vnum);
    return form ? form->vnum : 0;
}

// ---- Who may take part ----

// Returns whether there is a further step for the hero, even if he doesn't meet its requirements yet.
static bool canTakeStep(const CharacterInformation& hero) {
    return hero.CAN_TRANSCENDENCE() && hero.trans_level < steps && transcendedForm(hero) != 0;
}

// Returns the requirements of the next step that the hero doesn't meet, as keys of texts.
static std::vector<const char*> missingFor(const CharacterInformation& hero) {
    std::vector<const char*> missing;
    if (hero.star_rate != Constants::MAX_STARS) missing.push_back("Text_Transcendence_NeedsStars");
    if (isTranscendedForm(hero.vnum)) { // the hero has taken the first step already
        if (hero.level != GameDataTable::Instance().GetStarMaxLevel(hero.star_rate, hero.trans_level))
            missing.push_back("Text_Transcendence_NeedsLevel");
        return missing;
    }
    if (hero.proto()->Awaken != 2) missing.push_back("Text_Transcendence_NeedsAwakenings");
    if (hero.skill_level_0 != hero.skill_max_level_0 || hero.skill_level_1 != hero.skill_max_level_1 ||
        hero.skill_level_2 != hero.skill_max_level_2)
        missing.push_back("Text_Transcendence_NeedsSkills");
    return missing;
}

static std::string needsOf(const CharacterInformation& hero) {
    const auto missing = missingFor(hero);
    std::string text = missing.empty() ? "" : localized("Text_Transcendence_Needs");
    for (const char* need : missing) text += "\n" + localized(need);
    return text;
}

bool HeroTranscendenceScript::GetMatchTarget(const Shared<CharacterInformation>& hero) const {
    return hero && canTakeStep(*hero) && missingFor(*hero).empty();
}

static bool isTwin(const CharacterInformation& target, const CharacterInformation& material) {
    const auto kind = material.proto(), wanted = target.proto();
    return kind->Kind == wanted->Kind && kind->Prop == wanted->Prop && kind->Awaken == 2 &&
           material.star_rate == Constants::MAX_STARS && material.level == material.MAX_LEVEL();
}
static bool isFittingDumpling(const CharacterInformation& target, const CharacterInformation& material) {
    return material.proto()->Job == JOB_TYPE::Trans && material.proto()->StartStarRate == target.proto()->StartStarRate;
}

bool HeroTranscendenceScript::GetMatchMaterial(const Shared<CharacterInformation>& material) const {
    const auto target = heroOn(targetSlot);
    return target && material && (isTwin(*target, *material) || isFittingDumpling(*target, *material));
}

std::vector<Shared<CharacterInformation>> HeroTranscendenceScript::GetTranscendenceMtl(int64_t heroUID) const {
    const auto& heroes = *user().charInfo;
    const auto target = heroes.valueOr(heroUID, nullptr);
    std::vector<Shared<CharacterInformation>> materials;
    if (!target || !target->CAN_TRANSCENDENCE()) return materials;
    for (auto& [id, hero] : heroes)
        if (hero->trans_level <= 1 &&
            (isTwin(*target, *hero) || (!target->IS_NAMED() && isFittingDumpling(*target, *hero))))
            materials.push_back(hero);
    return materials;
}

std::vector<int64_t> HeroTranscendenceScript::GetCantTransHeroes() const {
    std::vector<int64_t> ids;
    for (auto& [id, hero] : *user().charInfo)
        if (!hero->CAN_TRANSCENDENCE()) ids.push_back(id);
    return ids;
}

// ---- The cards ----

void HeroTranscendenceScript::ShowStep(bool on) {
    for (auto& part : {statContainer, transToggleContainer, useContainer}) setShown(part, on);
    for (auto& label : {transInfoLabel, transLevelLabel}) setShown(label, on);
    for (auto& label : {topInfoLabel, bottomInfoLabel}) setShown(label, !on);
}
void HeroTranscendenceScript::ShowPrice(int cost) { showPrice(price, {{REWARD_TYPE::GOLD, cost}}); }

// Hides the card if it is empty, so that the frame below it can be seen.
static void ShowCard(const Ref<HeroSlot>& card, const Shared<CharacterInformation>& hero) {
    setShown(card, hero != nullptr);
    if (card) card->Initialize(Shared<BaseInformation>(hero));
}

void HeroTranscendenceScript::SetTargetHero(const Shared<CharacterInformation>& target) {
    SetMtlHero(nullptr);
    ShowCard(targetSlot, target);
    const bool isPossible = target && canTakeStep(*target);
    ShowStep(isPossible);
    const std::string lacks = isPossible ? needsOf(*target) : "";
    setShown(lackContainer, !lacks.empty());
    setText(lackLabel, lacks);
    if (!isPossible) {
        with(topInfoLabel, [&](Label& label) {
            label.size = target ? 30 : 22;
            label.text = localized(target ? "Text_Inv_Transcendence_Impossible_Top"
                                          : "Text_Inv_Transcendence_TranscendenceCondition");
        });
        setText(bottomInfoLabel, localized(target ? "Text_Inv_Transcendence_Impossible_Bottom"
                                                  : "Text_Inv_Transcendence_PleaseSelectTarget"));
        setShown(transDisableButton, target != nullptr);
        return ShowPrice(0);
    }
    const auto next = static_cast<size_t>(target->trans_level);
    for (size_t i = 0; i < transLevelToggle.size(); i++)
        with(transLevelToggle[i], [&](Toggle& toggle) { toggle.setQuietly(i == next); });
    SetTransInformation(target->trans_level);
    const auto rows = GameDataTable::Instance().GetHeroTranscendence(transcendedForm(*target)).size();
    for (size_t i = 0; i < transLevelLocks.size(); i++) {
        const bool isOpen = i < steps && i <= rows;
        setShown(transLevelLocks[i], !isOpen);
        Toggle* toggle = transLevelLocks[i] ? transLevelLocks[i]->above<Toggle>() : nullptr;
        if (toggle) toggle->setEnabled(isOpen);
    }
}

void HeroTranscendenceScript::SetMtlHero(const Shared<CharacterInformation>& mtlInfo) { ShowCard(mtlSlot, mtlInfo); }

void HeroTranscendenceScript::OnMtlCancel() {
    if (EMPTY_MATERIAL() || isWorking) return;
    if (invScript) invScript->heroInventory->SetSelectHeroStatus(mtlSlot->UID, false);
    SetMtlHero(nullptr);
}

void HeroTranscendenceScript::OnTargetCancel() {
    if (EMPTY_TARGET() || isWorking) return;
    SetTargetHero(nullptr);
    if (invScript) {
        invScript->ChooseNobody();
        invScript->RefreshHeroInventory(invScript->GetFusionMaterial(), false, false, false);
        invScript->SetCantHeroTransDisable(true, GetCantTransHeroes());
    }
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_SlotOff);
}

// ---- A step ----

void HeroTranscendenceScript::SetTransInformation(int transLevel) {
    const auto target = heroOn(targetSlot);
    const int form = target ? transcendedForm(*target) : 0;
    if (!form) return;
    UpdateNextStat(transLevel);
    setShown(transDisableButton, transLevel != target->trans_level);
    setText(transInfoLabel, localized(format("Text_Transcendence_H{0}_{1}", form, transLevel + 1)));
    setText(transLevelLabel, format(localized("Text_Inv_Transcendence_TransLevel"), transLevel + 1,
                                    GameDataTable::Instance().GetStarMaxLevel(Constants::MAX_STARS, transLevel + 1)));
    ShowPrice(Constants::GetNextTranscendencePrice(transLevel));
}

void HeroTranscendenceScript::OnTransLevelButton(Toggle* toggle) {
    if (toggle->isOn()) SetTransInformation(toInt(split(toggle->object().name(), '_').front()) - 1);
}

// Compares the hero's stats at transLevel and at transLevel + 1, each at the highest level.
void HeroTranscendenceScript::UpdateNextStat(int transLevel) {
    const auto target = heroOn(targetSlot);
    const int form = target ? transcendedForm(*target) : 0;
    if (!form) return;
    auto at = [&](int step) {
        CharacterInformation hero;
        hero.vnum = form;
        hero.owner = target->owner;
        hero.star_rate = Constants::MAX_STARS;
        hero.trans_level = step;
        hero.level = hero.MAX_LEVEL();
        for (size_t i = 0; i < 6; i++) *hero.itemSlots()[i] = *target->itemSlots()[i];
        for (size_t i = 0; i < 2; i++) *hero.runeSlots()[i] = *target->runeSlots()[i];
        return hero;
    };
    CharacterInformation now = at(transLevel), next = at(transLevel + 1);
    setText(formLabel, localized("Text_Transcendence_Form", localized(now.proto()->NAME())));
    setText(currentLevel, format("Lv.{0}", now.level));
    setText(nextLevel, format("Lv.{0}", next.level));
    if (stats) stats->Compare(*now.STAT(), *next.STAT());
}

// ---- The transcendence ----

void HeroTranscendenceScript::OnTranscedence() {
    if (!isWorking) start(ProcessTranscendence());
}

Task<> HeroTranscendenceScript::ProcessTranscendence() {
    const During working(isWorking);
    auto& player = user();
    const auto target = heroOn(targetSlot), material = heroOn(mtlSlot);
    const std::string lacks = target && canTakeStep(*target) ? needsOf(*target) : "";
    if (!lacks.empty()) {
        co_await MessageBox::Tell(lacks);
        co_return;
    }
    std::string why;
    if (!target) why = "Text_Inv_Transcendence_PleaseSelectTarget";
    else if (!material) why = "Text_Inv_Transcendence_PleaseSelectMaterial";
    else if (player.userinfo->gold < Constants::GetNextTranscendencePrice(target->trans_level))
        why = "Text_Inv_Transcendence_NotEnoughGold";
    else if (target->trans_level >= steps) why = "Text_Inv_Transcendence_Limit";
    else why = HeroUse::Transcendence.WhyNot(material->id);
    if (!why.empty()) {
        co_await MessageBox::Tell(why);
        co_return;
    }
    const std::string question =
        format(localized("Text_Inv_Transcendence_ReallyTranscendence"), localized(target->proto()->NAME()),
               target->MAX_LEVEL(),
               GameDataTable::Instance().GetStarMaxLevel(Constants::MAX_STARS, target->trans_level + 1));
    if (!co_await askAbout(*material, questionBeforeFarewell({&material->id, 1}, question))) co_return;

    const int64_t oldId = target->id;
    Shared<CharacterInformation> hero;
    {
        BusySign busy;
        auto [accepted, answered] = co_await player.heroes().TranscendenceHero(oldId, material->id);
        if (accepted) hero = answered;
    }
    if (!hero) co_return;
    const bool canGoOn = hero->CAN_TRANSCENDENCE() && hero->trans_level < steps;
    SetTargetHero(canGoOn ? hero : nullptr);
    if (invScript) {
        invScript->HeroChanged(canGoOn ? hero->id : 0, oldId);
        if (!canGoOn) invScript->SetCantHeroTransDisable(true, GetCantTransHeroes());
    }
    co_await ShowTranscendence(target, hero);
    BragChat::SendHeroTranscendence(hero);
}

Task<> HeroTranscendenceScript::ShowTranscendence(Shared<CharacterInformation> before,
                                                  Shared<CharacterInformation> hero) {
    if (!UtilFunctions::GetWorldMapScript()) { // after a battle, a message replaces the animation
        const std::string gain = localized(format("Text_Transcendence_H{0}_{1}", hero->vnum, hero->trans_level));
        const std::string name = localized(hero->proto()->NAME());
        co_await MessageBox::Show({.text = localized("Text_Transcendence_Done", name, hero->MAX_LEVEL()) + "\n" + gain,
                                   .bNoLocalization = true,
                                   .iconPath = hero->FACE(),
                                   .iconName = name,
                                   .bHero = true,
                                   .onlyOk = true});
        co_return;
    }
    if (!TranscendanceEffectPrefab) co_return;
    const Ref<Object> effect = clone(*TranscendanceEffectPrefab);
    effect->show();
    if (auto* moment = effect->component<HeroMoment>()) moment->ShowGains(*before, *hero);
    if (auto* script = effect->component<transcendenceEffectScript>()) script->Initialize(hero);
    co_await until([effect] { return !effect || !effect->isActive(); });
}

REGISTER(HeroTranscendenceScript, Component) {
    FIELDS(targetSlot, mtlSlot, topInfoLabel, bottomInfoLabel, transInfoLabel, transLevelLabel, formLabel, lackLabel,
           lackContainer, useContainer, price, transDisableButton, transToggleContainer, statContainer,
           transLevelToggle, transLevelLocks, currentLevel, nextLevel, stats, invScript, TranscendanceEffectPrefab);
    OPERATIONS(OnMtlCancel, OnTargetCancel, OnTransLevelButton, OnTranscedence);
}

} // namespace game
