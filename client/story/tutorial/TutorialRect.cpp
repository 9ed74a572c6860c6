#include "client/story/tutorial/TutorialRect.h"

#include "client/ui/MessageBox.h"
#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Material.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/Touches.h"

namespace game {

void TutorialRect::onCreated() { myTex = object().component<TextureWidget>(); }

void TutorialRect::onLateFrame() {
    if (!myTex || !TargetSpr || !myTex->material) return;
    Rect seen = Touches::screenRect(*TargetSpr);
    // In a message box, the whole message stays bright, so that the player can read it.
    if (const MessageBox* question = object().above<MessageBox>()) {
        const float margin = myTex->material->number("_Wider") * static_cast<float>(Graphics::height());
        seen = Touches::screenRect(*question->object().find("Box")->component<Widget>()).grown(-margin);
    }
    myTex->material->set("_Rect", Vector4{seen.x, seen.y, seen.width, seen.height});
    myTex->redraw();
}

REGISTER(TutorialRect, Component) { FIELDS(TargetSpr); }

} // namespace game
