#pragma once

#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

class Label;

// Shows the chosen one of several texts. A click opens a list of all texts.
class PickList : public Component {
public:
    std::vector<std::string> items; // localization keys or plain texts
    Ref<Label> label;               // shows the chosen text
    Ref<Object> list;               // shown while the player chooses a text; its panel must cover other widgets
    Ref<Object> row;                // a child of `list` with a label; copied for each text
    float rowHeight = 48;
    EventWith<std::string> onChange; // passes the chosen text

    const std::string& value() const { return value_; }
    void set(const std::string& item); // raises onChange if the value differs
    void Clear();
    void Add(const std::string& item);

    void Open();
    void Close();
    bool isOpen() const;
    void OnClick();
    void OnLocalize(); // called when the language has changed

    void onCreated() override;
    void onFrame() override;
    void onDisabled() override { Close(); }

    struct Fields;

private:
    std::string value_;
    std::vector<Ref<Object>> rows;
    int oneRow = 0; // height of the whole `list` when it has one row; 0: not measured yet
};

} // namespace engine
