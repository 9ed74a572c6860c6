#include "engine/widgets/Arranger.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/UIRoot.h"
#include "engine/widgets/Widget.h"

namespace engine {
namespace {

[[maybe_unused]] const bool enlisted = (World::addTurn(World::Turn::Layout, Arranger::run), true);

Panel* panelAbove(const Object& object) {
    return object.parent() ? object.parent()->above<Panel>() : nullptr;
}

} // namespace

void Arranger::add(Widget& widget) {
    widget.place = widgets.size();
    widgets.push_back(&widget);
}

void Arranger::remove(Widget& widget) {
    widgets.back()->place = widget.place;
    widgets[widget.place] = widgets.back();
    widgets.pop_back();
    widget.picture.leave();
    if (!widget.panel) return;
    widget.panel->inTree.clear(); // to be sorted anew
    for (auto& entry : widget.panel->drawn)
        if (entry.widget == &widget) entry.widget = nullptr;
    widget.panel = nullptr;
}

void Arranger::add(Panel& panel) {
    panels.push_back(&panel);
}

void Arranger::remove(Panel& panel) {
    for (auto& entry : panel.drawn) {
        if (!entry.widget) continue;
        entry.widget->picture.leave();
        entry.widget->panel = nullptr;
    }
    panel.drawn.clear();
    panel.inTree.clear();
    panel.canvas.hide();
    for (auto* list : {&panels, &inTree, &byDepth}) std::erase(*list, &panel);
    for (Panel* other : panels)
        if (other->outer == &panel) {
            other->outer = nullptr;
            other->canvas.setOuter(nullptr);
        }
}

void Arranger::run() {
    round++;
    auto before = std::exchange(inTree, {});
    for (size_t i = 0; i < panels.size(); i++)
        if (!panelAbove(panels[i]->object())) visit(panels[i]->object(), {nullptr, 1, 1, {}});

    // Whoever was not met has no panel that is shown, or none at all.
    bool again = false;
    for (size_t i = 0; i < widgets.size(); i++) {
        Widget& widget = *widgets[i];
        if (widget.round == round) continue;
        widget.picture.leave();
        if (widget.object().above<Panel>()) continue;
        UIRoot* root = widget.object().above<UIRoot>();
        (root ? root->object() : widget.object().root()).add<Panel>();
        again = true;
    }
    if (again) {
        for (Panel* panel : inTree) panel->inTree.clear();
        return run();
    }

    if (inTree != before)
        for (Panel* panel : inTree)
            panel->canvas.show(panel->object()); // among equals the later one lies above
    for (Panel* panel : inTree) sort(*panel);
    byDepth = inTree;
    std::stable_sort(byDepth.begin(), byDepth.end(), [](Panel* a, Panel* b) { return a->depth < b->depth; });
}

void Arranger::visit(Object& object, Above above) {
    if (Panel* panel = object.component<Panel>()) {
        if (!panel->isActive()) return;
        panel->outer = above.panel;
        above = {panel, above.outside * above.inside * panel->alpha(), 1, above.tint};
        panel->seenAlpha = above.outside;
        panel->canvas.setDepth(panel->depth);
        panel->canvas.setAlpha(above.outside);
        panel->canvas.setOuter(panel->outer ? &panel->outer->canvas : nullptr);
        panel->canvas.setClip(panel->isClipped() ? std::optional(panel->rect()) : std::nullopt,
                              panel->clipSoftness);
        panel->inTree.swap(panel->drawnInTree);
        panel->inTree.clear();
        inTree.push_back(panel);
    }
    if (Button* button = object.component<Button>()) button->show();
    Above below = above;
    bool first = true;
    for (Component& component : object.components()) {
        Widget* widget = detail::as<Widget>(component);
        if (!widget) continue;
        if (widget->isEnabled()) place(*widget, above);
        if (!std::exchange(first, false)) continue;
        below.tint = above.tint * widget->tint;
        below.inside = above.inside * widget->alpha();
    }
    for (Object& child : object.children())
        if (child.isActive()) visit(child, below);
}

void Arranger::place(Widget& widget, const Above& above) {
    widget.round = round;
    widget.panel = above.panel;
    above.panel->inTree.push_back({widget.depth, &widget});
    if (widget.picture.canvas() != &above.panel->canvas)
        widget.picture.join(above.panel->canvas, widget.object());

    Color tint = above.tint * widget.tint;
    float inside = above.inside * widget.alpha() * tint.a;
    widget.seenAlpha = above.outside * inside;
    widget.picture.setAlpha(inside);
    Color color = (widget.color * tint).withAlpha(1);
    Vector2 extent = widget.extent();
    bool changed = widget.fieldsHaveChanged(); // always asked, so that it remembers
    if (!changed && color == widget.shownColor && extent == widget.shownExtent &&
        widget.pivot == widget.shownPivot)
        return;
    widget.shownColor = color;
    widget.shownExtent = extent;
    widget.shownPivot = widget.pivot;
    widget.picture.repaint();
}

// Widgets get their number in the panel as depth on its canvas, so that equals lie as the tree has them.
void Arranger::sort(Panel& panel) {
    if (panel.inTree == panel.drawnInTree) return;
    panel.drawn = panel.inTree;
    std::stable_sort(panel.drawn.begin(), panel.drawn.end(),
                     [](auto& a, auto& b) { return a.depth < b.depth; });
    for (size_t i = 0; i < panel.drawn.size(); i++)
        panel.drawn[i].widget->picture.setDepth(static_cast<int>(i));
}

} // namespace engine
