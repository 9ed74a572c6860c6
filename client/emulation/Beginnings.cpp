// The two kinds of accounts of a game without a server: RichAccount and NewAccount. Beginning.h explains them.
#include <algorithm>
#include <utility>

#include "client/data/Constants.h"
#include "client/data/Drops.h"
#include "client/data/GameDataTable.h"
#include "client/data/Grinders.h"
#include "client/data/Heroes.h"
#include "client/data/Quests.h"
#include "client/data/RewardKind.h"
#include "client/data/Shop.h"
#include "client/data/SpecialUnits.h"
#include "client/data/Stages.h"
#include "client/data/UtilRandom.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/Samples.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/Belongings.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/FriendInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/Platform.h"

namespace game {
namespace {

JOB_TYPE jobOf(SUMMON_TYPE type) {
    switch (type) {
        case SUMMON_TYPE::JOB_SCROLL_HEALER: return JOB_TYPE::Healer;
        case SUMMON_TYPE::JOB_SCROLL_TANKER: return JOB_TYPE::Tanker;
        case SUMMON_TYPE::JOB_SCROLL_MELEE: return JOB_TYPE::Melee;
        case SUMMON_TYPE::JOB_SCROLL_RANGED: return JOB_TYPE::Ranged;
        case SUMMON_TYPE::JOB_SCROLL_SUPPORT: return JOB_TYPE::Support;
        default: return JOB_TYPE::None;
    }
}

// Returns the numbers (vnum) of all heroes who can be summoned and pass `fits`. A scroll for one class, such as
// JOB_SCROLL_HEALER, brings only heroes of that class.
template <class F>
std::vector<int> summonable(SUMMON_TYPE type, F fits) {
    std::vector<int> kinds;
    for (auto& row : GameDataTable::Instance().GetShopGachaDatas(PRODUCT_TYPE::RARE_SCROLL_1))
        for (int vnum : row->RewardValues) {
            const auto kind = GameDataTable::Instance().GetHeroInfo(vnum);
            const JOB_TYPE job = jobOf(type);
            if (kind && fits(*kind) && (job == JOB_TYPE::None || kind->Job == job)) kinds.push_back(vnum);
        }
    return kinds;
}

// ---- Drops in battles, which both accounts get from the tables ----

RewardInfo lineOf(const CWorldDropData& drop) {
    const std::string amount = std::to_string(gameRandom().range(drop.RewardMinValue, drop.RewardMaxValue + 1));
    const RewardKind& kind = RewardKind::of(drop.RewardType01);
    const RewardInfo thing{drop.RewardType01, drop.RewardType02, drop.RewardType03};
    if (kind.open) return kind.open(thing);
    if (kind.amount == RewardAmount::One) return thing;
    if (drop.RewardType02.empty()) return {drop.RewardType01, amount, ""};
    return {drop.RewardType01, drop.RewardType02, amount}; // gems: RewardType02 is their grade
}

class TableBeginning : public Beginning {
public:
    explicit TableBeginning(UserDataManagerStandalone& player) : player(player) {}

    std::vector<Shared<RewardInfo>> Promise(const WorldDungeonRewardData& stage) override {
        const auto finds = FindsOf(stage);
        // The first victory on a DUNGEON or GUERILLA stage always brings a drop other than gold and golden tickets.
        const auto isExtra = [](auto& drop) {
            return drop->RewardType01 == REWARD_TYPE::GOLD || drop->RewardType01 == REWARD_TYPE::GOLDEN_TICKET;
        };
        std::vector<Shared<RewardInfo>> drops;
        bool hasFound = false;
        for (auto& drop : finds) {
            if (gameRandom().range(0, 1000) >= drop->PerValue) continue;
            drops.push_back(make<RewardInfo>(lineOf(*drop)));
            hasFound |= !isExtra(drop);
        }
        const bool isRoad = stage.world == WORLD_TYPE::DUNGEON || stage.world == WORLD_TYPE::GUERILLA;
        if (hasFound || !isRoad || player.HasWon(stage.id)) return drops;
        const auto first = gameRandom().pick(finds, [&](auto& drop) { return isExtra(drop) ? 0 : drop->PerValue; });
        if (first) drops.push_back(make<RewardInfo>(lineOf(**first)));
        return drops;
    }
    Shared<RewardInformation> Spoils(const WorldDungeonRewardData&, bool) override {
        return player.GiveRewards(TakeDrops());
    }
    bool IsFirstDefeat() override { return !std::exchange(hasLost, true); }

protected:
    virtual bool HasMet(int) const { return true; } // whether the story has introduced this hero
    std::vector<RewardInfo> TakeDrops() {
        std::vector<RewardInfo> drops;
        for (auto& drop : std::exchange(player.battleRewards, {}).value_or(std::vector<Shared<RewardInfo>>()))
            drops.push_back(*drop);
        return drops;
    }

