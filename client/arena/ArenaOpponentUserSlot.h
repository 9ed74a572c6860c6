#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformation;
struct ArenaOpponentInformation;

// A list entry for another player in the arena: an opponent, one of the league's best, or a winner in the hall of
// honour. The screen that shows the entry handles its buttons for fights, parties and statistics.
class ArenaOpponentUserSlot : public Component {
public:
    // Set by templates; all are optional.
    Ref<TextureWidget> Face, GuildMark;
    Ref<Label> LevelLabel, NameLabel, Score, BattleRecord, GuildName;
    Ref<Object> NoGuildObj;
    // Battle is shown before the first fight, BattleAgain after a defeat or draw, BattleComplete after a victory.
    Ref<Object> Battle, BattleAgain, BattleComplete;
    Ref<Object> Visit, VisitComplete; // Visit is the button for the opponent's party; VisitComplete stays hidden
    Ref<Object> BattleStats, DrawObj;
    std::vector<Ref<Object>> Recommended;

    virtual int64_t BATTLE_TARGET() const; // ID of the latest fight between the player and this opponent; 0: none
    virtual void Initialize(const Shared<ArenaOpponentInformation>& player);

    const Shared<ArenaOpponentInformation>& ARENAINFO() const { return currentInfo; }
    int64_t TARGET() const; // the opponent's player ID
    std::string LEADER_FACE() const;
    bool REVENGE_FINISHED() const;
    bool CanFight() const; // whether a button for a fight is shown
    void Recommend(bool on); // shows or hides the mark of the opponent to fight next

    void OnUserInfo(); // opens a pop-up about the opponent

protected:
    Shared<ArenaOpponentInformation> currentInfo;
    Shared<CharacterInformation> leaderCharInfo;
};

} // namespace game
