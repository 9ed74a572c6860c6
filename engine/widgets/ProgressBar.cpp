#include "engine/widgets/ProgressBar.h"

#include "engine/base/Number.h"
#include "engine/widgets/Sprite.h"

namespace engine {

void ProgressBar::set(float wanted) {
    wanted = clamp01(wanted);
    if (wanted == value_) return;
    value_ = wanted;
    show();
    onChange.raise(value_);
}

Rect ProgressBar::way() const {
    const Widget* widget = object().component<Widget>();
    return widget ? widget->rect().grown(-margin) : Rect();
}

void ProgressBar::show() {
    Widget* there = bar.get();
    if (!there) return;
    auto* sprite = dynamic_cast<Sprite*>(there);
    if (sprite && sprite->kind == SpriteKind::Filled) sprite->fill = value_;
    else (vertical ? there->height : there->width) = roundToInt((vertical ? way().height : way().width) * value_);
    there->object().show(value_ > 0);
}

struct ProgressBar::Fields {
    static constexpr auto value = &ProgressBar::value_;
};

REGISTER(ProgressBar, Component) {
    FIELDS(bar, vertical, margin, onChange);
    to.field("value", ProgressBar::Fields::value);
}

} // namespace engine
