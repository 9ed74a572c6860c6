#pragma once

#include <algorithm>
#include <cctype>
#include <cmath>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Format.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Follow.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// Finds texts on the screen that are wrong or hard to read: for example cut off, too small, or across another text. An
// empty list without any text is a fault, too.
class Readable {
public:
    struct Fault {
        const Object* where;
        std::string text, what;
    };

    static std::vector<Fault> faults() {
        std::vector<Fault> found;
        std::vector<Print> all;
        for (const Label& label : componentsOf<Label>()) {
            if (!label.isActive() || label.text.empty() || label.finalAlpha() < 0.1f) continue;
            const UIRoot* root = label.object().above<UIRoot>();
            if (!root || label.layout().glyphs().empty() || isInWorld(label)) continue;
            const Print print(label, *root);
            if (print.size < 1) continue; // its screen is still opening
            if (std::string what = judge(print); !what.empty()) found.push_back({&label.object(), label.text, what});
            for (const Print& other : all)
                if (cross(print, other)) {
                    found.push_back({&label.object(), label.text,
                                     "lies across \"" + other.label->text + "\" of " + other.label->object().path()});
                    break;
                }
            all.push_back(print);
        }
        for (const RowList& list : componentsOf<RowList>())
            if (list.isActive() && list.count() == 0 && !hasText(list))
                found.push_back({&list.object(), "", "is an empty list without a word"});
        return found;
    }

    // Returns texts that run into a button beside them.
    static std::vector<Fault> collisions() {
        std::vector<Fault> found;
        const std::vector<Press> presses = buttons();
        for (const Label& label : componentsOf<Label>()) {
            const UIRoot* root = label.object().above<UIRoot>();
            if (!label.isActive() || label.text.empty() || label.finalAlpha() < 0.1f || !root || isInWorld(label))
                continue;
            const Print print(label, *root);
            const auto press = std::ranges::find_if(presses, [&](auto& one) { return runsInto(print, one); });
            if (press != presses.end())
                found.push_back({&label.object(), label.text, "runs into " + press->button->object().path()});
        }
        return found;
    }

private:
    static constexpr float Smallest = 14, SmallestNumber = 12.5f; // height of letters on a screen that is 720 high

    // The place of a text, in units of the screen's root.
    struct Print {
        const Label* label;
        const UIRoot* root;
        Matrix toScreen;
        float size = 0; // height of the letters
        Rect place;

        Print(const Label& label, const UIRoot& root)
            : label(&label), root(&root), toScreen(between(label.object(), root.object())) {
            const TextLayout& layout = label.layout();
            size = layout.fontSize() * std::hypot(toScreen.m[4], toScreen.m[5]);
            const Vector2 corner = label.textCorner();
            float left = 1e9f, right = -1e9f;
            for (auto& line : layout.lines()) {
                left = std::min(left, line.left);
                right = std::max(right, line.left + line.width);
            }
            place = onScreen({corner.x + left, corner.y - layout.size().y, right - left, layout.size().y});
        }
        Rect onScreen(const Rect& rect) const {
            const Vector3 low = toScreen.point({rect.x, rect.y, 0}),
                          high = toScreen.point({rect.right(), rect.top(), 0});
            return {std::min(low.x, high.x), std::min(low.y, high.y), std::abs(high.x - low.x),
                    std::abs(high.y - low.y)};
        }
        bool isTurned() const { return std::abs(toScreen.m[1]) > 0.01f * std::abs(toScreen.m[0]); }
    };

