// The login, whose answer contains all data of the player.
#include <algorithm>

#include "client/model/QuestNews.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/PartyResults.h"
#include "client/net/requests/NetworkAccountRequests.h"
#include "client/platform/CSAnalyzer.h"
#include "client/platform/KakaoPlatform.h"
#include "client/platform/OrvanePlatform.h"
#include "client/platform/PlatformScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/GameVersion.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

// Like UserInfo, but members that the answer lacks are empty or 0.
struct AnsweredUser : UserInfo {
    AnsweredUser() {
        username.clear();
        level = exp = gold = cash = friendshipScore = 0;
        adventCost = dungeonCost = arenaCost = goldenticket = soulDungeonCost = guerillaCost = 0;
    }
};
struct LoginResult : DefaultResult {
    Shared<AnsweredUser> userInfo;
    int exploreOpenCost = 0;
    int exploreImmediatelyCompleteCost = 0;
    int awaitingFriendCount = 0;
    int completedExploreCount = 0;
    std::string nidToken;
    OrderedMap<std::string, Shared<CharacterInformation>> charInfos;
    OrderedMap<std::string, Shared<NewItemInformation>> itemInfo;
    OrderedMap<std::string, Shared<GrinderInformation>> GrinderInfo;
    OrderedMap<std::string, Shared<RuneInformation>> RuneInfo;
    Shared<UserGemInformation> gemInfo = blank;
    Shared<SummonResourceInformation> resourceInfo = blank;
    std::vector<Shared<PartyInfo>> partyInfo;
    std::optional<std::vector<Shared<MailInformation>>> mails;
    Shared<AttendanceInformation> attendance;
    Shared<ComboAttendanceInformation> combo_attendance;
    Shared<NewbieAttendanceInformation> new_attendance;
    OrderedMap<std::string, Shared<BuyGoodsInfo>> limitedGoodsInfo;
    OrderedMap<std::string, Shared<DailyBonusInfo>> daily_bonus_info;
    std::vector<Shared<CostumeInformation>> costumeInfo;
    DateTime guildInspectionContribStartDate;
    DateTime guildInspectionContribEndDate;
    DateTime guildInspectionRaidStartDate;
    DateTime guildInspectionRaidEndDate;
    UserDataManager::Weekdays guildInspectionRaidDay;
    DateTime guildArenaInspectionStartDate;
    DateTime guildArenaInspectionEndDate;
    DateTime guildArenaSetPartyStartDate;
    DateTime guildArenaSetPartyEndDate;
    DateTime guildArenaBattleStartDate;
    DateTime guildArenaBattleEndDate;
    UserDataManager::Weekdays guildArenaBattleWeek;
    DateTime guildArenaSeasonStartDate;
    DateTime guildArenaSeasonEndDate;
    DateTime worldBossInspectionStartDate;
    DateTime worldBossInspectionEndDate;
    UserDataManager::Weekdays worldBossInspectionDay;
    int tutorial_end = 0;
    std::string event_url;
    std::string event_url2;
    std::string event_url2_str;
    DateTime event_url2_start_date;
    DateTime event_url2_end_date;
    std::string notice_url;
    std::string cafe_url;
    int mileage_point = 0;
    int guild_point = 0;
    bool guildArenaWeekReward = true;
    bool guildArenaSeasonReward = false;
    int propertyWeek = 1;
};

void addMemory(NetworkForm& form, const std::string& name, int64_t bytes) {
    if (bytes > 0) form.AddField(name, bytes);
}

NetworkForm loginForm(bool guestMode, bool isTest, const std::string& kId) {
    const PlatformFacts device = Platform::facts();
    for (auto& secret : {kId, device.deviceId}) log::maskText(secret); // each secret is enough to log in as this player
    NetworkForm form("login");
    form.AddField("GuestMode", guestMode ? "true" : "false");
    for (const char* name : {"kId", "kakao_id", "kakao_user_id", "kakao_uuid"}) form.AddField(name, kId);
    form.AddField("kakao_access_token", "");
    form.AddField("kaHeader", "");
    if (!guestMode) form.AddField("loginsign", OrvanePlatform::userSign);
    else if (isTest) form.AddField("testidmode", "true");

    MemoryFigures memory = Platform::memory();
    form.AddField("duid", device.deviceId);
    addMemory(form, "mem_avail", memory.available);
    addMemory(form, "mem_total", memory.total);
    addMemory(form, "mem_threshold", memory.threshold);
    form.AddField("loc", "ko-kr");
    form.AddField("os", UserDataManagerNetwork::osString());
    form.AddField("v", GameVersion::MakeString());
    form.AddField("account", PlatformScript::AccountName);
    form.AddField("push_token", PlatformScript::PushToken());
    form.AddField("deviceModel", device.model);
    form.AddField("deviceProcessor", device.processor);
    form.AddField("deviceGraphics", device.graphics);
    form.AddField("referrer", PlatformScript::GetInstallReferrer());
    form.AddField("storeCd", UserDataManagerNetwork::BillingPlatformName());
    return form;
}

