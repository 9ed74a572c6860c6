#pragma once

#include <cstddef>

namespace engine {

// Memory for small things that come and go all the time, such as tasks and routines. Main thread only.
void* takeFromPool(size_t size);
void returnToPool(void* memory, size_t size);

} // namespace engine
