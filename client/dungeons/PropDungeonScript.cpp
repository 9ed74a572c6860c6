/*
 * Runs one panel for three kinds of dungeon, PROP, GUERILLA and SOUL, chosen by the argument of
 * Initialize. InitializeProcess empties the panel, shows the parts of that kind, loads the
 * progress, then reads the stages, sets up the tabs and selects one. Selecting a tab leads through
 * OnToggleDungeon to InitLists, which copies a row for each matching stage. The steps share
 * dungeonType, openActs and GemDifficulty, so ReadActs has to run before ShowTabs and before a tab
 * is selected. A new day repeats the load.
 */
#include "client/dungeons/PropDungeonScript.h"

#include <algorithm>
#include <cstdlib>
#include <optional>

#include "client/battle/units/BattleConstants.h"
#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/items/GemRefinerySlot.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/PlayerSession.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

using enum WORLD_TYPE;

static const SessionState forgets(PropDungeonScript::LastTabIndexForProp, PropDungeonScript::LastTabIndexForGuerilla,
                                  PropDungeonScript::LastTabIndexForSoul);

// Every kind other than PROP and GUERILLA is treated as SOUL.
PropDungeonScript::Tabs PropDungeonScript::TabsOf(WORLD_TYPE kind) {
    if (kind == PROP) return {propButtons, propLocks, LastTabIndexForProp};
    if (kind == GUERILLA) return {guerillaButtons, guerillaLocks, LastTabIndexForGuerilla};
    return {soulButtons, soulLocks, LastTabIndexForSoul};
}

// ShowTabs counts acts by position and this reads them from the name, so the two must agree: the
// tab at index 2 has to be named 3. A name that is no number gives 0, which matches no tab.
int PropDungeonScript::ActOf(const Object& tab) { return std::atoi(tab.name().c_str()); }

// ---- Opening ----

void PropDungeonScript::Initialize(WORLD_TYPE kind) {
    // Returns before dungeonType changes, because a running load reads it again after each wait
    // and would otherwise mix two kinds.
    if (bInitializing) return;
    dungeonType = kind;
    start(InitializeProcess());
}

Task<> PropDungeonScript::InitializeProcess() {
    // Tested again because BeginDay waits before it gets here, and Initialize may have started a
    // load in the meantime.
    if (bInitializing) co_return;
    const During initializing(bInitializing);
    day = {};
    // Optional, so that the sign can be ended before the coroutine is.
    std::optional<BusySign> busy(std::in_place);
    auto& player = user();

    // openActs may still hold the stages of the kind shown before, so the list is emptied until
    // ReadActs replaces them.
    InitLists(0);
    // Stays hidden until the tabs are set up, and for good if the guerilla dungeon turns out to be
    // closed.
    setShown(propContainer, false);
    ShowKind();
    if (dungeonType == SOUL) UpdateSoulDungeonInfo();
    co_await player.world().GetWorldInfo(dungeonType);
    if (dungeonType == PROP) co_await ReadUnlocks();
    if (dungeonType == GUERILLA) {
        const FailureNotice failure;
        co_await player.world().GetDungeonOpenInfo(GUERILLA);
        co_await UpdateGuerillaDungeonInfo();
        if (!player.IS_GUERILLA()) {
            // Ended here because the next line waits for the message, which should not stand
            // behind a busy sign.
            busy.reset();
            co_await failure.Tell("Text_Guerilla_Closed");
            ToLobby();
            co_return;
        }
    }

    const std::vector<int> validActs = ReadActs();
    int act = ShowTabs(validActs);
    if (dungeonType == PROP) UpdatePropDungeonInfo();
    setShown(propContainer, true);
    const Tabs tabs = TabsOf(dungeonType);
    // The act entered last wins over the first open one, but only while it is open. With acts 1, 3
    // and 5 open, a stored 3 selects 3, and a stored 4 falls back to 1.
    if (std::ranges::count(validActs, tabs.last)) act = tabs.last;
    // Acts count from 1 and buttons from 0. Act 0 means that no tab is open, so nothing is
    // selected and the gem details have nothing to describe.
    if (act >= 1) Select(*tabs.buttons[static_cast<size_t>(act - 1)]);
    else setShown(myGemInfoContainer, false);
    Tutorial::SendTutorialMessage(dungeonType == SOUL       ? "EVENT_SOUL"
                                  : dungeonType == GUERILLA ? "EVENT_GUERILLA"
                                                            : "EVENT_PROP");
}

void PropDungeonScript::onFrame() {
    UpdateRemainTimes();
    if (!bInitializing && day.HasChanged()) start(BeginDay());
}

// The account is refreshed first, as InitializeProcess does not do that itself. dungeonType is
// left alone, so the same kind is shown again.
Task<> PropDungeonScript::BeginDay() {
    co_await user().account().UpdateInfo();
    co_await InitializeProcess();
}

