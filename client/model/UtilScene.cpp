#include "client/model/UtilFunctions.h"
#include "engine/core/World.h"

namespace game {

Object* UtilFunctions::GetUIRoot() {
    if (Object* root = findObject("UI Root")) return root;
    if (Object* root = objectWithTag("UIRoot")) return root;
    return findObject("UI Root (2D)");
}

} // namespace game
