#include "client/model/HeroUse.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "client/data/Heroes.h"
#include "client/data/NameList.h"
#include "client/data/Story.h"
#include "client/model/Belongings.h"
#include "client/model/PartyRules.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "engine/widgets/Localization.h"

namespace game {

static bool isIn(PARTY_TYPE type, int64_t id) {
    const auto hero = ownHero(id);
    return hero && user().IsInParty(type, *hero);
}

bool IsLeader(int64_t id) { return id != 0 && user().userinfo->leaderHeroID == id; }
bool IsLock(int64_t id) {
    const auto hero = ownHero(id);
    return hero && hero->is_lock;
}
bool IsArenaDeck(int64_t id) { return isIn(PARTY_TYPE::ARENA_DEFENCE, id); }
bool IsGuildWarDefenceDeck(int64_t id) { return isIn(PARTY_TYPE::GUILD_ARENA_DEFENCE, id); }
bool IsFavoriteHero(int64_t id) {
    const auto& sets = user().heroFavorites;
    return sets && std::ranges::any_of(*sets, [&](auto& set) { return std::ranges::count(set, id) > 0; });
}
bool IsParty(int64_t id) {
    const auto hero = ownHero(id);
    return hero && user().GetHeroParty(*hero) != PARTY_TYPE::NONE;
}
bool IsHeroWarn(int64_t id) {
    const auto hero = ownHero(id);
    return hero && (hero->proto()->IS_AWAKE() || hero->star_rate > 3 ||
                    std::max({hero->skill_level_0, hero->skill_level_1, hero->skill_level_2}) > 1);
}
std::string preciousAmong(std::span<const int64_t> heroes, int usualStars) {
    std::vector<Shared<CharacterInformation>> precious;
    for (int64_t id : heroes)
        if (const auto hero = ownHero(id); hero && (hero->star_rate > usualStars || IsHeroWarn(id)))
            precious.push_back(hero);
    // The most precious heroes come first, since nameList() names only three.
    std::ranges::stable_sort(precious, std::greater(),
                             [](auto& hero) { return std::pair(IsHeroWarn(hero->id), hero->star_rate); });
    std::vector<std::string> names;
    for (auto& hero : precious)
        names.push_back(localized("Text_Hero_WithStars", nameOfLeaving(*hero), hero->star_rate));
    return nameList(names);
}
bool IsOnlyHealer(int64_t id, std::span<const int64_t> leaving) {
    const auto hero = ownHero(id);
    return hero && heals(*hero->proto()) && std::ranges::none_of(*user().charInfo, [&](auto& one) {
               return one.first != id && heals(*one.second->proto()) && std::ranges::count(leaving, one.first) == 0;
           });
}
bool WearsItems(int64_t id) {
    const auto hero = ownHero(id);
    auto isUsed = [](const int64_t* slot) { return *slot > 0; }; // -1: a locked slot
    return hero && (std::ranges::any_of(hero->itemSlots(), isUsed) || std::ranges::any_of(hero->runeSlots(), isUsed));
}

// ---- Several of a kind ----

// Whether the unit is a special one, such as a boss, a totem or a unit for training.
static bool isSpecialUnit(const CharacterInformation& hero) { return hero.proto()->Job >= JOB_TYPE::Boss; }
bool isMadeForTraining(const CharacterInformation& hero) {
    const JOB_TYPE job = hero.proto()->Job;
    return job == JOB_TYPE::Exp || job == JOB_TYPE::Max || job == JOB_TYPE::Skill;
}
bool isMealFor(const CharacterInformation& target, const CharacterInformation& material) {
    return isMadeForTraining(material) && !isSpecialUnit(target);
}
static bool isSameKind(const CharacterInformation& a, const CharacterInformation& b) {
    return familyOf(a.vnum) == familyOf(b.vnum);
}

bool isAdmirer(const CharacterInformation& hero) {
    if (isSpecialUnit(hero)) return false;
    const auto growth = [](const CharacterInformation& one) {
        return std::tuple(one.vnum % 10, one.star_rate, -one.id); // awakened form, stars, lowest id
    };
    return std::ranges::any_of(*user().charInfo, [&](auto& entry) {
        const auto& other = entry.second;
        return other && isSameKind(*other, hero) && growth(*other) > growth(hero);
    });
}
bool bringsStar(const CharacterInformation& hero) {
    return isAdmirer(hero) && hero.LEVEL() == hero.MAX_LEVEL() && hero.star_rate < Constants::MAX_STARS;
}
// Whether this is the player's first hero of the kind. The player knows him from the story, and would miss him even if
// a later hero of the kind has more stars.
static bool isFirstOfKind(const CharacterInformation& hero) {
    return std::ranges::none_of(*user().charInfo, [&](auto& entry) {
        return entry.second && isSameKind(*entry.second, hero) && entry.first < hero.id;
    });
}
bool isExpendable(const CharacterInformation& hero) {
    return (isMadeForTraining(hero) || (isAdmirer(hero) && !isFirstOfKind(hero))) &&
           HeroUse::Fusion.WhyNot(hero.id).empty() && !IsParty(hero.id) && !IsFavoriteHero(hero.id);
}
std::string nameOfLeaving(const CharacterInformation& hero) {
    const std::string name = localized(hero.proto()->NAME());
    return isAdmirer(hero) ? localized("Text_Hero_AdmirerOf", name) : name;
}

bool IsOnlyOne(int64_t id, std::span<const int64_t> leaving) {
    const auto hero = ownHero(id);
    return hero && !isSpecialUnit(*hero) && std::ranges::none_of(*user().charInfo, [&](auto& one) {
               return one.first != id && isSameKind(*one.second, *hero) && std::ranges::count(leaving, one.first) == 0;
           });
}

// Returns a line that names the characters whom the player would lose completely. If he would lose none and
// `saysWhoStays` is true, the line names the characters who stay.
static std::string noteOnKinds(std::span<const int64_t> leaving, bool saysWhoStays) {
    const auto characterLeaves = [&](const CharacterInformation& admired) {
        return std::ranges::any_of(leaving, [&](int64_t id) {
            const auto one = ownHero(id);
            return one && isSameKind(*one, admired) && !isAdmirer(*one);
        });
    };
    std::vector<std::string> last, staying;
    for (int64_t id : leaving) {
        const auto hero = ownHero(id);
        if (!hero || isSpecialUnit(*hero)) continue;
        const bool isLast = IsOnlyOne(id, leaving);
        // If a hero leaves, but weaker heroes of the same kind stay, neither of the two texts below is true.
        if (!isLast && characterLeaves(*hero)) continue;
        auto& names = isLast ? last : staying;
        const std::string name = localized(hero->proto()->NAME());
        if (std::ranges::count(names, name) == 0) names.push_back(name);
    }
    if (!last.empty()) return localized("Text_HeroIsOnlyOne", nameList(last), last.size()) + "\n";
    return saysWhoStays && !staying.empty() ? localized("Text_HeroStays", nameList(staying), staying.size()) + "\n"
                                            : "";
}

// ---- Questions ----

static const char* questionBeforeUse(std::span<const int64_t> heroes, const char* bare) {
    return std::ranges::any_of(heroes, WearsItems) ? "Text_HeroesLeaveItems" : bare;
}
std::string questionBeforeTraining(const CharacterInformation& target, std::span<const int64_t> heroes,
                                   const std::string& usual) {
    std::vector<int64_t> missed; // heroes whom the player may want to keep
    for (int64_t id : heroes)
        if (const auto hero = ownHero(id); hero && !isMealFor(target, *hero)) missed.push_back(id);
    const std::string note = noteOnKinds(missed, true);
    const bool isUsual = preciousAmong(missed, std::max(target.star_rate, 2)).empty();
    if (isUsual && !usual.empty() && std::ranges::none_of(heroes, WearsItems))
        return usual + "\n" + note + localized("Text_GoOn");
    const std::string names = preciousAmong(missed, 0); // 0: heroes with any number of stars
    if (names.empty()) return localized(questionBeforeUse(heroes, "Text_FusionMaterialDelete"));
    return localized("Text_Fusion_Precious", names, localized(target.proto()->NAME())) + "\n" + note +
           localized(questionBeforeUse(heroes, "Text_HeroesLeave"));
}
std::string questionBeforeFarewell(std::span<const int64_t> heroes, const std::string& question) {
    const std::pair<bool, const char*> notes[] = {
        {std::ranges::any_of(heroes, IsParty), "Text_HeroIsInParty"},
        {std::ranges::any_of(heroes, IsFavoriteHero), "Text_HeroIsFavorite"},
        {std::ranges::any_of(heroes, [&](int64_t id) { return IsOnlyHealer(id, heroes); }), "Text_HeroIsOnlyHealer"},
        {std::ranges::any_of(heroes, WearsItems), "Text_HeroLeavesItems"}};
    std::string text = noteOnKinds(heroes, false);
    for (auto& [applies, note] : notes)
        if (applies) text += localized(note, heroes.size()) + "\n";
    return text + question;
}

std::string questionBeforeChoosing(const CharacterInformation& hero, const HeroUse& use,
                                   std::span<const int64_t> leaving, int64_t target) {
    const auto pupil = ownHero(target);
    const std::string name = nameOfLeaving(hero), other = pupil ? localized(pupil->proto()->NAME()) : "";
    const bool isOnlyHealer = IsOnlyHealer(hero.id, leaving);
    const bool isOnlyFriend = IsOnlyOne(hero.id, leaving) && playsInStory(hero.vnum);
    if (IsParty(hero.id))
        return (isOnlyHealer   ? localized("Text_HeroIsOnlyHealer") + "\n"
                : isOnlyFriend ? localized("Text_HeroIsOnlyOne", name, 1) + "\n"
                               : "") +
               localized(use.leaveParties, name);
    if (isOnlyHealer) return localized(pupil ? "Text_OnlyHealer_For" : "Text_OnlyHealer", name, other);
    if (isOnlyFriend) return localized(pupil ? "Text_OnlyFriend_For" : "Text_OnlyFriend", name, other);
    return {};
}

std::string HeroUse::WhyNot(int64_t id) const {
    if (IsLock(id)) return locked;
    if (IsLeader(id)) return leader;
    if (IsArenaDeck(id)) return arenaDeck;
    if (IsGuildWarDefenceDeck(id)) return guildWarDeck;
    return {};
}

const HeroUse HeroUse::Fusion = {"Text_Inventory_HeroisLocked", "Text_FusionMaterialHeroLeader",
                                 "Text_FusionMtlArenaMember", "Text_FusionMaterial_GuildWarDefencePartyMember"};
const HeroUse HeroUse::Promotion = {"Text_Inventory_HeroisLocked", "Text_FusionMaterialHeroLeader",
                                    "Text_PromoteMtlArenaMember",
                                    "Text_TranscendenceMaterial_GuildWarDefencePartyMember"};
const HeroUse HeroUse::Transcendence = {"Text_Inv_Transcendence_IsLock", "Text_Inv_Transcendence_LeaderCantBeTrans",
                                        "Text_FusionMtlArenaMember",
                                        "Text_TranscendenceMaterial_GuildWarDefencePartyMember"};
const HeroUse HeroUse::Mix = {"Text_HeroMix_HeroisLocked", "Text_HeroMix_LeaderCantBeMtl", "Text_FusionMtlArenaMember",
                              "Text_FusionMaterial_GuildWarDefencePartyMember"};
const HeroUse HeroUse::Sale = {"Text_Inventory_HeroisLocked", "Text_CantSellPlayerLeader",
                               "Text_CantSellArenaMember",    "Text_SelectSellHero_GuildWarDefencePartyMember",
                               "Text_SelectSell_HeroParty",   "Text_SelectSell_RemoveFavoriteHero"};
const HeroUse HeroUse::SelectSale = {"Text_SelectSell_HeroLeaderArenaDeck",
                                     "Text_SelectSell_HeroLeaderArenaDeck",
                                     "Text_SelectSell_HeroLeaderArenaDeck",
                                     "Text_SelectSellHero_GuildWarDefencePartyMember",
                                     "Text_SelectSell_HeroParty",
                                     "Text_SelectSell_RemoveFavoriteHero"};
const HeroUse HeroUse::SoulExtraction = {"Text_SoulExtraction_HeroLeaderArenaDeck",
                                         "Text_SoulExtraction_HeroLeaderArenaDeck",
                                         "Text_SoulExtraction_HeroLeaderArenaDeck",
                                         "Text_SoulExtraction_HeroLeaderArenaDeck",
                                         "Text_SelectSell_HeroParty",
                                         "Text_SoulExtraction_RemoveFavoriteHero"};

} // namespace game
