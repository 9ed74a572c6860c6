#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class RowList;
class TextInput;
class TextureWidget;
} // namespace engine

namespace game {

class GuildForumSlot;
struct GuildPost;

// The board of the player's guild. It loads ten posts at a time, in the server's order.
class GuildForumScript : public Component {
public:
    Ref<RowList> forumListTable; // each row is a GuildForumSlot
    Ref<Label> GuildName, GuildLevel, MemberNum;
    Ref<TextureWidget> GuildMark;
    Ref<Object> moreShowBtn; // shown while there may be older posts
    Ref<Object> emptyLabel;
    Ref<TextInput> CommentInput;

    void Initialize();
    void OnMoreShowForum();
    void OnWrite();
    void OnDelete(GuildForumSlot* slot);
    void OnClose();
    void BringToFront();

private:
    Task<> RefreshForum();
    Task<> ProcessWrite(std::string text);
    Task<> ProcessDelete(Shared<GuildPost> entry);
    void ShowPosts();

    int startNum = 0; // number of posts loaded so far
    DateTime lastVisit; // the player's previous visit to the board; later posts are marked as new
    std::vector<Shared<GuildPost>> posts;
    Running<> loading;
    bool isSending = false;
};

} // namespace game
