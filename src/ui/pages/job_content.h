#pragma once

#include <QColor>
#include <QObject>

#include "base/text.h"
#include "model/jobs/job_chip.h"

namespace vebo {

/// A coding job as its row on the home page and its chip on the page of jobs show it.
struct JobContent {
    Q_GADGET
    Q_PROPERTY(int id MEMBER id)
    Q_PROPERTY(QString agent MEMBER agent)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString detail MEMBER detail)
    Q_PROPERTY(bool isRunning MEMBER isRunning)
    Q_PROPERTY(bool isWaiting MEMBER isWaiting)
    Q_PROPERTY(QColor color MEMBER color)
    Q_PROPERTY(bool isFocused MEMBER isFocused)
    Q_PROPERTY(bool isExternal MEMBER isExternal)

public:
    int id = 0;
    QString agent; ///< for its mark
    QString name;  ///< the project's, or the agent's without one
    QString detail;
    bool isRunning = false;
    bool isWaiting = false; ///< for the user
    QColor color;           ///< of the dot that stands for its state
    bool isFocused = false;
    bool isExternal = false;

    bool operator==(const JobContent &) const = default;
};

QList<JobContent> jobContents(const QList<JobChip> &chips, Language language);

} // namespace vebo
