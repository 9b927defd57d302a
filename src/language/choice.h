#pragma once

#include <optional>

#include <QDateTime>
#include <QList>
#include <QStringList>

namespace vebo {

/// One of several things that a request may mean, and what an answer may call it by.
struct Candidate {
    QString identifier, name;
    std::optional<QDateTime> start = {};
    QList<int> seconds = {}; ///< for which it lasts, or has still to go

    bool operator==(const Candidate &) const = default;
};

/// Which of several things an answer means: "pasta", "the first one", "quella per 5 minuti",
/// "tutti e due". Gives their identifiers, none where several are called so; absent where it says
/// anything besides.
std::optional<QStringList> chosenIn(const QString &answer, const QList<Candidate> &candidates,
                                    const QDateTime &now);

} // namespace vebo
