#include "ui/pages/files_view_model.h"

#include <QFileInfo>

#include "model/notch_actions.h"
#include "model/state/everyday_state.h"

namespace vebo {

FileContent fileContent(const FileHit &hit) {
    return {
        .path = hit.path,
        .name = hit.name,
        .folder = QFileInfo(QFileInfo(hit.path).path()).fileName(),
        .lastUsed = hit.lastUsed.value_or(QDateTime()),
    };
}

ModelParts FilesViewModel::parts() const {
    return {&model().everyday()};
}

void FilesViewModel::open(int row) {
    NotchActions *actions = model().actions();
    if (actions && row < model().everyday().fileResults().size())
        actions->openFile(model().everyday().fileResults()[row].path);
}

} // namespace vebo
