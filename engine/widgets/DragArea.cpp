#include "engine/widgets/DragArea.h"

namespace engine {

void DragArea::OnDrag(Vector2 way) {
    if (isEnabled()) onDrag.raise(way);
}

REGISTER(DragArea, Component) {
    FIELDS(onDrag);
    OPERATIONS(OnDrag);
}

} // namespace engine
