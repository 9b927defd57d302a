#pragma once

#include "base/observable.h"

namespace vebo {

/// A part of AppModel: the values of one area.
class ModelPart : public QObject {
    Q_OBJECT

public:
    /// Any of its values has changed.
    Q_SIGNAL void changed();
};

using ModelParts = QList<const ModelPart *>;

} // namespace vebo
