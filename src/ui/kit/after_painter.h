#pragma once

namespace vebo {

/// To be called after filling an area with QPainter and before computing anything: Qt's filling
/// leaves the processor in a state in which ordinary sums take two to four times as long.
inline void afterPainter() {
#ifdef __x86_64__
    if (__builtin_cpu_supports("avx"))
        asm volatile("vzeroupper");
#endif
}

} // namespace vebo
