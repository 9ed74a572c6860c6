#pragma once

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Format.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Figure.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// Finds what is on the screen, but cannot be seen: letters below something else, texts in the colour of what lies
// behind them, and faces behind buttons and icons. For this, it compares the picture of the screen with a picture
// without texts, and with another one without any widgets. Needs graphics; Readable.h judges layouts without them.
class Drawn {
public:
    struct Fault {
        std::string path, what;
    };

    static std::vector<Fault> faults() {
        struct Text {
            Ref<Label> label;
            int typed;
        };
        std::vector<Text> texts;
        for (Label& label : componentsOf<Label>())
            if (label.isActive() && !label.text.empty() && label.finalAlpha() > 0.1f)
                texts.push_back({label, label.typed});
        const Image all = picture();
        for (auto& [label, typed] : texts) label->typed = 0; // hides the letters, but keeps the layout
        const Image bare = picture();
        for (auto& [label, typed] : texts)
            if (label) label->typed = typed;
        std::vector<Fault> found;
        World::frame(0);
        // Whether another text lies over the middle of this text. Then this text is covered on purpose, and is not
        // checked.
        const auto isBelowAnother = [&](const Label& label) {
            const Vector2 middle = Touches::screenRect(label).centre();
            return std::ranges::any_of(texts, [&](auto& other) {
                return other.label && other.label != &label && Touches::screenRect(*other.label).contains(middle);
            });
        };
        for (auto& [label, typed] : texts)
            if (std::string what = label && !isBelowAnother(*label) ? judge(*label, all, bare) : ""; !what.empty())
                found.push_back({label->object().path(), "\"" + label->text + "\" " + what});
        judgeFaces(all, found);
        return found;
    }

    // Runs frames without drawing them: with a software renderer each picture takes long.
    static void pass(int frames) {
        std::vector<Ref<Camera>> covered;
        for (; frames > 0; frames--) {
            for (Camera* camera : Camera::all())
                if (!std::ranges::count(covered, camera)) covered.emplace_back(camera), camera->cover();
            World::frame(1.0 / 60);
        }
        for (auto& camera : covered)
            if (camera) camera->uncover();
    }

private:
    static Image picture() {
        World::frame(0);
        return Graphics::picture();
    }

    // ---- Texts ----

    // Letters with less contrast than Unseen are invisible, texts with less than Faint are hard to read. 1 is no
    // contrast, 21 is black on white.
    static constexpr double Unseen = 1.04, Faint = 1.6;

    static double brightness(const Image& image, int x, int y) {
        const uint8_t* pixel = image.at(x, image.height - 1 - y);
        const auto light = [](uint8_t value) { return std::pow(value / 255.0, 2.2); };
        return 0.2126 * light(pixel[0]) + 0.7152 * light(pixel[1]) + 0.0722 * light(pixel[2]);
    }
    // Returns the highest contrast between a pixel of one picture and the same pixel of the other, within a part of
    // them.
    static double contrast(const Image& one, const Image& other, const Rect& part) {
        double highest = 1;
        for (int y = std::max(0, static_cast<int>(part.y)); y < std::min<int>(one.height, std::lround(part.top())); y++)
            for (int x = std::max(0, static_cast<int>(part.x)); x < std::min<int>(one.width, std::lround(part.right()));
                 x++) {
                const double a = brightness(one, x, y), b = brightness(other, x, y);
                highest = std::max(highest, (std::max(a, b) + 0.05) / (std::min(a, b) + 0.05));
            }
        return highest;
    }