    UserDataManagerStandalone& player;

private:
    Rows<CWorldDropData> FindsOf(const WorldDungeonRewardData& stage) const {
        Rows<CWorldDropData> finds;
        for (int group :
             {stage.drop_item01, stage.drop_item02, stage.drop_item03, stage.drop_item04, stage.drop_item05})
            if (group != 0)
                for (auto& drop : GameDataTable::Instance().GetDropList(group)) finds.push_back(drop);
        // Heroes whom the story has not introduced yet drop only in ADVENT stages.
        if (stage.world != WORLD_TYPE::ADVENT)
            std::erase_if(finds, [&](auto& drop) {
                return drop->RewardType01 == REWARD_TYPE::HERO && !HasMet(toInt(drop->RewardType02));
            });
        return finds;
    }

    bool hasLost = false;
};

// ---- The rich account ----

// Returns an event with 50 % more gold and experience between these hours of every day.
Shared<HotTimeInfo> hotTime(const char* from, const char* to) {
    auto hours = make<HotTimeInfo>();
    hours->startDate = UserDataManager::Today();
    hours->endDate = UtilFunctions::Endless();
    hours->startTime = from;
    hours->endTime = to;
    hours->ExpRate = hours->GoldRate = 0.5;
    return hours;
}

int drawStars(SUMMON_TYPE type) {
    const int percent = gameRandom().range(0, 100);
    switch (type) {
        case SUMMON_TYPE::NORMAL_SCROLL:
        case SUMMON_TYPE::NORMAL_SCROLL_10:
        case SUMMON_TYPE::FRIEND_SCROLL: return percent < 55 ? 1 : percent < 92 ? 2 : 3;
        case SUMMON_TYPE::EVENT_SCROLL:
        case SUMMON_TYPE::JOB_SCROLL_HEALER:
        case SUMMON_TYPE::JOB_SCROLL_TANKER:
        case SUMMON_TYPE::JOB_SCROLL_MELEE:
        case SUMMON_TYPE::JOB_SCROLL_RANGED:
        case SUMMON_TYPE::JOB_SCROLL_SUPPORT: return 4;
        default: return percent < 76 ? 3 : percent < 97 ? 4 : 5;
    }
}

Shared<RewardInformation> arenaPay(int gold, int exp, bool hasWon) {
    auto pay = make<RewardInformation>();
    pay->GOLD = gold;
    pay->EXP = exp;
    pay->HONOR = hasWon ? 10 : 0;
    return pay;
}

constexpr int bram = 1100, nell = 3100, wren = 11100, odo = 28500, cinder = 28200, luma = 90100, ruk = 32500,
              pip = 54200, auri = 95500, sunna = 92500, bruno = 73200, grim = 115200, maris = 31300, inky = 96400;

// Returns the id of the player's first hero of each kind.
std::vector<int64_t> companyOf(const UserDataManagerStandalone& player, std::initializer_list<int> kinds) {
    std::vector<int64_t> heroes;
    for (int kind : kinds)
        for (auto& [id, hero] : *player.charInfo)
            if (hero->vnum == kind) {
                heroes.push_back(id);
                break;
            }
    return heroes;
}

class RichAccount : public TableBeginning {
public:
    using TableBeginning::TableBeginning;