    static bool isInWorld(const Label& label) {
        const Panel* panel = label.object().above<Panel>();
        return panel && panel->inWorld;
    }
    static const Panel* clipping(const Object& object) {
        for (const Object* above = &object; above; above = above->parent())
            if (const Panel* panel = above->component<Panel>(); panel && panel->isClipped()) return panel;
        return nullptr;
    }
    static bool moves(const Label& label) {
        return label.object().above<Follow>() || label.object().path().find("/Units/") != std::string::npos;
    }
    // Returns the widget behind a text: the nearest ancestor that shows something. Null: there is none on this panel.
    static const Widget* ground(const Label& label) {
        for (const Object* above = label.object().parent(); above; above = above->parent()) {
            if (above->component<Panel>() || above->component<UIRoot>()) return nullptr;
            const Widget* widget = above->component<Widget>();
            if (widget && widget->isEnabled() && !above->exactComponent<Widget>() && widget->extent().x > 0)
                return widget;
        }
        return nullptr;
    }

    // Whether the player sees a text in place of an empty list. Also true if something covers the list.
    static bool hasText(const RowList& list) {
        const Panel* panel = clipping(list.object());
        if (!panel) return true;
        const Rect place = Touches::screenRect(*panel);
        const Object* touched = Touches::at(place.centre());
        const Panel* above = touched ? touched->above<Panel>() : nullptr;
        if (above && above->depth > panel->depth && !panel->object().isBelow(above->object())) return true;
        // Only texts in `sheet` count, since other texts may be hidden behind the list's panel.
        const Object* frame = panel->object().parent();
        const Object* sheet = frame ? frame->parent() : nullptr;
        for (const Label* label : sheet ? sheet->allBelow<Label>() : std::vector<Label*>())
            if (label->isActive() && !label->text.empty() && place.contains(Touches::screenRect(*label).centre()))
                return true;
        return !sheet;
    }

    static bool isDigit(char32_t c) { return c >= '0' && c <= '9'; }
    static bool isHan(char32_t c) { return c >= 0x4E00 && c <= 0x9FFF; }

