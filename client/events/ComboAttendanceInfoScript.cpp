#include "client/events/ComboAttendanceInfoScript.h"

#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void ComboAttendanceInfoScript::onStarted() {
    for (int round = 1; auto& label : SlotsCountLabel)
        setText(label, localized("Text_ComboAttendanceInfo_Count", round++));
}

REGISTER(ComboAttendanceInfoScript, Component) { FIELDS(SlotsCountLabel); }

} // namespace game
