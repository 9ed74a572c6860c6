#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class GuildInfoSlot;
class GuildMemberSlot;

// Any guild with its members. Lists of guilds open it over themselves: OpenPopup("GuildDetail", guildId).
class GuildDetail : public Component {
public:
    Ref<GuildInfoSlot> guild; // hidden until it has arrived

    void Initialize(int64_t id);
    void OpenUserInfo(GuildMemberSlot* slot);
    void OnClose();

private:
    Task<> InitializeProcess(int64_t id);
    Running<> loading;
};

} // namespace game
