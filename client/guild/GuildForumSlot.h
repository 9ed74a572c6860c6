#pragma once

#include "client/records/SocialRecords.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformationFriend;

// A note on the guild's board: the server's record, and what GuildForumScript adds to it for the row.
struct GuildPost {
    UserForumData data;
    Shared<CharacterInformationFriend> leader; // the author's champion; null if he has left the guild
    bool isMaster = false; // the author is the guild's master
    bool canDelete = false;
    bool isNew = false;
    int newLikes = 0, newDislikes = 0; // the player's own vote, which `data` doesn't contain yet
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
