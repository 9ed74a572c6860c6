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

// Scrolls the islands of a chapter, one for each act, and keeps the act of WorldInfoScript in step. While it is shown, its
// camera replaces the lobby's.
class WorldMapGrid : public Component {
public:
    // Set by the template.
    std::vector<Ref<Object>> worldMapActs; // the islands of all acts
    Ref<MeshRenderer> backgroundRenderer; // the sea
    Ref<WorldRailTouchScript> railTouchScript; // null: that of the panel
    bool ignore_reposition_test = false; // islands of all chapters stay visible
    float distance_side = 1; // between neighbours
    float distance_depth = 0.025f; // moved back for each metre beside the middle
    float scrollScale = 0.001f; // islands for each pixel of a drag
    float accel = 0.85f; // share of the speed that remains after a frame

    void Initialize(bool bFirstEnter); // true: takes the stored act and difficulty
    int SCROLL_ACT(); // the act that it scrolls to. Throws
    void SetScrollAct(int act);
    int GetCurrentAct() { return SCROLL_ACT(); }
    void SetCurrentAct(int destAct); // also that of the panel
    void OnGoLeft() { SetScrollAct(SCROLL_ACT() - 1); }
    void OnGoRight() { SetScrollAct(SCROLL_ACT() + 1); }
    void OnNoInput(bool bInput); // another panel has taken the touches, or gives them back
    bool CanOtherClick() const; // the present press is no drag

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

    std::map<int, std::map<int, int>> scrollPositions; // by chapter and act
    bool bInitialized = false;
    int oldCurrentActIndex = -1; // the act whose background and effect are shown
    float curScroll = 0, destScroll = 0; // in islands, from the chapter's first
    bool bDrag = false, bDragMove = false, bLastMoveToLeft = true;
    Vector2 lastPosition;
    float totalMoving = 0, moving = 0; // in pixels
    bool isTelling = false;
};

} // namespace game
