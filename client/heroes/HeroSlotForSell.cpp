#include "client/heroes/HeroSlotForSell.h"

#include "engine/core/Object.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenScale.h"

namespace game {

void HeroSlotForSell::Initialize(const Shared<BaseInformation>& hero) {
    HeroSlot::Initialize(hero);
    for (TweenScale* tween : object().all<TweenScale>()) {
        tween->Reset();
        tween->PlayForward();
    }
}

void HeroSlotForSell::SetPrice(PACKAGE_PRICE_TYPE type, int price) {
    setShown(Gold, type == PACKAGE_PRICE_TYPE::GOLD);
    setShown(Friendship, type == PACKAGE_PRICE_TYPE::FRIENDSHIP);
    setShown(Cash, type == PACKAGE_PRICE_TYPE::CASH);
    for (auto& label : {GoldPrice, FriendshipPrice, CashPrice}) setText(label, std::to_string(price));
}

REGISTER(HeroSlotForSell, HeroSlot) { FIELDS(Gold, Friendship, Cash, GoldPrice, FriendshipPrice, CashPrice); }

} // namespace game