    // Whether the text has "+0" or "-0". Texts such as "+0%", "+0.5" and "2-0" don't count.
    static bool countsNothing(const std::string& text) {
        for (size_t at = text.find('0'); at != std::string::npos; at = text.find('0', at + 1)) {
            const char next = at + 1 < text.size() ? text[at + 1] : ' ';
            const bool isSigned = at > 0 && (text[at - 1] == '+' || text[at - 1] == '-');
            const bool isRange = at > 1 && text[at - 1] == '-' && std::isalnum(text[at - 2]);
            if (isSigned && !isRange && next != '%' && next != '.' && next != ',' && !std::isdigit(next)) return true;
        }
        return false;
    }
    static std::string judge(const Print& print) {
        const Label& label = *print.label;
        const TextLayout& layout = label.layout();
        if (label.text.find(' ') == std::string::npos && label.text.find('_') != std::string::npos &&
            !label.object().above<TextInput>())
            return "looks like a key";
        if (countsNothing(label.text)) return "adds or takes nothing";
        // A label that shows only the first line of a longer text may cut it.
        const bool isPreview = label.overflow == TextOverflow::Clamp && label.maximumLines == 1;
        if (layout.isCut() && !isPreview) return "is broken off";
        for (auto& line : layout.lines())
            if (line.from > 0 && line.from < line.to && isDigit(layout.shown()[static_cast<size_t>(line.from) - 1]) &&
                isHan(layout.shown()[static_cast<size_t>(line.from)]))
                return "tears a number from what it counts";
        for (auto& line : layout.lines())
            if (line.from > 1 && layout.shown()[static_cast<size_t>(line.from) - 2] == '+') return "ends a line with +";
        if (print.size < (layout.shown().size() < 9 ? SmallestNumber : Smallest))
            return format("is only {0:F1} high", print.size);
        if (layout.shrunk() < 0.65f && print.size < 20) return format("was shrunk to {0:F2}", layout.shrunk());
        if (print.isTurned()) return "";
        const float slack = print.size * 0.25f;
        const Rect box = print.onScreen(label.rect());
        if (label.width > 0 && print.place.width > box.width + slack) return "is wider than its box";
        if (label.height > 0 && print.place.height > box.height + slack * 2) return "is higher than its box";
        if (clipping(label.object()) || moves(label)) return "";
        const Vector2 half = print.root->size() / 2;
        const Rect screen{-half.x, -half.y, half.x * 2, half.y * 2};
        if (!isWithin(print.place, screen, slack))
            return format("leaves the screen at {0:F0},{1:F0}", print.place.x, print.place.y);
        const Widget* under = ground(label);
        if (!under) return "";
        const Matrix toRoot = between(under->object(), print.root->object());
        const Rect there = under->rect();
        const Vector3 low = toRoot.point({there.x, there.y, 0}), high = toRoot.point({there.right(), there.top(), 0});
        const Rect frame{low.x, low.y, high.x - low.x, high.y - low.y};
        const Vector2 middle = print.place.centre();
        // Widgets up to 90 wide are icons: a number on an icon may be wider than the icon.
        const bool standsOn = frame.contains(middle) && frame.width > 90;
        if (standsOn && (print.place.x < frame.x - 2 || print.place.right() > frame.right() + 2))
            return "is wider than " + under->object().name();
        return "";
    }
    // A button, and its place in units of the screen's root.
    struct Press {
        const Button* button;
        const Panel* panel;
        Rect place;
    };
    static std::vector<Press> buttons() {
        std::vector<Press> found;
        for (const Button& button : componentsOf<Button>()) {
            const Widget* widget = button.object().component<Widget>();
            const UIRoot* root = button.object().above<UIRoot>();
            if (!button.isActive() || !widget || !root || widget->finalAlpha() < 0.1f) continue;
            const Matrix toRoot = between(button.object(), root->object());
            const Rect there = widget->rect();
            const Vector3 low = toRoot.point({there.x, there.y, 0}),
                          high = toRoot.point({there.right(), there.top(), 0});
            found.push_back({&button, button.object().above<Panel>(), {low.x, low.y, high.x - low.x, high.y - low.y}});
        }
        return found;
    }
    // Whether a text runs into a button. A text that lies completely on the button belongs to the button.
    static bool runsInto(const Print& print, const Press& press) {
        const Object& button = press.button->object();
        const Object& label = print.label->object();
        if (print.isTurned() || press.panel != label.above<Panel>() || label.isBelow(button) || button.isBelow(label) ||
            print.label->layout().shown().size() < 3 || moves(*print.label))
            return false;
        const Vector2 low{std::max(print.place.x, press.place.x), std::max(print.place.y, press.place.y)};
        const Vector2 high{std::min(print.place.right(), press.place.right()),
                           std::min(print.place.top(), press.place.top())};
        const float width = high.x - low.x;
        if (width < 4 || width > print.place.width - 4 || high.y - low.y < 0.45f * print.size) return false;
        const Object* there = touched(print, (low + high) / 2);
        const Object* middle = touched(print, print.place.centre());
        const bool isCovered = middle && button.isBelow(*middle) && !label.isBelow(*middle);
        return there && (there == &button || there->isBelow(button)) && !isCovered;
    }
    static const Object* touched(const Print& print, Vector2 place) {
        const Vector2 size{static_cast<float>(Graphics::width()), static_cast<float>(Graphics::height())};
        return Touches::at(size / 2 + place * (size.y / print.root->size().y));
    }
    static bool isWithin(const Rect& inner, const Rect& outer, float slack) {
        return inner.x >= outer.x - slack && inner.right() <= outer.right() + slack && inner.y >= outer.y - slack &&
               inner.top() <= outer.top() + slack;
    }
    // Whether two texts of the same panel and the same background overlap.
    static bool cross(const Print& one, const Print& other) {
        if (one.isTurned() || other.isTurned() ||
            one.label->object().above<Panel>() != other.label->object().above<Panel>())
            return false;
        if (moves(*one.label)) return false;
        const float width = std::min(one.place.right(), other.place.right()) - std::max(one.place.x, other.place.x);
        const float height = std::min(one.place.top(), other.place.top()) - std::max(one.place.y, other.place.y);
        return width > 6 && height > 0.45f * std::min(one.size, other.size) &&
               ground(*one.label) == ground(*other.label);
    }
};

} // namespace game