void PropDungeonScript::ShowKind() {
    const bool isProp = dungeonType == PROP, isGuerilla = dungeonType == GUERILLA, isSoul = dungeonType == SOUL;
    for (auto& part : {propBG, myGemInfoContainer, GemDifficultyContainer, PropDungeonUnlockInfo})
        setShown(part, isProp);
    setShown(foundGems, isProp);
    for (auto& part : {guerillaBG, GuerillaContainer}) setShown(part, isGuerilla);
    for (auto& part : {soulBG, soulCoinsContainer, mySoulInfoContainer}) setShown(part, isSoul);
    // Hidden for each kind, even the one they belong to. UpdateGemDungeonEnterProp brings the
    // first two back when the hard stages are chosen.
    for (auto& part : {GemDifficultyEnterInfo, GemHardEffect, myGuerillaResetBtn}) setShown(part, false);
    for (auto& time : propUnlockRemainTimeLabels) setShown(time, false);
    setText(title, localized(isProp       ? "Text_PropDungeon_Title"
                             : isGuerilla ? "Text_GuerillaDungeon_Title"
                                          : "Text_SoulDungeon_Title"));
    // Each load begins with the easy stages, including the reload on a new day.
    GemDifficulty = DUNGEON_DIFFICULTY::EASY;
    ShowDifficulty();
}

void PropDungeonScript::ShowDifficulty() { setText(GemDifficultyLabel, memberText<"Text_Difficulty_">(GemDifficulty)); }

// Fills openActs with all stages of the kind, closed ones included, so that ShowTabs can tell a
// closed act from one that does not exist. Returns just the acts with at least one open stage,
// each once.
std::vector<int> PropDungeonScript::ReadActs() {
    openActs = GameDataTable::Instance().GetDungeonInfos(dungeonType);
    std::vector<int> acts;
    for (auto& stage : openActs) {
        const auto progress = user().GetStageInfo(stage.world, stage.act, stage.stage, stage.difficulty);
        if (progress && !progress->CLOSED() && !std::ranges::count(acts, stage.act)) acts.push_back(stage.act);
    }
    return acts;
}

// Returns the lowest open act that has a tab, or 0 if there is none. With acts 3 and 5 open it
// returns 3.
int PropDungeonScript::ShowTabs(const std::vector<int>& validActs) {
    // The tabs of all kinds share the panel, so those left from another kind have to go first.
    for (WORLD_TYPE kind : {PROP, GUERILLA, SOUL}) {
        for (auto& tab : TabsOf(kind).buttons) setShown(tab, false);
        for (auto& lock : TabsOf(kind).locks) setShown(lock, false);
    }
    const Tabs tabs = TabsOf(dungeonType);
    int first = 0;
    for (size_t i = 0; i < tabs.buttons.size(); i++) {
        Toggle* tab = tabs.buttons[i].get();
        if (!tab) continue;
        const int act = static_cast<int>(i) + 1;
        const bool isOpen = std::ranges::count(validActs, act) > 0;
        if (i < tabs.locks.size()) setShown(tabs.locks[i], !isOpen);
        // An act without any stage in the table keeps its tab hidden; a closed act is shown, but
        // cannot be pressed.
        if (!std::ranges::count(openActs, act, &WorldDungeonRewardData::act)) continue;
        tab->object().show();
        setEnabled(tab->object().component<Button>(), isOpen);
        // A closed tab must not stay on from an earlier visit, or OnGemDungeonDiffculty would take
        // it for the chosen one.
        if (!isOpen) tab->setQuietly(false);
        else if (first == 0) first = act;
    }
    return first;
}

// ---- Tabs ----

void PropDungeonScript::Select(Toggle& tab) {
    // After a reload the tab may still be on. Setting it would then report no change and leave the
    // list empty.
    if (tab.isOn()) OnToggleDungeon(&tab);
    else tab.set(true);
}

void PropDungeonScript::OnToggleDungeon(Toggle* tab) {
    if (!tab->isOn()) return;
    // The selection made while the panel opens is silent; later ones play the sound. ToLobby sets
    // the flag again for the next visit.
    if (!std::exchange(bFristShow, false)) UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    const int act = ActOf(tab->object());
    InitMyGemInfo(act);
    UpdateGemDungeonEnterProp(act);
    InitLists(act);
    if (dungeonType != SOUL) return;
    for (auto& icon : soulPropIcons) setAlpha(icon, 0.3f);
    // An act outside the table leaves all icons dim.
    if (act < 1 || act >= std::ssize(BattleConstants::SoulActToProperty)) return;
    // Properties count from 1 and icons from 0, so property 2 lights index 1. A property of 0
    // wraps round to a huge index, which the size test rejects.
    const size_t lit = static_cast<size_t>(BattleConstants::SoulActToProperty[act]) - 1;
    if (lit < soulPropIcons.size()) setAlpha(soulPropIcons[lit], 1);
}

