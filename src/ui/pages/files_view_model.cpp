/*
 * Turns the files found into rows and opens the one that is tapped.
 */
#include "ui/pages/files_view_model.h"

#include <QFileInfo>

#include "model/notch_actions.h"

namespace vebo {

// A path of "/docs/work/a.pdf" gives the folder "work". Without a last use the date is invalid, so
// hasTime() is false.
FileContent fileContent(const FileHit &hit) {
    return {
        .path = hit.path,
        .name = hit.name,
        .folder = QFileInfo(QFileInfo(hit.path).path()).fileName(),
        .lastUsed = hit.lastUsed.value_or(QDateTime()),
    };
}

void FilesViewModel::open(int row) {
    NotchActions *actions = model().actions();
    if (actions && row < model().everyday().fileResults().size())
        actions->openFile(model().everyday().fileResults()[row].path);
}

} // namespace vebo
