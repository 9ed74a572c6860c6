#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class WorldText;
}

namespace game {

// Shows the names of the act and of the stage in the scene of the first zone. Scenes of the story can replace both
// texts with the messages SetMainScript and SetSubScript.
class BattleStageNameScript : public Component {
public:
    Ref<WorldText> mainscript; // shows the name of the act
    Ref<WorldText> subscript;  // shows the name of the stage

    void SetMainScript(const std::string& text);
    void SetSubScript(const std::string& text);

    void onStarted() override;

private:
    void FindTexts();
};

} // namespace game
