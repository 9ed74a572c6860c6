#pragma once

#include <array>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;

// The ids of up to eight heroes by slot, 0 for an empty slot.
class Party {
public:
    int leader = -1; // slot of the leader, -1 for none
    int64_t slot0 = 0;
    int64_t slot1 = 0;
    int64_t slot2 = 0;
    int64_t slot3 = 0;
    int64_t slot4 = 0;
    int64_t slot5 = 0;
    int64_t slot6 = 0;
    int64_t slot7 = 0;

    Party() = default;
    Party(int leader, const std::vector<int64_t>& ids);

    int64_t Get(int index) const; // throws ArgumentError beyond the last slot, IndexError below 0
    void Set(int index, int64_t id);
    int Count() const;
    bool operator==(const Party&) const = default;
    void RefreshLeader(); // if the leader's slot is empty, the party's first hero becomes the leader
    int GetPartySlot(int64_t id) const; // 1 for slot0, 2 for slot1 and so on; 0: not found
    std::array<int64_t, 8> GetPartySlotArr() const;
};

struct PartyInformation {
    int leaderIndex = 0;
    Shared<CharacterInformation> slot0;
    Shared<CharacterInformation> slot1;
    Shared<CharacterInformation> slot2;
    Shared<CharacterInformation> slot3;
    Shared<CharacterInformation> slot4;
};

} // namespace game