    Shared<UserInfo> Account() override {
        if (user) return user;
        user = make<UserInfo>();
        user->username = Platform::facts().user;
        user->pzguid = 1;
        user->level = 30;
        user->exp = 0;
        user->friendshipScore = 950;
        user->cash = 10000000;
        user->gold = 10000000;
        user->honor = 999;
        user->soulcoin = 10000;
        user->MileagePoint = Constants::USER_MILEAGEMAX;
        user->heroSlotBuyCount = 38;
        user->guildPoint = 4000;
        return user;
    }
    bool HasFinishedTutorial() const override { return true; }

    void AddHeroes() override {
        player.CreateMixHeroes();
        player.CreateTranscendenceHero();
        player.CreateTranscendenceHero();
        player.CreateTranscendenceMon();
    }
    // These heroes are far from the strongest, so that the last stages are still a challenge.
    std::vector<int64_t> Company() const override { return companyOf(player, {bram, nell, wren, cinder, odo}); }
    void AddItems() override {
        for (int i = 0; i < 5; i++) addSampleItems(*player.newItemInfo);
    }
    void AddRunes() override {
        for (int i = 0; i < 10; i++)
            for (RUNE_TYPE type : enumValues<RUNE_TYPE>()) {
                if (type == RUNE_TYPE::NONE) continue;
                auto rune = player.CreateNewRune(type, RUNE_GRADE::LEGEND, 3);
                player.runeInfo->set(rune->id, rune);
            }
    }
    void AddWhetstones() override {
        for (int64_t id = 1; auto& kind : GameDataTable::Instance().GetGrinderDatas()) {
            auto grinder = make<GrinderInformation>();
            grinder->id = id++;
            grinder->grinderId = kind->id;
            grinder->set_type = kind->setType;
            grinder->grade = kind->grade;
            player.GrinderInfos->set(grinder->id, grinder);
        }
    }
    void AddCostumes() override { // all costumes, also those no longer sold, except for one that the player can buy
        constexpr int picnicDress = 1103;
        for (auto& offer : GameDataTable::Instance().GetShopCostumeAllDatas()) {
            if (offer->id == picnicDress || ownsCostume(player, offer->id)) continue;
            player.costumeInfos->push_back(make<CostumeInformation>(CostumeInformation{offer->id}));
        }
    }
    void AddGems() override {
        UserGemInformation& gems = *player.userGemInfo;
        for (auto* colour : {&gems.RedGems, &gems.BlueGems, &gems.GreenGems, &gems.YellowGems, &gems.GrayGems}) {
            *colour = make<GemInformation>();
            (*colour)->count.assign(6, 99);
        }
        gems.RainbowGems = make<GemInformation>();
        gems.RainbowGems->count.assign(6, 0);
    }
    void AddScrolls() override {
        SummonResourceInformation& owned = *player.userSummonResourceInformation;
        owned.normal_scroll += 100;
        owned.rare_scroll += 100;
        owned.soul_stones.assign(5, 99);
    }
    void AddMails() override { addSampleMails(*player.mailInfos); }
    void AddWorldBuffs() override {
        for (WORLD_BUFF_TYPE type : {WORLD_BUFF_TYPE::GUILD_GOLD, WORLD_BUFF_TYPE::GUILD_EXP}) {
            auto buff = make<BuffInfo>();
            buff->buff_type = type;
            buff->buff_val = 400;
            buff->expire_date = UserDataManager::Now().addDays(1);
            player.userinfo->world_buff->set(type, buff);
        }
    }
    // The account starts in round 3 of the attendance bonus, with one visit. It has received all gifts for new players.
    void BeginAttendance() override {
        player.attendanceInfomation = make<AttendanceInformation>(AttendanceInformation{.book_id = 1});
        player.comboAttendanceInformation = make<ComboAttendanceInformation>(ComboAttendanceInformation{3, 1});
        player.newbieAttendanceInformation = make<NewbieAttendanceInformation>(NewbieAttendanceInformation{8, 8});
    }
    bool HasPast() const override { return true; }
    std::vector<std::string> News() const override { return {"Text_Notice_Visitor"}; }

