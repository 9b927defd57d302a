/*
 * Turns the speech program's listing into voices, picks those of a language and looks up which one
 * is chosen. All functions are free of state.
 */
#include "voice/voice_catalog.h"

#include <algorithm>

#include <QRegularExpression>

namespace vebo {

static QString languageCode(const QString &locale) {
    return locale.left(2).toLower();
}

QList<VoiceInfo> VoiceCatalog::parse(const QString &listing) {
    static const QRegularExpression localeForm("^[a-z]{2,3}_[A-Za-z0-9]{2,4}$");
    QList<VoiceInfo> voices;
    for (const QString &line : listing.split('\n')) {
        // Without a mark this is -1 and left() gives the whole line, which the check below then
        // rejects before sliced() could use the position.
        const qsizetype mark = line.indexOf("# ");
        const QString head = line.left(mark).trimmed();
        const QString locale = head.section(' ', -1);
        const QString name = head.chopped(locale.size()).trimmed();
        if (mark >= 0 && !name.isEmpty() && localeForm.match(locale).hasMatch())
            voices.append(
                {name, name.section(" (", 0, 0), locale, line.sliced(mark + 2).trimmed()});
    }
    return voices;
}

QList<VoiceInfo> VoiceCatalog::filter(const QList<VoiceInfo> &voices, const QString &language) {
    const QString prefix = languageCode(language) + '_';
    QList<VoiceInfo> result;
    // Each voice goes behind those with an equal or smaller name, so the result stays sorted and
    // equal names keep their order.
    for (const VoiceInfo &voice : voices)
        if (voice.locale.startsWith(prefix, Qt::CaseInsensitive))
            result.insert(
                std::ranges::upper_bound(result, voice.displayName, {}, &VoiceInfo::displayName),
                voice);
    return result;
}

std::optional<QString> VoiceCatalog::voiceID(const QVariantList &selections,
                                             const QString &language) {
    for (qsizetype i = 0; i + 1 < selections.size(); i += 2) {
        const QVariant &selection = selections[i + 1];
        // An entry that isn't a map is passed over and a later one may still match. The first map
        // for the language decides, even if it holds no string.
        if (selections[i].toString().toLower() != languageCode(language) ||
            selection.typeId() != QMetaType::QVariantMap)
            continue;
        const QVariant voice = selection.toMap().value("voiceId");
        return voice.typeId() == QMetaType::QString ? std::optional(voice.toString())
                                                    : std::nullopt;
    }
    return std::nullopt;
}

std::optional<QString> VoiceCatalog::systemVoiceLabel(const std::optional<QString> &voiceID) {
    // Empty parts are skipped, so "voice.Alice." still gives "Alice", while no identifier or only
    // dots give nothing.
    const QStringList parts = voiceID.value_or(QString()).split('.', Qt::SkipEmptyParts);
    return parts.isEmpty() ? std::nullopt : std::optional(parts.last());
}

} // namespace vebo
