#pragma once

#include "client/Game.h"
#include "client/data/Row.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

struct CProductData;

// The town's button for a package with daily gifts. It opens the offer, or the gifts if the player owns the package.
class AttendancePackageMiddleMenuButton : public Component {
public:
    Ref<Label> ProductName;
    Ref<Sprite> ProductIcon;
    Ref<Object> CanPurchaseObj;

    void Initialize(Row<CProductData> product, bool isPurchased);
    bool IsPurchased() const { return purchased; }
    void OnButtonClicked();
    void OnLocalize();

private:
    Row<CProductData> productData;
    bool purchased = false;
};

} // namespace game
