/*
 * Lists the golden cat stages that are open now and counts down to the latest closing time.
 * IntializeProcess loads the progress, copies a row for each open stage and gathers closeTime.
 * From then on onFrame refreshes the countdown and starts a new load once that time has passed.
 */
#include "client/dungeons/GoldenCatScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void GoldenCatScript::Initialize() { loading = start(IntializeProcess()); }

Task<> GoldenCatScript::IntializeProcess() {
    const BusySign busy;
    const auto& player = user();
    co_await user().world().GetWorldInfo(WORLD_TYPE::GOLDENCAT);
    // Reset after the wait, so the maximum below starts afresh. If no stage is open it stays at
    // the minimum, and onFrame then neither counts nor reloads.
    closeTime = DateTime::min();
    places.Clear();
    for (auto& stage : GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::GOLDENCAT)) {
        const auto progress = player.GetStageInfo(stage.world, stage.act, stage.stage, stage.difficulty);
        if (!progress || progress->CLOSED()) continue;
        closeTime = std::max(closeTime, progress->closeDate);
        places.Add(listBase, stage);
    }
    setShown(listBase, false);
    DungeonRows::Arrange(listGrid, scrollView);
    // Hidden until onFrame finds a closing time that has an end.
    setShown(ending, false);
    Tutorial::SendTutorialMessage("EVENT_GOLDENCAT");
}

void GoldenCatScript::onFrame() {
    if (closeTime == DateTime::min() || !UtilFunctions::HasEnd(closeTime)) return;
    UpdateRemainTime();
    // closeTime keeps its old, passed value while the reload waits for the server, so without the
    // test of loading each frame would start another load.
    if (UserDataManager::Now() > closeTime && !loading.isRunning()) Initialize(); // the listed stages have closed
}

// Never below 0, so the countdown stands at zero while a reload is under way.
int64_t GoldenCatScript::RemainTicks(int64_t close_ticks) {
    return std::max<int64_t>(0, close_ticks - UserDataManager::Now().ticks());
}

void GoldenCatScript::UpdateRemainTime() {
    const TimeSpan rest(RemainTicks(closeTime.ticks()));
    setShown(ending, true);
    // Days are folded into the hours: 1 day and 2 hours left show as 26 hours.
    setText(remainTime, format("{0}:{1}:{2}", rest.days() * 24 + rest.hours(), rest.minutes(), rest.seconds()));
}

void GoldenCatScript::OnClose() { TellLobby("CloseGoldenCat"); }

REGISTER(GoldenCatScript, Component) {
    FIELDS(scrollView, listGrid, listBase, ending, remainTime);
    OPERATIONS(Initialize, OnEnterGoldenCat, OnClose, UpdateRemainTime);
}

} // namespace game
