// Measures the processor time of a busy screen: 300 widgets on eight panels, 30 labels that change in each frame, a
// fading panel and a scrolling list of 1,000 rows.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

#include "engine/base/Format.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/UIRoot.h"
#include "tools/gallery/Gallery.h"

using namespace engine;

namespace {

// Adds a child object to `to` and gives it a component T, which must have the fields `width` and
// `height`. The position lies in the local space of `to`, with a depth of 0.
template <class T>
T& add(Object& to, Vector2 at, int width, int height) {
    Object& object = to.addChild("Widget");
    object.transform().setLocalPosition({at.x, at.y, 0});
    T& widget = object.add<T>();
    widget.width = width;
    widget.height = height;
    return widget;
}

// Takes the list by value, so that sorting leaves the caller's samples in their order. The list
// must not be empty. For an even count the upper of the two middle values is returned: with 200
// samples, the one at index 100.
double median(std::vector<double> list) {
    std::sort(list.begin(), list.end());
    return list[list.size() / 2];
}

struct Cost {
    std::vector<double> layout, batching;
    int drawCalls = 0;
    void frame() {
        auto from = std::chrono::steady_clock::now();
        Arranger::run(); // World::frame() calls this, too; this call measures it alone
        layout.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - from).count());
        World::frame(1.0 / 60);
        batching.push_back(Graphics::figures().preparing * 1000);
        // Keeps the worst frame, whereas the times are judged by their median, which a few slow
        // frames hardly move.
        drawCalls = std::max(drawCalls, Graphics::figures().drawCalls);
    }
    // Needs at least one call of frame() before, since median() cannot take an empty list.
    void print(const char* what) const {
        std::printf(
            "%s: layout %.3f ms, painting and batching %.3f ms, together %.3f ms a frame (aim: 2); %d draw "
            "calls (aim: 40)\n",
            what, median(layout), median(batching), median(layout) + median(batching), drawCalls);
    }
};

} // namespace

int main() {
    if (Graphics::start({.mode = Graphics::Mode::Offscreen}) != Graphics::Mode::Offscreen) return 1;
    gallery::openContent("content");
    Object& root = World::make("UI Root");
    root.add<UIRoot>();
    Camera& camera = root.addChild("Camera").add<Camera>();
    camera.orthographic = true;
    camera.nearPlane = -10;

    std::vector<Panel*> panels;
    std::vector<Label*> labels;
    const char* sprites[] = {"button", "frame.row", "gold", "icon.hero", "card", "bar"};
    for (int i = 0; i < 300; i++) {
        // Starts a panel at 0, 38, 76 and so on up to 266, which makes eight; the last one holds
        // only 34 widgets.
        if (i % 38 == 0) panels.push_back(&root.addChild("Panel").add<Panel>());
        // The integer division picks the column and the remainder the row: widget 39 is in column
        // 1 and row 1, at x = 155 - 560 = -405 and y = 18 - 340 = -322.
        Vector2 at{static_cast<float>(i / 38 * 155 - 560), static_cast<float>(i % 38 * 18 - 340)};
        if (i % 2 == 0) {
            // Only even numbers get here, so halving them first steps through all six sprites:
            // widget 14 gets 7 % 6 = 1, "frame.row".
            add<Sprite>(panels.back()->object(), at, 60, 60).name = sprites[i / 2 % 6];
        } else {
            Label& label = add<Label>(panels.back()->object(), at, 120, 24);
            label.size = 18;
            label.effect = TextEffect::Outline;
            label.text = "영웅의 검 Lv. " + std::to_string(i);
            labels.push_back(&label);
        }
    }
    World::run(20);
    Cost still, busy;
    for (int i = 0; i < 200; i++) still.frame();
    for (int i = 0; i < 200; i++) {
        // There are 150 labels, one for each odd number, so the highest index, 29 * 5 = 145, is in
        // range. The number in each of these labels differs from frame to frame, as `i` adds 7919
        // each time.
        for (size_t n = 0; n < 30; n++)
            labels[n * 5]->text = format("전투력 {0:N0}", i * 7919 + static_cast<int>(n) * 104729);
        // Rises from 0 to 0.99 and starts again at frame 100, so the panel fades in twice.
        panels[2]->setAlpha(static_cast<float>(i % 100) / 100);
        busy.frame();
    }
    still.print("300 widgets, nothing changes");
    busy.print("30 labels change and a panel fades");
    World::reset();

    // Scrolls through all rows of the gallery's list.
    auto load = loadScene("Gallery");
    while (!load->isDone()) World::frame(1.0 / 60);
    gallery::bringToLife();
    World::run(20);
    RowList& rows = *findObject("Rows")->component<RowList>();
    ScrollView& view = *rows.object().above<ScrollView>();
    Cost list;
    for (int i = 0; i < 800; i++) {
        view.moveBy({0, 100});
        list.frame();
    }
    list.print("a list of 1,000 rows scrolls by a row and more in each frame");
    // Must come before World::reset(), as `rows` refers to a component in the world.
    std::printf("rows built: %d, seen at once: 5 (aim: no more than are seen, and one at each end)\n",
                rows.builtRows());
    World::reset();
    Graphics::stop();
}
