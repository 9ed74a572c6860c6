// The part of ArenaScript that shows its four tabs.
#include <algorithm>

#include "client/arena/ArenaDefenceScript.h"
#include "client/arena/ArenaOpponentUserSlot.h"
#include "client/arena/ArenaRewardsInfoScript.h"
#include "client/arena/ArenaScript.h"
#include "client/model/PlayerSession.h"
#include "client/model/Tutorial.h"
#include "client/records/ArenaRecords.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UISoundManager.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void ArenaScript::OpenTab() {
    if (Tutorial::CheckCondition("Tutor_8")) toggleIndex = 1; // tab 1 has the button that the tutorial shows
    const std::pair<Ref<Toggle>, void (ArenaScript::*)(Toggle*)> tabs[] = {{battleListToggle,
                                                                            &ArenaScript::OnBattleList},
                                                                           {RankingToggle, &ArenaScript::OnRanking},
                                                                           {RewardToggle, &ArenaScript::OnRewardInfo},
                                                                           {DefenceToggle, &ArenaScript::OnDefence}};
    // The clamp keeps toggleIndex within 1 to 4, and subtracting 1 makes it an array index, so 3
    // picks RewardToggle. If that toggle is already on, set(true) would not change its state, so
    // its handler is called directly.
    const auto& [tab, show] = tabs[static_cast<size_t>(std::clamp(toggleIndex, 1, 4) - 1)];
    if (!tab) return;
    if (tab->isOn()) (this->*show)(tab.get());
    else tab->set(true);
}

// Remembers the tab that the player has chosen. Returns false if the tab was switched off, or if arenaInfo is missing.
bool ArenaScript::Choose(int index, const Toggle& tab) {
    // Handlers can also run when their tab is switched off, and this test stops them then. Once
    // Choose has returned true, a handler may use arenaInfo without testing it again.
    if (!tab.isOn() || !arenaInfo) return false;
    toggleIndex = index;
    // Tab 1 stays silent the first time it is shown; after that bFristShow is false and it clicks
    // like the other tabs.
    if (index != 1 || !bFristShow) UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    if (index == 1) bFristShow = false;
    return true;
}

// Passing nullptr as `chosen` hides both panels, which the opponents and the rankings need.
// arenaRankScript is not covered here, so each tab's handler shows or hides it itself.
void ArenaScript::ShowPanels(const Component* chosen, const char* help, int height) {
    for (const Ref<Component>& panel : {Ref<Component>(arenaDefenceScript), Ref<Component>(arenaRewardsInfoScript)})
        setShown(panel, panel.get() == chosen);
    setText(helpLabel, localized(help));
    if (slotBG) slotBG->height = height;
}

// ---- 1: opponents ----

void ArenaScript::OnBattleList(Toggle* tab) {
    if (!Choose(1, *tab)) return;
    setShown(arenaRankScript, false);
    ShowPanels(nullptr,
               arenaInfo->grade >= ARENA_TIER::IRON ? "Text_League_DefenceLeaderSkill_Info"
                                                    : "Text_League_BattleListInfo",
               420);
    OnMyInfoBtnHide(true);
    // The copies are built once and afterwards only shown and hidden. New opponents appear only if
    // OpponentList has been emptied before this call.
    if (OpponentList.empty()) BuildOpponents();
    BattleListHide(true); // shows the opponents, despite the function's name
    if (!elementViewScript) return;
    elementViewScript->Reposition();
    // If nobody can be fought, nextOpponent equals the size of the list, which ScrollBack treats
    // as having no entry to scroll to.
    ScrollBack(*elementViewScript, static_cast<int>(OpponentList.size()), nextOpponent);
}

// Fills the list of opponents and marks the next one to fight.
void ArenaScript::BuildOpponents() {
    std::vector<ArenaOpponentUserSlot*> slots;
    fillSlots(OpponentList, baseOpponentInfo, arenaInfo->opponents, [&](ArenaOpponentUserSlot& slot, auto& opponent) {
        slot.Initialize(opponent);
        slots.push_back(&slot);
    });
    const auto canFight = [](const ArenaOpponentUserSlot* slot) { return slot->CanFight(); };
    // The search begins at the opponent chosen last and wraps round to the start. With five slots,
    // lastOpponent 3 and only slot 1 able to fight, slots 3 and 4 fail here and the second search
    // finds slot 1. The min keeps the start inside a list that has become shorter.
    auto next = std::find_if(slots.begin() + std::min(lastOpponent, std::ssize(slots)), slots.end(), canFight);
    if (next == slots.end()) next = std::ranges::find_if(slots, canFight);
    if (next != slots.end()) (*next)->Recommend(true);
    nextOpponent = static_cast<int>(next - slots.begin());
}

void ArenaScript::BattleListHide(bool show) {
    for (auto& opponent : OpponentList) setShown(opponent, show);
}

void ArenaScript::OnMyInfoBtnHide(bool show) {
    setShown(MyInfoContainer.RefreshBtn, show);
    // Over a battle result the defence button keeps its state, whatever `show` says.
    if (!bInGame) setShown(MyInfoContainer.DefenceBtn, show);
}

// ---- 2: rankings ----

