#include "client/guild/war/GuildWarCamp.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildWarCamp::Show(bool isOwn, int count) {
    members = std::min(count, static_cast<int>(tents.size()));
    setShown(ownBanners, isOwn);
    setShown(enemyBanners, !isOwn);
    wanted = std::clamp(wanted, 0.0f, Reach());
}

float GuildWarCamp::Reach() const {
    return static_cast<float>(std::max(0, (members - 1) / std::max(1, tentsInView))) * viewWidth;
}
void GuildWarCamp::Move(float metres) { wanted = std::clamp(wanted + metres, 0.0f, Reach()); }
bool GuildWarCamp::HasMore(int direction) const { return direction < 0 ? wanted > 0.5f : wanted < Reach() - 0.5f; }

void GuildWarCamp::onFrame() {
    if (!view || shown == wanted) return;
    const float way = wanted - shown, step = way * std::min(1.0f, 12 * realFrameTime());
    const float moved = std::abs(way) < 0.005f ? way : step;
    shown += moved;
    Vector3 place = view->transform().localPosition();
    place.x += moved;
    view->transform().setLocalPosition(place);
}

REGISTER(GuildWarCamp, LobbyPlace) { FIELDS(tents, ownBanners, enemyBanners, tentsInView, viewWidth); }

} // namespace game
