#pragma once

#include <vector>

#include "client/battle_ui/result/ResultScript.h"

namespace engine {
class Sprite;
}

namespace game {

class Actor;

// The scene behind a result, which shows the heroes and enemies as figures. Each Actor below is a role: GiveRole()
// copies its gestures and mood to a figure.
class ResultStage : public Component {
public:
    Ref<Label> nearMiss; // after a defeat: how much health the last enemy had left, for example
    Ref<Localized> defeat; // the title after a defeat

    // One star for each difficulty, bright if the player has won the stage on that difficulty.
    std::vector<Ref<Sprite>> stars;

    std::vector<Ref<Actor>> winners, losers, victors; // roles of heroes who won or lost, and of enemies who won
    Ref<Actor> tallWinner; // never jumps, since he would touch the stars above him
    Ref<Actor> hug, hugged, fallen, help;

    void Show(ResultScript::eRESULT outcome, const ResultPendingInfo& info);

    void onDestroyed() override;

private:
    void ShowStars(const ResultPendingInfo& info);
    Task<> ShowHeroes(ResultPendingInfo info, bool isWon);
    void ShowParty(const ResultPendingInfo& info, float middle, float width, bool isWon);
    void ShowEnemies();
    void PlaceRow(const std::vector<Object*>& figures, float middle, float width, const std::vector<Ref<Actor>>& roles);
    void KeepBelowStars(const std::vector<Object*>& figures);
    void PutChestsBeside();
    // Moves two neighbouring figures close together and gives them roles, for example for a hug.
    void BringTogether(size_t figure, const Ref<Actor>& itsRole, const Ref<Actor>& neighboursRole);
    void GiveRole(size_t who, const Ref<Actor>& role);

    std::vector<Ref<Object>> places; // positions in the row that was made last; each has a figure as its child
    std::vector<Ref<Object>> allPlaces; // positions in all rows
};

} // namespace game
