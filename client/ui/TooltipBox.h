#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A hint beside something. The next touch closes it.
class TooltipBox : public Component {
public:
    Ref<Object> top, bottom, left, right; // bubbles for a thing below, above, to the right or left of them

    enum class Side { Fitting, Top, Bottom, Left, Right };
    void Initialize(Vector3 position, const std::string& text, float timeout, Side side = Side::Fitting);
    void Close();

    void onFrame() override;

private:
    Ref<Object> Variant(Vector3 position, Side side) const;
};

} // namespace game