void ArenaScript::OnRanking(Toggle* tab) {
    if (!Choose(2, *tab)) return;
    ShowPanels(nullptr, "Text_League_ResetInfo", 360);
    BattleListHide(false);
    OnMyInfoBtnHide(false);
    // ScrollBack restores the stored position only while bInit is false, so a list opened after
    // this tab doesn't jump to it.
    bInit = true;
    with(arenaRankScript, [&](Object& ranking) {
        ranking.show();
        ranking.send("Initialize", arenaInfo->grade);
    });
}
void ArenaScript::OnCloseRanking() { setShown(arenaRankScript, false); }

// ---- 3: rewards of the tiers ----

void ArenaScript::OnRewardInfo(Toggle* tab) {
    // This stands before Choose because it must also run when the tab is switched off:
    // LeagueTopInfo then comes back.
    setShown(LeagueTopInfo, !tab->isOn());
    if (!Choose(3, *tab)) return;
    setShown(arenaRankScript, false);
    ShowPanels(arenaRewardsInfoScript.get(), "Text_League_RewardInfo", 360);
    BattleListHide(false);
    OnMyInfoBtnHide(false);
    bInit = true;
    with(arenaRewardsInfoScript, [&](ArenaRewardsInfoScript& rewards) { rewards.Initialize(bInGame); });
}
void ArenaScript::OnCloseRewardInfo() { setShown(arenaRewardsInfoScript, false); }

// ---- 4: attacks on the player ----

void ArenaScript::OnDefence(Toggle* tab) {
    if (!Choose(4, *tab)) return;
    setShown(arenaRankScript, false);
    ShowPanels(arenaDefenceScript.get(), "Text_League_DefenceInfo", 420);
    BattleListHide(false);
    OnMyInfoBtnHide(false);
    // OnMyInfoBtnHide(false) has just hidden both buttons; this brings the defence button back, so
    // only the refresh button stays hidden.
    if (!bInGame) setShown(MyInfoContainer.DefenceBtn, true);
    start(ShowAttacks());
}
void ArenaScript::OnCloseDefence() { setShown(arenaDefenceScript, false); }

Task<> ArenaScript::ShowAttacks() {
    if (!arenaDefenceScript) co_return;
    arenaDefenceScript->currentArenaInfo = arenaInfo;
    co_await arenaDefenceScript->start(arenaDefenceScript->InitializeProcess());
    // While the attacks were loading, the panel may have gone or the player may have changed tabs,
    // so both are tested again before scrolling.
    if (arenaDefenceScript && arenaDefenceScript->elementViewScript && DefenceToggle->isOn())
        ScrollBack(*arenaDefenceScript->elementViewScript, arenaDefenceScript->getChildCount());
}

// ---- Scroll positions ----

static float scrollOffset(const ScrollView& view) {
    // The result is 0 when the content's top lies clipSoftness.y below the panel's top edge, and
    // it grows as the content moves up.
    return view.content().top() - (view.panel().rect().top() - view.panel().clipSoftness.y);
}

void ArenaScript::NoteScroll() {
    // Only tabs 1 and 4 have a list whose position is kept. On the other tabs the values noted
    // earlier stay as they are.
    const CSUIElementViewGrid* list = toggleIndex == 1 ? elementViewScript.get()
                                      : toggleIndex == 4 && arenaDefenceScript
                                          ? arenaDefenceScript->elementViewScript.get()
                                          : nullptr;
    if (!list || !list->scrollView) return;
    curScrollPosY = scrollOffset(*list->scrollView);
    scrollChildCount = toggleIndex == 1 ? static_cast<int>(OpponentList.size()) : arenaDefenceScript->getChildCount();
}

// Returns to the scroll position at which the player left the list. If the entry with the index `next` would be hidden
// there, scrolls to that entry instead.
void ArenaScript::ScrollBack(CSUIElementViewGrid& list, int count, int next) {
    if (!list.scrollView) return;
    const float wanted = static_cast<float>(next) * list.height;
    const float seen = list.scrollView->panel().rect().height - list.height;
    // An entry counts as visible only if it fits completely. With entries 100 high and a panel of
    // 400, `seen` is 300: entry 4 begins at 400, so it is visible from top 100 but not from top
    // 50.
    auto shows = [&](float top) { return next < 0 || next >= count || (top <= wanted && wanted <= top + seen); };
    // A different number of entries makes the stored position meaningless. On the first showing,
    // the position is also dropped if it is at the top or would hide the entry `next`.
    if (scrollChildCount != count || (!bInit && (curScrollPosY <= 0 || !shows(curScrollPosY)))) bScrollReset = true;
    if (!std::exchange(bInit, true) && !bScrollReset && count > 4) {
        // The limit leaves at least three entries below the top: with 10 entries the list moves
        // down by 7 at most. ResetPosition comes first because moveBy is relative.
        curScrollPosY = std::min(curScrollPosY, static_cast<float>(count - 3) * list.height);
        list.scrollView->ResetPosition();
        list.scrollView->moveBy({0, curScrollPosY});
    }
    if (!std::exchange(bScrollReset, false)) return;
    list.scrollView->ResetPosition();
    if (shows(0)) return;
    // Puts the entry before `next` at the top, so that `next` is second. Near the end of the list
    // this can move too far, hence the call of Restrict.
    list.scrollView->moveBy({0, wanted - list.height});
    list.scrollView->Restrict();
}

static const SessionState forgets(ArenaScript::toggleIndex, ArenaScript::lastOpponent, ArenaScript::scrollChildCount,
                                  ArenaScript::curScrollPosY);

} // namespace game
