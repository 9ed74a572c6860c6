#pragma once

#include "client/guild/war/GuildWarDeck.h"
#include "engine/core/Task.h"

namespace engine {
class Toggle;
}

namespace game {

struct FriendInformation;

// Shows the parties that defend a player in the guild war, one at a time. This is a screen of its own, so that it can
// open above the party screen:
//
//     if (auto* info = OpenScreen<GuildWarDefenceDeckInfo>()) info->InitializeForGuildMember(pzguid);
class GuildWarDefenceDeckInfo : public GuildWarDeck {
public:
    Ref<Object> PlayerInfoContainer, PartyInfoContainer;
    Ref<Label> labelUserLv, labelUserName;
    Ref<TextureWidget> texFace;
    std::vector<Ref<Toggle>> partySlots; // tabs; each name ends with the party's index: "Party_0"

    void InitializeForGuildMember(int64_t targetUserId);
    void InitializeForOpponent(int64_t targetUserId, int64_t targetGuildId, int defenceDeckIndex);
    void OnSelectParty(Toggle* toggle);
    void OnClose();

private:
    void Open(int64_t player, int64_t guild, int deck);
    void Show(int deck);
    Task<> Initializing(int64_t targetUserId, int64_t targetGuildId, int deckIndexToShow);
    void SetPlayerInfo(const Shared<FriendInformation>& playerInfo);

    int64_t storedTargetUserId = 0, storedTargetGuildId = 0;
    // The shown player. Kept, so that his other party can be shown without loading his data again.
    Shared<FriendInformation> storedPlayerInfo;
    Running<> loading;
};

} // namespace game
