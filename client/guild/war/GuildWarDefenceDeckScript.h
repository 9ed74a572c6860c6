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

// Both parties that defend a member of a guild at war. Those of the other guild can be attacked: by the party screen, whose
// opened deck it also shows, and on into the battle.
class GuildWarDefenceDeckScript : public Component {
public:
    Ref<GuildWarScript> guildWarScript;
    Ref<Object> defenceDeckContainer;
    Ref<GuildWarDefenceDeckSlot> defenceDeckSlot1, defenceDeckSlot2;
    Ref<HeroSlot> heroSlot;
    Ref<Label> nameLabel;

    void Initialize(GuildWarMemberSlot* slot, bool bCamp, const Shared<GuildWarMemberInfo>& myInfo); // bCamp: own guild
    void OnRefresh(GuildWarMemberSlot* slot, bool bCamp, const Shared<GuildWarMemberInfo>& myInfo);
    void OnBattle(Object* button); // named like "1_Battle": the party
    void ShowOpponentDefenceDeckInfo(); // above the party screen
    void OnClose();

    Task<> EnterBattle(int defenceDeckIndex);
    void EnterDelegate(int64_t opponentPZGUID, int defenceDeckIndex, Shared<Party> myOffenceParty,
                       std::string opponentName);

    int targetPartyIndex = 0; // of the attack that is being prepared

private:
    // Who is attacked. The map may show others before the party is ready.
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
