#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class GrinderInformation;
class GrinderSlot;
class HeroEquipmentScript;
class ItemSlot;
class NewItemInformation;

// The panel of a sale: the item or grinder that was chosen last, the number of all chosen ones, and their price.
class HeroItemSellScript : public Component {
public:
    MEMBER_ENUM(SellType, ITEM, GRINDER);

    // Set by the template.
    Ref<ItemSlot> itemSlot;
    Ref<GrinderSlot> grinderSlot;
    Ref<Label> price, SellCount, ItemEmptyLabel, TitleLabel, ExitLabel;
    Ref<Object> DisableSellBtn; // covers the sell button while nothing is chosen
    Ref<HeroEquipmentScript> heroEquipmetScript; // null: searched among the ancestors

    SellType currentType = SellType::ITEM;

    void Initialize(const Shared<NewItemInformation>& target, int GoodsPrice, int GoodsCnt);
    void Initialize_Grinder(const Shared<GrinderInformation>& target, int GoodsPrice, int GoodsCnt);
    void PressSaleBtn();
    void PressExitBtn();

private:
    void Show(const std::string& kind, bool isEmpty, int GoodsPrice, int GoodsCnt);
    HeroEquipmentScript* Tab();
};

} // namespace game
