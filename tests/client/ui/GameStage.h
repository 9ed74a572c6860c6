#pragma once

#include "engine/store/Content.h"
#include "tests/engine/widgets/Stage.h"

// Fixture with a screen on which the game's own templates can be opened.
struct GameStage : Stage {
    void SetUp() override {
        Stage::SetUp();
        engine::content::add(files);
    }
    void TearDown() override {
        Stage::TearDown();
        engine::content::remove(files);
    }

private:
    std::shared_ptr<engine::ContentFolder> files = std::make_shared<engine::ContentFolder>("content");
};
