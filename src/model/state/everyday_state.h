#pragma once

#include "model/state/model_part.h"
#include "model/values/fact.h"
#include "model/values/file_hit.h"
#include "model/values/vebo_timer.h"

namespace vebo {

/// What Vebo keeps or has found for the user.
class EverydayState : public ModelPart {
    Q_OBJECT

    VEBO_OBSERVABLE_AS(QVariant, QList<VeboTimer>, timers, setTimers, {})
    VEBO_OBSERVABLE(bool, alarmRinging, setAlarmRinging, false)
    VEBO_OBSERVABLE_AS(QVariant, QList<FileHit>, fileResults, setFileResults, {})
    VEBO_OBSERVABLE_AS(QVariant, QList<Fact>, facts, setFacts, {})
    VEBO_OBSERVABLE(bool, briefedToday, setBriefedToday, false)
    VEBO_OBSERVABLE(QString, resultText, setResultText, {})
    VEBO_OBSERVABLE(bool, resultCanInsert, setResultCanInsert, false)
    VEBO_OBSERVABLE(bool, resultIsMarkdown, setResultIsMarkdown, false)
    VEBO_OBSERVABLE(QStringList, outgoing, setOutgoing, {}) ///< what left the computer lately
};

} // namespace vebo
