#pragma once

#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

class Label;

// A control that shows one of several texts and opens a list of them below itself.
class PickList : public Component {
public:
    std::vector<std::string> items; // keys or plain texts
    Ref<Label> label;               // shows the one that was chosen
    Ref<Object> list;               // opened and closed; carries a panel above everything else
    Ref<Object> row;                // in it: what each item is made from, with a label and a button
    float rowHeight = 48;
    Event onChange; // with the text

    const std::string& value() const { return value_; }
    void set(const std::string& item); // tells a real change at once
    void Clear();
    void Add(const std::string& item);

    void Open();
    void Close();
    bool isOpen() const;
    void OnClick();
    void OnLocalize(); // the texts follow the language

    void onCreated() override;
    void onFrame() override;
    void onDisabled() override { Close(); }

    struct Fields;

private:
    std::string value_;
    std::vector<Ref<Object>> rows;
    int oneRow = 0; // height of the list with a single one
};

} // namespace engine
