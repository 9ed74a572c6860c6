#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

struct GuildWarGuildInfo;
struct GuildWarInfo;

// Shows a guild at war: its results in this season, and the flags that it holds today.
class GuildWarGuildScore : public Component {
public:
    Ref<Label> GuildName;
    Ref<TextureWidget> GuildMark;
    Ref<Object> WinningStreakContainer;
    Ref<Label> WinningStreakRecord, ScoreAndRank, WarRecord, TodayBattlePoint;

    // Both may be null.
    void Initialize(const Shared<GuildWarGuildInfo>& guildInfo, const Shared<GuildWarInfo>& warInfo);
};

} // namespace game
