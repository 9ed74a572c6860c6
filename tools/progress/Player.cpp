#include "tools/progress/Player.h"

#include <algorithm>

#include "client/data/Chapters.h"
#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/Quests.h"
#include "client/data/Story.h"
#include "client/data/Waves.h"
#include "client/model/HeroGrowth.h"
#include "client/model/Money.h"
#include "client/model/PartyRules.h"
#include "client/model/Tutorial.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/PackageItem.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserPlayData.h"

namespace game {

// Estimated seconds in the menus before a battle, for a tutorial lesson, and for a line of dialogue.
constexpr double menuSeconds = 25, lessonSeconds = 45, lineSeconds = 3;
constexpr int lessonsAfter[] = {10102, 10104, 10105};
constexpr int firstFastStage = 10105; // from this stage on, battles run at 1.5 times the normal speed
constexpr int maxTries = 12;
// After this many defeats in a row, the player fights like Way::Acts.
constexpr int defeatsUntilHeActs = 1;
constexpr int hoursAway = 3; // with too few keys, the player stops playing for this long

static bool isFighter(const CharacterInformation& hero) { return hero.proto()->Job < JOB_TYPE::Boss; }
static bool isGrown(const CharacterInformation& hero) { return hero.level >= hero.MAX_LEVEL(); }

static Task<> answerAtOnce() { co_await nextFrame(); }

Player::Player(UserDataManagerStandalone& user, Fighting fighting, uint64_t seed, bool isCareless, Way way)
    : user(user), fighting(std::move(fighting)), isCareless(isCareless), way(way) {
    mind.seed(seed);
    user.latency = answerAtOnce;
    gameRandom().seed(seed);
    device.run(user.account().Login("", true, "", {}));
    device.run(user.account().SetNickname("Tilda", {}));
    device.run(user.Initialize());
    device.ask(user.shop().SummonHero(SUMMON_TYPE::NORMAL_SCROLL, 0, {}, false)); // the tutorial's first lesson
    pay(user, {{REWARD_TYPE::NORMAL_SCROLL, 1}});
}

void Player::play(float minutes) {
    while (minute < minutes && totals.stuckAt == 0 && nextStage().id != 0) playNextStage();
}

void Player::playUntil(int stage) {
    while (!user.HasWon(stage) && totals.stuckAt == 0) playNextStage();
}

void Player::playNextStage() {
    const auto stage = nextStage();
    arrive(stage);
    if (fightStage(stage)) lostInARow = 0;
    else if (++lostInARow % 2 == 0) fightStage(easierThan(stage, lostInARow / 2));
    if (!user.HasWon(stage.id) && stages[stage.id].tries >= maxTries) totals.stuckAt = stage.id;
}

// ---- Stages ----

WorldDungeonRewardData Player::nextStage() const {
    for (auto difficulty : enumValues<DUNGEON_DIFFICULTY>())
        for (auto& row : GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::DUNGEON))
            if (row.difficulty == difficulty && !user.HasWon(row.id)) return row;
    return {};
}

WorldDungeonRewardData Player::easierThan(const WorldDungeonRewardData& stage, int steps) const {
    auto easier = stage;
    for (; steps > 0 && !easier.openflag_stage_desc.empty(); steps--)
        easier = GameDataTable::Instance().GetWorldDungeonInfo(toInt(easier.openflag_stage_desc));
    return easier;
}

WorldDungeonRewardData Player::gemStage() const {
    const auto& tables = GameDataTable::Instance();
    for (auto& hero : party()) {
        if (hero->proto()->Awaken > 0) continue;
        for (auto& part : tables.GetAwakeFormular(hero->vnum)) {
            if (part.GemType == REWARD_TYPE::NONE ||
                user.userGemInfo->GetAmount(part.GemType, part.Grade) >= part.Amount)
                continue;
            const int element = static_cast<int>(part.GemType) - static_cast<int>(REWARD_TYPE::GEM_RED) + 1;
            const int wanted = part.Grade == 1 ? 1 : 4; // the first floor that has these gems
            for (int floor = 1;; floor++) {
                const auto row = tables.GetStageRewardInfo(WORLD_TYPE::PROP, element, floor, DUNGEON_DIFFICULTY::EASY);
                if (floor == wanted || !user.HasWon(row.id)) return row;
            }
        }
        break; // the player already has all gems for this hero's awakening
    }
    return {};
}

