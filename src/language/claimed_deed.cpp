#include "language/claimed_deed.h"

#include <QRegularExpression>

namespace vebo {

bool claimsDeed(const QString &answer) {
    constexpr auto options =
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption;
    static const QRegularExpression onlyDone(
        R"(^\W*(?:(?:ok|okay|sure|perfect|certo|perfetto)\W+)?(?:(?:all )?done|(?:ecco )?fatto))"
        R"((?:[.!,:](?:\s+\S+){0,8}\s*)?$)",
        options);
    static const QRegularExpression told(
        R"(^\W*(?:(?:ok|okay|sure|of course|great|perfect|done|certo|perfetto|va bene|fatto)\W+)?)"
        R"((?:I(?:['’]ve| have) (?:just |now )?(?:set|added|created|saved|made|put|noted|started|)"
        R"(scheduled|cancell?ed|deleted|removed|moved)|)"
        R"((?:(?:te l|l)['’])?(?:ti )?ho (?:appena )?(?:impostato|messo|aggiunto|creato|salvato|)"
        R"(segnato|annotato|avviato|programmato|inserito|annullato|cancellato|tolto|spostato))\b)"
        R"([^.!?:\n]*\b(?:alarm|timer|reminder|calendar|event|appointment|note|sveglia|promemoria|)"
        R"(calendario|agenda|evento|appuntamento|nota)\b)",
        options);
    return onlyDone.match(answer).hasMatch() || told.match(answer).hasMatch();
}

bool tellsOwnDeed(const QString &summary) {
    static const QRegularExpression beginning(
        R"(^(I['’]ve|I have|I (\w+ed|sent|wrote|put|made|set|did)|)"
        R"((\w+ |\w['’])?ho)\b)",
        QRegularExpression::CaseInsensitiveOption);
    return summary.contains(beginning);
}

} // namespace vebo