    static std::string judge(const Label& label, const Image& all, const Image& bare) {
        const UIRoot* root = label.object().above<UIRoot>();
        const Panel* panel = label.object().above<Panel>();
        if (!root || !panel || panel->inWorld || isBehind(label, *panel) || isAtEdge(label)) return "";
        const Matrix toRoot = between(label.object(), root->object());
        if (std::abs(toRoot.m[1]) > 0.01f * std::abs(toRoot.m[0])) return ""; // the text is turned
        const float pixels = static_cast<float>(Graphics::height()) / root->size().y;
        const Vector2 middle{static_cast<float>(Graphics::width()) / 2, static_cast<float>(Graphics::height()) / 2};
        const TextLayout& layout = label.layout();
        const float size = layout.fontSize();
        std::vector<double> letters;
        for (auto& glyph : layout.glyphs()) {
            const char32_t letter = layout.shown()[static_cast<size_t>(glyph.character)];
            if (letter <= ' ' || letter == '.' || letter == ',' || letter == '\'') continue;
            const Vector2 corner = label.textCorner() + glyph.place;
            const Vector3 low = toRoot.point({corner.x, corner.y, 0}),
                          high = toRoot.point({corner.x + size * (glyph.square ? 1 : 0.5f), corner.y + size * 0.7f, 0});
            const Rect box{low.x * pixels + middle.x, low.y * pixels + middle.y, (high.x - low.x) * pixels,
                           (high.y - low.y) * pixels};
            if (box.x < 0 || box.y < 0 || box.right() > 2 * middle.x || box.top() > 2 * middle.y) continue;
            letters.push_back(contrast(all, bare, box));
        }
        if (letters.empty()) return "";
        const auto hidden = std::ranges::count_if(letters, [](double one) { return one < Unseen; });
        const auto count = std::ssize(letters);
        if (hidden == count) return ""; // a text that is covered as a whole is hidden on purpose
        if (hidden * 5 > count) return format("has {0} of {1} letters below something", hidden, count);
        std::ranges::sort(letters);
        const double usual = letters[letters.size() / 2];
        return usual < Faint ? format("hardly differs from what is behind it: {0:F2}", usual) : "";
    }
    // Whether the text reaches the edge of a list, which cuts or fades it.
    static bool isAtEdge(const Label& label) {
        const Rect text = Touches::screenRect(label);
        for (const Object* above = &label.object(); above; above = above->parent()) {
            const Panel* panel = above->component<Panel>();
            if (!panel || !panel->isClipped()) continue;
            const Rect seen = Touches::screenRect(*panel);
            const float soft = 12;
            if (text.y < seen.y + soft || text.top() > seen.top() - soft || text.x < seen.x ||
                text.right() > seen.right())
                return true;
        }
        return false;
    }
    // Whether the text lies behind another panel, such as an open window. Such a text need not be readable.
    static bool isBehind(const Label& label, const Panel& panel) {
        const Object* touched = Touches::at(Touches::screenRect(label).centre());
        const Panel* above = touched ? touched->above<Panel>() : nullptr;
        if (!above || above == &panel || panel.object().isBelow(above->object())) return false;
        return above->depth >= panel.depth;
    }

    // ---- Faces ----

    static void judgeFaces(const Image& all, std::vector<Fault>& found) {
        Camera* world = Camera::main();
        if (!world || world->isCovered()) return;
        std::vector<Ref<Camera>> covered;
        for (Camera* camera : Camera::all())
            if (camera->orthographic && camera->depth > world->depth) covered.emplace_back(camera), camera->cover();
        const Image bare = picture();
        for (auto& camera : covered) camera->uncover();
        for (const Figure& figure : componentsOf<Figure>()) {
            const Object* head = figure.object().find("Bip001 Head");
            if (!head) continue;
            const Vector3 foot = world->worldToScreen(head->transform().position()),
                          top = world->worldToScreen(head->transform().position() + Vector3{0, 0.5f, 0});
            const float size = top.y - foot.y;
            if (foot.z <= 0 || size < 20) continue;
            const Rect face{foot.x - size / 2, foot.y, size, size};
            if (face.x < 0 || face.y < 0 || face.right() > static_cast<float>(all.width) ||
                face.top() > static_cast<float>(all.height))
                continue;
            const float share = changed(all, bare, face);
            if (share > 0.15f && share < 0.9f) // a completely covered face lies behind a window, which is no fault
                found.push_back(
                    {figure.object().path(), format("has {0:F0} % of the face behind widgets", share * 100)});
        }
    }
    static float changed(const Image& one, const Image& other, const Rect& part) {
        int differ = 0, count = 0;
        for (int y = static_cast<int>(part.y); y < static_cast<int>(part.top()); y++)
            for (int x = static_cast<int>(part.x); x < static_cast<int>(part.right()); x++, count++) {
                const uint8_t *a = one.at(x, one.height - 1 - y), *b = other.at(x, other.height - 1 - y);
                differ += std::abs(a[0] - b[0]) + std::abs(a[1] - b[1]) + std::abs(a[2] - b[2]) > 6;
            }
        return static_cast<float>(differ) / static_cast<float>(std::max(count, 1));
    }
};

} // namespace game
