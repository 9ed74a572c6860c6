#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

struct BattleRecordInfo;

// A fight of the guild war: who fought, how it ended and how many flags changed hands.
class GuildWarBattleRecordSlot : public Component {
public:
    struct UserInfo {
        Ref<TextureWidget> Face;
        Ref<Label> Level, Name;
        std::vector<Ref<Object>> Flags; // one is shown for each flag that this player has won
    };
    Ref<Object> Win, Draw, Lose;
    UserInfo GuildMember, Opponent;
    Ref<Label> BattleTime;
    Ref<Object> ReportButton;

    void Initialize(bool isDefenceInfo, const BattleRecordInfo& info);

    bool isDefender = false; // the player's guild was attacked
    int64_t battleId = 0;
};

} // namespace game
