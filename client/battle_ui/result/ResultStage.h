#pragma once

#include <vector>

#include "client/battle_ui/result/ResultScript.h"

namespace engine {
class Sprite;
}

namespace game {

class Actor;

// The scene behind a result. After a victory the party cheers, and somebody hugs the healer. After a defeat one hero
// helps another one up, in front of the enemies who have won. The template sets the roles: each figure, the model of a
// hero or an enemy, gets a copy of one role.
class ResultStage : public Component {
public:
    Ref<Label> nearMiss; // after a defeat: how much health the last enemy had left, for example
    Ref<Localized> defeat; // the title after a defeat

    // One for each difficulty, bright if the player has won the stage on it. Hidden outside the story.
    std::vector<Ref<Sprite>> stars;

    std::vector<Ref<Actor>> winners, losers, victors; // victors: enemies who have beaten the party
    Ref<Actor> tallWinner; // role of tall heroes who stand below the stars: it has no jumps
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
    // Moves a neighbour close to the figure, and gives each of the two a role.
    void BringTogether(size_t figure, const Ref<Actor>& itsRole, const Ref<Actor>& neighboursRole);
    void GiveRole(size_t who, const Ref<Actor>& role);

    std::vector<Ref<Object>> places; // positions in the row that was made last; each has a figure as its child
    std::vector<Ref<Object>> allPlaces; // positions in all rows
};

} // namespace game
