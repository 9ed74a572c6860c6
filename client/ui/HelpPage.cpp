#include "client/ui/HelpPage.h"

#include "engine/core/Object.h"

namespace game {

REGISTER(HelpPage, Component) { FIELDS(pages); }

} // namespace game
