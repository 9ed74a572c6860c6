/*
 * Shows one post of the guild's board in a row, and sends the player's votes on it. Initialize()
 * stores the post and fills the widgets. A vote goes through ProcessLike(), which records it in
 * the shared GuildPost after the server has accepted it, and ShowVotes() then draws the counts
 * again.
 */
#include "client/guild/GuildForumSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Format.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildForumSlot::Initialize(const Shared<GuildPost>& post) {
    // Has to be set before ShowVotes(), which reads the counts from it.
    forumData = post;
    const UserForumData& data = post->data;
    setName(userName, data.nickname);
    setText(userLevel, format("Lv.{0}", data.level));
    setText(content, withoutCodes(data.content));
    setText(createDate, UtilFunctions::MakeTimeSpanString(data.createdTime));
    setShown(best, data.isBest);
    setShown(LeaderMark, post->isMaster);
    setShown(DeleteButton, post->canDelete);
    setShown(NewMark, post->isNew);
    const std::string face = faceOf(post->leader);
    setTexture(Face, face.empty() ? nullptr : LoadFaceIcons().GetFace(face));
    ShowVotes();
}

// Adds the player's new vote to the server's count: 3 likes and a `newLikes` of 1 show as 4.
void GuildForumSlot::ShowVotes() {
    setText(likeCount, std::to_string(forumData->data.likeCount + forumData->newLikes));
    setText(dislikeCount, std::to_string(forumData->data.dislikeCount + forumData->newDislikes));
}

void GuildForumSlot::OnLikeBtn() {
    if (!isVoting) start(ProcessLike(true));
}
void GuildForumSlot::OnDisLikeBtn() {
    if (!isVoting) start(ProcessLike(false));
}

Task<> GuildForumSlot::ProcessLike(bool bLike) {
    const During voting(isVoting);
    const auto post = forumData; // forumData can change to another post during the request below
    if (user().userinfo->username == post->data.nickname) {
        co_await MessageBox::Tell("Text_CantVoteYourPost", "Text_OK");
        co_return;
    }
    // A refused vote changes nothing. An accepted one goes into `post`, not into `forumData`: if
    // the row shows another post by now, ShowVotes() just redraws that post's own counts, and the
    // vote appears when its post is shown again.
    if (!co_await user().guild().LikeGuildForumData(post->data.Id, bLike)) co_return;
    (bLike ? post->newLikes : post->newDislikes) = 1;
    ShowVotes();
}

REGISTER(GuildForumSlot, Component) {
    FIELDS(userLevel, userName, content, likeCount, dislikeCount, createDate, best, Face, LeaderMark, DeleteButton,
           NewMark);
    OPERATIONS(OnLikeBtn, OnDisLikeBtn);
}

} // namespace game
