#include <algorithm>
#include <map>
#include <set>

#include "client/battle/Battle.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/SpecialUnits.h"
#include "client/data/Stages.h"
#include "client/model/Belongings.h"
#include "client/model/HeroUse.h"
#include "client/model/PartyRules.h"
#include "client/model/StageProgress.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/base/Text.h"

namespace game {

static bool isReachedButNotWon(int act, int stage) {
    const auto progress = user().GetStageInfo(WORLD_TYPE::DUNGEON, act, stage, DUNGEON_DIFFICULTY::EASY);
    return progress && !progress->clear;
}

static bool hasReached(int act, int stage) {
    return user().GetStageInfo(WORLD_TYPE::DUNGEON, act, stage, DUNGEON_DIFFICULTY::EASY) != nullptr;
}

static bool hasScroll(int SummonResourceInformation::* kind) {
    const auto& scrolls = user().userSummonResourceInformation;
    return scrolls && (*scrolls).*kind > 0;
}

static bool hasJustBegun(size_t heroes) {
    const auto& player = user();
    return player.userinfo && player.userinfo->level == 1 && player.userinfo->exp == 0 && player.charInfo &&
           player.charInfo->size() == heroes && isReachedButNotWon(1, 1);
}

// Whether the first invited hero isn't in the party yet. Usually he joins it by himself, but a server can leave that to
// the player.
static bool hasIdleGuest() { return hasJustBegun(3) && user().GetParty(PARTY_TYPE::DUNGEON)->Count() < 3; }

static bool canInviteSomebody() { return hasJustBegun(2) && hasScroll(&SummonResourceInformation::normal_scroll); }

// Whether the player has exactly the dumplings from the first two stages and can feed two of them to any hero. A
// dumpling is a creature that only serves as food for heroes.
static bool hasDumplings() {
    const auto& heroes = user().charInfo;
    const auto& self = user().userinfo;
    if (!heroes || heroes->size() != 6 || !self || !isReachedButNotWon(1, 3)) return false;
    int dumplings = 0, golden = 0, price = 0;
    for (auto& [id, hero] : *heroes) {
        if (hero->vnum == dumplingNumber) dumplings++;
        else if (hero->vnum != goldenDumplingNumber) price = std::max(price, 2 * hero->FUSION_COST());
        else if (HeroUse::Fusion.WhyNot(id).empty()) golden++;
    }
    return dumplings == 1 && golden == 2 && self->gold >= price;
}

static bool hasUnusedSword() {
    const auto& items = user().ITEMS();
    const auto isWorn = [](auto& entry) { return entry.second && entry.second->equip_char_id != 0; };
    const auto isSword = [](auto& entry) { return entry.second && entry.second->itemType == ITEM_TYPE::SWORD; };
    return isReachedButNotWon(1, 6) && items && std::ranges::any_of(*items, isSword) &&
           std::ranges::none_of(*items, isWorn);
}

static bool hasSealedInvitation() {
    constexpr int places = 5;
    return isReachedButNotWon(1, 5) && hasScroll(&SummonResourceInformation::rare_scroll) &&
           user().GetParty(PARTY_TYPE::DUNGEON)->Count() < places;
}

// Whether the player has more heroes than the party has places: then he can choose them by their elements.
static bool canChooseParty() {
    constexpr int places = 5;
    std::set<int> heroes;
    for (auto& hero : ownHeroes())
        if (hero->proto()->SkillEnable) heroes.insert(characterOf(hero->vnum));
    return hasReached(1, 8) && std::ssize(heroes) > places;
}

static bool hasNoDefence() {
    if (PlayerPrefsScript::GetInt("FORCE_STOP_ARENA_TUTORIAL") != 0 || !hasReached(3, 1)) return false;
    const auto& parties = user().partyInfo;
    const auto* defences = parties ? parties->find(PARTY_TYPE::ARENA_DEFENCE) : nullptr;
    return !defences || defences->empty() || !defences->begin()->second || defences->begin()->second->leader == -1;
}

static bool isFirstFight() {
    const EnterBattleInfo* info = Battle::Current() ? Battle::BATTLE_INFO() : nullptr;
    return info && info->Act == 0 && info->Stage == 1 && Battle::Zone == 1;
}

static int saw(std::string_view what) { return PlayerPrefsScript::GetInt(StoredKeys::Saw(what)); }

// The conditions under which tutorials begin, by their names in the table. A tutorial that has a step with the
// behaviour SAW needs no condition here: it can begin until that step has been played once.
static const std::map<std::string_view, bool (*)()> rules = {
    {"Tutor_01", isFirstFight},
    {"Tutor_1", canInviteSomebody},
    {"Tutor_1_2", canInviteSomebody},
    {"Tutor_2", hasIdleGuest},
    {"Tutor_3", hasDumplings},
    {"Tutor_4", hasDumplings},
    {"Tutor_02", [] { return isReachedButNotWon(1, 5) && saw("TARGET") == 0; }}, // the player has never chosen a target
    {"Tutor_5", hasUnusedSword},
    {"Tutor_6", hasUnusedSword},
    {"Tutor_16", hasSealedInvitation},
    {"Tutor_18", hasSealedInvitation},
    {"Tutor_7", hasNoDefence},
    {"Tutor_8", hasNoDefence},
    {"Tutor_10", [] { return Battle::Current() && Battle::GoldenCatMode(); }},
    {"Tutor_15", canChooseParty},
};

static bool isDue(const std::string& key) {
    const auto rule = rules.find(key);
    return rule == rules.end() || rule->second();
}

static Row<TutorialData> markOf(const std::string& key) {
    const Rows<TutorialData>* steps = GameDataTable::Instance().GetTutorialData().find(key);
    if (!steps) return nullptr;
    const auto mark = std::ranges::find(*steps, "SAW", [](auto& step) { return upper(step->Behavior); });
    return mark == steps->end() ? nullptr : *mark;
}

bool TutorialScript::HasCondition(const std::string& key) {
    const Rows<TutorialData>* steps = GameDataTable::Instance().GetTutorialData().find(key);
    // Texts about dangers need no condition here: DangerGuide begins them.
    return rules.contains(key) || markOf(key) || (steps && IsDanger(*steps->front()));
}

bool TutorialScript::CheckCondition(const std::string& key) {
    if (!UserDataManager::Instance && key != "Tutor_01") return false;
    if (!HasCondition(key)) return false;
    if (const auto mark = markOf(key); mark && saw(mark->BehaviorValue) != 0) return false;
    return isDue(key);
}

// ---- Refused tutorials ----

// Returns a number for the stage of the story that the player has to win next. 1: he has won all stages.
static int nextStage() {
    const auto next = nextStoryStage(user());
    return next ? 10000 * (static_cast<int>(next->difficulty) + 1) + 100 * next->act + next->stage : 1;
}

// Stores which stage comes next: when it is won, the tutorial may begin again. Some tutorials have two groups with the
// same condition, one for the town and one for the result of a battle. The player refuses both at once.
void TutorialScript::NoteRefusal(const std::string& key) {
    const auto refused = rules.find(key);
    if (refused == rules.end()) return;
    for (auto& [group, rule] : rules)
        if (rule == refused->second) PlayerPrefsScript::SetInt(StoredKeys::Saw(group), nextStage());
}

bool TutorialScript::MayBegin(const std::string& key) {
    const int refusedAt = saw(key);
    return CheckCondition(key) && (refusedAt == 0 || refusedAt != nextStage());
}

// The behaviour SAW marks a tutorial as seen while the tutorial still runs, so this mark is ignored here.
bool TutorialScript::IsStillDue() {
    return isOrdered || (UserDataManager::Instance && isDue(currentTutorials.front()->Condition));
}

} // namespace game
