#include "client/ui/ShowPrice.h"

#include "client/model/UserDataManager.h"
#include "engine/core/Object.h"
#include "engine/widgets/Area.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"

namespace game {

namespace {

// Updates the price on a button when the screen is on top again: the price is red if the player can't pay it, and his
// money may have changed.
class ShownPrice : public Component {
public:
    Price price; // empty: there is nothing to update

    void OnTopAgain() {
        if (!price.empty()) showPrice(object().component<PriceButton>(), price);
    }
};
REGISTER(ShownPrice, Component) { OPERATIONS(OnTopAgain); }

void fade(const PriceButton& button, float alpha) {
    if (Area* area = button.object().component<Area>()) area->setAlpha(alpha);
}

} // namespace

void showPrice(const Ref<PriceButton>& button, const Price& price) {
    if (!button) return;
    if (!price.empty() && price[0].amount == 0) return showNoPrice(button);
    button->object().need<ShownPrice>().price = price;
    fade(*button, 1);
    if (price.empty()) button->showText(localized("Text_Free"));
    else button->show(Currency::of(price[0].currency)->sprite, price[0].amount, canPay(user(), price));
}

void showNoPrice(const Ref<PriceButton>& button) {
    if (!button) return;
    button->object().need<ShownPrice>().price.clear();
    fade(*button, 0.5f);
    button->showText("");
}

} // namespace game
