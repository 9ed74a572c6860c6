#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

struct MemberOffenceInfo;

// A member of the player's guild who takes part in the war.
class GuildWarMemberOffenceInfoSlot : public Component {
public:
    std::vector<Ref<Object>> TopRanker; // medals for the first ranks
    Ref<Label> Ranking;
    Ref<TextureWidget> Face;
    Ref<Label> Level, Name;
    Ref<Label> RemainingBattlePoint; // attacks that are left today
    Ref<Label> TodayEarnedPoint, SeasonEarnedPoint; // flags that the member has taken
    Ref<Object> DefenceDeckButton;

    void Initialize(const MemberOffenceInfo& info, int oneBasedRank);
    void ShowDefenceDeck();

    int64_t memberId = 0;
};

} // namespace game
