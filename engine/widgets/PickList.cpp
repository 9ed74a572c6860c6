#include "engine/widgets/PickList.h"

#include "engine/base/Number.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"

namespace engine {

void PickList::onCreated() {
    Close();
    with(row, [](Object& source) { source.hide(); });
    OnLocalize();
}

void PickList::OnLocalize() { setText(label, localized(value_)); }

void PickList::set(const std::string& item) {
    if (item == value_) return;
    value_ = item;
    OnLocalize();
    onChange.raise(value_);
}

void PickList::Clear() { items.clear(); }
void PickList::Add(const std::string& item) { items.push_back(item); }

bool PickList::isOpen() const { return list && list->isShown(); }

void PickList::OnClick() {
    if (isOpen()) Close();
    else if (isEnabled()) Open();
}

void PickList::Open() {
    if (!list || !row) return;
    Close();
    Vector3 first = row->transform().localPosition();
    for (const std::string& item : items) {
        Object& made = cloneBeside(*row);
        made.transform().setLocalPosition(first - Vector3{0, rowHeight * static_cast<float>(rows.size()), 0});
        if (Label* caption = made.below<Label>(Hidden::Include)) caption->text = localized(item);
        made.need<Button>().onClick.add(tied([this, item] {
            Close();
            set(item);
        }));
        made.show();
        rows.push_back(made);
    }
    // The template sets the height of `list` for a single row. Each further row adds `rowHeight`.
    if (Widget* frame = list->component<Widget>()) {
        if (oneRow == 0) oneRow = frame->height;
        frame->height =
            oneRow + roundToInt(rowHeight * static_cast<float>(std::max<int>(static_cast<int>(items.size()), 1) - 1));
    }
    list->show();
}

void PickList::Close() {
    for (auto& old : std::exchange(rows, {}))
        if (old) old->destroy();
    with(list, [](Object& opened) { opened.hide(); });
}

void PickList::onFrame() {
    if (!isOpen() || !Input::pointerWentDown()) return;
    const Object* touched = Touches::hovered();
    if (!touched || !(touched->isBelow(*list) || touched->isBelow(object()))) Close();
}

struct PickList::Fields {
    static constexpr auto value = &PickList::value_;
    static constexpr auto rows = &PickList::rows;
};

REGISTER(PickList, Component) {
    FIELDS(items, label, list, row, rowHeight, onChange);
    to.field("value", PickList::Fields::value);
    to.field("rows", PickList::Fields::rows); // lets clone() set `rows` to the rows of the copy
    OPERATIONS(OnClick, OnLocalize, Open, Close);
}

} // namespace engine
