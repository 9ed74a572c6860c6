#pragma once

#include "client/heroes/HeroSlot.h"
#include "client/records/ShopRecords.h"

namespace game {

class HeroSlotForSell : public HeroSlot {
public:
    Ref<Object> Gold, Friendship, Cash; // one for each currency; only the currency of the price is shown
    Ref<Label> GoldPrice, FriendshipPrice, CashPrice;

    using HeroSlot::Initialize;
    void Initialize(const Shared<BaseInformation>& hero) override; // also plays the tweens of the card
    void SetPrice(PACKAGE_PRICE_TYPE type, int price);
};

} // namespace game
