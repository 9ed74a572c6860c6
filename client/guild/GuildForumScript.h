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

// The board of the player's guild. It loads ten notes at a time, in the server's order.
class GuildForumScript : public Component {
public:
    Ref<RowList> forumListTable; // each row is a GuildForumSlot
    Ref<Label> GuildName, GuildLevel, MemberNum;
    Ref<TextureWidget> GuildMark;
    Ref<Object> moreShowBtn; // shown while there may be older notes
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

    int startNum = 0; // notes loaded so far
    DateTime lastVisit; // when the player read the board before; later notes are marked as new
    std::vector<Shared<GuildPost>> posts;
    Running<> loading;
    bool isSending = false;
};

} // namespace game
