#pragma once

#include <QDataStream>
#include <QStringList>

#include "platform/speech_recognizer.h"

/// What Vebo and the process that recognises speech say to each other, through the latter's input
/// and output. Each order is answered with one transcript, so that silence is a sign of trouble.
namespace vebo::RecognizerLink {

/// The first argument of the process; those of the model follow.
inline QString argumentFor(Speech speech) {
    return speech == Speech::free ? "free" : "commands";
}

enum class Order : quint8 {
    prepare, ///< with the hints; what comes after it expects them
    start,
    hear, ///< 16-bit samples
    end,
};

struct Message {
    Order order = Order::prepare;
    QStringList hints;
    QByteArray sound;
    NamePlace namePlace = NamePlace::anywhere;
    QList<QStringList> answers;
};

struct Answer {
    QString text;
    bool isFinal = false;
    double confidence = -1; ///< below 0 when there is none
};

inline QDataStream &operator<<(QDataStream &stream, const Message &message) {
    return stream << quint8(message.order) << message.hints << message.sound
                  << quint8(message.namePlace) << message.answers;
}
inline QDataStream &operator>>(QDataStream &stream, Message &message) {
    return stream >> reinterpret_cast<quint8 &>(message.order) >> message.hints >> message.sound >>
           reinterpret_cast<quint8 &>(message.namePlace) >> message.answers;
}

inline QDataStream &operator<<(QDataStream &stream, const Answer &answer) {
    return stream << answer.text << answer.isFinal << answer.confidence;
}
inline QDataStream &operator>>(QDataStream &stream, Answer &answer) {
    return stream >> answer.text >> answer.isFinal >> answer.confidence;
}

template <typename T>
QByteArray toBytes(const T &value) {
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream << value;
    return bytes;
}

/// The first value of what was received, which is taken off it; nothing while some of it is
/// missing.
template <typename T>
std::optional<T> takeFirst(QByteArray &received) {
    QDataStream stream(received);
    T value;
    stream.startTransaction();
    stream >> value;
    if (!stream.commitTransaction())
        return std::nullopt;
    received.remove(0, stream.device()->pos());
    return value;
}

} // namespace vebo::RecognizerLink
