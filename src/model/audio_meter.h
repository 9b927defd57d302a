#pragma once

#include "base/observable.h"

namespace vebo {

/// How loud the microphone is, from 0 to 1. It changes far more often than the rest of the model.
class AudioMeter : public QObject {
    Q_OBJECT
    VEBO_OBSERVABLE(float, level, setLevel, 0)

public:
    Q_SIGNAL void changed();
};

} // namespace vebo
