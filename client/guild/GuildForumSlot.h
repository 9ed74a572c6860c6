#pragma once

#include "client/records/SocialRecords.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformationFriend;

// A note on the board, and what the list knows of it.
struct GuildPost {
    UserForumData data;
    Shared<CharacterInformationFriend> leader; // of the author, if he is still a member
    bool isMaster = false; // by the guild's master
    bool canDelete = false;
    bool isNew = false;
    int newLikes = 0, newDislikes = 0; // the player's vote, until the board is loaded again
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
