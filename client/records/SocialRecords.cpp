#include "client/records/SocialRecords.h"

#include "client/records/RewardInfo.h"
#include "engine/core/Class.h"

namespace game {

RECORD(MailInformation) {
    FIELDS(id, title, msg, isRead, gotReward, ExpiredTS, ImageURL, LinkURL_IOS, LinkURL_ANDROID, sender_nickname,
           leader_vnum, leader_cnum, rewards);
}
RECORD(NoticeInformation) {
    FIELDS(id, title, msg, ImageURL, LinkURL_IOS, LinkURL_ANDROID, apply_version_less, apply_version_more);
}
RECORD(UserForumData) { FIELDS(pzguid, Id, nickname, level, content, likeCount, dislikeCount, isBest, createdTime); }
RECORD(UserForumInformation) { FIELDS(Id, Point_TotalCount, Point_UserCount); }

} // namespace game
