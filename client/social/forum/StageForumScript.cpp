#include "client/social/forum/StageForumScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/social/forum/UserForumSlot.h"
#include "client/ui/StagePicture.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Table.h"
#include "engine/widgets/TextInput.h"

namespace game {

void StageForumScript::Initialize(int stage) {
    dungeon_id = stage;
    const auto row = GameDataTable::Instance().GetWorldDungeonInfo(stage);
    Ref<Texture> picture;
    bool isExact = false; // true: the picture shows the stage, not only its act
    for (auto& entry : StageImages) {
        if (entry.World != row.world || entry.Act != row.act || entry.Difficulty != row.difficulty) continue;
        if (entry.Stage == row.stage && !isExact) {
            picture = entry.Image;
            isExact = true;
        } else if (entry.Stage == 0 && !picture) {
            picture = entry.Image;
        }
    }
    setTexture(stageImage, picture ? picture : stagePicture(row.world, row.act, row.stage, row.difficulty));
    setText(ChapterName, localized("Text_StageName_Act_" + std::to_string(row.act)));
    setText(stageName,
            localized(GameDataTable::Instance().GetStageName(row.world, row.act, row.stage, row.difficulty)));
    setText(stageNum, std::to_string(row.stage));
    setShown(prevButton, row.stage >= 2 && IsOpen(-1));
    setShown(nextButton, row.stage >= 1 && IsOpen(1));
    ShowBoard();
}

bool StageForumScript::IsOpen(int by) const {
    const GameDataTable& tables = GameDataTable::Instance();
    const auto row = tables.GetWorldDungeonInfo(dungeon_id);
    const auto progress = user().GetStageInfo(row.world, row.act, row.stage + by, row.difficulty);
    const auto other = tables.GetStageRewardInfo(row.world, row.act, row.stage + by, row.difficulty);
    return progress && progress->useUserForum && other.act == row.act;
}

void StageForumScript::Step(int by) {
    const auto row = GameDataTable::Instance().GetWorldDungeonInfo(dungeon_id);
    Initialize(GameDataTable::Instance().GetStageRewardInfo(row.world, row.act, row.stage + by, row.difficulty).id);
}

void StageForumScript::OnClose() { object().hide(); }

RECORD(StageForumScript::StageImage) { FIELDS(World, Act, Stage, Difficulty, Image); }
REGISTER(StageForumScript, Component) {
    FIELDS(forumListScroll, forumListTable, baseSlot, moreShowBtn, CommentInput, ChapterName, stageName, stageNum,
           stageImage, StageImages, prevButton, nextButton);
    OPERATIONS(Initialize, OnPrevButton, OnNextButton, OnMoreShowForum, OnWrite, OnDelete, OnClose, BringToFront);
}

} // namespace game
