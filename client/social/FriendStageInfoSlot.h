#pragma once

#include "client/social/FriendInfoSlot.h"

namespace game {

struct FriendStageInfo;

// A row about another player who has won a stage or a floor of the tower.
class FriendStageInfoSlot : public FriendInfoSlot {
public:
    Ref<Label> ClearTime; // how long ago the player won; in the tower's ranking: how long he needed
    Ref<TextureWidget> GuildMark;
    Ref<Label> GuildName;
    Ref<Object> NoGuildObj;
    Ref<Label> RankLabel;

    using FriendInfoSlot::Initialize;
    void Initialize(Shared<FriendStageInfo> info);
    const Shared<FriendStageInfo>& Info() const { return StageInfo; }

private:
    void SetGuildMark(int emblem);
    Shared<FriendStageInfo> StageInfo;
};

} // namespace game
