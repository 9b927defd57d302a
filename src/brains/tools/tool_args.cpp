#include "brains/tools/tool_args.h"

#include <algorithm>
#include <limits>

#include <QJsonArray>
#include <QMap>
#include <QRegularExpression>
#include <QTimeZone>

#include "brains/tools/tool_words.h"
#include "language/day_phrase.h"
#include "language/deed_wish.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"

namespace vebo {

namespace {

/// Models write numbers that no integer can hold.
int clamped(double number) {
    using Limits = std::numeric_limits<int>;
    return int(std::clamp(number, double(Limits::min()), double(Limits::max())));
}

bool isBareNumber(const QString &text) {
    return std::ranges::all_of(text, [](QChar sign) { return sign.isDigit() || sign == u'.'; });
}

/// {"hour": 9} is a time, and {"hours": 2} none.
QString unitIn(const QString &name) {
    for (const QString &word : ToolWords::split(name))
        if (DurationWords::unitSeconds(word) && word != "hour" && word != "ora")
            return word;
    return {};
}

/// "PT1H30M" in words, and "01:30:00" or "01:30" where that can't be an hour of the day.
QString inWords(const QString &length, bool isTime) {
    static const QRegularExpression form(
        R"(\A(?:PT?(?:(\d+)H)?(?:(\d+)M)?(?:(\d+)S)?|(\d+):(\d+)(?::(\d+))?)\z)");
    const auto match = form.match(length);
    QString words;
    for (const auto &[group, unit] : {std::pair(1, " hours "), {2, " minutes "}, {3, " seconds "}})
        if (const QString count = match.captured(group) + (isTime ? "" : match.captured(group + 3));
            !count.isEmpty())
            words += count + unit;
    return words.isEmpty() ? length : words;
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

Role roleOf(const QString &field, const OwnWords &own) {
    const bool isUntil = isNamed(field, {"to", "until", "till"});
    if (isNamed(field, {"old", "former", "original", "current", "previous", "attuale", "vecchio",
                        "vecchia"}))
        return Role::former;
    if (isNamed(field, {"end", "ends", "finish", "fine", "termine"}) ||
        (isUntil && own.say("until|till|end|last|fino|finisce|termina|dura")))
        return Role::end;
    return isUntil || isNamed(field, {"new", "nuovo", "nuova"}) ? Role::next : Role::plain;
}

QStringList partsOf(const QString &request) {
    static const QRegularExpression between(
        R"([,;!?\n]|[.:](?=\s)|)"
        R"(\b(?:and(?! an? (?:half|quarter))|but|then|e(?= (?:il|la|lo|i|le|gli)\b)|ma|poi)\b)");
    return request.split(between);
}

QList<int> ownLengths(const QStringList &parts) {
    QList<int> lengths;
    for (const QString &part : parts)
        if (const auto length = DurationParser::seconds(part))
            lengths += *length;
    return lengths;
}

/// Each with the part of the day that is said along with it, and none of another place: "3 pm New
/// York time".
QList<When> ownHours(const QStringList &parts) {
    static const QRegularExpression elsewhere(
        R"(\d[^,.]* time\b|\bora (di|locale)\b|\bfuso\b|\b(UTC|GMT|[ECMP][DS]?T)\b)");
    QList<When> hours;
    if (!parts.filter(elsewhere).isEmpty())
        return hours;
    const QStringList words = TextNormalizer::words(parts.join(' ')); // "tomorrow morning, at 5"
    const bool isClear = std::ranges::any_of(
        words, [](const QString &word) { return DurationWords::period(word).has_value(); });
    for (const QString &part : parts)
        if (const auto time = DurationParser::clockTime(part)) {
            const bool isBare =
                !isClear && time->hour > 0 && time->hour <= 12 &&
                std::ranges::none_of(TextNormalizer::words(part),
                                     [](const QString &word) { return word.startsWith('0'); });
            hours += When{{}, QTime(time->hour, time->minute), isBare};
        }
    return hours;
}

/// The day that the user has named for this call. Where they want several things, it is that of
/// the part which says the call's thing or hour: "push it back a bit, and one on Saturday too".
std::optional<QDate> ownDay(const QString &request, const QJsonObject &values,
                            const QDateTime &now) {
    QList<Clause> wishes = Clause::of(request);
    wishes.removeIf([](const Clause &part) { return DeedWish::of(part) < DeedWish::deed; });
    if (wishes.size() < 2)
        return DayPhrase::onlyDay(request, now.date());
    for (const Clause &part : std::as_const(wishes)) {
        const auto hour = DurationParser::clockTime(part.text);
        for (auto one = values.begin(); one != values.end(); ++one) {
            const QString value = one.key() == "action" ? QString() : one.value().toString();
            const auto when = hour ? When::of(value, now) : std::nullopt;
            const bool isSaid = when && when->time ? when->time->hour() % 12 == hour->hour % 12 &&
                                                         when->time->minute() == hour->minute
                                                   : OwnWords(part.text).name(value);
            if (isSaid)
                return DayPhrase::onlyDay(part.text, now.date());
        }
    }
    return std::nullopt;
}

} // namespace

ToolArgs::ToolArgs(QJsonObject values, QDateTime now, QStringList texts, const QString &request)
    : request_(request)
    , values_(std::move(values))
    , now_(std::move(now))
    , texts_(std::move(texts))
    , ownHours_(ownHours(partsOf(request)))
    , ownLengths_(ownLengths(partsOf(request)))
    , ownDay_(ownDay(request, values_, now_)) {}

QString ToolArgs::textOf(const QJsonValue &value) {
    QStringList lines;
    for (const QJsonValue &one : value.toArray())
        lines += textOf(one);
    return value.isArray() ? lines.join('\n') : value.toVariant().toString().trimmed();
}

bool ToolArgs::has(const QString &name) const {
    constexpr const char *nothing[] = {"", "0", "false", "none", "null", "n/a", "default"};
    const QString text = textOf(values_[name]).toLower();
    return std::ranges::none_of(nothing, [&](const char *word) { return text == word; });
}

QJsonValue ToolArgs::value(const QString &name) const {
    read_ += name;
    return values_[name];
}

std::optional<QString> ToolArgs::string(const QString &name) const {
    const QString text = values_[name].isBool() ? QString() : textOf(value(name));
    return text.isEmpty() ? std::nullopt : std::optional(text);
}

std::optional<int> ToolArgs::integer(const QString &name) const {
    // "10%", "3 days"
    static const QRegularExpression form(
        R"(\A([+-]?\d+(?:\.\d+)?(?:e[+-]?\d+)?)\s*(?:%|\p{L}*)\z)");
    const auto match = form.match(textOf(values_[name]));
    if (!match.hasMatch())
        return std::nullopt;
    const double number = match.captured(1).toDouble();
    if (number != 0 && std::abs(number) < 1) // a part of something
        return std::nullopt;
    read_ += name;
    return clamped(number);
}

QList<ToolArgs::Field> ToolArgs::fields() const {
    QList<Field> fields;
    for (auto one = values_.begin(); one != values_.end(); ++one)
        if (!texts_.contains(one.key()) && has(one.key()))
            fields += {one.key(), textOf(one.value())};
    return fields;
}

std::optional<int> ToolArgs::seconds(const QString &name) const {
    QStringList parts, names;
    QList<Field> fields = this->fields();
    fields.removeIf([](const Field &field) { return ToolWords::isOfNotice(field.name); });
    const auto isUnit = [](const Field &field) {
        return DurationWords::unitSeconds(field.text).has_value();
    };
    const auto named = std::ranges::find_if(fields, isUnit);
    for (const Field &field : fields) {
        const QString length = inWords(field.text, !isLength(field.name));
        const bool isBare = isBareNumber(length);
        QString unit =
            field.name == name && named != fields.end() ? named->text : unitIn(field.name);
        if (isBare && length.contains('.') && unit.startsWith("second")) // nobody splits them
            unit = "minutes";
        if (isBare ? unit.isEmpty() : !DurationParser::seconds(length))
            continue;
        parts += isBare ? length + ' ' + unit : length;
        names += field.name;
    }
    auto seconds = DurationParser::seconds(parts.join(' '));
    for (const int own : ownLengths_) // "twenty minutes" are no 20 seconds, nor the other way round
        for (const qint64 unit : {60, 3600})
            if (seconds && !ownLengths_.contains(*seconds) &&
                (*seconds * unit == own || own * unit == *seconds))
                seconds = own;
    constexpr int unlikely = 60; // "remind me in 25"
    if (seconds && *seconds < unlikely && !ownLengths_.contains(*seconds) &&
        OwnWords(request_).contain(QString::number(*seconds)) &&
        !OwnWords(request_).say("second, seconds, secondi, sec, s"))
        *seconds *= 60;
    if (seconds && named != fields.end())
        names += named->name;
    if (seconds)
        read_ += names;
    return seconds;
}

std::optional<int> ToolArgs::secondsUntil(const std::optional<When> &when) const {
    const qint64 wait = when && when->time ? now_.secsTo(when->moment(now_)) : 0;
    const auto own =
        std::ranges::find_if(ownLengths_, [&](int length) { return std::abs(length - wait) < 60; });
    return own != ownLengths_.end() ? std::optional(*own) : std::nullopt;
}

/// A part of a moment may stand alone: {"hour": 7, "minute": 30}, {"time": "6:30", "period": "PM"}.
bool ToolArgs::isOfTime(const QString &name) const {
    const QString text = textOf(values_[name]);
    return !isLength(name) &&
           ((!isBareNumber(text) && When::of(text, now_)) ||
            (text.contains('/') && QTimeZone(text.toLatin1()).isValid()) ||
            isNamed(name, {"hour", "minute", "time", "period", "timezone", "ora", "ore"}));
}

/// The fields may repeat each other, or each say a part. Nothing when they contradict each other.
std::optional<When> ToolArgs::unify(const QList<Field> &fields) const {
    QStringList texts;
    std::optional<When> parts = When();
    bool isWhole = true;
    for (const Field &field : fields) {
        texts += field.text;
        const auto one =
            isBareNumber(field.text) ? std::nullopt : When::of(field.text, now_, ownHours_);
        if (one && parts)
            parts = parts->with(*one);
        isWhole = isWhole && one;
    }
    auto all = parts ? When::of(texts.join(' '), now_, ownHours_) : std::nullopt;
    if (!all && isWhole)
        all = parts;
    for (const When &own : ownHours_) // "quarter to six tonight" is no 5:45
        if (all && all->time &&
            (own.isBare ? all->time == own.time
                        : own.time->hour() >= 12 && all->time->addSecs(12 * 3600) == *own.time))
            all = When{all->day, own.time, own.isBare};
    return all && *all != When() ? all : std::nullopt;
}

ToolArgs::Times ToolArgs::times(Thing thing) const {
    const OwnWords own(request_);
    QMap<Role, QList<Field>> said;
    for (const Field &field : fields())
        if (isOfTime(field.name))
            said[roleOf(field.name, own)] += field;
    QList<Field> &starts = said[Role::plain], &next = said[Role::next],
                 &former = said[Role::former];
    const auto hasHour = [this](const Field &field) {
        const auto when = When::of(field.text, now_);
        return !when || when->time;
    };
    const bool isHourNamed = std::ranges::any_of(starts, hasHour);
    if (thing == Thing::made && !starts.isEmpty() && // "from Monday to Friday"
        isHourNamed == std::ranges::any_of(next, hasHour))
        said[Role::end] += std::exchange(next, {});
    auto start = unify(starts + next);
    if (!start && thing == Thing::there && former.isEmpty()) { // the others may say where it was
        for (const Field &field : next.isEmpty() ? std::exchange(starts, {}) : QList<Field>())
            ((isHourNamed ? hasHour(field) : field.name != "day") ? next : starts) += field;
        former = std::exchange(starts, {});
        start = unify(next);
    }
    Times times{start, unify(said[Role::end]), unify(former)};
    if (const auto day = start ? start->day : std::nullopt; day && ownDay_) {
        const bool isSwapped = QDate(day->year(), day->day(), day->month()) == ownDay_; // "3/10"
        // "Monday in two weeks": the Monday that is nearest to the model's day
        const int off = (ownDay_->dayOfWeek() - day->dayOfWeek() + 10) % 7 - 3;
        const bool isOwn = isSwapped || (off != 0 && std::abs(ownDay_->daysTo(*day)) <= 7);
        const QDate meant = isOwn ? *ownDay_ : day->addDays(off);
        if (times.end && times.end->day == day)
            times.end->day = meant;
        times.start->day = meant;
    }
    if (thing == Thing::made && times.start && !ownDay_ && times.start->day == now_.date() &&
        times.start->time < now_.time()) // "a call at 2 am" is still to come
        times.start->day = now_.date().addDays(1);
    for (const auto &[all, when] : {std::pair(starts + next, times.start),
                                    {said[Role::end], times.end},
                                    {former, times.former}})
        for (const Field &field : when ? all : QList<Field>())
            read_ += field.name;
    for (const QString &name : values_.keys()) // {"all_day": true}
        if (times.start && !times.start->time && isNamed(name, {"all"}) && isNamed(name, {"day"}))
            read_ += name;
    return times;
}

std::optional<QString> ToolArgs::day(const QString &name) const {
    const auto start = times().start;
    return start && start->day ? std::optional(start->day->toString(Qt::ISODate)) : string(name);
}

std::optional<QDate> ToolArgs::ownDayOf(const QString &thing) const {
    for (const Clause &part : Clause::of(request_)) // "cancel Leo's, and the dentist is on Friday"
        if (OwnWords(part.text).name(thing))
            return DayPhrase::onlyDay(part.text, now_.date());
    return ownDay_;
}

QStringList ToolArgs::unread() const {
    QStringList unread;
    for (auto one = values_.begin(); one != values_.end(); ++one)
        if (has(one.key()) && !read_.contains(one.key()))
            unread += one.key() + ": " + textOf(one.value());
    return unread;
}

} // namespace vebo
