#pragma once

#include <map>

#include "client/model/UserDataManager.h"
#include "client/net/NetworkForm.h"
#include "client/net/Results.h"

namespace game {

struct BuyResourceResult;
class NetworkResponse;
struct PartyInfo;
struct RewardInformation;
struct UserPlayData;

// Sends the game's requests to the server and applies the answers to the player's data.
//
// shop/CrystalShopBuyPopup.h shows the way of a purchase from the touch through this class to the screen.
//
// A typical request:
//
//     Request<> NetworkItemRequests::SellRune(std::vector<int64_t> ids) {
//         NetworkForm form("rune/sell");
//         form.AddField("ids[]", ids);
//         auto answer = co_await Ask<SellRuneResult>(form);
//         if (!answer->r) co_return Refused(*answer);   // some requests also show a box or call a callback
//         userinfo->gold = answer->gold;
//     }
//
// Each answer record is defined in the source that uses it. Ask returns only readable answers, never null:
// - After an unreadable answer a box tells the player, and the game quits.
// - After a lost session the title is loaded. The request and all tasks that wait for it are stopped: callbacks are not
//   called, and no data changes. The same holds for requests that are on their way during a logout or a login.
class UserDataManagerNetwork : public UserDataManager {
public:
    std::string baseUrl; // address of the game server
    bool bRecoveryLeaveUser = false; // the next login restores a deleted account
    bool bUpdateMailing = false; // a call of UpdateMailInfo is running

    static UserDataManagerNetwork& AddTo(Object& object); // adds the subclass AllNetworkRequests
    UserDataManagerNetwork();
    void onCreated() override;
    void onFrame() override; // shows or hides the loading indicator

    static std::string osString() { return "android"; }
    static std::string BillingPlatformName();

    Task<> PZCheckVersion(Callback<bool> responseNeedUpdate); // asks the publisher's version service
    Task<> RequestAddFriendForChat(int64_t targetPZGUID, Callback<bool> response); // shows its error box above the chat

    void SaveMailBoxToLocal() const;
    void LoadMailBoxFromLocal();
    static void DeleteMailBoxLocal();

protected:
    // ---- Building blocks of requests ----

    // Sends the form and returns the answer. Members that the answer leaves out keep their default values. `needed`
    // lists members that an accepted answer must have; if one is missing, the answer counts as refused:
    //     Ask<HeroMixResult>(form, &HeroMixResult::hero)
    template <class Result, class... Members>
    Task<Shared<Result>> Ask(NetworkForm form, Members... needed);
    // Like Ask, but calls `unreadable` before an unreadable answer ends the game.
    template <class Result, class... Members>
    Task<Shared<Result>> AskOr(Callback<> unreadable, NetworkForm form, Members... needed);
    // Sends the form and unscrambles the answer. An empty targetURL stands for the game server.
    Task<Shared<NetworkResponse>> ServerRequest(NetworkForm form, std::string targetURL = {},
                                                RequestOptions options = {});
    // Reads the answer, and stores the values that all answers have (DefaultResult). Returns null if the answer is
    // unreadable.
    template <class Result>
    Shared<Result> GetResultData(const NetworkResponse& res);
    Task<> RequireCurrentVersion(); // loads the title and stops the request if this version is too old
    // Shows the text of this error code in a box, then quits the game; never returns. Codes without a text get a
    // general one.
    Task<> NetworkFail(std::string e = "Error_NetworkUnknown");
    static void Refused(const DefaultResult& answer); // logs the error code
    // Shows `text`, or else the text for the error code `e`, until the player closes the message box.
    static Task<> RefusedBox(std::string e, int depth = 100000, std::string text = {});
    // Like RefusedBox, for a battle result. If the code has no text, the box says that the battle does not count.
    static Task<> RefusedFight(std::string e);
    static void ShowRefused(const DefaultResult& answer); // logs the error code and shows it in a box
    // Logs that the answer to `act` lacks `member`, and shows the player an error.
    static void ShowMissing(std::string_view act, std::string_view member);
    static Task<> TellPlayer(std::string text, int depth, std::string okText = {}); // ends when the message box closes

    void UpdateServerTime(DateTime serverNow);

    // ---- Applying answers ----

    void GiveRewardToUser(RewardInformation& reward);
    void ApplyResult(const BuyResourceResult& result, PRODUCT_TYPE type,
                     const std::string& costume = {}); // costume: ID of the costume, if it is one
    void ValidateCharacterEquipments(); // clears slots whose item or rune is not owned
    void ValidatePartyMembers(); // clears slots whose hero the player does not have
    Task<bool> LoadGuildWarDefence(int isCopy); // false if the server refuses
    void StoreParties(const std::vector<Shared<PartyInfo>>& saved); // other parties stay as they are
    void AddPlayData(NetworkForm& form, const UserPlayData& playData) const; // adds the report of a finished battle
    void SetLimitedGoodsInfo(const OrderedMap<std::string, Shared<BuyGoodsInfo>>& limitedGoodsInfo);
    void SetDailyBonusInfo(const OrderedMap<std::string, Shared<DailyBonusInfo>>& daily_bonus_info);

private:
    static bool ReadAnswer(const NetworkResponse& res, const Type& type, void* into);
    // Logs which member an answer lacks, so that the authors of the server find it.
    static void LogMissing(const std::string& act, const ClassInfo& kind, const void* answer, const void* member);
    void TakeEnvelope(const DefaultResult& answer, bool knowsPlayer);

    std::map<int, int> Requesting; // session number -> number of requests that the player waits for
    double RequestTime = 0;
    Ref<Object> LoadingProgress;
};

} // namespace game

#include "client/net/Ask.h"