// Copies the fields that the login provides. Later answers fill the others.
Shared<UserInfo> newUser(const UserInfo& answered) {
    auto user = make<UserInfo>();
    user->username = answered.username;
    user->pzguid = answered.pzguid;
    user->dungeonCost = answered.dungeonCost;
    user->arenaCost = answered.arenaCost;
    user->goldenticket = answered.goldenticket;
    user->soulDungeonCost = answered.soulDungeonCost;
    user->friendshipScore = answered.friendshipScore;
    user->honor = answered.honor;
    user->soulcoin = answered.soulcoin;
    user->adventCost = answered.adventCost;
    user->cash = answered.cash;
    user->gold = answered.gold;
    user->level = std::max(1, answered.level);
    user->exp = answered.exp;
    user->leaderHeroID = answered.leaderHeroID;
    user->heroSlotBuyCount = answered.heroSlotBuyCount;
    user->itemSlotBuyCount = answered.itemSlotBuyCount;
    user->storeSlotBuyCount = answered.storeSlotBuyCount;
    user->grinderSlotBuyCount = answered.grinderSlotBuyCount;
    user->runeSlotBuyCount = answered.runeSlotBuyCount;
    user->guildId = answered.guildId;
    user->exp_bonus_expire = answered.exp_bonus_expire;
    user->world_buff = answered.world_buff;
    return user;
}

} // namespace

