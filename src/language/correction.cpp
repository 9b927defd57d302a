#include "language/correction.h"

#include <algorithm>

#include <QRegularExpression>

#include "base/one_of.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/free_words.h"
#include "language/intent_parser.h"
#include "language/own_words.h"
#include "language/rules/named_in_request.h"
#include "language/second_thought.h"
#include "language/sentences/patterns.h"
#include "language/sentences/phrasing.h"
#include "language/sentences/values.h"
#include "language/text_normalizer.h"
#include "language/text_request.h"
#include "language/time_reader.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/time.h"

namespace vebo {

using namespace std::chrono_literals;

namespace {

using SecondThought::instead;
using SecondThought::Wish;
using sentences::Found;
using sentences::Phrasing;
using sentences::Phrasings;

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

/// "No, Friday" is the one of that week, unless it is over.
QDate nearWeekday(QDate wanted, QDate before, QDate today) {
    const auto monday = [](QDate day) { return day.addDays(1 - day.dayOfWeek()); };
    const QDate same = wanted.addDays(monday(wanted).daysTo(monday(before)));
    return same <= today ? wanted : same; // which nobody calls by its name
}

/// "No, in the afternoon"
std::optional<QTime> otherHalf(const Words &said, QTime before) {
    const auto part = TimeReader(said).whole();
    const auto period = part && !part->time && part->days.isEmpty() ? part->part : std::nullopt;
    const bool isEarly = period == DurationWords::Period::am;
    return period && isEarly != (before.hour() < 12) ? std::optional(before.addSecs(12 * 3600))
                                                     : std::nullopt;
}

bool saysNumber(const QString &word) {
    return DurationWords::number(word).has_value();
}

/// "B4", "cat22"
bool holdsCode(const Words &words) {
    static const QRegularExpression code("[a-z]\\d");
    return words.normalized().contains(code);
}

/// "Half past", "e un quarto", "the day after"
std::optional<When> besides(const When &before, const QString &said, const QDateTime &now) {
    static const Phrasing nextDay("[il|al] giorno (dopo|seguente|successivo)",
                                  "[on] the (day after|next day|following day)");
    static const Phrasing minutes("[alle] [e] (mezza|mezzo|un quarto|tre quarti)",
                                  "[at] (half|quarter|{count}) (past|to)");
    const Request read(said);
    const QDate day = before.day.value_or(before.moment(now).date());
    if (day.isValid() && nextDay.fits(read.words()))
        return When{day.addDays(1)};
    if (!before.time || !minutes.fits(read.words()))
        return std::nullopt;
    const QString hour = QString::number((before.time->hour() + 11) % 12 + 1);
    constexpr V::Phrase around[] = {"past", "to"};
    return When::of(read.words().containsAnyOf(around) ? said + ' ' + hour : hour + " e " + said,
                    now);
}

/// What a value becomes where somebody says this instead.
struct Reader {
    const Words &request;
    const QDateTime &now;
    const Words &said;
    const Wish wish;

    std::optional<DeedValue> operator()(std::chrono::seconds before) const {
        static const Phrasing lengths("[a|in|di|da] ({duration}|{count})",
                                      "[to|for] ({duration}|{count})");
        constexpr V::Phrase waiting[] = {"aspetta", "wait"};
        const auto count = DurationWords::number(said.word(0));
        const bool isNumber =
            count && *count != 1 && (said.count() == 1 || !request.containsAnyOf(waiting));
        // "wait a second", "wait 5 minutes", and not "sorry, 13"
        if (wish == SecondThought::named || (wish == SecondThought::hinted && !isNumber) ||
            !lengths.fits(said))
            return std::nullopt;
        const char *const unit = before.count() % 3600 == 0 ? " hours"
                                 : before.count() % 60 == 0 ? " minutes"
                                                            : " seconds";
        const QString length = said.normalized();
        const auto seconds = DurationParser::seconds(length).or_else(
            [&] { return DurationParser::seconds(length + unit); });
        return seconds ? std::optional<DeedValue>(std::chrono::seconds(*seconds)) : std::nullopt;
    }

