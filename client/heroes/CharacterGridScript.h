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
    Ref<CharacterSlot> SlotBase; // the first entry, from which the others are made

    void UpdateGrid(const std::vector<Shared<CharacterInformation>>& heroes);
    void UpdateGrid(const std::vector<Shared<CharacterStatInfo>>& stats);
    Box GetBounds() const; // of all widgets, in the world

private:
    template <class Entry>
    void Fill(const std::vector<Entry>& entries);
    std::vector<Ref<Object>> others;
};

} // namespace game
