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

// A guild at war: its season, and what it has won today.
class GuildWarGuildScore : public Component {
public:
    Ref<Label> GuildName;
    Ref<TextureWidget> GuildMark;
    Ref<Object> WinningStreakContainer;
    Ref<Label> WinningStreakRecord, ScoreAndRank, WarRecord, TodayBattlePoint;

    void Initialize(const Shared<GuildWarGuildInfo>& guildInfo, const Shared<GuildWarInfo>& warInfo); // may be null
};

} // namespace game
