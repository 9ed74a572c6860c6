#include "client/ui/ShowPrice.h"

#include "client/model/UserDataManager.h"
#include "engine/widgets/Area.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"

namespace game {

static void fade(const PriceButton& button, float alpha) {
    if (Area* area = button.object().component<Area>()) area->setAlpha(alpha);
}

void showPrice(const Ref<PriceButton>& button, const Price& price) {
    if (!button) return;
    if (!price.empty() && price[0].amount == 0) return showNoPrice(button);
    fade(*button, 1);
    if (price.empty()) button->showText(localized("Text_Free"));
    else
        button->show(Currency::of(price[0].currency)->sprite, price[0].amount,
                     canPay(*UserDataManager::Instance, price));
}

void showNoPrice(const Ref<PriceButton>& button) {
    if (!button) return;
    fade(*button, 0.5f);
    button->showText("");
}

} // namespace game
