/*
 * Declares a row of the season's guild ranking, which is filled by Initialize and remembers its
 * guild for the detail pop-up.
 */
#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

struct GuildSeasonRankingInfo;

class GuildWarSeasonGuildRankingSlot : public Component {
public:
    std::vector<Ref<Object>> TopRanker; // medals for the first ranks
    Ref<Label> Ranking, LevelName, Score;
    Ref<TextureWidget> Emblem;

    void Initialize(const Shared<GuildSeasonRankingInfo>& info);
    void OnGuildDetailInfo();

    // Stays 0 until Initialize has run.
    int64_t guildId = 0;
};

} // namespace game
