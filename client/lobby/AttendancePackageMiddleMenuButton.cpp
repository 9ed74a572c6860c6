/*
 * Shows a package as a button and opens one of two panels when it is clicked. Initialize stores
 * the product and whether it is owned, and the later calls work from these two values. Until then
 * a click or a change of language does nothing.
 */
#include "client/lobby/AttendancePackageMiddleMenuButton.h"

#include "client/data/Shop.h"
#include "client/data/UtilRewards.h"
#include "client/shop/ProductRules.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"

namespace game {

void AttendancePackageMiddleMenuButton::Initialize(Row<CProductData> product, bool isPurchased) {
    productData = product;
    purchased = isPurchased;
    // Reads productData, so it must come after the assignment above.
    OnLocalize();
    // The product's own icon comes first, then the sprite for its type; if there is neither, the
    // name is empty.
    setSprite(ProductIcon,
              !product->iconName.empty()
                  ? product->iconName
                  : UtilFunctions::GetRewardSpriteName(product->productType, "RewardIcon_Atlas").value_or(""));
    // An owned package shows no price, so its icon moves to the middle.
    setShown(CanPurchaseObj, !purchased);
    if (purchased && ProductIcon) {
        Transform& place = ProductIcon->object().transform();
        // Only the height is kept.
        place.setLocalPosition({0, place.localPosition().y, 0});
    }
    if (CanPurchaseObj && !purchased) showPrice(CanPurchaseObj->component<PriceButton>(), nextPrice(*product));
}

void AttendancePackageMiddleMenuButton::OnLocalize() {
    // The text key is built from the id: 3 gives Text_Attendance_3_Package.
    if (productData) setText(ProductName, localized(format("Text_Attendance_{0}_Package", productData->id)));
}

void AttendancePackageMiddleMenuButton::OnButtonClicked() {
    if (!productData) return;
    if (purchased) UtilFunctions::CreateAttendancePackagePopUpPanel(productData->productType);
    else UtilFunctions::CreateAttendancePackagePurchasePopUpPanel(*productData);
}

REGISTER(AttendancePackageMiddleMenuButton, Component) {
    FIELDS(ProductName, ProductIcon, CanPurchaseObj);
    OPERATIONS(OnButtonClicked, OnLocalize);
}

} // namespace game
