#include "client/ui/ShowPrice.h"

#include "client/model/UserDataManager.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"

namespace game {

void showPrice(const Ref<PriceButton>& button, const Price& price) {
    if (!button) return;
    if (price.empty()) button->showText(localized("Text_Free"));
    else
        button->show(Currency::of(price[0].currency)->sprite, price[0].amount,
                     canPay(*UserDataManager::Instance, price));
}

} // namespace game
