/*
 * Walks the object tree and gives each widget its canvas, alpha, colour and place in the drawing
 * order. run() starts at the outermost panels. visit() descends from there and carries panel,
 * alpha and tint by value, so that siblings do not affect each other. enter() sets up a panel, and
 * place() adds a widget to the panel's list. sort() numbers the widgets only after the whole walk.
 * The lists hold plain pointers, so widgets and panels must be removed before they are destroyed.
 */
#include "engine/widgets/Arranger.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Follow.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"
#include "engine/widgets/Widget.h"

namespace engine {
namespace {

[[maybe_unused]] const bool enlisted = (World::addTurn(World::Turn::Layout,
                                                       [] {
                                                           Follow::placeAll();
                                                           Arranger::run();
                                                       }),
                                        true);

Panel* panelAbove(const Object& object) { return object.parent() ? object.parent()->above<Panel>() : nullptr; }

} // namespace

void Arranger::add(Widget& widget) {
    widget.listIndex = widgets.size();
    widgets.push_back(&widget);
}

void Arranger::remove(Widget& widget) {
    // The last widget moves into the gap, which avoids shifting the others but changes the order
    // of the list. This also works if the removed widget is itself the last.
    widgets.back()->listIndex = widget.listIndex;
    widgets[widget.listIndex] = widgets.back();
    widgets.pop_back();
    widget.picture.leave();
    if (!widget.panel) return;
    widget.panel->inTree.clear(); // so that sort() builds `drawn` again
    for (auto& entry : widget.panel->drawn)
        if (entry.widget == &widget) entry.widget = nullptr;
    widget.panel = nullptr;
}

void Arranger::add(Panel& panel) { panels.push_back(&panel); }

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
    runNumber++;
    for (const Widget* widget : widgets) fetch(widget, sizeof(Widget));
    for (const Widget* widget : widgets) fetch(&widget->object(), sizeof(Object));
    auto before = std::exchange(inTree, {});
    for (size_t i = 0; i < panels.size(); i++)
        if (!panelAbove(panels[i]->object())) visit(panels[i]->object(), {nullptr, 1, 1, {}});

    // Widgets that were not visited have a disabled panel, or none at all. Widgets without a panel get one.
    bool again = false;
    for (size_t i = 0; i < widgets.size(); i++) {
        Widget& widget = *widgets[i];
        // An older number means that visit() did not place the widget in this run.
        if (widget.lastRun == runNumber) continue;
        widget.picture.leave();
        if (widget.object().above<Panel>()) continue;
        UIRoot* root = widget.object().above<UIRoot>();
        (root ? root->object() : widget.object().root()).add<Panel>().inWorld = !root;
        again = true;
    }
    if (again) {
        // Otherwise the lists of the abandoned walk would become lastInTree in the next one, and
        // sort() could take them for already sorted and leave drawn out of date.
        for (Panel* panel : inTree) panel->inTree.clear();
        return run();
    }

    if (inTree != before)
        for (Panel* panel : inTree) panel->canvas.show(panel->object()); // with equal depths, the last shown is on top
    for (Panel* panel : inTree) sort(*panel);
    byDepth = inTree;
    std::stable_sort(byDepth.begin(), byDepth.end(), [](Panel* a, Panel* b) { return a->seenDepth < b->seenDepth; });
}

// What visit() needs to know about a component. Cached for each class, since visit() checks every component on the
// screen in each frame.
struct Role {
    // Unknown is the initial value, so entries added by resize() count as not yet examined.
    enum Kind : uint8_t { Unknown, Other, APanel, AButton, AWidget } kind = Unknown;
    bool listens = false; // handles touches, for example with OnClick
};
static Role roleOf(Component& component) {
    static std::vector<Role> known;
    const uint32_t index = component.kind().index;
    if (index >= known.size()) known.resize(index + 16);
    if (known[index].kind == Role::Unknown)
        known[index] = {dynamic_cast<Panel*>(&component)    ? Role::APanel
                        : dynamic_cast<Button*>(&component) ? Role::AButton
                        : dynamic_cast<Widget*>(&component) ? Role::AWidget
                                                            : Role::Other,
                        Touches::isHeardBy(component)};
    return known[index];
}

