/*
 * Runs the war map, which shows the members of one camp at a time. Refresh requests the state of
 * both guilds, and ProcessRefresh turns it into two member lists and the header's totals; changing
 * the camp reuses those lists. ShowSlots binds the members to slots and tents and rebuilds
 * slotList, through which the panel of defence parties steps from member to member. While the map
 * is open, the lobby's front and top bar are hidden; onDisabled brings them back.
 */
#include "client/guild/war/GuildWarScript.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/guild/war/GuildWarBattleInfoScript.h"
#include "client/guild/war/GuildWarCamp.h"
#include "client/guild/war/GuildWarDefenceDeckScript.h"
#include "client/guild/war/GuildWarLobbyScript.h"
#include "client/guild/war/GuildWarMemberSlot.h"
#include "client/lobby/MyInfoScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Follow.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// The flags that one member holds at the start: his parties times the flags of each. The gauges
// use it as the unit for a whole guild.
static constexpr int flagsOfMember = Constants::MAX_GUILDWAR_DECK * Constants::MAX_GUILDWAR_POINT;

static int64_t self() { return user().userinfo->pzguid; }

GuildWarLobbyScript* GuildWarScript::Lobby() const { return object().above<GuildWarLobbyScript>(); }
GuildWarCamp* GuildWarScript::Camp() const {
    // The camp belongs to the lobby and may be null, so callers check the result before use.
    const GuildWarLobbyScript* lobby = Lobby();
    return lobby ? lobby->camp.get() : nullptr;
}

// ---- Opening and closing ----

void GuildWarScript::Initialize(bool fromLobby) {
    if (GuildWarLobbyScript* lobby = Lobby()) {
        // What is hidden here is shown again by onDisabled; a change to one needs the same change
        // in the other.
        lobby->ShowFront(false);
        if (lobby->topMyInfoScript) lobby->topMyInfoScript->ToggleAll(false);
    }
    setShown(defenceDeckScript, false);
    // The map starts with the opponent's camp, whichever camp was shown last.
    Refresh(CAMP::OPPONENT_GUILD);
}

void GuildWarScript::OnClose() {
    setShown(defenceDeckScript, false);
    UILoadManager::Instance().Close(object());
}

void GuildWarScript::onDisabled() {
    // Restoring here rather than in OnClose covers every way in which the map gets disabled.
    GuildWarLobbyScript* lobby = Lobby();
    if (!lobby) return;
    lobby->ShowFront(true);
    if (!lobby->topMyInfoScript) return;
    // The order matters: ToggleAll switches the whole bar on, and the two calls after it then set
    // the portrait and the war's cost as the lobby needs them.
    lobby->topMyInfoScript->ToggleAll(true);
    lobby->topMyInfoScript->TogglePortrait(false);
    lobby->topMyInfoScript->ToggleGuildWarCost(true);
}

// ---- Refreshing ----

void GuildWarScript::Refresh(CAMP camp) {
    // Starts the day watch afresh, together with the new load.
    day = {};
    currentCamp = camp;
    // Stops a load that is still running, so that two of them can't fill the same lists.
    refreshing.stop();
    refreshing = start(ProcessRefresh(false));
}
void GuildWarScript::OnRefresh() { Refresh(currentCamp); }

void GuildWarScript::OnCampChange() {
    if (refreshing.isRunning()) return; // the members are still loading
    currentCamp = currentCamp == CAMP::MY_GUILD ? CAMP::OPPONENT_GUILD : CAMP::MY_GUILD;
    // Passing true skips the request: the members of both camps are already in memory.
    refreshing = start(ProcessRefresh(true));
}

// Returns the members who take part in the war, in the order of join_members. Leaves out members with incomplete
// records.
static std::vector<MemberOffenceInfo> membersOf(const GuildWarInfo& guild, const GuildWarSituation& situation) {
    std::vector<MemberOffenceInfo> members;
    for (auto& id : guild.join_members) {
        // join_members holds the ids as text, so the numeric ids of the records are converted
        // before they are compared.
        const auto state =
            std::ranges::find(situation.memberInfos, id, [](auto& one) { return std::to_string(one->member); });
        const auto player =
            std::ranges::find(situation.playerInfos, id, [](auto& one) { return std::to_string(one->pzguid); });
        if (state != situation.memberInfos.end() && player != situation.playerInfos.end())
            members.push_back({*player, *state});
    }
    return members;
}

