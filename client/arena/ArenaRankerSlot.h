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

// A row for one player in a ranking of the arena.
class ArenaRankerSlot : public Component {
public:
    // Set by templates. The widgets for the guild and for won and lost fights are optional.
    Ref<TextureWidget> Face, GuildMark;
    Ref<Label> rankLabel, rankerNameLabel, rankerLevelLabel, scoreLabel, BattleRecord, GuildName;
    std::vector<Ref<Object>> tierSprites; // one for each tier, from LINEN on
    Ref<Object> NoGuildObj, own; // `own` is shown in the player's own row

    void Initialize(int rank, const Shared<ArenaOpponentInformation>& ranker);
    int64_t TARGET() const; // the ID of the player in this row; 0: the row is empty

private:
    Shared<ArenaOpponentInformation> currentInfo;
};

} // namespace game
