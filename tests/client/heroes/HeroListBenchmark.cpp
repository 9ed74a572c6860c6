// A list of 1,000 heroes: the time of the slowest frame while the player sorts and scrolls, without drawing.
#include <algorithm>
#include <chrono>
#include <cstdio>

#include "client/data/Heroes.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/core/Template.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/UIRoot.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;

// Runs f once and returns the time it took, with fractions of a millisecond. steady_clock cannot
// be set back, so a change of the system time does not spoil the result.
template <class F>
static double milliseconds(F f) {
    const auto start = std::chrono::steady_clock::now();
    f();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

int main() {
    Emulation device;
    Object& root = World::make("UI Root");
    root.add<UIRoot>();
    root.addChild("Camera").add<Camera>().orthographic = true;
    auto& list = *clone(*loadTemplate("cards/HeroList"), root).component<HeroInventoryDoc>();

    std::vector<Shared<CharacterInformation>> heroes;
    auto kinds = GameDataTable::Instance().GetHeroInfos();
    for (int64_t id = 1; id <= 1000; id++) {
        auto& hero = *heroes.emplace_back(make<CharacterInformation>());
        hero.id = id;
        // The remainder spreads the heroes evenly over the kinds. It needs at least one kind in
        // the table, as a remainder by zero is undefined.
        hero.vnum = kinds[static_cast<size_t>(id) % kinds.size()]->vnum;
        // Stars run from 1 to 6 and levels from 1 to 9. Hero 18 has 1 star and level 1, hero 19
        // has 2 of each, and the pairs repeat every 18 heroes, so sorting meets many ties.
        hero.star_rate = 1 + static_cast<int>(id % 6);
        hero.level = 1 + static_cast<int>(id % 9);
    }
    std::printf("first loading        %6.2f ms\n", milliseconds([&] { list.Initialize(heroes); }));
    std::printf("first frame          %6.2f ms\n", milliseconds([] { World::frame(1.0 / 60); }));
    std::printf("loading again        %6.2f ms\n", milliseconds([&] { list.Initialize(heroes); }));
    for (auto type : enumValues<HeroOrder::SortType>()) {
        // The order is stored outside the timed part and before ApplySort, which is given none as
        // an argument.
        HeroOrder{type}.store();
        std::printf("sorting by %-8s  %6.2f ms\n", enumText(type).c_str(), milliseconds([&] {
                        list.ApplySort();
                        World::frame(1.0 / 60);
                    }));
    }
    double slowest = 0, all = 0;
    // Steps of two heroes give 500 measurements, the number by which the sum is divided below.
    for (int index = 0; index < 1000; index += 2) {
        const double time = milliseconds([&] {
            list.view->rows->scrollTo(index);
            World::frame(1.0 / 60);
        });
        slowest = std::max(slowest, time);
        all += time;
    }
    std::printf("scrolling            %6.2f ms, at most %.2f ms\n", all / 500, slowest);
    // Clears the preferences, so that no order stored above outlasts the run.
    PlayerPrefsScript::DeleteAll();
}
