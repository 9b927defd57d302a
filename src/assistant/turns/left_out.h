#pragma once

class QString;

namespace vebo {

/// Whether a request may hold a wish that nothing of what was done, as it was told, is about.
/// Brains forget the second of two.
bool mayLeaveOut(const QString &said, const QString &told);

} // namespace vebo
