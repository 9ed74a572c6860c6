#include "client/heroes/growth/HeroFusionScript.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/heroes/AskBeforeUse.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/ShownSkill.h"
#include "client/heroes/SkillSlot.h"
#include "client/heroes/StatLines.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/heroes/growth/SkillLevelUpScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/Belongings.h"
#include "client/model/HeroGrowth.h"
#include "client/model/HeroUse.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/presentation/TransformMove.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

using enum UISoundManager::UISOUNDKEY;

static bool isPlaced(const Ref<HeroSlot>& card) { return card && card->object().isShown() && !card->isEmpty(); }
static void release(HeroSlot& card) {
    card.SetEmpty();
    card.object().hide();
}
static int skillSum(const CharacterInformation& hero) {
    return std::min(hero.skill_level_0, hero.skill_max_level_0) + std::min(hero.skill_level_1, hero.skill_max_level_1) +
           std::min(hero.skill_level_2, hero.skill_max_level_2);
}
static int skillCap(const CharacterInformation& hero) {
    return hero.skill_max_level_0 + hero.skill_max_level_1 + hero.skill_max_level_2;
}
// Whether this unit gives so much experience that a part would be wasted on a target with fewer stars.
static bool isRichDumpling(const CharacterInformation& hero) {
    const auto kind = hero.proto();
    return kind->Job == JOB_TYPE::Max ? hero.star_rate >= kind->StartStarRate
                                      : kind->Job == JOB_TYPE::Exp && hero.vnum == Constants::SUPER_CHICK_VNUM;
}

Shared<CharacterInformation> HeroFusionScript::Target() const { return heroOn(targetSlot); }
std::vector<Shared<CharacterInformation>> HeroFusionScript::Materials() const {
    std::vector<Shared<CharacterInformation>> heroes;
    for (auto& card : mtlSlots)
        if (isPlaced(card)) heroes.push_back(card->GetCharacterInformation());
    return heroes;
}

// ---- What the materials give ----

int HeroFusionScript::CurrentMTL_COUNT() const { return static_cast<int>(Materials().size()); }

int HeroFusionScript::CurrentMTL_EXP() const {
    const auto target = Target();
    int sum = 0;
    for (auto& hero : target ? Materials() : std::vector<Shared<CharacterInformation>>())
        sum += fusionExp(*target, *hero);
    return sum;
}

HeroFusionScript::Climb HeroFusionScript::climb(const CharacterInformation& hero, int exp) {
    const GameDataTable& tables = GameDataTable::Instance();
    const int highest = hero.MAX_LEVEL();
    Climb next{hero.level, 0, hero.exp + exp, tables.GetMaxExp(hero.star_rate, hero.level)};
    while (next.needed > 0 && next.exp >= next.needed) {
        if (next.level == highest) {
            next.isCapped = true;
            next.exp = 0;
            break;
        }
        next.exp -= next.needed;
        next.level++;
        next.gained++;
        next.needed = tables.GetMaxExp(hero.star_rate, next.level);
    }
    return next;
}

bool HeroFusionScript::GivesSkillLevel(const CharacterInformation& material) const {
    const auto target = Target();
    return target && teachesSkill(*target, material);
}

bool HeroFusionScript::CanAddMaterial(const Shared<CharacterInformation>& candidate, std::string& reasonMessage) const {
    reasonMessage.clear();
    const auto target = Target();
    if (!target || isFusing) return false;
    const bool hasRoom = target->level < target->MAX_LEVEL() && !climb(*target, CurrentMTL_EXP()).isCapped;
    int levels = skillSum(*target);
    for (auto& material : Materials()) levels += GivesSkillLevel(*material);
    const bool hasSkillRoom = levels < skillCap(*target);
    const bool teaches =
        hasSkillRoom ? hasRoom || GivesSkillLevel(*candidate) : hasRoom && candidate->proto()->Job != JOB_TYPE::Skill;
    const bool hasPlace = std::ranges::any_of(mtlSlots, [](auto& card) { return card && !card->object().isShown(); });
    if (!teaches) reasonMessage = "Text_Fusion_NothingToLearn";
    else if (!hasPlace) reasonMessage = "Text_Material_NoPlace";
    return reasonMessage.empty();
}

bool HeroFusionScript::IsTargetMaxSkillLevel() const {
    if (!targetSlot) log::info("[HeroFusionScript] Target null");
    const auto target = Target();
    return target && target->skill_level_0 == target->skill_max_level_0 &&
           target->skill_level_1 == target->skill_max_level_1 && target->skill_level_2 == target->skill_max_level_2;
}

