#pragma once

// The game's own names live in namespace game and use those of the engine as if they were theirs.
namespace engine {}
namespace game {
using namespace engine;
}
