#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {

class Label;

// Shows a value before and after a change: "Attack  890 > 942". The new value has the colour of a gain or a loss. An
// unchanged value is shown only once.
class ValueRow : public Component {
public:
    Ref<Label> before, after;
    Ref<Label> alone; // shows an unchanged value in place of `after`; null: `after` shows it
    Ref<Object> arrow; // shown with `before`
    Ref<Label> increase; // filled by other code: how much the value rises
    Color same, gain, loss; // colours of `after`

    void show(int64_t value) { show(value, value); }
    void show(int64_t before, int64_t after);
    // Shows texts instead of whole numbers, for example "28%". `change` is above 0 for a gain, and below 0 for a loss.
    void show(const std::string& before, const std::string& after, int change);
    bool isChanged() const { return hasChange; }

private:
    bool hasChange = false;
};

} // namespace engine
