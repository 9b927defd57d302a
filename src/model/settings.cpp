/*
 * Loads the preferences from a JSON file and writes the whole object back whenever one changes.
 * The fields in the header read their values from stored_ during construction, and their setters
 * end in write(). shared() also keeps the user language in step with localeID.
 */
#include "model/settings.h"

#include <QLocale>

#include "base/vebo_files.h"

namespace vebo {

static QJsonObject load(const QString &path) {
    const QJsonDocument document = VeboFiles::load(path).value_or(QJsonDocument());
    // object() of an array is empty, so each preference then starts from its initial value.
    if (document.isArray())
        VeboFiles::setAside(path);
    return document.object();
}

Settings::Settings(const QString &path)
    : path_(path)
    , stored_(load(path)) {}

Settings &Settings::shared() {
    static Settings settings(VeboFiles::path("settings.json"));
    [[maybe_unused]] static const auto connection = [] {
        const auto follow = [] { setUserLanguage(settings.language()); };
        // Sets the language at once, as the signal comes only with a later change.
        follow();
        return connect(&settings, &Settings::localeIDChanged, follow);
    }();
    return settings;
}

QString Settings::systemLocaleID() {
    const QStringList languages = QLocale::system().uiLanguages();
    return languages.value(0).startsWith("it") ? "it-IT" : "en-US";
}

std::optional<QDateTime> Settings::dateOf(double seconds) {
    constexpr double year9999 = 253e9;
    return seconds > 0 && seconds < year9999
               ? std::optional(QDateTime::fromMSecsSinceEpoch(qint64(seconds * 1000)))
               : std::nullopt;
}

void Settings::write(const char *key, const QJsonValue &value) {
    // What somebody has written into the file meanwhile holds from the next start on.
    if (const auto now = VeboFiles::load(path_); now && now->isObject())
        stored_ = now->object();
    stored_[QLatin1StringView(key)] = value;
    if (!VeboFiles::save(QJsonDocument(stored_), path_))
        Q_EMIT notSaved(key);
}

void Settings::setMuted(bool muted) {
    // Muting twice must stop here, or off would replace the remembered choice.
    if (muted == (spokenReplies_ == SpokenReplies::off))
        return;
    if (muted) {
        setVoicedReplies(spokenReplies_);
        setSpokenReplies(SpokenReplies::off);
    } else {
        // A remembered off would leave replies silent after unmuting, so ai stands in for it.
        setSpokenReplies(voicedReplies_ == SpokenReplies::off ? SpokenReplies::ai : voicedReplies_);
    }
}

} // namespace vebo
