/*
 * Loads and saves the player's sort choice and turns a hero into a key of ten numbers for
 * HeroOrder::sort. Keys are compared from left to right, so the position of a value in the key is
 * its weight. sort puts the highest key first and reverses the whole result for ASCENDING.
 */
#include "client/heroes/HeroOrder.h"

#include "client/data/Heroes.h"
#include "client/data/MemberText.h"
#include "client/model/Tutorial.h"
#include "client/records/CharacterStatInfo.h"
#include "client/settings/PlayerPrefsScript.h"

namespace game {

// A setting that is missing or names no enum member leaves the default of its field, independently
// of the other field.
HeroOrder HeroOrder::stored() {
    HeroOrder order;
    order.sortType =
        tryEnum<SortType>(PlayerPrefsScript::GetString("HeroSortType").value_or("")).value_or(order.sortType);
    order.orderType =
        tryEnum<OrderType>(PlayerPrefsScript::GetString("HeroOrderType").value_or("")).value_or(order.orderType);
    return order;
}

HeroOrder HeroOrder::current() {
    // With this order the hero with the smallest id comes before those with larger ones, whatever
    // the player has chosen.
    return Tutorial::IsPlayingTutorial() ? HeroOrder{SortType::LATEST, OrderType::ASCENDING} : stored();
}

// The settings keep the names of the enum members. Renaming a member therefore makes stored() fall
// back to the default for players who had chosen it.
void HeroOrder::store() const {
    PlayerPrefsScript::SetString("HeroSortType", enumText(sortType));
    PlayerPrefsScript::SetString("HeroOrderType", enumText(orderType));
}

std::string HeroOrder::text() const { return memberText<"Text_HeroSort_">(sortType); }

int GetScoreForProp(PROPERTY_TYPE element) {
    switch (element) {
        case PROPERTY_TYPE::Forest: return 5;
        case PROPERTY_TYPE::Water: return 4;
        case PROPERTY_TYPE::Fire: return 3;
        case PROPERTY_TYPE::Light: return 2;
        case PROPERTY_TYPE::Dark: return 1;
        case PROPERTY_TYPE::None: break;
    }
    // Reached for None, which ranks below all the elements above.
    return 0;
}

int GetScoreForJob(JOB_TYPE job) {
    switch (job) {
        case JOB_TYPE::Tanker: return 5;
        case JOB_TYPE::Melee: return 4;
        case JOB_TYPE::Ranged: return 3;
        case JOB_TYPE::Healer: return 2;
        case JOB_TYPE::Support: return 1;
        default: return 0;
    }
}

// The leading 1 ranks any hero above the all-zero key of an entry without one. Unused places at
// the end are zero. With GRADE, a hero of 5 stars and level 1 gives {1, 0, 5, 1, ...} and beats
// {1, 0, 4, 40, ...}. The id comes last to settle ties.
HeroOrder::Key HeroOrder::keyOf(CharacterInformation& hero, bool isJoined) const {
    const int64_t isGuest = dynamic_cast<CharacterInformationScenario*>(&hero) != nullptr;
    const int64_t star = hero.star_rate, level = hero.level, id = hero.id;
    auto kind = hero.proto();
    const int64_t element = GetScoreForProp(kind->Prop), job = GetScoreForJob(kind->Job);
    switch (sortType) {
        case SortType::DEFAULT: return {1, isGuest, isJoined, star, level, hero.STAT()->ATK, id};
        case SortType::ATK: return {1, isGuest, hero.STAT()->ATK, id};
        case SortType::HP: return {1, isGuest, hero.STAT()->HP, id};
        case SortType::DEF: return {1, isGuest, hero.STAT()->DEF, id};
        // This case and JOB do without STAT(), which is slow to compute.
        case SortType::LATEST: return {1, isGuest, id};
        case SortType::GRADE: return {1, isGuest, star, level, hero.STAT()->ATK, id};
        case SortType::PROP: return {1, isGuest, element, star, level, hero.STAT()->ATK, id};
        case SortType::JOB: return {1, isGuest, job, star, level, element, id};
        case SortType::KIND: {
            auto stats = hero.STAT();
            // Uses all ten places of Key; a further value needs a larger array.
            return {1, isGuest, kind->StartStarRate, hero.vnum, element, star, stats->ATK, stats->HP, stats->DEF, id};
        }
    }
    return {1, isGuest};
}

} // namespace game
