#include "client/story/ChapterMissionDetailInfo.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/records/QuestInformation.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

void ChapterMissionDetailInfo::Initialize(const Shared<QuestInformation>& info) {
    const auto row = GameDataTable::Instance().GetQuestData(info->proto_id);
    setText(title, localized(row->NameDesc()));
    setText(content, localized(row->ContentDesc()));
    setText(summary, localized(row->SummaryDesc()));
    setText(progressLabel, format("{0} / {1}", info->count, row->require_cnt));
    const float wanted = static_cast<float>(std::max(row->require_cnt, 1));
    if (progress) progress->set(std::min(static_cast<float>(info->count) / wanted, 1.0f));
    bClosing = false;
    if (opencloseTween) opencloseTween->PlayForward();
}

void ChapterMissionDetailInfo::OnClose() {
    if (std::exchange(bClosing, true)) return;
    if (opencloseTween) opencloseTween->PlayReverse();
    callLater("InvokeClose", opencloseTween ? opencloseTween->duration : 0);
}
void ChapterMissionDetailInfo::InvokeClose() {
    if (bClosing) object().hide();
}

REGISTER(ChapterMissionDetailInfo, Component) {
    FIELDS(title, content, summary, progressLabel, progress, opencloseTween);
    OPERATIONS(OnClose, InvokeClose);
}

} // namespace game
