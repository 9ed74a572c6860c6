#pragma once

#include <vector>

#include "client/battle_ui/result/ResultScript.h"

namespace engine {
class Sprite;
}

namespace game {

class Actor;

// The scene behind a result. The party cheers and hugs its healer, or one helps another up before those who have won. The
// template says who does what: each figure gets a copy of one of these roles.
class ResultStage : public Component {
public:
    Ref<Label> nearMiss; // after a defeat: see whatWasMissing
    Ref<Localized> defeat; // its title

    std::vector<Ref<Sprite>>
        stars; // for the difficulties that the player has cleared; only stages of the story have them

    std::vector<Ref<Actor>> winners, losers, victors; // the last ones have beaten the party
    Ref<Actor> tallWinner; // below the stars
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
    // Gives one his role, and another one comes close to him with the other role.
    void BringTogether(size_t whom, const Ref<Actor>& his, const Ref<Actor>& role);
    void GiveRole(size_t who, const Ref<Actor>& role);

    std::vector<Ref<Object>> places; // of the last row, each with its figure
    std::vector<Ref<Object>> actors; // all places
};

} // namespace game
