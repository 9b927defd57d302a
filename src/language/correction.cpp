#include "language/correction.h"

#include <algorithm>
#include <functional>

#include <QRegularExpression>

#include "base/one_of.h"
#include "language/corrected_text.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/fuzzy_matcher.h"
#include "language/intent_parser.h"
#include "language/own_words.h"
#include "language/rules/named_in_request.h"
#include "language/sentences/patterns.h"
#include "language/sentences/phrasing.h"
#include "language/sentences/values.h"
#include "language/text_request.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/time.h"

namespace vebo {

namespace {

using sentences::Found;
using sentences::Patterns;
using sentences::Phrasing;

/// People say any number of them before what they mean: "oh no, sorry, wait"
constexpr V::Phrase contradictions[] = {"anzi", "no", "actually"};
constexpr auto secondThoughts =
    V::joined(contradictions, {"ah", "aspetta", "dai", "eh", "ehm", "ma", "oh", "scusa", "scusami",
                               "uh", "um", "but", "sorry", "wait"});

/// How the words say that something is to be different.
enum Wish {
    named,    ///< "call it …"
    ordered,  ///< "no, …", "make it …"
    hinted,   ///< "oh, …", "wait, …": often a mere remark
    compared, ///< "… instead", which may be about anything
};
/// Takes the words that say what it is to be.
using Accept = std::function<bool(const Words &wanted, Wish wish)>;

bool wantsOneMore(const Words &wish) {
    constexpr V::Phrase adding[] = {"also", "another", "as well", "altra", "altro", "anche"};
    constexpr V::Phrase too[] = {"too"}; // and not "too early"
    return wish.holds(adding) || wish.suffix(too);
}

/// "No need", "no alarm tomorrow", and neither "no eleven" nor "no Friday"
bool wantsNone(const Words &request, const Words &said) {
    const int before = request.count() - said.count();
    return before > 0 && request[before - 1] == "no" &&
           !request.from(before - 1).first(1).written().endsWith(',') &&
           !isOneOf(said[0], V::linking) && !isOneOf(said[0], V::dayWords) &&
           !DurationWords::number(said.word(0));
}

/// "No, eggs", and not "oh, nice".
bool contradicts(const Words &request, const Words &said) {
    return !wantsNone(request, said) &&
           request.first(request.count() - said.count()).containsAnyOf(contradictions);
}

/// Offers them in each way to take them, until one is accepted.
bool instead(const Words &request, const Accept &accept) {
    constexpr int plain = compared + 1;
    static const Patterns wishes = [] {
        Patterns patterns;
        patterns.add("<chiamalo> {text}", named);
        patterns.add("<call it> {text} [instead|rather]", named);
        patterns.add("<mettilo> {text} [invece]|{text} (intendevo|volevo dire)", ordered);
        patterns.add("<make it> {text} [instead|rather]|{text} (i meant|i mean)", ordered);
        patterns.add("{text} invece|{text} (instead|rather)", compared);
        patterns.add("{text}", plain);
        return patterns;
    }();
    const Words said = request.skip(secondThoughts);
    const bool isCorrection = said.count() < request.count();
    return said && !wantsNone(request, said) &&
           wishes.match(said, {}, [&](int kind, const Found &found) {
               const Wish wish = kind <= ordered              ? Wish(kind)
                                 : contradicts(request, said) ? ordered
                                 : kind == compared           ? compared
                                                              : hinted;
               return (isCorrection || kind != plain) && accept(found["text"], wish);
           });
}

/// "An hour later" is about the moment, "an hour longer" about the length.
enum class Of { moment, length };
std::optional<int> secondsMore(const Words &said, Of what) {
    static const QRegularExpression onceMore( // "another ten minutes later", "… again"
        R"(\b(?:again|another|ancora|di nuovo|altr[aei])\b)",
        QRegularExpression::CaseInsensitiveOption);
    const Request whole(said.written().remove(onceMore));
    const Words request = whole.words();
    enum Kind { later, earlier, longer, shorter };
    static const Patterns shifts = [] {
        Patterns patterns;
        patterns.add("[e|<anzi>] ([<mettilo>] {duration} (dopo|piu tardi|avanti|in avanti)|"
                     "(spostalo|spostala|rimandalo|rimandala|posticipalo|posticipala) [avanti] di "
                     "{duration} [dopo|avanti|in avanti])",
                     later);
        patterns.add(
            "[and|<oh no>] ([<make it>] {duration} later|(move|push|put|shift|delay|postpone) "
            "(it|that) [back] [by] {duration} [later|back])",
            later);
        patterns.add(
            "[e|<anzi>] ([<mettilo>] [di] {duration} (prima|indietro)|(anticipalo|anticipala) "
            "di {duration})",
            earlier);
        patterns.add(
            "[and|<oh no>] ([<make it>] [by] {duration} earlier|(bring|move|pull) (it|that) "
            "forward [by] {duration})",
            earlier);
        patterns.add("[e|<anzi>] ([<mettilo>|dura|[fallo|falla] durare] {duration} (in piu|di "
                     "piu|piu lungo|piu lunga)|(allungalo|allungala|prolungalo|prolungala) [di] "
                     "{duration})",
                     longer);
        patterns.add("[and|<oh no>] ([<make it>] {duration} (longer|more)|(extend|lengthen) (it|"
                     "that) by {duration})",
                     longer);
        patterns.add("[e|<anzi>] ([<mettilo>|dura|[fallo|falla] durare] {duration} (in meno|di "
                     "meno|piu corto|piu corta|piu breve)|(accorcialo|accorciala) [di] {duration})",
                     shorter);
        patterns.add("[and|<oh no>] ([<make it>] {duration} (shorter|less)|shorten (it|that) by "
                     "{duration})",
                     shorter);
        return patterns;
    }();
    std::optional<int> seconds;
    shifts.match(request, {}, [&](int kind, const Found &found) {
        const bool isMeant = (kind >= longer) == (what == Of::length);
        if (isMeant)
            seconds = DurationParser::seconds(found["duration"].normalized()).value_or(0) *
                      (kind == later || kind == longer ? 1 : -1);
        return isMeant;
    });
    return seconds;
}

/// Means something by itself, or says something of what was done: nothing that it is to be instead.
bool isRemark(const Words &said) {
    constexpr V::Phrase beginnings[] = {"that",      "it",      "this",    "i",        "you",
                                        "we",        "not",     "don t",   "do",       "s",
                                        "the other", "another", "non",     "cosi",     "ho",
                                        "hai",       "devi",    "volevo",  "e",        "mi",
                                        "ti",        "l altro", "l altra", "un altro", "un altra"};
    return said.prefix(beginnings) > 0 || rules::beginsLikeARequest(said) ||
           !isOneOf<intent::Ask>(IntentParser::parse(said.written(), {.awaitingAnswer = true}));
}

/// What isn't said stays as it was.
When inPlaceOf(const When &before, const When &wanted, const QDateTime &now) {
    const When all{wanted.day ? wanted.day : before.day, wanted.time ? wanted.time : before.time};
    const bool isPast = !wanted.day && all.day && existingMoment(*all.day, *all.time) <= now;
    return {isPast ? all.day->addDays(1) : all.day, all.time};
}

/// "No, in the afternoon"
std::optional<QTime> otherHalf(const Words &said, QTime before) {
    constexpr V::Phrase beside[] = {"a", "at", "del", "m", "nel", "p", "the"};
    std::optional<DurationWords::Period> period;
    for (int i = 0; i < said.count(); ++i) {
        const auto found = DurationWords::period(said.word(i));
        if (!found && !isOneOf(said[i], beside) && !isOneOf(said[i], V::linking))
            return std::nullopt;
        period = found ? found : period;
    }
    const bool isEarly = period == DurationWords::Period::am;
    return period && isEarly != (before.hour() < 12) ? std::optional(before.addSecs(12 * 3600))
                                                     : std::nullopt;
}

struct Reader {
    const Words &request;
    const QDateTime &now;

