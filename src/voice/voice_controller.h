#pragma once

#include <QObject>

namespace vebo {

/// Hears the wake word and commands. Until it can listen, `canListen()` is false and all that asks
/// it to take a command does nothing.
class VoiceController : public QObject {
    Q_OBJECT

public:
    /// There is a microphone, and a recogniser for the language.
    bool canListen() const { return false; }

    void start() {}
    void setLocale(const QString &) {}
    void setWakeWordEnabled(bool) {}
    void setContextualStrings(const QStringList &) {}

    void setMuted(bool) {}      ///< Vebo speaks
    void setCallPaused(bool) {} ///< another application uses the microphone
    void setSuspended(bool) {}  ///< nobody is there
    void setLongForm(bool) {}   ///< for dictation: longer pauses and commands

    void startCommand(bool) {}
    void finishCommand() {}
    void toggleCommand() {}
    void cancel() {}

    Q_SIGNAL void listeningChanged(bool on);
    Q_SIGNAL void transcriptChanged(const QString &text);
    Q_SIGNAL void commandHeard(const QString &text); ///< may be empty
    Q_SIGNAL void levelChanged(double level);
    Q_SIGNAL void failed(const QString &reason);
    Q_SIGNAL void activityChanged(bool active); ///< checks for the wake word, or takes a command
    Q_SIGNAL void wakeIgnored();
};

} // namespace vebo
