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

// The map of the war: the camp of either guild, with its members at their tents. A tent leads to the parties that defend it.
// It lies over the lobby of the war.
class GuildWarScript : public Component {
public:
    MEMBER_ENUM(CAMP, MY_GUILD, OPPONENT_GUILD)

    // Widgets; all but the last two are optional.
    Ref<Label> myGuildEarnedPoint, opponentGuildEarnedPoint; // flags taken
    Ref<Label> myGuildName, opponentGuildName;
    Ref<Label> myGuildJoinCount, opponentGuildJoinCount; // attacks made and possible
    Ref<TextureWidget> myGuildEmblem, opponentGuildEmblem;
    Ref<Sprite> myGuildGauge, opponentGuildGauge; // flags taken, of all that can be taken
    Ref<Label> myJoinCount; // attacks that the player has left
    Ref<Label> campLabel; // the way to the other camp
    Ref<Object> myGuildCampIcon, opponentGuildCampIcon;
    Ref<Object> myGuildEffect, opponentGuildEffect; // marks the camp that is shown
    Ref<Object> mySlotObj; // marks the player's own tent
    Ref<Object> slotContainer;
    Ref<Label> remainTime;
    Ref<Object> moreLeft, moreRight; // there are tents beyond the edge
    std::vector<Ref<GuildWarMemberSlot>> memberSlot; // one for each tent
    Ref<GuildWarDefenceDeckScript> defenceDeckScript;
    std::vector<Ref<Object>> otherMembers; // the ways from his parties to theirs

    void Initialize(bool fromLobby);
    void Refresh(CAMP camp);
    void OnRefresh();
    void OnCampChange();
    void OnDefenceDeck(GuildWarMemberSlot* slot);
    void OnNextMember();
    void OnPrevMemeber();
    void SetSlotsBattleEffect(bool bActive);
    void OnDrag(Vector2 way);
    void OnLeft();
    void OnRight();
    void OnClose();

    void onFrame() override;
    void onDisabled() override;

    CAMP currentCamp = CAMP::OPPONENT_GUILD;
    std::vector<Ref<GuildWarMemberSlot>> slotList; // those in use
    Ref<GuildWarMemberSlot> currentSlot; // whose parties are shown
    Shared<GuildWarMemberInfo> myGuildWarMemberInfo; // the player's own
    int myAtkCount = 0; // the player's attacks today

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
