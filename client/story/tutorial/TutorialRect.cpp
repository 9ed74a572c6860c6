#include "client/story/tutorial/TutorialRect.h"

#include "engine/draw/Material.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/Touches.h"

namespace game {

void TutorialRect::onCreated() { myTex = object().component<TextureWidget>(); }

void TutorialRect::onLateFrame() {
    if (!myTex || !TargetSpr || !myTex->material) return;
    const Rect seen = Touches::screenRect(*TargetSpr);
    myTex->material->set("_Rect", Vector4{seen.x, seen.y, seen.width, seen.height});
    myTex->redraw();
}

REGISTER(TutorialRect, Component) { FIELDS(TargetSpr); }

} // namespace game
