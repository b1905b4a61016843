#include "engine/base/Heap.h"

#include <cstdlib>

#if defined(__GLIBC__)
#include <malloc.h>
#endif

void Heap::SetUp() {
#if defined(__GLIBC__)
    mallopt(M_ARENA_MAX, 2);                // or each worker keeps one of its own
    mallopt(M_MMAP_THRESHOLD, 256 * 1024);  // pictures go back to the system one by one, and leave no gaps
    mallopt(M_TOP_PAD, 2 << 20);            // the rest grows and shrinks in few steps
    mallopt(M_TRIM_THRESHOLD, 16 << 20);    // a software driver takes and returns megabytes in each frame
#endif
}

void Heap::GiveBack() {
#if defined(__GLIBC__)
    malloc_trim(0);
#endif
}
