#include <algorithm>
#include <functional>

#include "client/data/UtilRandom.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/SocialRecords.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

static std::vector<std::string> drawNicknames() {
    static const std::vector<std::string> pieces = {"김", "이", "박", "우", "채", "야호",
                                                    "맨", "걸", "맥", "스", "록", "타"};
    std::vector<std::string> names;
    for (int i = 0; i < 10; i++) {
        std::string name;
        for (int piece = 0; piece < 3; piece++) name += UtilFunctions::GetRandValue(pieces);
        if (std::find(names.begin(), names.end(), name) == names.end()) names.push_back(name);
    }
    return names;
}

// The newest post comes first; each next one is about a day older.
void UserDataManagerStandalone::GenerateTestForumData(int64_t ContentId) {
    Random& random = gameRandom();
    const int count = random.range(3, 25);
    const bool isStage = ContentId > 1'000'000; // heroes have smaller numbers
    const auto nicknames = drawNicknames();
    TestContentData.clear();
    for (int i = 0; i < count; i++) {
        auto post = make<UserForumData>();
        post->Id = i;
        post->nickname = UtilFunctions::GetRandValue(nicknames);
        post->pzguid = static_cast<int32_t>(std::hash<std::string>()(post->nickname));
        post->level = 5 + static_cast<int>(std::hash<std::string>()(post->nickname) % 45); // always the same
        post->content = isStage ? localized("Text_Forum_Advice_" + std::to_string(random.range(1, 11)))
                                : localized("Text_Forum_Post_" + std::to_string(random.range(1, 21)));
        post->likeCount = random.range(0, 100);
        post->dislikeCount = random.range(0, 100);
        post->isBest = UtilFunctions::GetRand() < 0.1f;
        post->createdTime = Today().addDays(-i).addHours(-random.range(0, 23)).addMinutes(-random.range(0, 59));
        TestContentData.push_back(post);
    }
    TestForumInfo.Id = ContentId;
    TestForumInfo.Point_UserCount = static_cast<int>(nicknames.size());
    TestForumInfo.Point_TotalCount = random.range(0, 5 * TestForumInfo.Point_UserCount);
}

} // namespace game
