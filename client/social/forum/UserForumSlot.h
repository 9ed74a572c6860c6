#pragma once

#include "client/records/SocialRecords.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

// Shows a post on a board, with buttons to vote for or against the post.
class UserForumSlot : public Component {
public:
    // Set by the template.
    Ref<Label> userLevel, userName, content, likeCount, dislikeCount, createDate;
    Ref<Object> best;
    Ref<Object> deleteButton; // shown on the player's own posts

    void Initialize(const UserForumData& post, int64_t board);
    void OnLikeBtn() { Vote(true); }
    void OnDisLikeBtn() { Vote(false); }

    UserForumData forumData;

private:
    void Vote(bool likes);
    Task<> ProcessLike(bool likes);
    int64_t contentId = 0;
    bool isVoting = false;
};

} // namespace game
