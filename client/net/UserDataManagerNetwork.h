#pragma once

#include "client/model/UserDataManager.h"
#include "client/net/NetworkForm.h"
#include "client/net/Results.h"

namespace game {

class NetworkResponse;
struct BuyResourceResult;
struct PartyInfo;

// Carries every request of the game to the server and its answer into the player's data. Most requests read
// like this:
//
//     Task<> UserDataManagerNetwork::SellRune(std::vector<int64_t> ids) {
//         NetworkForm form("rune/sell");
//         form.AddField("ids[]", ids);
//         auto answer = co_await Ask<SellRuneResult>(form);
//         if (!answer->r) co_return Refused(*answer);   // or a box, or a callback: as each request wants it
//         userinfo->gold = answer->gold;
//     }
//
// The records of answers stand in the source of their request family. An answer that cannot be read never
// comes back from Ask: the player is told, and the game ends. Nor does one of a lost session: the player gets back to the
// title, and the request is stopped with all that wait for it. Its callback is not called, and no data changes.
class UserDataManagerNetwork : public UserDataManager {
public:
    std::string baseUrl; // where game requests go
    bool bRecoveryLeaveUser = false; // the next login asks for a deleted account back
    bool bFirstConnection = false;
    bool bUpdateMailing = false;

    UserDataManagerNetwork();
    void onCreated() override;
    void onFrame() override; // the loading indicator

    static std::string osString() { return "android"; }
    static std::string BillingPlatformName();

    Task<> PZCheckVersion(Callback<bool> responseNeedUpdate); // at the publisher's version service
    Task<> RequestAddFriendForChat(int64_t targetPZGUID, Callback<bool> response); // its box lies over the chat

    // A copy of the mail box on the device.
    void SaveMailBoxToLocal() const;
    void LoadMailBoxFromLocal();
    static void DeleteMailBoxLocal();

#define REQUEST(...) __VA_ARGS__ override
#include "client/model/Requests.inc"
#undef REQUEST

protected:
    // ---- What requests are made of ----

    // Members that the answer must bring may be named: Ask<HeroMixResult>(form, &HeroMixResult::hero). Without them
    // it counts as refused.
    template <class Result, class... Members>
    Task<Shared<Result>> Ask(NetworkForm form, Members... needed);
    // For who wants to hear of an answer that cannot be read before the game ends.
    template <class Result, class... Members>
    Task<Shared<Result>> AskOr(Callback<> unreadable, NetworkForm form, Members... needed);
    // Only sends and unscrambles. No address: the game server's.
    Task<Shared<NetworkResponse>> ServerRequest(NetworkForm form, std::string targetURL = {},
                                                bool ignoreDecoding = false, bool ignoreHandling = false,
                                                bool ignoreNID = false);
    // None when it cannot be read. Takes over what every answer carries.
    template <class Result>
    Shared<Result> GetResultData(const NetworkResponse& res);
    Task<> NetworkFail(std::string errCode); // tells the player and ends the game; never returns
    static void Refused(const DefaultResult& answer); // to the log, no more
    static Task<> RefusedBox(std::string e, int depth = 100000); // to the log, then to the player, as below
    static void ShowRefused(const DefaultResult& answer); // in a box that nobody waits for, and to the log
    static Task<> TellPlayer(std::string text, int depth, std::string okText = {}); // ends when the box is closed

    void UpdateServerTime(DateTime serverNow);

    // ---- What several answers bring ----

    void GiveRewardToUser(const RewardInformation& rewardInfo);
    void ApplyResult(const BuyResourceResult& result, PRODUCT_TYPE type,
                     const std::string& optional = {}); // optional: the number of a bought costume
    void ValidateCharacterEquipments(); // heroes lay off what is not owned
    void ValidatePartyMembers(); // parties let go of heroes that are not owned
    void StoreParties(const std::vector<Shared<PartyInfo>>& saved); // beside those that are known
    void AddPlayData(NetworkForm& form, const UserPlayData& playData) const; // how a fight went
    void SetLimitedGoodsInfo(const OrderedMap<std::string, Shared<BuyGoodsInfo>>& limitedGoodsInfo);
    void SetDailyBonusInfo(const OrderedMap<std::string, Shared<DailyBonusInfo>>& daily_bonus_info);

private:
    static bool ReadAnswer(const NetworkResponse& res, const Type& type, void* into);
    void TakeEnvelope(const DefaultResult& answer);
    Task<> RequireCurrentVersion(); // an outdated client gets back to the title, and its request is stopped

    bool Requesting = false; // one for all: the first answer clears it
    float RequestTime = 0;
    Ref<Object> LoadingProgress;
};

} // namespace game

#include "client/net/Ask.h"
