#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Grid;
class Label;
class TextInput;
class Texture;
class TextureWidget;
} // namespace engine

namespace game {

class BoardReplySlot;
struct ReplyInformation;

// Shows the replies to a topic, page by page. The replies come from the server ServerInfo::CommunityBoard.
class ForumScript : public Component {
public:
    // Set by the template.
    Ref<TextureWidget> TitleTexture;
    Ref<Label> TitleLabel;
    Ref<Grid> CommentGrid, PageGrid;
    Ref<BoardReplySlot> Comment_Odd, Comment_Even; // templates of the replies with odd and even numbers
    Ref<Object> Page;                              // template of a page's button
    // PageFirst is shown if there are earlier pages, PageEnd if there are later pages.
    Ref<Object> PageFirst, PageEnd;
    Ref<Object> WritePanel;
    int MAX_PAGE = 5; // maximum number of page buttons; must be odd

    void Open(const Ref<Texture>& picture, const std::string& title, int board);
    void OnUpdatePage(Button* button); // the button's name is the number of the page
    void OnLike(BoardReplySlot* row);
    void OnWritePanel();
    void OnCloseWritePanel();
    void OnWrite(TextInput* input);
    void OnClose();

private:
    Task<> DoUpdate(int page);
    Task<> SendLike(int reply);
    Task<> SendComment(std::string text);
    void UpdatePage(int total, const std::vector<Shared<ReplyInformation>>& replies);
    void ShowPages(int total);
    void ShowReplies(const std::vector<Shared<ReplyInformation>>& replies);

    std::vector<Ref<Object>> pageObjects, commentObjects;
    int ID = 0, curPage = 0;
    Running<> processing;
};

} // namespace game