void Arranger::visit(Object& object, Above above) {
    Panel* panel = nullptr;
    Widget* first = nullptr;
    bool hasMore = false, listens = false;
    for (Component& component : object.components()) {
        const Role role = roleOf(component);
        listens |= role.listens;
        if (role.kind == Role::APanel) panel = static_cast<Panel*>(&component);
        if (role.kind == Role::AButton) static_cast<Button&>(component).show();
        if (role.kind != Role::AWidget) continue;
        // Only the first widget passes its tint and alpha on to the children. The list of the
        // others is built only if there are any.
        if (first) hasMore = true;
        else first = static_cast<Widget*>(&component);
    }
    if (panel) {
        // Nothing below an inactive panel is visited. run() then takes its widgets off their
        // canvases.
        if (!panel->isActive()) return;
        above = enter(*panel, above);
    }
    if (first) {
        // A disabled first widget is not placed, but it still tints and fades the children.
        if (first->isEnabled()) place(*first, above, listens);
        for (Widget* widget : hasMore ? object.all<Widget>() : std::vector<Widget*>())
            if (widget != first && widget->isEnabled()) place(*widget, above, listens);
        above.tint = above.tint * first->tint;
        above.alphaInPanel *= first->alpha();
    }
    for (Object& child : object.children())
        if (child.isActive()) visit(child, above);
}

Arranger::Above Arranger::enter(Panel& panel, const Above& above) {
    panel.outer = above.panel;
    // With 0.5 for the outer panel, 0.5 for the widgets between and 0.8 for this panel, the result
    // is 0.2. The returned alphaInPanel starts again at 1, since panelAlpha already holds all of
    // this.
    panel.seenAlpha = above.panelAlpha * above.alphaInPanel * panel.alpha();
    // A panel inside a window never lies below the window, however high the window was raised.
    bool isPart = panel.outer && panel.outer->object().parent();
    // A panel of depth 3 in a window of depth 10 gets 10, while one of depth 12 stays at 12.
    panel.seenDepth = isPart ? std::max(panel.depth, panel.outer->seenDepth) : panel.depth;
    panel.canvas.setDepth(panel.seenDepth);
    panel.canvas.setAlpha(panel.seenAlpha);
    panel.canvas.setDepthTest(panel.inWorld);
    panel.canvas.setOuter(panel.outer ? &panel.outer->canvas : nullptr);
    panel.canvas.setClip(panel.isClipped() ? std::optional(panel.rect()) : std::nullopt, panel.clipSoftness);
    // Keeps the list of the last run for the comparison in sort().
    panel.inTree.swap(panel.lastInTree);
    panel.inTree.clear();
    inTree.push_back(&panel);
    return {&panel, panel.seenAlpha, 1, above.tint};
}

void Arranger::place(Widget& widget, const Above& above, bool listens) {
    widget.lastRun = runNumber;
    widget.panel = above.panel;
    above.panel->inTree.push_back({widget.depth, widget.touchable.value_or(listens), &widget});
    if (widget.picture.canvas() != &above.panel->canvas) widget.picture.join(above.panel->canvas, widget.object());

    Color tint = above.tint * widget.tint;
    // With a tint alpha of 0.8 from a disabled button above, a widget of alpha 0.5 gets 0.4. The
    // picture receives only this part, since the canvas has the alpha of the panels.
    float alphaInPanel = above.alphaInPanel * widget.alpha() * tint.a;
    widget.seenAlpha = above.panelAlpha * alphaInPanel;
    widget.picture.setAlpha(alphaInPanel);
    // Alpha is left out of the comparison below, so that fading alone needs no repaint.
    Color color = (widget.color * tint).withAlpha(1);
    Vector2 extent = widget.extent();
    bool changed = widget.fieldsHaveChanged(); // must always run, since it stores the new values
    if (!changed && color == widget.shownColor && extent == widget.shownExtent && widget.pivot == widget.shownPivot)
        return;
    widget.shownColor = color;
    widget.shownExtent = extent;
    widget.shownPivot = widget.pivot;
    widget.picture.repaint();
}

// Sorts the widgets of a panel by depth. Widgets with equal depths keep the order of the tree.
void Arranger::sort(Panel& panel) {
    if (panel.inTree == panel.lastInTree) return;
    // Starts from the order of the tree again, since the previous result could hold outdated ties.
    // With depths 5, 0, 5, the second widget is lowest, then come the first and the third.
    panel.drawn = panel.inTree;
    std::stable_sort(panel.drawn.begin(), panel.drawn.end(), [](auto& a, auto& b) { return a.depth < b.depth; });
    for (size_t i = 0; i < panel.drawn.size(); i++) panel.drawn[i].widget->picture.setDepth(static_cast<int>(i));
}

} // namespace engine
