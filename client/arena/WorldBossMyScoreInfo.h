#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

// Shows the player's rank, his score against the world boss in this season, and his best score so far.
class WorldBossMyScoreInfo : public Component {
public:
    Ref<Label> Ranking, RankingPercent, Level, Name, currentScore, MaxScore;
    Ref<engine::TextureWidget> Texture; // the face of the player's leader

    void Initialize(int64_t rank, float percent, int64_t score, int64_t best);
};

} // namespace game