// Returns the key of a text that says why the hero can't be promoted, or an empty text if he can.
static std::string whyNoStar(const CharacterInformation& hero) {
    if (hero.star_rate == Constants::MAX_STARS) return "Text_Inv_AlreadyMaxStarRate";
    if (!hero.proto()->SkillEnable) return "Text_Inv_CannotPromoteSkillExpMon";
    return hero.LEVEL() == hero.MAX_LEVEL() ? "" : "Text_Inv_CannotPromote2";
}

// ---- The preview ----

void HeroFusionScript::UpdateNextStat() {
    const auto target = Target();
    setShown(statContainer, target != nullptr);
    setShown(noTarget, !target);
    setShown(teachers, target != nullptr);
    setShown(promoteToggle, target != nullptr);
    if (target) setText(teachers, localized("Text_Fusion_Teachers", localized(target->proto()->NAME())));
    if (!target) {
        setShown(targetSkillUpEffect1, false);
        setShown(targetSkillUpEffect2, false);
        setFill(guageBar, 0);
        setText(guageLabel, "");
        showNoPrice(price);
        return;
    }
    const Climb next = climb(*target, CurrentMTL_EXP());
    setText(prevLevel, format("Lv.{0}", target->level));
    // A fusion can bring extra experience, so a level below the highest is shown as "Lv.5 or more".
    const bool isHighest = next.level == target->MAX_LEVEL();
    setText(nextLevel, isHighest ? format("Lv.{0}", next.level) : localized("Text_Fusion_AtLeast", next.level));
    setShown(nextLevel, next.level > target->level);
    ShowGauge(*target, next);
    CharacterInformation grown = *target;
    grown.level = next.level;
    if (stats) stats->Compare(*target->STAT(), *grown.STAT());

    if (const int count = CurrentMTL_COUNT(); count > 0)
        showPrice(price, {{REWARD_TYPE::GOLD, count * target->FUSION_COST()}});
    else showNoPrice(price);
    with(promoteToggle, [&](Toggle& toggle) { toggle.setQuietly(whyNoStar(*target).empty()); });
    ShowSkillGains(*target);
}

void HeroFusionScript::ShowGauge(const CharacterInformation& target, const Climb& next) {
    const bool isFull = next.level == target.MAX_LEVEL();
    const float progress =
        static_cast<float>(next.gained) + static_cast<float>(next.exp) / static_cast<float>(std::max(next.needed, 1));
    setFill(guageBar, isFull ? 1 : std::min(progress, 1.0f));
    setText(guageLabel, isFull ? "(MAX)" : format("({0}%)", static_cast<int>(progress * 100)));
}

void HeroFusionScript::ShowSkillGains(const CharacterInformation& target) {
    const int now = skillSum(target), cap = skillCap(target);
    int next = now;
    for (auto& card : mtlSlots) {
        if (!isPlaced(card)) continue;
        const auto material = card->GetCharacterInformation();
        const bool gives = GivesSkillLevel(*material);
        setShown(Ref<Object>(UtilFunctions::FindChild(&card->object(), "Marker_SkillUp")), gives && next < cap);
        setShown(Ref<Object>(UtilFunctions::FindChild(&card->object(), "Marker_Exp")),
                 target.level < target.MAX_LEVEL() && material->proto()->Job == JOB_TYPE::Exp);
        next += gives;
    }
    const bool rises = now < std::min(cap, next);
    setShown(targetSkillUpEffect1, rises && target.skill_level_0 < target.skill_max_level_0);
    setShown(targetSkillUpEffect2, rises && target.skill_level_1 < target.skill_max_level_1);
}

void HeroFusionScript::TargetSlotInitialize(const Shared<CharacterInformation>& target) {
    with(targetSlot, [&](HeroSlot& card) { card.Initialize(Shared<BaseInformation>(target)); });
    for (int i = 0; i < static_cast<int>(targetSkillSlots.size()); i++) {
        SkillSlot* slot = targetSkillSlots[static_cast<size_t>(i)].get();
        if (!slot) continue;
        const ShownSkill skill = target ? activeSkill(*target, i) : ShownSkill();
        slot->object().parent()->show(skill.DESC != nullptr);
        if (skill.DESC) slot->Initialize(skill);
    }
}

void HeroFusionScript::Initialize(const Shared<CharacterInformation>& target) {
    setShown(skillLevelupScript, false);
    setShown(targetSlot, true);
    TargetSlotInitialize(target);
    ResetSlots();
    Tutorial::SendTutorialMessage("EVENT_HERO_INV_ENHANCE_OPEN");
    for (auto& each : LockObjects) setShown(each, false);
}

// ---- The cards ----

void HeroFusionScript::ResetSlots() {
    for (auto& card : mtlSlots)
        if (card) release(*card);
    UpdateNextStat();
}

