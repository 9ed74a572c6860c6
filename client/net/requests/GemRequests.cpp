// Gems, and the grinders that improve items.
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/requests/NetworkItemRequests.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"

namespace game {
namespace {

struct UserGemInfoResult : DefaultResult {
    Shared<UserGemInformation> gemInfo = blank;
};
struct RefineGemResult : DefaultResult {
    int gold = 0;
    Shared<UserGemInformation> gems = blank;
};
struct GrinderInfoResult : DefaultResult {
    OrderedMap<std::string, Shared<GrinderInformation>> GrinderInfo; // by uid
};
// Stays null when the answer has no item, so both `GrindingItem` and `ItemGrinderReset` test
// `updateItem` before they store it.
struct GrinderItemResult : DefaultResult {
    int gold = 0;
    Shared<NewItemInformation> updateItem;
};
struct GrinderResetResult : DefaultResult {
    // Optional so that an answer without a balance can be told from a balance of 0.
    std::optional<int> soulcoin;
    Shared<NewItemInformation> updateItem;
};
struct GrinderSellResult : DefaultResult {
    int gold = 0;
};

} // namespace

Request<> NetworkItemRequests::GetUserGemInformation() {
    auto answer = co_await Ask<UserGemInfoResult>(NetworkForm("getGemInfo"));
    if (!answer->r) co_return Refused(*answer);
    userGemInfo = answer->gemInfo;
}

// `response` runs after success alone, with true. A refusal ends in `RefusedBox`, so a caller must
// not wait for false.
Request<bool> NetworkItemRequests::RefineGem(GEM_TYPE src_type, int src_grade, bool bDecomposition,
                                             Callback<bool> response) {
    NetworkForm form("refineGem");
    form.AddField("gemType", src_type);
    form.AddField("grade", src_grade);
    // Sent as capitalized text, unlike the "true" and "false" of `SetGuildJoinType`.
    form.AddField("bDecomposition", bDecomposition ? "True" : "False");
    auto answer = co_await Ask<RefineGemResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    userGemInfo = answer->gems;
    // A new total, not a difference: it replaces the gold held locally. Set before `response`, so
    // the callback already sees the new gems and gold.
    userinfo->gold = answer->gold;
    response(true);
}

Request<bool> NetworkItemRequests::RefineRainbowGem(Callback<bool> response) {
    auto answer = co_await Ask<RefineGemResult>(NetworkForm("refineRainbowGem"));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    userGemInfo = answer->gems;
    userinfo->gold = answer->gold;
    response(true);
}

Request<> NetworkItemRequests::GetGrinderInformation() {
    auto answer = co_await Ask<GrinderInfoResult>(NetworkForm("grinder/getInfo"));
    // A copy, since the next line empties the container itself. `keepNewMarks` later needs the old
    // entries to compare with the new ones.
    auto before = *GrinderInfos;
    // Happens before the refusal check, so after a refusal the list is empty rather than outdated.
    GrinderInfos->clear();
    if (!answer->r) co_return Refused(*answer);
    GrinderInfos = byUid(answer->GrinderInfo);
    keepNewMarks(before, *GrinderInfos);
}

// Applies a grinder to an item. The new item and the removal of the used grinder belong together:
// without `updateItem` the local item and grinder both stay, while the gold is still taken from
// the answer.
Request<> NetworkItemRequests::GrindingItem(int64_t ItemId, int64_t GrinderId) {
    NetworkForm form("grinder/grinder");
    form.AddField("item_id", ItemId);
    form.AddField("grinder_id", GrinderId);
    auto answer = co_await Ask<GrinderItemResult>(form);
    if (!answer->r) co_return Refused(*answer);
    if (auto& item = answer->updateItem) {
        newItemInfo->set(item->id, item);
        GrinderInfos->remove(GrinderId);
    }
    userinfo->gold = answer->gold;
}

Request<> NetworkItemRequests::ItemGrinderReset(int64_t ItemId) {
    NetworkForm form("grinder/reset");
    form.AddField("id", ItemId);
    auto answer = co_await Ask<GrinderResetResult>(form);
    if (!answer->r) co_return Refused(*answer);
    if (auto& item = answer->updateItem) newItemInfo->set(item->id, item);
    // With 120 held locally, an answer of 90 gives 90, and an answer without `soulcoin` leaves
    // 120.
    userinfo->soulcoin = answer->soulcoin.value_or(userinfo->soulcoin);
}

Request<> NetworkItemRequests::SellGrinder(std::vector<int64_t> ids) {
    NetworkForm form("grinder/sell");
    form.AddField("ids[]", ids);
    auto answer = co_await Ask<GrinderSellResult>(form);
    if (!answer->r) co_return Refused(*answer);
    // The grinders leave the local list after the server has agreed. A refusal returns earlier and
    // changes neither list nor gold.
    removeAll(GrinderInfos, ids);
    userinfo->gold = answer->gold;
}

// The lists here name each struct's own members. `r` and `e`, which the methods read too, come
// from `DefaultResult`.
RECORD_FROM(UserGemInfoResult, DefaultResult) { FIELDS(gemInfo); }
RECORD_FROM(RefineGemResult, DefaultResult) { FIELDS(gold, gems); }
RECORD_FROM(GrinderInfoResult, DefaultResult) { FIELDS(GrinderInfo); }
RECORD_FROM(GrinderItemResult, DefaultResult) { FIELDS(gold, updateItem); }
RECORD_FROM(GrinderResetResult, DefaultResult) { FIELDS(soulcoin, updateItem); }
RECORD_FROM(GrinderSellResult, DefaultResult) { FIELDS(gold); }

} // namespace game
