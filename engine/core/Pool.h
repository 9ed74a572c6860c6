#pragma once

#include <cstddef>

namespace engine {

// Memory for objects, components, tasks and routines. It comes from blocks of 2 MB, and freed memory is used again for
// allocations of the same size. Main thread only.
void* takeFromPool(size_t size);
void returnToPool(void* memory, size_t size);

} // namespace engine
