#pragma once

#include "model/state/everyday_state.h"
#include "ui/kit/shown.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// A file as its row shows it.
struct FileContent {
    Q_GADGET
    Q_PROPERTY(bool hasTime READ hasTime)

public:
    VEBO_SHOWN(QString, path)
    VEBO_SHOWN(QString, name)
    VEBO_SHOWN(QString, folder) ///< the name of the one that it lies in
    VEBO_SHOWN(QDateTime, lastUsed)

    bool hasTime() const { return lastUsed.isValid(); }
    bool operator==(const FileContent &) const = default;
};

FileContent fileContent(const FileHit &hit);

/// The page of the files that a search found.
class FilesViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    VEBO_OBSERVABLE(QVariantList, files, setFiles, {})

public:
    using ViewModel::ViewModel;

    Q_INVOKABLE void open(int row);

private:
    ModelParts parts() const override { return {&model().everyday()}; }
    void refresh() override { setFiles(toList(model().everyday().fileResults(), fileContent)); }
};

} // namespace vebo
