#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

class GuildWarDefenceDeckSlot;
class GuildWarMemberSlot;
class GuildWarScript;
class HeroSlot;
class Party;
struct GuildWarMemberInfo;
struct GuildWarPlayerInfo;

// Shows both parties that defend a member of a guild at war. If the member belongs to the other guild, the player can
// attack one of the parties: this opens the party screen, and then the battle.
class GuildWarDefenceDeckScript : public Component {
public:
    Ref<GuildWarScript> guildWarScript;
    Ref<Object> defenceDeckContainer;
    Ref<GuildWarDefenceDeckSlot> defenceDeckSlot1, defenceDeckSlot2;
    Ref<HeroSlot> heroSlot;
    Ref<Label> nameLabel;

    // `bCamp`: the member belongs to the player's own guild, so he can't be attacked. `myInfo`: the player's own record
    // of this war, with the number of his attacks.
    void Initialize(GuildWarMemberSlot* slot, bool bCamp, const Shared<GuildWarMemberInfo>& myInfo);
    void OnRefresh(GuildWarMemberSlot* slot, bool bCamp, const Shared<GuildWarMemberInfo>& myInfo);
    void OnBattle(Object* button); // the button's name begins with the party's index: "1_Battle"
    void ShowOpponentDefenceDeckInfo();
    void OnClose();

    Task<> EnterBattle(int defenceDeckIndex);
    void EnterDelegate(int64_t opponentPZGUID, int defenceDeckIndex, Shared<Party> myOffenceParty,
                       std::string opponentName);

    int targetPartyIndex = 0; // the party that the player attacks: 0 or 1

private:
    // The member whose parties are shown.
    struct Target {
        int number = 0;
        Shared<GuildWarPlayerInfo> player;
        Shared<GuildWarMemberInfo> member;
    };
    Task<> ProcessInitialize(Target shown, bool bCamp, Shared<GuildWarMemberInfo> myInfo);
    Task<> BattleProcess(int64_t opponentPZGUID, int defenceDeckIndex, Shared<Party> myOffenceParty,
                         std::string opponentName);

    Target target;
    Shared<GuildWarMemberInfo> myGuildWarMemberInfo;
    Running<> loading;
    bool isEntering = false, isStarting = false;
};

} // namespace game