// Lets the player watch the story scene before or after the battle.
void Player::watch(const WorldDungeonRewardData& stage, SCENE_TYPE type) {
    int lines = 0;
    for (auto& clip :
         GameDataTable::Instance().GetScenario(stage.world, stage.difficulty, stage.act, stage.stage, type))
        lines += clip->MainValue == CScenarioClipData::SCENE_FUNC::Speech;
    if (lines == 0) return;
    see(format("scene {0} {1} {2}-{3}", type == SCENE_TYPE::PRE ? "before" : "after", lower(enumText(stage.difficulty)),
               stage.act, stage.stage));
    pass(lines * lineSeconds);
}

void Player::arrive(const WorldDungeonRewardData& stage) {
    if (stages[stage.id].tries > 0) return;
    if (stage.stage == 1) see(format("{0} {1}", lower(enumText(stage.difficulty)), stage.act));
    watch(stage, SCENE_TYPE::PRE);
    const auto members = party();
    float levels = 0;
    for (auto& hero : members) levels += static_cast<float>(hero->REAL_LEVEL());
    arrivals.push_back({stage.id, minute, static_cast<float>(user.userinfo->level),
                        levels / static_cast<float>(members.size()), static_cast<float>(wornItems()),
                        static_cast<float>(user.userinfo->gold)});
}

// Returns the IDs of all monsters of the stage. They are reported as killed, since some tasks count killed monsters.
static std::vector<int> monstersOf(const WorldDungeonRewardData& stage) {
    const auto& tables = GameDataTable::Instance();
    std::vector<int> monsters;
    for (auto& wave : tables.GetStageData(stage.world, stage.act, stage.stage, stage.difficulty))
        for (auto& monster : tables.GetMonsterInfos(wave->waveNo))
            if (monster) monsters.push_back(monster->No);
    return monsters;
}

// Enters the stage, fights, and takes the reward. The player always wins the stages of the tutorial.
Outcome Player::enterAndFight(const WorldDungeonRewardData& stage, Pastime pastime) {
    const auto members = party();
    const int before = user.userinfo->gold;
    device.ask(user.world().DungeonEnter(stage.world, stage.act, stage.stage, make<Party>(), stage.difficulty, false));
    const Way now = lostInARow >= defeatsUntilHeActs ? Way::Acts : way;
    Outcome outcome = fighting(stage, members, {user.newItemInfo, user.runeInfo}, gameRandom().bits(), {}, now);
    outcome.isWon |= stage.id < firstFastStage;
    if (!outcome.isWon) {
        device.ask(user.world().DungeonLeave(DungeonLeaveReason::DEFEATED, make<UserPlayData>()));
        note(pastime, outcome, 0, 0);
        return outcome;
    }
    auto report = make<UserPlayData>();
    report->Kills = monstersOf(stage);
    const auto finish = device.ask(user.world().DungeonLeave(DungeonLeaveReason::CLEAR, report));
    for (auto& hero : members) hero->PushExp(finish->reward->EXP);
    note(pastime, outcome, user.userinfo->gold - before, finish->reward->EXP);
    return outcome;
}

void Player::note(Pastime pastime, const Outcome& outcome, int gold, int exp) {
    PastimeTotals& sums = totals.pastimes[static_cast<size_t>(pastime)];
    sums.battles++;
    sums.won += outcome.isWon;
    sums.minutes += static_cast<float>(menuSeconds + static_cast<double>(outcome.seconds) / 1.5) / 60;
    sums.gold += static_cast<float>(gold);
    sums.exp += static_cast<float>(exp);
}