void HeroFusionScript::OnHero(const Shared<CharacterInformation>& info) {
    for (auto& card : mtlSlots)
        if (isPlaced(card) && card->UID == info->id) {
            release(*card);
            return UpdateNextStat();
        }
    const auto free = std::ranges::find_if(mtlSlots, [](auto& card) { return card && !card->object().isShown(); });
    if (free == mtlSlots.end()) return;
    (*free)->object().show();
    (*free)->Initialize(Shared<BaseInformation>(info));
    UpdateNextStat();
    Tutorial::SendTutorialMessage("EVENT_HERO_INV_ENHANCE_ADD_MATERIAL");
}

void HeroFusionScript::OnMaterialHero(HeroSlot* slot) {
    if (isFusing) return;
    if (invScript) invScript->heroInventory->SetSelectHeroStatus(slot->UID, false, true);
    release(*slot);
    UpdateNextStat();
    UISoundManager::PlaySound(UI_SlotOff);
}

void HeroFusionScript::OnFusionCancel() {
    const auto target = Target();
    if (!target || isFusing) return;
    if (invScript) {
        HeroInventoryDoc& list = *invScript->heroInventory;
        list.SetSelectHeroStatus(target->id, false);
        for (auto& material : Materials()) list.SetSelectHeroStatus(material->id, false, true);
    }
    TargetSlotInitialize(nullptr);
    setShown(targetSlot, false);
    ResetSlots();
    with(promoteToggle, [](Toggle& toggle) { toggle.setQuietly(false); });
    if (invScript) {
        invScript->ChooseNobody();
        invScript->RefreshHeroInventory(invScript->GetFusionMaterial(), false, true, false);
    }
    UISoundManager::PlaySound(UI_SlotOff);
}

void HeroFusionScript::OnPromote() {
    const auto target = Target();
    with(promoteToggle, [](Toggle& toggle) { toggle.setQuietly(false); });
    if (!target) return;
    if (const std::string why = whyNoStar(*target); !why.empty()) MessageBox::Tell(why);
    else if (invScript) invScript->SetPromoteMode(true, 0.1f);
}

// ---- The fusion ----

void HeroFusionScript::OnFusion() {
    if (!isFusing) start(StartFusionProcess());
}

static Task<bool> ask(std::string text, bool isKey = true) {
    return MessageBox::Confirm(
        BoxText{.text = std::move(text), .confirm = "Text_OK", .refuse = "Text_Cancel", .bNoLocalization = !isKey});
}

static Task<bool> refuse(std::string why) {
    co_await MessageBox::Tell(why);
    co_return false;
}

// Returns the question before a fusion, with a warning if the consumed hero could be used for a promotion instead.
static std::string questionBeforeFusion(const CharacterInformation& target,
                                        const std::vector<Shared<CharacterInformation>>& materials,
                                        const std::vector<int64_t>& ids) {
    // Units for training exist only to be consumed, so the question ignores them.
    const auto isMissed = [&](auto& hero) { return !isMealFor(target, *hero); };
    const CharacterInformation& first = **std::ranges::find_if(materials, isMissed);
    const bool isAlone = std::ranges::count_if(materials, isMissed) == 1;
    return isAlone && bringsStar(first) && isExpendable(first) && !WearsItems(first.id)
               ? localized("Text_Fusion_BringsStar", nameOfLeaving(first))
               : questionBeforeTraining(target, ids);
}

// Checks everything that could prevent the fusion, and asks all questions, before anything changes.
Task<bool> HeroFusionScript::MayFuse(Shared<CharacterInformation> target,
                                     std::vector<Shared<CharacterInformation>> materials) {
    auto& player = user();
    const bool isTutorial = Tutorial::IsPlayingTutorial();
    if (!target) co_return co_await refuse("Text_SelectBaseMaterialPlease");
    if (!isTutorial && player.charInfo->size() <= 4 && !co_await ask("Text_Inventory_HeroFusion_Warning"))
        co_return false;
    if (materials.empty()) co_return co_await refuse("Text_NoMaterialHero");
    if (!isTutorial && target->LEVEL() >= target->MAX_LEVEL() &&
        !co_await ask(format(localized("Text_FusionOnlySkillLevelUp2"), target->star_rate, target->star_rate), false))
        co_return false;
    const bool wastesSkill = std::ranges::any_of(materials, [&](auto& hero) {
        return hero->proto()->Job == JOB_TYPE::Skill || hero->vnum / 10 == target->vnum / 10;
    });
    if (target->MAX_ALL_SKILLLEVEL() && wastesSkill && !co_await ask("Text_FusionMaxAllSkillLevel")) co_return false;
    const bool wastesDumpling = std::ranges::any_of(materials, [&](auto& hero) {
        return isRichDumpling(*hero) && hero->star_rate > target->star_rate;
    });
    if (wastesDumpling && !co_await ask("Text_FusionSuperChic_Warning")) co_return false;
    if (player.userinfo->gold < static_cast<int64_t>(materials.size()) * target->FUSION_COST())
        co_return co_await refuse("Text_FusionNotEnoughMoney");
    Tutorial::SendTutorialMessage("EVENT_HERO_INV_ENHANCE_NOTICE");
    std::vector<int64_t> ids;
    for (auto& hero : materials) ids.push_back(hero->id);
    const bool isFood = std::ranges::all_of(materials, [&](auto& hero) { return isMealFor(*target, *hero); });
    if (!isFood && !co_await askAbout(ids, questionBeforeFusion(*target, materials, ids))) co_return false;
    if (std::ranges::any_of(materials, [](auto& hero) { return IsLeader(hero->id); }))
        co_return co_await refuse(HeroUse::Fusion.leader);
    co_return true;
}

