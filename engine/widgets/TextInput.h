#pragma once

#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/draw/Rect.h"
#include "engine/input/Input.h"

namespace engine {

class Label;

// A text that the player edits. A click starts editing and opens the on-screen keyboard or the input method; Enter
// submits the text; a touch elsewhere or the back key ends editing. Control with C, X and V copies, cuts and pastes.
// Only the whole text can be selected, with Control and A.
class TextInput : public Component {
public:
    Ref<Label> label; // shows the text; null: the first label on the object or its children
    std::string placeholder; // localization key or plain text, shown while the field is empty
    Color placeholderColor{0.5f, 0.45f, 0.4f, 1};
    std::optional<Color> textColor; // unset: the colour of the label
    int limit = 0; // maximum number of characters; 0: no limit
    bool digitsOnly = false;
    bool manyLines = false; // Enter begins a new line instead of submitting the text
    std::string savedAs; // settings key under which the text is stored; empty: it is not stored
    EventWith<std::string> onSubmit; // passes the text
    EventWith<std::string> onChange; // passes the text

    const std::string& text() const { return text_; }
    void set(std::string text); // removes characters that the field does not accept
    bool isWriting() const { return writing == this; }

    void Write(); // starts editing at the end of the text; does nothing while the field is hidden
    void OnClick();
    void Submit();
    void Leave();
    void OnLocalize() { show(); }

    void onCreated() override;
    void onEnabled() override { show(); }
    void onStarted() override { show(); }
    void onFrame() override;
    void onLateFrame() override;
    void onDisabled() override { Leave(); }

    struct Fields;

private:
    bool read(const Stroke& stroke);
    void readShortcut(Key key);
    bool move(Key key);
    void eraseAt(int at);
    void insert(const std::string& typed);
    void finishComposing();
    void change(std::string to);
    void clear();
    void moveLines(int down);
    void show();
    void mark(Ref<Object>& shape, std::optional<Rect> where, float alpha = 1) const;
    std::string allowed(const std::string& text) const;

    std::string text_;
    int caret = 0; // number of characters before the caret
    double blinksSince = 0;
    bool isAllSelected = false;
    Ref<Object> caretLine, composedLine, selection;
    Rect caretPlace; // in pixels, as last reported to the input method
    static inline Ref<TextInput> writing;
};

} // namespace engine
