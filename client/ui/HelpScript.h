#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "client/ui/HelpPage.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

namespace game {

class HelpScript : public Component {
public:
    MEMBER_ENUM(HELP_TYPE, INVENTORY, GUILD_RAID, WORLDBOSS)
    struct HelpInfo {
        HELP_TYPE HelpType = HELP_TYPE::INVENTORY;
        DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY;
        int ToggleActiveNumber = 1; // the topic to begin with
    };

    // Set by the object's template.
    std::vector<Ref<Toggle>> MenusToggle;
    std::vector<Ref<HelpPage>> helpPages;
    Ref<Label> pageCount;
    Ref<Object> prevPageButton, nextPageButton;

    void Initialize(int number); // shows the topic with this number; the first is 1
    void OnHelpMenu(Toggle* toggle);
    void OnNextPage() { Turn(1); }
    void OnPrevPage() { Turn(-1); }
    void OnClose();

private:
    void Turn(int by);

    Ref<HelpPage> topic;
    int currentPageCount = 0;
};

} // namespace game
