#include <algorithm>

#include "client/data/UtilRandom.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/FriendInformation.h"
#include "client/records/SocialRecords.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

static std::vector<int64_t> drawAuthors() {
    std::vector<int64_t> players;
    for (int i = 0; i < 10; i++) {
        const int64_t player = gameRandom().range(2, 41);
        if (std::ranges::find(players, player) == players.end()) players.push_back(player);
    }
    return players;
}

// Makes up the posts of a board, the newest first. Each one is about a day older than the one before it.
void UserDataManagerStandalone::GenerateTestForumData(int64_t ContentId) {
    Random& random = gameRandom();
    const int count = random.range(3, 25);
    const bool isStage = ContentId > 1'000'000; // boards of heroes have smaller numbers
    const auto authors = drawAuthors();
    TestContentData.clear();
    for (int i = 0; i < count; i++) {
        auto post = make<UserForumData>();
        post->Id = i;
        post->pzguid = UtilFunctions::GetRandValue(authors);
        const auto author = ProfileOf(post->pzguid);
        post->nickname = author->name;
        post->level = author->level;
        post->content = isStage ? localized("Text_Forum_Advice_" + std::to_string(random.range(1, 11)))
                                : localized("Text_Forum_Post_" + std::to_string(random.range(1, 21)));
        post->likeCount = random.range(0, 100);
        post->dislikeCount = random.range(0, 100);
        post->isBest = UtilFunctions::GetRand() < 0.1f;
        post->createdTime = Today().addDays(-i).addHours(-random.range(0, 23)).addMinutes(-random.range(0, 59));
        TestContentData.push_back(post);
    }
    TestForumInfo.Id = ContentId;
    TestForumInfo.Point_UserCount = static_cast<int>(authors.size());
    TestForumInfo.Point_TotalCount = random.range(TestForumInfo.Point_UserCount, 5 * TestForumInfo.Point_UserCount);
}

} // namespace game
