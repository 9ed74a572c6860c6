// Measures a busy screen: 300 widgets on eight panels, of which 30 labels change in every frame and one list scrolls.
// Prints the time for painting and batching a frame, without the GPU, and the processor time of whole frames.
#include <algorithm>
#include <cstdio>
#include <ctime>
#include <string>
#include <vector>

#include "engine/base/Format.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Material.h"
#include "engine/draw/TextLayout.h"

using namespace engine;

namespace {

struct Item : Component, CanvasItem {
    const Atlas::Sprite* sprite = nullptr;
    std::string text;
    TextLayout layout;
    void paint(Brush& brush) override {
        if (sprite) brush.sprite(*sprite, {0, 0, 60, 60}, {.kind = SpriteKind::Sliced});
        if (text.empty()) return;
        layout.set(text, {.size = 18}, {120, 24});
        brush.text(layout, {0, 24}, {.effect = TextEffect::Outline});
    }
};

double median(std::vector<double> list) {
    std::sort(list.begin(), list.end());
    return list[list.size() / 2];
}

} // namespace

int main() {
    if (Graphics::start({.mode = Graphics::Mode::Offscreen}) != Graphics::Mode::Offscreen) return 1;
    std::vector<Atlas::Picture> pictures;
    for (int i = 0; i < 60; i++)
        pictures.push_back(
            {"icon " + std::to_string(i), Image(64, 64, {static_cast<float>(i) / 60, 0.5f, 0.3f, 1}), {8, 8, 8, 8}});
    Atlas atlas("icons", pictures);

    Object& root = World::make("Root");
    root.transform().setLocalScale(Vector3::one() * (2.0f / 720));
    Camera& camera = root.addChild("Camera").add<Camera>();
    camera.orthographic = true;
    camera.nearPlane = -10;
    std::vector<std::unique_ptr<Canvas>> canvases;
    std::vector<Object*> panels;
    std::vector<Item*> labels;
    for (int panel = 0; panel < 8; panel++) {
        Object& object = root.addChild("Panel");
        panels.push_back(&object);
        Canvas& canvas = *canvases.emplace_back(new Canvas);
        canvas.show(object);
        canvas.setDepth(panel);
        for (int i = 0; i < 38 && panel * 38 + i < 300; i++) {
            Object& place = object.addChild("Item");
            place.transform().setLocalPosition(
                {static_cast<float>(panel * 155 - 635), static_cast<float>(i * 18 - 350), 0});
            Item& item = place.add<Item>();
            if (i % 2 == 0) item.sprite = atlas.sprite("icon " + std::to_string((panel * 38 + i) % 60));
            else item.text = "영웅의 검 Lv. " + std::to_string(i), labels.push_back(&item);
            item.setDepth(i);
            item.join(canvas, place);
        }
    }

    std::vector<double> still, busy, whole;
    for (int frame = 0; frame < 400; frame++) {
        bool changes = frame >= 200;
        for (int i = 0; changes && i < 30; i++) {
            Item& label = *labels[static_cast<size_t>(i * 5)];
            label.text = format("전투력 {0:N0}", frame * 7919 + i * 104729);
            label.repaint();
        }
        if (changes) panels[3]->transform().setLocalPosition({0, static_cast<float>(frame % 50), 0});
        std::clock_t start = std::clock();
        World::frame(1.0 / 60);
        Graphics::picture(); // waits until everything is drawn
        whole.push_back(static_cast<double>(std::clock() - start) * 1000 / CLOCKS_PER_SEC);
        if (frame >= 20) (changes ? busy : still).push_back(Graphics::figures().preparing * 1000);
    }
    std::printf("draw calls %d, triangles %d\n", Graphics::figures().drawCalls, Graphics::figures().triangles);
    std::printf("nothing changes: %.3f ms a frame; 30 labels change and a list moves: %.3f ms a frame (aim: 2)\n",
                median(still), median(busy));
    std::printf("a whole frame takes %.1f ms of all cores on %s\n", median(whole), Graphics::cardName().c_str());
    World::reset();
    Graphics::stop();
}
