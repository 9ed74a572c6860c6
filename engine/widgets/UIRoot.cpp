#include "engine/widgets/UIRoot.h"

#include <algorithm>

#include "engine/draw/Graphics.h"

namespace engine {

static Vector2 sizeOf(float width, float height, bool fitsWidth, bool fitsHeight) {
    float shape =
        static_cast<float>(std::max(Graphics::width(), 1)) / static_cast<float>(std::max(Graphics::height(), 1));
    float high = height;
    if (fitsWidth) high = fitsHeight ? std::max(height, width / shape) : width / shape;
    return {high * shape, high};
}

Vector2 UIRoot::size() const {
    return sizeOf(static_cast<float>(std::max(manualWidth, 1)), static_cast<float>(std::max(manualHeight, 1)),
                  fitsWidth, fitsHeight);
}

Vector2 UIRoot::sizeFor(const Object& object) {
    const UIRoot* root = object.above<UIRoot>();
    return root ? root->size() : sizeOf(1280, 720, true, true);
}

float UIRoot::pixelsFor(const Object& object) {
    return static_cast<float>(std::max(Graphics::height(), 1)) / sizeFor(object).y;
}

void UIRoot::scale() { transform().setLocalScale(Vector3::one() * (2 / size().y)); }

REGISTER(UIRoot, Component) { FIELDS(manualWidth, manualHeight, fitsWidth, fitsHeight); }

} // namespace engine
