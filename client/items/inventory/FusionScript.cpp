#include "client/items/inventory/FusionScript.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/StatLines.h"
#include "client/heroes/growth/SkillLevelUpScript.h"
#include "client/items/EnhancementScript.h"
#include "client/items/GemSlot.h"
#include "client/items/equipment/HeroItemFusionScript.h"
#include "client/items/inventory/InventoryScript.h"
#include "client/model/Belongings.h"
#include "client/model/HeroGrowth.h"
#include "client/model/HeroUse.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/EffectSpriteStarDest.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/SlotCopies.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

Shared<BaseInformation> FusionScript::Find(int64_t id) const {
    if (targetType == BASE_TYPE::HERO) return ownHero(id);
    return targetType == BASE_TYPE::ITEM ? ownItem(id) : nullptr;
}
Shared<CharacterInformation> FusionScript::Hero() const {
    return std::dynamic_pointer_cast<CharacterInformation>(Target());
}
Shared<NewItemInformation> FusionScript::Item() const {
    return std::dynamic_pointer_cast<NewItemInformation>(Target());
}

std::vector<int64_t> FusionScript::MaterialIds() const {
    std::vector<int64_t> ids;
    for (auto& card : materialSlots)
        if (card && card->UID) ids.push_back(card->UID);
    return ids;
}
bool FusionScript::IsMaterial(int64_t uid) const { return uid && std::ranges::count(MaterialIds(), uid) > 0; }

int FusionScript::Price() const {
    const int materials = static_cast<int>(MaterialIds().size());
    if (const auto hero = Hero()) return materials * hero->FUSION_COST();
    return Item() ? materials * Item()->BUILD_PRICE() : 0;
}

// ---- Choosing ----

void FusionScript::InitializeHero(int64_t uid) {
    targetType = BASE_TYPE::HERO;
    SetTarget(uid);
}
void FusionScript::InitializeItem(int64_t uid) {
    targetType = BASE_TYPE::ITEM;
    SetTarget(uid);
}
void FusionScript::InitializeGem(int64_t) { log::error("FusionScript can't gem fusion(using GemCraft component"); }
void FusionScript::SetTarget(int64_t uid) {
    targetId = Find(uid) ? uid : 0;
    ResetSlots();
}
void FusionScript::CancelTargetBase() {
    if (isAwake) return;
    SetTarget(0);
    if (!inventoryScript) return;
    if (targetType == BASE_TYPE::ITEM) inventoryScript->RefreshItemInventory();
    inventoryScript->ShowMarks();
}

static constexpr int switchTweens = 100; // tween group for switching between enhancement and awakening
void FusionScript::SwitchTo(bool awakening) {
    isAwake = awakening;
    for (Tween* tween : tweensBelow(object(), switchTweens)) tween->PlayReverse();
    ResetSlots();
}
void FusionScript::OnSeeAwake() {
    if (!Target()) {
        MessageBox::Tell("Text_SelectBaseMaterialPlease", "Text_OK");
        return;
    }
    SwitchTo(!isAwake);
    for (Tween* tween : tweensBelow(object(), switchTweens)) {
        tween->Reset();
        tween->PlayForward();
    }
}

void FusionScript::AddFusionMaterial(int64_t uid) {
    const auto record = Find(uid);
    if (!record || work.isRunning()) return;
    const auto item = std::dynamic_pointer_cast<NewItemInformation>(record);
    if (item && item->equip_char_id != 0) {
        MessageBox::Tell("Text_TheItemHasBeenEquipped", "Text_OK");
        return;
    }
    if (isAwake) {
        if (uid != targetId) SetTarget(uid);
        return;
    }
    if (uid == targetId || !targetId) return SetTarget(targetId ? 0 : uid);
    if (item ? item->is_lock : IsLeader(uid) || IsLock(uid)) {
        MessageBox::Tell(item            ? "Text_Inventory_ItemisLocked"
                         : IsLeader(uid) ? "Text_LeaderCantBeMtl"
                                         : "Text_Inventory_HeroisLocked",
                         "Text_OK");
        return;
    }
    const int64_t searchedId = IsMaterial(uid) ? uid : 0; // 0 finds an empty slot
    const auto card = std::ranges::find_if(materialSlots, [&](auto& each) { return each && each->UID == searchedId; });
    if (card == materialSlots.end()) return;
    (*card)->Initialize(searchedId ? nullptr : record);
    ShowExperience();
}

void FusionScript::RemoveMaterialSlot(SlotBase* materialSlot) {
    if (!materialSlot->UID || work.isRunning()) return;
    materialSlot->Initialize(nullptr);
    ShowExperience();
    if (inventoryScript) inventoryScript->ShowMarks();
}

// ---- What is shown ----

void FusionScript::ResetSlots() {
    if (MainSlot) MainSlot->Initialize(Target());
    for (auto& card : materialSlots)
        with(card, [&](SlotBase& each) {
            each.Initialize(nullptr);
            each.object().show(!isAwake);
        });
    ShowExperience();
}

