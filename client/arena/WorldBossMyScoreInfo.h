#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

// The player with his score against the world boss, and his best one.
class WorldBossMyScoreInfo : public Component {
public:
    Ref<Label> Ranking, RankingPercent, Level, Name, currentScore, MaxScore;
    Ref<engine::TextureWidget> Texture; // the face of his leader

    void Initialize(int64_t rank, float percent, int64_t score, int64_t best);
};

} // namespace game
