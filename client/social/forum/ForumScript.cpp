#include "client/social/forum/ForumScript.h"

#include <algorithm>
#include <optional>

#include "client/model/UserDataManager.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/net/Results.h"
#include "client/records/UserInfo.h"
#include "client/settings/ServerInfo.h"
#include "client/social/forum/BoardReplySlot.h"
#include "client/ui/MessageBox.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"

namespace game {

namespace {

struct CommunityBoard {
    std::optional<std::vector<Shared<ReplyInformation>>> reply;
    int total_pages = 0;
};

// Posts a form to the board's server. Returns the text of the answer; empty if there is no server or no answer.
Task<std::string> ask(std::string address, NetworkForm form) {
    const std::string& server = ServerInfo::Current().CommunityBoard;
    if (server.empty()) co_return "";
    const BusySign busy;
    const auto answer = make<NetworkResponse>();
    co_await NetworkUtilFunctions::ServerRequest(make<NetworkForm>(std::move(form)), answer, server + address);
    co_return answer->isSuccess() ? answer->jsonString : "";
}

} // namespace

void ForumScript::Open(const Ref<Texture>& picture, const std::string& title, int board) {
    object().show();
    setShown(WritePanel, false);
    setTexture(TitleTexture, picture);
    setText(TitleLabel, title);
    ID = board;
    processing.stop();
    processing = start(DoUpdate(0));
}

// ---- Pages ----

void ForumScript::OnUpdatePage(Button* button) {
    if (!processing.isRunning()) processing = start(DoUpdate(toIntOr(button->object().name(), 1) - 1));
}

Task<> ForumScript::DoUpdate(int page) {
    NetworkForm form;
    form.AddField("id", ID);
    form.AddField("page", page);
    CommunityBoard board;
    if (!tryFromJson(co_await ask("", form), board)) {
        MessageBox::Tell("Text_Forum_NotThere", "Text_OK");
        co_return;
    }
    curPage = std::clamp(page, 0, std::max(board.total_pages - 1, 0));
    if (board.reply) UpdatePage(board.total_pages, *board.reply);
}

void ForumScript::UpdatePage(int total, const std::vector<Shared<ReplyInformation>>& replies) {
    ShowPages(total);
    ShowReplies(replies);
}

// Shows buttons for the open page and for its neighbours on both sides.
void ForumScript::ShowPages(int total) {
    clearSlots(pageObjects);
    setShown(Page, false);
    const int half = MAX_PAGE / 2;
    const int last = std::min(total - 1, std::max(0, curPage - half) + 2 * half);
    const int first = std::max(0, std::min(curPage - half, last - 2 * half));
    setShown(PageFirst, first > 0);
    setShown(PageEnd, last < total - 1);
    for (int page = first; page <= last && PageGrid && Page; page++) {
        Object& button = PageGrid->addChild(*Page);
        button.setName(format("{0:D6}", page + 1));
        if (Label* label = button.below<Label>(Hidden::Include)) {
            label->text = std::to_string(page + 1);
            label->color = page == curPage ? Color{1, 235 / 255.0f, 4 / 255.0f, 1} : Color{1, 1, 1, 1};
        }
        pageObjects.emplace_back(button);
    }
}

void ForumScript::ShowReplies(const std::vector<Shared<ReplyInformation>>& replies) {
    clearSlots(commentObjects);
    for (auto& source : {Comment_Odd, Comment_Even}) setShown(source, false);
    for (int number = 1; auto& reply : replies) {
        const auto& source = number % 2 == 1 ? Comment_Odd : Comment_Even;
        if (!reply || !source || !CommentGrid) continue;
        Object& row = CommentGrid->addChild(source->object());
        row.setName(format("{0:D2}", number++));
        row.component<BoardReplySlot>()->Initialize(*reply);
        commentObjects.emplace_back(row);
    }
    if (ScrollView* list = CommentGrid ? CommentGrid->object().above<ScrollView>() : nullptr) list->ResetPosition();
}

// ---- Votes and replies ----

void ForumScript::OnLike(BoardReplySlot* row) {
    if (!processing.isRunning()) processing = start(SendLike(row->Info.id));
}

Task<> ForumScript::SendLike(int reply) {
    NetworkForm form;
    form.AddField("id", ID);
    form.AddField("reply_id", reply);
    form.AddField("pzguid", user().userinfo->pzguid);
    DefaultResult result;
    const bool isRead = tryFromJson(co_await ask("&m=positive", form), result);
    if (isRead && (result.r || result.e == "ERR_ALREADY_VOTE"))
        co_await MessageBox::Tell(result.r ? "Text_Success" : result.e, "Text_OK");
    co_await DoUpdate(curPage); // the server may have newer replies
}

void ForumScript::OnWritePanel() { setShown(WritePanel, true); }
void ForumScript::OnCloseWritePanel() { setShown(WritePanel, false); }

void ForumScript::OnWrite(TextInput* input) {
    const std::string text(trimmed(input->text()));
    if (!processing.isRunning() && !text.empty()) processing = start(SendComment(text));
}

Task<> ForumScript::SendComment(std::string text) {
    const UserInfo& self = *user().userinfo;
    NetworkForm form;
    form.AddField("id", ID);
    form.AddField("pzguid", self.pzguid);
    form.AddField("author", self.username);
    form.AddField("author_level", self.level);
    form.AddField("reply", text);
    DefaultResult result;
    if (!tryFromJson(co_await ask("&m=write", form), result) || !result.r) {
        co_await MessageBox::Tell(result.e.empty() ? "Text_Forum_NotThere" : result.e, "Text_OK");
        co_return; // the player keeps his text
    }
    if (TextInput* input = WritePanel ? WritePanel->below<TextInput>() : nullptr) input->set("");
    OnCloseWritePanel();
    co_await MessageBox::Tell("Text_Success", "Text_OK");
    co_await DoUpdate(0);
}

void ForumScript::OnClose() { object().destroy(); }

RECORD(CommunityBoard) { FIELDS(reply, total_pages); }
REGISTER(ForumScript, Component) {
    FIELDS(TitleTexture, TitleLabel, CommentGrid, PageGrid, Comment_Odd, Comment_Even, Page, PageFirst, PageEnd,
           WritePanel, MAX_PAGE);
    OPERATIONS(OnUpdatePage, OnLike, OnWritePanel, OnCloseWritePanel, OnWrite, OnClose);
}

} // namespace game
