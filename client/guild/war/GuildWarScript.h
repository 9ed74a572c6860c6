#pragma once

#include <vector>

#include "client/Game.h"
#include "client/model/DayWatch.h"
#include "client/records/GuildWarRecords.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
} // namespace engine

namespace game {

class GuildWarCamp;
class GuildWarDefenceDeckScript;
class GuildWarLobbyScript;
class GuildWarMemberSlot;

// The map of the guild war, which opens in front of GuildWarLobbyScript. The map shows the members of one guild at
// their tents. A touch on a tent shows the member's defence parties.
class GuildWarScript : public Component {
public:
    MEMBER_ENUM(CAMP, MY_GUILD, OPPONENT_GUILD)

    // Widgets. Each may be null.
    Ref<Label> myGuildEarnedPoint, opponentGuildEarnedPoint; // flags taken
    Ref<Label> myGuildName, opponentGuildName;
    Ref<Label> myGuildJoinCount, opponentGuildJoinCount; // attacks made, of all possible ones: "7/20"
    Ref<TextureWidget> myGuildEmblem, opponentGuildEmblem;
    Ref<Sprite> myGuildGauge, opponentGuildGauge; // share of the enemy's flags that the guild has taken
    Ref<Label> myJoinCount; // the player's remaining attacks
    Ref<Label> campLabel; // caption of the button that leads to the other camp
    Ref<Object> myGuildCampIcon, opponentGuildCampIcon;
    Ref<Object> myGuildEffect, opponentGuildEffect; // marks the camp that is shown
    Ref<Object> mySlotObj; // marks the player's own tent
    Ref<Object> slotContainer;
    Ref<Label> remainTime;
    Ref<Object> moreLeft, moreRight; // shown while there are more tents on that side
    std::vector<Ref<GuildWarMemberSlot>> memberSlot; // one for each tent
    Ref<GuildWarDefenceDeckScript> defenceDeckScript;
    std::vector<Ref<Object>> otherMembers; // buttons that show the parties of the previous and the next member

    void Initialize(bool fromLobby);
    void Refresh(CAMP camp);
    void OnRefresh();
    void OnCampChange();
    void OnDefenceDeck(GuildWarMemberSlot* slot);
    void OnNextMember();
    void OnPrevMemeber();
    void SetSlotsBattleEffect(bool bActive);
    void OnDrag(Vector2 movement);
    void OnLeft();
    void OnRight();
    void OnClose();

    void onFrame() override;
    void onDisabled() override;

    CAMP currentCamp = CAMP::OPPONENT_GUILD;
    std::vector<Ref<GuildWarMemberSlot>> slotList; // the entries of memberSlot that show a member
    Ref<GuildWarMemberSlot> currentSlot; // the member whose parties are shown
    Shared<GuildWarMemberInfo> myGuildWarMemberInfo;
    int myAtkCount = 0; // attacks that the player has made today

private:
    Task<> ProcessRefresh(bool isLoaded);
    Task<> ProcessDefenceDeck(Ref<GuildWarMemberSlot> slot);
    void SetWarSituation(const GuildWarSituation& situation);
    void SetCampInfo();
    void ShowSlots();
    void Step(int by);
    GuildWarLobbyScript* Lobby() const;
    GuildWarCamp* Camp() const;

    std::vector<MemberOffenceInfo> ownMembers, opponentMembers;
    Running<> refreshing;
    DayWatch day;
};

} // namespace game
