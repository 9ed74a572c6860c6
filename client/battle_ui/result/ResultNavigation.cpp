// The buttons of a result: to the same or another stage, to the lobby, and to other screens.
#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/battle/Battle.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/result/AutoRepeatInfo.h"
#include "client/battle_ui/result/Floors.h"
#include "client/battle_ui/result/Improvements.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/battle_ui/statistics/BattleReportScript.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/model/BattleKind.h"
#include "client/model/InventoryMenu.h"
#include "client/model/LobbyMenu.h"
#include "client/model/PartyScreen.h"
#include "client/model/StageProgress.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/Screens.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

static void tell(const std::string& text) { MessageBox::Tell(text); }
static void hint(const Object& at, const std::string& text) {
    UtilFunctions::CreateTooltipBox(at.transform().position(), text);
}

Object* ResultScript::InstantiateToOthers(const Object& prefab) {
    Object* parent = object().parent();
    Object& copy = parent ? clone(prefab, *parent) : clone(prefab);
    copy.show();
    return &copy;
}

// ---- The same stage ----

void ResultScript::OnRepeat(Object* Button) {
    const ResultPendingInfo& info = *currentResultInfo;
    log::info("[OnRepeat] world = {0} chapter = {1} stage = {2}difficult = {3}", enumText(info.world), info.Act,
              info.Stage, enumText(info.difficult));
    const auto progress = user().GetStageInfo(info.world, info.Act, info.Stage, info.difficult);
    if (!progress) return tell(kindOf(info.world).closed);
    if (Button && kindOf(info.world).isTower && progress->clear) start(RepeatFloor());
    else if (!bTransitionToWorld) OpenPartyPanel(info.world, info.Act, info.Stage, info.difficult, Button);
}

// Asks the player before he repeats a floor that he has won, since it costs keys again and pays nothing.
Task<> ResultScript::RepeatFloor() {
    const Shared<ResultPendingInfo> info = currentResultInfo;
    if (co_await confirmFloor(true) && !bTransitionToWorld)
        OpenPartyPanel(info->world, info->Act, info->Stage, info->difficult, true);
}

void ResultScript::OpenPartyPanel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                  bool ignoreAutoBattle, bool setsOut) {
    const auto& player = user();
    if (player.HasHeroFull()) return tell("Text_HeroFull_Message");
    if (world == WORLD_TYPE::GUERILLA && !player.IS_GUERILLA()) return tell("Text_Guerilla_Closed");
    partyScript = PartyScreen::Open({.world = world,
                                     .act = act,
                                     .stage = stage,
                                     .difficulty = difficult,
                                     .bIgnoreAutoBattle = ignoreAutoBattle,
                                     .setsOut = setsOut});
}

void ResultScript::OpenlMissionViaPartyPane(WORLD_TYPE world, int Act, int Stage, DUNGEON_DIFFICULTY difficulty,
                                            bool setsOut) {
    partyScript =
        PartyScreen::Open({.world = world, .act = Act, .stage = Stage, .difficulty = difficulty, .setsOut = setsOut});
}

// ---- Other stages ----

void ResultScript::OnPrevStage() {
    const ResultPendingInfo& info = *currentResultInfo;
    if (!bTransitionToWorld)
        start(
            OpenBattleEnterPanel(info.world, info.Act, info.Stage - 1, info.difficult, false, BUTTONTYPE::PREV_BUTTON));
}

std::string ResultScript::LessonDue() {
    static constexpr std::pair<const char*, const char*> limits[] = {{"Tutor_3", "Text_Battle_Limit_1-2"},
                                                                     {"Tutor_5", "Text_Battle_Limit_1-4"},
                                                                     {"Tutor_7", "Text_Battle_Limit_2-8"}};
    for (auto& [step, text] : limits)
        if (Tutorial::CheckCondition(step)) return localized(text);
    return {};
}

void ResultScript::OnNextStage() {
    if (const std::string step = LessonDue(); !step.empty()) return hint(nextStageButton->object(), step);
    const ResultPendingInfo& info = *currentResultInfo;
    if (!bTransitionToWorld)
        start(
            OpenBattleEnterPanel(info.world, info.Act, info.Stage + 1, info.difficult, false, BUTTONTYPE::NEXT_BUTTON));
}

// Returns false if the player's level is too low for the floor, or if he decides not to repeat a floor that he has won.
// Only the next floor (`isNext`) can need a higher level.
static Task<bool> mayClimb(WorldDungeonRewardData floor, bool isNext) {
    if (isNext && !hasLevelFor(floor)) {
        MessageBox::Show({.text = levelText(floor), .bNoLocalization = true, .onlyOk = true});
        co_return false;
    }
    const auto progress = user().GetStageInfo(floor.world, floor.act, floor.stage, floor.difficulty);
    co_return co_await confirmFloor(progress && progress->clear);
}

Task<> ResultScript::OpenBattleEnterPanel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                          bool missionShortcut, BUTTONTYPE btnType) {
    if (kindOf(world).isTower) {
        const auto floor = GameDataTable::Instance().GetStageRewardInfo(world, act, stage, difficult);
        if (!co_await mayClimb(floor, btnType == BUTTONTYPE::NEXT_BUTTON)) co_return;
    }
    if ((world == WORLD_TYPE::DUNGEON || world == WORLD_TYPE::PROP) &&
        (stage > Constants::DUNGEON_STAGE_MAX || stage == 0)) {
        const auto neighbour = GameDataTable::Instance().GetDungeonMinMaxStageData(world, act, stage, difficult);
        if (neighbour) {
            act = neighbour->act;
            stage = neighbour->stage;
            difficult = neighbour->difficulty;
        }
    }
    if (user().HasHeroFull()) co_return tell("Text_HeroFull_Message");
    ShowStageEntry(world, act, stage, difficult, missionShortcut);
}

