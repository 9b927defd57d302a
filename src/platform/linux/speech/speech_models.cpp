/*
 * Finds the speech models on this computer for a language, and words the errors for having none or
 * an unreadable one. Vosk models count only if Vosk's library is found too, and they come before
 * pocketsphinx's model, which serves English alone. Languages are compared by the first two
 * letters of the locale.
 */
#include "platform/linux/speech/speech_models.h"

#include <QDirIterator>
#include <QStandardPaths>

#include "base/vebo_files.h"

namespace vebo {

/// Where ./run, or the user, puts Vosk's library and models, just as they come.
static QString ownFolder() {
    return VeboFiles::path("Speech");
}

// Both "en-US" and "en_GB" give "en".
static QString language(const QString &localeID) {
    return localeID.left(2);
}

static bool isItalian(const QString &localeID) {
    return language(localeID) == "it";
}

static QString voskLibrary() {
    QDirIterator files(ownFolder(), {"libvosk.so"}, QDir::Files, QDirIterator::Subdirectories);
    return files.hasNext() ? files.next() : QString();
}

QList<SpeechModel> SpeechModel::forLanguage(const QString &localeID) {
    // Empty if it isn't installed. It is passed along with Vosk models of each language even so,
    // which keeps the library and the folder at the same places among the arguments.
    const QString english =
        QStandardPaths::locate(QStandardPaths::GenericDataLocation, "pocketsphinx/model/en-us",
                               QStandardPaths::LocateDirectory);
    QList<SpeechModel> models;
    if (const QString library = voskLibrary(); !library.isEmpty()) {
        // Such as vosk-model-en-us-0.22, which comes before the smaller
        // vosk-model-small-en-us-0.15.
        const QDir folder(ownFolder());
        // The language has to be a whole part between hyphens: "vosk-model-small-en-us-0.15" has
        // the part "en", whereas "it" isn't found inside a longer word. Sorting by name puts "en"
        // before "small".
        for (const QString &name : folder.entryList({"vosk-model-*"}, QDir::Dirs, QDir::Name))
            if (name.split('-').contains(language(localeID)))
                models.append({{language(localeID), english, library, folder.filePath(name)},
                               folder.filePath(name)});
    }
    // Two arguments instead of four, as there is no Vosk library or folder.
    if (language(localeID) == "en" && !english.isEmpty())
        models.append({{"en", english}, english});
    return models;
}

Error SpeechModel::missing(const QString &localeID) {
    const QString text =
        isItalian(localeID)
            ? "Per capire l'italiano parlato mi serve Vosk: riavviami con ./run quando c'è la rete."
            : "To understand speech I need Vosk: start me again with ./run when there is a "
              "network.";
    return {Error::Code::notFound, text};
}

Error SpeechModel::damaged(const QString &localeID) const {
    const QString text =
        isItalian(localeID)
            ? "Non riesco a leggere il modello vocale in %1: sostituiscilo, poi riavviami."
            : "I can't read the speech model in %1: replace it, then start me again.";
    return {Error::Code::invalid, text.arg(folder)};
}

} // namespace vebo