void PropDungeonScript::InitMyGemInfo(int act) {
    if (dungeonType != PROP) return;
    for (size_t i = 0; i < myGemPropIcons.size(); i++) setShown(myGemPropIcons[i], act == static_cast<int>(i) + 1);
    static constexpr const char* elements[] = {"Fire", "Water", "Forest", "Light", "Dark"};
    // For an act outside 1 to 5 the labels and the gem type keep their former values, and only the
    // amounts are drawn again.
    const bool isElement = act >= 1 && act <= static_cast<int>(std::size(elements));
    if (isElement)
        for (auto& label : {myGemPropLabel, foundGems})
            setText(label, localized(std::string("Text_GuerillaCondition_PROP_") + elements[act - 1]));
    with(gemSlot, [&](GemRefinerySlot& gems) {
        if (isElement) gems.gemType = static_cast<GEM_TYPE>(act - 1); // acts and gems have the same order
        gems.InitTexturesAndAmounts();
    });
}

void PropDungeonScript::UpdateGemDungeonEnterProp(int act) {
    if (dungeonType != PROP) return;
    const bool isHard = GemDifficulty != DUNGEON_DIFFICULTY::EASY;
    setShown(GemDifficultyEnterInfo, isHard);
    setShown(GemHardEffect, isHard);
    // Act 3 looks up Text_EnterProp_3.
    if (isHard) setText(GemDifficultyEnterInfoLabel, localized(format("Text_EnterProp_{0}", act)));
}

// Switches between easy and hard, then runs the handler of the chosen tab once more, since both
// the list and the entry note depend on the difficulty. If no tab is on, only the label changes.
void PropDungeonScript::OnGemDungeonDiffculty() {
    if (dungeonType != PROP) return;
    const bool isHard = GemDifficulty == DUNGEON_DIFFICULTY::HARD;
    GemDifficulty = isHard ? DUNGEON_DIFFICULTY::EASY : DUNGEON_DIFFICULTY::HARD;
    ShowDifficulty();
    for (auto& tab : propButtons)
        if (tab && tab->isOn()) return OnToggleDungeon(tab.get());
}

// ---- Stages ----

// Lists the stages of an act. Act 0 empties the list.
void PropDungeonScript::InitLists(int act) {
    dungeonListInfos.Clear();
    // These rows are only sources for copies, so they stay hidden themselves.
    for (auto& row : {propListBase, guerillaListBase, GemHardListBase}) setShown(row, false);
    const bool isProp = dungeonType == PROP;
    for (auto& stage : openActs) {
        // Only element dungeons are filtered by difficulty; the other kinds list each stage of the
        // act.
        if (stage.act != act || (isProp && stage.difficulty != GemDifficulty)) continue;
        // Soul stages use the guerilla row as well. Only element dungeons have a separate row for
        // hard stages.
        dungeonListInfos.Add(!isProp                                        ? guerillaListBase
                             : stage.difficulty == DUNGEON_DIFFICULTY::HARD ? GemHardListBase
                                                                            : propListBase,
                             stage);
    }
    setText(dungeonName, dungeonListInfos.Name());
    DungeonRows::Arrange(listGrid, contentScrollView);
}

// The act is remembered only if the battle panel really opened, so trying a closed stage does not
// change the tab chosen on the next visit.
void PropDungeonScript::OnEnterPropDungeon(DungeonListBaseSlot* slot) {
    if (slot->Enter()) TabsOf(slot->dungeonData.world).last = slot->dungeonData.act;
}

// ---- Leaving ----

void PropDungeonScript::ToLobby() {
    // Set only if the lobby took the message, since otherwise the panel stays open and its next
    // tab is no first selection.
    if (TellLobby("CloseEventDungeon")) bFristShow = true;
}

void PropDungeonScript::ToSoulShop() { TellLobby("OpenSoulShop"); }

REGISTER(PropDungeonScript, Component) {
    FIELDS(title, propContainer, propBG, guerillaBG, soulBG, propButtons, guerillaButtons, soulButtons, propLocks,
           guerillaLocks, soulLocks, propUnlockRemainTimeLabels, contentScrollView, listGrid, dungeonName, propListBase,
           guerillaListBase, GemHardListBase, myGemInfoContainer, PropDungeonUnlockInfo, myGemPropIcons, myGemPropLabel,
           foundGems, gemSlot, GemDifficultyContainer, GemDifficultyEnterInfo, GemHardEffect, GemDifficultyLabel,
           GemDifficultyEnterInfoLabel, soulCoinsContainer, mySoulInfoContainer, soulPropIcons, soulCoinLabel,
           soulBattleAmountLabel, GuerillaContainer, myGuerillaResetBtn, myGuerillaCountLabel,
           myGuerillaResetCountLabel);
    // The lobby calls Initialize by this name with a world type, so renaming it here also means
    // changing the ways that fill this panel.
    OPERATIONS(Initialize, OnTopAgain, OnToggleDungeon, OnGemDungeonDiffculty, OnEnterPropDungeon, ToLobby, ToSoulShop,
               UnlockPropDungeon, OnGuerillaReset);
}

} // namespace game
