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

// Another player in the arena: an opponent, a leader of the league, or one of the hall of honour. Its buttons belong to the
// screen.
class ArenaOpponentUserSlot : public Component {
public:
    // Set by templates; all are optional.
    Ref<TextureWidget> Face, GuildMark;
    Ref<Label> LevelLabel, NameLabel, Score, BattleRecord, GuildName;
    Ref<Object> NoGuildObj;
    Ref<Object> Battle, BattleAgain, BattleComplete; // to fight, once more, and that he is beaten
    Ref<Object> Visit, VisitComplete; // to look at his party
    Ref<Object> BattleStats, DrawObj;
    std::vector<Ref<Object>> Recommended;

    virtual int64_t BATTLE_TARGET() const; // the number of the fight that this entry stands for
    virtual void Initialize(const Shared<ArenaOpponentInformation>& player);

    const Shared<ArenaOpponentInformation>& ARENAINFO() const { return currentInfo; }
    int64_t TARGET() const; // the player's account
    std::string LEADER_FACE() const;
    bool REVENGE_FINISHED() const;
    bool CanFight() const; // whether a button for it is shown
    void Recommend(bool on); // marks the next one to fight

    void OnUserInfo(); // tells more about the player

protected:
    Shared<ArenaOpponentInformation> currentInfo;
    Shared<CharacterInformation> leaderCharInfo;
};

} // namespace game
