#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A hint beside something. The next touch closes it.
class TooltipBox : public Component {
public:
    // Bubbles that stand above what they tell of, below it, to its right at the screen's left edge, and to its left.
    Ref<Object> top, bottom, left, right;

    enum class Side { Fitting, Top, Bottom, Left, Right };
    // Reversed ones stand on the other side of the place, upside down or mirrored, with the text as ever.
    void Initialize(Vector3 position, const std::string& text, float timeout, bool TBReverse = false,
                    bool LRReverse = false, Side TBLR = Side::Fitting);
    void Close();

    void onFrame() override;

private:
    Ref<Object> Variant(Vector3 position, Side side) const;
};

} // namespace game
