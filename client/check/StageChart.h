#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Button;
}

namespace game {

class BattleEnterInfoScript;
class NewEnterScript;

// A map of the first acts for developers. Touching a stage shows its enemies and rewards.
class StageChart : public Component {
public:
    Ref<Object> mark; // copied for each stage
    Ref<NewEnterScript> difficulty;
    Ref<BattleEnterInfoScript> stage;

    void Initialize();
    void OnStage(Button* chosen);
    void OnClose();

    void onFrame() override;
    void onDisabled() override;

private:
    Object* Map() const;
    void HideOtherCameras();
    void ShowMarks();
    void ShowStage();

    int act = 1, number = 1;
    int shownDifficulty = -1;
    std::vector<Ref<Object>> marks, otherCameras;
};

} // namespace game
