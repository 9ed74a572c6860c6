#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Tween;
} // namespace engine

namespace game {

class CSUIElementViewGrid;
class SoulStoneShopSlot;
class SummonScript;
struct CProductData;

// The shop that takes soul stones. Each week another element is invited for.
class SoulStoneShopScript : public Component {
public:
    // Set by the template.
    Ref<Label> RedAmount, BlueAmount, GreenAmount, YellowAmount, GrayAmount;
    Ref<CSUIElementViewGrid> ElementViewScript;
    Ref<SoulStoneShopSlot> BaseSlot;
    Ref<engine::Tween> Tween;
    Ref<game::SummonScript> SummonScript; // shows who has come

    void Initialize();
    void UpdateSoulStoneAmounts();

    void onFrame() override;

private:
    Task<> RefreshProducts(int number);
    std::vector<Ref<Object>> slots;
    int loads = 0; // only the last one fills the shop
    DayWatch day;
};

// Soul stones are numbered 1 Fire, 2 Water, 3 Forest, 4 Light, 5 Dark. 0: the product is no letter of an element.
int elementOfLetter(PRODUCT_TYPE product);

} // namespace game
