#pragma once

#include <map>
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

// The story's map: scrolls the islands of a chapter, one for each act, and keeps the act of WorldInfoScript in step.
// While it is shown, its camera replaces the lobby's.
class WorldMapGrid : public Component {
public:
    // Set by the template.
    std::vector<Ref<Object>> worldMapActs; // the islands of all acts
    Ref<MeshRenderer> backgroundRenderer; // the sea
    Ref<WorldRailTouchScript> railTouchScript; // draws the marks of the stages; null: the one of the panel is used
    bool ignore_reposition_test = false; // true: islands of other chapters stay visible, too
    float distance_side = 1; // metres between two islands
    float distance_depth = 0.025f; // metres that an island lies farther back for each metre from the middle
    float scrollScale = 0.001f; // islands for each pixel of a drag
    float accel = 0.85f; // share of the scrolling speed that remains after each frame

    void Initialize(bool bFirstEnter); // true: begins at the stored act and difficulty
    int SCROLL_ACT(); // the act that the map scrolls to; throws if it is unknown
    void SetScrollAct(int act);
    int GetCurrentAct() { return SCROLL_ACT(); }
    void SetCurrentAct(int destAct); // scrolls there, and sets the panel's act
    void OnGoLeft() { SetScrollAct(SCROLL_ACT() - 1); }
    void OnGoRight() { SetScrollAct(SCROLL_ACT() + 1); }
    void OnNoInput(bool bInput); // called when another panel opens or closes over the map; ends a drag
    bool CanOtherClick() const; // false if the finger has dragged the map since it went down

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

    std::map<int, std::map<int, int>> scrollPositions; // index of an act in its chapter, by chapter and act
    bool bInitialized = false;
    int oldCurrentActIndex = -1; // index of the act whose background and effect are shown; -1: none
    float curScroll = 0, destScroll = 0; // in islands, from the chapter's first one
    bool bDrag = false, bDragMove = false, bLastMoveToLeft = true;
    Vector2 lastPosition;
    float totalMoving = 0, moving = 0; // pixels since the finger went down, and in a frame
    bool isTelling = false;
};

} // namespace game
