#pragma once

#include <QJsonObject>

#include "base/json_values.h"
#include "base/text.h"
#include "language/ai_target.h"
#include "model/values/preferences.h"

/// A preference: VEBO_OBSERVABLE that is read from the settings file and written back at once.
#define VEBO_SETTING(Type, name, setName, initial)                                                 \
    VEBO_SETTING_AS(#name, Type, name, setName, initial)
#define VEBO_SETTING_AS(key, Type, name, setName, initial)                                         \
public:                                                                                            \
    Q_PROPERTY(Type name READ name WRITE setName NOTIFY name##Changed)                             \
    VEBO_SETTING_VALUE(key, Type, name, setName, initial)

/// A preference with an enumeration's value, which QML reads and writes by its name.
#define VEBO_CHOICE(Type, name, setName, initial)                                                  \
public:                                                                                            \
    Q_PROPERTY(QString name READ name##ForView WRITE name##FromView NOTIFY name##Changed)          \
    QString name##ForView() const {                                                                \
        return enumName(name##_);                                                                  \
    }                                                                                              \
    void name##FromView(const QString &choice) {                                                   \
        setName(enumFromName<Type>(choice).value_or(name##_));                                     \
    }                                                                                              \
    VEBO_SETTING_VALUE(#name, Type, name, setName, initial)

#define VEBO_SETTING_VALUE(key, Type, name, setName, initial)                                      \
    const Type &name() const {                                                                     \
        return name##_;                                                                            \
    }                                                                                              \
    void setName(Type value) {                                                                     \
        if (name##_ == value)                                                                      \
            return;                                                                                \
        name##_ = std::move(value);                                                                \
        store(key, name##_);                                                                       \
        Q_EMIT name##Changed();                                                                    \
        Q_EMIT changed();                                                                          \
    }                                                                                              \
    Q_SIGNAL void name##Changed();                                                                 \
                                                                                                   \
private:                                                                                           \
    Type name##_ = read<Type>(key, initial);

namespace vebo {

/// The user's preferences, the only global object. A preference never touched is absent from the
/// file, so that it follows a changed default.
class Settings : public QObject {
    Q_OBJECT

private:
    // The preferences below read themselves from here: these two stay first.
    QString path_;
    QJsonObject stored_;

    // What Vebo listens to and how it speaks
    VEBO_SETTING(bool, wakeWordEnabled, setWakeWordEnabled, true)
    VEBO_SETTING(QString, localeID, setLocaleID, systemLocaleID())
    VEBO_SETTING(bool, earcons, setEarcons, true)
    VEBO_SETTING(bool, listenAfterReply, setListenAfterReply, true)
    VEBO_SETTING(bool, holdToTalk, setHoldToTalk, true)
    VEBO_SETTING(bool, dictationHotKey, setDictationHotKey, true)
    VEBO_SETTING(QString, voiceName, setVoiceName, "system")
    VEBO_SETTING(double, speechRate, setSpeechRate, 190)
    VEBO_CHOICE(SpokenReplies, spokenReplies, setSpokenReplies, SpokenReplies::ai)
    /// The choice of spokenReplies remembered while muted.
    VEBO_CHOICE(SpokenReplies, voicedReplies, setVoicedReplies, SpokenReplies::ai)
    VEBO_SETTING(bool, pauseWakeOnCalls, setPauseWakeOnCalls, true)
    VEBO_SETTING_AS("wakeMediaGuard", bool, mediaGuard, setMediaGuard, true)
    VEBO_SETTING(int, micAwayMinutes, setMicAwayMinutes, 5)

    // Brains
    VEBO_CHOICE(BrainMode, brainMode, setBrainMode, BrainMode::saver)
    /// The free models chosen for each online provider.
    VEBO_SETTING(StringLists, freeModels, setFreeModels, {})
    VEBO_SETTING(QString, brainModel, setBrainModel, usualBrainModel)
    /// Minutes for which the local model stays loaded; negative keeps it.
    VEBO_SETTING(int, brainIdleMinutes, setBrainIdleMinutes, 30)
    VEBO_SETTING(bool, onlineVision, setOnlineVision, true)
    VEBO_SETTING(QStringList, visionNotified, setVisionNotified, {})

    // Coding agents
    VEBO_CHOICE(AITarget, defaultTarget, setDefaultTarget, AITarget::claude)
    VEBO_SETTING(bool, fullAuto, setFullAuto, false)
    VEBO_SETTING(bool, returnToPreviousApp, setReturnToPreviousApp, true)
    VEBO_SETTING(bool, codexDrawing, setCodexDrawing, true)
    VEBO_SETTING(bool, externalSessions, setExternalSessions, false)
    VEBO_SETTING(bool, announceExternal, setAnnounceExternal, true)
    VEBO_SETTING(QString, hookToken, setHookToken, {})
    VEBO_SETTING(bool, speakDiffSummary, setSpeakDiffSummary, true)
    VEBO_SETTING(bool, autoWorktree, setAutoWorktree, true)
    /// Applications that the computer-use agent may always control.
    VEBO_SETTING(QStringList, agentAlwaysApps, setAgentAlwaysApps, {})

    // The phone
    VEBO_SETTING(bool, ntfyEnabled, setNtfyEnabled, false)
    VEBO_SETTING(QString, ntfyServer, setNtfyServer, "https://ntfy.sh")
    VEBO_SETTING(QString, ntfyTopic, setNtfyTopic, {})
    VEBO_SETTING(bool, ntfyOnlyWhenAway, setNtfyOnlyWhenAway, true)

    // Everyday things
    VEBO_SETTING(bool, morningBriefing, setMorningBriefing, true)
    VEBO_SETTING(std::optional<QDateTime>, lastBriefing, setLastBriefing, std::nullopt)
    /// Empty means where the user is.
    VEBO_SETTING(QString, weatherCity, setWeatherCity, {})

    // The notch
    VEBO_CHOICE(MascotKind, mascot, setMascot, MascotKind::vebo)
    VEBO_SETTING(bool, petScenes, setPetScenes, true)
    VEBO_SETTING(bool, notchRing, setNotchRing, true)
    VEBO_SETTING(bool, screenShareHidden, setScreenShareHidden, true)
    VEBO_SETTING(bool, onboarded, setOnboarded, false)
    VEBO_SETTING(int, announcedBuild, setAnnouncedBuild, 0)
    VEBO_SETTING(bool, launchAtLogin, setLaunchAtLogin, false)

public:
    static constexpr char usualBrainModel[] = "qwen3.5:4b";
    /// The brainModel of old settings files that means the system's own model.
    static constexpr char onDeviceModel[] = "apple";

    /// The preferences in a file; `shared()` gives those of the user.
    explicit Settings(const QString &path);
    static Settings &shared();

    Language language() const {
        return localeID_.startsWith("it") ? Language::italian : Language::english;
    }

    /// Turns spoken replies off, or back to what they were.
    void setMuted(bool muted);

    Q_SIGNAL void changed();
    /// The file didn't take this preference, which is in force all the same.
    Q_SIGNAL void notSaved(const QString &key);

private:
    static QString systemLocaleID();
    template <typename T>
    T read(const char *key, T initial) const {
        const QJsonValue json = stored_[QLatin1StringView(key)];
        if constexpr (std::is_same_v<T, std::optional<QDateTime>>)
            return dateOf(json.toDouble());
        readJson(json, initial);
        return initial;
    }
    template <typename T>
    void store(const char *key, const T &value) {
        if constexpr (std::is_same_v<T, std::optional<QDateTime>>)
            write(key, value ? double(value->toMSecsSinceEpoch()) / 1000 : 0);
        else
            write(key, toJson(value));
    }
    /// Dates stand there in seconds since 1970; 0 stands for none.
    static std::optional<QDateTime> dateOf(double seconds);
    void write(const char *key, const QJsonValue &value);
};

} // namespace vebo
