#pragma once

#include "client/heroes/HeroSlot.h"
#include "client/records/ShopRecords.h"

namespace game {

// A card with a price.
class HeroSlotForSell : public HeroSlot {
public:
    Ref<Object> Gold, Friendship, Cash; // one for each currency
    Ref<Label> GoldPrice, FriendshipPrice, CashPrice;

    using HeroSlot::Initialize;
    void Initialize(const Shared<BaseInformation>& hero) override; // with a small jump
    void SetPrice(PACKAGE_PRICE_TYPE type, int price);
};

} // namespace game