    bool HasCleared(int) const override { return true; }
    // The missions of the chapters belong to the story, which is finished. All other quests are still to be done.
    bool HasFinished(const CQuestData& quest) const override { return quest.category == QUEST_CATEGORY::MISSION; }
    bool MayAttendToday() const override { return true; }
    std::vector<Shared<HotTimeInfo>> HotTimes() const override {
        return {hotTime("12:00:00", "18:00:00"), hotTime("20:00:00", "23:59:59")};
    }

    Shared<RewardInformation> ArenaPay(bool hasWon) const override {
        return arenaPay(hasWon ? 12345 : 1234, hasWon ? 1000 : 100, hasWon);
    }
    void MeasureFriend(FriendInformation&) const override {}

    // If one or two stars are drawn, a hero who normally begins with three stars begins with the drawn number instead.
    Shared<CharacterInformation> Summon(SUMMON_TYPE type) override {
        const int stars = drawStars(type);
        const auto possible =
            summonable(type, [&](const CHeroData& kind) { return kind.StartStarRate == std::max(stars, 3); });
        return player.CreateHero(possible.empty() ? 0 : UtilFunctions::GetRandValue(possible), stars);
    }
    std::map<int, int> SoulStoneSummons() const override {
        std::map<int, int> summons;
        for (auto& kind : GameDataTable::Instance().GetHeroInfos())
            if (gameRandom().unit() <= 0.5f) summons[kind->vnum] = gameRandom().range(0, 10);
        return summons;
    }

private:
    Shared<UserInfo> user; // null before the first login
};

// ---- The new account ----

constexpr int endOfHeroTutorial = 10103; // until stage 1-3 is won, the tutorial expects an exact number of heroes

// A hero whom the player gets for his first victory on a stage.
struct HeroGift {
    int stage;
    int vnum, stars, level;
    enum Way { Listed, Silent, IntoParty } way = Listed; // Silent: shown by the tutorial, not by the result screen
};
constexpr HeroGift heroGifts[] = {{10102, dumplingNumber, 1, 1, HeroGift::Silent},
                                  {10102, goldenDumplingNumber, 3, 1, HeroGift::Silent},
                                  {10102, goldenDumplingNumber, 3, 1, HeroGift::Silent},
                                  {10103, wren, 2, 6, HeroGift::IntoParty},
                                  {10108, bram, 2, 20},
                                  {10203, wren, 2, 20},
                                  {10206, nell, 2, 20},
                                  {10308, bram, 3, 25},
                                  {20108, nell, 3, 25}};

// Heroes of the story, each with the stage after which a scene introduces him. Until then, he cannot be summoned, and
// drops only in ADVENT stages, where heroes visit the player.
constexpr std::pair<int, int> introductions[] = {{wren, 10103}, {odo, 10107}, {cinder, 10204}, {luma, 10207},
                                                 {ruk, 10207},  {pip, 10304}, {auri, 10307},   {sunna, 10307}};
// The item that drops at the first victory on a stage, instead of random items. It belongs to a set that the stage's
// description names, and a few stages together complete the set. After stage 1-5, the tutorial equips the sword.
struct Find {
    int stage;
    const char *type, *box; // box: a row of itemperdata.csv, which decides stars, grade and set
};
constexpr Find firstFinds[] = {{10105, "SWORD", "101"},    {10106, "ROBE", "101"},  {10107, "SWORD", "102"},
                               {10108, "ROBE", "103"},     {10201, "PLATE", "104"}, {10202, "RING", "104"},
                               {10204, "ROBE", "105"},     {10205, "PLATE", "105"}, {10207, "PLATE", "104"},
                               {10208, "RING", "106"},     {10301, "SWORD", "107"}, {10303, "EARRING", "107"},
                               {10305, "NECKLACE", "107"}, {10307, "RING", "108"}};

// Further rewards for first victories, by stage id. The gold is needed in the next step of the tutorial, the golden
// tickets in the dungeon that the victory opens.
const std::pair<int, RewardInfo> otherGifts[] = {{10102, {REWARD_TYPE::GOLD, "500"}},
                                                 {20104, {REWARD_TYPE::GOLDEN_TICKET, "3"}},
                                                 {160101, {REWARD_TYPE::RARE_SCROLL, "1"}},
                                                 {160201, {REWARD_TYPE::RARE_SCROLL, "1"}}};

class NewAccount : public TableBeginning {
public:
    using TableBeginning::TableBeginning;

