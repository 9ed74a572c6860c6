#include "client/social/KaKaoFriendInfoSlot.h"

#include "client/model/Friends.h"
#include "client/model/UserDataManager.h"
#include "client/records/FriendInformation.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void KaKaoFriendInfoSlot::Initialize(const Shared<KaKaoFriend>& shown) {
    line = shown;
    const KakaoPlatform::FriendInfo& data = line->Data;
    const auto& player = line->FriendData;
    const bool isKnown = player && isFriend(user(), player->pzguid);
    setShown(msgDisableButton, !data.allowed_msg && !isKnown);
    setShown(inviteButton, data.allowed_msg && !line->isInvited);
    setShown(alreadyInviteButton, line->isInvited);
    setShown(RequestButton, data.allowed_msg && !isKnown && !line->isRequested);
    setShown(AlreadyRequestButton, line->isRequested);
    setShown(FriendButton, isKnown);

    const std::string& nickname = data.profile_nickname;
    setName(kakaoNickName, player ? localized("Text_WithNote", player->name, nickname) : nickname);
    setShown(lastTime, player != nullptr);
    setText(lastTime, player ? player->LastPlayTimeSpan() : "");
    setText(Level, player ? format("Lv.{0}", player->level) : "Lv.?");
    ShowThumbnail();
}

void KaKaoFriendInfoSlot::onEnabled() {
    if (line) ShowThumbnail();
}

void KaKaoFriendInfoSlot::ShowThumbnail() {
    setTexture(thumbnailImage, line->thumbnail.get());
    loading.stop();
    if (!line->thumbnail && thumbnailImage && !line->Data.profile_thumbnail_image.empty())
        loading = start(LoadThumbnail(line));
}

Task<> KaKaoFriendInfoSlot::LoadThumbnail(Shared<KaKaoFriend> of) {
    const std::string& url = of->Data.profile_thumbnail_image;
    HttpReply reply({.address = url});
    co_await reply.done();
    auto picture = std::make_shared<Texture>(url, 1, 1);
    if (reply.succeeded() && picture->load(reply.body())) {
        of->thumbnail = picture;
        setTexture(thumbnailImage, picture.get());
    } else {
        log::warning("Failed to load image: {0}, {1}, {2}", url, enumText(reply.state()), reply.message());
    }
}

REGISTER(KaKaoFriendInfoSlot, Component) {
    FIELDS(visitButton, RequestButton, AlreadyRequestButton, FriendButton, inviteButton, alreadyInviteButton,
           msgDisableButton, kakaoNickName, lastTime, Level, thumbnailImage);
}

} // namespace game