Task<> HeroFusionScript::StartFusionProcess() {
    const During fusing(isFusing);
    const auto target = Target();
    const auto materials = Materials();
    if (!co_await MayFuse(target, materials)) co_return;
    const int64_t id = target->id;
    const int level = target->LEVEL(), price = CurrentMTL_COUNT() * target->FUSION_COST();
    if (skillLevelupScript) skillLevelupScript->CaptureSkills(id);

    auto& player = user();
    std::vector<int64_t> ids;
    for (auto& material : materials) ids.push_back(material->id);
    {
        BusySign busy;
        co_await player.parties().GetPartyInfo();
    }
    for (int64_t material : ids)
        if (const std::string why = HeroUse::Fusion.WhyNot(material); !why.empty()) {
            co_await MessageBox::Tell(why);
            co_return;
        }
    if (player.userinfo->gold < price) co_return;
    const FailureNotice failure;
    bool isHuge = false;
    {
        BusySign busy;
        isHuge = co_await player.heroes().FusionHero(id, ids);
    }
    if (player.charInfo->contains(ids.front())) { // the material was not consumed, so the server has refused
        UpdateNextStat();
        co_return co_await failure.Tell("Error_Refused");
    }
    std::vector<Ref<HeroSlot>> cards;
    std::ranges::copy_if(mtlSlots, std::back_inserter(cards), isPlaced);
    co_await FlyToTarget(cards);

    const auto grown = ownHero(id);
    if (!grown) co_return;
    TargetSlotInitialize(grown);
    ResetSlots();
    if (invScript) invScript->HeroChanged(id, id);
    if (isHuge) co_await ShowHugeSuccess();
    if (level < grown->MAX_LEVEL() && grown->LEVEL() == grown->MAX_LEVEL() && grown->trans_level == 0)
        co_await TellMaxLevel(grown);
    if (skillLevelupScript) {
        skillLevelupScript->ProcessSkillLevelUp();
        co_await until([this] { return !skillLevelupScript || !skillLevelupScript->object().isActive(); });
    }
    if (levelUpEffect && level < grown->LEVEL()) {
        levelUpEffect->hide(); // so that it starts anew
        levelUpEffect->show();
    }
    Tutorial::SendTutorialMessage("EVENT_HERO_INV_ENHACE_COMPLETE");
}

Task<> HeroFusionScript::FlyToTarget(std::vector<Ref<HeroSlot>> cards) {
    for (auto& card : cards) {
        if (!card) continue;
        TransformMove::Fly(mtlEffectPrefab, card->object(), targetSlot ? &targetSlot->object() : nullptr);
        co_await seconds(0.2f);
        with(card, release);
    }
}

Task<> HeroFusionScript::ShowHugeSuccess() {
    if (!criticalExp) co_return;
    log::info("[StartFusionProcess]Critical exp up!!!");
    criticalExp->show();
    restartTweens(*criticalExp);
    co_await seconds(2);
    setShown(criticalExp, false);
}

Task<> HeroFusionScript::TellMaxLevel(Shared<CharacterInformation> hero) {
    auto& player = user();
    co_await MessageBox::Tell(highestLevelNotice({hero}));
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) co_return;
    co_await player.social().UpdateMailInfo();
    lobby->UpdateNotifies();
}

REGISTER(HeroFusionScript, Component) {
    FIELDS(targetSlot, mtlSlots, targetSkillSlots, targetSkillUpEffect1, targetSkillUpEffect2, mtlEffectPrefab,
           statContainer, stats, guageBar, guageLabel, prevLevel, nextLevel, price, promoteToggle, skillLevelupScript,
           criticalExp, levelUpEffect, invScript, noTarget, teachers, LockObjects);
    OPERATIONS(OnMaterialHero, OnFusionCancel, OnFusion, OnPromote);
}

} // namespace game
