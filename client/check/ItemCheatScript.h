#pragma once

#include <vector>

#include "client/check/CheatPanel.h"

namespace game {

class ItemCheatSortScript;

// Gives developers a piece of equipment of their choice, in the equipment screen of a hero.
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
