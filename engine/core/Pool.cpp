#include "engine/core/Pool.h"

#include <new>

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define PLAIN_MEMORY // so that a use after the end is seen
#endif
#endif

namespace engine {
namespace {

constexpr size_t grain = 64;
constexpr size_t largest = 4096;

struct Free {
    Free* next;
};
[[maybe_unused]] Free* lists[largest / grain + 1];

} // namespace

void* takeFromPool(size_t size) {
#ifndef PLAIN_MEMORY
    if (size <= largest) {
        size_t list = (size + grain - 1) / grain;
        if (Free* memory = lists[list]) {
            lists[list] = memory->next;
            return memory;
        }
        return ::operator new(list* grain);
    }
#endif
    return ::operator new(size);
}

void returnToPool(void* memory, size_t size) {
#ifndef PLAIN_MEMORY
    if (size <= largest) {
        size_t list = (size + grain - 1) / grain;
        lists[list] = new (memory) Free{lists[list]};
        return;
    }
#endif
    ::operator delete(memory);
}

} // namespace engine
