#pragma once

#include "client/records/SocialRecords.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformationFriend;

// A post on the guild's board: the server's record (`data`), and values that GuildForumScript adds for the post's row.
struct GuildPost {
    UserForumData data;
    // The author's champion (the hero whom other players see). Null if the author has left the guild.
    Shared<CharacterInformationFriend> leader;
    bool isMaster = false; // the author is the guild's master
    bool canDelete = false;
    bool isNew = false;
    int newLikes = 0, newDislikes = 0; // 1 after the player has voted: `data` doesn't contain his vote yet
};

class GuildForumSlot : public Component {
public:
    Ref<Label> userLevel, userName, content, likeCount, dislikeCount;
    Ref<Label> createDate;
    Ref<Object> best;
    Ref<TextureWidget> Face;
    Ref<Object> LeaderMark, DeleteButton, NewMark;

    void Initialize(const Shared<GuildPost>& post);
    void OnLikeBtn();
    void OnDisLikeBtn();

    Shared<GuildPost> forumData;

private:
    Task<> ProcessLike(bool bLike);
    void ShowVotes();
    bool isVoting = false;
};

} // namespace game
