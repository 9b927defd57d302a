#pragma once

#include "model/notch/mascot.h"
#include "model/providers/brain_row.h"
#include "model/state/model_part.h"

namespace vebo {

/// The language models: which there are, and which one answers.
class BrainsState : public ModelPart {
    Q_OBJECT

public:
    using Notes = QMap<QString, QString>;
    using CLIStatuses = QMap<QString, CLIStatus>;

private:
    /// The brain that answers the current turn.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<MascotBrain>, activeBrain, setActiveBrain, {})
    VEBO_OBSERVABLE_AS(QVariant, LocalBrainStatus, brainState, setBrainState, {})
    VEBO_OBSERVABLE(QString, brainStatus, setBrainStatus, {})
    VEBO_OBSERVABLE(QStringList, brainModels, setBrainModels, {})
    VEBO_OBSERVABLE(bool, brainReady, setBrainReady, false)
    VEBO_OBSERVABLE_AS(QVariant, QList<BrainRow>, brainRows, setBrainRows, {})
    VEBO_OBSERVABLE(QString, brainBadge, setBrainBadge, {}) ///< the brain that answers, in short
    VEBO_OBSERVABLE(bool, hasUpperBrain, setHasUpperBrain, false)
    VEBO_OBSERVABLE(QString, tokenLine, setTokenLine, {})
    VEBO_OBSERVABLE_AS(QVariant, Notes, providerNotes, setProviderNotes, {}) ///< by provider
    VEBO_OBSERVABLE_AS(QVariant, CLIStatuses, cliStatus, setCLIStatus, {})   ///< by program
    /// How much of the local model is downloaded, from 0 to 1, while it is.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<double>, pullFraction, setPullFraction, {})
};

} // namespace vebo