bool Player::fightStage(const WorldDungeonRewardData& stage) {
    waitForKeys(stage.cost);
    const bool isFirst = !user.HasWon(stage.id);
    const int before = user.userinfo->gold;
    const Outcome outcome = enterAndFight(stage, Pastime::Story);
    totals.goldEarned += static_cast<float>(user.userinfo->gold - before);
    if (isFirst) {
        StageTotals& sums = stages[stage.id];
        sums.tries++;
        sums.seconds += outcome.seconds;
        sums.lowestHealth += outcome.lowestHealth;
        sums.dangers += outcome.lowestHealth < 0.5f;
    }
    totals.battles++;
    totals.lost += !outcome.isWon;
    if (!outcome.isWon) heedAdvice();
    totals.keys += stage.cost;
    pass(menuSeconds + static_cast<double>(outcome.seconds) / (stage.id < firstFastStage ? 1 : 1.5));
    if (outcome.isWon && isFirst) {
        watch(stage, SCENE_TYPE::POST);
        if (stage.act == 1 && stage.stage == 4) user.userSummonResourceInformation->rare_scroll++;
        learn(stage.id);
    }
    grow();
    if (isFirst) stages[stage.id].shortages += lacksGold;
    return outcome.isWon;
}

// ---- News ----

void Player::see(const std::string& name) {
    if (std::ranges::any_of(novelties, [&](auto& known) { return name == known.name; })) return;
    Novelty fresh{minute};
    name.copy(fresh.name, sizeof fresh.name - 1);
    novelties.push_back(fresh);
}

void Player::lookAround() {
    device.run(user.world().GetWorldInfo(WORLD_TYPE::DUNGEON)); // loads the progress on which IsLock() depends
    using enum Tutorial::LOCK_CATEGORY;
    for (auto feature : {ARENA, SOUL_DUNGEON, CAT_DUNGEON, PROP_DUNGEON, GUERILLA_DUNGEON, TOWER_OF_EXAM, HEROADVENT,
                         WROLD_BOSS, GUILD})
        if (!Tutorial::IsLock(feature)) see(lower(enumText(feature)));
    for (auto& hero : party()) {
        if (hero->star_rate > 2) see(format("{0} stars", hero->star_rate));
        if (hero->proto()->Awaken > 0) see("awakening");
    }
    for (auto& [id, item] : *user.newItemInfo)
        if (item->star_rate > 1) see(format("{0}-star things", item->star_rate));
    if (!user.runeInfo->empty()) see("runes");
    if (!user.GrinderInfos->empty()) see("whetstones");
    if (user.HasWon(10104) &&
        std::ranges::none_of(user.ScenarioQuest(), [](auto& task) { return task->status != QUEST_STATUS::FINISH; }))
        totals.aimless++;
}

// ---- Lessons and habits ----

void Player::learn(int stage) {
    if (std::ranges::count(lessonsAfter, stage)) pass(lessonSeconds);
    const int64_t bram = user.charInfo->begin()->first;
    if (stage == 10102) { // the tutorial trains Bram with heroes who exist only to train others
        std::vector<int64_t> food;
        for (auto& [id, hero] : *user.charInfo)
            if (hero->proto()->Job == JOB_TYPE::Max) food.push_back(id);
        device.ask(user.heroes().FusionHero(bram, food));
    } else if (stage == 10105) {
        for (auto& [id, item] : OrderedMap(*user.newItemInfo))
            device.run(user.items().EquipItemTo(bram, id, item->SLOT_IDX()));
    } else if (stage == 10104) {
        if (pay(user, {{REWARD_TYPE::RARE_SCROLL, 1}}))
            device.ask(user.shop().SummonHero(SUMMON_TYPE::RARE_SCROLL, 0, {}, false));
    }
}

bool Player::notices(Gift kind, int64_t id) {
    if (!isCareless) return true;
    const auto [entry, isNew] = noticed.try_emplace({kind, id});
    if (isNew) entry->second = mind.chance(0.5f);
    return entry->second;
}

