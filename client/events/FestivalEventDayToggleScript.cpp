#include "client/events/FestivalEventDayToggleScript.h"

#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void FestivalEventDayToggleScript::Init(bool isOpen) {
    setShown(LockObj, !isOpen);
    setShown(NewIcon, false);
    if (Toggle && Toggle->whenOn) Toggle->whenOn->show(isOpen && Toggle->isOn()); // a locked day never looks selected
}

void FestivalEventDayToggleScript::SetNewIcon(bool open) {
    setShown(NewIcon, open && !(LockObj && LockObj->isShown()));
}

int FestivalEventDayToggleScript::Day() const { return Toggle ? toIntOr(Toggle->object().name(), 0) : 0; }

REGISTER(FestivalEventDayToggleScript, Component) { FIELDS(Toggle, LockObj, NewIcon); }

} // namespace game
