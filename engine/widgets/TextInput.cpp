#include "engine/widgets/TextInput.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/store/Settings.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/Touches.h"

namespace engine {

void TextInput::onCreated() {
    if (!label) label = object().below<Label>(Hidden::Include);
    if (label) {
        label->codes = false; // shows codes such as [url] as they were typed
        if (!textColor) textColor = label->color;
    }
    if (!savedAs.empty()) text_ = allowed(Settings::text(savedAs, text_));
    show();
}

// Returns the text without characters that the field does not accept, cut to its limit.
std::string TextInput::allowed(const std::string& text) const {
    std::u32string kept;
    for (char32_t c : toCodePoints(text)) {
        if (limit > 0 && static_cast<int>(kept.size()) >= limit) break;
        const bool isBreak = manyLines && c == '\n';
        if (isBreak || (c >= ' ' && c != 0x7F && (!digitsOnly || (c >= '0' && c <= '9')))) kept += c;
    }
    return fromCodePoints(kept);
}

void TextInput::set(std::string text) {
    text = allowed(text);
    caret = characterCount(text);
    change(std::move(text));
}

void TextInput::change(std::string to) {
    bool isNew = to != text_;
    text_ = std::move(to);
    if (text_.empty()) isAllSelected = false;
    blinksSince = realTime();
    show();
    if (!isNew) return;
    if (!savedAs.empty()) Settings::setText(savedAs, text_);
    onChange.raise(text_);
}

void TextInput::Write() {
    if (!isActive()) return;
    // If the player clicks into the same field again, Leave() inserts the text that is still being composed.
    if (writing) writing->Leave();
    writing = this;
    blinksSince = realTime();
    caret = characterCount(text_);
    const Widget* field = object().component<Widget>();
    caretPlace = field ? Touches::screenRect(*field) : Rect();
    Input::startText(caretPlace);
    show();
}

void TextInput::OnClick() {
    Write();
    if (!isWriting() || !label || text_.empty()) return;
    const Vector2 place = label->transform().toLocal(Touches::worldPoint(Input::pointer(), label->object())).xy();
    caret = label->layout().characterAt(place - label->textCorner());
}

void TextInput::Leave() {
    if (writing != this) return;
    finishComposing();
    writing = nullptr;
    isAllSelected = false;
    Input::stopText();
    show();
}

void TextInput::Submit() {
    finishComposing();
    onSubmit.raise(text_);
}

void TextInput::finishComposing() {
    if (writing == this && !Input::composing().empty()) insert(Input::finishComposing());
}

void TextInput::onFrame() {
    if (writing != this) return;
    std::vector<Key> used;
    while (writing == this) {
        const auto stroke = Input::takeStroke();
        if (!stroke) break;
        if (read(*stroke)) used.push_back(stroke->key);
    }
    for (Key key : used) Input::use(key); // after the loop, since use() also drops the further strokes of a held key
    if (writing != this) return;
    if (Input::pointerWentDown() && Touches::hovered() != &object()) return Leave();
    show();
}

void TextInput::insert(const std::string& typed) {
    if (isAllSelected) clear();
    std::string before = characters(text_, 0, caret), after = characters(text_, caret);
    int room = limit > 0 ? limit - characterCount(text_) : INT32_MAX;
    std::string added = characters(allowed(typed), 0, std::max(room, 0));
    caret += characterCount(added);
    change(before + added + after);
}

void TextInput::moveLines(int down) {
    if (!manyLines || !label) return;
    const TextLayout& layout = label->layout();
    const Vector2 middle = {0, layout.lineHeight() * (0.5f - static_cast<float>(down))};
    // The label can show more characters than the text has: the placeholder, or text that is still being composed.
    caret = std::min(layout.characterAt(layout.caret(caret) + middle), characterCount(text_));
}

void TextInput::clear() {
    caret = 0;
    change({});
}

void TextInput::readShortcut(Key key) {
    switch (key) {
        case Key::A: isAllSelected = !text_.empty(); return;
        case Key::C:
        case Key::X:
            if (!text_.empty()) Platform::setClipboard(text_);
            if (key == Key::X) clear();
            return;
        case Key::V:
            if (const std::string copied = Platform::clipboard(); !copied.empty()) insert(copied);
            return;
        default: return;
    }
}

void TextInput::eraseAt(int at) {
    if (isAllSelected) return clear();
    if (at < 0 || at >= characterCount(text_)) return;
    caret = at;
    change(characters(text_, 0, at) + characters(text_, at + 1));
}

// Returns the caret after a step to the left (way -1) or to the right (1). In text that runs from right to left, such
// as Hebrew, a step to the right moves the caret back in the string.
static int beside(const TextLayout& layout, int caret, int way, int count) {
    const Vector2 here = layout.caret(caret);
    bool runsBack = false;
    int nearest = caret;
    float least = INFINITY;
    for (int i = 0; i <= count; i++) {
        const Vector2 there = layout.caret(i);
        if (there.y != here.y) continue;
        runsBack |= i < count && layout.caret(i + 1).y == there.y && layout.caret(i + 1).x < there.x;
        const float distance = (there.x - here.x) * static_cast<float>(way);
        if (distance > 0.01f && distance < least) {
            least = distance;
            nearest = i;
        }
    }
    return runsBack ? nearest : std::clamp(caret + way, 0, count);
}

// Moves the caret if the key is an arrow, Home or End, and ends the selection. Returns false for other keys.
bool TextInput::move(Key key) {
    switch (key) {
        case Key::Left:
        case Key::Right:
            caret =
                beside(label ? label->layout() : TextLayout(), caret, key == Key::Left ? -1 : 1, characterCount(text_));
            break;
        case Key::Up: moveLines(-1); break;
        case Key::Down: moveLines(1); break;
        case Key::Home: caret = 0; break;
        case Key::End: caret = characterCount(text_); break;
        default: return false;
    }
    isAllSelected = false;
    return true;
}

// Inserts typed text or carries out a key. Returns whether the stroke was a key that the field uses.
bool TextInput::read(const Stroke& stroke) {
    const Key key = stroke.key;
    if (key == Key::None) return insert(stroke.text), false;
    if (key >= Key::A && key <= Key::Z && stroke.withControl) readShortcut(key);
    else if (key == Key::Backspace) eraseAt(caret - 1);
    else if (key == Key::Delete) eraseAt(caret);
    else if (key == Key::Enter && manyLines) insert("\n");
    else if (key == Key::Enter || key == Key::Back) {
        if (!stroke.isRepeated) Leave();
        if (!stroke.isRepeated && key == Key::Enter) Submit();
    } else if (!move(key)) return false;
    blinksSince = realTime();
    return true;
}

// ---- Appearance ----

void TextInput::show() {
    if (!label) return;
    std::string composed = writing == this ? Input::composing() : std::string();
    bool isEmpty = text_.empty() && composed.empty();
    label->text = isEmpty ? localized(placeholder) : characters(text_, 0, caret) + composed + characters(text_, caret);
    label->color = isEmpty ? placeholderColor : textColor.value_or(Color());
}

// Shows a rectangle over the label, in the colour of the text. Without a rectangle, hides the shape.
void TextInput::mark(Ref<Object>& shape, std::optional<Rect> where, float alpha) const {
    if (!shape && !where) return;
    if (!shape) {
        shape = label->object().addChild("Mark");
        shape->add<TextureWidget>().texture = Texture::white();
    }
    shape->show(where.has_value());
    if (!where) return;
    auto& box = *shape->component<TextureWidget>();
    box.color = textColor.value_or(Color());
    box.color.a *= alpha;
    box.width = std::max(roundToInt(where->width), 1);
    box.height = roundToInt(where->height);
    shape->transform().setLocalPosition({where->centre().x, where->centre().y, 0});
}

void TextInput::onLateFrame() {
    if (!label) return;
    if (writing != this) {
        for (Ref<Object>* shown : {&caretLine, &composedLine, &selection}) mark(*shown, {});
        return;
    }
    const TextLayout& layout = label->layout();
    const float high = layout.lineHeight();
    const int composed = characterCount(Input::composing());
    const Vector2 corner = label->textCorner(), from = corner + layout.caret(caret);
    const Vector2 to = corner + layout.caret(caret + composed);
    const Vector2 end = corner + layout.caret(caret + (composed > 0 ? Input::composingCaret() : 0));
    const Rect line = {end.x - 1, end.y + high * 0.1f, 2, high * 0.8f};
    const bool blinks = std::fmod(realTime() - blinksSince, 1.0) < 0.55;
    mark(caretLine, blinks ? std::optional(line) : std::nullopt);
    const Rect under = {std::min(from.x, to.x), from.y + 1, std::abs(to.x - from.x), 2};
    mark(composedLine, composed > 0 ? std::optional(under) : std::nullopt);
    const float left = layout.lines().empty() ? 0 : layout.lines().front().left;
    const Rect all = {corner.x + left, corner.y - layout.size().y, layout.size().x, layout.size().y};
    mark(selection, isAllSelected ? std::optional(all) : std::nullopt, 0.25f);
    if (!caretLine) return;
    const Rect seen = Touches::screenRect(*caretLine->component<Widget>());
    // The margin keeps the input method's suggestions from covering the underline of the composed text.
    const Rect place = seen.grown(seen.height / 4);
    if (place != std::exchange(caretPlace, place)) Input::startText(place);
}

struct TextInput::Fields {
    static constexpr auto text = &TextInput::text_;
};

REGISTER(TextInput, Component) {
    FIELDS(label, placeholder, placeholderColor, textColor, limit, digitsOnly, manyLines, savedAs, onSubmit, onChange);
    to.field("text", TextInput::Fields::text);
    OPERATIONS(Write, OnClick, Submit, Leave, OnLocalize);
}

} // namespace engine
