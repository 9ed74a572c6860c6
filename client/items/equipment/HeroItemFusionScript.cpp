#include "client/items/equipment/HeroItemFusionScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Items.h"
#include "client/items/ItemSlot.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "client/model/BragChat.h"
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

static Shared<NewItemInformation> itemOf(int64_t id) {
    return id ? UserDataManager::Instance->newItemInfo->valueOr(id, nullptr) : nullptr;
}
static void release(ItemSlot& card) {
    card.Initialize(Shared<BaseInformation>());
    card.object().hide();
}

Shared<NewItemInformation> HeroItemFusionScript::Target() const {
    return targetSlot ? itemOf(targetSlot->UID) : nullptr;
}
std::vector<int64_t> HeroItemFusionScript::MaterialIds() const {
    std::vector<int64_t> ids;
    for (auto& card : mtlSlots)
        if (card && card->object().isShown() && !card->isEmpty()) ids.push_back(card->UID);
    return ids;
}
int HeroItemFusionScript::CurrentMTL_EXP() const {
    int sum = 0;
    for (int64_t id : MaterialIds())
        if (const auto item = itemOf(id)) sum += item->FUSION_EXP();
    return sum;
}

// ---- The cards ----

void HeroItemFusionScript::Initialize(const Shared<NewItemInformation>& target) {
    with(targetSlot, [&](ItemSlot& card) { card.Initialize(Shared<BaseInformation>(target)); });
    ResetSlots();
}
void HeroItemFusionScript::ResetSlots() {
    for (auto& card : mtlSlots)
        if (card) release(*card);
    UpdateNextStat();
}

void HeroItemFusionScript::OnItem(const Shared<NewItemInformation>& info) {
    if (isFusing) return;
    for (auto& card : mtlSlots)
        if (card && card->object().isShown() && card->UID == info->id) return OnMaterialItem(card.get());
    const auto free = std::ranges::find_if(mtlSlots, [](auto& card) { return card && !card->object().isShown(); });
    if (maxLevelReached || free == mtlSlots.end()) return;
    (*free)->object().show();
    (*free)->Initialize(Shared<BaseInformation>(info));
    equipScript->itemInventory->SelectItem(info->id, true);
    UpdateNextStat();
    UISoundManager::PlaySound(UI_SlotOn);
    with(equipScript->materialInfo, [&](ItemSlot& card) {
        card.object().show();
        restartTweens(card.object());
        card.Initialize(Shared<BaseInformation>(info));
    });
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_ADD_MATERIAL");
}

void HeroItemFusionScript::OnMaterialItem(ItemSlot* slot) {
    if (isFusing) return;
    equipScript->itemInventory->SelectItem(slot->UID, false);
    release(*slot);
    UpdateNextStat();
    setShown(equipScript->materialInfo, false);
    UISoundManager::PlaySound(UI_SlotOff);
}

// ---- The preview ----

void HeroItemFusionScript::UpdateNextStat() {
    const auto target = Target();
    if (!target) return;
    const GameDataTable& tables = GameDataTable::Instance();
    const int most = target->MAX_LEVEL();
    int level = target->level, exp = target->exp + CurrentMTL_EXP(), gained = 0, needed = 1;
    while (level < most) {
        needed = std::max(tables.GetItemMaxExp(level, target->star_rate, target->grade), 1);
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
    targetSlot->SetLevel(std::min(level, most), false);
    const int cost = target->BUILD_PRICE() * CurrentMTL_COUNT();
    with(price,
         [&](PriceButton& button) { button.show("gold", cost, UserDataManager::Instance->userinfo->gold >= cost); });
    ShowResults(*target, std::min(level, most));
}

void HeroItemFusionScript::ShowResults(const NewItemInformation& target, int level) {
    using enum ITEM_ENHANCEMENT_TYPE;
    std::vector<ITEM_ENHANCEMENT_TYPE> gains;
    for (int next = target.level + 1; next <= level; next++) {
        const auto row = GameDataTable::Instance().GetItemBuildData(target.grade, next);
        for (const auto gain : {row->Main, row->Option1, row->Option2, row->Option3, row->Option4}) {
            if (gain == NONE || std::ranges::count(gains, gain)) continue;
            if (gain == MainMoreAdd) std::erase(gains, MainAdd);
            gains.push_back(gain);
        }
    }
    std::ranges::sort(gains);
    for (size_t i = 0; i < results.size(); i++) {
        setEnabled(results[i], i < gains.size());
        if (i < gains.size()) setText(results[i], localized("Text_Item_ITEMSTAT_LEVELUP_" + enumText(gains[i])));
    }
}

// ---- The enhancement ----

void HeroItemFusionScript::OnFusion() {
    if (equipScript) setShown(equipScript->materialInfo, false);
    if (!isFusing) start(StartFusionProcess());
}

Task<> HeroItemFusionScript::StartFusionProcess() {
    isFusing = true;
    Guard done([this] { isFusing = false; });
    UserDataManager& player = *UserDataManager::Instance;
    const auto target = Target();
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
        co_await player.FusionItem(target->id, materials);
    }
    if (itemOf(materials.front())) co_return; // refused: all stay on their cards
    const auto item = itemOf(target->id);
    with(targetSlot, [&](ItemSlot& card) { card.Initialize(Shared<BaseInformation>(item)); });
    ResetSlots();
    equipScript->RefreshItem(ITEM_TYPE::NONE, ITEM_SET::NONE, true);
    equipScript->RefreshEquipSlots();
    UISoundManager::PlaySound(UI_ItemBuildUp);
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_ENHANCED");
    if (item && item->LEVEL() >= item->MAX_LEVEL()) BragChat::SendItemMaxLevel(item);
}

REGISTER(HeroItemFusionScript, Component) {
    FIELDS(targetSlot, mtlSlots, guageBar, guageLabel, price, results, equipScript);
    OPERATIONS(OnMaterialItem, OnFusion, ResetSlots);
}

} // namespace game
