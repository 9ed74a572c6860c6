#pragma once

#include <vector>

#include "client/battle_ui/ResultScript.h"

namespace engine {
class Sprite;
}

namespace game {

// The scene behind a result. The party cheers, or it hangs its heads before those who have won.
class ResultStage : public Component {
public:
    Ref<Label> nearMiss; // after a defeat: how much health the strongest enemy had left
    Ref<Localized> defeat; // its title

    std::vector<Ref<Sprite>>
        stars; // for the difficulties that the player has cleared; only stages of the story have them

    void Show(ResultScript::eRESULT outcome, const ResultPendingInfo& info);

    void onDestroyed() override;

private:
    void ShowStars(const ResultPendingInfo& info);
    Task<> ShowWinners(ResultPendingInfo info);
    void ShowParty(const ResultPendingInfo& info, float middle, float width, bool isWon);
    void ShowEnemies();
    void PlaceRow(std::vector<Object*> figures, float middle, float width, bool isWon);
    Task<> Cheer(Ref<Object> figure, float delay);

    std::vector<Ref<Object>> actors;
};

} // namespace game
