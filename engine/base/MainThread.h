#pragma once

namespace engine {

// Whether this is called on the thread that started the program. Only this thread may use scenes and assets.
bool isMainThread();

} // namespace engine
