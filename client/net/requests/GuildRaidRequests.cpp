// Guild raids: a boss behind several zones. Only one member can be inside at a time.
#include "client/model/GuildChat.h"
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/requests/NetworkGuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

// The answer contains uids as decimal texts. GetGuildRaidInfo copies them into `info` as numbers.
struct GuildRaidInfoResult : DefaultResult {
    Shared<GuildRaidInfo> info = blank;
    std::vector<std::string> exclude_hero_ids;
    std::vector<std::string> exclude_member_pzguids;
    OrderedMap<std::string, int> member_damage_dict;
    OrderedMap<std::string, int> prev_member_damage_dict;
    OrderedMap<std::string, int> member_join_count_dict;
};
struct GuildRaidSetDungeon : DefaultResult {
    bool isReserved = false; // the dungeon applies to the next raid, not to this one
};
struct GuildRaidRewardResult : DefaultResult {
    int rewards = 0;
};

// Converts uids and keeps their order. A text that is no number is logged and left out, so one bad
// entry doesn't lose the others: {"12", "x", "7"} gives {12, 7}. The result can be shorter than
// the input, so positions in the two lists need not match.
std::vector<int64_t> numbersOf(const std::vector<std::string>& texts) {
    std::vector<int64_t> numbers;
    for (auto& text : texts) {
        if (auto number = tryInt64(text)) numbers.push_back(*number);
        else log::error("Invalid uid \"{0}\"", text);
    }
    return numbers;
}

// Builds the form for both `EnterGuildRaidCheck` and `EnterGuildRaid`, so that the check judges
// the same party that then enters. A field added for one is sent by both.
NetworkForm entryForm(const char* act, const Party& party, const Shared<GuildMemberInformation>& borrowed) {
    NetworkForm form(act);
    // Adds one value for each of the four slots, without skipping any, so a value's position in
    // the list tells its slot.
    for (int slot = 0; slot < 4; slot++) form.AddField("partyMembers[]", party.Get(slot));
    // 0 stands for no borrowed hero, so `borrowed` may be null.
    form.AddField("guildmember", borrowed ? borrowed->pzguid : 0);
    return form;
}

} // namespace

Request<Shared<GuildRaidInfo>> NetworkGuildRequests::GetGuildRaidInfo(int64_t guildID,
                                                                      Callback<Shared<GuildRaidInfo>> OnResponse,
                                                                      bool bShowMsg) {
    auto answer = co_await Ask<GuildRaidInfoResult>(NetworkForm("getGuildRaidInfo"));
    if (!answer->r) {
        // The caller hears of a refusal as null, whatever `bShowMsg` is. The flag decides just
        // whether the player sees a message. `myRaidCloseDate` and `myRaidCost` keep their earlier
        // values.
        OnResponse(nullptr);
        if (bShowMsg) ShowRefused(*answer);
        co_return;
    }
    auto& info = answer->info;
    // The text lists and maps lie beside `info` in the answer, not in it. These five fields must
    // be filled before `OnResponse` passes `info` on, or screens would miss the used heroes and
    // the damage.
    info->used_char_infos = numbersOf(answer->exclude_hero_ids);
    info->used_member_pzguid = numbersOf(answer->exclude_member_pzguids);
    info->member_damage_dict = *byUid(answer->member_damage_dict);
    info->prev_member_damage_dict = *byUid(answer->prev_member_damage_dict);
    info->member_join_count_dict = *byUid(answer->member_join_count_dict);
    // Kept in this object as well, so they can be read without the raid record. Note that
    // `myRaidCost` holds the record's `join_count`.
    myRaidCloseDate = info->raid_close_datetime;
    myRaidCost = info->join_count;
    OnResponse(info);
}

Request<bool> NetworkGuildRequests::SetGuildRaidDungeon(int dungeonID, Callback<bool> onReserved) {
    NetworkForm form("setGuildRaidDungeon");
    form.AddField("id", dungeonID);
    auto answer = co_await Ask<GuildRaidSetDungeon>(form);
    if (!answer->r) {
        co_await RefusedBox(answer->e);
        // Runs after the wait for `RefusedBox`. False also means that the dungeon applies to the
        // present raid, so the callback can't tell a refusal from that case.
        co_return onReserved(false);
    }
    onReserved(answer->isReserved);
    // Code that awaits this request goes on a frame after `onReserved` has run.
    co_await nextFrame();
}