    std::optional<DeedValue> operator()(std::chrono::seconds before) const {
        static const Phrasing lengths("[a|in|di|da] ({duration}|{count})",
                                      "[to|for] ({duration}|{count})");
        const char *const unit = before.count() % 3600 == 0 ? " hours"
                                 : before.count() % 60 == 0 ? " minutes"
                                                            : " seconds";
        std::optional<int> seconds;
        if (const auto more = secondsMore(request, Of::length))
            return std::max(before + std::chrono::seconds(*more), std::chrono::seconds(60));
        instead(request, [&](const Words &said, Wish wish) {
            const bool isNumber = said.count() == 1 && DurationWords::startsWithDigit(said.word(0));
            if (wish == hinted && !isNumber) // "wait a second", and not "sorry, 13"
                return false;
            if (lengths.fits(said))
                seconds = DurationParser::seconds(said.normalized());
            if (lengths.fits(said) && !seconds)
                seconds = DurationParser::seconds(said.normalized() + unit);
            return seconds.has_value();
        });
        return seconds ? std::optional<DeedValue>(std::chrono::seconds(*seconds)) : std::nullopt;
    }

    std::optional<DeedValue> operator()(const When &before) const {
        if (const auto seconds = secondsMore(request, Of::moment);
            seconds && before.day && before.time) {
            const QDateTime moment = existingMoment(*before.day, *before.time).addSecs(*seconds);
            return When{moment.date(), moment.time()};
        }
        // What has no hour yet gets one of its day, or else the next: "at three"
        const QTime usual = before.day ? QTime(13, 0) : now.time().addSecs(6 * 3600);
        std::optional<When> when;
        instead(request, [&](const Words &said, Wish wish) {
            if (const auto half = before.time ? otherHalf(said, *before.time) : std::nullopt) {
                when = When{{}, half};
                return true;
            }
            static const QRegularExpression adding("^(?:and|e)\\s"); // "oh and Saturday"
            if (wish == hinted && said.written().contains(adding))
                return false;
            constexpr V::Phrase being[] = {"e", "era", "it",
                                           "s", "is",  "was"}; // "no, it was Monday"
            static const QRegularExpression sameTime(
                "\\b((al)?la stessa ora|(at )?(the )?same time)\\b");
            const QString moment = said.skip(being).written().remove(sameTime);
            const auto dayOfMonth = QRegularExpression("^(?:il|the) (\\d\\d?)(?:st|nd|rd|th)?\\W*$")
                                        .match(moment)
                                        .captured(1)
                                        .toInt();
            when = When::of(moment, now);
            if (!when)
                when = besides(before, moment);
            if (dayOfMonth && before.day)
                when = When{QDate(before.day->year(), before.day->month(), dayOfMonth)};
            if (when && when->time)
                when->time = when->timeNear(before.time.value_or(usual));
            return when.has_value();
        });
        return when ? std::optional<DeedValue>(inPlaceOf(before, *when, now)) : std::nullopt;
    }

