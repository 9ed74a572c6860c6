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

// The shop in which the player pays with soul stones.
class SoulStoneShopScript : public Component {
public:
    // Set by the template.
    Ref<Label> RedAmount, BlueAmount, GreenAmount, YellowAmount, GrayAmount;
    Ref<CSUIElementViewGrid> ElementViewScript;
    Ref<SoulStoneShopSlot> BaseSlot;
    Ref<engine::Tween> Tween;
    Ref<game::SummonScript> SummonScript; // shows the summoned heroes

    void Initialize();
    void UpdateSoulStoneAmounts();

    void onFrame() override;

private:
    Task<> RefreshProducts(int number);
    std::vector<Ref<Object>> slots;
    int latestLoad = 0; // counts the loads: the shop is only filled if no newer load has begun
    DayWatch day;
};

// Returns the element of the random hero whom a letter summons: 1 fire, 2 water, 3 forest, 4 light, 5 dark. Returns 0
// for all other products.
int elementOfLetter(PRODUCT_TYPE product);

} // namespace game
