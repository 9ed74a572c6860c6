#pragma once

#include <vector>

#include "client/check/CheatPanel.h"

namespace game {

class ItemCheatSortScript;

// Grants a piece of equipment, in the equipment screen of a hero.
class ItemCheatScript : public CheatPanel {
public:
    ItemCheatScript() { highestLevel = 10; }

    std::vector<Ref<ItemCheatSortScript>> ItemSortScripts;

    void OpenButton() override;
    void BuildCheat();

private:
    Task<> Reload() override;
    void RefreshScreen() override;
};

} // namespace game