    std::optional<DeedValue> operator()(int) const {
        static const Phrasing levels("{level} [per cento|percento]", "{level} [percent|per cent]");
        constexpr V::Phrase before[] = {"a", "al", "all", "to", "at"};
        std::optional<DeedValue> level;
        instead(request, [&](const Words &said, Wish) {
            if (const Words wanted = said.skip(before); levels.fits(wanted))
                level = sentences::levelNamed(wanted);
            return level.has_value();
        });
        return level;
    }

    std::optional<DeedValue> operator()(const Which &before) const {
        static const Phrasing another("[quello|quella] (l altro|l altra|quell altro|quell altra)",
                                      "[not that one] the other [one]");
        static const Patterns names = [] {
            Patterns patterns;
            patterns.add(
                "[quella|quello|la|il|l] [<di>|per|[che si] (chiama|chiamata|chiamato)] {text}", 0);
            patterns.add("[the] [one] [for|at|on|of|about|called|named] {text}|[the] {text} one",
                         1);
            return patterns;
        }();
        Which which = before;
        const auto isMeant = [&](int, const Found &found) {
            const auto one = std::ranges::find_if(before.others, [&](const Which::Other &other) {
                return other.isCalled(found["text"].written(), now);
            });
            which.meant = one - before.others.begin();
            return one != before.others.end();
        };
        const bool isFound = instead(request, [&](const Words &said, Wish) {
            return (another.fits(said) && !before.others.isEmpty()) ||
                   names.match(said, {}, isMeant);
        });
        return isFound ? std::optional<DeedValue>(which) : std::nullopt;
    }

