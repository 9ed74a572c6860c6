/*
 * Stores hero ids in eight named fields but reaches them by number through one table of member
 * pointers. The loops and range checks rely on that table having eight entries in slot order.
 */
#include "client/records/Party.h"

#include <algorithm>

#include "client/records/CharacterInformation.h"
#include "engine/base/Format.h"

namespace game {

static int64_t Party::* const slots[] = {&Party::slot0, &Party::slot1, &Party::slot2, &Party::slot3,
                                         &Party::slot4, &Party::slot5, &Party::slot6, &Party::slot7};

// Ids after the eighth are dropped, and slots without an id stay 0. The leader is stored without a
// check.
Party::Party(int leader, const std::vector<int64_t>& ids) : leader(leader) {
    for (size_t i = 0; i < ids.size() && i < 8; i++) this->*slots[i] = ids[i];
}

int64_t Party::Get(int index) const {
    if (index < 0) throw IndexError("A party has no slot " + std::to_string(index));
    if (index > 7) throw ArgumentError(format("Wrong Party slot index: {0}", index));
    return this->*slots[index];
}

void Party::Set(int index, int64_t id) {
    if (index < 0 || index > 7) throw ArgumentError(format("Wrong Party slot index: {0}", index));
    this->*slots[index] = id;
}

int Party::Count() const {
    return static_cast<int>(
        std::count_if(std::begin(slots), std::end(slots), [&](auto slot) { return this->*slot > 0; }));
}

void Party::RefreshLeader() {
    // The test for -1 must come first, because Get(-1) throws.
    if (leader != -1 && Get(leader) != 0) return;
    leader = -1;
    // Stops at the first hero: with ids 0, 0, 42 the leader becomes 2. An empty party keeps -1.
    for (int i = 0; i < 8 && leader == -1; i++)
        if (Get(i) != 0) leader = i;
}

// Searches slot0 to slot5. The result is one more than the index that Get takes: an id in slot2
// gives 3.
int Party::GetPartySlot(int64_t id) const {
    for (int i = 0; i < 6; i++)
        if (Get(i) == id) return i + 1;
    return 0;
}

std::array<int64_t, 8> Party::GetPartySlotArr() const {
    return {slot0, slot1, slot2, slot3, slot4, slot5, slot6, slot7};
}

RECORD(Party) { FIELDS(leader, slot0, slot1, slot2, slot3, slot4, slot5, slot6, slot7); }
RECORD(PartyInformation) { FIELDS(leaderIndex, slot0, slot1, slot2, slot3, slot4); }

} // namespace game
