#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

struct GuildInfo;
struct MyGuildSeasonRankingInfo;

// The season of the player's guild.
class GuildWarSeasonRecord : public Component {
public:
    Ref<TextureWidget> Emblem;
    Ref<Label> Level, Name, GuildMasterName, GuildMemberCount, Score, Rank;

    // Without a ranking the guild has not fought in that season. Both may be null.
    void Initialize(const Shared<MyGuildSeasonRankingInfo>& rankingInfo, const Shared<GuildInfo>& guildInfo);
};

} // namespace game
