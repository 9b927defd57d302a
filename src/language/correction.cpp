#include "language/correction.h"

#include <algorithm>

#include <QRegularExpression>

#include "base/one_of.h"
#include "language/corrected_text.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/fuzzy_matcher.h"
#include "language/intent_parser.h"
#include "language/rules/named_in_request.h"
#include "language/sentences/patterns.h"
#include "language/sentences/phrasing.h"
#include "language/sentences/values.h"
#include "language/text_request.h"
#include "language/vocabulary/everyday.h"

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

/// "No, eggs", and neither "no need" nor "oh, nice".
bool contradicts(const Words &request, const Words &said) {
    const int before = request.count() - said.count();
    const Words thoughts = request.first(before);
    const bool isNone = before > 0 && request[before - 1] == "no" &&
                        !request.from(before - 1).first(1).written().endsWith(',') &&
                        !isOneOf(said[0], V::linking) &&
                        !DurationWords::number(said.word(0)); // "no eleven"
    return !isNone && thoughts.containsAnyOf(contradictions);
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
    return said && wishes.match(said, {}, [&](int kind, const Found &found) {
        const Wish wish = kind <= ordered              ? Wish(kind)
                          : contradicts(request, said) ? ordered
                          : kind == compared           ? compared
                                                       : hinted;
        return (isCorrection || kind != plain) && accept(found["text"], wish);
    });
}

/// "An hour later"
std::optional<int> secondsLater(const Words &request) {
    enum Kind { later, earlier };
    static const Patterns shifts = [] {
        Patterns patterns;
        patterns.add("[<anzi>] ([<mettilo>] {duration} (dopo|piu tardi|avanti|in avanti)|"
                     "(spostalo|spostala|rimandalo|rimandala|posticipalo|posticipala) [avanti] di "
                     "{duration} [dopo|avanti|in avanti])",
                     later);
        patterns.add("[<oh no>] ([<make it>] {duration} later|(move|push|put|shift|delay|postpone) "
                     "(it|that) [back] [by] {duration} [later|back])",
                     later);
        patterns.add(
            "[<anzi>] ([<mettilo>] [di] {duration} (prima|indietro)|(anticipalo|anticipala) "
            "di {duration})",
            earlier);
        patterns.add("[<oh no>] ([<make it>] [by] {duration} earlier|(bring|move|pull) (it|that) "
                     "forward [by] {duration})",
                     earlier);
        return patterns;
    }();
    std::optional<int> seconds;
    shifts.match(request, {}, [&](int kind, const Found &found) {
        seconds = DurationParser::seconds(found["duration"].normalized()).value_or(0) *
                  (kind == later ? 1 : -1);
        return true;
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
        if (const auto seconds = secondsLater(request); seconds && before.day && before.time) {
            const QDateTime moment = existingMoment(*before.day, *before.time).addSecs(*seconds);
            return When{moment.date(), moment.time()};
        }
        // What has no hour yet gets one of its day, or else the next: "at three"
        const QTime usual = before.day ? QTime(13, 0) : now.time().addSecs(6 * 3600);
        std::optional<When> when;
        instead(request, [&](const Words &said, Wish wish) {
            static const QRegularExpression adding("^(?:and|e)\\s"); // "oh and Saturday"
            if (wish == hinted && said.written().contains(adding))
                return false;
            constexpr V::Phrase being[] = {"e", "era", "it",
                                           "s", "is",  "was"}; // "no, it was Monday"
            static const QRegularExpression sameTime("\\b(alla stessa ora|(at )?the same time)\\b");
            when = When::of(said.skip(being).written().remove(sameTime), now);
            if (when && when->time)
                when->time = when->timeNear(before.time.value_or(usual));
            return when.has_value();
        });
        if (!when)
            return std::nullopt;
        const bool namesDay = when->day.has_value();
        const When all{namesDay ? when->day : before.day, when->time ? when->time : before.time};
        const bool isPast = !namesDay && all.day && existingMoment(*all.day, *all.time) <= now;
        return When{isPast ? all.day->addDays(1) : all.day, all.time};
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
    std::optional<DeedValue> text(const QString &before, const auto &next,
                                  bool isName = true) const {
        std::optional<DeedValue> text;
        if (TextRequest::change(request.written())) // "make it shorter"
            return text;
        const Request whole(before);
        instead(request, [&](const Words &said, Wish wish) {
            constexpr int longest = 2; // else "… instead" is about more than that
            const bool beginAlike = whole.words() && said[0] == whole.words()[0]; // "call Marta"
            const bool isMeant = (beginAlike || !isRemark(said)) &&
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
    constexpr V::Phrase adding[] = {"also", "another", "too", "altra", "altro", "anche"};
    constexpr V::Phrase denying[] = {"non", "not"}; // "sorry, not Olga, Oksana"
    const Words said = wish.skip(secondThoughts);
    return said && !wish.containsAnyOf(adding) &&
           (contradicts(wish, said) || (said.count() < wish.count() && said.prefix(denying)));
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
