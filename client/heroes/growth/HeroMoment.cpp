#include "client/heroes/growth/HeroMoment.h"

#include "client/heroes/StatLines.h"
#include "client/presentation/Actor.h"
#include "client/presentation/ObjectStarter.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/core/Object.h"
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
    if (gains) gains->Compare(*old.STAT(), *now.STAT());
    if (mostLevel) mostLevel->show(old.MAX_LEVEL(), now.MAX_LEVEL());
}

void HeroMoment::OnSkip() {
    bool isOver = true;
    for (ObjectStarter* timetable : object().allBelow<ObjectStarter>()) {
        isOver &= timetable->time() >= lastMoment;
        timetable->skipTo(lastMoment);
    }
    if (isOver) OnClose();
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
