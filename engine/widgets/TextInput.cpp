#include "engine/widgets/TextInput.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/store/Settings.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/Touches.h"

namespace engine {

void TextInput::onCreated() {
    if (!label) label = object().below<Label>(Hidden::Include);
    if (label) {
        label->codes = false; // shows what the player types literally
        if (!textColor) textColor = label->color;
    }
    if (!savedAs.empty()) text_ = allowed(Settings::text(savedAs, text_));
    show();
}

// The text without characters that the field does not accept, cut to its limit.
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
    since = realTimeExact();
    show();
    if (!isNew) return;
    if (!savedAs.empty()) Settings::setText(savedAs, text_);
    onChange.raise(text_);
}

void TextInput::OnClick() {
    if (!isEnabled()) return;
    if (writing && writing != this) writing->Leave();
    writing = this;
    since = realTimeExact();
    caret = characterCount(text_);
    if (label && !text_.empty()) {
        Vector2 place = label->transform().toLocal(Touches::worldPoint(Input::pointer(), label->object())).xy() -
                        label->textCorner();
        caret = label->layout().characterAt(place);
    }
    const Widget* field = object().component<Widget>();
    Input::startText(field ? Touches::screenRect(*field) : Rect());
    show();
}

void TextInput::Leave() {
    if (writing != this) return;
    writing = nullptr;
    Input::stopText();
    show();
}

void TextInput::Submit() { onSubmit.raise(text_); }

void TextInput::onFrame() {
    if (writing != this) return;
    if (Input::pointerWentDown() && Touches::hovered() != &object()) return Leave();
    if (!Input::typed().empty()) write(Input::typed());
    if (Input::composing().empty()) readKeys();
    show();
}

void TextInput::write(const std::string& typed) {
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
    caret = layout.characterAt(layout.caret(caret) + middle);
}

void TextInput::readKeys() {
    for (Key key : std::vector<Key>(Input::struck())) {
        int end = characterCount(text_);
        auto cut = [&](int from) {
            if (from < 0 || from >= end) return;
            caret = from;
            change(characters(text_, 0, from) + characters(text_, from + 1));
        };
        switch (key) {
            case Key::Left: caret = std::max(caret - 1, 0); break;
            case Key::Right: caret = std::min(caret + 1, end); break;
            case Key::Up: moveLines(-1); break;
            case Key::Down: moveLines(1); break;
            case Key::Home: caret = 0; break;
            case Key::End: caret = end; break;
            case Key::Backspace: cut(caret - 1); break;
            case Key::Delete: cut(caret); break;
            case Key::Back: Leave(); break;
            case Key::Enter:
                if (manyLines) {
                    write("\n");
                    break;
                }
                Leave();
                Submit();
                break;
            default: continue;
        }
        Input::use(key);
        since = realTimeExact();
        if (writing != this) return;
    }
}

// ---- Appearance ----

void TextInput::show() {
    if (!label) return;
    std::string composed = writing == this ? Input::composing() : std::string();
    bool isEmpty = text_.empty() && composed.empty();
    label->text = isEmpty ? localized(placeholder) : characters(text_, 0, caret) + composed + characters(text_, caret);
    label->color = isEmpty ? placeholderColor : textColor.value_or(Color());
}

void TextInput::onLateFrame() {
    if (!label) return;
    bool writes = writing == this;
    auto line = [&](Ref<Object>& object, bool shown, float from, float to, float y, int width, int height) {
        if (!object && !shown) return;
        if (!object) {
            object = label->object().addChild("Caret");
            object->add<TextureWidget>().texture = Texture::white();
        }
        object->show(shown);
        auto& box = *object->component<TextureWidget>();
        box.color = textColor.value_or(Color());
        box.width = width > 0 ? width : std::max(roundToInt(to - from), 1);
        box.height = height;
        object->transform().setLocalPosition({(from + to) / 2, y, 0});
    };
    const TextLayout& layout = label->layout();
    Vector2 corner = label->textCorner();
    bool isEmpty = text_.empty() && Input::composing().empty();
    int composing = writes ? characterCount(Input::composing()) : 0, at = isEmpty ? 0 : caret;
    Vector2 from = corner + layout.caret(at), to = corner + layout.caret(at + composing);
    Vector2 end = corner + layout.caret(at + (composing > 0 ? Input::composingCaret() : 0));
    bool blinks = std::fmod(realTimeExact() - since, 1.0) < 0.55;
    line(caretLine, writes && blinks, end.x, end.x, end.y + layout.lineHeight() / 2, 2,
         roundToInt(layout.lineHeight() * 0.8f));
    line(composedLine, composing > 0, from.x, to.x, from.y + 2, 0, 2);
}

struct TextInput::Fields {
    static constexpr auto text = &TextInput::text_;
};

REGISTER(TextInput, Component) {
    FIELDS(label, placeholder, placeholderColor, textColor, limit, digitsOnly, manyLines, savedAs, onSubmit, onChange);
    to.field("text", TextInput::Fields::text);
    OPERATIONS(OnClick, Submit, Leave, OnLocalize);
}

} // namespace engine
