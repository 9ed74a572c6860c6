#pragma once

#include <vector>

#include "client/lobby/LobbyPlace.h"

namespace game {

// The camp of a guild at war: scenery with a camera of its own above the tents. The player drags the view sideways, as
// far as the tents reach.
class GuildWarCamp : public LobbyPlace {
public:
    std::vector<Ref<Object>> tents;
    Ref<Object> ownBanners, enemyBanners;
    int tentsInView = 10;
    float viewWidth = 14; // metres by which the view moves to show the next tents

    void Show(bool isOwn, int members);
    void Move(float metres);
    bool HasMore(int direction) const; // whether more tents follow to the left (-1) or to the right (1)

    void onFrame() override;

private:
    float Reach() const;
    int members = 0;
    float wanted = 0; // where the view should be, in metres from the first tents
    float shown = 0; // where the view is now, in metres from the first tents
};

} // namespace game