Request<bool> NetworkAccountRequests::Login(std::string userId, bool guestMode, std::string testId,
                                            Callback<bool> responseSuccess) {
    NetworkUtilFunctions::SetCryptKey({});
    const PlatformFacts device = Platform::facts();
    const std::string kId = guestMode ? device.deviceId : OrvanePlatform::userId;
    if (kId == device.deviceId && !device.deviceIdFault.empty() && !bRecoveryLeaveUser) {
        const BoxText warning{.text = localized("Text_LoginNotStored", device.deviceIdFault),
                              .confirm = "Text_OK",
                              .refuse = "Text_Quit",
                              .bNoLocalization = true};
        if (!co_await MessageBox::Confirm(warning)) {
            World::quit();
            co_return responseSuccess(false);
        }
    }
    NetworkForm form = loginForm(guestMode, !testId.empty(), kId);
    if (bRecoveryLeaveUser) form.AddField("recovery", "1");
    auto answer = co_await Ask<LoginResult>(std::move(form), &LoginResult::userInfo);

    if (!answer->r) {
        Refused(*answer);
        // ERR_LEAVE_USER means here that the player's account is deleted. Its usual text is about another player.
        const bool isDeleted = equalsIgnoringCase(answer->e, "ERR_LEAVE_USER");
        if (isDeleted && !bRecoveryLeaveUser) {
            if (co_await MessageBox::Confirm("Text_AskRecoveryAccount", "Text_Recovery", "Text_No")) {
                const During recovering(bRecoveryLeaveUser);
                co_await Login(userId, guestMode, testId, responseSuccess);
                co_return;
            }
        } else {
            co_await TellPlayer(isDeleted ? "Text_AccountDeleted" : answer->e, 10000, "Text_OK");
        }
        co_await KakaoPlatform::LogoutProcess();
        responseSuccess(false);
        co_return;
    }

    PlayerData player;
    player.userinfo = newUser(*answer->userInfo);
    if (!answer->mails && userinfo && userinfo->pzguid == player.userinfo->pzguid) player.mailInfos = mailInfos;
    ReplacePlayer(std::move(player));
    // `Ask` has added the completed quests to the former player's data, so they are added again.
    addCompletedQuests(*this, answer->completed_quests);
    PlayerPrefsScript::BelongTo(userinfo->pzguid);
    if (!userinfo->username.empty()) {
        CSAnalyzer::SetUserId(userinfo->username);
        CSAnalyzer::Retention("Login");
    }
    userinfo->kId = kId;
    userinfo->MileagePoint = answer->mileage_point;
    userinfo->guildPoint = answer->guild_point;
    userinfo->GuestMode = guestMode;
    userinfo->nidToken = answer->nidToken;
    bTutorialEnd = answer->tutorial_end == 1;

    event_server_url = answer->event_url;
    notice_server_url = answer->notice_url;
    cafe_serve_url = answer->cafe_url;
    if (notice_server_url.empty()) notice_server_url = ServerInfo::Current().NoticeURL + "/notice/KV/ANDROID/inGame";
    event_server_url2 = answer->event_url2;
    event_server_url2_start_date = answer->event_url2_start_date;
    event_server_url2_end_date = answer->event_url2_end_date;
    event_server_url2_str = answer->event_url2_str;

    attendanceInfomation = answer->attendance;
    comboAttendanceInformation = answer->combo_attendance;
    newbieAttendanceInformation = answer->new_attendance;
    SetLimitedGoodsInfo(answer->limitedGoodsInfo);
    SetDailyBonusInfo(answer->daily_bonus_info);

    guildContribInspectionStartDate = answer->guildInspectionContribStartDate;
    guildContribInspectionEndDate = answer->guildInspectionContribEndDate;
    guildRaidInspectionStartDate = answer->guildInspectionRaidStartDate;
    guildRaidInspectionEndDate = answer->guildInspectionRaidEndDate;
    guildRaidInspectionDay = answer->guildInspectionRaidDay;
    guildArenaInspectionStartDate = answer->guildArenaInspectionStartDate;
    guildArenaInspectionEndDate = answer->guildArenaInspectionEndDate;
    guildArenaSetPartyStartDate = answer->guildArenaSetPartyStartDate;
    guildArenaSetPartyEndDate = answer->guildArenaSetPartyEndDate;
    guildArenaBattleStartDate = answer->guildArenaBattleStartDate;
    guildArenaBattleEndDate = answer->guildArenaBattleEndDate;
    guildArenaBattleWeek = answer->guildArenaBattleWeek;
    guildArenaSeasonStartDate = answer->guildArenaSeasonStartDate;
    guildArenaSeasonEndDate = answer->guildArenaSeasonEndDate;
    worldBossInspectionStartDate = answer->worldBossInspectionStartDate;
    worldBossInspectionEndDate = answer->worldBossInspectionEndDate;
    worldBossInspectionDay = answer->worldBossInspectionDay;
    guildArenaWeeklyReward = answer->guildArenaWeekReward;
    guildArenaSeasonReward = answer->guildArenaSeasonReward;

    *costumeInfos = answer->costumeInfo;
    ExploreOpenCost = answer->exploreOpenCost;
    ExploreImmediatelyCompleteCost = answer->exploreImmediatelyCompleteCost;
    hasNewFriendEvent = answer->awaitingFriendCount > 0;
    hasNewExploreEvent = answer->completedExploreCount > 0;
    charInfo = byUid(answer->charInfos);
    newItemInfo = byUid(answer->itemInfo);
    runeInfo = byUid(answer->RuneInfo);
    ValidateCharacterEquipments();
    GrinderInfos = byUid(answer->GrinderInfo);
    userGemInfo = answer->gemInfo;
    userSummonResourceInformation = answer->resourceInfo;
    soulStoneShopInfo = make<SoulStoneShopInfo>(SoulStoneShopInfo{answer->propertyWeek, Now()});
    partyInfo.emplace();
    StoreParties(answer->partyInfo);
    ValidatePartyMembers();

    co_await parties().GetFavoriteHeroes();
    if (answer->mails)
        for (auto& mail : *answer->mails)
            if (!mail->EXPIRED()) mailInfos->set(mail->id, mail);
    if (userinfo->guildId != 0) {
        co_await guild().GetGuildInfo(userinfo->guildId);
        co_await guild().GetGuildWarInfo();
    }
    co_await guild().GetGuildWarDefenceParty(0);
    co_await world().GetWorldBuffInfo();
    responseSuccess(true);
}

RECORD_FROM(AnsweredUser, UserInfo) {}
RECORD_FROM(LoginResult, DefaultResult) {
    FIELDS(userInfo, exploreOpenCost, exploreImmediatelyCompleteCost, awaitingFriendCount, completedExploreCount,
           nidToken, charInfos, itemInfo, GrinderInfo, RuneInfo, gemInfo, resourceInfo, partyInfo, mails, attendance,
           combo_attendance, new_attendance, limitedGoodsInfo, daily_bonus_info, costumeInfo,
           guildInspectionContribStartDate, guildInspectionContribEndDate, guildInspectionRaidStartDate,
           guildInspectionRaidEndDate, guildInspectionRaidDay, guildArenaInspectionStartDate,
           guildArenaInspectionEndDate, guildArenaSetPartyStartDate, guildArenaSetPartyEndDate,
           guildArenaBattleStartDate, guildArenaBattleEndDate, guildArenaBattleWeek, guildArenaSeasonStartDate,
           guildArenaSeasonEndDate, worldBossInspectionStartDate, worldBossInspectionEndDate, worldBossInspectionDay,
           tutorial_end, event_url, event_url2, event_url2_str, event_url2_start_date, event_url2_end_date, notice_url,
           cafe_url, mileage_point, guild_point, guildArenaWeekReward, guildArenaSeasonReward, propertyWeek);
}

} // namespace game
