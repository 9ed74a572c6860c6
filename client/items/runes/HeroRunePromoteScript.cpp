#include "client/items/runes/HeroRunePromoteScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/Runes.h"
#include "client/items/InventoryRuneSplitContainer.h"
#include "client/items/RuneSlot.h"
#include "client/items/runes/HeroRuneScript.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

using enum UISoundManager::UISOUNDKEY;

static Shared<RuneInformation> runeOn(const Ref<RuneSlot>& card) {
    return card && !card->isEmpty() ? ownRune(card->UID) : nullptr;
}
static void empty(const Ref<RuneSlot>& card) {
    if (card) card->Initialize(Shared<BaseInformation>());
}

void HeroRunePromoteScript::Initialize(const Shared<RuneInformation>& target) {
    for (auto& card : {MaterialRuneSlot, FixedPromoteResultRuneSlot, RandomPromoteResultRuneSlot}) {
        setShown(card, true); // the previous target may have hidden one of the result slots
        empty(card);
    }
    if (TargetRuneSlot) TargetRuneSlot->Initialize(Shared<BaseInformation>(target));
    std::vector<Shared<RuneInformation>> listed;
    for (auto& [id, rune] : *user().runeInfo) {
        const bool isFree = rune->equip_char_id == 0;
        const bool fits = target && rune->itemType == target->itemType && rune->grade == target->grade &&
                          rune->level == target->level && isFree && !rune->is_lock;
        if (target ? fits || id == target->id : isFree && rune->level == rune->MAX_LEVEL()) listed.push_back(rune);
    }
    if (MaterialCandidatesContainer)
        MaterialCandidatesContainer->Initialze(target ? target->id : 0, std::move(listed), {},
                                               tied([this, hasTarget = target != nullptr](RuneSlot& slot) {
                                                   if (hasTarget) OnMaterialRuneClick(slot);
                                                   else OnTargetRuneClick(slot);
                                               }));
    if (target) return ShowTarget(*target);
    for (auto& button : {FixedPromoteCost, RandomPromoteCost}) showNoPrice(button);
    for (auto& part : {FixedPromoteOnlyText, RandomPromoteOnlyText, FixedPromoteDisabled, RandomPromoteDisabled})
        setShown(part, false);
}

static bool isBest(const RuneInformation& rune) { return rune.grade == RUNE_GRADE::LEGEND; }
static RUNE_GRADE nextGrade(const RuneInformation& rune) {
    return isBest(rune) ? rune.grade : static_cast<RUNE_GRADE>(static_cast<int>(rune.grade) + 1);
}

void HeroRunePromoteScript::ShowTarget(const RuneInformation& target) {
    const RUNE_GRADE next = nextGrade(target);
    const bool fixed = target.IS_SPECIAL_RUNE() || target.grade >= RUNE_GRADE::HEROIC,
               random = !target.IS_SPECIAL_RUNE();
    auto show = [&](const Ref<RuneSlot>& card, bool isOpen) {
        setShown(card, isOpen);
        if (isOpen && card) card->Initialize(next, target.itemType, isBest(target) ? 3 : 1);
    };
    show(FixedPromoteResultRuneSlot, fixed);
    show(RandomPromoteResultRuneSlot, random);
    setShown(FixedPromoteOnlyText, fixed && !random);
    setShown(RandomPromoteOnlyText, random && !fixed);
    setShown(FixedPromoteDisabled, !fixed);
    setShown(RandomPromoteDisabled, !random);
    showPrice(FixedPromoteCost, {{REWARD_TYPE::SOUL_COIN, target.FIXED_PROMOTE_PRICE()}});
    showPrice(RandomPromoteCost, {{REWARD_TYPE::GOLD, target.RANDOM_PROMOTE_PRICE()}});
}

void HeroRunePromoteScript::OnTargetRuneClick(RuneSlot& slot) {
    const auto rune = slot.CurrentInfo(); // a copy, since Initialize can put another rune into this slot
    Initialize(rune);
}

