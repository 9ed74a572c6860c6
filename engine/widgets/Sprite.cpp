/*
 * Looks up a picture by name in an atlas, works out the size it asks for and draws it with the
 * look set in the fields. Sizing and painting both go through find(), which remembers the index of
 * its last hit. A picture set by showInstead() replaces only what is painted: the sizes still come
 * from `name`.
 */
#include "engine/widgets/Sprite.h"

#include "engine/base/Number.h"
#include "engine/store/Content.h"

namespace engine {

void Sprite::showInstead(const std::string& name) {
    if (name == instead) return;
    instead = name;
    redraw();
}

const Atlas::Sprite* Sprite::picture() const { return find(name); }

const Atlas::Sprite* Sprite::find(const std::string& name) const {
    if (name.empty()) return nullptr;
    // Shared by all sprites without an atlas of their own, and loaded when the first of them needs
    // it.
    static Ref<Atlas> theme;
    if (!atlas && !theme && hasAsset<Atlas>("theme")) theme = loadAsset<Atlas>("theme");
    const Atlas* from = atlas ? atlas.get() : theme.get();
    if (!from) return nullptr;
    const auto& all = from->sprites();
    // The index is only a hint. The name is compared again, so a changed name or atlas costs a
    // search but never gives a wrong picture.
    if (lastIndex < all.size() && all[lastIndex].name == name) return &all[lastIndex];
    const Atlas::Sprite* found = from->sprite(name);
    if (found) lastIndex = static_cast<size_t>(found - all.data());
    return found;
}

static Vector2 sizeOf(const Atlas::Sprite& picture) {
    return {static_cast<float>(picture.width), static_cast<float>(picture.height)};
}
Vector2 Sprite::naturalSize() const {
    const Atlas::Sprite* shown = picture();
    return shown ? sizeOf(*shown) : Vector2();
}

// A picture of 100 by 50 with width 40 and no height gives 40 by 20. With both or neither given,
// the natural size comes back unchanged.
static Vector2 inProportion(Vector2 natural, int width, int height) {
    if (width > 0 && height <= 0 && natural.x > 0)
        return {static_cast<float>(width), natural.y * static_cast<float>(width) / natural.x};
    if (height > 0 && width <= 0 && natural.y > 0)
        return {natural.x * static_cast<float>(height) / natural.y, static_cast<float>(height)};
    return natural;
}

static SpriteKind usualKind(const Atlas::Sprite& picture, float fill) {
    if (!(picture.border == Border())) return SpriteKind::Sliced;
    return fill < 1 ? SpriteKind::Filled : SpriteKind::Simple;
}

Vector2 Sprite::contentSize() const {
    const Atlas::Sprite* shown = picture();
    if (!shown) return {};
    SpriteKind used = kind.value_or(usualKind(*shown, fill));
    bool stretches = used == SpriteKind::Tiled || used == SpriteKind::Sliced;
    // Tiled and sliced pictures ignore width and height here and ask for their natural size in
    // units.
    return stretches ? sizeOf(*shown) * pixelSize : inProportion(sizeOf(*shown), width, height);
}

void Sprite::paint(Brush& brush, const Rect& where, Color tinted) {
    const Atlas::Sprite* shown = instead.empty() ? picture() : find(instead);
    if (!shown) return;
    SpriteLook look{tinted,
                    kind.value_or(usualKind(*shown, fill)),
                    flip,
                    direction,
                    clamp01(fill),
                    fillInverted,
                    pixelSize,
                    fillCentre,
                    {},
                    blend};
    look.color.a *= plateAlpha;
    // The gradient fades its upper end by both alphas and its lower end by plateAlpha alone: with
    // opaque colours, upperAlpha 0.5 and plateAlpha 0.8 give 0.4 above and 0.8 below. Without
    // lowerColor, upperAlpha has no effect.
    if (lowerColor) {
        look.color.a *= upperAlpha;
        look.lowerColor = *lowerColor * tint;
        look.lowerColor->a *= plateAlpha;
    }
    brush.sprite(*shown, where, look);
}

REGISTER(Sprite, Widget) {
    FIELDS(atlas, name, kind, flip, direction, fill, fillInverted, pixelSize, fillCentre, lowerColor, upperAlpha,
           plateAlpha, blend);
}

} // namespace engine
