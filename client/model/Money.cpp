#include "client/model/Money.h"

#include <algorithm>
#include <limits>

#include "client/data/GameDataTable.h"
#include "client/data/KoreanConvertUtil.h"
#include "client/model/PlayerSession.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

static constexpr REWARD_TYPE soulStones[] = {REWARD_TYPE::SOULSTONE_RED, REWARD_TYPE::SOULSTONE_BLUE,
                                             REWARD_TYPE::SOULSTONE_GREEN, REWARD_TYPE::SOULSTONE_YELLOW,
                                             REWARD_TYPE::SOULSTONE_GRAY};

static int* total(const UserDataManager& player, const Currency& currency, int grade) {
    if (currency.total) return currency.total(player, grade);
    return player.userinfo ? &player.userinfo->currencies[currency.name] : nullptr;
}

static int* total(const UserDataManager& player, const Cost& cost) {
    const Currency* currency = Currency::of(cost.currency);
    return currency ? total(player, *currency, cost.grade) : nullptr;
}

static std::string textOr(const std::string& special, const char* general, const Currency& currency, int grade) {
    if (!special.empty()) return special;
    return KoreanConvertUtil::ConvertPostposition(localized(general, currency.text(grade)));
}

// ---- Prices ----

Price priceOf(std::string_view currency, int amount) {
    if (currency == "NONE" || amount == 0) return {};
    if (currency == "all_soulstone") {
        Price price;
        for (REWARD_TYPE stone : soulStones) price.push_back({stone, amount});
        return price;
    }
    const Currency* known = Currency::named(currency);
    if (!known) throw MissingKeyError(format("There is no currency \"{0}\"", currency));
    return {{known->type, amount}};
}

int owned(const UserDataManager& player, REWARD_TYPE currency, int grade) {
    const int* amount = total(player, {currency, 0, grade});
    return amount ? *amount : 0;
}

std::string whyNotPay(const UserDataManager& player, const Price& price) {
    for (auto& cost : price) {
        int64_t needed = 0; // the price may list a currency twice
        for (auto& other : price)
            if (other.currency == cost.currency && other.grade == cost.grade) needed += other.amount;
        if (owned(player, cost.currency, cost.grade) >= needed) continue;
        const Currency* currency = Currency::of(cost.currency);
        if (!currency) throw MissingKeyError(format("Nothing is paid with {0}", enumText(cost.currency)));
        return textOr(currency->tooFew, "Text_NotEnough", *currency, cost.grade);
    }
    return {};
}

bool canPay(const UserDataManager& player, const Price& price) { return whyNotPay(player, price).empty(); }

bool pay(UserDataManager& player, const Price& price) {
    if (!canPay(player, price)) return false;
    for (auto& cost : price)
        if (int* amount = total(player, cost)) *amount -= cost.amount;
    return true;
}

// ---- Receiving ----

enum class Limit { Maximum, None };

static void add(UserDataManager& player, const Cost& gain, int64_t amount, Limit limit) {
    const Currency* currency = Currency::of(gain.currency);
    int* has = currency ? total(player, *currency, gain.grade) : nullptr;
    if (!has) return log::error("The player cannot get {0} {1}", enumText(gain.currency), gain.grade);
    // A total above the limit stays, since the server may allow more.
    const bool isLimited = amount > 0 && limit == Limit::Maximum;
    const int64_t most = isLimited ? std::max(*has, currency->most) : std::numeric_limits<int>::max();
    *has = static_cast<int>(std::clamp<int64_t>(*has + amount, std::numeric_limits<int>::min(), most));
}

void give(UserDataManager& player, REWARD_TYPE type, int64_t amount, int grade) {
    add(player, {.currency = type, .grade = grade}, amount, Limit::Maximum);
}

std::string whyNotCarry(const UserDataManager& player, REWARD_TYPE type, int64_t amount) {
    const Currency* currency = Currency::of(type);
    if (!currency || amount <= 0 || owned(player, type) + amount <= currency->most) return {};
    return textOr(currency->tooMuch, "Text_Exceed", *currency, 0);
}

