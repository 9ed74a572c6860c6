#pragma once

#include <string>
#include <vector>

#include "client/lobby/LobbyPlace.h"
#include "engine/core/Task.h"

namespace game {

struct GuildInfo;

// The hall behind the guild's panel. Leaders of its members stand at the fire, the master's in front.
class GuildHall : public LobbyPlace {
public:
    std::vector<Ref<Object>> places;

    void ShowMembers(const Shared<GuildInfo>& guild);

    void onEnabled() override;

private:
    Task<> Load();
    Task<> Place(std::vector<Ref<Object>> heroes);

    Shared<GuildInfo> wanted; // its members are loaded next
    std::vector<std::string> shownModels;
    std::vector<Ref<Object>> figures;
    bool isLoading = false;
};

} // namespace game
