#include "client/heroes/ShownFigure.h"

#include "client/battle_view/SetupEnvironmentMaterial.h"
#include "client/lobby/ModelTouchAnimSlot.h"
#include "engine/core/World.h"

namespace game {

Object& showFigure(Object& source, Object& place, const Ref<Object>& effect) {
    const Transform& spot = place.transform();
    if (effect)
        clone(*effect, spot.position() + effect->transform().position(),
              spot.rotation() * effect->transform().rotation())
            .destroyAfter(5);
    Object& figure = clone(source, place);
    figure.transform().setLocalPosition({});
    figure.need<SetupEnvironmentMaterial>();
    figure.need<ModelTouchAnimSlot>();
    figure.show();
    return figure;
}

} // namespace game
