/*
 * Shifts the texture coordinates of the four sides by the same distance per frame. Opposite sides
 * get opposite signs, which makes the pattern run around the border. The distance follows the
 * frame's time, not the frame rate.
 */
#include "client/ui/parts/Widg_Stitche.h"

#include "engine/core/Time.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

void Widg_Stitche::onFrame() {
    const float way = frameTime() * speed;
    with(stitche_Left, [&](TextureWidget& seam) { seam.uv.y -= way; });
    with(stitche_Right, [&](TextureWidget& seam) { seam.uv.y += way; });
    with(stitche_Top, [&](TextureWidget& seam) { seam.uv.x -= way; });
    with(stitche_Bottom, [&](TextureWidget& seam) { seam.uv.x += way; });
}

REGISTER(Widg_Stitche, Component) { FIELDS(stitche_Left, stitche_Right, stitche_Top, stitche_Bottom, speed); }

} // namespace game
