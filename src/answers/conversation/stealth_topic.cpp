#include "answers/conversation/stealth_topic.h"

#include <QRegularExpression>

#include "answers/conversation/overheard_words.h"
#include "base/characters.h"

namespace vebo {

static QString subjectIn(QString text) {
    return firstCharacters(trimmedOf(text.remove('*'), u".:"), 60);
}

void StealthTopic::set(const QString &text) {
    if (const QString named = subjectIn(text); !named.isEmpty())
        *this = {named, true};
}

void StealthTopic::suggest(const QString &text) {
    if (const QString named = subjectIn(text); !named.isEmpty() && !setByUser)
        subject = named;
}

QStringList StealthTopic::parts() const {
    static const QRegularExpression dot(R"(\s*·\s*)");
    return subject.value_or(QString()).split(dot, Qt::SkipEmptyParts);
}

} // namespace vebo