    Shared<UserInfo> Account() override {
        if (user) return user;
        user = make<UserInfo>();
        user->username.clear(); // empty: the title screen asks the player for it
        user->pzguid = 1;
        user->level = 1;
        user->exp = 0;
        user->gold = 500;
        user->cash = user->friendshipScore = user->goldenticket = 0;
        return user;
    }
    bool HasFinishedTutorial() const override { return false; }

    void AddHeroes() override {
        for (int vnum : {bram, nell}) player.CreateHero(vnum, 2);
    }
    std::vector<int64_t> Company() const override { return companyOf(player, {bram, nell}); }
    void AddItems() override {}
    void AddRunes() override {}
    void AddWhetstones() override {}
    void AddCostumes() override {}
    void AddGems() override {}
    void AddScrolls() override { player.userSummonResourceInformation->normal_scroll++; }
    void AddMails() override {}
    void AddWorldBuffs() override {}
    void BeginAttendance() override { // book 2 has the gifts for the first seven visits
        player.attendanceInfomation = make<AttendanceInformation>(AttendanceInformation{.book_id = 2});
        player.comboAttendanceInformation = make<ComboAttendanceInformation>(ComboAttendanceInformation{1, 0});
        player.newbieAttendanceInformation = make<NewbieAttendanceInformation>(NewbieAttendanceInformation{-1, 8});
    }
    bool HasPast() const override { return false; }
    std::vector<std::string> News() const override { return {}; }

    bool HasCleared(int stage) const override { return player.HasWon(stage); }
    bool HasFinished(const CQuestData&) const override { return false; }
    // The second day's gift is a hero, who must wait until stage 1-3 is won, since the tutorial counts the heroes.
    bool MayAttendToday() const override {
        return player.attendanceInfomation->progression == 0 || HasCleared(endOfHeroTutorial);
    }
    std::vector<Shared<HotTimeInfo>> HotTimes() const override { return {}; } // the tables are balanced without them

    std::vector<Shared<RewardInfo>> Promise(const WorldDungeonRewardData& stage) override {
        auto drops = TableBeginning::Promise(stage);
        const auto* find = std::ranges::find(firstFinds, stage.id, &Find::stage);
        if (find == std::end(firstFinds) || player.HasWon(stage.id)) return drops;
        std::erase_if(drops, [](auto& drop) { return drop->reward == REWARD_TYPE::ITEM; });
        drops.push_back(make<RewardInfo>(RewardInfo{REWARD_TYPE::ITEM, find->type, find->box}));
        return drops;
    }
    Shared<RewardInformation> Spoils(const WorldDungeonRewardData& stage, bool isFirstClear) override {
        std::vector<RewardInfo> lines = TakeDrops();
        for (auto& [id, gift] : otherGifts)
            if (isFirstClear && id == stage.id) lines.push_back(gift);
        const auto spoils = player.GiveRewards(lines);
        // The tutorial after stage 1-2 only runs if the player has exactly three heroes.
        const bool hasTutorial = player.charInfo->size() == 3;
        for (auto& gift : heroGifts) {
            if (!isFirstClear || gift.stage != stage.id) continue;
            auto hero = player.CreateCharacter(gift.vnum, gift.stars, gift.level);
            hero->bNewItem = true;
            player.charInfo->set(hero->id, hero);
            if (gift.way == HeroGift::IntoParty) Join(hero->id);
            if (gift.way == HeroGift::Silent && hasTutorial) continue;
            if (!spoils->HERO) spoils->HERO.emplace();
            spoils->HERO->push_back(hero);
        }
        return spoils;
    }
    Shared<RewardInformation> ArenaPay(bool hasWon) const override {
        const int level = player.userinfo->level, share = hasWon ? 1 : 5;
        // Gold grows with the square of the level, as in the story.
        return arenaPay((100 + level * level) / share, (100 + 20 * level) / share, hasWon);
    }
    // Keeps friends about as strong as the player, since stronger heroes of friends would win the first acts for him.
    void MeasureFriend(FriendInformation& other) const override {
        Shared<CharacterInformation> best;
        for (auto& [id, hero] : *player.charInfo)
            if (hero->proto()->Job < JOB_TYPE::Boss && (!best || hero->REAL_LEVEL() > best->REAL_LEVEL())) best = hero;
        if (!best) return;
        const int ahead = static_cast<int>(other.pzguid / 100 % 5) - 2;
        other.level = std::max(1, player.userinfo->level + ahead);
        other.leaderInfo->star_rate = best->star_rate;
        other.leaderInfo->level = std::clamp(best->level + ahead, 1, best->MAX_LEVEL());
    }

