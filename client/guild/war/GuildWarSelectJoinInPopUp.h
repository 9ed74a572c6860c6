#pragma once

#include <optional>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Toggle;
}

namespace game {

// Asks the guild's master whether the guild takes part in the next war.
class GuildWarSelectJoinInPopUp : public Component {
public:
    Ref<Toggle> JoinIn, DoNotJoinIn;

    void Initialize();
    void OnSelect();
    void OnClose();

private:
    Task<> Initializing();
    Task<> SetGuildWarJoinIn();

    std::optional<bool> bJoinInOnInit; // the choice that the server has stored; empty while it is loading
    bool isSending = false;
};

} // namespace game
