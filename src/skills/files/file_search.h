#pragma once

#include "base/clock.h"
#include "model/deeds/values.h"
#include "model/values/file_hit.h"
#include "skills/files/file_query.h"

namespace vebo {

/// Looks through the folder, hidden folders left out: for files whose names hold every word, and
/// only when there is none for plain text that does. Gives the 8 newest after 3 seconds
/// at most. Ending the task ends the search.
Task<QList<FileHit>> searchFiles(QString folder, FileQuery query, FileKind kind);

} // namespace vebo
