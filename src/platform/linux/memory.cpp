/*
 * Keeps glibc's malloc to one arena, and hands freed memory back to the system.
 */
#include "platform/memory.h"

#include <malloc.h>

namespace vebo {

void useOneHeap() {
    mallopt(M_ARENA_MAX, 1);
}

void releaseFreeMemory() {
    malloc_trim(0);
}

} // namespace vebo
