#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// The leader of the player's party, who waits at the next stage on the story's map.
class StoryLeader : public Component {
public:
    float scale = 0.62f;

    void onEnabled() override;
    void onFrame() override;

private:
    Task<> Load();
    bool hasBegunLoading = false;
    Ref<Object> model;
};

} // namespace game
