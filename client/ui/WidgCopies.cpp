/*
 * Makes a label, a widget's picture or a text in the world match another one of its kind. The
 * cloning components copy chosen fields when their object is enabled, the label also in each late
 * frame if isAlwaysUpdate is set. The three others compare a single field in each late frame
 * through follow(). Data flows one way, and without a counterpart nothing changes.
 */
#include "client/ui/WidgCopies.h"

#include "engine/core/Object.h"
#include "engine/draw/WorldText.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

// Takes the font whatever isCloneFont says; Copy() hands over only size and style.
void Widg_Clone_Label::onStarted() {
    Label* label = object().component<Label>();
    if (label && source) label->font = source->font;
}

void Widg_Clone_Label::onLateFrame() {
    if (isAlwaysUpdate) Copy();
}

void Widg_Clone_Label::Copy() {
    Label* label = object().component<Label>();
    if (!label || !source) return;
    if (isClonePivot) label->movePivot(source->pivot);
    // Comes after the pivot, so the copied position has the last word. It is a world position,
    // while the scale below is local.
    if (isClonePosition) transform().setPosition(source->transform().position());
    if (isCloneScale) transform().setLocalScale(source->transform().localScale());
    if (isCloneText) label->text = source->text;
    if (isCloneFont) {
        label->size = source->size;
        label->bold = source->bold;
        label->italic = source->italic;
    }
    if (isCloneColor) {
        label->color = source->color;
        label->lowerColor = source->lowerColor;
    }
}

// Defined here because deleting own needs the full Material, which the header only declares.
Widg_CloneTexture::Widg_CloneTexture() = default;
Widg_CloneTexture::~Widg_CloneTexture() = default;

void Widg_CloneTexture::onEnabled() {
    TextureWidget* widget = object().component<TextureWidget>();
    if (!widget || !target) return;
    widget->texture = target->texture;
    widget->uv = target->uv;
    widget->kind = target->kind;
    widget->flip = target->flip;
    if (withColor) widget->color = target->color;
    if (withMaterial) {
        widget->material = target->material;
    } else if (withShader && widget->material && target->material && target->material->shader()) {
        // Reached only without withMaterial. The copy keeps the new shader off other users of the
        // material, and it is made before the assignment frees the former copy.
        own = widget->material->copy();
        own->setShader(*target->material->shader());
        widget->material = *own;
    }
}

// Writes only on a difference, so an unchanged value is not assigned anew in each frame.
template <class T, class V>
static void follow(const Component& of, const Ref<T>& reference, V T::*value) {
    T* mine = of.object().component<T>();
    if (mine && reference && mine->*value != reference.get()->*value) mine->*value = reference.get()->*value;
}
void UILabelReferenced::onLateFrame() { follow(*this, ReferenceLabel, &Label::text); }
void UITextureReferenced::onLateFrame() { follow(*this, ReferenceTexture, &TextureWidget::texture); }
void TextMeshReferenced::onLateFrame() { follow(*this, ReferenceTarget, &WorldText::text); }

REGISTER(Widg_Clone_Label, Component) {
    FIELDS(source, isAlwaysUpdate, isCloneText, isCloneColor, isCloneFont, isClonePosition, isCloneScale, isClonePivot);
    OPERATIONS(Copy);
}
REGISTER(Widg_CloneTexture, Component) { FIELDS(target, withMaterial, withShader, withColor); }
REGISTER(UILabelReferenced, Component) { FIELDS(ReferenceLabel); }
REGISTER(UITextureReferenced, Component) { FIELDS(ReferenceTexture); }
REGISTER(TextMeshReferenced, Component) { FIELDS(ReferenceTarget); }

} // namespace game
