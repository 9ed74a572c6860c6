#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {

class Label;

// A value and what it becomes: "Attack  890 > 942". The new value has the colour of a gain or a loss. An unchanged value
// stands alone.
class ValueRow : public Component {
public:
    Ref<Label> before, after;
    Ref<Label> alone; // shows an unchanged value in place of `after`; null: `after` does
    Ref<Object> arrow; // shown with `before`
    Ref<Label> increase; // for those who fill the row: by how much the value rises
    Color same, gain, loss; // of `after`

    void show(int64_t value) { show(value, value); }
    void show(int64_t before, int64_t after);
    // For values that are written in another way, such as "28%". change: above 0 a gain, below 0 a loss.
    void show(const std::string& before, const std::string& after, int change);
    bool isChanged() const { return hasChange; }

private:
    bool hasChange = false;
};

} // namespace engine
