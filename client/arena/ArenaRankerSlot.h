#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

struct ArenaOpponentInformation;

// A player in a ranking of the arena.
class ArenaRankerSlot : public Component {
public:
    // Set by templates; the guild and the record are optional.
    Ref<TextureWidget> Face, GuildMark;
    Ref<Label> rankLabel, rankerNameLabel, rankerLevelLabel, scoreLabel, BattleRecord, GuildName;
    std::vector<Ref<Object>> tierSprites; // by tier, from LINEN on
    Ref<Object> NoGuildObj, own; // marks the player

    void Initialize(int rank, const Shared<ArenaOpponentInformation>& ranker);
    int64_t TARGET() const; // the player's account; 0: an empty row

private:
    Shared<ArenaOpponentInformation> currentInfo;
};

} // namespace game
