/*
 * Reads the JSON arguments of a tool call, where a length or a moment may be spread over several
 * fields and told in words or in any unit. Fields that say something and hold no free text are
 * gathered; seconds() joins them into one length, and times() sorts them by role, unifies each
 * role into one moment and corrects it by the user's request. What has been understood is noted in
 * read_, though the readers are const, so unread() tells the truth only after a tool has done its
 * reading.
 */
#include "brains/tools/tool_args.h"

#include <algorithm>
#include <limits>

#include <QJsonArray>
#include <QMap>
#include <QRegularExpression>
#include <QTimeZone>

#include "base/text.h"
#include "base/visible_text.h"
#include "brains/tools/tool_words.h"
#include "language/day_phrase.h"
#include "language/deed_wish.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/new_moment.h"
#include "language/past_tense.h"
#include "language/repeated_days.h"
#include "language/time_reader.h"
#include "language/words_of_text.h"

namespace vebo {

namespace {

/// Models write numbers that no integer can hold.
int clamped(double number) {
    using Limits = std::numeric_limits<int>;
    // The clamp comes before the cast, as casting a double beyond the range of int is undefined:
    // 1e12 becomes 2147483647.
    return int(std::clamp(number, double(Limits::min()), double(Limits::max())));
}

bool isCount(const QString &text) {
    // An empty text passes too, so isOfTime() doesn't ask When::of about a field without a value.
    return std::ranges::all_of(text, [](QChar sign) { return sign.isDigit(); });
}

/// Also "1.5"
bool isBareNumber(const QString &text) {
    return isCount(QString(text).remove('.'));
}

/// {"hour": 9} is a time, and {"hours": 2} none.
QString unitIn(const QString &name) {
    // The first word that is a unit wins. Where none is found, seconds() skips a bare number in
    // that field.
    for (const QString &word : ToolWords::split(name))
        if (DurationWords::unitSeconds(word) && word != "hour" && word != "ora")
            return word;
    return {};
}

/// "PT1H30M" in words, and "01:30:00" or "01:30" where that can't be an hour of the day.
QString inWords(const QString &length, bool isTime) {
    // Groups 1 to 3 hold hours, minutes and seconds of the "PT" form, and groups 4 to 6 the same
    // of the form with colons.
    static const QRegularExpression form(
        R"(\A(?:PT?(?:(\d+)H)?(?:(\d+)M)?(?:(\d+)S)?|(\d+):(\d+)(?::(\d+))?)\z)");
    const auto match = form.match(length);
    QString words;
    // group + 3 is the same unit in the other form, and isTime leaves that form out. "01:30" gives
    // "01 hours 30 minutes" as a length, but comes back unchanged as a time.
    for (const auto &[group, unit] : {std::pair(1, " hours "), {2, " minutes "}, {3, " seconds "}})
        if (const QString count = match.captured(group) + (isTime ? "" : match.captured(group + 3));
            !count.isEmpty())
            words += count + unit;
    return words.isEmpty() ? length : words;
}

/// "An hour before the train" says no length, but a moment beside another.
bool isAllLength(const QString &text) {
    constexpr V::Phrase beside[] = {"about", "adesso", "circa", "da",   "from",
                                    "in",    "more",   "now",   "total"};
    // Words such as "about" or "in" are trimmed off first, and then the rest must be one single
    // time: "about 20 minutes" passes. Zero and negative lengths don't.
    const Request request(text);
    const auto said = TimeReader(request.words().trim(beside)).whole();
    return !text.startsWith('-') && said && said->seconds.value_or(0) > 0;
}

bool isNamed(const QString &field, std::initializer_list<const char *> words) {
    const QStringList name = ToolWords::split(field);
    return std::ranges::any_of(words, [&](const char *word) { return name.contains(word); });
}

bool isLength(const QString &field) {
    return isNamed(field, {"duration", "length", "seconds", "durata", "secondi"});
}

/// What a field about time says of a thing.
enum class Role {
    plain,
    next, ///< when it shall be; or the end of what begins at another hour
    end,
    former,
};

// The order of the tests decides: a field named both former and end is former. "to" depends on the
// user's own words: it is an end if they say something like "until", and else the new moment of a
// thing.
Role roleOf(const QString &field, const WordsOfText &own) {
    const bool isUntil = isNamed(field, {"to", "until", "till"});
    if (isNamed(field, {"old", "former", "original", "current", "previous", "attuale", "vecchio",
                        "vecchia"}))
        return Role::former;
    if (isNamed(field, {"end", "ends", "finish", "fine", "termine"}) ||
        (isUntil && own.say("until|till|end|last|fino|finisce|termina|dura")))
        return Role::end;
    return isUntil || isNamed(field, {"new", "nuovo", "nuova"}) ? Role::next : Role::plain;
}

} // namespace

// ownDay_ is worked out from the member now_, as the parameter has been moved from by then.
// Members are set up in the order of their declaration, so now_ must stay declared before ownDay_.
ToolArgs::ToolArgs(QJsonObject values, QDateTime now, QStringList texts, const QString &request)
    : request_(request)
    , values_(std::move(values))
    , now_(std::move(now))
    , texts_(std::move(texts))
    , ownDay_(DayPhrase::onlyDay(request, now_.date())) {}

QString ToolArgs::textOf(const QJsonValue &value) {
    // The entries of an array are joined by line breaks. Numbers and booleans become their text,
    // while an object comes out empty.
    return value.isArray() ? textsOf(value.toArray(), textOf).join('\n')
                           : withoutHidden(value.toVariant().toString()).trimmed();
}

bool ToolArgs::has(const QString &name) const {
    // A field with just one of these words counts as unsaid: fields() passes over it, and unread()
    // doesn't complain of it.
    constexpr const char *nothing[] = {"", "0", "false", "none", "null", "n/a", "default"};
    const QString text = textOf(values_[name]).toLower();
    return std::ranges::none_of(nothing, [&](const char *word) { return text == word; });
}

QJsonValue ToolArgs::value(const QString &name) const {
    // The name is noted even if the call has no such field; unread() goes through values_ alone.
    read_ += name;
    return values_[name];
}

std::optional<QString> ToolArgs::string(const QString &name) const {
    // true or false is no text. As value() isn't called for it, a field like {"label": true} stays
    // unread.
    const QString text = values_[name].isBool() ? QString() : textOf(value(name));
    if (text.isEmpty())
        return std::nullopt;
    return text.contains('\n') ? text : text.simplified(); // odd spaces may hide something
}

std::optional<int> ToolArgs::integer(const QString &name) const {
    // "10%", "3 days"
    static const QRegularExpression form(
        R"(\A([+-]?\d+(?:\.\d+)?(?:e[+-]?\d+)?)\s*(?:%|\p{L}*)\z)");
    const auto match = form.match(textOf(values_[name]));
    if (!match.hasMatch())
        return std::nullopt;
    const double number = match.captured(1).toDouble();
    // 0.3 would be cut to 0 and pass for a real zero, so it is refused. A larger number just loses
    // its decimals: 2.9 gives 2.
    if (number != 0 && std::abs(number) < 1) // a part of something
        return std::nullopt;
    // Noted only once a number has been found, so that a word such as "loud" still shows up in
    // unread().
    read_ += name;
    return clamped(number);
}

QList<ToolArgs::Field> ToolArgs::fields() const {
    // Models write one without a thought, and mean the user's own hour.
    static const QRegularExpression offset(R"((T\d\d:\d\d(?::\d\d)?)[+-]\d\d:?\d\d)");
    static const QRegularExpression midnight(R"(T00:00.*)"); // of a whole day
    QList<Field> fields;
    // Free texts are left out, as a letter that mentions "20 minutes" must not set a length.
    for (auto one = values_.begin(); one != values_.end(); ++one)
        if (!texts_.contains(one.key()) && has(one.key())) {
            QString text = textOf(one.value()).replace(offset, "\\1");
            // Only a field about a day loses its midnight: "2026-12-30T00:00:00" becomes
            // "2026-12-30". Elsewhere midnight may be what is meant.
            if (isNamed(one.key(), {"day", "date", "giorno"}))
                text.remove(midnight);
            fields += {one.key(), text};
        }
    return fields;
}

/// "1:30" where the user has named that length, and "45:00" in minutes.
QString ToolArgs::lengthIn(const Field &field) const {
    static const QRegularExpression form(R"(\A(\d+):(\d\d)\z)");
    const auto match = form.match(field.text);
    const int first = match.captured(1).toInt(), second = match.captured(2).toInt();
    const Request request(request_);
    const QList<SpokenTime> own = TimeReader(request.words()).all();
    // Without a match both numbers are 0, so the match has to be checked before they are compared
    // with what the user said.
    const auto isSaid = [&](int seconds) {
        return match.hasMatch() &&
               std::ranges::find(own, seconds, &SpokenTime::seconds) != own.end();
    };
    // "45:00" has minutes first because no day has 45 hours. "5:30" has if the user speaks of 5 *
    // 60 + 30 = 330 seconds, and "10:00" in a length field if they say a plain 10.
    const bool hasMinutesFirst =
        match.hasMatch() &&
        (first >= 24 || isSaid(60 * first + second) ||
         (isLength(field.name) && std::ranges::find(own, first, &SpokenTime::count) != own.end()));
    // What is left is an hour of the day: "1:30" in a field like "time" stays one unless the user
    // names a length of 3600 + 1800 = 5400 seconds.
    const bool isTime =
        !isLength(field.name) && !isSaid(3600 * first + 60 * second) && !hasMinutesFirst;
    // The "0:" pushes the numbers one place on, so "45:00" turns into "0:45:00" and inWords()
    // reads 45 minutes.
    return inWords((hasMinutesFirst ? "0:" : "") + field.text, isTime);
}

// Each field that holds a length adds a part, and the parts are parsed as one text: {"hours": 1,
// "minutes": 30} makes 5400 seconds. Nothing is noted as read unless the whole can be parsed.
std::optional<int> ToolArgs::seconds(const QString &name) const {
    QStringList parts, names;
    QList<Field> fields = this->fields();
    // How long before an event the user is to be told is no part of its length.
    fields.removeIf([](const Field &field) { return ToolWords::isOfNotice(field.name); });
    const auto isUnit = [](const Field &field) {
        return DurationWords::unitSeconds(field.text).has_value();
    };
    const auto named = std::ranges::find_if(fields, isUnit);
    for (const Field &field : fields) {
        const QString length = lengthIn(field);
        const bool isBare = isBareNumber(length);
        // A field whose value is a unit overrules the unit in the name: with {"seconds": 3,
        // "unit": "minutes"} and the name "seconds", the length is 3 minutes.
        QString unit =
            field.name == name && named != fields.end() ? named->text : unitIn(field.name);
        if (isBare && length.contains('.') && unit.startsWith("second")) // nobody splits them
            unit = "minutes";
        // A bare number needs a unit, and any other text must be a length from end to end; the
        // rest is skipped without failing the call.
        if (isBare ? unit.isEmpty() : !isAllLength(length))
            continue;
        parts += isBare ? length + ' ' + unit : length;
        names += field.name;
    }
    const auto seconds = DurationParser::seconds(parts.join(' '));
    if (seconds && named != fields.end())
        names += named->name;
    if (seconds)
        read_ += names;
    return seconds;
}

/// A part of a moment may stand alone: {"hour": 7, "minute": 30}, {"time": "6:30", "period": "PM"}.
bool ToolArgs::isOfTime(const QString &name) const {
    // Names are judged before values, so a length never counts as a moment. A plain number says
    // too little by itself and needs a name like "hour", while "Europe/Rome" passes as a time zone
    // whatever its field is called.
    const QString text = textOf(values_[name]);
    return !isLength(name) && // {"month": …} names no day, and {"except_days": …} another one
           !isNamed(name, {"month", "mese", "except", "exclude", "tranne", "escluso"}) &&
           ((!isCount(text) && When::of(text, now_)) ||
            (text.contains('/') && QTimeZone(text.toLatin1()).isValid()) ||
            isNamed(name, {"hour", "minute", "time", "period", "timezone", "ora", "ore"}));
}

/// The fields may repeat each other, or each say a part. Nothing when they contradict each other.
std::optional<When> ToolArgs::unify(const QList<Field> &fields) const {
    static const QRegularExpression sum(R"(\+\s*\d+\s*\w*\z)"); // "today+10"
    QStringList texts;
    // This begins as an empty moment that fits any other, and turns to nothing for good once two
    // fields contradict each other.
    std::optional<When> parts = When();
    bool isWhole = true;
    for (const Field &field : fields) {
        if (field.text.contains(sum))
            return std::nullopt;
        texts += field.text;
        // A plain number isn't read alone, so isWhole becomes false and only the joined text below
        // can give it a meaning.
        const auto one = isCount(field.text) ? std::nullopt : When::of(field.text, now_);
        if (one && parts)
            parts = parts->with(*one);
        isWhole = isWhole && one;
    }
    // The joined text goes first, as fields may make sense only together. If it can't be read but
    // each field could be, the combined parts are used.
    auto all = parts ? When::of(texts.join(' '), now_) : std::nullopt;
    if (!all && isWhole)
        all = parts;
    const Request request(request_);
    const QList<SpokenTime> own = TimeReader(request.words()).all();
    const auto isSaid = [&own](QTime time) {
        return std::ranges::find(own, time, &SpokenTime::time) != own.end();
    };
    const bool mayBeEvening = // "quarter to six tonight" for 5:45, or even 05:45
        all && all->time && (all->isBare || (own.size() == 1 && all->time->hour() < 12));
    // Twelve hours are added only if the user said the later time and not the earlier: 05:45
    // becomes 17:45 when 17:45 is among the times in the request.
    if (mayBeEvening && !isSaid(*all->time) && isSaid(all->time->addSecs(12 * 3600)))
        all->time = all->time->addSecs(12 * 3600);
    if (all && texts.join(' ').contains(':')) // "5:40" is as it stands, and "5" may be either
        all->isBare = false;
    return all && *all != When() ? all : std::nullopt;
}

/// Models write today's date without a thought, also for the night that comes.
std::optional<When> ToolArgs::stillToCome(const When &when) const {
    // A part of a day, such as "tonight", is replaced by the date and hour found for it; any other
    // moment that can still come is kept as it is.
    if (const auto moment = NewMoment::of(when, now_))
        return when.isPart ? When{moment->at.date(), moment->at.time()} : when;
    const bool isNextNight = when.time && when.time->hour() < SpokenTime::firstHour;
    // Only today's date is put right, and a day the user named themselves only for a night hour.
    // At 22:00, "today 01:00" then moves to the next date. Nothing means that the moment is over.
    if (when.day != now_.date() || (ownDay_ && !isNextNight))
        return std::nullopt;
    When next = when;
    next.day = now_.date().addDays(1);
    return next;
}

/// "Monday's match starts at eight", and not "move the match to Monday"
bool ToolArgs::namesPresentDay(const Field &field) const {
    constexpr V::Phrase to[] = {"a", "ad", "al", "alla", "to"};
    const Request request(request_);
    const Words said = request.words();
    const QList<SpokenTime> times = TimeReader(said).all();
    return isNamed(field.name, {"day", "giorno"}) &&
           std::ranges::none_of(times, [&](const SpokenTime &one) {
               // Checking begin first keeps the index from falling to -1 when the request starts
               // with the day.
               return !one.days.isEmpty() && one.begin > 0 && isOneOf(said[one.begin - 1], to);
           });
}

// Sorts the fields by role, moves them where their names mislead, unifies each role and notes the
// fields last. The noting relies on the lists as they stand after all moves, so a new rule that
// moves fields belongs before the unifying.
ToolArgs::Times ToolArgs::times(Thing thing) const {
    const bool isThere = thing == Thing::there || thing == Thing::moved;
    const WordsOfText own(request_);
    QMap<Role, QList<Field>> said;
    const QList<Field> fields = this->fields();
    for (const Field &field : fields)
        if (isOfTime(field.name))
            said[roleOf(field.name, own)] += field;
    // These references outlive the later insertion of Role::end because a QMap keeps its nodes in
    // place; a QHash might move them.
    QList<Field> &starts = said[Role::plain], &next = said[Role::next],
                 &former = said[Role::former];
    // A text that can't be read by itself counts as an hour; only a readable moment without a time
    // is taken for a day.
    const auto hasHour = [this](const Field &field) {
        const auto when = When::of(field.text, now_);
        return !when || when->time;
    };
    const bool isHourNamed = std::ranges::any_of(starts, hasHour);
    // If both sides say an hour, or both only a day, the second is an end. If they differ, as in
    // {"day": "Monday", "to": "9 pm"}, they complete each other and are unified into one start.
    if (!isThere && !starts.isEmpty() && // "from Monday to Friday"
        isHourNamed == std::ranges::any_of(next, hasHour))
        said[Role::end] += std::exchange(next, {});
    // For {"time": "07:00", "new_time": "08:00"} this fails, as the hours contradict each other.
    // The next block then makes 07:00 the former moment and 08:00 the start.
    auto start = unify(starts + next);
    if (!start && isThere && former.isEmpty()) { // the others may say where it was
        // The list is taken out of starts before the loop runs, so the body can add to starts and
        // next without changing what it walks through.
        for (const Field &field : next.isEmpty() ? std::exchange(starts, {}) : QList<Field>())
            ((isHourNamed ? hasHour(field) : field.name != "day") ? next : starts) += field;
        former = std::exchange(starts, {});
        start = unify(next);
    }
    // A thing is moved only if a new hour, an end or a new length is given. seconds() comes last,
    // since finding a length also notes its fields as read.
    if (thing == Thing::moved && start && former.isEmpty() &&
        (start->time || !said[Role::end].isEmpty() || seconds("minutes"))) {
        for (const Field &field : std::as_const(starts))
            if (!hasHour(field) && namesPresentDay(field))
                former += field;
        // Only the length or the end changes here, so the day says where the thing is now and not
        // where it goes.
        if (!former.isEmpty() && !start->time)
            start.reset();
    }
    // Day and month change places for the test: 10 March becomes 3 October if that is the one day
    // the user named.
    if (start && start->day && ownDay_ && // "3/10" may be in either month
        QDate(start->day->year(), start->day->day(), start->day->month()) == ownDay_)
        start->day = ownDay_;
    Times times{start, unify(said[Role::end]), unify(former)};
    bool isOver = false; // and goes back to the brain
    const bool hasBeen = // "I had lunch with Bea at one"
        thing == Thing::noted && tellsOfPast(Request(request_).words());
    if ((thing == Thing::made || thing == Thing::noted) && times.start && !hasBeen) {
        const auto toCome = stillToCome(*times.start);
        isOver = !toCome;
        // A moment that is over is still returned, but isOver keeps the fields of all three
        // moments from being noted here.
        times.start = toCome.value_or(*times.start);
    }
    if (isThere && times.start && times.start->isPart) // "tonight" is but a day
        times.start = When{times.start->day};
    for (const auto &[all, when] : {std::pair(starts + next, times.start),
                                    {said[Role::end], times.end},
                                    {former, times.former}})
        for (const Field &field : when && !isOver ? all : QList<Field>())
            read_ += field.name;
    // Noted only while the start has no hour; next to one, the field stays unread.
    for (const QString &name : values_.keys()) // {"all_day": true}
        if (times.start && !times.start->time && isNamed(name, {"all"}) && isNamed(name, {"day"}))
            read_ += name;
    return times;
}

QString ToolArgs::dayOf(const When &when) const {
    // At 00:30 on the 5th, if that counts as night, "tomorrow" in the request and a moment on the
    // 6th give the word back instead of the date.
    const bool isAmbiguous = NewMoment::isNight(now_) && when.day == now_.date().addDays(1) &&
                             NewMoment::saysTomorrow(request_);
    return isAmbiguous ? "tomorrow" : When{when.day}.text();
}

// Day and hour are written apart so that the word "tomorrow" survives; trimming removes the space
// left when one of them is missing.
QString ToolArgs::momentText(const When &when) const {
    return QString(dayOf(when) + ' ' + When{{}, when.time, when.isBare}.exactText()).trimmed();
}

Wanted ToolArgs::wanted() const {
    return namesRepetition(Request(request_).words()) ? Wanted::again : Wanted::once;
}

std::optional<QString> ToolArgs::day(const QString &name) const {
    // Thing::asked skips stillToCome(), so a day in the past is returned as it is.
    const auto start = times(Thing::asked).start;
    return start && start->day ? std::optional(start->day->toString(Qt::ISODate)) : string(name);
}

QStringList ToolArgs::unread() const {
    QStringList unread;
    for (auto one = values_.begin(); one != values_.end(); ++one)
        if (has(one.key()) && !read_.contains(one.key()))
            unread += one.key() + ": " + textOf(one.value());
    return unread;
}

} // namespace vebo
