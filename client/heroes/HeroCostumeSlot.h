#pragma once

#include "client/data/Row.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
} // namespace engine

namespace game {

class CharacterInformation;
class HeroSlot;
struct CHeroCostumeData;

// A costume in the list of the wardrobe: the hero in it, its name, and what it adds.
class HeroCostumeSlot : public Component {
public:
    // Set by templates.
    Ref<HeroSlot> heroSlot;
    Ref<Object> selected, lockObj; // worn; not owned
    Ref<Label> costumeName;
    Ref<Grid> grid;
    Ref<Object> statBase; // a line of the grid, with the labels StatName and StatValue

    void Initialize(const CharacterInformation& charInfo, const Row<CHeroCostumeData>& costumeData); // null: basic look
    void OnSelected(bool bSelected) const;
    void LockSlot(bool bLock); // takes no touches
    void AddStat(const std::string& Name, int value);
    int costumeID() const { return costumeDataID; }

private:
    int costumeDataID = 0;
};

} // namespace game