    Shared<CharacterInformation> Summon(SUMMON_TYPE type) override {
        if (!std::exchange(hasSummoned, true)) {
            const auto hero = player.CreateHero(gameRandom().chance(0.5f) ? bruno : grim, 2);
            Join(hero->id);
            return hero;
        }
        if (type == SUMMON_TYPE::RARE_SCROLL && !std::exchange(hasSummonedRare, true)) {
            const auto hero = player.CreateHero(gameRandom().chance(0.5f) ? maris : inky, 3);
            Join(hero->id);
            return hero;
        }
        const int stars = StarsOf(type);
        const auto possible = summonable(type, [&](const CHeroData& kind) {
            return kind.Job < JOB_TYPE::Boss && kind.Awaken == 0 && kind.StartStarRate <= std::max(stars, 3) + 1 &&
                   HasMet(kind.vnum);
        });
        return player.CreateHero(UtilFunctions::GetRandValue(possible), stars);
    }
    std::map<int, int> SoulStoneSummons() const override {
        std::map<int, int> summons;
        for (auto& [id, hero] : *player.charInfo) summons[hero->vnum] = 1;
        return summons;
    }

private:
    bool HasMet(int vnum) const override {
        return std::ranges::all_of(introductions,
                                   [&](auto& entry) { return entry.first != vnum || player.HasWon(entry.second); });
    }

    // Puts a new hero into a free slot of the party, so that players who skip the tutorial's texts use him, too.
    void Join(int64_t hero) {
        constexpr int places = 5;
        for (const PARTY_TYPE type : {PARTY_TYPE::DUNGEON, PARTY_TYPE::LAST_ACTIVE_PARTY}) {
            Party& party = *player.GetParty(type);
            for (int place = 0; place < places && party.GetPartySlot(hero) == 0; place++)
                if (party.Get(place) == 0) party.Set(place, hero);
        }
    }

    static int StarsOf(SUMMON_TYPE type) {
        switch (type) {
            case SUMMON_TYPE::NORMAL_SCROLL:
            case SUMMON_TYPE::NORMAL_SCROLL_10:
            case SUMMON_TYPE::FRIEND_SCROLL: return gameRandom().range(1, 3);
            case SUMMON_TYPE::EVENT_SCROLL: return 4;
            default: return jobOf(type) != JOB_TYPE::None || gameRandom().chance(0.1f) ? 4 : 3;
        }
    }

    Shared<UserInfo> user; // null before the first login
    bool hasSummoned = false, hasSummonedRare = false;
};

} // namespace

Shared<Beginning> Beginning::Make(UserDataManagerStandalone& player) {
    if (startsNew) return make<NewAccount>(player);
    return make<RichAccount>(player);
}

} // namespace game
