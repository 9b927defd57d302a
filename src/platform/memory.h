#pragma once

namespace vebo {

/// Before any thread starts. What threads free in heaps of their own can hardly be given back.
void useOneHeap();

/// Gives the system back the memory that has been freed. After work on pictures of the screen that
/// is more than all that Vebo needs at rest.
void releaseFreeMemory();

} // namespace vebo
