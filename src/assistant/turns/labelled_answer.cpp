/*
 * Takes apart what a brain answers to a question that asked for labelled lines. The constructor
 * finds the labels, gives each field the text up to the next label, and turns a bare refusal into
 * a sentence. Text without a label becomes the answer as a whole.
 */
#include "assistant/turns/labelled_answer.h"

#include <QRegularExpression>

#include "base/text.h"
#include "language/deed_wish.h"

namespace vebo {

// Lets \w, \W and \b treat accented letters as letters.
static constexpr auto unicode = QRegularExpression::UseUnicodePropertiesOption;

bool LabelledAnswer::isNothing(const QString &text) {
    static const QRegularExpression form(R"(\A\W*(?:none|nothing|niente|nessuno|nulla)?\W*\z)",
                                         QRegularExpression::CaseInsensitiveOption | unicode);
    return text.contains(form);
}

LabelledAnswer::LabelledAnswer(const QString &given) {
    // The groups 1 to 4 are the places used in the loop below. NONE has no group, so what follows
    // it is dropped.
    static const QRegularExpression form( // some models translate them
        R"(\b(?:(ANSWER|RISPOSTA)|(CANNOT|CAN['’]?T|NON POSSO)|(ASK|CHIED[IO]|DOMANDA)):\W*|)"
        R"(\b(?:NONE|NIENTE|NESSUNO|(WORDS|PAROLE))\b\W*)",
        unicode);
    // Labels match in capitals only, so a beginning such as "Answer:" is raised first. Nine
    // characters are just enough for "Non posso".
    static const QRegularExpression first(R"(\A\W*[\w'’ ]{3,9}(?::|\W*\z))",
                                          unicode); // "Answer: …"
    const qsizetype size = first.match(given).capturedLength();
    const QString text = given.first(size).toUpper() + given.sliced(size);
    static const QRegularExpression complete( // some say it in a sentence
        R"(\A\W*(?:no\W+)?(?:nothing(?: else)?(?: is)? (?:missing|needed|left)|non manca (?:altro|niente|nulla))\W*\z)",
        QRegularExpression::CaseInsensitiveOption);
    isLabelled = isNothing(text) || text.contains(complete);
    areWordsEnough = given.isEmpty();
    // In "CANNOT: NONE" the second word is a label itself, which leaves nothing for the first, and
    // refusal stays empty. Of two equal labels the last with any content wins.
    for (auto all = form.globalMatch(text); all.hasNext();) {
        const auto label = all.next();
        const qsizetype end = all.hasNext() ? all.peekNext().capturedStart() : text.size();
        const QString said = text.sliced(label.capturedEnd(), end - label.capturedEnd()).trimmed();
        isLabelled = true;
        areWordsEnough |= label.hasCaptured(4);
        for (const auto &[part, place] :
             {std::pair{&answer, 1}, {&refusal, 2}, {&question, 3}, {&words, 4}})
            if (label.hasCaptured(place) && !isNothing(said))
                *part = said;
    }
    if (!isLabelled)
        answer = given.trimmed();
    if (!refusal.isEmpty() && !DeedWish::isRefusal(refusal)) // "book a taxi"
        refusal =
            localized("Questo non riesco a farlo: «%1».", "I can't do this: “%1”.").arg(refusal);
}

QString LabelledAnswer::spoken() const {
    QStringList lines{answer, refusal, question};
    lines.removeAll(QString());
    return lines.join(' ');
}

} // namespace vebo
