/*
 * Shows a hint in one of four prepared bubbles. Initialize restarts the timeout, picks a bubble
 * through Variant, fills in the text and fits the bubble to it. If the result leaves the screen,
 * it first undoes the mirroring and then calls itself again with an automatic choice of side. A
 * hint ends through Close, which the timer or CloseOutdated calls.
 */
#include "client/ui/TooltipBox.h"

#include <algorithm>
#include <utility>

#include "client/data/KoreanConvertUtil.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// Fitting is resolved from where the position lies on the screen; without a camera it becomes Top.
Ref<Object> TooltipBox::Variant(Vector3 position, Side side) const {
    if (side == Side::Fitting) {
        side = Side::Top;
        Object* root = UtilFunctions::GetUIRoot();
        if (Camera* camera = root ? root->below<Camera>() : nullptr) {
            const Vector3 share = camera->worldToViewport(position);
            // Later checks override earlier ones, so left and right win near the edges: a share of
            // (0.8, 0.9) first gives Bottom, then Right.
            if (share.y > 0.5f) side = Side::Bottom;
            if (share.x < 0.3f) side = Side::Left;
            if (share.x > 0.7f) side = Side::Right;
        }
    }
    return side == Side::Top ? top : side == Side::Bottom ? bottom : side == Side::Left ? left : right;
}

// Makes a bubble as large as its text. Its arrow, the object "Point", stays where it is.
static void fit(Object& bubble) {
    Label* label = bubble.below<Label>();
    Widget* ground = label ? label->object().parent()->component<Widget>() : nullptr;
    Object* point = ground ? ground->object().find("Point") : nullptr;
    if (!point) return;
    // A text of 200 by 40 gives a bubble of 264 by 88, and a tiny one gets 96 by 60.
    const Vector2 aside{32, 24}, least{96, 60}, text = label->printedSize();
    const int width = roundToInt(std::max(text.x + 2 * aside.x, least.x)),
              height = roundToInt(std::max(text.y + 2 * aside.y, least.y));
    const Vector3 middle = ground->transform().localPosition(),
                  away = middle.normalized(); // direction from the arrow to the bubble's middle, along x or y
    // Keeps the edge next to the arrow in place. With the middle at (0, 80) and a height growing
    // from 60 to 88, shift is (0, -14): the middle moves to 94 and the lower edge stays at 50. The
    // arrow moves along with its parent, so adding shift cancels that.
    const Vector3 shift =
        away * (static_cast<float>(away.x != 0 ? ground->width - width : ground->height - height) / 2);
    ground->width = width;
    ground->height = height;
    ground->transform().setLocalPosition(middle - shift);
    point->transform().setLocalPosition(point->transform().localPosition() + shift);
}

static std::pair<int, int> windowSize() { return {Graphics::width(), Graphics::height()}; }

void TooltipBox::Initialize(Vector3 position, const std::string& text, float timeout, bool TBReverse, bool LRReverse,
                            Side TBLR) {
    // Initialize can run twice for one hint, and the earlier timer must not close it.
    cancelCalls("Close");
    callLater("Close", timeout);
    sizeAtOpening = windowSize();
    Ref<Object> bubble = Variant(position, TBLR);
    for (auto& variant : {top, bottom, left, right}) setShown(variant, variant == bubble);
    if (!bubble) return;
    bubble->transform().setPosition(position);
    if (Label* label = bubble->below<Label>()) label->text = KoreanConvertUtil::ConvertPostposition(text);
    fit(*bubble);
    const auto turn = [&](bool upsideDown, bool sideways) {
        const Quaternion turned = Quaternion::euler({upsideDown ? 180.f : 0, sideways ? 180.f : 0, 0});
        bubble->transform().setRotation(turned);
        // The same half turn on the label cancels the bubble's, so the text stays readable.
        if (Label* label = bubble->below<Label>()) label->object().transform().setLocalRotation(turned);
    };
    turn(TBReverse, LRReverse);
    if ((TBReverse || LRReverse) && !IsOnScreen(*bubble)) turn(false, false);
    // The second call uses Fitting and no mirroring, so it cannot repeat itself again.
    if (TBLR != Side::Fitting && !IsOnScreen(*bubble)) Initialize(position, text, timeout);
}

bool TooltipBox::IsOnScreen(const Object& bubble) {
    const Object* root = UtilFunctions::GetUIRoot();
    if (!root) return true;
    // The bounds are relative to the root, whose middle is the origin, hence the comparison with
    // half its size.
    const Rect place = widgetBounds(bubble, *root);
    const Vector2 half = UIRoot::sizeFor(*root) / 2;
    return place.x >= -half.x && place.right() <= half.x && place.y >= -half.y && place.top() <= half.y;
}

void TooltipBox::Close() {
    object().hide();
    object().destroy();
}

void TooltipBox::CloseOutdated() {
    const bool isDismissed = Input::pointerWentDown() || Input::wentDown(Key::Back);
    for (TooltipBox& hint : componentsOf<TooltipBox>())
        if (isDismissed || hint.sizeAtOpening != windowSize()) hint.Close();
}

// Closes hints before anything else happens in the frame, because the first button that reacts to the back key hides
// the key press from everything else.
[[maybe_unused]] static const bool closesHints = [] {
    Input::addReader(&TooltipBox::CloseOutdated);
    return true;
}();

REGISTER(TooltipBox, Component) {
    FIELDS(top, bottom, left, right);
    OPERATIONS(Close);
}

} // namespace game