// Whether this version of the game has the reward's hero or costume. A newer server can send others.
static bool isKnown(const RewardInfo& reward) {
    const int number = toIntOr(reward.value0, 0);
    if (reward.reward == REWARD_TYPE::HERO) return GameDataTable::Instance().GetHeroInfo(number) != nullptr;
    return reward.reward != REWARD_TYPE::COSTUME || GameDataTable::Instance().Knows(CostumeInformation{number});
}

std::string whyNotCarry(const UserDataManager& player, const std::vector<RewardInfo>& rewards) {
    if (!std::ranges::all_of(rewards, isKnown)) return "Text_UpdateAPK";
    OrderedMap<REWARD_TYPE, int64_t> amounts;
    for (auto& reward : rewards)
        if (RewardKind::of(reward.reward).amount == RewardAmount::Value0)
            amounts[reward.reward] += toIntOr(reward.value0, 0);
    for (auto& [kind, amount] : amounts)
        if (std::string why = whyNotCarry(player, kind, amount); !why.empty()) return why;
    return {};
}

template <class T>
static void receive(ById<T>& owned, const std::optional<std::vector<Shared<T>>>& things) {
    if (!things) return;
    if (!owned) owned = make<OrderedMap<int64_t, Shared<T>>>();
    for (auto& thing : *things) {
        thing->bNewItem = true;
        owned->set(thing->id, thing);
    }
}

static void addReward(UserDataManager& player, RewardInformation& reward, Limit limit) {
    const auto give = [&](REWARD_TYPE type, int amount, int grade = 0) {
        add(player, {.currency = type, .grade = grade}, amount, limit);
    };
    if (!player.userSummonResourceInformation) player.userSummonResourceInformation = make<SummonResourceInformation>();
    if (!player.userGemInfo) player.userGemInfo = make<UserGemInformation>();
    if (reward.RARE_SCROLL > 0) player.userSummonResourceInformation->bScrollGet = true;

    for (const Currency* currency : Currency::all()) {
        const int amount = currency->reward ? reward.*currency->reward : reward.CURRENCY.valueOr(currency->name, 0);
        if (amount != 0) give(currency->type, amount);
    }
    if (reward.DUNGEON_COST_BY_RUNE != 0) give(REWARD_TYPE::KEY, reward.DUNGEON_COST_BY_RUNE);
    if (reward.SOULSTONE)
        for (auto& [name, count] : *reward.SOULSTONE)
            if (auto stone = tryEnum<REWARD_TYPE>(name); stone && std::ranges::count(soulStones, *stone))
                give(*stone, count);
    if (reward.GEM)
        for (auto& [name, count] : *reward.GEM) { // "red_3": colour and grade
            const auto parts = split(name, '_');
            const auto gem = tryEnum<REWARD_TYPE>("GEM_" + parts[0]);
            const Cost gems{gem.value_or(REWARD_TYPE::NONE), count, parts.size() > 1 ? toIntOr(parts[1], 0) : 0};
            if (total(player, gems)) give(gems.currency, count, gems.grade);
            else if (gem) log::error("Unknown gem {0}", name);
        }
    // EXP2X is the new end of the experience bonus, and GUILD_POINT the new total of points.
    if (reward.EXP2X > DateTime::min()) {
        DateTime& end = player.userinfo->exp_bonus_expire;
        const TimeSpan more = reward.EXP2X - std::max(end, UserDataManager::Now());
        reward.gainedMinutes = 60 * roundToInt(more.totalMinutes() / 60); // whole hours: the device's clock may be off
        end = reward.EXP2X;
    }
    if (reward.GUILD_POINT > 0)
        reward.gainedGuildPoints = reward.GUILD_POINT - std::exchange(player.userinfo->guildPoint, reward.GUILD_POINT);

    receive(player.newItemInfo, reward.ITEM);
    receive(player.runeInfo, reward.RUNE);
    receive(player.charInfo, reward.HERO);
    receive(player.GrinderInfos, reward.GRINDER);
    if (reward.COSTUME) {
        if (!player.costumeInfos) player.costumeInfos = make<std::vector<Shared<CostumeInformation>>>();
        player.costumeInfos->insert(player.costumeInfos->end(), reward.COSTUME->begin(), reward.COSTUME->end());
    }
    for (auto& other : reward.OTHERS)
        if (const RewardKind& kind = RewardKind::of(other->reward); kind.give) kind.give(player, *other);
}

