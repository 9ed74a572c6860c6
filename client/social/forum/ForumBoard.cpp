#include "client/social/forum/ForumBoard.h"

#include <algorithm>

#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/social/forum/UserForumSlot.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/TextComplaint.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Table.h"
#include "engine/widgets/TextInput.h"

namespace game {

static constexpr int postsPerLoad = 10;

void ForumBoard::ShowBoard() {
    startNum = 0;
    boardNumber++;
    setShown(moreShowBtn, false);
    setShown(baseSlot, false);
    if (more) more->destroy();
    clearSlots(rows);
    start(RefreshForum(boardNumber));
}

void ForumBoard::OnMoreShowForum() { start(RefreshForum(boardNumber)); }

Task<> ForumBoard::RefreshForum(int number) {
    setShown(more, false);
    const bool isFirst = startNum == 0;
    const auto [posts, summary] = co_await user().social().GetUserForumData(ContentId(), startNum, postsPerLoad);
    if (number != boardNumber) co_return;
    if (!posts) co_return setShown(more, true); // the player may try again
    if (more) more->destroy();
    if (summary) ShowSummary(*summary);
    startNum += static_cast<int>(posts->size());
    fillSlots(rows, baseSlot, *posts, [this](UserForumSlot& row, auto& post) { row.Initialize(*post, ContentId()); });
    if (posts->size() >= postsPerLoad && moreShowBtn) {
        more = UtilFunctions::MakeClone(moreShowBtn.get());
        more->show();
    }
    co_await nextFrame(); // destroyed rows disappear only with the next frame
    with(forumListTable, [](Table& table) { table.Reposition(); });
    if (isFirst) with(forumListScroll, [](ScrollView& list) { list.ResetPosition(); });
}

// ---- Writing and deleting ----

void ForumBoard::OnWrite() {
    if (!CommentInput || isWorking) return;
    const std::string message(trimmed(CommentInput->text()));
    if (const char* why = whyNotPost(message)) complain(*CommentInput, why, "Text_OK");
    else start(ProcessWrite(message));
}

Task<> ForumBoard::ProcessWrite(std::string message) {
    const During working(isWorking);
    BusySign busy;
    if (!co_await user().social().WriteUserForumData(ContentId(), message)) co_return; // the player keeps his text
    with(CommentInput, [](TextInput& field) { field.set(""); });
    ShowBoard();
}

void ForumBoard::OnDelete(UserForumSlot* row) {
    if (!isWorking) start(ProcessDelete(row->forumData.Id));
}

Task<> ForumBoard::ProcessDelete(int64_t post) {
    const During working(isWorking);
    BusySign busy;
    if (co_await user().social().DeleteUserForumData(ContentId(), post)) ShowBoard();
}

void ForumBoard::BringToFront() { raiseDepths(object(), 10000); }

} // namespace game