    std::optional<DeedValue> operator()(const When &before) const {
        static const QRegularExpression adding("^(?:and|e)\\s"); // "oh and Saturday"
        static const QRegularExpression sameTime(
            "\\b((al)?la stessa ora|(at )?(the )?same time)\\b");
        static const QRegularExpression dayOfMonth("^(?:il|the) (\\d\\d?)(?:st|nd|rd|th)?\\W*$");
        constexpr V::Phrase being[] = {// "no, it was Monday", "wrong day, should be Friday"
                                       "doveva", "e",  "era",    "essere", "giorno",
                                       "ora",    "be", "day",    "hour",   "is",
                                       "it",     "s",  "should", "time",   "was"};
        constexpr V::Phrase denying[] = {"not", "non"}; // "nine, not eight"
        if (const auto half = before.time ? otherHalf(said, *before.time) : std::nullopt)
            return inPlaceOf(before, {{}, half}, now);
        if (wish == SecondThought::named ||
            (wish == SecondThought::hinted && said.written().contains(adding)))
            return std::nullopt;
        const Words wanted = said.skip(being);
        const int denied = wanted.indexOf(denying);
        if (const Words other = wanted.from(denied + 1); other && !When::of(other.written(), now))
            return std::nullopt; // "Monday I can't, take it off"
        const QString moment = wanted.first(denied).written().remove(sameTime);
        auto when = When::of(moment, now).or_else([&] { return besides(before, moment, now); });
        if (const int day = dayOfMonth.match(moment).captured(1).toInt(); day && before.day)
            when = When{QDate(before.day->year(), before.day->month(), day)};
        if (!when)
            return std::nullopt;
        constexpr V::Phrase otherWeeks[] = {"next", "prossima", "prossimo", "this", "questo"};
        const auto isWeekday = [](const QString &word) {
            return meaningOf(QStringView(word), V::weekdays) != nullptr;
        };
        if (before.day && when->day && !wanted.containsAnyOf(otherWeeks) &&
            std::ranges::any_of(TextNormalizer::words(moment), isWeekday))
            when->day = nearWeekday(*when->day, *before.day, now.date());
        // What has no hour yet gets one of its day, or else the next: "at three"
        const QTime usual = before.day ? QTime(13, 0) : now.time().addSecs(6 * 3600);
        if (when->time)
            when->time = when->timeNear(before.time.value_or(usual));
        return inPlaceOf(before, *when, now);
    }

    std::optional<DeedValue> operator()(int) const {
        static const Phrasing levels("{level} [per cento|percento]", "{level} [percent|per cent]");
        constexpr V::Phrase before[] = {"a", "al", "all", "to", "at"};
        const Words wanted = said.skip(before);
        const auto level = levels.fits(wanted) ? sentences::levelNamed(wanted) : std::nullopt;
        return level ? std::optional<DeedValue>(*level) : std::nullopt;
    }

    std::optional<DeedValue> operator()(const Which &before) const {
        static const Phrasing another("[quello|quella] (l altro|l altra|quell altro|quell altra)",
                                      "[not that one] the other [one]");
        static const Phrasings<int> names{
            {0, "[quella|quello|la|il|l] [<di>|per|[che si] (chiama|chiamata|chiamato)] {text}",
             "[the] [one] [for|at|on|of|about|called|named] {text}|[the] {text} one"}};
        Which which = before;
        const auto isMeant = [&](int, const Found &found) {
            const auto one = std::ranges::find_if(before.others, [&](const Which::Other &other) {
                return other.isCalled(found["text"].written(), now);
            });
            which.meant = one - before.others.begin();
            return one != before.others.end();
        };
        const bool isFound =
            (another.fits(said) && !before.others.isEmpty()) || names.match(said, {}, isMeant);
        return isFound ? std::optional<DeedValue>(which) : std::nullopt;
    }

    std::optional<DeedValue> operator()(const QString &before) const {
        return isText(before) ? std::optional<DeedValue>(said.name()) : std::nullopt;
    }

