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

// A costume in the list of the wardrobe: a card of the hero in this costume, its name, and the stats that it raises.
class HeroCostumeSlot : public Component {
public:
    // Set by templates.
    Ref<HeroSlot> heroSlot;
    // selected is shown while the hero wears the costume, lockObj while the player doesn't own it.
    Ref<Object> selected, lockObj;
    Ref<Label> costumeName;
    Ref<Grid> grid;
    Ref<Object> statBase; // hidden; all lines of the grid are copies of it. Has the labels StatName and StatValue

    // Shows the hero in a costume, or in his basic look if costumeData is null.
    void Initialize(const CharacterInformation& charInfo, const Row<CHeroCostumeData>& costumeData);
    void OnSelected(bool bSelected) const;
    void LockSlot(bool bLock); // shows lockObj and ignores touches
    void AddStat(const std::string& Name, const std::string& value);
    int costumeID() const { return costumeDataID; }

private:
    int costumeDataID = 0;
};

} // namespace game
