// The requests of FusionScript: enhancement, promotion and awakening.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/heroes/growth/SkillLevelUpScript.h"
#include "client/items/inventory/FusionScript.h"
#include "client/items/inventory/InventoryScript.h"
#include "client/model/HeroGrowth.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/presentation/EffectSpriteStarDest.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/SlotBase.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

void FusionScript::Begin(Task<> task) {
    if (!work.isRunning()) work = start(std::move(task));
}
void FusionScript::RequestFusion() { Begin(StartFusionProcess()); }
void FusionScript::RequestEvolve() { Begin(StartEvolveProcess()); }
void FusionScript::RequestAwake() { Begin(StartAwakeProcess()); }

static Task<bool> confirmMaterials() {
    co_return co_await MessageBox::Confirm("Text_FusionMaterialDelete", "Text_OK", "Text_Cancel");
}

void FusionScript::ShowChanged(int64_t uid) {
    targetId = Find(uid) ? uid : 0;
    if (inventoryScript && targetType == BASE_TYPE::ITEM) inventoryScript->RefreshItemInventory();
    else if (inventoryScript) inventoryScript->RefreshHeroInventory();
    ResetSlots();
    if (inventoryScript) inventoryScript->ShowMarks();
}

Task<> FusionScript::StartFusionProcess() {
    auto& player = user();
    const auto target = Target();
    const auto hero = Hero();
    const bool isGrown = target && target->LEVEL() >= target->MAX_LEVEL();
    if (!target || (isGrown && !hero)) {
        co_await MessageBox::Tell(target ? "Text_FusionItem_NoMoreFusion" : "Text_SelectBaseMaterialPlease", "Text_OK");
        co_return;
    }
    if (isGrown) {
        const char* key =
            hero->star_rate == Constants::MAX_STARS ? "Text_FusionOnlySkillLevelUp2" : "Text_FusionOnlySkillLevelUp";
        if (!co_await MessageBox::Confirm(BoxText{.text = localized(key, hero->star_rate, hero->star_rate),
                                                  .confirm = "Text_OK",
                                                  .refuse = "Text_Cancel",
                                                  .bNoLocalization = true}))
            co_return;
    }
    const auto materials = MaterialIds();
    if (player.userinfo->gold < Price() || materials.empty()) {
        co_await MessageBox::Tell(materials.empty() ? hero ? "Text_NoMaterialHero" : "Text_NoMaterialItem"
                                                    : "Text_FusionNotEnoughMoney",
                                  "Text_OK");
        co_return;
    }
    if (!co_await confirmMaterials()) co_return;
    if (hero && levelupScript) levelupScript->CaptureSkills(target->id);
    co_await FusionEffect();
    bool isGreat = false;
    {
        BusySign busy;
        if (hero)
            co_await player.heroes().FusionHero(target->id, materials,
                                                tiedToTask([&](bool great) { isGreat = great; }));
        else co_await player.items().FusionItem(target->id, materials);
    }
    if (isGreat && criticalExp) {
        log::info("[StartFusionProcess]Critical exp up!!!");
        criticalExp->show();
        Guard hidden([this] { setShown(criticalExp, false); });
        restartTweens(*criticalExp);
        co_await seconds(2);
    }
    ShowChanged(target->id);
    if (hero && levelupScript) levelupScript->ProcessSkillLevelUp();
}

// Lets the stars of each material fly to the target, one after the other.
Task<> FusionScript::FusionEffect() {
    if (!fusionEffectBase || !MainSlot) co_return;
    BusySign busy;
    std::vector<Ref<Object>> stars;
    Guard landed([&] {
        for (auto& star : stars) with(star, [](Object& left) { left.destroy(); });
    });
    for (auto& card : materialSlots) {
        const auto material = card && card->UID ? Find(card->UID) : nullptr;
        if (!material) continue;
        card->Initialize(nullptr);
        for (int star = 0; star < material->star_rate; star++) {
            Object* flying = UtilFunctions::MakeClone(&fusionEffectBase->object());
            stars.emplace_back(*flying);
            flying->component<EffectSpriteStarDest>()->Init(card->transform().position(),
                                                            MainSlot->transform().position());
            flying->show();
            co_await seconds(0.2f);
        }
    }
    auto isFlying = [](const Ref<Object>& star) { return star && star->component<EffectSpriteStarDest>()->isFlying(); };
    co_await until([&] { return std::ranges::none_of(stars, isFlying); });
}

void FusionScript::EndStar() {
    if (MainSlot) restartTweens(MainSlot->object());
    with(fusionEffectMainSlot, [](Object& light) {
        light.show();
        restartTweens(light);
    });
}

// ---- A new star ----

bool FusionScript::CanEvolveMaterial() const {
    const auto target = Hero();
    if (!target || target->LEVEL() != target->MAX_LEVEL()) return false;
    return std::ranges::any_of(MaterialIds(), [&](int64_t id) {
        const auto material = Find(id);
        return material && material->star_rate == target->star_rate && material->LEVEL() == material->MAX_LEVEL();
    });
}

Task<> FusionScript::StartEvolveProcess() {
    const auto target = Hero();
    if (!target) {
        co_await MessageBox::Tell("Text_SelectBaseMaterialPlease", "Text_OK");
        co_return;
    }
    if (!CanEvolveMaterial()) co_return co_await StartFusionProcess();
    if (user().userinfo->gold < target->PROMOTE_COST()) {
        co_await MessageBox::Tell("Text_FusionNotEnoughMoney", "Text_OK");
        co_return;
    }
    if (!co_await confirmMaterials()) co_return;
    if (levelupScript) levelupScript->CaptureSkills(target->id);
    {
        BusySign busy;
        co_await user().heroes().PromoteHero(target->id, MaterialIds());
    }
    ShowChanged(target->id);
    if (levelupScript) levelupScript->ProcessSkillLevelUp();
}

// ---- Awakening ----

Task<> FusionScript::StartAwakeProcess() {
    auto& player = user();
    const auto target = Hero();
    const bool canAwake = target && target->CAN_AWAKE();
    if (!canAwake || player.userinfo->gold < awakePrice(*target)) {
        co_await MessageBox::Tell(canAwake ? "Text_Awake_NotEnoughMoney" : "Text_AwakeNotEnoughMaterial", "Text_OK");
        co_return;
    }
    if (!co_await confirmMaterials()) co_return;
    int64_t id = 0;
    {
        BusySign busy;
        co_await player.heroes().AwakeHero(target->id, tiedToTask([&](int64_t awakened) { id = awakened; }));
    }
    if (id) ShowChanged(id);
}

} // namespace game
