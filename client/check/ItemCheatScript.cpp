/*
 * Builds the cheat for a piece of equipment from the toggles chosen in the panel's groups.
 * OpenButton makes each group restore its choice, which sets the code that BuildCheat reads.
 * BuildCheat puts the codes in a fixed order and starts CheatProcess, which calls Reload;
 * RefreshScreen then updates the equipment screen.
 */
#include "client/check/ItemCheatScript.h"

#include <algorithm>

#include "client/check/ItemCheatSortScript.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"

namespace game {

void ItemCheatScript::OpenButton() {
    CheatPanel::OpenButton();
    for (auto& group : ItemSortScripts) group->Initialize();
}

void ItemCheatScript::BuildCheat() {
    using enum ItemCheatSortScript::SORTTYPE;
    if (ItemSortScripts.empty()) return log::error("ItemSortScript Null");
    Values values;
    for (auto& group : ItemSortScripts) {
        constexpr std::pair<ItemCheatSortScript::SORTTYPE, size_t> places[] = {{SET, 0},
                                                                               {ITEM, 1},
                                                                               {GRADE, 2},
                                                                               {STAR, 3}};
        for (auto [type, place] : places)
            if (group->SortType == type) values[place] = group->CheatKeyString;
    }
    // A group that is missing or has no code leaves its place empty, and then nothing is sent.
    if (std::ranges::count(values, "") > 0) return log::error("Cheat Key Null Or Empty!!");
    // Level 7 with ATK, SWORD, RARE and 5 sends "itembuild7" with "A", "SWORD", "R" and "5".
    start(CheatProcess("itembuild" + std::to_string(level), values));
}

Task<> ItemCheatScript::Reload() { co_await user().items().GetItems(); }

void ItemCheatScript::RefreshScreen() {
    if (auto* screen = object().above<HeroEquipmentScript>()) screen->AccessRefreshItem();
}

REGISTER(ItemCheatScript, CheatPanel) {
    FIELDS(ItemSortScripts);
    OPERATIONS(BuildCheat);
}

} // namespace game
