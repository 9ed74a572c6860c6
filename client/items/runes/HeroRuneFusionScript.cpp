#include "client/items/runes/HeroRuneFusionScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Runes.h"
#include "client/items/InventoryRuneSplitContainer.h"
#include "client/items/RuneSlot.h"
#include "client/items/runes/HeroRuneScript.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

using enum UISoundManager::UISOUNDKEY;

static Shared<RuneInformation> runeOf(int64_t id) {
    return id > 0 ? UserDataManager::Instance->runeInfo->valueOr(id, nullptr) : nullptr;
}
static void release(RuneSlot& card) {
    card.Initialize(Shared<BaseInformation>());
    card.object().hide();
}

int64_t HeroRuneFusionScript::TargetId() const { return object().isShown() && targetSlot ? targetSlot->UID : 0; }
std::vector<int64_t> HeroRuneFusionScript::MaterialIds() const {
    std::vector<int64_t> ids;
    for (auto& card : mtlSlots)
        if (card && card->object().isShown() && !card->isEmpty()) ids.push_back(card->UID);
    return ids;
}
int HeroRuneFusionScript::CurrentMTL_EXP() const {
    int sum = 0;
    for (int64_t id : MaterialIds())
        if (const auto rune = runeOf(id)) sum += rune->FUSION_EXP();
    return sum;
}

void HeroRuneFusionScript::Initialize(const Shared<RuneInformation>& target) {
    with(targetSlot, [&](RuneSlot& card) { card.Initialize(Shared<BaseInformation>(target)); });
    ResetSlots();
}
void HeroRuneFusionScript::ResetSlots() {
    for (auto& card : mtlSlots) {
        if (!card) continue;
        if (card->UID && runeScript && runeScript->Inventory()) runeScript->Inventory()->SelectItem(card->UID, false);
        release(*card);
    }
    UpdateNextStat();
}

void HeroRuneFusionScript::OnRune(RuneSlot* slot) {
    if (isFusing) return;
    const auto rune = slot->CurrentInfo();
    for (auto& card : mtlSlots)
        if (card && card->object().isShown() && card->UID == rune->id) {
            OnMaterialRune(card.get());
            OnCloseMaterialInfo();
            return UISoundManager::PlaySound(UI_SlotOff);
        }
    const auto free = std::ranges::find_if(mtlSlots, [](auto& card) { return card && !card->object().isShown(); });
    if (maxLevelReached || free == mtlSlots.end()) return;
    (*free)->object().show();
    (*free)->Initialize(Shared<BaseInformation>(rune));
    runeScript->Inventory()->SelectItem(rune->id, true);
    UpdateNextStat();
    UISoundManager::PlaySound(UI_SlotOn);
    with(runeScript->MaterialInfo, [&](RuneSlot& card) {
        card.object().show();
        restartTweens(card.object());
        card.Initialize(Shared<BaseInformation>(rune));
    });
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_ADD_MATERIAL");
}

void HeroRuneFusionScript::OnMaterialRune(RuneSlot* slot) {
    if (isFusing) return;
    runeScript->Inventory()->SelectItem(slot->UID, false);
    release(*slot);
    UpdateNextStat();
}
void HeroRuneFusionScript::OnCloseMaterialInfo() {
    if (runeScript) setShown(runeScript->MaterialInfo, false);
}

void HeroRuneFusionScript::UpdateNextStat() {
    const auto target = targetSlot ? runeOf(targetSlot->UID) : nullptr;
    if (!target) return;
    const int most = target->MAX_LEVEL();
    int level = target->level, exp = target->exp + CurrentMTL_EXP(), gained = 0, needed = 1;
    while (level < most) {
        needed = std::max(GameDataTable::Instance().GetRuneMaxExp(target->grade, level), 1);
        if (exp < needed) break;
        exp -= needed;
        level++;
        gained++;
    }
    maxLevelReached = level >= most;
    const float progress =
        maxLevelReached ? 1 : static_cast<float>(gained) + static_cast<float>(exp) / static_cast<float>(needed);
    setText(guageLabel, maxLevelReached ? "(MAX)" : format("({0}%)", static_cast<int>(progress * 100)));
    setFill(guageBar, std::clamp(progress, 0.0f, 1.0f));
    targetSlot->SetLevel(std::min(level, most));
    const int cost = target->BUILD_PRICE() * CurrentMTL_COUNT();
    with(price,
         [&](PriceButton& button) { button.show("gold", cost, UserDataManager::Instance->userinfo->gold >= cost); });
    ShowResults(*target, std::min(level, most));
}

void HeroRuneFusionScript::ShowResults(const RuneInformation& target, int level) {
    std::vector<RUNE_ENHANCEMENT_TYPE> gains;
    for (int next = target.level + 1; next <= level; next++) {
        const auto row = GameDataTable::Instance().GetRuneBuildData(target.grade, next);
        for (const auto gain : {row->Main, row->Option1, row->Option2, row->Option3, row->Option4})
            if (gain != RUNE_ENHANCEMENT_TYPE::NONE && !std::ranges::count(gains, gain)) gains.push_back(gain);
    }
    std::ranges::sort(gains);
    for (size_t i = 0; i < results.size(); i++) {
        setEnabled(results[i], i < gains.size());
        if (i < gains.size()) setText(results[i], localized("Text_Rune_RUNESTAT_LEVELUP_" + enumText(gains[i])));
    }
}

void HeroRuneFusionScript::OnFusion() {
    OnCloseMaterialInfo();
    if (!isFusing) start(StartFusionProcess());
}

Task<> HeroRuneFusionScript::StartFusionProcess() {
    isFusing = true;
    Guard done([this] { isFusing = false; });
    UserDataManager& player = *UserDataManager::Instance;
    const auto target = targetSlot ? runeOf(targetSlot->UID) : nullptr;
    const auto materials = MaterialIds();
    std::string why;
    if (!target) why = "Text_SelectBaseMaterialPlease";
    else if (target->LEVEL() >= target->MAX_LEVEL()) why = "Text_FusionItem_NoMoreFusion";
    else if (player.userinfo->gold < static_cast<int64_t>(materials.size()) * target->BUILD_PRICE())
        why = "Text_FusionNotEnoughMoney";
    else if (materials.empty()) why = "Text_NoMaterialItem";
    if (!why.empty()) {
        co_await MessageBox::Tell(why, "Text_OK");
        co_return;
    }
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_ENHANCE_CONFIRM_BUTTON");
    if (!co_await MessageBox::Confirm("Text_FusionMaterialDelete", "Text_OK", "Text_Cancel")) co_return;
    {
        BusySign busy;
        co_await player.EnhanceRune(target->id, materials);
    }
    if (runeOf(materials.front())) co_return; // refused: all stay on their cards
    with(targetSlot, [&](RuneSlot& card) { card.Initialize(Shared<BaseInformation>(runeOf(target->id))); });
    ResetSlots();
    UISoundManager::PlaySound(UI_ItemBuildUp);
    runeScript->RefreshEquippedSlots();
    runeScript->RefreshInventory(false);
}

REGISTER(HeroRuneFusionScript, Component) {
    FIELDS(targetSlot, mtlSlots, guageBar, guageLabel, price, results, runeScript);
    OPERATIONS(OnMaterialRune, OnCloseMaterialInfo, OnFusion);
}

} // namespace game
