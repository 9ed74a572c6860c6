#pragma once

#include <vector>

#include "client/lobby/LobbyPlace.h"

namespace game {

// The camp of a guild at war, seen from above. The player drags it sideways as far as its tents reach.
class GuildWarCamp : public LobbyPlace {
public:
    std::vector<Ref<Object>> tents;
    Ref<Object> ownBanners, enemyBanners;
    int tentsInView = 10;
    float viewWidth = 14; // metres from one view to the next

    void Show(bool isOwn, int members);
    void Move(float metres);
    bool HasMore(int direction) const; // -1: to the left, 1: to the right

    void onFrame() override;

private:
    float Reach() const;
    int members = 0;
    float wanted = 0, shown = 0; // how far it has moved
};

} // namespace game