    std::optional<DeedValue> operator()(const QString &before) const {
        return text(before, [&](const Words &said) {
            const bool isOther = beginsPart(said) || When::of(said.written(), now);
            return isOther ? std::nullopt : std::optional(said.written());
        });
    }

    std::optional<DeedValue> operator()(const FreeText &before) const {
        return text(
            before.text, [&](const Words &said) { return correctedText(before, said); },
            before.isName);
    }

    std::optional<DeedValue> operator()(const Title &) const {
        std::optional<DeedValue> title;
        instead(request, [&](const Words &said, Wish wish) {
            if (wish == named)
                title = Title{said.written()};
            return true;
        });
        return title;
    }

private:
    /// "Half past", "e un quarto", "the day after"
    std::optional<When> besides(const When &before, const QString &said) const {
        static const Phrasing nextDay("[il|al] giorno (dopo|seguente|successivo)",
                                      "[on] the (day after|next day|following day)");
        static const Phrasing minutes("[alle] [e] (mezza|mezzo|un quarto|tre quarti)",
                                      "[at] (half|quarter|{count}) (past|to)");
        const Request read(said);
        if (before.day && nextDay.fits(read.words()))
            return When{before.day->addDays(1)};
        if (!before.time || !minutes.fits(read.words()))
            return std::nullopt;
        const QString hour = QString::number((before.time->hour() + 11) % 12 + 1);
        constexpr V::Phrase around[] = {"past", "to"};
        return When::of(
            read.words().containsAnyOf(around) ? said + ' ' + hour : hour + " e " + said, now);
    }

