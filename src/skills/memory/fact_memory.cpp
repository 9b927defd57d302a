/*
 * Keeps a short list of remembered facts and compares them by their telling words rather than by
 * their exact text. contentWords() reduces a text to those words and score() counts matches;
 * find() builds on both to choose a fact. Changes go by a fact's id, which lets takeBack() undo
 * one change among later ones. For a prompt, toldFor() first makes a reduced copy, and render()
 * then writes as much of it as fits.
 */
#include "skills/memory/fact_memory.h"

#include <QRegularExpression>

#include "base/characters.h"
#include "base/stable_sort.h"
#include "language/clause.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"
#include "language/words_of_text.h"

namespace vebo {

namespace {

constexpr qsizetype mostFacts = 40;

/// "che mia sorella si chiama Anna." without what belongs to the request.
QString clean(QString text) {
    // A text of nothing but full stops and spaces ends up empty, and remember() then keeps
    // nothing.
    text = text.trimmed();
    while (text.endsWith('.'))
        text.chop(1);
    for (const char *start : {"che ", "that "}) // and not the "to" of "to her sister she is Lulu"
        if (const QLatin1StringView word(start); text.startsWith(word, Qt::CaseInsensitive))
            text.remove(0, word.size());
    return text.trimmed();
}

/// The words that tell one fact from another.
QStringList contentWords(const QString &text) {
    // Holds words of four letters and more: shorter ones are dropped below by their length or as
    // everyday words.
    static const QSet<QString> others{
        "della",  "dello",  "delle",  "degli",  "nella",  "nello",     "nelle",   "negli",
        "sulla",  "sullo",  "sulle",  "dalla",  "dallo",  "alla",      "allo",    "alle",
        "agli",   "questo", "questa", "quello", "quella", "sono",      "ricorda", "ricordati",
        "that",   "this",   "with",   "from",   "about",  "dimentica", "favore",  "grazie",
        "please", "thanks", "user",   "utente"};
    QStringList words = TextNormalizer::words(text);
    // A word of one or two characters stays if it starts with a digit, so that "level 3" differs
    // from "level 4".
    words.removeIf([](const QString &word) { // "my PIN" is told by its three letters
        return others.contains(word) || (word.size() < 3 && !word[0].isDigit()) ||
               (word.size() < 4 && isOneOf(QStringView(word), V::everyday));
    });
    return words;
}

// Counts words of the query, not of the fact, so swapping the two changes the result: one asked
// word matching two in the fact counts once.
qsizetype score(const QStringList &query, const QString &fact) {
    const QStringList words = contentWords(fact);
    return std::ranges::count_if(query, [&](const QString &asked) {
        return std::ranges::any_of(words,
                                   [&](const QString &word) { return areAlike(asked, word); });
    });
}

// A fact with no telling words would match any text, hence the check for empty.
bool isWhollyIn(const QString &fact, const QString &text) {
    const QStringList words = contentWords(fact);
    return !words.isEmpty() && score(words, text) == words.size();
}

} // namespace

std::optional<Fact> FactMemory::remember(const QString &text, const QDateTime &now, bool isOthers) {
    const QString cleaned = clean(text);
    if (cleaned.isEmpty())
        return std::nullopt;
    const QString key = TextNormalizer::compact(cleaned);
    for (Fact &fact : facts_) {
        if (TextNormalizer::compact(fact.text) != key)
            continue;
        // The fact keeps its id and its place in the list; a caller can tell from this that none
        // was added.
        fact.text = cleaned;
        fact.date = now;
        return fact;
    }
    facts_.append(
        {.text = cleaned, .date = now, .isOthers = isOthers ? std::optional(true) : std::nullopt});
    // last() must not be asked for more than there are, hence the min. At 41 facts the first one
    // drops out.
    facts_ = facts_.last(std::min(facts_.size(), mostFacts));
    return facts_.last();
}

std::optional<Fact> FactMemory::find(const QString &text) const {
    const QString asked = clean(text);
    const auto isAbout = [&](const Fact &fact) {
        return std::ranges::all_of(asked.split(','), [&](const QString &part) {
            const QStringList words = contentWords(part);
            // More than half, in whole numbers: one word needs 1, two need 2, three need 2, four
            // need 3. A part without telling words, such as a mere "please", is no obstacle.
            return words.isEmpty() || score(words, fact.text) > words.size() / 2;
        });
    };
    std::optional<Fact> best;
    // The lowest rating that counts: one shared word. Ratings compare the count first, then
    // whether the whole fact is in the text. On a tie >= lets the later fact win.
    std::pair highest{qsizetype(1), false};
    for (const Fact &fact : facts_) {
        const std::pair rating{score(contentWords(asked), fact.text), isWhollyIn(fact.text, text)};
        if (rating >= highest && (rating.second || isAbout(fact))) {
            highest = rating;
            best = fact;
        }
    }
    return best;
}

void FactMemory::remove(const QUuid &id) {
    facts_.removeIf([&](const Fact &fact) { return fact.id == id; });
}

void FactMemory::takeBack(const FactMemory &before, const FactMemory &after) {
    const auto holds = [](const FactMemory &memory, const Fact &fact) { // also if said again since
        return std::ranges::count(memory.facts_, fact.id, &Fact::id) > 0;
    };
    // Goes by id: what the change added is removed, what it removed comes back, and facts in
    // neither copy, added since, stay.
    facts_.removeIf([&](const Fact &fact) { return holds(after, fact) && !holds(before, fact); });
    for (const Fact &fact : before.facts_)
        if (!holds(after, fact))
            facts_.append(fact);
    // Facts that came back were appended at the end; sorting by date puts them among the others
    // again.
    stableSort(facts_, &Fact::date);
}

FactMemory FactMemory::toldFor(const QString &request, bool mayBeMisled) const {
    // Three digits in a row, or a word of at least six characters with both a digit and a small
    // letter.
    static const QRegularExpression code(R"(\d{3}|\b(?=\w*\d)(?=\w*[a-z])\w{6,})"); // "tulip88"
    FactMemory told = *this;
    // Such a fact stays if it shares a word with the request. Only the copy loses facts, so the
    // result must not be saved as the memory.
    told.facts_.removeIf([&, own = WordsOfText(request)](const Fact &fact) {
        return (fact.isOthers || (mayBeMisled && fact.text.contains(code))) &&
               own.shareOf(fact.text) == 0;
    });
    return told;
}

QString FactMemory::render(Language language, qsizetype limit) const {
    if (facts_.isEmpty())
        return {};
    QString text = Text{"COSE CHE L'UTENTE TI HA CHIESTO DI RICORDARE:",
                        "THINGS THE USER ASKED YOU TO REMEMBER:"}
                       .in(language);
    qsizetype length = characterCount(text);
    for (auto fact = facts_.rbegin(); fact != facts_.rend(); ++fact) {
        constexpr qsizetype longest = 300; // where others need room as well
        QString line = fact->date.toLocalTime().toString("\n- (d/M) ") + fact->text;
        if (characterCount(line) > longest && facts_.size() > 1)
            line = firstCharacters(line, longest) + QChar(0x2026);
        length += characterCount(line);
        if (length > limit)
            break;
        text += line;
    }
    return text;
}

} // namespace vebo
