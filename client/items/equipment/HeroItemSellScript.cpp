#include "client/items/equipment/HeroItemSellScript.h"

#include "client/data/UtilTexts.h"
#include "client/items/GrinderSlot.h"
#include "client/items/ItemSlot.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void HeroItemSellScript::Initialize(const Shared<NewItemInformation>& target, int GoodsPrice, int GoodsCnt) {
    currentType = SellType::ITEM;
    setShown(itemSlot, target != nullptr);
    setShown(grinderSlot, false);
    if (target && itemSlot) itemSlot->Initialize(Shared<BaseInformation>(target));
    Show("Item", !target, GoodsPrice, GoodsCnt);
}
void HeroItemSellScript::Initialize_Grinder(const Shared<GrinderInformation>& target, int GoodsPrice, int GoodsCnt) {
    currentType = SellType::GRINDER;
    setShown(itemSlot, false);
    setShown(grinderSlot, target != nullptr);
    if (target && grinderSlot) grinderSlot->Initialize(Shared<BaseInformation>(target));
    Show("Grinder", !target, GoodsPrice, GoodsCnt);
}

void HeroItemSellScript::Show(const std::string& kind, bool isEmpty, int GoodsPrice, int GoodsCnt) {
    setShown(ItemEmptyLabel, isEmpty);
    setText(ItemEmptyLabel, localized("Text_" + kind + "_Sell_Empty"));
    setText(TitleLabel, localized("Text_" + kind + "_Sell_Title"));
    setText(ExitLabel, localized(GoodsCnt > 1 ? "Text_SelectSell_TakeBack" : "Text_Cancel"));
    setShown(DisableSellBtn, isEmpty);
    setText(price, UtilFunctions::GetMoneyUnit(GoodsPrice));
    setText(SellCount, format(localized("Text_" + kind + "_Sell_Count"), GoodsCnt));
}

HeroEquipmentScript* HeroItemSellScript::Tab() {
    if (!heroEquipmetScript) heroEquipmetScript = object().above<HeroEquipmentScript>();
    if (!heroEquipmetScript) log::error("PressSaleBtn : Not Find HeroEquipmentScrpt");
    return heroEquipmetScript.get();
}

void HeroItemSellScript::PressSaleBtn() {
    HeroEquipmentScript* tab = Tab();
    if (!tab) return;
    if (currentType == SellType::ITEM) tab->SellConfirm();
    else tab->SellGrinderConfirm();
}
void HeroItemSellScript::PressExitBtn() {
    HeroEquipmentScript* tab = Tab();
    if (!tab) return;
    if (currentType == SellType::ITEM) tab->ItemSellInfoExit();
    else tab->GrinderSellInfoExit();
}

REGISTER(HeroItemSellScript, Component) {
    FIELDS(itemSlot, grinderSlot, price, SellCount, ItemEmptyLabel, TitleLabel, ExitLabel, DisableSellBtn,
           heroEquipmetScript);
    OPERATIONS(PressSaleBtn, PressExitBtn);
}

} // namespace game
