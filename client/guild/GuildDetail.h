#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class GuildInfoSlot;
class GuildMemberSlot;

// A pop-up that shows any guild and its members: OpenPopup("GuildDetail", guildId).
class GuildDetail : public Component {
public:
    Ref<GuildInfoSlot> guild; // hidden while the guild is loading

    void Initialize(int64_t id);
    void OpenUserInfo(GuildMemberSlot* slot);
    void OnClose();

private:
    Task<> InitializeProcess(int64_t id);
    Running<> loading;
};

} // namespace game
