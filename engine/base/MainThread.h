#pragma once

namespace engine {

// Whether the caller runs on the thread that has started the program. Only this thread may use scenes and assets, and
// create a Name.
bool isMainThread();

} // namespace engine
