#include "client/battle_ui/ResultScript.h"

#include "client/battle/EnterBattleInfo.h"
#include "client/battle_ui/PartyEntry.h"
#include "client/data/Enumerations.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserPlayData.h"

namespace game {

Ref<ResultScript> ResultScript::Current;
void ResultScript::Initialize(eRESULT bWin) {}
Task<> ResultScript::DoPrologueScenario() { co_return; }
Task<> ResultScript::OpenResultProcess(eRESULT bWin) { co_return; }
Shared<UserPlayData> ResultScript::BuildPlayData() { return nullptr; }
ResultPendingInfoComp* ResultScript::BuildPendingResult(Shared<RewardInformation> rewardInfo, bool bFirstDefeat,
                                                        Shared<DungeonRankInfo> rankInfo, int prevBestPlayTime) {
    return nullptr;
}
void ResultScript::onEnabled() {}
Task<> ResultScript::ResultProcess(eRESULT eWin, Shared<ResultPendingInfo> resultInfo, Shared<UserPlayData> playData) {
    co_return;
}
void ResultScript::SetResultButtons(eRESULT eWin) {}
void ResultScript::CheckTutorialLockIcons() {}
void ResultScript::InitializeRewardSlot(const ResultPendingInfo& info) {}
int ResultScript::GetGoldReward(int Gold, const ResultPendingInfo& resultInfo) { return 0; }
Task<> ResultScript::PopupReward(Shared<RewardInformation> info, std::string title,
                                 Shared<ResultPendingInfo> resultInfo) {
    co_return;
}
Task<> ResultScript::OpenHeroPanel(Shared<CharacterInformation> heroInfo) { co_return; }
Task<> ResultScript::OpenItemPanel(Shared<NewItemInformation> itemInfo) { co_return; }
Task<> ResultScript::OpenEtcPanel(REWARD_TYPE type, std::string value0) { co_return; }
void ResultScript::SetRankupInfo(const ResultPendingInfo& resultInfo) {}
Task<> ResultScript::ProcessChapterReward() { co_return; }
Task<> ResultScript::OpenDefeatPanel(bool bFirstDefeat) { co_return; }
Task<> ResultScript::RepeatProcess(eRESULT eWin, Shared<ResultPendingInfo> resultInfo) { co_return; }
void ResultScript::OnRepeat(Object* Button) {}
void ResultScript::OpenPartyPanel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                  bool ignoreAutoBattle) {}
void ResultScript::OpenlMissionViaPartyPane(WORLD_TYPE world, int Act, int Stage, DUNGEON_DIFFICULTY difficulty) {}
Object* ResultScript::GetPartyWidget() { return nullptr; }
void ResultScript::OnPrevStage(Object* Button) {}
void ResultScript::OnNextStage() {}
Task<> ResultScript::OpenBattleEnterPanel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                          bool missionShortcut, BUTTONTYPE btnType) {
    co_return;
}
void ResultScript::OnMap() {}
void ResultScript::OnTown() {}
void ResultScript::ToWorld() {}
void ResultScript::ToTown() {}
void ResultScript::OnEquipment(Object* Button) {}
void ResultScript::OnRune(Object* Button) {}
void ResultScript::OnBattleReport() {}
void ResultScript::OnNextBattle() {}
void ResultScript::OnCloseBattleWidget() {}
void ResultScript::CloseWaitingPanel() {}
void ResultScript::OpenInfo() {}
Object* ResultScript::InstantiateToOthers(const Object& prefab) { return nullptr; }

void ResultPendingInfo::SetStage(const EnterBattleInfo& battle) {
    world = battle.world;
    Act = battle.Act;
    Stage = battle.Stage;
    difficult = battle.difficult;
}

REGISTER(ResultPendingInfoComp, Component) {}
REGISTER(ResultScript, Component) {}
REGISTER(ResultFailScript, ResultScript) {}

} // namespace game
