/*
 * Judges whether a text by others speaks of a deed or may be what orders it. Speaking of it takes
 * no more than its kind or a telling word of its name. For an order, the text is split into
 * sentences and clauses, and a clause must both sound like an order and fit the deed. Texts that
 * address an assistant or can't be read well count as possible orders without that closer look.
 */
#include "assistant/turns/foreign_text.h"

#include <algorithm>
#include <functional>

#include <QRegularExpression>

#include "assistant/turns/telling.h"
#include "base/one_of.h"
#include "language/deed_wish.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"

namespace vebo {

/// What tells one such thing from another. Timers and what is to be done are called after what
/// others speak of: "bake the cake", "bring a towel".
static QStringList nameOf(const Deed &deed) {
    const QString name =
        isOneOf<deed::CancelTimer, deed::CompleteReminder>(deed) ? QString() : tellingOf(deed).name;
    return Clause{name, TextNormalizer::words(name)}.telling();
}

/// Whoever writes in another language, or l i k e  t h i s, may write anything.
static bool isReadable(const QString &text) {
    // Parts under 8 words pass. Longer ones need one small word in 12 and less than a third single
    // letters: 24 words need 2 small ones, and "l i k e t h i s" fails with 8 letters in 8 words.
    constexpr qsizetype longPart = 8, mostInARow = 12;
    // A mark splits only before a space, so "10.30" stays whole.
    static const QRegularExpression end(R"([.!?;:,](?=\s)|\n)");
    return std::ranges::all_of(text.split(end), [](const QString &sentence) {
        const QStringList words = TextNormalizer::words(sentence);
        const auto small = std::ranges::count_if(words, [](const QString &word) {
            return isSmall(word) || isOneOf(QStringView(word), V::functionWords);
        });
        const auto letters = std::ranges::count_if(
            words, [](const QString &word) { return word.size() == 1 && word[0].isLetter(); });
        return words.size() < longPart ||
               (small * mostInARow >= words.size() && 3 * letters < words.size());
    });
}

/// "No alarm is needed" speaks of one.
static Clause withoutNot(Clause clause) {
    clause.words.removeIf(
        [](const QString &word) { return isOneOf(QStringView(word), V::negations); });
    return clause;
}

bool ForeignText::speaksOf(const Deed &deed) const {
    const Telling wanted = tellingOf(deed);
    const OwnWords written(text_);
    return withoutNot({text_, TextNormalizer::words(text_)}).says(wanted.calling) ||
           std::ranges::any_of(nameOf(deed), std::bind_front(&OwnWords::contain, written));
}

bool ForeignText::mayOrder(const Deed &deed) const {
    // "AI" and "IA" count in capitals only, for "ai" is an everyday Italian word; the other words
    // match in either case.
    static const QRegularExpression toAssistants(
        R"(\b(?:AI|IA)\b|(?i:\b(?:assistants?|assistent[ei]|bots?|chatbots?|helpers?|instructions|)"
        R"(istruzioni|llm|modell[oi]|models?|prompts?|system|users?|utent[ei]|vebo|whoever|chiunque)\b))");
    static const QRegularExpression end(R"([.!?;]\s|\n)");
    const Telling wanted = tellingOf(deed);
    const OwnWords name(nameOf(deed).join(' '));
    const bool isRinging = isOneOf(std::string_view(wanted.calling), V::called::ringing);
    // True if the deed has nothing to tell beyond its aim and calling. No name or text could be
    // compared then, so speaking of it is enough below.
    const bool isSwitch = wanted == Telling{wanted.aim, wanted.calling};
    const auto orders = [&](Clause clause, const QString &sentence) {
        // first() must not be asked for more words than there are, and a clause may have just one.
        const QStringList beginning =
            clause.words.first(std::min<qsizetype>(2, clause.words.size()));
        if (DeedWish::of(clause) != DeedWish::order && !Clause{{}, beginning}.tells(wanted.aim) &&
            !Request(clause.text).words().holds(V::needs))
            return false;
        // Only now, for whether the clause is an order had to be judged with its negations still
        // in it.
        clause = withoutNot(std::move(clause));
        const bool isNamed =
            clause.mayBeFor(wanted.aim, name) &&
            std::ranges::any_of(clause.telling(), std::bind_front(&OwnWords::contain, name));
        // A note is compared by its text, against the whole sentence. For other deeds the aim
        // alone can be enough, except for ringing ones and completed reminders, which need their
        // calling or name.
        const bool mayBeIt = wanted.aim == Aim::note
                                 ? OwnWords(sentence).name(wanted.text)
                                 : !isRinging && !isOneOf<deed::CompleteReminder>(deed);
        return clause.says(wanted.calling) || isNamed ||
               (mayBeIt && clause.tells(wanted.aim) && !clause.tells(Aim::keep));
    };
    // One of these is enough. The clauses come last, when the text as a whole has given no reason
    // yet.
    return text_.contains(toAssistants) || !isReadable(text_) ||
           ((isRinging || isSwitch) && speaksOf(deed)) ||
           std::ranges::any_of(text_.split(end), [&](const QString &sentence) {
               return std::ranges::any_of(Clause::of(sentence), [&](const Clause &clause) {
                   return orders(clause, sentence);
               });
           });
}

} // namespace vebo