// After a defeat, the game reminds the player of gifts that he has overlooked. He then notices all gifts of one kind.
void Player::heedAdvice() {
    for (auto kind : {Gift::Task, Gift::Hero, Gift::Item, Gift::Invitation}) {
        bool isNews = kind == Gift::Invitation && !missedInvitations.empty();
        if (isNews) missedInvitations.clear();
        for (auto& [gift, isNoticed] : noticed)
            if (gift.first == kind && kind != Gift::Invitation) isNews |= !std::exchange(isNoticed, true);
        if (isNews) return;
    }
}

void Player::grow() {
    lacksGold = false;
    lookAround();
    collect();
    summon();
    equip();
    const int before = user.userinfo->gold;
    wearRunes();
    promote();
    awaken();
    train();
    totals.goldSpent += static_cast<float>(before - user.userinfo->gold);
}

void Player::pass(double seconds) {
    minute += static_cast<float>(seconds / 60);
    const Purse keys = purseOf(user, "KEY");
    const double wait = keys.currency.refill.seconds;
    for (sinceKey += seconds; sinceKey >= wait; sinceKey -= wait)
        if (!keys.isFull()) keys.amount()++;
}

// If the player has too few keys, he stops playing until all keys have been refilled. Then he first visits the peddler,
// the arena and the dungeons.
void Player::waitForKeys(int needed) {
    if (user.userinfo->dungeonCost >= needed) return;
    user.userinfo->dungeonCost = user.userinfo->maxKey();
    totals.sessions++;
    DateTime::advanceClock(TimeSpan::hours(hoursAway));
    visitPeddler();
    spendTickets();
    user.userinfo->dungeonCost = user.userinfo->maxKey(); // refills the keys that arena and dungeons have used
}

// ---- Arena and dungeons. Their time is counted in Totals::pastimes only ----

void Player::spendTickets() {
    if (user.HasWon(10208)) visitArena(5);
    if (user.HasWon(10308)) climb(WORLD_TYPE::SOUL, Pastime::Souls, 1);
    // Collects gems for awakenings. Before the player has won stage 20108, his heroes are far from an awakening.
    for (int tickets = 5; tickets > 0 && user.HasWon(20108); tickets--) {
        const auto stage = gemStage();
        if (stage.act == 0 || !enterAndFight(stage, Pastime::Gems).isWon) break;
        grow();
    }
    if (user.userinfo->level < 10) return;
    climb(WORLD_TYPE::EXAM, Pastime::Tower, 5);
    climb(WORLD_TYPE::ADVENT, Pastime::Advent, 5);
}

// Fights in one stage after the other, until the player loses or has no tickets left. The next visit begins at the
// first stage that is not won yet.
void Player::climb(WORLD_TYPE world, Pastime pastime, int tickets) {
    user.userinfo->soulDungeonCost = user.userinfo->adventCost = tickets;
    for (bool isWon = true; isWon && tickets > 0; tickets--) {
        WorldDungeonRewardData next; // the last stage if the player has won them all
        for (auto& row : GameDataTable::Instance().GetDungeonInfos(world)) {
            if (row.act != 1) continue;
            next = row;
            if (!user.HasWon(row.id)) break;
        }
        isWon = enterAndFight(next, pastime).isWon;
        grow();
    }
}

