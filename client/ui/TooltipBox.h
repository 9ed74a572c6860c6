#pragma once

#include <string>
#include <utility>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A hint that closes at the next touch, when the back key is pressed, or after some seconds.
class TooltipBox : public Component {
public:
    // Bubbles above and below the position. `left` is for positions at the left edge of the screen, and lies to their
    // right; `right` is the opposite.
    Ref<Object> top, bottom, left, right;

    enum class Side { Fitting, Top, Bottom, Left, Right };
    // TBReverse and LRReverse mirror the bubble to the other side of the position, unless it would leave the screen
    // there. The text stays readable.
    void Initialize(Vector3 position, const std::string& text, float timeout, bool TBReverse = false,
                    bool LRReverse = false, Side TBLR = Side::Fitting);
    void Close();
    // Closes all hints after a touch or the back key, and those that point at nothing since the window has another
    // shape.
    static void CloseOutdated();

private:
    std::pair<int, int> shape; // of the window when the hint was opened, in pixels
    static bool IsOnScreen(const Object& bubble);
    Ref<Object> Variant(Vector3 position, Side side) const;
};

} // namespace game
