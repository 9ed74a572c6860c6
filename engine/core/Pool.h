#pragma once

#include <cstddef>

namespace engine {

// Memory for objects, components, tasks and routines. It comes from blocks of 2 MB, and freed memory is used again for
// allocations of the same size. Main thread only.
void* takeFromPool(size_t size);
void returnToPool(void* memory, size_t size);

// Begins to load memory into the processor's cache, without waiting for it. Drawing displaces the game's data from the
// cache in each frame, and loading one object after the other takes longer than all calculations. If you call this for
// many objects first, they are loaded at the same time.
inline void fetch(const void* from, size_t size) {
    const auto* bytes = static_cast<const char*>(from);
    for (size_t line = 0; line < size; line += 64) __builtin_prefetch(bytes + line);
}

} // namespace engine
