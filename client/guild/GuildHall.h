#pragma once

#include <string>
#include <vector>

#include "client/lobby/LobbyPlace.h"
#include "engine/core/Task.h"

namespace game {

struct GuildInfo;

// The hall behind the guild screen. It shows the leading heroes of some members.
class GuildHall : public LobbyPlace {
public:
    std::vector<Ref<Object>> places;

    void ShowMembers(const Shared<GuildInfo>& guild);

    void onEnabled() override;

private:
    Task<> Load();
    Task<> Place(std::vector<Ref<Object>> heroes);

    Shared<GuildInfo> guildToLoad; // the guild whose members are shown next; null: nothing to load
    std::vector<std::string> shownModels;
    std::vector<Ref<Object>> characters;
    bool isLoading = false;
};

} // namespace game
