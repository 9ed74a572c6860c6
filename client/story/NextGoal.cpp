/*
 * Looks up the next stage of the story at intervals and writes its name to a label.
 */
#include "client/story/NextGoal.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/Stages.h"
#include "client/model/StageProgress.h"
#include "client/records/LobbyRecords.h"
#include "engine/core/Time.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void NextGoal::onFrame() {
    // A check in every 20th frame is enough, since the progress changes only with an answer of the server.
    if (frameNumber() % 20 != 0) return;
    const auto& player = user();
    const auto next = nextStoryStage(player);
    // Without a next stage, the story is either won or its progress hasn't arrived yet. Stage data
    // in at least one act tells the two apart, and until there is some the label stays empty.
    const bool isKnown =
        std::ranges::any_of(player.worldInfos, [](auto& act) { return !act.second->stageInfos.empty(); });
    if (!next) return setText(label, isKnown ? localized("Text_Menu_StoryWon") : "");
    const std::string name =
        localized(GameDataTable::Instance().GetStageName(next->world, next->act, next->stage, next->difficulty));
    // The lowest difficulty isn't named. Any other one is put in front with a space, which is why
    // the format has none between {0} and {1}.
    const std::string difficulty =
        next->difficulty == DUNGEON_DIFFICULTY::EASY ? "" : memberText<"Text_Difficulty_">(next->difficulty) + " ";
    setText(label, format("{0}{1}-{2} {3}", difficulty, next->act, next->stage, name));
}

REGISTER(NextGoal, Component) { FIELDS(label); }

} // namespace game
