#include "client/social/forum/ForumScript.h"

#include <algorithm>
#include <optional>

#include "client/model/UserDataManager.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/net/Results.h"
#include "client/presentation/UtilScene.h"
#include "client/records/UserInfo.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/draw/PlainText.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"

namespace game {

namespace {

struct CommunityBoard {
    std::optional<std::vector<Shared<ReplyInformation>>> reply;
    int total_pages = 0;
};

// The answer's text; empty without a board's server or without an answer.
Task<std::string> ask(std::string address, NetworkForm form) {
    if (ServerInfo::Current().CommunityBoard.empty()) co_return "";
    const auto answer = make<NetworkResponse>();
    co_await NetworkUtilFunctions::ServerRequest(make<NetworkForm>(std::move(form)), answer,
                                                 ServerInfo::Current().CommunityBoard + address, false, false);
    co_return answer->isSuccess() ? answer->jsonString : "";
}

// Tells why a vote or a reply was refused. Returns whether it was accepted.
Task<bool> accepted(std::string answer) {
    DefaultResult result;
    if (tryFromJson(answer, result) && result.r) co_return true;
    co_await MessageBox::Tell(result.e.empty() ? "Text_Forum_NotThere" : result.e, "Text_OK");
    co_return false;
}

} // namespace

void ForumScript::Open(const Ref<Texture>& picture, const std::string& title, int board) {
    object().show();
    setShown(WritePanel, false);
    setTexture(TitleTexture, picture);
    setText(TitleLabel, title);
    ID = board;
    start(DoUpdate(0));
}

// ---- Pages ----

void ForumScript::OnUpdatePage(Button* button) {
    if (!processing) start(DoUpdate(toIntOr(button->object().name(), 1) - 1));
}

Task<> ForumScript::DoUpdate(int page) {
    co_await until([this] { return !processing; });
    processing = true;
    Guard done([this] { processing = false; });
    CommunityBoard board;
    {
        BusySign busy;
        NetworkForm form;
        form.AddField("id", ID);
        form.AddField("page", page);
        const std::string answer = co_await ask("", form);
        if (!tryFromJson(answer, board)) {
            MessageBox::Tell("Text_Forum_NotThere", "Text_OK");
            co_return;
        }
    }
    curPage = std::clamp(page, 0, std::max(board.total_pages - 1, 0));
    if (board.reply) UpdatePage(board.total_pages, *board.reply);
}

void ForumScript::UpdatePage(int total, const std::vector<Shared<ReplyInformation>>& replies) {
    clearSlots(pageObjects);
    clearSlots(commentObjects);
    const int span = MAX_PAGE / 2 * 2;
    const int last = std::min(total - 1, std::max(0, curPage - MAX_PAGE / 2) + span);
    const int first = last == total - 1 ? std::max(0, total - 1 - span) : std::max(0, curPage - MAX_PAGE / 2);
    for (int page = first; page <= last && PageGrid && Page; page++) {
        Object& button = PageGrid->addChild(*Page);
        button.setName(format("{0:D6}", page + 1));
        if (Label* label = button.below<Label>(Hidden::Include)) {
            label->text = std::to_string(page + 1);
            label->color = page == curPage ? Color{1, 235 / 255.0f, 4 / 255.0f, 1} : Color{1, 1, 1, 1};
        }
        pageObjects.emplace_back(button);
    }
    setShown(PageFirst, first > 0);
    setShown(PageEnd, last < total - 1);
    for (size_t i = 0; i < replies.size(); i++) {
        const auto& source = i % 2 == 0 ? Comment_Odd : Comment_Even;
        if (!source || !CommentGrid || !replies[i]) continue;
        Object& row = CommentGrid->addChild(*source);
        row.setName(format("{0:D2}", i + 1));
        FillReply(row, *replies[i]);
        commentObjects.emplace_back(row);
    }
    for (auto& source : {Comment_Odd, Comment_Even, Page}) setShown(source, false);
    if (ScrollView* list = CommentGrid ? CommentGrid->object().above<ScrollView>() : nullptr) list->ResetPosition();
}

void ForumScript::FillReply(Object& row, const ReplyInformation& reply) {
    const auto write = [&](const char* part, const std::string& text) {
        Label* label = nullptr;
        if (UtilFunctions::GetChildComponentByName(&row, part, label)) label->text = withoutCodes(text);
    };
    write("No", std::to_string(reply.id));
    write("Name", reply.author);
    write("Level", std::to_string(reply.author_level));
    write("Comment", reply.reply);
    write("LikeCount", std::to_string(reply.positive));
    if (Object* number = UtilFunctions::FindChild(&row, "No")) number->show(!reply.is_best);
    if (Object* best = UtilFunctions::FindChild(&row, "Best")) best->show(reply.is_best);
}

// ---- Votes and replies ----

void ForumScript::OnLike(Button* button) {
    for (auto& row : commentObjects)
        if (row && button->object().isBelow(*row) && !processing) {
            Label* number = nullptr;
            UtilFunctions::GetChildComponentByName(row.get(), "No", number);
            if (number) start(SendLike(toIntOr(number->text, 0)));
        }
}

Task<> ForumScript::SendLike(int reply) {
    processing = true;
    Guard done([this] { processing = false; });
    std::string answer;
    {
        BusySign busy;
        NetworkForm form;
        form.AddField("id", ID);
        form.AddField("reply_id", reply);
        form.AddField("pzguid", UserDataManager::Instance->userinfo->pzguid);
        answer = co_await ask("&m=positive", form);
    }
    DefaultResult result;
    const bool isRead = tryFromJson(answer, result);
    if (isRead && (result.r || result.e == "ERR_ALREADY_VOTE"))
        co_await MessageBox::Tell(result.r ? "Text_Success" : result.e, "Text_OK");
    processing = false;
    co_await DoUpdate(curPage); // the page may be an old one
}

void ForumScript::OnWritePanel() { setShown(WritePanel, true); }
void ForumScript::OnCloseWritePanel() { setShown(WritePanel, false); }

void ForumScript::OnWrite(TextInput* input) {
    const std::string text(trimmed(input->text()));
    if (!processing && !text.empty()) start(SendComment(text));
}

Task<> ForumScript::SendComment(std::string text) {
    processing = true;
    Guard done([this] { processing = false; });
    std::string answer;
    {
        BusySign busy;
        const UserInfo& user = *UserDataManager::Instance->userinfo;
        NetworkForm form;
        form.AddField("id", ID);
        form.AddField("pzguid", user.pzguid);
        form.AddField("author", user.username);
        form.AddField("author_level", user.level);
        form.AddField("reply", text);
        answer = co_await ask("&m=write", form);
    }
    if (!co_await accepted(answer)) co_return; // the player keeps his text
    if (TextInput* input = WritePanel ? WritePanel->below<TextInput>() : nullptr) input->set("");
    OnCloseWritePanel();
    co_await MessageBox::Tell("Text_Success", "Text_OK");
    processing = false;
    co_await DoUpdate(0);
}

void ForumScript::OnClose() { object().destroy(); }

RECORD(ReplyInformation) { FIELDS(id, author, author_level, reply, positive, is_best); }
RECORD(CommunityBoard) { FIELDS(reply, total_pages); }
REGISTER(ForumScript, Component) {
    FIELDS(TitleTexture, TitleLabel, CommentGrid, PageGrid, Comment_Odd, Comment_Even, Page, PageFirst, PageEnd,
           WritePanel, MAX_PAGE);
    OPERATIONS(OnUpdatePage, OnLike, OnWritePanel, OnCloseWritePanel, OnWrite, OnClose);
}

} // namespace game
