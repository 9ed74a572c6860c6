#pragma once

#include <cstdint>
#include <utility>

#include "client/Game.h"
#include "client/model/LobbyMenu.h"
#include "engine/base/Enum.h"
#include "engine/core/Reference.h"

namespace engine {
class Object;
}

namespace game {

// The menu that the inventory of heroes opens when the lobby has loaded. Other screens set it before they leave for the
// lobby; the inventory itself knows these as WorldInventoryScript::currentMenu and WorldInventoryScript::IsDefeatResultGo.
struct InventoryMenu {
    static constexpr const char* panel = "NewInventory";
    MEMBER_ENUM(CurrentMenu, INFO, ENHANCE, AWAKE, EQUIP, TRANSCENDENCE, RUNE, GRINDER);
    static inline CurrentMenu currentMenu = CurrentMenu::INFO;
    static inline int64_t hero = 0; // whom it chooses then; 0: the first one
    static inline int64_t partner = 0; // who gives him a star: then the menu of growth opens at his promotion
    static inline std::pair<int64_t, int64_t> agreedStar; // from whom to whom; the player need not be asked again
    static inline bool IsDefeatResultGo = false; // closing it leads to the world map
    static inline ECurrentMenu dungeon = ECurrentMenu::NONE; // if set, back to this dungeon instead

    // The argument of its operation "Initialize".
    struct Opening {
        CurrentMenu SelectMenu{};
        Ref<Object> activeWhenClosing;
    };
};

} // namespace game