void FusionScript::ShowExperience() {
    const auto target = Target();
    int gained = 0;
    for (int64_t id : MaterialIds())
        if (const auto material = Find(id)) gained += material->FUSION_EXP();
    LevelPreview next;
    if (target)
        next = previewOf(*target, gained, [&](int level) {
            const GameDataTable& tables = GameDataTable::Instance();
            const auto item = Item();
            return item ? tables.GetItemMaxExp(level, item->star_rate, item->grade)
                        : tables.GetMaxExp(target->star_rate, level);
        });
    const bool isGrown = !target || target->LEVEL() >= target->MAX_LEVEL();
    setFill(baseExpGuage,
            isGrown ? 0 : static_cast<float>(target->exp) / static_cast<float>(std::max(target->MAX_EXP(), 1)));
    setFill(addExpGuage, isGrown ? 0 : std::min(next.progress, 1.0f));
    setText(baseExp, isGrown ? "0.00%" : format("{0:F2}%", next.progress * 100));
    setText(LEVEL_Value, format("Lv.{0}", target ? target->LEVEL() : 0));
    setText(LEVELResult_Value, format("Lv.{0}", next.level));
    showPrice(fusionBtn, {{REWARD_TYPE::GOLD, Price()}});

    const auto item = Item();
    const auto gains = item ? HeroItemFusionScript::GainsOf(*item, next.level) : std::vector<std::string>();
    for (size_t i = 0; i < ItemStatNextLevelupLabel.size(); i++) {
        setEnabled(ItemStatNextLevelupLabel[i], i < gains.size());
        if (i < gains.size()) setText(ItemStatNextLevelupLabel[i], localized(gains[i]));
    }
    const auto hero = Hero();
    setShown(stats, hero != nullptr);
    if (hero) return ShowHero(*hero, next.level);
    setShown(fusionBtn, !isAwake);
    setShown(awakeBtn, isAwake);
    for (auto& part : {evolveContainer, CanEvolveText, AwakeInfoPanel, CantAwake}) setShown(part, false);
    setShown(evolveBtn, false);
}

// Shows what the hero will become. At his highest level he can get another star, up to six.
void FusionScript::ShowHero(const CharacterInformation& hero, int nextLevel) {
    const bool canEvolve = !isAwake && hero.LEVEL() == hero.MAX_LEVEL() && hero.star_rate < Constants::MAX_STARS;
    setShown(fusionBtn, !isAwake && !canEvolve);
    setShown(evolveBtn, canEvolve);
    setShown(awakeBtn, isAwake);
    setShown(evolveContainer, canEvolve || isAwake);
    setShown(CanEvolveText, canEvolve);
    setShown(AwakeInfoPanel, isAwake);
    setShown(CantAwake, false);
    CharacterInformation grown = hero;
    grown.level = nextLevel;
    if (canEvolve) {
        grown.star_rate++;
        grown.level = 1;
        showPrice(evolveBtn, {{REWARD_TYPE::GOLD, hero.PROMOTE_COST()}});
    }
    if (isAwake) ShowAwakening(hero);
    else if (ResultSlot) ResultSlot->Initialize(make<CharacterInformation>(grown));
    CharacterInformation now = hero;
    if (stats) stats->Compare(*now.STAT(), *grown.STAT());
}

void FusionScript::ShowAwakening(const CharacterInformation& hero) {
    auto needs = hero.proto()->awakeDatas;
    std::erase_if(needs, [](auto& need) { return need.GemType == REWARD_TYPE::NONE; });
    const bool canAwake = !needs.empty();
    setShown(evolveContainer, canAwake);
    setShown(AwakeInfoPanel, canAwake);
    setShown(CantAwake, !canAwake);
    fillGrid(awakeGemGrid, awakeGemBase, needs,
             [](GemSlot& slot, auto& need) { slot.Initialize(need.GemType, need.Grade, need.Amount); });
    showPrice(awakeBtn, {{REWARD_TYPE::GOLD, awakePrice(hero)}});
    if (!canAwake || !ResultSlot) return;
    auto form = make<CharacterInformation>();
    form->vnum = hero.proto()->AwakeDest;
    form->star_rate = hero.star_rate;
    form->level = hero.level;
    ResultSlot->Initialize(form);
}

// These components add nothing to their base classes. They are registered so that templates can use their names.
class GemCraftScript : public FusionScript {};
class EvolveScript : public Component {};

REGISTER(FusionScript, Component) {
    FIELDS(MainSlot, ResultSlot, materialSlots, baseExpGuage, addExpGuage, baseExp, LEVEL_Value, LEVELResult_Value,
           stats, ItemStatNextLevelupLabel, fusionBtn, evolveBtn, awakeBtn, evolveContainer, CanEvolveText,
           AwakeInfoPanel, CantAwake, awakeGemGrid, awakeGemBase, inventoryScript, levelupScript, criticalExp,
           fusionEffectBase, fusionEffectMainSlot);
    OPERATIONS(RemoveMaterialSlot, CancelTargetBase, OnSeeAwake, RequestFusion, RequestEvolve, RequestAwake, EndStar);
}
REGISTER(GemCraftScript, FusionScript) {}
REGISTER(EvolveScript, Component) {}

} // namespace game
