#include "client/items/ItemDropInfoScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/Items.h"
#include "client/data/MemberText.h"
#include "client/items/ItemSetInfoSlot.h"
#include "client/items/ItemSlot.h"
#include "engine/base/Text.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

static Row<CItemPerData> boxOf(const CWorldDropData& drop) {
    return GameDataTable::Instance().GetItemPerData(toInt(drop.RewardType03));
}

static void showStars(const Ref<Sprite>& row, int stars) {
    setShown(row, stars > 0);
    if (row) row->width = 19 * stars;
}

static std::string nameOfGrade(int grade) { return memberText<"Text_Item_ITEMGRADE_">(static_cast<ITEM_GRADE>(grade)); }

void ItemDropInfoScript::Initialize(const CWorldDropData& drop) {
    worldDropData = drop;
    auto box = boxOf(drop);
    auto best = GetNewItemInformation();
    if (itemSlot) itemSlot->Initialize(best);
    setText(itemName, memberText<"Text_Item_ITEMTYPE_">(best->itemType));
    showStars(minStar, box->GetMinStar());
    showStars(maxStar, box->GetMaxStar());
    setText(itemGradeValue, nameOfGrade(box->GetMinGrade()) + " ~ " + nameOfGrade(box->GetMaxGrade()));

    for (ITEM_SET set : box->GetSets())
        setGrid->addChild(itemSetSlot->object()).component<ItemSetInfoSlot>()->Initialize(set);
    itemSetSlot->object().hide();
    setGrid->Reposition();
    with(setScrollView, [](ScrollView& view) { view.ResetPosition(); });
}

Shared<NewItemInformation> ItemDropInfoScript::GetNewItemInformation() const {
    auto box = boxOf(worldDropData);
    auto item = make<NewItemInformation>();
    item->itemType = toEnum<ITEM_TYPE>(worldDropData.RewardType02);
    item->id = worldDropData.id;
    item->star_rate = box->GetMaxStar();
    item->grade = static_cast<ITEM_GRADE>(box->GetMaxGrade());
    return item;
}

void ItemDropInfoScript::OnClose() { object().destroy(); }

REGISTER(ItemDropInfoScript, Component) {
    FIELDS(itemSlot, itemName, itemGradeValue, minStar, maxStar, itemSetSlot, setGrid, setScrollView);
    OPERATIONS(Initialize, OnClose);
}

} // namespace game
