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

// Shows the results of the player's guild in a season.
class GuildWarSeasonRecord : public Component {
public:
    Ref<TextureWidget> Emblem;
    Ref<Label> Level, Name, GuildMasterName, GuildMemberCount, Score, Rank;

    // `rankingInfo` is null if the guild hasn't fought in that season. Then its name, emblem and members come from
    // `guildInfo`, which may be null, too.
    void Initialize(const Shared<MyGuildSeasonRankingInfo>& rankingInfo, const Shared<GuildInfo>& guildInfo);
};

} // namespace game
