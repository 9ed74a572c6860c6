// Measures the pages of equipment and runes with 1,000 entries each: how long they take to open, and the mean and the
// slowest frame while the player scrolls. Nothing is drawn.
#include <algorithm>
#include <chrono>
#include <cstdio>

#include "client/items/InventoryItemSplitContainer.h"
#include "client/items/InventoryRuneSplitContainer.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "client/items/runes/HeroRuneScript.h"
#include "client/model/requests/AccountRequests.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "engine/core/Template.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/UIRoot.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;

template <class F>
static double milliseconds(F f) {
    const auto start = std::chrono::steady_clock::now();
    f();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

static void scroll(const char* name, RowList& rows) {
    double slowest = 0, all = 0;
    for (int index = 0; index < 1000; index += 2) {
        const double time = milliseconds([&] {
            rows.scrollTo(index);
            World::frame(1.0 / 60);
        });
        slowest = std::max(slowest, time);
        all += time;
    }
    std::printf("scrolling %-8s   %6.2f ms, at most %.2f ms, with %d cards\n", name, all / 500, slowest,
                rows.builtRows());
}

int main() {
    Emulation device;
    auto& player = device.player;
    device.run(player.account().Login("", true, "", {}));
    while (player.newItemInfo->size() < 1000) {
        auto item = player.CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::RING, ITEM_GRADE::RARE, 3, 5);
        player.newItemInfo->set(item->id, item);
    }
    player.runeInfo->clear();
    while (player.runeInfo->size() < 1000) {
        auto rune = player.CreateNewRune(RUNE_TYPE::Rune1, RUNE_GRADE::RARE, 1);
        player.runeInfo->set(rune->id, rune);
    }
    Object& root = World::make("UI Root");
    root.add<UIRoot>();
    root.addChild("Camera").add<Camera>().orthographic = true;
    const int64_t hero = player.charInfo->begin()->first;

    Object& gear = clone(*loadTemplate("screens/items/parts/Equipment"), root);
    auto& equipment = *gear.component<HeroEquipmentScript>();
    std::printf("opening items        %6.2f ms\n", milliseconds([&] {
                    equipment.Initialize(hero);
                    World::frame(1.0 / 60);
                }));
    scroll("items", *equipment.itemInventory->rows);
    gear.hide();

    auto& runes = *clone(*loadTemplate("screens/items/parts/Runes"), root).component<HeroRuneScript>();
    runes.Initialize(hero);
    std::printf("opening runes        %6.2f ms\n", milliseconds([&] {
                    runes.SelectRuneType(runes.RuneTypePage->find("Rune1")->component<Button>());
                    World::frame(1.0 / 60);
                }));
    scroll("runes", *runes.Inventory()->rows);
}
