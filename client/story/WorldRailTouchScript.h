#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Button;
class Widget;
} // namespace engine

namespace game {

class WorldMapRailContainer;

// Draws the marks of the stages over the story's map, and opens a stage when the player touches its mark.
class WorldRailTouchScript : public Component {
public:
    struct CRailRectInfo {
        Ref<Object> railObject; // position of the stage on the island; the mark is drawn over it
        Ref<WorldMapRailContainer> railContainer;
        int act = 0, stage = 0;
        DUNGEON_DIFFICULTY difficult{};
    };

    Ref<Object> railTouchBase, railTouchBase_Hell; // copied for each mark; railTouchBase_Hell at the highest difficulty
    std::vector<Ref<Widget>> boxes; // parts of the panel that the sign of the next stage should not cover
    bool isPressed = false;

    void AddTouch(WorldMapRailContainer& rail, int Act, int Stage, DUNGEON_DIFFICULTY difficult, Object* railObj);
    void Clear();
    void OnRailTouch(Button* btn);
    void OnPress(bool bPressed);

    void onLateFrame() override;
    void onDisabled() override { isPressed = false; }

private:
    std::vector<std::pair<Ref<Button>, CRailRectInfo>> railInfos;
};

} // namespace game