    std::optional<DeedValue> operator()(const FreeText &before) const {
        if (wish == SecondThought::named)
            return before.isName ? name() : std::nullopt;
        const auto text = isText(before.text) ? correctedText(before, said) : std::nullopt;
        return text ? std::optional<DeedValue>(*text) : std::nullopt;
    }

    std::optional<DeedValue> operator()(const Title &) const {
        const auto title = wish == SecondThought::named ? name() : std::nullopt;
        return title ? std::optional<DeedValue>(Title{std::get<QString>(*title)}) : std::nullopt;
    }

private:
    /// "Call it birthday and add candles" is more than a name.
    std::optional<DeedValue> name() const {
        return FreeWords::areWhole(said, FreeWords::Kind::name, {})
                   ? std::optional<DeedValue>(said.name())
                   : std::nullopt;
    }

    /// It says another text, and nothing else that may be meant.
    bool isText(const QString &before) const {
        constexpr int longest = 2; // else "… instead" is about more than that
        const Request whole(before);
        const bool beginAlike = // "call Marta", "it is B4"
            whole.words() &&
            (said[0] == whole.words()[0] || (holdsCode(said) && holdsCode(whole.words())));
        const bool isNumber = said.count() == 1 && saysNumber(said.normalized()) &&
                              std::ranges::none_of(TextNormalizer::words(before), saysNumber);
        return !isNumber && (beginAlike || !isRemark(said)) &&
               !TextRequest::change(request.written()) && // "make it shorter"
               (wish == SecondThought::ordered ||
                (wish == SecondThought::compared && said.skip(V::articles).count() <= longest));
    }
};

/// Where something is still open, a mere "at nine", "for an hour" or "the other one" says it.
bool isOpen(const DeedValue &value, const Words &request) {
    constexpr V::Phrase others[] = {"the other", "not that one", "l altra", "l altro"};
    constexpr V::Phrase lasting[] = {"for", "per"};
    constexpr V::Phrase atTimes[] = {"alle", "all", "at", "on"};
    if (isOneOf<std::chrono::seconds, When>(value) && request.count() == 1 &&
        DurationWords::number(request.word(0)) && !DurationWords::isArticle(request.word(0)))
        return true; // "hmm, 9"
    return isOneOf<std::chrono::seconds>(value) ? request.prefix(lasting) > 0
           : isOneOf<Which>(value)
               ? request.prefix(others) > 0
               : isOneOf<When>(value) && !request.written().endsWith('?') && // "tomorrow?" asks
                     (request.prefix(atTimes) || request.first(1).containsAnyOf(V::dayWords));
}

} // namespace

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

/// What has both a moment and a length gets longer by "ten more minutes". A mere length can't be
/// earlier: another thing is meant.
static std::optional<DeedValue> shifted(const TimeShift &shift, const QList<DeedValue> &values) {
    const std::chrono::seconds *length = nullptr;
    const When *when = nullptr;
    for (const DeedValue &value : values) {
        length = length ? length : std::get_if<std::chrono::seconds>(&value);
        when = when ? when : std::get_if<When>(&value);
    }
    if (when && length && shift.isOfNotice) // an appointment, which doesn't ring
        return std::nullopt;
    const bool isMoved = when && when->time && (!length || shift.what == TimeShift::Of::moment);
    if (isMoved && shift.what != TimeShift::Of::length) {
        if (!when->day)
            return When{{}, when->time->addSecs(int(shift.by().count()))};
        const QDateTime moment =
            existingMoment(*when->day, *when->time).addSecs(shift.by().count());
        return When{moment.date(), moment.time()};
    }
    const bool isEarlier = shift.what == TimeShift::Of::moment && shift.sign < 0;
    return length && !(isEarlier && !when)
               ? std::optional<DeedValue>(std::max(*length + shift.by(*length), 1s))
               : std::nullopt;
}

std::optional<DeedValue> shiftedAnew(const QString &words, const TimeShift &last,
                                     const QList<DeedValue> &before) {
    const Request request(words);
    const Words wish = request.wish();
    auto shift = SecondThought::contradicts(wish)
                     ? TimeShift::of(SecondThought::without(wish).written() + " more")
                     : std::nullopt;
    if (!shift)
        return std::nullopt;
    shift->what = last.what;
    shift->sign = last.sign;
    return shifted(*shift, before);
}

std::optional<DeedValue> corrected(const QString &words, const QList<DeedValue> &values,
                                   const QDateTime &now) {
    const Request request(words);
    const Words wish = request.wish();
    const bool isOver = values.contains(DeedValue(0s));
    if (const auto shift = TimeShift::of(words); shift && (isOver || !shift->isForRinging)) {
        const QString last = Clause::cut(words).last().toString(); // "make it shorter, 20 will do"
        const bool isToldAnew = last != words && !TimeShift::of(last);
        const auto anew = isToldAnew ? corrected(last, values, now) : std::nullopt;
        if (const auto value = anew ? anew : shifted(*shift, values))
            return value;
    }
    const bool isAppointment =
        std::ranges::any_of(values, [](const DeedValue &value) { return isOneOf<When>(value); });
    std::optional<DeedValue> only;
    for (const DeedValue &value : values) {
        std::optional<DeedValue> wanted;
        bool isNumber = false;
        const auto read = [&](const Words &said, Wish how) {
            isNumber = said.count() == 1 && saysNumber(said.normalized());
            if (!isNumber || !isAppointment || !isOneOf<std::chrono::seconds>(value))
                wanted = std::visit(Reader{wish, now, said, how}, value);
            return wanted.has_value();
        };
        if (!instead(wish, read, isOpen(value, wish)))
            continue;
        if (!isNumber)
            return wanted;
        if (only) // "actually 12" after "40 rolls on Saturday at ten"
            return std::nullopt;
        only = wanted;
    }
    return only;
}

/// "Move it to three", where it is called so; "ten less" for "ten less for the bread".
static std::optional<QString> withoutName(const QString &words, const QString &name) {
    const auto leadsTo = [&](std::string_view word) {
        return isOneOf(word, V::beforeThings) || isOneOf(word, V::kindsOfThings) ||
               isOneOf(word, V::prepositions);
    };
    const OwnWords named(name);
    const Request request(words);
    const Words said = request.words();
    const auto isNamed = [&](int place) {
        return !isSmall(said.word(place).toString()) && named.contain(said.word(place).toString());
    };
    int begin = 0;
    while (begin < said.count() && (!isNamed(begin) || beginsWithDigit(said[begin])))
        ++begin;
    int end = begin;
    for (int next = begin; next < said.count() && next - end < 2; ++next)
        if (isNamed(next) || isOneOf(said[next], V::kindsOfThings))
            end = next + 1;
        else if (!isOneOf(said[next], V::belonging))
            break;
    while (begin > 0 && (leadsTo(said[begin - 1]) || isNamed(begin - 1)))
        --begin;
    const bool isOther = begin < end && isOneOf(said[begin], V::indefiniteArticles);
    const bool isDenied = begin > 0 && said[begin - 1] == "no";
    constexpr V::Phrase besides[] = {"after", "before"}, italian[] = {"dopo", "prima"};
    const bool isOnlyNear = // "wake me ten minutes before the meeting" moves no meeting
        begin > 0 && begin < end &&
        (isOneOf(said[begin - 1], besides) ||
         (isOneOf(said[begin - 1], italian) && isOneOf(said[begin], V::belonging)));
    if (begin == end || isOther || isDenied || isOnlyNear)
        return std::nullopt;
    const QString thing = isOneOf(said[begin], V::prepositions) ? QString() : "it";
    return QStringList{said.first(begin).written(), thing, said.from(end).written()}
        .join(' ')
        .simplified();
}

std::optional<DeedValue> correctedByName(const QString &words, const QString &name,
                                         const QList<DeedValue> &values, const QDateTime &now) {
    QList<DeedValue> times = values;
    times.removeIf(
        [](const DeedValue &value) { return !isOneOf<std::chrono::seconds, When>(value); });
    const auto rest = times.isEmpty() ? std::nullopt : withoutName(words, name);
    return rest ? corrected(*rest, times, now) : std::nullopt;
}

} // namespace vebo
