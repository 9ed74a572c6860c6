/*
 * Lines up labels in list order, each placed from the position and width of the one before. The
 * first label stays where it is and anchors the rest.
 */
#include "client/ui/parts/CSUI_RepositionLabels.h"

#include "engine/core/Object.h"
#include "engine/widgets/Label.h"

namespace game {

void CSUI_RepositionLabels::RepositionNow() {
    const Label* last = nullptr;
    for (auto& each : labels)
        with(each, [&](Label& label) {
            if (last) {
                // A label 120 wide with padding 10 puts the next one 130 further on.
                const float way = last->extent().x + padding;
                label.transform().setLocalPosition(last->transform().localPosition() + (dir == Direction::Direction_Hor
                                                                                            ? Vector3{way, 0, 0}
                                                                                            : Vector3{0, way, 0}));
            }
            last = &label;
        });
}

REGISTER(CSUI_RepositionLabels, Component) {
    FIELDS(labels, padding, dir);
    OPERATIONS(RepositionNow);
}

} // namespace game