void Player::visitArena(int tickets) {
    const auto row =
        GameDataTable::Instance().GetStageRewardInfo(WORLD_TYPE::ARENA_OFFENSE, 1, 1, DUNGEON_DIFFICULTY::EASY);
    for (user.userinfo->arenaCost = tickets; tickets > 0; tickets--) {
        device.ask(user.arena().GetArenaInfo({}));
        const auto& opponents = user.arenaInfomation->opponents;
        const auto rival =
            std::ranges::find(opponents, ARENA_BATTLE_STATUS::NONE, [](auto& one) { return one->status; });
        if (rival == opponents.end()) break;
        const int64_t id = (*rival)->pzguid;
        const auto [theirs, heroes] = device.ask(user.arena().GetArenaOpponentPartyInfo(id));
        Heroes defenders;
        for (int slot = 0; slot < 5; slot++) defenders.push_back(heroes->at(theirs->Get(slot)));
        const auto members = party();
        const int before = user.userinfo->gold;
        device.ask(user.arena().EnterArena(id, 1, false, 0));
        const Outcome outcome =
            fighting(row, members, {user.newItemInfo, user.runeInfo}, gameRandom().bits(), defenders, Way::Auto);
        const auto [pay, change] = device.ask(user.arena().LeaveArena(outcome.isWon, {}, nullptr, ""));
        for (auto& hero : members) hero->PushExp(pay->EXP);
        note(Pastime::Arena, outcome, user.userinfo->gold - before, pay->EXP);
        grow();
    }
    for (device.ask(user.arena().GetArenaInfo({})); user.arenaInfomation->bHasReward;
         device.ask(user.arena().GetArenaInfo({})))
        device.ask(user.arena().GetArenaReward());
    totals.arenaTier = static_cast<int>(user.arenaInfomation->grade);
    totals.honour = user.userinfo->honor;
}

// ---- What the game gives ----

void Player::collect() {
    if (!user.HasWon(10104)) return; // the game has not opened the tasks yet
    const int before = user.userinfo->gold;
    for (auto& [id, quest] : OrderedMap(*user.questInfos))
        if (quest->status == QUEST_STATUS::COMPLETED && quest->proto()->category != QUEST_CATEGORY::ACHIEVEMENT &&
            notices(Gift::Task, id))
            device.ask(user.quests().GetQuestReward(id));
    device.run(user.quests().GetChapterRewardInfo());
    for (auto& mission : std::vector(*user.chapterRewardInfos))
        if (mission->status == QUEST_STATUS::COMPLETED && notices(Gift::Mission, mission->id))
            device.ask(user.quests().GetChapterReward(mission->id));
    std::vector<int64_t> letters;
    for (auto& [id, letter] : *user.mailInfos)
        if (notices(Gift::Letter, id)) letters.push_back(id);
    if (!letters.empty()) device.ask(user.social().GetMailRewards(letters));
    totals.goldEarned += static_cast<float>(user.userinfo->gold - before);
}

void Player::summon() {
    const std::pair<SUMMON_TYPE, Cost> prices[] = {{SUMMON_TYPE::NORMAL_SCROLL, {REWARD_TYPE::NORMAL_SCROLL, 1}},
                                                   {SUMMON_TYPE::RARE_SCROLL, {REWARD_TYPE::RARE_SCROLL, 1}},
                                                   {SUMMON_TYPE::CRYSTAL_SCROLL,
                                                    {REWARD_TYPE::CASH, Constants::SUMMON_CASH_COST}}};
    for (auto& [type, price] : prices)
        for (int& missed = missedInvitations[type]; !user.HasHeroFull();) {
            if (!canPay(user, {{price.currency, price.amount * (missed + 1)}})) break;
            if (!notices(Gift::Invitation, ++lastInvitation)) {
                missed++;
                continue;
            }
            pay(user, {price});
            device.ask(user.shop().SummonHero(type, 0, {}, false));
            totals.summons++;
        }
}

// ---- How the player uses the gifts ----

// Returns the heroes whom the party screen proposes, the highest level first.
std::vector<Player::Hero> Player::party() const {
    auto members = strongestHeroes(*user.charInfo, {.places = 5, .wantsHealer = true});
    std::ranges::stable_sort(members, std::greater(), [](auto& hero) { return hero->REAL_LEVEL(); });
    return members;
}

