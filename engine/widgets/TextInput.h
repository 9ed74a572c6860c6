#pragma once

#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

class Label;

// A text that the player edits. A click starts editing and opens the on-screen keyboard or the input method; Enter
// submits the text; a touch elsewhere or the back key ends editing.
class TextInput : public Component {
public:
    Ref<Label> label;        // shows the text; null: the first label below
    std::string placeholder; // a key or plain text that the label shows while the text is empty
    Color placeholderColor{0.5f, 0.45f, 0.4f, 1};
    std::optional<Color> textColor; // unset: the colour of the label
    int limit = 0;                  // of characters; 0: none
    bool digitsOnly = false;
    bool manyLines = false; // Enter begins a new line instead
    std::string savedAs; // settings key under which the text is stored
    Event onSubmit;      // with the text
    Event onChange;      // with the text

    const std::string& text() const { return text_; }
    void set(std::string text); // removes what the limits do not allow
    bool isWriting() const { return writing == this; }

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
    void readKeys();
    void write(const std::string& typed);
    void change(std::string to);
    void moveLines(int down);
    void show();
    std::string allowed(const std::string& text) const;

    std::string text_;
    int caret = 0; // characters before it
    double since = 0;
    Ref<Object> caretLine, composedLine;
    static inline Ref<TextInput> writing;
};

} // namespace engine
