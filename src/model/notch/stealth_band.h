#pragma once

#include <QUuid>

#include "base/observable.h"

namespace vebo {

/// The answer that hangs under the notch in silence.
struct StealthBand {
    enum class Source {
        call, ///< the other party of a call
        room, ///< the microphone
        vebo, ///< Vebo's own words, shown instead of spoken
    };

    QUuid id = QUuid::createUuid();
    std::optional<QString> question;
    Source source = Source::vebo;
    std::optional<QString> topic;
    std::optional<QString> sourceName; ///< the call application, or a word for where it came from
    QString answer;                    ///< grows while it streams in
    QString note;                      ///< Vebo's own news, above the answer to somebody else

    /// Another piece of the answer, after a space unless it begins with a mark or a space itself.
    void append(const QString &piece) {
        const bool goesOn =
            !piece.isEmpty() && (piece.front().isPunct() || piece.front().isSpace());
        if (!answer.isEmpty() && !goesOn)
            answer += ' ';
        answer += piece;
    }

    bool operator==(const StealthBand &) const = default;
};

/// The longer answer in the details window.
struct StealthDetails {
    Q_GADGET
    Q_PROPERTY(QVariant topic READ topicForView)

public:
    QUuid bandID;
    VEBO_SHOWN(QString, question)
    VEBO_SHOWN(QString, answer)
    std::optional<QString> topic;
    VEBO_SHOWN(QString, text)
    VEBO_SHOWN(bool, done)

    QVariant topicForView() const { return toView(topic); }

    bool operator==(const StealthDetails &) const = default;
};

} // namespace vebo