void ResultScript::ShowStageEntry(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                  bool missionShortcut) {
    battleEnterScript = OpenScreen<BattleEnterInfoScript>("EnterGamePanel");
    if (!battleEnterScript) return;
    battleEnterScript->Initialize(world, act, stage, difficult, missionShortcut);
    battleEnterScript->BringToFront();
}

// ---- The lobby ----

void ResultScript::OnMap() {
    if (!std::exchange(bTransitionToWorld, true)) ToWorld();
}
void ResultScript::OnTown() {
    if (!std::exchange(bTransitionToWorld, true)) ToTown();
}

// Sets the menu with which the lobby opens, and the stage that it shows.
static void prepareLobby(const ResultPendingInfo& info) {
    LobbyMenu::SetWorldMapForDungeon(info.world);
    UtilFunctions::GetLoadingProgress();
    rememberStage(info.world, info.Act, info.Stage, info.difficult);
}

void ResultScript::ToWorld() {
    const ResultPendingInfo& info = *currentResultInfo;
    prepareLobby(info);
    if (info.world != WORLD_TYPE::FRIEND_BATTLE || !Battle::isHallOfArena()) {
        PageDoorScript::LeaveForLobby(info.world, info.Act, info.Stage, info.difficult);
    } else if (PageDoorScript* door = PageDoorScript::Close()) {
        door->Initialize(WORLD_TYPE::ARENA_OFFENSE, 0, 0, DUNGEON_DIFFICULTY::EASY);
        door->MoveToStage("HallOfHonor/ArenaGlory");
    }
}

void ResultScript::ToTown() {
    const ResultPendingInfo& info = *currentResultInfo;
    prepareLobby(info);
    LobbyMenu::current = ECurrentMenu::Town;
    PageDoorScript::LeaveForLobby(info.world, info.Act, info.Stage, info.difficult);
}

// ---- The inventory ----

bool ResultScript::MayOpenInventory(Object* button) {
    std::string why;
    // The same lock disables the inventory's button in the town.
    if (!button || !Tutorial::IsLock(Tutorial::LOCK_CATEGORY::HERO_INV, &why)) return true;
    hint(*button, why);
    return false;
}

static Object* inventoryScreen() {
    const PrefabLoadManager* screens = UtilFunctions::GetPrefabLoadManager();
    return screens && screens->Exists(InventoryMenu::panel) ? GetScreen(InventoryMenu::panel) : nullptr;
}

void ResultScript::OpenInventory(Object& inventory, InventoryMenu::CurrentMenu menu, bool hidesStopButton) {
    Ref<Object> covered;
    for (auto& panel : {worldBossResultScript, arenaResultScript, ResultWidgetObject})
        if (!covered && panel && panel->isActive()) covered = panel;
    if (covered && covered == ResultWidgetObject && hidesStopButton) {
        // Hides the stop button until the inventory closes: bHide tells the inventory to show the button again.
        if (UIBattleHUD* screen = UIBattleHUD::Current()) setShown(screen->autoStopButton, false);
        AutoRepeatInfo::bHide = true;
    }
    inventory.send("Initialize", InventoryMenu::Opening{menu, covered});
    setShown(covered, false);
}

void ResultScript::OnEquipment(Object* Button) {
    if (!MayOpenInventory(Button)) return;
    Object* inventory = inventoryScreen();
    if (!inventory) return OpenInfo();
    UILoadManager::Instance().Open(*inventory);
    const UIBattleHUD* screen = UIBattleHUD::Current();
    const bool hasGear = !Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC); // gear is unlocked later than the inventory
    // The inventory opens at the hero who has a use for spare items, or else at the party's leader. By itself it would
    // choose its first hero, who may not have fought.
    PartyHeroes party;
    for (auto& player : currentResultInfo->players)
        if (const auto hero = player.Owned()) party.insert(player.isLeader ? party.begin() : party.end(), hero);
    if (hasGear && !party.empty()) {
        const Improvement gear = waysToEquip(party);
        InventoryMenu::hero = gear ? gear.hero : party.front()->id;
    }
    OpenInventory(*inventory, hasGear ? InventoryMenu::CurrentMenu::EQUIP : InventoryMenu::CurrentMenu::ENHANCE,
                  screen && screen->autoStopButton && screen->autoStopButton->isActive());
}

void ResultScript::OnRune(Object* Button) {
    if (!MayOpenInventory(Button)) return;
    Object* inventory = inventoryScreen();
    if (!inventory) return OpenInfo();
    inventory->show();
    OpenInventory(*inventory, InventoryMenu::CurrentMenu::RUNE, true);
}

// ---- Other panels ----

void ResultScript::OnBattleReport() {
    auto* report = BattleReportTableScript::Instance();
    if (!report || !battleReportScript) return;
    BattleReportScript::Rows mine, enemies;
    report->DataReporting(mine, enemies);
    battleReportScript->object().show();
    battleReportScript->initialize(mine, enemies);
}

void ResultScript::OnNextBattle() {
    setShown(arenaResultScript, false);
    setShown(BattleResultSceneObject, false); // BattleList would cover half of the result's texts
    setShown(BattleList, true);
    if (BattleList) BattleList->send("Initialize", true); // true: after a battle, not in the lobby
}
void ResultScript::OnCloseBattleWidget() {
    setShown(BattleList, false);
    setShown(BattleResultSceneObject, true);
    setShown(arenaResultScript, true);
}

void ResultScript::CloseWaitingPanel() {
    setShown(waitingPanel, false);
    EndSeries();
}

void ResultScript::OpenInfo() { tell("Text_NotYet"); }

} // namespace game
