#include "engine/widgets/ValueRow.h"

#include "engine/base/Format.h"
#include "engine/widgets/Set.h"

namespace engine {

void ValueRow::show(int64_t from, int64_t to) {
    show(format("{0:N0}", from), format("{0:N0}", to), to > from ? 1 : to < from ? -1 : 0);
}

void ValueRow::show(const std::string& from, const std::string& to, int change) {
    hasChange = change != 0;
    setText(before, from);
    setText(after, to);
    setColor(after, change > 0 ? gain : change < 0 ? loss : same);
    setShown(before, change != 0);
    setShown(arrow, change != 0);
    if (!alone) return;
    setText(alone, to);
    setShown(alone, change == 0);
    setShown(after, change != 0);
}

REGISTER(ValueRow, Component) { FIELDS(before, after, alone, arrow, increase, same, gain, loss); }

} // namespace engine
