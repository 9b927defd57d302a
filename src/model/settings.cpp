#include "model/settings.h"

#include <QLocale>

#include "base/vebo_files.h"

namespace vebo {

Settings::Settings(const QString &path)
    : path_(path)
    , stored_(VeboFiles::load(path).value_or(QJsonDocument()).object()) {}

Settings &Settings::shared() {
    static Settings settings(VeboFiles::path("settings.json"));
    [[maybe_unused]] static const auto connection = [] {
        const auto follow = [] { setUserLanguage(settings.language()); };
        follow();
        return connect(&settings, &Settings::localeIDChanged, follow);
    }();
    return settings;
}

QString Settings::systemLocaleID() {
    const QStringList languages = QLocale::system().uiLanguages();
    return languages.value(0).startsWith("it") ? "it-IT" : "en-US";
}

void Settings::store(const char *key, const QJsonValue &value) {
    stored_[QLatin1StringView(key)] = value;
    (void)VeboFiles::save(QJsonDocument(stored_), path_); // logged; it stays in force until the end
}

void Settings::setMuted(bool muted) {
    if (muted == (spokenReplies_ == SpokenReplies::off))
        return;
    if (muted) {
        setVoicedReplies(spokenReplies_);
        setSpokenReplies(SpokenReplies::off);
    } else {
        setSpokenReplies(voicedReplies_ == SpokenReplies::off ? SpokenReplies::ai : voicedReplies_);
    }
}

} // namespace vebo
