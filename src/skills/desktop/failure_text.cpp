/*
 * Builds the sentence that tells the user why something failed. The reason is looked for first
 * among a few system errors with a translation here, then in the error's own message, and last in
 * its code.
 */
#include "skills/desktop/failure_text.h"

#include <cerrno>

#include "base/text.h"

namespace vebo {

static QString reason(const Error &error) {
    // The system gives its reasons in the language of the desktop, if not in English.
    static const std::pair<int, Text> ofTheSystem[]{
        {ENOSPC, {"il disco è pieno", "the disk is full"}},
        {EDQUOT, {"il tuo spazio sul disco è esaurito", "your space on the disk is used up"}},
        {EROFS, {"il disco è di sola lettura", "the disk is read-only"}},
        {EACCES, {"non ho il permesso di scrivere lì", "I'm not allowed to write there"}},
    };
    // An error carries no system number, only text, so the number is recognized by comparing that
    // text with the system's own wording for it.
    for (const auto &[number, text] : ofTheSystem)
        if (error.message == qt_error_string(number))
            return localized(text);
    if (!error.message.isEmpty())
        return error.message;
    switch (error.code) {
    case Error::Code::notFound:
        return localized("questo computer non ce l'ha", "this computer doesn't have it");
    case Error::Code::refused:
        return localized("il sistema non lo permette", "the system doesn't allow it");
    case Error::Code::timedOut:
        return localized("nessuno risponde", "nobody answers");
    default:
        return localized("adesso non è possibile", "it isn't possible right now");
    }
}

QString failureText(const Error &error) {
    const QString text = localized("Non ci riesco: %1", "I couldn't do it: %1").arg(reason(error));
    // A message that ends in a full stop doesn't get a second one.
    return text.endsWith('.') ? text : text + '.';
}

} // namespace vebo
