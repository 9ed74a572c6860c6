/*
 * Builds a grid of hero entries from one template entry and measures its extent. Both overloads of
 * UpdateGrid share Fill, which destroys the old copies, uses SlotBase for the first hero and
 * clones it for the others.
 */
#include "client/heroes/CharacterGridScript.h"

#include "client/heroes/CharacterSlot.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Format.h"
#include "engine/core/World.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Widget.h"

namespace game {

template <class Entry>
void CharacterGridScript::Fill(const std::vector<Entry>& entries) {
    for (auto& other : others)
        if (other) other->destroy();
    others.clear();
    if (!SlotBase) return;
    // Clears the party label, which no Initialize of the slot touches, before copies are made of
    // it.
    SlotBase->Reset();
    SlotBase->object().show(!entries.empty());
    // Three heroes give Hero00, which is SlotBase itself, and the copies Hero01 and Hero02. Only
    // copies go into `others`, so SlotBase is never destroyed.
    for (size_t i = 0; i < entries.size(); i++) {
        Object& object = i == 0 ? SlotBase->object() : cloneBeside(SlotBase->object());
        if (i > 0) others.emplace_back(object);
        object.setName(format("Hero{0:D2}", static_cast<int>(i)));
        object.component<CharacterSlot>()->Initialize(entries[i]);
    }
    if (Grid* grid = object().component<Grid>()) grid->RepositionLater();
}

void CharacterGridScript::UpdateGrid(const std::vector<Shared<CharacterInformation>>& heroes) { Fill(heroes); }
void CharacterGridScript::UpdateGrid(const std::vector<Shared<CharacterStatInfo>>& stats) { Fill(stats); }

Box CharacterGridScript::GetBounds() const {
    // Starts empty, so that the world's origin doesn't slip into the box. Without widgets, the
    // result is a box of no size at the grid's position.
    std::optional<Box> bounds;
    for (Widget* widget : object().allBelow<Widget>())
        for (Vector3 corner : widget->worldCorners()) bounds = bounds ? bounds->with(corner) : Box{corner, corner};
    return bounds.value_or(Box{transform().position(), transform().position()});
}

REGISTER(CharacterGridScript, Component) { FIELDS(SlotBase); }

} // namespace game
