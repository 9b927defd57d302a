#include "skills/named_part.h"

#include <algorithm>

#include "language/words.h"
#include "language/words_of_text.h"

namespace vebo {

/// "The school", "Ben": what is to be done about it stands before it.
static bool leans(const QString &part) {
    const Request request(part);
    const Words words = request.words();
    return words.count() == 1 || (words.count() == 2 && part[0].isUpper()) ||
           (words.count() <= 3 && words.prefix(V::beforeThings) > 0);
}

/// "Ring" of "ring the garage", "buy a gift for" of "buy a gift for Anna"
static QString beginningOf(const QString &part) {
    const Request request(part);
    const Words words = request.words();
    int end = 0;
    for (int i = 1; i + 1 < words.count(); ++i)
        end = isOneOf(words[i], V::beforeThings)   ? i
              : isOneOf(words[i], V::prepositions) ? i + 1
                                                   : end;
    return words.first(end > 0 ? end : words.count() - 1).written();
}

/// Whether the words tell this part from the others: by its verb only where nothing else does, as
/// "ring the school" hardly means the garage.
static bool isNamed(const QString &part, const QString &text, const WordsOfText &said,
                    bool byVerb) {
    QStringList telling = WordsOfText(QString(text).remove(part)).addedBy(part);
    telling.removeIf([](const QString &word) { return word[0].isDigit(); }); // "forget my PIN"
    if (!byVerb && telling.size() > 1 && part.startsWith(telling[0], Qt::CaseInsensitive))
        telling.removeFirst();
    return std::ranges::any_of(telling, [&](const QString &word) { return said.contain(word); });
}

NamedPart NamedPart::of(const QString &text, const QStringList &said, bool isWhole) {
    QStringList parts;
    const QChar *begin = text.constBegin();
    for (const QStringView part : Clause::cut(text)) {
        if (parts.isEmpty() ||
            std::ranges::any_of(part, [](QChar sign) { return sign.isLetter(); })) {
            begin = part.begin();
            parts += part.toString();
        } else { // "Hartley Heating: 01332 555 018"
            parts.last() = QStringView(begin, part.end()).toString();
        }
    }
    if (parts.size() < 2 || (isWhole && std::ranges::any_of(parts, &leans)))
        return {text};
    for (const QString &words : said)
        for (const bool byVerb : {false, true}) {
            QStringList sorted[2]; // the rest, and what is meant
            QString beginning;
            bool wasMeant = false;
            for (const QString &part : std::as_const(parts)) {
                const bool isMeant = isNamed(part, text, WordsOfText(words), byVerb);
                const bool isCut = leans(part) && isMeant != wasMeant && !beginning.isEmpty();
                sorted[isMeant] += isCut ? beginning + ' ' + part : part;
                if (!leans(part) || beginning.isEmpty())
                    beginning = beginningOf(part);
                wasMeant = isMeant;
            }
            const auto &[rest, meant] = sorted;
            if (!meant.isEmpty())
                return rest.isEmpty() ? NamedPart{text}
                                      : NamedPart{meant.join(", "), rest.join(", ")};
        }
    return {text};
}

} // namespace vebo
