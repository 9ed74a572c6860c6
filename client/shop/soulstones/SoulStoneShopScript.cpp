#include "client/shop/soulstones/SoulStoneShopScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/shop/CrystalShopScript.h"
#include "client/shop/soulstones/SoulStoneShopSlot.h"
#include "client/shop/summon/SummonScript.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

int elementOfLetter(PRODUCT_TYPE product) {
    const bool isLetter = product >= PRODUCT_TYPE::SOULSTONE_SCROLL_1 && product <= PRODUCT_TYPE::SOULSTONE_SCROLL_5;
    return isLetter ? static_cast<int>(product) - static_cast<int>(PRODUCT_TYPE::SOULSTONE_SCROLL_1) + 1 : 0;
}

void SoulStoneShopScript::Initialize() {
    if (!Tween) Tween = object().below<engine::Tween>(Hidden::Include);
    setEnabled(Tween, false);
    start(RefreshProducts(++latestLoad));
    UpdateSoulStoneAmounts();
}

Task<> SoulStoneShopScript::RefreshProducts(int number) {
    {
        BusySign busy;
        co_await user().shop().GetLimitedGoodsInfo();
    }
    if (number != latestLoad) co_return;
    setShown(SummonScript, false);
    const bool isNew = slots.empty(); // false: the list was only refreshed, and keeps its scroll position
    with(ElementViewScript, [](CSUIElementViewGrid& list) { list.Initialize(); });
    clearSlots(slots);
    auto products = CrystalShopScript::SortProduct(GameDataTable::Instance().GetProductDatas(SHOP_TYPE::SOULSTONE));
    std::erase_if(products, [](auto& product) { return !product->visibleType; });
    fillSlots(slots, BaseSlot, products, [](SoulStoneShopSlot& slot, auto& product) { slot.Initialize(product); });
    with(ElementViewScript, [isNew](CSUIElementViewGrid& list) {
        list.Reposition();
        if (isNew) with(list.scrollView, [](ScrollView& view) { view.ResetPosition(); });
    });
}

void SoulStoneShopScript::onFrame() {
    UpdateSoulStoneAmounts();
    if (day.HasChanged()) start(RefreshProducts(++latestLoad)); // a new day can change the offers
}

void SoulStoneShopScript::UpdateSoulStoneAmounts() {
    const auto& player = user();
    const auto write = [&](const Ref<Label>& label, REWARD_TYPE stone) {
        setText(label, std::to_string(owned(player, stone)));
    };
    write(RedAmount, REWARD_TYPE::SOULSTONE_RED);
    write(BlueAmount, REWARD_TYPE::SOULSTONE_BLUE);
    write(GreenAmount, REWARD_TYPE::SOULSTONE_GREEN);
    write(YellowAmount, REWARD_TYPE::SOULSTONE_YELLOW);
    write(GrayAmount, REWARD_TYPE::SOULSTONE_GRAY);
}

REGISTER(SoulStoneShopScript, Component) {
    FIELDS(RedAmount, BlueAmount, GreenAmount, YellowAmount, GrayAmount, ElementViewScript, BaseSlot, Tween,
           SummonScript);
    OPERATIONS(Initialize);
}

} // namespace game
