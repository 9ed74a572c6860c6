#include "client/items/EnhancementScript.h"

#include <algorithm>

#include "client/data/NameList.h"
#include "client/items/EquipmentSlot.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/records/BaseInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/ValueRow.h"

namespace game {

using enum UISoundManager::UISOUNDKEY;

LevelPreview previewOf(const BaseInformation& thing, int gainedExp, const std::function<int(int level)>& neededExp) {
    const int maxLevel = thing.MAX_LEVEL();
    LevelPreview next{thing.level};
    int exp = thing.exp + gainedExp;
    for (; next.level < maxLevel; next.level++) {
        const int needed = std::max(neededExp(next.level), 1);
        next.progress =
            static_cast<float>(next.level - thing.level) + static_cast<float>(exp) / static_cast<float>(needed);
        if (exp < needed) return next;
        exp -= needed;
    }
    return {maxLevel, static_cast<float>(maxLevel - thing.level), true};
}

// ---- Target and materials ----

Shared<BaseInformation> EnhancementScript::Target() const { return targetSlot ? Find(targetSlot->UID) : nullptr; }
int64_t EnhancementScript::TargetId() const { return object().isShown() && targetSlot ? targetSlot->UID : 0; }

std::vector<int64_t> EnhancementScript::MaterialIds() const {
    std::vector<int64_t> ids;
    for (auto& card : mtlSlots)
        if (card && card->object().isShown() && !card->isEmpty()) ids.push_back(card->UID);
    return ids;
}
int EnhancementScript::CurrentMTL_EXP() const {
    int sum = 0;
    for (int64_t id : MaterialIds())
        if (const auto thing = Find(id)) sum += thing->FUSION_EXP();
    return sum;
}

void EnhancementScript::Initialize(const Shared<BaseInformation>& target) {
    with(targetSlot, [&](EquipmentSlot& card) { card.Initialize(target); });
    ResetSlots();
}

void EnhancementScript::Release(EquipmentSlot& card) {
    if (card.UID) Mark(card.UID, false);
    card.Initialize(nullptr);
    card.object().hide();
}
void EnhancementScript::ResetSlots() {
    for (auto& card : mtlSlots)
        if (card) Release(*card);
    UpdateNextStat();
}

void EnhancementScript::OnListed(const Shared<BaseInformation>& thing) {
    if (isFusing || !thing) return;
    for (auto& card : mtlSlots)
        if (card && card->object().isShown() && card->UID == thing->id) return OnMaterial(card.get());
    const auto free = std::ranges::find_if(mtlSlots, [](auto& card) { return card && !card->object().isShown(); });
    if (maxLevelReached || free == mtlSlots.end()) return;
    (*free)->object().show();
    (*free)->Initialize(thing);
    Mark(thing->id, true);
    UpdateNextStat();
    UISoundManager::PlaySound(UI_SlotOn);
    ShowMaterial(thing);
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_ADD_MATERIAL");
}

void EnhancementScript::OnMaterial(EquipmentSlot* slot) {
    if (isFusing) return;
    Release(*slot);
    UpdateNextStat();
    ShowMaterial(nullptr);
    UISoundManager::PlaySound(UI_SlotOff);
}

// ---- The preview ----

void EnhancementScript::UpdateNextStat() {
    const auto target = Target();
    if (!target) return;
    const auto next = previewOf(*target, CurrentMTL_EXP(), [&](int level) { return NeededExp(*target, level); });
    maxLevelReached = next.isFull;
    setText(guageLabel, next.isFull ? "(MAX)" : format("({0}%)", static_cast<int>(next.progress * 100)));
    setFill(guageBar, next.isFull ? 1 : std::min(next.progress, 1.0f));
    targetSlot->SetLevel(next.level, false);
    with(levels, [&](ValueRow& row) {
        const auto text = [&](int level) { return level >= target->MAX_LEVEL() ? "MAX" : std::to_string(level); };
        row.show(text(target->level), text(next.level), next.level - target->level);
    });
    const int cost = PriceFor(*target) * static_cast<int>(MaterialIds().size());
    showPrice(price, {{REWARD_TYPE::GOLD, cost}});
    const auto gains = Gains(*target, next.level);
    for (size_t i = 0; i < results.size(); i++) {
        setEnabled(results[i], i < gains.size());
        if (i < gains.size()) setText(results[i], localized(gains[i]));
    }
}

// ---- The enhancement ----

void EnhancementScript::OnFusion() {
    ShowMaterial(nullptr);
    if (!isFusing) start(StartFusionProcess());
}

Task<> EnhancementScript::StartFusionProcess() {
    const During fusing(isFusing);
    const auto target = Target();
    const auto materials = MaterialIds();
    std::string why;
    if (!target) why = "Text_SelectBaseMaterialPlease";
    else if (target->LEVEL() >= target->MAX_LEVEL()) why = "Text_FusionItem_NoMoreFusion";
    else if (user().userinfo->gold < static_cast<int64_t>(materials.size()) * PriceFor(*target))
        why = "Text_FusionNotEnoughMoney";
    else if (materials.empty()) why = "Text_NoMaterialItem";
    if (!why.empty()) {
        co_await MessageBox::Tell(why, "Text_OK");
        co_return;
    }
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_ENHANCE_CONFIRM_BUTTON");
    std::vector<std::string> better;
    for (int64_t id : materials)
        if (const auto thing = Find(id))
            if (const std::string name = NameOfBetter(*thing, *target); !name.empty()) better.push_back(name);
    std::string question = localized("Text_FusionMaterialDelete");
    if (!better.empty()) question = localized("Text_Improve_Precious", nameList(better)) + "\n" + question;
    if (!co_await MessageBox::Confirm(question, "Text_OK", "Text_Cancel")) co_return;
    {
        BusySign busy;
        co_await RequestEnhancement(target->id, materials);
    }
    if (Find(materials.front())) co_return; // the request was refused: the materials still exist, and stay chosen
    const auto improved = Find(target->id);
    Initialize(improved);
    UISoundManager::PlaySound(UI_ItemBuildUp);
    if (improved) Improved(improved);
}

REGISTER(EnhancementScript, Component) {
    FIELDS(targetSlot, mtlSlots, levels, guageBar, guageLabel, price, results);
    OPERATIONS(OnMaterial, OnFusion, ResetSlots);
}

} // namespace game
