#include "client/events/QuestCompleteScript.h"

#include "client/battle_ui/result/ResultScript.h"
#include "client/data/MemberText.h"
#include "client/data/Quests.h"
#include "client/events/FestivalEventScript.h"
#include "client/events/QuestInfoScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/Tutorial.h"
#include "client/records/QuestInformation.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/UILoadManager.h"
#include "engine/core/World.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"

namespace game {

static QUEST_CATEGORY categoryOf(const QuestInformation& quest) {
    const auto row = quest.proto();
    return row ? row->category : QUEST_CATEGORY::NONE;
}

void QuestCompleteScript::Initialize(const Shared<QuestInformation>& quest) {
    const auto row = quest ? quest->proto() : nullptr;
    if (!row) return;
    QuestInfo = quest;
    panelsBelow = UILoadManager::Instance().OpenPanels().size();
    setShown(EventObject, row->category == QUEST_CATEGORY::FESTIVAL);
    const bool isInLobby = UtilFunctions::GetWorldMapScript();
    // The town's list of quests does not contain the missions of an act, so for them no button leads to the lobby.
    const bool isOfAct = row->category == QUEST_CATEGORY::MISSION;
    setShown(lobbyButton, !isInLobby && !isOfAct);
    setSprite(goalIcon, isOfAct ? "icon.quest" : "icon.gift");
    if (place && !usualPlace) usualPlace = place->target;
    MoveToFreePlace();
    if (Panel* panel = object().component<Panel>(); panel && !isInLobby) panel->depth = depthOnResult;
    const std::string category = memberText<"Text_QuestMenu_">(row->category);
    setText(CategoryLabel, localized("Text_QuestComplete_GoQuest") + " " + category + " -");
    setText(QuestNameLabel, localized(row->NameDesc()));
    setText(MessageLabel, localized("Text_QuestComplete_Message"));
    Tutorial::SendTutorialMessage("EVENT_QUEST_SHORTCUT_OPEN");
}

// Moves the notice to where the present screen has room for it. Called in each frame, since the player may open another
// screen.
void QuestCompleteScript::MoveToFreePlace() {
    if (!place) return;
    const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    const bool isAmongHeroes = lobby && lobby->currentMenu == ECurrentMenu::Inventory;
    const auto& free = !lobby ? resultPlace : isAmongHeroes ? heroesPlace : usualPlace;
    if (free) place->target = free;
}

bool QuestCompleteScript::CoversTitle() const {
    const Area* box = place ? place->object().component<Area>() : nullptr;
    if (!box) return false;
    for (const Object& title : objectsWithTag("WindowTitle"))
        if (title.isActive() && Touches::screenRect(*title.component<Area>()).meets(Touches::screenRect(*box)))
            return true;
    return false;
}

// While a window is open that the notice must not cover, the notice is invisible and does not close itself.
void QuestCompleteScript::onFrame() {
    MoveToFreePlace();
    const bool isOverScreen =
        !UtilFunctions::GetWorldMapScript() && UILoadManager::Instance().OpenPanels().size() > panelsBelow;
    const bool hasToWait =
        MessageBox::waitCount > 0 || WorldMapScript::IsShown("OptionPanel") || isOverScreen || CoversTitle();
    if (hasToWait) onEnabled();
    if (Panel* panel = object().component<Panel>()) panel->setAlpha(hasToWait ? 0 : 1);
}

void QuestCompleteScript::onEnabled() {
    cancelCalls("Close");
    callLater("Close", secondsShown);
}

void QuestCompleteScript::Close() {
    Tutorial::SendTutorialMessage("EVENT_QUEST_SHORTCUT_CLOSE");
    object().hide(); // the result screen of a battle waits until the notice is hidden
}

void QuestCompleteScript::GetReward() {
    if (!QuestInfo) return;
    const Shared<QuestInformation> quest = QuestInfo;
    Close();
    if (WorldMapScript::IsShown("MailPanel")) WorldMapScript::Panel("MailPanel")->send("OnClose");
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) return OpenQuestPanel();
    lobby->CompleteQuestEnd(); // destroys this component
    if (categoryOf(*quest) == QUEST_CATEGORY::FESTIVAL) lobby->GoFestivalMenu(quest->proto_id);
    else lobby->GoQuestMenu(categoryOf(*quest));
}

void QuestCompleteScript::OpenQuestPanel() {
    ResultScript* result = ResultScript::Current.get();
    if (categoryOf(*QuestInfo) == QUEST_CATEGORY::MISSION && result) // the missions of an act have a panel of their own
        return static_cast<void>(result->start(result->ShowChapterMissions()));
    if (categoryOf(*QuestInfo) == QUEST_CATEGORY::FESTIVAL) {
        if (auto* festival = OpenScreen<FestivalEventScript>("FestivalPanel", QuestInfo->proto_id))
            festival->BringToFront();
        return;
    }
    const ECurrentMenu before = std::exchange(LobbyMenu::current, ECurrentMenu::Quest);
    LobbyMenu::questCategory = categoryOf(*QuestInfo);
    auto* quests = OpenScreen<QuestInfoScript>("Quest");
    if (!quests) return;
    if (before != ECurrentMenu::Quest) quests->menuBefore = before;
    quests->Initialize();
    quests->BringToFront();
}

void QuestCompleteScript::ToLobby() {
    if (QuestInfo && categoryOf(*QuestInfo) != QUEST_CATEGORY::FESTIVAL) {
        LobbyMenu::current = ECurrentMenu::Quest;
        LobbyMenu::questCategory = categoryOf(*QuestInfo);
    }
    leaveBattleForLobby();
}

REGISTER(QuestCompleteScript, Component) {
    FIELDS(CategoryLabel, QuestNameLabel, MessageLabel, EventObject, lobbyButton, goalIcon, place, resultPlace,
           heroesPlace, secondsShown, depthOnResult);
    OPERATIONS(Initialize, GetReward, Close, ToLobby);
}

} // namespace game