// ---- Entering and leaving ----

Request<bool, std::string> NetworkGuildRequests::EnterGuildRaidCheck(Shared<Party> enterParty,
                                                                     Shared<GuildMemberInformation> mercenary,
                                                                     Callback<bool, std::string> onResponse) {
    // `enterParty` is dereferenced and must not be null, while `mercenary` may be.
    auto answer = co_await Ask<DefaultResult>(entryForm("guildRaidEnterCheck", *enterParty, mercenary));
    if (!answer->r) Refused(*answer);
    // `e` is passed along with `r`, so the screen can react to the particular reason of a refusal.
    onResponse(answer->r, answer->e);
}

Request<bool, std::string> NetworkGuildRequests::EnterGuildRaid(Shared<Party> enterParty,
                                                                Shared<GuildMemberInformation> mercenary,
                                                                Callback<bool, std::string> onResponse) {
    // Sends the same fields as the check, under another act. This method changes no local record.
    auto answer = co_await Ask<DefaultResult>(entryForm("guildRaidEnter", *enterParty, mercenary));
    if (!answer->r) Refused(*answer);
    onResponse(answer->r, answer->e);
}

Request<bool> NetworkGuildRequests::ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData> playData) {
    NetworkForm form("guildRaidClearZone");
    // The play data goes to the server as JSON text in one field. `playData` must not be null.
    form.AddField("play_data", toJson(*playData));
    auto answer = co_await Ask<DefaultResult>(form);
    // Awaited, so `onResponse(false)` runs once the wait for the box is over, not while it lasts.
    if (!answer->r) co_await RefusedBox(answer->e);
    onResponse(answer->r);
}

Request<bool> NetworkGuildRequests::LeaveGuildRaid(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                                                   Callback<bool> response) {
    NetworkForm form("guildRaidLeave");
    form.AddField("play_data", toJson(*playData));
    form.AddField("reason", reason);
    auto answer = co_await Ask<DefaultResult>(form);
    // Ends the request without `response` and without a chat message, so the guild reads just of
    // raids whose end the server accepted.
    if (!answer->r) co_return co_await RefusedFight(answer->e);
    response(true);
    const UserPlayData& fight = *playData;
    // The first operand is widened, which makes the additions 64-bit from left to right. With
    // 32-bit values, 2,000,000,000 for `BOSS` and 500,000,000 for `ELITE_1` would already pass the
    // limit of 2,147,483,647.
    int64_t damage = int64_t(fight.BOSS) + fight.ELITE_1 + fight.ELITE_2 + fight.ELITE_3 + fight.ELITE_4;
    // `clear_zone` counts from 0 and players count from 1: a value of 2 appears as zone 3.
    GuildChat::send(userinfo->guildId,
                    localized("Text_GuildChat_LeaveGuildRaid", userinfo->username, fight.clear_zone + 1, damage));
}

Request<int> NetworkGuildRequests::RequestGuildRaidReward(Callback<int> OnResponse) {
    auto answer = co_await Ask<GuildRaidRewardResult>(NetworkForm("requestGuildRaidReward"));
    // 0 on refusal, the same value as an accepted answer without rewards.
    OnResponse(answer->r ? answer->rewards : 0);
    if (!answer->r) ShowRefused(*answer);
}

RECORD_FROM(GuildRaidInfoResult, DefaultResult) {
    FIELDS(info, exclude_hero_ids, exclude_member_pzguids, member_damage_dict, prev_member_damage_dict,
           member_join_count_dict);
}
RECORD_FROM(GuildRaidSetDungeon, DefaultResult) { FIELDS(isReserved); }
RECORD_FROM(GuildRaidRewardResult, DefaultResult) { FIELDS(rewards); }

} // namespace game
