#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

struct WorldBossRankInfo;

// A row for one player in a ranking of the world boss.
class WorldBossRankSlotScript : public Component {
public:
    MEMBER_ENUM(SLOTTYPE, MINE, OTHER);

    // Set by templates; all are optional.
    Ref<Label> Name, level, Rank, RankPerncent, currentScore, MaxScore, currentScoreTitle, GuildName;
    Ref<TextureWidget> HeorTexture, GuildIcon;
    Ref<Object> NoGuildObj, GuildInfo;
    std::vector<Ref<Object>> RankObjects; // medals for ranks 1 to 3

    void Initialize(const Shared<WorldBossRankInfo>& row, SLOTTYPE type);
    void RankLabelChange(bool isPrevious);
    const Shared<WorldBossRankInfo>& RankInfo() const { return Info; }

private:
    std::string GetScoreString(int64_t value, bool isRank) const;
    void RankObjectSetting();

    SLOTTYPE SlotType = SLOTTYPE::OTHER;
    Shared<WorldBossRankInfo> Info;
};

} // namespace game
