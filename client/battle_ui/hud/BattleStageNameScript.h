#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class WorldText;
}

namespace game {

// The name of the stage, written in the scene of its first zone. A story tells its own names by the two messages.
class BattleStageNameScript : public Component {
public:
    Ref<WorldText> mainscript; // on its own object
    Ref<WorldText> subscript;  // on its child "BattleStageName_Sub"

    void SetMainScript(const std::string& text);
    void SetSubScript(const std::string& text);

    void onStarted() override;

private:
    void FindTexts();
};

} // namespace game
