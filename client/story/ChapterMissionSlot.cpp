#include "client/story/ChapterMissionSlot.h"

#include <algorithm>

#include "client/battle_ui/result/ResultScript.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/Quests.h"
#include "client/data/Waves.h"
#include "client/heroes/HeroSlot.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/QuestInformation.h"
#include "client/story/ChapterRewardScript.h"
#include "client/story/WorldInfoScript.h"
#include "client/story/WorldMapGrid.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

static Row<CQuestData> rowOf(const QuestInformation& quest) {
    return GameDataTable::Instance().GetQuestData(quest.proto_id);
}

void ChapterMissionSlot::Initialize(const Shared<QuestInformation>& questInfo, const ActKey& act, int SlotIndex) {
    currentInfo = questInfo;
    shownAct = act;
    setText(missionContentsLabel, localized(format("Text_Quest_T{0}_Name", questInfo->proto_id)));
    ShowProgress();
    ShowPicture();
    ShowClearMark(SlotIndex);
}

void ChapterMissionSlot::ShowProgress() {
    const bool isDone = currentInfo->status != QUEST_STATUS::IN_PROGRESS;
    setText(missionProgressLabel, format("{0} / {1}", currentInfo->count, rowOf(*currentInfo)->require_cnt));
    setColor(missionProgressLabel, isDone ? missionCompleteColor : missionUnderwayColor);
    setShown(shortCutToggle, !isDone);
}

void ChapterMissionSlot::ShowPicture() {
    const auto row = rowOf(*currentInfo);
    const int wantedId = row->require_type_id(); // ID of the wanted hero or monster; 0: any
    const bool wantsHero = row->type == QUEST_TYPE::COLLECT && row->require_type == REWARD_TYPE::HERO;
    const bool isHunt = row->type == QUEST_TYPE::KILL;
    setShown(clearIcon, row->type == QUEST_TYPE::CLEAR);
    setShown(goldIcon, row->type == QUEST_TYPE::COLLECT && row->require_type == REWARD_TYPE::GOLD);
    setShown(allHeroIcon, (wantsHero || isHunt) && wantedId == 0);
    setShown(heroWantedObject, isHunt);
    const auto& portrait = isHunt ? missionPortraitSlot : heroSlot;
    const auto isOpen = [&](int stage) {
        return user().GetStageInfo(WORLD_TYPE::DUNGEON, shownAct.act, stage, shownAct.difficulty) != nullptr;
    };
    setShown(wayToStage, isHunt && isOpen(FindStage(wantedId)));
    setShown(portrait, (wantsHero || isHunt) && wantedId != 0);
    if (!portrait || !portrait->object().isShown()) return;
    auto shown = make<CharacterInformation>();
    shown->vnum = wantedId;
    shown->level = shown->star_rate = 1;
    portrait->Initialize(Shared<BaseInformation>(shown));
}

// Shows the check mark of a finished quest. Marks that the player has not seen yet appear one after another, from the
// first slot to the last.
void ChapterMissionSlot::ShowClearMark(int SlotIndex) {
    setShown(missionClearObject, false);
    if (!missionClearObject || currentInfo->status == QUEST_STATUS::IN_PROGRESS) return;
    auto& player = user();
    if (std::ranges::count(player.GetQuestFirstView(), currentInfo->id)) return missionClearObject->show();
    start(TweenShow(SlotIndex));
    currentInfo->FirstClearView = true;
    player.AddQusetFirstView(currentInfo->id);
}

Task<> ChapterMissionSlot::TweenShow(int Count) {
    co_await realSeconds(static_cast<float>(Count) * ClearObjectSpeed);
    missionClearObject->show();
    restartTweens(*missionClearObject);
}

// ---- To the stage with the monster ----

int ChapterMissionSlot::FindStage(int monster) const {
    const auto& tables = GameDataTable::Instance();
    for (int stage = 1; stage <= Constants::DUNGEON_STAGE_MAX; stage++)
        for (auto& wave : tables.GetStageData(shownAct.world, shownAct.act, stage, shownAct.difficulty))
            if (std::ranges::count(tables.GetMonsterInfos(wave->waveNo), monster, [](auto& one) { return one->No; }))
                return stage;
    return 0;
}

void ChapterMissionSlot::OnOpenStage() {
    if (currentInfo) start(OpenStage());
}

Task<> ChapterMissionSlot::OpenStage() {
    const auto row = rowOf(*currentInfo);
    if (row->type != QUEST_TYPE::KILL) co_return;
    const int stage = FindStage(row->require_type_id());
    if (stage == 0) {
        log::warning("Not Find MobID : {0}", row->require_type_id());
        co_return;
    }
    if (!user().GetStageInfo(WORLD_TYPE::DUNGEON, shownAct.act, stage, shownAct.difficulty)) {
        co_await MessageBox::Show({.text = localized("Text_StageNotActive", shownAct.act, stage),
                                   .confirm = "Text_OK",
                                   .bNoLocalization = true,
                                   .onlyOk = true});
        co_return;
    }
    if (currentInfo->count / std::max(row->require_cnt, 1) == 1 &&
        !co_await MessageBox::Confirm("Text_MissionCompletedGo", "Text_OK", "Text_Cancel"))
        co_return;

    const ActKey to = shownAct; // a copy, since closing the panel may destroy this slot
    ChapterRewardScript* panel = object().above<ChapterRewardScript>();
    if (panel && panel->isResultOnLoaded) {
        if (ResultScript* result = ResultScript::Current.get())
            result->start(result->OpenBattleEnterPanel(to.world, to.act, stage, to.difficulty, true,
                                                       ResultScript::BUTTONTYPE::NONE));
        panel->OnClose();
    } else if (WorldMapScript* hub = UtilFunctions::GetWorldMapScript()) {
        if (panel) panel->OnClose();
        hub->OpenBattleInfo(to.world, to.act, stage, to.difficulty);
        if (const WorldInfoScript* info = WorldMapScript::GetWorldInfo(); info && info->worldMapGrid)
            info->worldMapGrid->SetCurrentAct(to.act);
    }
}

REGISTER(ChapterMissionSlot, Component) {
    FIELDS(missionProgressLabel, missionContentsLabel, missionCompleteColor, missionUnderwayColor, missionClearObject,
           ClearObjectSpeed, clearIcon, goldIcon, allHeroIcon, heroWantedObject, missionPortraitSlot, heroSlot,
           wayToStage, shortCutToggle);
    OPERATIONS(OnOpenStage);
}

} // namespace game
