#include "client/shop/costumes/StatusLabelScript.h"

#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

static const char* captionOf(StatusLabelScript::STATTYPE type) {
    using enum StatusLabelScript::STATTYPE;
    switch (type) {
        case ATK: return "Text_ATK";
        case DEF: return "Text_DEF";
        case HP: return "Text_HP";
        case ATKSPEED: return "Text_ATK_SPEED";
        case MOVESPEED: return "Text_MOVE_SPEED";
        case ACCURACYRATE: return "Text_ACCURACY";
        case RESISTRATE: return "Text_RESIST";
        case CRIRATE: return "Text_CRITICAL";
        case CRIDMGRATE: return "Text_CRITICAL_DMG";
        case RECOVERYRATE: return "Text_RECOVERY";
        case ATKRANGE:
        case ATKCOUNT: break;
    }
    return nullptr;
}

void StatusLabelScript::Initialize(STATTYPE type, double value) {
    const char* caption = captionOf(type);
    if (!caption) return;
    const bool isRate = type == STATTYPE::CRIRATE || type == STATTYPE::CRIDMGRATE || type == STATTYPE::RECOVERYRATE;
    const char* sign = value < 0 ? "" : "+";
    setText(StatusLabel, localized(caption));
    setText(ValueLabel, isRate ? format("{0}{1}%", sign, static_cast<int>(value * 100 + (value < 0 ? -1e-4 : 1e-4)))
                               : format("{0}{1}", sign, static_cast<float>(value)));
    setColor(ValueLabel, value < 0   ? Color{1, 0, 0, 1}
                         : value > 0 ? Color{121 / 255.0f, 216 / 255.0f, 44 / 255.0f, 1}
                                     : Color{1, 1, 1, 1});
}

REGISTER(StatusLabelScript, Component) { FIELDS(StatusLabel, ValueLabel); }

} // namespace game
