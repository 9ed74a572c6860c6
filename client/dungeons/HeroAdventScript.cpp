/*
 * Fills the panel of visiting heroes with a tab for each open act and the stages of the chosen
 * tab. InitializeProcess refreshes the player's data, leaves the panel if no hero is visiting, and
 * otherwise builds the tabs from ReadActs and selects one. Turning a tab on leads to
 * OnToggleDungeon, which lists the matching stages of openActs. bInitializeing keeps two loads
 * from overlapping, and a new day starts another load.
 */
#include "client/dungeons/HeroAdventScript.h"

#include <algorithm>
#include <cstdlib>

#include "client/assets/LoadFaceIcons.h"
#include "client/assets/UtilAssets.h"
#include "client/data/GameDataTable.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

// ---- Opening ----

void HeroAdventScript::Initialize() { start(InitializeProcess()); }

Task<> HeroAdventScript::InitializeProcess() {
    if (bInitializeing) co_return;
    const During initializing(bInitializeing);
    // Restarted before the waits, so that a day that begins during the load is still noticed by
    // onFrame afterwards.
    day = {};
    const BusySign busy;
    for (auto& source : {SlotBase, actToggleTemplate}) setShown(source, false);
    // Emptied before the waits, so that no tab of a hero who has left can be pressed while the new
    // data loads.
    ClearMenus();

    auto& player = user();
    co_await player.account().UpdateInfo();
    co_await player.world().GetWorldInfo(WORLD_TYPE::ADVENT);
    co_await player.world().GetDungeonOpenInfo(WORLD_TYPE::ADVENT);
    // Tested after the three replies and before any tab is built. On false the lobby has already
    // been told to close the panel.
    if (!CheckHeroAdventDungeon()) co_return;

    for (int act : ReadActs()) AddToggle(act);
    with(actGrid, [](Grid& grid) { grid.Reposition(); });
    if (actToggles.empty()) co_return;
    const std::string last = std::to_string(PlayerPrefsScript::GetInt("LastAdventTap"));
    // Tabs are named after their act, so the stored number is compared as text. If that hero has
    // left, the first tab is taken.
    const auto chosen = std::ranges::find(actToggles, last, [](auto& tab) { return tab->object().name(); });
    Toggle& tab = chosen != actToggles.end() ? **chosen : *actToggles.front();
    // Setting a tab that is already on changes nothing, so its handler is called directly to fill
    // the list.
    if (tab.isOn()) OnToggleDungeon(&tab);
    else tab.set(true);
}

void HeroAdventScript::onFrame() {
    if (!bInitializeing && day.HasChanged()) Initialize();
}

bool HeroAdventScript::CheckHeroAdventDungeon() {
    if (user().IS_HEROADVENT()) return true;
    MessageBox::Tell("Text_HeroAdvent_Closed");
    // Cleared by hand because the guard in InitializeProcess holds the flag until that coroutine
    // ends, which is after ToLobby.
    bInitializeing = false;
    ToLobby();
    return false;
}

// Returns the open acts, whose first stage the player may enter, and stores all stages of these acts in openActs.
std::vector<int> HeroAdventScript::ReadActs() {
    openActs.clear();
    std::vector<int> acts;
    for (auto& stage : GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::ADVENT)) {
        const bool isKnown = std::ranges::count(acts, stage.act) > 0;
        // Only stages of an act not yet accepted need progress. Once stage 1 of an act has passed,
        // its stages 2 and 3 are kept without a lookup, so the table has to list stage 1 first.
        if (!isKnown && !user().GetStageInfo(stage.world, stage.act, stage.stage, stage.difficulty)) continue;
        openActs.push_back(stage);
        if (stage.stage == 1 && !isKnown) acts.push_back(stage.act);
    }
    return acts;
}

void HeroAdventScript::AddToggle(int act) {
    Object& tab = *UtilFunctions::MakeClone(actToggleTemplate.get());
    // The name is data: OnToggleDungeon turns it back into the act, and InitializeProcess compares
    // it with the stored choice.
    tab.setName(std::to_string(act));
    // Act 12 looks up Text_StageName_AdventHero_12, while act 900001 shows its bare number.
    const std::string name =
        act >= 900000 ? std::to_string(act) : localized("Text_StageName_AdventHero_" + std::to_string(act));
    for (Label* label : tab.allBelow<Label>(Hidden::Include)) label->text = name;
    if (auto* face = tab.below<TextureWidget>(Hidden::Include)) {
        const auto first = std::ranges::find(openActs, act, &WorldDungeonRewardData::act);
        // The search cannot fail, since ReadActs stores a stage of an act before it returns that
        // act.
        const auto visitor = DungeonListBaseSlot::GetBestMob(*first);
        const auto* faces = UtilFunctions::GetTextureLoader();
        if (visitor && faces) face->texture = faces->GetFace(visitor->face_path);
    }
    tab.show();
    actToggles.emplace_back(tab.component<Toggle>());
}

void HeroAdventScript::ClearMenus() {
    for (auto& tab : actToggles)
        with(tab, [](Toggle& old) {
            old.object().hide();
            old.object().destroy();
        });
    actToggles.clear();
    dungeonListInfos.Clear();
    with(menuScrollView, [](ScrollView& view) { view.ResetPosition(); });
}

// ---- Stages ----

void HeroAdventScript::OnToggleDungeon(Toggle* tab) {
    // A tab that goes off reports too when the choice moves to another. Only the one now on may
    // fill the list.
    if (!tab->isOn()) return;
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    InitLists(std::atoi(tab->object().name().c_str()));
}

void HeroAdventScript::InitLists(int act) {
    dungeonListInfos.Clear();
    for (auto& stage : openActs)
        if (stage.act == act) dungeonListInfos.Add(SlotBase, stage);
    // Read after the rows are added, because the heading comes from them.
    setText(dungeonName, dungeonListInfos.Name());
    DungeonRows::Arrange(listGrid, ContentScrollView);
}

// The lobby answers with the same closing steps as for element dungeons and tells the panels apart
// by its current menu.
void HeroAdventScript::ToLobby() { TellLobby("CloseEventDungeon"); }

REGISTER(HeroAdventScript, Component) {
    FIELDS(actToggleTemplate, actGrid, menuScrollView, SlotBase, listGrid, ContentScrollView, dungeonName);
    OPERATIONS(Initialize, OnToggleDungeon, OnEnterHeroAdvent, ToLobby);
}

} // namespace game
