#pragma once

#include <string>
#include <utility>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A hint in a bubble. It closes at the next touch, when the back key is pressed, or after some seconds.
class TooltipBox : public Component {
public:
    // Only one of these bubbles is shown. `top` and `bottom` lie above and below the position. `left` is for positions
    // near the left edge of the screen, and `right` for positions near the right edge.
    Ref<Object> top, bottom, left, right;

    enum class Side { Fitting, Top, Bottom, Left, Right };
    // TBReverse and LRReverse mirror the bubble to the other side of the position. If the bubble would leave the screen
    // on the side TBLR, Initialize chooses a side that fits.
    void Initialize(Vector3 position, const std::string& text, float timeout, bool TBReverse = false,
                    bool LRReverse = false, Side TBLR = Side::Fitting);
    void Close();
    // Called in each frame. Closes all hints after a touch or the back key. Also closes a hint if the window's size has
    // changed since it was opened: it would point to a wrong position.
    static void CloseOutdated();

private:
    std::pair<int, int> sizeAtOpening; // size of the window in pixels when the hint was opened
    static bool IsOnScreen(const Object& bubble);
    Ref<Object> Variant(Vector3 position, Side side) const;
};

} // namespace game
