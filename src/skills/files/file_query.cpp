/*
 * Reads a spoken search into words, a span of days and a download mark, and then tests names,
 * texts and dates against them. `read` goes through the request once, takes out what tells the
 * time or the deed, and keeps the rest as possible name words. The two tests are independent of
 * each other, and each lets everything through where the query says nothing on its subject.
 */
#include "skills/files/file_query.h"

#include "language/clause.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/time.h"
#include "language/words.h"

namespace vebo {

namespace {

constexpr V::Phrase downloaded[] = {
    "downloaded", "downloads", "scaricato", "scaricati", "scaricata", "scaricate",
};

/// What else a user does to a file at a certain time.
constexpr V::Phrase handled[] = {
    "saved",   "created", "made",    "edited",  "changed", "wrote",      "written",    "opened",
    "salvato", "salvati", "salvata", "salvate", "creato",  "creati",     "creata",     "create",
    "fatto",   "scritto", "scritta", "aperto",  "aperta",  "modificato", "modificati", "modificata",
};

/// Like all small words they are no part of a name: "the one that I have just saved".
constexpr V::Phrase joining[] = {"ho",       "abbiamo", "appena", "questa", "chiama", "chiamato",
                                 "chiamata", "we",      "have",   "ve",     "which",  "just",
                                 "from",     "this",    "file",   "files",  "named",  "called"};

// A phrase for a span of days: `first` works out its first day from today, and `count` includes
// that day.
struct Days {
    V::Phrase name;
    QDate (*first)(QDate today);
    int count;
};

// Qt counts Monday as 1 and Sunday as 7, so a Wednesday (3) goes back 2 days and a Monday stays.
QDate monday(QDate today) {
    return today.addDays(1 - today.dayOfWeek());
}

// For a month it goes to the first day before going a month back, as addMonths shortens a day that
// the other month lacks: 31 March would become the end of February.
constexpr Days past[] = {
    {"today", [](QDate today) { return today; }, 1},
    {"oggi", [](QDate today) { return today; }, 1},
    {"yesterday", [](QDate today) { return today.addDays(-1); }, 1},
    {"ieri", [](QDate today) { return today.addDays(-1); }, 1},
    {"this week", monday, 7},
    {"questa settimana", monday, 7},
    {"last week", [](QDate today) { return monday(today).addDays(-7); }, 7},
    {"settimana scorsa", [](QDate today) { return monday(today).addDays(-7); }, 7},
    {"scorsa settimana", [](QDate today) { return monday(today).addDays(-7); }, 7},
    {"last month", [](QDate today) { return today.addDays(1 - today.day()).addMonths(-1); }, 31},
    {"mese scorso", [](QDate today) { return today.addDays(1 - today.day()).addMonths(-1); }, 31},
    {"scorso mese", [](QDate today) { return today.addDays(1 - today.day()).addMonths(-1); }, 31},
};

/// "fattur" of "fatture", which also begins "Fattura"; "invoic" of "invoices".
QStringView stem(QStringView word) {
    // Each step needs more than four letters, so "note" stays whole. "fotografie" loses "e", then
    // "i", and becomes "fotograf".
    constexpr qsizetype shortest = 4;
    const auto drop = [&](QStringView letters) {
        if (word.size() > shortest && letters.contains(word.back()))
            word.chop(1);
    };
    drop(u"s");
    drop(u"aeio");
    drop(u"i"); // "fotografie"
    return word;
}

} // namespace

FileQuery FileQuery::read(const QString &text, QDate today) {
    const Request request(text);
    const Words words = request.words();
    FileQuery query;
    query.isDownload = words.containsAnyOf(downloaded);
    // Weekdays count as dates only beside such a word; otherwise they may be part of a name.
    const bool tellsWhen = query.isDownload || words.containsAnyOf(handled);
    QStringList named;
    bool isJoined = tellsWhen;
    for (int i = 0; i < words.count(); ++i) {
        const Words rest = words.from(i);
        const auto *days = std::ranges::find_if(
            past, [&](const Days &one) { return rest.prefix(V::Phrases(&one.name, 1)) > 0; });
        const int *weekday = tellsWhen ? meaningOf(words[i], V::weekdays) : nullptr;
        if (days != std::end(past)) {
            query.first = days->first(today);
            query.last = query.first.addDays(days->count - 1);
            // Skips the other words of the phrase; the loop itself steps over the last.
            i += wordCount(days->name) - 1;
        } else if (weekday) {
            // The latest such day, today included: if today is 3 and the weekday 5, (3 - 5 + 7) %
            // 7 = 5 days back; if both are 3, none.
            query.first = query.last = today.addDays(-((today.dayOfWeek() - *weekday + 7) % 7));
        } else if (!isOneOf(words[i], downloaded) && !(tellsWhen && isOneOf(words[i], handled))) {
            named += words.word(i).toString();
            continue;
        }
        isJoined = true;
    }
    for (const QString &word : named)
        if (!isSmall(word) && !isOneOf(word, joining))
            query.words += word;
    // Only small words and nothing on time or deed: they must be the name itself, so all are kept.
    if (query.words.isEmpty() && !isJoined) // "The Who"
        query.words = named;
    return query;
}

bool FileQuery::isNamedBy(QStringView text) const {
    TextNormalizer::Buffer buffer;
    const QStringView normalized = TextNormalizer::normalize(text, buffer);
    // All words must be there, in any order; without words every text passes. A word as it was
    // said may stand anywhere, even inside another.
    return std::ranges::all_of(words, [&](const QString &word) {
        if (normalized.contains(word))
            return true;
        // Of another number, a name must begin with it: "porte" is in no "report".
        const QStringView beginning = stem(word);
        // Goes on to later places, since the first may lie within a word: "port" is passed over in
        // "report" but found in "report port".
        for (qsizetype at = normalized.indexOf(beginning); at >= 0;
             at = normalized.indexOf(beginning, at + 1))
            if (at == 0 || !normalized[at - 1].isLetter())
                return true;
        return false;
    });
}

bool FileQuery::isOfTime(const QDateTime &changed) const {
    // Both ends count. `last` is valid whenever `first` is, as `read` sets them together.
    return !first.isValid() || (changed.date() >= first && changed.date() <= last);
}

} // namespace vebo