// Loads the war unless isLoaded is set, then shows the current camp. Each failure closes the map
// and returns before the slots are shown again.
Task<> GuildWarScript::ProcessRefresh(bool isLoaded) {
    // Hidden first, so that no slot of the previous state can be used during the wait. ShowSlots
    // shows the container again.
    setShown(slotContainer, false);
    setShown(mySlotObj, false);
    if (!isLoaded) {
        ownMembers.clear();
        opponentMembers.clear();
        // With an empty slotList, Step does nothing until the new members are in place.
        slotList.clear();
        Shared<GuildWarSituation> situation;
        {
            constexpr int bothCamps = 2;
            // The inner scope removes the busy sign as soon as the answer is there, before a
            // message box may open.
            const BusySign busy;
            situation = co_await user().guild().GetGuildWarBattleInfo(bothCamps);
        }
        if (!situation) co_return OnClose();
        const bool hasOpponent = situation->opponentGuildWarGuildInfo && situation->opponentGuildWarInfo;
        // All four records are needed: SetWarSituation and membersOf read them without checks.
        if (!hasOpponent || !situation->myGuildWarInfo || !situation->myGuildWarGuildInfo) {
            co_await MessageBox::Tell("Text_GuildWar_NoMatchingGuild");
            co_return OnClose();
        }
        ownMembers = membersOf(*situation->myGuildWarInfo, *situation);
        opponentMembers = membersOf(*situation->opponentGuildWarInfo, *situation);
        const auto own = std::ranges::find(ownMembers, self(), [](auto& one) { return one.memberWarInfo->member; });
        // Null if the player isn't among the fighters, for example because he joined the guild too
        // late for this war. He is then told so and sent back.
        myGuildWarMemberInfo = own != ownMembers.end() ? own->memberWarInfo : nullptr;
        if (!myGuildWarMemberInfo) {
            co_await MessageBox::Tell("Text_GuildWar_GuildNewbieCannotEnterGuildWarMenu");
            co_return OnClose();
        }
        // Must come before SetWarSituation, which shows the attacks left from myAtkCount.
        myAtkCount = myGuildWarMemberInfo->attack_cnt_today;
        SetWarSituation(*situation);
    }
    SetCampInfo();
    ShowSlots();
}

void GuildWarScript::SetWarSituation(const GuildWarSituation& situation) {
    const GuildWarInfo &own = *situation.myGuildWarInfo, &other = *situation.opponentGuildWarInfo;
    const int ownCount = static_cast<int>(own.join_members.size()),
              otherCount = static_cast<int>(other.join_members.size());
    // The share of a guild's flags that has been taken. If each member held 6 flags, 15 taken from
    // 10 members would give 15 / 60 = 0.25. A guild without members gives 0 instead of a division
    // by zero.
    auto gauge = [](int flags, int members) {
        return members > 0 ? static_cast<float>(flags) / static_cast<float>(flagsOfMember * members) : 0.0f;
    };
    setText(myGuildEarnedPoint, std::to_string(own.take_flags));
    setText(opponentGuildEarnedPoint, std::to_string(other.take_flags));
    setText(myGuildJoinCount, format("{0}/{1}", own.attack_cnt, Constants::MAX_GUILDWAR_COST * ownCount));
    setText(opponentGuildJoinCount, format("{0}/{1}", other.attack_cnt, Constants::MAX_GUILDWAR_COST * otherCount));
    setName(myGuildName, situation.myGuildWarGuildInfo->name);
    setName(opponentGuildName, situation.opponentGuildWarGuildInfo->name);
    setText(myJoinCount, GuildWarLobbyScript::AttacksLeft(myAtkCount));
    // Divided by the other guild's size, since the flags are taken from its members.
    setFill(myGuildGauge, gauge(own.take_flags, otherCount));
    setFill(opponentGuildGauge, gauge(other.take_flags, ownCount));
    setTexture(myGuildEmblem, GuildInfoSlot::EmblemOf(situation.myGuildWarGuildInfo->emblem));
    setTexture(opponentGuildEmblem, GuildInfoSlot::EmblemOf(situation.opponentGuildWarGuildInfo->emblem));
}

void GuildWarScript::SetCampInfo() {
    const bool isOwn = currentCamp == CAMP::MY_GUILD;
    // The label and the icon name the camp that OnCampChange leads to, while the effects below
    // mark the camp on view. In the player's own camp, the label therefore names the opponent's.
    setText(campLabel, localized(isOwn ? "Text_GuildWarEnter_OpponentGuildCamp" : "Text_GuildWarEnter_MyGuildCamp"));
    setShown(myGuildCampIcon, !isOwn);
    setShown(opponentGuildCampIcon, isOwn);
    setShown(myGuildEffect, isOwn);
    setShown(opponentGuildEffect, !isOwn);
}

void GuildWarScript::ShowSlots() {
    const bool isOwn = currentCamp == CAMP::MY_GUILD;
    const auto& members = isOwn ? ownMembers : opponentMembers;
    GuildWarCamp* camp = Camp();
    // Called before the loop, which ties the slots to the camp's tents.
    if (camp) camp->Show(isOwn, static_cast<int>(members.size()));
    slotList.clear();
    setShown(slotContainer, true);
    // Member i goes to slot i and tent i. Surplus slots are hidden, and members beyond the last
    // slot aren't shown.
    for (size_t i = 0; i < memberSlot.size(); i++) {
        if (!memberSlot[i]) continue;
        GuildWarMemberSlot& slot = *memberSlot[i];
        slot.object().show(i < members.size());
        if (i >= members.size()) continue;
        if (Follow* follow = slot.object().component<Follow>(); follow && camp && i < camp->tents.size())
            follow->target = camp->tents[i];
        slot.Initialize(members[i].playerInfo, members[i].memberWarInfo, static_cast<int>(i) + 1);
        // Holds filled slots only, so stepping never lands on a hidden one.
        slotList.emplace_back(slot);
        // The marker moves to the player's own slot. In the opponent's camp it stays hidden, as
        // ProcessRefresh left it.
        if (isOwn && mySlotObj && members[i].playerInfo->pzguid == self()) {
            mySlotObj->setParent(slot.object(), Place::Local);
            mySlotObj->show();
        }
    }
}

