#pragma once

#include <string>

#include "client/Hook.h"
#include "engine/base/Vector.h"

namespace engine {
class Object;
}

// Panels that lie over the current screen.
namespace game::UtilFunctions {

Object* GetPageDoor(); // a new one; it belongs to the caller
// The parent of boxes and busy signs: the UI root, or the result of a summon, which lies above it.
Object* GetModalParent();
inline Hook<Object*()> summonPanel;
Object* GetLoadingProgress(int addDepth = 0); // a new busy sign over the current screen; send it "SetDestroy"
// A hint at a place; there is one at a time. TBLR: 0 chooses the side that fits, 1 to 4 are top, bottom, left and right.
Object* CreateTooltipBox(Vector3 position, const std::string& text, bool TBreverse = false, bool LRreverse = false,
                         int TBLR = 0, float timeout = 5);

} // namespace game::UtilFunctions
