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

struct ReplyInformation { // as the board's server sends it
    int id = 0;
    std::string author;
    int author_level = 0;
    std::string reply;
    int positive = 0; // votes
    bool is_best = false;
};

// The publisher's board: replies to a topic, page by page. It has a server of its own.
class ForumScript : public Component {
public:
    // Set by the template.
    Ref<TextureWidget> TitleTexture;
    Ref<Label> TitleLabel;
    Ref<Grid> CommentGrid, PageGrid;
    Ref<Object> Comment_Odd, Comment_Even; // templates of the replies
    Ref<Object> Page;                      // template of a page's button
    Ref<Object> PageFirst, PageEnd;        // there are more pages on this side
    Ref<Object> WritePanel;
    int MAX_PAGE = 5; // buttons

    void Open(const Ref<Texture>& picture, const std::string& title, int board);
    void OnUpdatePage(Button* button); // its name is the number of the page
    void OnLike(Button* button);
    void OnWritePanel();
    void OnCloseWritePanel();
    void OnWrite(TextInput* input);
    void OnClose();

private:
    Task<> DoUpdate(int page);
    Task<> SendLike(int reply);
    Task<> SendComment(std::string text);
    void UpdatePage(int total, const std::vector<Shared<ReplyInformation>>& replies);
    void FillReply(Object& row, const ReplyInformation& reply);

    std::vector<Ref<Object>> pageObjects, commentObjects;
    int ID = 0, curPage = 0;
    bool processing = false;
};

} // namespace game
