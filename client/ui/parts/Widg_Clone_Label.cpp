/*
 * Copies the chosen properties from one label to another when the object is enabled and, with
 * isAlwaysUpdate, late in every frame. The font is set apart from this, in onStarted. Without an
 * own label or a source, nothing happens.
 */
#include "client/ui/parts/Widg_Clone_Label.h"

#include "engine/core/Object.h"
#include "engine/widgets/Label.h"

namespace game {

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
    // The pivot comes before the position, so that the source's position has the last word.
    if (isClonePivot) label->movePivot(source->pivot);
    // The position is not the local one, so the labels can have different parents; the scale below
    // is local.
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

REGISTER(Widg_Clone_Label, Component) {
    FIELDS(source, isAlwaysUpdate, isCloneText, isCloneColor, isCloneFont, isClonePosition, isCloneScale, isClonePivot);
    OPERATIONS(Copy);
}

} // namespace game