void giveReward(UserDataManager& player, RewardInformation& reward) { addReward(player, reward, Limit::Maximum); }
void receiveReward(UserDataManager& player, RewardInformation& reward) { addReward(player, reward, Limit::None); }

void addTo(RewardInformation& reward, REWARD_TYPE type, int amount, int grade) {
    const Currency* currency = Currency::of(type);
    if (!currency) throw MissingKeyError(format("{0} is no currency", enumText(type)));
    const auto counter = [](auto& counters) -> auto& { return counters ? *counters : counters.emplace(); };
    const std::string& name = currency->name;
    if (currency->reward) reward.*currency->reward += amount;
    else if (name.starts_with("GEM_")) counter(reward.GEM)[format("{0}_{1}", lower(name.substr(4)), grade)] += amount;
    else if (name.starts_with("SOULSTONE_")) counter(reward.SOULSTONE)[name] += amount;
    else reward.CURRENCY[name] += amount;
}

// ---- Refilling ----

int& Purse::amount() const { return *total(player, currency, 0); }
int Purse::most() const { return currency.refill.upTo(*player.userinfo); }
DateTime& Purse::since() const {
    UserInfo& self = *player.userinfo;
    return currency.refill.since ? self.*currency.refill.since : self.currencyUpdateTS[currency.name];
}

Purse purseOf(const UserDataManager& player, std::string_view name) {
    const Currency* currency = Currency::named(name);
    if (!currency || !currency->refill.upTo) throw MissingKeyError(format("No currency \"{0}\" refills", name));
    return {player, *currency};
}

std::vector<Purse> allPurses(const UserDataManager& player) {
    std::vector<Purse> purses;
    for (const Currency* currency : Currency::all())
        if (currency->refill.upTo && player.userinfo) purses.push_back({player, *currency});
    return purses;
}

// ---- Purchases ----

namespace {

// A price that was paid for a request. The player gets it back if the request fails, or is still running when he logs
// out.
class Payment {
public:
    Payment(Ref<UserDataManager> player, const Price& price) : player(std::move(player)), price(price) {
        for (auto& cost : price) afterPayment.push_back(owned(*this->player, cost.currency, cost.grade));
        open.push_back(this);
    }
    Payment(const Payment&) = delete;
    ~Payment() {
        std::erase(open, this);
        GiveBack();
    }
    void Keep() { price.clear(); }
    static void GiveAllBack() {
        for (Payment* payment : open) payment->GiveBack();
    }

private:
    void GiveBack() {
        for (size_t i = 0; i < price.size() && player; i++)
            if (int* now = total(*player, price[i]); now && *now == afterPayment[i]) *now += price[i].amount;
        price.clear();
    }

    static inline std::vector<Payment*> open;
    Ref<UserDataManager> player;
    Price price;
    std::vector<int> afterPayment;
};
const SessionState ends(&Payment::GiveAllBack);

} // namespace

static Task<bool> payWhile(Ref<UserDataManager> player, Price price, Task<bool> request) {
    if (!pay(*player, price)) co_return false;
    Payment payment(player, price);
    const bool accepted = co_await std::move(request);
    if (accepted) payment.Keep();
    co_return accepted;
}

Running<bool> payAndAsk(UserDataManager& player, Price price, Task<bool> request) {
    return player.start(payWhile(player, std::move(price), std::move(request)));
}

static Task<> refreshPurchases(Ref<UserDataManager> player) {
    co_await player->shop().GetLimitedGoodsInfo();
    co_await player->social().UpdateMailInfo();
    refreshLobby();
}

Running<> afterPurchase(UserDataManager& player) { return player.start(refreshPurchases(player)); }

} // namespace game