    std::optional<DeedValue> text(const QString &before, const auto &next,
                                  bool isName = true) const {
        std::optional<DeedValue> text;
        if (TextRequest::change(request.written())) // "make it shorter"
            return text;
        const Request whole(before);
        instead(request, [&](const Words &said, Wish wish) {
            constexpr int longest = 2; // else "… instead" is about more than that
            const bool beginAlike = whole.words() && said[0] == whole.words()[0]; // "call Marta"
            const bool isNumber = said.count() == 1 && DurationWords::number(said.word(0)) &&
                                  !(whole.words() && DurationWords::number(whole.words().word(0)));
            const bool isMeant = !isNumber && (beginAlike || !isRemark(said)) &&
                                 (wish == ordered ||
                                  (wish == compared && said.skip(V::articles).count() <= longest));
            if (const auto wanted = wish == named && isName ? std::optional(said.written())
                                    : isMeant               ? next(said)
                                                            : std::nullopt)
                text = *wanted;
            return true;
        });
        return text;
    }
};

} // namespace

bool Which::Other::isCalled(const QString &said, const QDateTime &now) const {
    constexpr double wellEnough = 0.7;
    if (const auto other = when ? When::of(said, now) : std::nullopt)
        return (!other->day || other->day == when->day) &&
               (!other->time || (when->time && other->timeNear(*when->time) == when->time));
    const auto length = DurationParser::seconds(said);
    return length ? length == DurationParser::seconds(name)
                  : FuzzyMatcher::score(said, name) >= wellEnough;
}

bool correctsLast(const QString &words) {
    const Request request(words);
    const Words wish = request.wish();
    constexpr V::Phrase denying[] = {"non", "not"}; // "sorry, not Olga, Oksana"
    const Words said = wish.skip(secondThoughts);
    return said && !wantsOneMore(wish) &&
           (contradicts(wish, said) || (said.count() < wish.count() && said.prefix(denying)));
}

bool correctsItself(const QString &request) {
    const QList<QStringView> parts = Clause::cut(request);
    return std::any_of(parts.begin() + !parts.isEmpty(), parts.end(), [&](QStringView part) {
        return correctsLast(request.sliced(part.begin() - QStringView(request).begin()));
    });
}

/// "The florist rang", "move the florist", and not "the florist on Friday"
static bool saysOtherwise(const Clause &clause, const OwnWords &name) {
    const QStringList telling = clause.telling();
    const auto named = std::ranges::find_if(telling, std::bind_front(&OwnWords::contain, name));
    return clause.says(
               "anticipa|cambia|di nuovo|invece|meglio|piuttosto|posticipa|presto|rimanda|sposta|"
               "tardi|back to|better|change|early|instead|late|move|postpone|push|rather|"
               "reschedule|shift") ||
           std::any_of(named, telling.end(),
                       [&](const QString &word) { return !name.contain(word); });
}

bool changesFormer(const QString &words, const QString &name, bool isLast) {
    constexpr V::Phrase goingOn[] = {"and", "e"};
    const Request request(words);
    if (wantsOneMore(request.wish()) || request.words().skip(secondThoughts).prefix(goingOn))
        return false;
    const QList<Clause> clauses = Clause::of(words);
    const auto tells = [](const Clause &clause) { return !clause.telling().isEmpty(); };
    if (isLast && instead(request.wish(), [](const Words &, Wish wish) { return wish <= ordered; }))
        return true; // "make that quarter past"
    const bool isNamed =
        name.isEmpty() ? std::ranges::any_of(clauses, tells) : OwnWords(words).name(name);
    return (isLast && !isNamed) || std::ranges::any_of(clauses, [&](const Clause &clause) {
               return saysOtherwise(clause, OwnWords(name));
           });
}

QList<DeedValue> differences(const QList<DeedValue> &before, const QList<DeedValue> &anew,
                             const QDateTime &now) {
    QList<DeedValue> different;
    for (DeedValue value : anew) {
        const auto *const name = std::get_if<FreeText>(&value);
        if (auto *const which =
                before.size() == 1 && name ? std::get_if<Which>(&before[0]) : nullptr) {
            const auto other = std::ranges::find_if(which->others, [&](const Which::Other &one) {
                return one.isCalled(name->text, now);
            });
            if (other != which->others.end())
                return {Which{which->others, other - which->others.begin()}};
        }
        const auto former = std::ranges::find(before, value.index(), &DeedValue::index);
        if (former == before.end())
            continue;
        if (auto *const when = std::get_if<When>(&value)) {
            const When &old = std::get<When>(*former);
            if (old.time && when->time)
                when->time = when->timeNear(*old.time);
            *when = inPlaceOf(old, *when, now);
        }
        const auto *const text = std::get_if<FreeText>(&value);
        const bool isSame =
            text ? text->text.compare(std::get<FreeText>(*former).text, Qt::CaseInsensitive) == 0
                 : value == *former;
        if (!isSame)
            different += text ? DeedValue(text->text) : value;
    }
    return different;
}

const V::Meaning<int> *ordinalIn(const QString &words) {
    const Request request(words);
    const Words said = request.words();
    for (int i = 0; i < said.count(); ++i) {
        const auto place = std::ranges::find(V::optionNumbers, said[i], &V::Meaning<int>::phrase);
        const Words next = said.from(i + 1).first(1);
        const bool isNamed = next && !isOneOf(next[0], V::kindsOfThings) &&
                             !isOneOf(next[0], V::functionWords) &&
                             !isOneOf(next[0], V::negations) && !isOneOf(next[0], V::linking);
        const bool isOrdinal = (i == 0 || isOneOf(said[i - 1], V::definiteArticles)) && !isNamed;
        if (place != std::end(V::optionNumbers) && isOrdinal &&
            !DurationWords::number(said.word(i)))
            return place;
    }
    return nullptr;
}

bool isSecondThought(const QString &words) {
    const Request request(words);
    return request.words().count() > 1 && !request.words().skip(secondThoughts);
}

std::optional<DeedValue> corrected(const QString &words, const DeedValue &before,
                                   const QDateTime &now) {
    const Request request(words);
    return std::visit(Reader{request.wish(), now}, before);
}

} // namespace vebo
