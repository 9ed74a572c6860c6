#pragma once

#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

class Label;

// A line that the player writes. A click on it opens the keyboard or the input method; Enter hands the text
// in; a touch elsewhere or the back key ends it.
class TextInput : public Component {
public:
    Ref<Label> label;        // shows the text; none: the first one below
    std::string placeholder; // a key, or a plain text: what the label shows while nothing is written
    Color placeholderColor{0.5f, 0.45f, 0.4f, 1};
    std::optional<Color> textColor; // none: the label's own
    int limit = 0;                  // characters; 0: any number
    bool digitsOnly = false;
    std::string savedAs; // a key of the settings under which the text is kept
    Event onSubmit;      // with the text
    Event onChange;      // with the text

    const std::string& text() const { return text_; }
    void set(std::string text); // cut to what may be written
    bool isWriting() const { return writing == this; } // the keyboard is its own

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
    void show();
    std::string allowed(const std::string& text) const;

    std::string text_;
    int caret = 0; // characters before it
    double since = 0;
    Ref<Object> caretLine, composedLine;
    static inline Ref<TextInput> writing;
};

} // namespace engine
