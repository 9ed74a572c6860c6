#include "engine/core/Pool.h"

#include <new>

#if defined(__linux__)
#include <sys/mman.h>
#endif

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define SEPARATE_ALLOCATIONS // lets the sanitizer see a use after free
#endif
#endif

namespace engine {
namespace {

constexpr size_t grain = 16;
constexpr size_t cacheLine = 64; // bytes; allocations of 256 bytes or more are aligned to cache lines
constexpr size_t largest = 4096;
constexpr size_t blockSize = 2 << 20; // 2 MB, the size of a huge page

struct Free {
    Free* next;
};
[[maybe_unused]] Free* lists[largest / grain + 1]; // lists[n]: freed pieces of 16 * n bytes
[[maybe_unused]] std::byte* unused;                // the rest of the newest block
[[maybe_unused]] size_t unusedBytes = 0;

[[maybe_unused]] size_t alignmentOf(size_t size) { return size < 4 * cacheLine ? grain : cacheLine; }
[[maybe_unused]] size_t roundedUp(size_t size, size_t to) { return (size + to - 1) / to * to; }

// The first access to a memory page takes far longer than creating an object in it. With huge pages, this happens only
// once per block.
[[maybe_unused]] void addBlock() {
    void* block = ::operator new(blockSize, std::align_val_t(blockSize));
#if defined(__linux__)
    madvise(block, blockSize, MADV_HUGEPAGE);
#endif
    unused = static_cast<std::byte*>(block);
    unusedBytes = blockSize;
}

} // namespace

void* takeFromPool(size_t size) {
#ifndef SEPARATE_ALLOCATIONS
    if (size <= largest) {
        const size_t alignment = alignmentOf(size), bytes = roundedUp(size, alignment);
        Free*& freed = lists[bytes / grain];
        if (Free* memory = freed) {
            freed = memory->next;
            return memory;
        }
        const size_t gap = roundedUp(blockSize - unusedBytes, alignment) - (blockSize - unusedBytes);
        if (unusedBytes < gap + bytes) {
            addBlock();
        } else {
            unused += gap;
            unusedBytes -= gap;
        }
        void* memory = unused;
        unused += bytes;
        unusedBytes -= bytes;
        return memory;
    }
#endif
    return ::operator new(size);
}

void returnToPool(void* memory, size_t size) {
#ifndef SEPARATE_ALLOCATIONS
    if (size <= largest) {
        Free*& freed = lists[roundedUp(size, alignmentOf(size)) / grain];
        freed = new (memory) Free{freed};
        return;
    }
#endif
    ::operator delete(memory);
}

} // namespace engine
