#include "engine/widgets/ProgressBar.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/widgets/Sprite.h"

namespace engine {

void ProgressBar::set(float wanted) {
    wanted = clamp01(wanted);
    if (wanted == value_) return;
    value_ = wanted;
    show();
    onChange.raise(value_);
}

Rect ProgressBar::barArea() const {
    const Widget* widget = object().component<Widget>();
    return widget ? widget->rect().grown(-margin) : Rect();
}

void ProgressBar::onLateFrame() {
    if (shownLoss > value_) {
        lossSpeed = std::max(lossSpeed, (shownLoss - value_) / std::max(lostSeconds, 0.001f));
        shownLoss = std::max(shownLoss - lossSpeed * realFrameTime(), value_);
    } else {
        shownLoss = value_;
        lossSpeed = 0;
    }
    show();
}

void ProgressBar::show() {
    showPart(bar.get(), value_);
    showPart(lost.get(), std::max(shownLoss, value_));
}

void ProgressBar::showPart(Widget* part, float share) const {
    if (!part) return;
    part->object().show(share > 0);
    int& length = vertical ? part->height : part->width;
    const float most = vertical ? barArea().height : barArea().width;
    auto* sprite = dynamic_cast<Sprite*>(part);
    if (!sprite || sprite->kind == SpriteKind::Simple || sprite->kind == SpriteKind::Tiled) {
        length = roundToInt(most * share);
        return;
    }
    sprite->fill = share;
    if (sprite->kind == SpriteKind::Filled) return;
    sprite->direction = vertical ? FillDirection::Vertical : FillDirection::Horizontal;
    length = roundToInt(most);
}

struct ProgressBar::Fields {
    static constexpr auto value = &ProgressBar::value_;
};

REGISTER(ProgressBar, Component) {
    FIELDS(bar, lost, lostSeconds, vertical, margin, onChange);
    to.field("value", ProgressBar::Fields::value);
}

} // namespace engine
