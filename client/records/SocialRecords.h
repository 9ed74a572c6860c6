#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct RewardInfo;

struct MailInformation {
    int64_t id = 0;
    std::string title; // a localisation key or plain text
    std::string msg;
    bool isRead = false;
    bool gotReward = false;
    DateTime ExpiredTS;
    std::string ImageURL;
    std::string LinkURL_IOS;
    std::string LinkURL_ANDROID;
    std::string sender_nickname;
    int leader_vnum = 0;
    int leader_cnum = 0;
    std::optional<std::vector<Shared<RewardInfo>>> rewards;

    bool EXPIRED() const;
};

struct NoticeInformation {
    int64_t id = 0;
    std::string title;
    std::string msg;
    std::string ImageURL;
    std::string LinkURL_IOS;
    std::string LinkURL_ANDROID;
    // The newest and the oldest version of the game that show the notice, such as "1.20". Empty: no limit.
    std::string apply_version_less;
    std::string apply_version_more;
};

struct UserForumData {
    int64_t pzguid = 0;
    int64_t Id = 0;
    std::string nickname;
    int level = 0;
    std::string content;
    int likeCount = 0;
    int dislikeCount = 0;
    bool isBest = false;
    DateTime createdTime;
};

struct UserForumInformation {
    int64_t Id = 0;
    int Point_TotalCount = 0;
    int Point_UserCount = 0;
};

} // namespace game
