#include "client/heroes/growth/HeroMoment.h"

#include <algorithm>

#include "client/heroes/StatLines.h"
#include "client/presentation/Actor.h"
#include "client/presentation/ObjectStarter.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/ValueRow.h"

namespace game {

void HeroMoment::Cheer(Object& hero) {
    constexpr float jump = 0.9f; // seconds
    Actor& actor = hero.need<Actor>();
    actor.manner = "Idle";
    actor.armed = true;
    actor.Do("Victory01", jump);
    actor.Feel(FACE_MOOD::Laughing, 2 * jump);
    actor.LookAtPlayer();
    hero.send("OnTalk", Receiver::Optional);
}

void HeroMoment::ShowGains(const CharacterInformation& before, const CharacterInformation& after) {
    CharacterInformation old = before, now = after;
    from = make<CharacterStatInfo>(*old.STAT());
    to = make<CharacterStatInfo>(*now.STAT());
    counted = 0;
    if (gains) gains->Compare(*from, *to);
    if (mostLevel) mostLevel->show(old.MAX_LEVEL(), now.MAX_LEVEL());
}

void HeroMoment::onFrame() {
    constexpr float duration = 0.9f; // seconds
    if (!to || !gains || !gains->object().isActive()) return;
    counted += frameTime();
    const float share = std::min(counted / duration, 1.0f);
    const auto between = [&](int old, int now) {
        const int risen = static_cast<int>(static_cast<float>(now - old) * share);
        return risen == 0 && now > old ? old + 1 : old + risen; // so that the first frame shows a gain
    };
    CharacterStatInfo shown = *to;
    shown.HPMaximum = between(from->HPMaximum, to->HPMaximum);
    shown.ATK = between(from->ATK, to->ATK);
    shown.DEF = between(from->DEF, to->DEF);
    gains->Compare(*from, shown);
    if (share >= 1) from = to = nullptr;
}

void HeroMoment::OnSkip() {
    bool isOver = true;
    for (ObjectStarter* timetable : object().allBelow<ObjectStarter>()) {
        isOver &= timetable->time() >= lastMoment;
        timetable->skipTo(lastMoment);
    }
    if (isOver && !Touches::isHasty()) OnClose();
}

void HeroMoment::OnClose() {
    object().hide();
    object().destroy();
}

REGISTER(HeroMoment, Component) {
    FIELDS(lastMoment, gains, mostLevel);
    OPERATIONS(OnSkip, OnClose);
}

} // namespace game
