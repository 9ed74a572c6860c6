#include "engine/widgets/Localized.h"

#include "engine/core/World.h"
#include "engine/draw/WorldText.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"

namespace engine {

void Localized::OnLocalize() {
    if (!isEnabled() || key.empty()) return;
    if (Label* label = object().below<Label>(Hidden::Include)) label->text = localized(key);
    else if (WorldText* sign = object().below<WorldText>(Hidden::Include)) sign->text = localized(key);
}

void changeLanguage(std::string_view language) {
    Localization::setLanguage(language);
    for (Object* root : rootObjects())
        if (root->isActive()) root->broadcast("OnLocalize");
}

REGISTER(Localized, Component) {
    FIELDS(key);
    OPERATIONS(OnLocalize);
}

} // namespace engine
