#pragma once

namespace engine {

// Whether this is called on the thread that started the program. Only this thread may use scenes and assets, or make a
// Name from a text at run time.
bool isMainThread();

} // namespace engine
