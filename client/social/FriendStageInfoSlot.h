#pragma once

#include "client/social/FriendInfoSlot.h"

namespace game {

struct FriendStageInfo;

// Another player's clear of a stage or floor.
class FriendStageInfoSlot : public FriendInfoSlot {
public:
    Ref<Label> ClearTime; // how long ago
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
