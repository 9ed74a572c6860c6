#pragma once

#include <algorithm>
#include <array>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/records/CharacterInformation.h"

namespace game {

// The order of hero lists. All lists share the player's choice, which is kept in the settings.
struct HeroOrder {
    MEMBER_ENUM(SortType, DEFAULT, ATK, HP, DEF, LATEST, GRADE, PROP, JOB, KIND);
    MEMBER_ENUM(OrderType, ASCENDING, DESCENDING);

    SortType sortType = SortType::DEFAULT;
    OrderType orderType = OrderType::DESCENDING;

    static HeroOrder stored();
    static HeroOrder current(); // the stored order; during the tutorial, a fixed one
    void store() const;
    std::string text() const; // the name of the sort type in the player's language

    // Sorts the entries from the highest value down: guest heroes of the story first, entries without a hero last.
    // ASCENDING is the exact reverse. heroOf(entry) returns a pointer to the entry's hero, and whether he is in a
    // party.
    template <class Entry, class F>
    void sort(std::vector<Entry>& entries, F heroOf) const {
        std::vector<Key> keys; // stats take long to compute, so each hero's keys are made once
        for (Entry& entry : entries) {
            const std::pair<CharacterInformation*, bool> hero = heroOf(entry);
            keys.push_back(hero.first ? keyOf(*hero.first, hero.second) : Key{});
        }
        // Entries are moved only after all keys are made, so an exception leaves the list whole.
        std::vector<std::pair<Key, Entry>> keyed;
        for (size_t i = 0; i < entries.size(); i++) keyed.emplace_back(keys[i], std::move(entries[i]));
        std::ranges::stable_sort(keyed, std::greater(), &std::pair<Key, Entry>::first);
        if (orderType == OrderType::ASCENDING) std::ranges::reverse(keyed);
        for (size_t i = 0; i < keyed.size(); i++) entries[i] = std::move(keyed[i].second);
    }

private:
    using Key = std::array<int64_t, 10>;
    Key keyOf(CharacterInformation& hero, bool isJoined) const;
};

int GetScoreForProp(PROPERTY_TYPE element); // elements with a higher score come first
int GetScoreForJob(JOB_TYPE job);

} // namespace game
