#include "client/social/forum/UserForumSlot.h"

#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Set.h"

namespace game {

void UserForumSlot::Initialize(const UserForumData& post, int64_t board) {
    forumData = post;
    contentId = board;
    setName(userName, post.nickname);
    setText(userLevel, format("Lv.{0}", post.level));
    setText(content, withoutCodes(post.content));
    setText(likeCount, std::to_string(post.likeCount));
    setText(dislikeCount, std::to_string(post.dislikeCount));
    setText(createDate, UtilFunctions::MakeTimeSpanString(post.createdTime));
    setShown(best, post.isBest);
    setShown(deleteButton, post.pzguid == user().userinfo->pzguid);
}

void UserForumSlot::Vote(bool likes) {
    if (user().userinfo->username == forumData.nickname) MessageBox::Tell("Text_CantVoteYourPost", "Text_OK");
    else if (!isVoting) start(ProcessLike(likes));
}

Task<> UserForumSlot::ProcessLike(bool likes) {
    const During voting(isVoting);
    const auto [success, liked, disliked] = co_await user().social().LikeUserForumData(contentId, forumData.Id, likes);
    if (!success) co_return;
    setText(likeCount, std::to_string(liked));
    setText(dislikeCount, std::to_string(disliked));
}

REGISTER(UserForumSlot, Component) {
    FIELDS(userLevel, userName, content, likeCount, dislikeCount, createDate, best, deleteButton);
    OPERATIONS(OnLikeBtn, OnDisLikeBtn);
}

} // namespace game
