#include "client/items/equipment/HeroItemFusionScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Items.h"
#include "client/items/ItemSlot.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "client/model/Belongings.h"
#include "client/model/BragChat.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

static const NewItemInformation& itemOf(const BaseInformation& record) {
    return dynamic_cast<const NewItemInformation&>(record);
}

Shared<BaseInformation> HeroItemFusionScript::Find(int64_t id) const { return ownItem(id); }
int HeroItemFusionScript::NeededExp(const BaseInformation& target, int level) const {
    return GameDataTable::Instance().GetItemMaxExp(level, target.star_rate, itemOf(target).grade);
}
int HeroItemFusionScript::PriceFor(const BaseInformation& target) const { return itemOf(target).BUILD_PRICE(); }
std::string HeroItemFusionScript::NameOfBetter(const BaseInformation& thing, const BaseInformation& target) const {
    const NewItemInformation &item = itemOf(thing), &improved = itemOf(target);
    const bool isBetter =
        item.star_rate > improved.star_rate || item.grade > improved.grade || item.level > improved.level;
    return isBetter ? item.ITEM_NAME() : "";
}

std::vector<std::string> HeroItemFusionScript::Gains(const BaseInformation& target, int level) const {
    return GainsOf(itemOf(target), level);
}
std::vector<std::string> HeroItemFusionScript::GainsOf(const NewItemInformation& item, int level) {
    using enum ITEM_ENHANCEMENT_TYPE;
    std::vector<ITEM_ENHANCEMENT_TYPE> gains;
    for (int next = item.level + 1; next <= level; next++) {
        const auto row = GameDataTable::Instance().GetItemBuildData(item.grade, next);
        for (const auto gain : {row->Main, row->Option1, row->Option2, row->Option3, row->Option4}) {
            if (gain == MainMoreAdd) std::erase(gains, MainAdd);
            if (gain != NONE && !std::ranges::count(gains, gain)) gains.push_back(gain);
        }
    }
    std::ranges::sort(gains);
    std::vector<std::string> keys;
    for (const auto gain : gains) keys.push_back("Text_Item_ITEMSTAT_LEVELUP_" + enumText(gain));
    return keys;
}

void HeroItemFusionScript::Mark(int64_t id, bool on) {
    if (equipScript && equipScript->itemInventory) equipScript->itemInventory->SelectItem(id, on);
}
void HeroItemFusionScript::ShowMaterial(const Shared<BaseInformation>& thing) {
    const Ref<ItemSlot> card = equipScript ? equipScript->materialInfo : nullptr;
    setShown(card, thing != nullptr);
    if (!card || !thing) return;
    restartTweens(card->object());
    card->Initialize(thing);
}

Task<> HeroItemFusionScript::RequestEnhancement(int64_t target, std::vector<int64_t> materials) {
    co_await user().items().FusionItem(target, materials);
}

void HeroItemFusionScript::Improved(const Shared<BaseInformation>& target) {
    if (equipScript) {
        equipScript->RefreshItem(ITEM_TYPE::NONE, ITEM_SET::NONE, true);
        equipScript->RefreshEquipSlots();
    }
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_ENHANCED");
    if (target->LEVEL() >= target->MAX_LEVEL())
        BragChat::SendItemMaxLevel(std::dynamic_pointer_cast<NewItemInformation>(target));
}

REGISTER(HeroItemFusionScript, EnhancementScript) { FIELDS(equipScript); }

} // namespace game
