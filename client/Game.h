#pragma once

// Code in namespace game uses all names of the engine without a prefix.
namespace engine {}
namespace game {
using namespace engine;
}
