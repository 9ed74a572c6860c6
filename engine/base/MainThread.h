#pragma once

namespace engine {

// Whether the caller runs on the thread that has started the program. Scenes, assets and names belong to it alone.
bool isMainThread();

} // namespace engine