// ---- The parties of a member ----

void GuildWarScript::SetSlotsBattleEffect(bool bActive) {
    for (auto& slot : slotList)
        if (slot) slot->SetBattleEffect(bActive);
}

void GuildWarScript::OnDefenceDeck(GuildWarMemberSlot* slot) { start(ProcessDefenceDeck(slot)); }

// Takes the slot as a Ref by value, so the coroutine has its own handle instead of relying on the
// caller's pointer.
Task<> GuildWarScript::ProcessDefenceDeck(Ref<GuildWarMemberSlot> slot) {
    if (!slot || !slot->MEMBER_INFO() || !defenceDeckScript) co_return;
    // A member who is under attack only gets a message; his parties aren't opened from the map.
    if (slot->MEMBER_INFO()->is_defence) {
        co_await MessageBox::Tell("Text_GuildWarEnter_CurrentBattle");
        co_return;
    }
    SetSlotsBattleEffect(false);
    // Step starts from this slot when the player asks for the next or previous member.
    currentSlot = slot;
    // With a single member there is nobody to step to, so the buttons are hidden.
    for (auto& button : otherMembers) setShown(button, slotList.size() > 1);
    defenceDeckScript->object().show();
    defenceDeckScript->Initialize(slot.get(), currentCamp == CAMP::MY_GUILD, myGuildWarMemberInfo);
}

void GuildWarScript::Step(int by) {
    if (!defenceDeckScript || !defenceDeckScript->object().isActive() || slotList.empty()) return;
    const int count = static_cast<int>(slotList.size());
    const int at = static_cast<int>(std::ranges::find(slotList, currentSlot) - slotList.begin());
    // Adding count keeps the sum from going negative. With 5 slots, stepping back from 0 gives (0
    // - 1 + 5) % 5 = 4, and stepping on from 4 gives 10 % 5 = 0. If currentSlot isn't in the list,
    // at equals count, and the result still stays in range.
    currentSlot = slotList[static_cast<size_t>((at + by + count) % count)];
    defenceDeckScript->OnRefresh(currentSlot.get(), currentCamp == CAMP::MY_GUILD, myGuildWarMemberInfo);
}
void GuildWarScript::OnNextMember() { Step(1); }
void GuildWarScript::OnPrevMemeber() { Step(-1); }

// ---- Moving the view ----

void GuildWarScript::OnDrag(Vector2 movement) {
    constexpr float metresPerUnit = 0.0115f;
    // The minus sign moves the view against the drag, so the ground follows the finger: a movement
    // of 100 units gives Move(-1.15).
    if (GuildWarCamp* camp = Camp()) camp->Move(-movement.x * metresPerUnit);
}
void GuildWarScript::OnLeft() {
    // The arrows move by one full width of the view.
    if (GuildWarCamp* camp = Camp()) camp->Move(-camp->viewWidth);
}
void GuildWarScript::OnRight() {
    if (GuildWarCamp* camp = Camp()) camp->Move(camp->viewWidth);
}

void GuildWarScript::onFrame() {
    // On a new day, another war begins. While the party screen is open above the map, the new war isn't loaded, since
    // that screen still needs the chosen member.
    if (!UILoadManager::Instance().Above(object()) && day.HasChanged()) Initialize(false);
    const GuildWarCamp* camp = Camp();
    // Checked each frame, since dragging can reach an end of the camp at any time. Without a camp
    // both arrows are hidden.
    setShown(moreLeft, camp && camp->HasMore(-1));
    setShown(moreRight, camp && camp->HasMore(1));
    setText(remainTime, GuildWarBattleInfoScript::GetRemainingTimeString(user().RemainingTimeForGuildArenaOffence()));
}

REGISTER(GuildWarScript, Component) {
    FIELDS(myGuildEarnedPoint, opponentGuildEarnedPoint, myGuildName, opponentGuildName, myGuildJoinCount,
           opponentGuildJoinCount, myGuildEmblem, opponentGuildEmblem, myGuildGauge, opponentGuildGauge, myJoinCount,
           campLabel, myGuildCampIcon, opponentGuildCampIcon, myGuildEffect, opponentGuildEffect, mySlotObj,
           slotContainer, remainTime, moreLeft, moreRight, memberSlot, defenceDeckScript, otherMembers);
    OPERATIONS(Initialize, OnRefresh, OnCampChange, OnDefenceDeck, OnNextMember, OnPrevMemeber, OnDrag, OnLeft, OnRight,
               OnClose);
}

} // namespace game
