#pragma once

#include "engine/core/Object.h"

namespace engine {

class Label;
class Sprite;

// Centres an icon and the text beside it on a button or another widget. The text gets the remaining width, and shrinks
// if it needs more. An icon without a picture takes no room.
class IconText : public Component {
public:
    Ref<Sprite> icon;
    Ref<Label> label;
    float margin = 16; // at the left and right edge of the widget
    float gap = 8; // between icon and text

    void Refresh();

    void onEnabled() override { Refresh(); }
    void onLateFrame() override { Refresh(); }
};

} // namespace engine