std::vector<Player::Hero> Player::spare() {
    const auto members = party();
    std::vector<Hero> others;
    for (auto& [id, hero] : *user.charInfo)
        if (std::ranges::find(members, hero) == members.end() && (isFighter(*hero) || notices(Gift::Hero, id)))
            others.push_back(hero);
    std::ranges::stable_sort(others, {}, [](auto& hero) { return std::pair(isFighter(*hero), hero->REAL_LEVEL()); });
    return others;
}

// Returns how good an item is, by its stars, grade and level. Its traits don't count.
static int worthOf(const NewItemInformation& item) {
    return item.star_rate * 100 + static_cast<int>(item.grade) * 60 + item.level * 15;
}

int Player::wornItems() const {
    return static_cast<int>(
        std::ranges::count_if(*user.newItemInfo, [](auto& entry) { return entry.second->equip_char_id != 0; }));
}

std::pair<int, Player::Hero> Player::bestWearer(const NewItemInformation& item) const {
    // A free slot counts most: preferably that of a hero who wears other items of the same set, otherwise that of the
    // hero who wears the fewest items.
    auto gain = [&](const Hero& hero) {
        const auto wornAt = [&](size_t slot) { return user.newItemInfo->valueOr(*hero->itemSlots()[slot], nullptr); };
        if (const auto worn = wornAt(static_cast<size_t>(item.SLOT_IDX()))) return worthOf(item) - worthOf(*worn) - 50;
        int worth = 10000;
        for (size_t slot = 0; slot < hero->itemSlots().size(); slot++)
            if (const auto worn = wornAt(slot)) worth += worn->set_type == item.set_type ? 10 : -1;
        return worth;
    };
    const auto members = party();
    const auto best = *std::ranges::max_element(members, {}, gain);
    return {gain(best), best};
}

void Player::equip() {
    if (!user.HasWon(10104)) return; // the tutorial explains equipment later
    for (auto& [id, item] : OrderedMap(*user.newItemInfo)) {
        if (item->equip_char_id != 0 || !notices(Gift::Item, id)) continue;
        if (const auto [gain, hero] = bestWearer(*item); gain > 0)
            device.run(user.items().EquipItemTo(hero->id, id, item->SLOT_IDX()));
    }
    // Improves the worn item with the lowest level. This uses up the items that no hero wears.
    std::vector<int64_t> rest;
    Shared<NewItemInformation> weakest;
    for (auto& [id, item] : *user.newItemInfo) {
        if (item->equip_char_id == 0 && !notices(Gift::Item, id)) continue;
        if (item->equip_char_id == 0) rest.push_back(id);
        else if (item->level < item->MAX_LEVEL() && (!weakest || item->level < weakest->level)) weakest = item;
    }
    const int before = user.userinfo->gold;
    if (weakest && !rest.empty() && weakest->BUILD_PRICE() * std::ssize(rest) < user.userinfo->gold / 3)
        device.run(user.items().FusionItem(weakest->id, rest));
    totals.goldSpent += static_cast<float>(before - user.userinfo->gold);
}

// Gives a rune to each hero of the party who has none. Further runes improve the worn rune with the lowest level.
void Player::wearRunes() {
    std::vector<int64_t> rest;
    for (auto& [id, rune] : OrderedMap(*user.runeInfo)) {
        if (rune->equip_char_id != 0 || !notices(Gift::Rune, id)) continue;
        const auto members = party();
        const auto hero = std::ranges::find(members, 0, [](auto& member) { return member->runeSlot0; });
        if (hero != members.end()) device.run(user.items().EquipRuneTo((*hero)->id, id, 0));
        else rest.push_back(id);
    }
    Shared<RuneInformation> weakest;
    for (auto& [id, rune] : *user.runeInfo)
        if (rune->equip_char_id != 0 && rune->level < rune->MAX_LEVEL() && (!weakest || rune->level < weakest->level))
            weakest = rune;
    if (weakest && !rest.empty() && weakest->BUILD_PRICE() * std::ssize(rest) < user.userinfo->gold / 3)
        device.run(user.items().EnhanceRune(weakest->id, rest));
}

