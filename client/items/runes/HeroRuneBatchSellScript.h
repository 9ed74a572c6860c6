#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

namespace game {

class HeroRuneScript;

// Sells all runes of the chosen grades that are neither worn nor locked.
class HeroRuneBatchSellScript : public Component {
public:
    // Set by the template.
    std::vector<Ref<Toggle>> Grades; // from NORMAL to LEGEND
    Ref<Label> SelectedCount, TotalPrice;
    Ref<HeroRuneScript> RuneScript;

    void Initialize();
    void OnSelectedGradeChanged(Toggle* toggle);
    void OnSell();
    void OnClose();

private:
    std::vector<int64_t> Chosen() const;
    Task<> SellProcess();
    bool isSelling = false;
};

} // namespace game