void HeroRunePromoteScript::OnMaterialRuneClick(RuneSlot& slot) {
    const auto rune = slot.CurrentInfo();
    if (isPromoting || !MaterialRuneSlot || !TargetRuneSlot || rune->id == TargetRuneSlot->UID) return;
    const int64_t old = MaterialRuneSlot->UID;
    if (old) MaterialCandidatesContainer->SelectItem(old, false);
    if (old == rune->id) {
        empty(MaterialRuneSlot);
        return UISoundManager::PlaySound(UI_SlotOff);
    }
    MaterialRuneSlot->Initialize(Shared<BaseInformation>(rune));
    MaterialCandidatesContainer->SelectItem(rune->id, true);
    UISoundManager::PlaySound(UI_SlotOn);
    restartTweens(MaterialRuneSlot->object());
}

void HeroRunePromoteScript::OnFixedPromote() {
    if (!isPromoting) start(PromoteProcess(true));
}
void HeroRunePromoteScript::OnRandomPromote() {
    if (!isPromoting) start(PromoteProcess(false));
}

// Returns the question that the player has to confirm before a promotion. If `isFixed`, the rune keeps its main stat.
static std::string questionFor(const RuneInformation& rune, bool isFixed) {
    if (!isFixed)
        return localized(isBest(rune) ? "Text_Rune_RandomPromoteConfirm_Best" : "Text_Rune_RandomPromoteConfirm");
    const std::string trait = memberText<"Text_Rune_RUNESTAT_">(rune.main_stat), now = rune.MAIN_VALUE_STR();
    if (isBest(rune)) return localized("Text_Rune_FixedPromoteConfirm_Best", trait, now);
    const auto& tables = GameDataTable::Instance();
    const int first = tables.GetRuneStatInfo(rune.main_stat, false)->Lowest(nextGrade(rune));
    return localized("Text_Rune_FixedPromoteConfirm", trait, now,
                     tables.GetRuneValueString(rune.main_stat, first, false));
}

Task<> HeroRunePromoteScript::PromoteProcess(bool isFixed) {
    const During promoting(isPromoting);
    auto& player = user();
    const auto target = runeOn(TargetRuneSlot), material = runeOn(MaterialRuneSlot);
    std::string why;
    if (!target) why = "Text_Rune_NoSelectedRuneToPromote";
    else if (!material) why = "Text_Rune_NoSelectedMaterialRuneToPromote";
    else if (isFixed && player.userinfo->soulcoin < target->FIXED_PROMOTE_PRICE())
        why = "Text_CrystalShop_NotEnoughSoulCoin";
    else if (!isFixed && player.userinfo->gold < target->RANDOM_PROMOTE_PRICE()) why = "Text_NotEnoughGold";
    if (!why.empty()) {
        co_await MessageBox::Tell(why);
        co_return;
    }
    if (!co_await MessageBox::Confirm(BoxText{.text = questionFor(*target, isFixed), .bNoLocalization = true}))
        co_return;
    Shared<RuneInformation> rune;
    {
        BusySign busy;
        if (isFixed) rune = co_await player.items().FixedPromoteRune(target->id, material->id);
        else rune = co_await player.items().RandomPromoteRune(target->id, material->id);
    }
    if (!rune) co_return;
    if (ResultRuneSlot) ResultRuneSlot->Initialize(Shared<BaseInformation>(rune));
    setShown(ResultPopUp, true);
    UISoundManager::PlaySound(UI_Preferment);
    Initialize(rune->LEVEL() == rune->MAX_LEVEL() ? rune : nullptr);
}

void HeroRunePromoteScript::OnClose() {
    if (RuneScript) {
        RuneScript->RefreshEquippedSlots();
        RuneScript->RefreshInventory(false);
    }
    object().hide();
}
void HeroRunePromoteScript::OnCloseResultPopUp() {
    empty(ResultRuneSlot);
    setShown(ResultPopUp, false);
}

REGISTER(HeroRunePromoteScript, Component) {
    FIELDS(TargetRuneSlot, MaterialRuneSlot, FixedPromoteResultRuneSlot, RandomPromoteResultRuneSlot, FixedPromoteCost,
           RandomPromoteCost, FixedPromoteOnlyText, RandomPromoteOnlyText, FixedPromoteDisabled, RandomPromoteDisabled,
           MaterialCandidatesContainer, ResultRuneSlot, ResultPopUp, RuneScript);
    OPERATIONS(OnRemoveTargetRune, OnFixedPromote, OnRandomPromote, OnClose, OnCloseResultPopUp);
}

} // namespace game
