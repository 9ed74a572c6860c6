#include "client/ui/TooltipBox.h"

#include "client/presentation/UtilScene.h"
#include "engine/core/Object.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"

namespace game {

Ref<Object> TooltipBox::Variant(Vector3 position, Side side) const {
    if (side == Side::Fitting) {
        side = Side::Top;
        Object* root = UtilFunctions::GetUIRoot();
        if (Camera* camera = root ? root->below<Camera>() : nullptr) {
            const Vector3 share = camera->worldToViewport(position);
            if (share.y > 0.5f) side = Side::Bottom;
            if (share.x < 0.3f) side = Side::Left;
            if (share.x > 0.7f) side = Side::Right;
        }
    }
    return side == Side::Top ? top : side == Side::Bottom ? bottom : side == Side::Left ? left : right;
}

void TooltipBox::Initialize(Vector3 position, const std::string& text, float timeout, bool TBReverse, bool LRReverse,
                            Side TBLR) {
    cancelCalls("Close");
    callLater("Close", timeout);
    Ref<Object> bubble = Variant(position, TBLR);
    for (auto& one : {top, bottom, left, right}) setShown(one, one == bubble);
    if (!bubble) return;
    bubble->transform().setPosition(position);
    const Quaternion turn = Quaternion::euler({TBReverse ? 180.f : 0, LRReverse ? 180.f : 0, 0});
    bubble->transform().setRotation(turn);
    if (Label* label = bubble->below<Label>()) {
        label->text = text;
        label->object().transform().setLocalRotation(turn);
    }
}

void TooltipBox::onFrame() {
    if (Input::pointerWentDown()) Close();
}
void TooltipBox::Close() {
    object().hide();
    object().destroy();
}

REGISTER(TooltipBox, Component) {
    FIELDS(top, bottom, left, right);
    OPERATIONS(Close);
}

} // namespace game
