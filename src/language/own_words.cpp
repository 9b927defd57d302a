#include "language/own_words.h"

#include <algorithm>
#include <functional>

#include <QRegularExpression>

#include "language/clause.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"

namespace vebo {

namespace {

bool isEveryday(const QString &word) {
    return isOneOf(QStringView(word), V::everyday);
}

} // namespace

OwnWords::OwnWords(const QString &said)
    : said_(said)
    , words_(TextNormalizer::words(said)) {}

bool OwnWords::name(const QString &name) const {
    return std::ranges::any_of(TextNormalizer::words(name), [this](const QString &word) {
        return word.size() > 2 && words_.contains(word);
    });
}

QList<Clause> OwnWords::wishes() const {
    QList<Clause> wishes = Clause::of(said_);
    wishes.removeIf([](const Clause &clause) { return clause.asks; });
    return wishes;
}

bool OwnWords::want(const QString &thing, const Doing &doing) const {
    // They say what sort of thing it is, and not which.
    static const char *const kinds =
        "agenda, appuntamento, calendario, evento, lezione, lista, pagina, programma, promemoria, "
        "sito, sveglia, alarm, app, appointment, calendar, class, diary, event, lesson, list, "
        "page, program, reminder, session, site, timer";
    const OwnWords name(thing);
    const auto withoutKinds = [&](QStringList called) {
        called.removeIf([&](const QString &word) {
            return !name.contain(word) && (isSmall(word) || isOneOf(word, V::functionWords) ||
                                           !placeOf(kinds, {word}).isEmpty());
        });
        return called;
    };
    const auto names = [&](const Clause &clause, const QStringList &object) {
        const QStringList called = withoutKinds(object);
        const bool saysIt =
            !*doing.verbs || clause.says(doing.verbs); // else "the dentist isn't nice"
        return !called.isEmpty() && name.contain(called.first()) &&
               (name.hold(called.join(' ')) || (saysIt && OwnWords(clause.text).hold(thing)));
    };
    const QList<Clause> wishes = this->wishes();
    // "I'm not going to the dentist, take it out", "take me to that shop, shop.example"
    const auto isMeant = [&](const Clause &clause) {
        return std::ranges::any_of(clause.telling(), std::bind_front(&OwnWords::contain, &name));
    };
    const auto isName = [&](const Clause &clause) {
        return clause.objects({}).contains(clause.words) && name.hold(clause.text);
    };
    return std::ranges::any_of(wishes, [&](const Clause &clause) {
        return std::ranges::any_of(clause.objects(doing), [&](const QStringList &called) {
            return names(clause, called) || std::ranges::any_of(wishes, isName) ||
                   (withoutKinds(called).isEmpty() && std::ranges::any_of(wishes, isMeant));
        });
    });
}

bool OwnWords::wantOneOf(const char *things, const Doing &doing) const {
    const QList<Clause> wishes = this->wishes();
    const auto isMeant = [&](const Clause &clause) {
        return !placeOf(things, clause.words).isEmpty();
    };
    return std::ranges::any_of(wishes, [&](const Clause &clause) {
        const QList<QStringList> objects = clause.objects(doing);
        return !objects.isEmpty() &&
               (objects.first().isEmpty() ? std::ranges::any_of(wishes, isMeant)
                                          : !placeOf(things, objects.first()).isEmpty());
    });
}

QStringList OwnWords::wanted(const Doing &doing) const {
    QStringList wanted;
    for (const Clause &clause : wishes())
        for (const QStringList &object : clause.objects(doing))
            wanted += object.join(' ');
    return wanted;
}

bool OwnWords::forbid(const QString &task) const {
    const OwnWords wanted(task);
    const QList<Clause> wishes = this->wishes();
    return !wishes.isEmpty() && std::ranges::all_of(wishes, [&](const Clause &clause) {
        const auto word = std::ranges::find_if(clause.words, [&](const QString &word) {
            return !isEveryday(word) && wanted.contain(word);
        });
        return clause.denies(word - clause.words.begin());
    });
}

bool OwnWords::onlyAsk() const {
    return wishes().isEmpty();
}

bool OwnWords::order() const {
    return std::ranges::any_of(wishes(), &Clause::orders);
}

bool OwnWords::alsoAsk() const {
    return std::ranges::any_of(Clause::of(said_), &Clause::asks);
}

bool OwnWords::say(const char *phrases) const {
    return std::ranges::any_of(Clause::of(said_),
                               [&](const Clause &clause) { return clause.says(phrases); });
}

bool OwnWords::contain(const QString &word) const {
    return std::ranges::any_of(words_, [&](const QString &said) { return areAlike(said, word); });
}

QString OwnWords::ownPartOf(const QString &query) const {
    QStringList words = query.split(' ', Qt::SkipEmptyParts);
    words.removeIf([this](const QString &word) { return !cover(word); });
    return tellMostOf(query) ? words.join(' ') : query;
}

bool OwnWords::tellMostOf(const QString &text) const {
    const qsizetype all = OwnWords({}).addedBy(text).size();
    return all > 0 && 2 * addedBy(text).size() <= all;
}

QStringList OwnWords::addedBy(const QString &text) const {
    QStringList words = TextNormalizer::words(text);
    words.removeIf([this](const QString &word) {
        return word.size() < 3 || isEveryday(word) || contain(word);
    });
    return words;
}

double OwnWords::shareOf(const QString &text) const {
    // What a shell reads as more than a word
    static const QRegularExpression signs(R"([|&;<>$`\\~*])");
    for (const auto &sign : signs.globalMatch(text))
        if (!said_.contains(sign.captured()))
            return 0;
    QStringList words = TextNormalizer::words(text);
    words.removeIf(isSmall);
    words.removeDuplicates(); // else what is said again and again outweighs the rest
    const auto own =
        std::ranges::count_if(words, [this](const QString &word) { return contain(word); });
    return words.isEmpty() ? 0 : double(own) / double(words.size());
}

bool OwnWords::cover(const QString &text, int mostOthers) const {
    static const QRegularExpression yearOrPage(R"(^(20[23]\d|\d)$)");
    constexpr int mostNumbers = 1; // more of them could be a secret
    constexpr qsizetype longEnough = 5;
    const QString said = TextNormalizer::compact(said_); // "stack overflow"
    int numbers = 0, others = 0;
    return std::ranges::all_of(
        TextNormalizer::words(QString(text).replace('.', ' ')), [&](const QString &word) {
            return isEveryday(word) || contain(word) || (word.size() == 1 && word[0].isLetter()) ||
                   (word.size() >= longEnough && said.contains(word)) ||
                   (yearOrPage.match(word).hasMatch() && ++numbers <= mostNumbers) ||
                   (std::ranges::all_of(word, [](QChar letter) { return letter.isLetter(); }) &&
                    ++others <= mostOthers);
        });
}

} // namespace vebo
