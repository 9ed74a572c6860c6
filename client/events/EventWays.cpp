// How the lobby opens and closes the quests and the festival.
#include "client/lobby/LobbyWay.h"
#include "client/model/PlayerSession.h"
#include "client/model/UserDataManager.h"
#include "client/ui/BackBtnComponent.h"

namespace game {

// ---- Quests ----

static void ShowQuest(WorldMapScript& lobby) {
    if (!lobby.IsThere("Quest")) return;
    LobbyMenu::current = ECurrentMenu::Quest;
    lobby.CompleteQuestEnd(); // closes the notice about a completed quest
    lobby.StartFading(false);
    if (Object* panel = lobby.OpenPanel("Quest")) panel->send("Initialize");
    lobby.TellTop("TogglePortrait", false);
}
static void OpenQuest(WorldMapScript& lobby, const Object* pressed) {
    if (lobby.ShowsLock(Tutorial::LOCK_CATEGORY::ETC, pressed) || !lobby.IsThere("Quest")) return;
    lobby.CloseSubMenu();
    ShowQuest(lobby);
}
static void OpenQuestUnpressed(WorldMapScript& lobby) { OpenQuest(lobby, nullptr); }

static void SwitchQuestToMap(WorldMapScript& lobby) {
    lobby.ClosePanel("Quest");
    if (BackBtnComponent::BackBtnsCount() == 1) lobby.TellTop("TogglePortrait", true);
    if (!lobby.IsShown("Friends")) lobby.ReturnMap();
    lobby.ReleasePanel("Quest");
}
static void CloseQuest_DirectClose(WorldMapScript& lobby) {
    lobby.ClosePanel("Quest");
    lobby.ReleasePanel("Quest");
}

static void RewriteProgress(WorldMapScript& lobby) { lobby.UpdateDailyQuestClearStatus(); }

static const LobbyWay quests({.open = {"OpenQuest", OpenQuest},
                              .show = {"ShowQuest", ShowQuest},
                              .close = {"CloseQuest", SwitchQuestToMap},
                              .back = {"SwitchQuestToMap", SwitchQuestToMap},
                              .others = {{"OpenQuest", OpenQuestUnpressed},
                                         {"CloseQuest_DirectClose", CloseQuest_DirectClose},
                                         {"OnLocalize", RewriteProgress}},
                              .panel = "Quest",
                              .menu = ECurrentMenu::Quest,
                              .townLoads = true,
                              .isOverTown = true,
                              .badge = {&WorldMapScript::QuestNotify,
                                        [] { return user().IS_NEWQUEST(QUEST_CATEGORY::NONE); }}});

// ---- The festival. While WorldMapScript::IsActivedFestivalObj is set, it opens together with the town. ----

static const SessionState forgets(WorldMapScript::IsActivedFestivalObj);

static void OpenFestival(WorldMapScript& lobby) {
    lobby.IsActivedFestivalObj = lobby.IsThere("FestivalPanel");
    if (!lobby.IsActivedFestivalObj) return;
    lobby.StartFading(false);
    if (Object* panel = lobby.OpenPanel("FestivalPanel", true)) panel->send("Initialize", lobby.FestivalQuestId);
    lobby.FestivalQuestId = -1;
    lobby.TellTop("TogglePortrait", false);
}
static void CloseFestival(WorldMapScript& lobby) {
    lobby.IsActivedFestivalObj = false;
    lobby.ClosePanel("FestivalPanel");
    lobby.ReleasePanel("FestivalPanel");
}
static void SwitchFestivalToMap(WorldMapScript& lobby) {
    lobby.ClosePanel("FestivalPanel");
    if (BackBtnComponent::BackBtnsCount() == 1) lobby.TellTop("TogglePortrait", true);
    lobby.ReleasePanel("FestivalPanel");
}

static const LobbyWay festival({.open = {"OpenFestival", OpenFestival},
                                .close = {"CloseFestival", CloseFestival},
                                .back = {"SwitchFestivalToMap", SwitchFestivalToMap},
                                .panel = "FestivalPanel"});

} // namespace game