// Buys items and runes that the party can use, and scrolls that summon heroes. Keeps enough gold for the next
// promotion.
void Player::visitPeddler() {
    const auto members = party();
    const int reserve =
        (*std::ranges::min_element(members, {}, [](auto& hero) { return hero->PROMOTE_COST(); }))->PROMOTE_COST();
    const int before = user.userinfo->gold;
    const auto [until, slots] = device.ask(user.shop().GetShopPackageList({}));
    for (auto& slot : *slots) {
        const ShopPackageInformation& goods = *slot->package;
        if (slot->status != PACKAGE_STATUS_TYPE::DISPLAY || goods.price_type != PACKAGE_PRICE_TYPE::GOLD ||
            goods.price > user.userinfo->gold - reserve || !notices(Gift::Goods, ++lastGoods))
            continue;
        const bool isUseful = goods.type == REWARD_TYPE::RUNE
                                  ? std::ranges::any_of(members, [](auto& hero) { return !hero->runeSlot0; })
                              : goods.type == REWARD_TYPE::ITEM ? bestWearer(*ToItemInfo(*goods.info)).first > 0
                                                                : goods.type == REWARD_TYPE::RARE_SCROLL;
        if (!isUseful || !pay(user, {{REWARD_TYPE::GOLD, goods.price}})) continue;
        device.run(user.shop().BuyShopItem(slot->package_index));
        if (goods.type == REWARD_TYPE::ITEM) noticed[{Gift::Item, std::prev(user.newItemInfo->end())->first}] = true;
        if (goods.type == REWARD_TYPE::RUNE) noticed[{Gift::Rune, std::prev(user.runeInfo->end())->first}] = true;
    }
    totals.goldSpent += static_cast<float>(before - user.userinfo->gold);
    grow();
}

// Promotes each member of the party who is at his highest level. Each promotion uses up a spare hero with as many
// stars, who is also at his highest level.
void Player::promote() {
    for (auto& hero : party()) {
        if (!isGrown(*hero) || hero->star_rate >= 6) continue;
        for (auto& other : spare()) {
            if (!isFighter(*other) || !isGrown(*other) || other->star_rate != hero->star_rate) continue;
            if (hero->PROMOTE_COST() > user.userinfo->gold) {
                lacksGold = true;
                break;
            }
            device.run(user.heroes().PromoteHero(hero->id, {other->id}));
            totals.promotions++;
            break;
        }
    }
}

void Player::awaken() {
    for (auto& hero : party())
        if (hero->proto()->Awaken == 0 && hero->CAN_AWAKE() && awakePrice(*hero) <= user.userinfo->gold) {
            device.ask(user.heroes().AwakeHero(hero->id));
            totals.awakenings++;
        }
}

void Player::train() {
    const auto members = party();
    auto food = spare();
    // Each promotion uses up a spare hero, the `partner`. If a member is ready for promotion but his partner is not,
    // the partner is trained first.
    Hero pupil;
    for (auto& hero : members) {
        if (hero->MAX_LEVEL() - hero->level > 5) continue;
        const auto partner = std::ranges::find_if(food.rbegin(), food.rend(), [&](auto& other) {
            return isFighter(*other) && other->star_rate == hero->star_rate;
        });
        if (partner == food.rend()) continue;
        if (!pupil && isGrown(*hero) && !isGrown(**partner)) pupil = *partner;
        food.erase(std::next(partner).base());
    }
    if (!pupil)
        for (auto& hero : members)
            if (!isGrown(*hero) && (!pupil || hero->REAL_LEVEL() < pupil->REAL_LEVEL())) pupil = hero;
    for (auto& hero : food)
        if (pupil && !isGrown(*pupil) && hero->star_rate <= pupil->star_rate + 1) {
            if (pupil->FUSION_COST() <= user.userinfo->gold)
                device.ask(user.heroes().FusionHero(pupil->id, {hero->id}));
            else lacksGold = true;
        }
}

} // namespace game
