#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace engine {
class MeshRenderer;
}

namespace game {

class WorldInfoScript;
class WorldMapRailContainer;
class WorldRailTouchScript;

// The story's map. It scrolls between the islands of a chapter, one for each act, and tells WorldInfoScript which act
// the player has scrolled to. While the map is shown, its camera replaces the lobby's.
class WorldMapGrid : public Component {
public:
    // Set by the template.
    std::vector<Ref<Object>> worldMapActs; // the islands of all acts
    Ref<MeshRenderer> backgroundRenderer; // the sea
    Ref<WorldRailTouchScript> railTouchScript; // draws the marks of the stages; null: Initialize finds it in the panel
    bool ignore_reposition_test = false; // true: islands of other chapters stay visible, too
    float distance_side = 1; // metres between two islands
    float distance_depth = 0.025f; // an island's depth, divided by its distance from the middle
    float scrollScale = 0.001f; // scrolled distance for each pixel of a drag; 1 is the distance between two islands
    float accel = 0.85f; // share of the scrolling speed that remains after each frame

    void Initialize(bool bFirstEnter); // true: begins at the stored act and difficulty; false: keeps the present ones
    int SCROLL_ACT(); // the act that the map scrolls to
    void SetScrollAct(int act);
    int GetCurrentAct() { return SCROLL_ACT(); }
    void SetCurrentAct(int destAct); // scrolls to the act, and sets it as the panel's act
    void OnGoLeft() { SetScrollAct(SCROLL_ACT() - 1); }
    void OnGoRight() { SetScrollAct(SCROLL_ACT() + 1); }
    void OnNoInput(bool bInput); // called when a panel over the map opens (true) or closes (false); ends a drag
    bool CanOtherClick() const; // whether a touch counts as a click: false if it has dragged the map

    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;

private:
    WorldInfoScript* Panel() const;
    void Reposition();
    void InitActForChapter(int start, int end);
    void DragCheck();
    void UpdateWorldMap();
    WorldMapRailContainer* containerOf(int index) const;
    Task<> TellNewStages();

    bool bInitialized = false;
    int oldCurrentActIndex = -1; // index of the act whose background and effect are shown; -1: none
    // Present position and goal of the map. 0 is the chapter's first island, 1 the second one.
    float curScroll = 0, destScroll = 0;
    bool bDrag = false, bDragMove = false, bLastMoveToLeft = true;
    Vector2 lastPosition;
    // In pixels: how far the finger has moved since it went down, and how far the map scrolls in this frame.
    float totalMoving = 0, moving = 0;
    bool isTelling = false;
};

} // namespace game
