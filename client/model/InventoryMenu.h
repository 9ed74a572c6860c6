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

// What the heroes' screen shows when it opens next. Other screens set these values before they open it.
struct InventoryMenu {
    static constexpr const char* panel = "NewInventory";
    MEMBER_ENUM(CurrentMenu, INFO, ENHANCE, AWAKE, EQUIP, TRANSCENDENCE, RUNE, GRINDER);
    static inline CurrentMenu currentMenu = CurrentMenu::INFO;
    static inline int64_t hero = 0; // id of the hero to select; 0: the first one
    static inline int64_t partner = 0; // id of the hero who is used up to promote `hero`; 0: nobody
    static inline std::pair<int64_t, int64_t> agreedStar; // {partner, hero}: promotion that the player has agreed to
    // If true, closing the heroes' screen opens `dungeon` instead of the town.
    static inline bool IsDefeatResultGo = false;
    static inline ECurrentMenu dungeon = ECurrentMenu::NONE; // used if IsDefeatResultGo; NONE: the story's map

    // The screen's Initialize gets this as its argument.
    struct Opening {
        CurrentMenu SelectMenu{};
        Ref<Object> activeWhenClosing;
    };
};

} // namespace game
