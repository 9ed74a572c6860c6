#pragma once

#include <vector>

#include "client/records/CharacterInformation.h"
#include "engine/base/Box.h"
#include "engine/core/Component.h"

namespace game {

class CharacterSlot;

// Fills the grid on its object with an entry for each hero.
class CharacterGridScript : public Component {
public:
    Ref<CharacterSlot> SlotBase; // the first entry; the others are copies of it

    void UpdateGrid(const std::vector<Shared<CharacterInformation>>& heroes);
    void UpdateGrid(const std::vector<Shared<CharacterStatInfo>>& stats);
    Box GetBounds() const; // a box around all widgets of the grid, in world coordinates

private:
    template <class Entry>
    void Fill(const std::vector<Entry>& entries);
    std::vector<Ref<Object>> others;
};

} // namespace game
