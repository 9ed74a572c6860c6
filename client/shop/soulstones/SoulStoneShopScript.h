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

// The shop that takes soul stones. It also sells letters, which summon a random hero of one element. The element
// changes each week.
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

// Returns the element of the random hero whom a product summons: 1 fire, 2 water, 3 forest, 4 light, 5 dark. Otherwise
// returns 0.
int elementOfLetter(PRODUCT_TYPE product);

} // namespace game
