#include "answers/conversation/question_detector.h"

#include "answers/conversation/overheard_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/overheard.h"
#include "language/vocabulary/wake_names.h"
#include "language/words.h"

namespace vebo::QuestionDetector {

namespace {

using namespace V::Overheard;

constexpr qsizetype fewestWords = 3;
constexpr qsizetype longestFragment = 25;

QStringList withoutFillers(const QString &text) {
    QStringList written = text.simplified().split(' ', Qt::SkipEmptyParts);
    while (!written.isEmpty() && isOneOf(wordsWithVerb(written.first()).join(' '), fillers))
        written.removeFirst();
    return written;
}

bool beginsWithOneOf(const QString &normal, V::Phrases phrases) {
    const std::string text = normal.toStdString();
    return std::ranges::any_of(phrases,
                               [&](V::Phrase phrase) { return beginsWithPhrase(text, phrase); });
}

} // namespace

std::optional<Candidate> classify(const QString &text) {
    const QString sentence = withoutFillers(text).join(' ');
    const QStringList words = TextNormalizer::words(sentence);
    const QString normal = words.join(' ');
    if (words.size() < fewestWords || containsOneOf(normal, V::wakeNames) ||
        isOneOf(normal, chatter))
        return std::nullopt;

    // A phrase asks only when something follows it.
    const bool asks = sentence.endsWith('?') || isOneOf(words.first(), strongStarters) ||
                      beginsWithOneOf(normal.section(' ', 0, -2), strongPhrases);
    if (asks && !beginsWithOneOf(normal, notRequests))
        return Candidate{Candidate::Kind::question, sentence};
    if (words.size() > longestFragment || isOneOf(normal, acknowledgements) || announcedTopic(text))
        return std::nullopt;
    return Candidate{Candidate::Kind::fragment, sentence};
}

std::optional<QString> announcedTopic(const QString &text) {
    const QStringList written = withoutFillers(text);
    if (text.trimmed().endsWith('?'))
        return std::nullopt;
    constexpr qsizetype longestPhrase = 6;
    for (qsizetype count = std::min(written.size() - 1, longestPhrase); count > 0; --count) {
        if (!isOneOf(TextNormalizer::normalize(written.first(count).join(' ')), announcements))
            continue;
        const QString subject = trimmedOf(written.sliced(count).join(' '), u".:!,");
        return TextNormalizer::words(subject).isEmpty() ? std::nullopt : std::optional(subject);
    }
    return std::nullopt;
}

} // namespace vebo::QuestionDetector
