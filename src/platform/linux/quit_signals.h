#pragma once

namespace vebo {

/// From now on Ctrl+C in the terminal, and being asked to terminate, quit the application the
/// ordinary way, so that everything it started or changed is put right.
void quitOnSignals();

} // namespace vebo
