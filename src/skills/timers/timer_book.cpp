/*
 * Holds the set timers in one list sorted by fire date and writes the whole list to timers.json
 * whenever it is changed. Entries that cannot be read back are dropped at loading, and the old
 * file is then set aside. Numbers go on from the highest one loaded, so a timer added later
 * doesn't share one with a timer from the file.
 */
#include "skills/timers/timer_book.h"

#include <QFile>
#include <QJsonArray>

#include "base/json_values.h"
#include "base/vebo_files.h"

namespace vebo {

static constexpr int highestID = 1'000'000'000; ///< leaves room to count on

static QString path() {
    return VeboFiles::path("timers.json");
}

static std::optional<VeboTimer> readTimer(const QJsonObject &json) {
    VeboTimer timer{.id = json["id"].toInt(),
                    .fireDate = VeboFiles::toDate(json["fireDate"].toString()).toLocalTime()};
    // toInt() gives 0 for an id that is missing or no whole number, so such entries fail here too.
    if (timer.id < 1 || timer.id > highestID || !timer.fireDate.isValid() ||
        !readJson(json["kind"], timer.kind))
        return std::nullopt;
    if (json["label"].isString())
        timer.label = json["label"].toString();
    // Without a duration the timer stays bound to its calendar time in followClock().
    if (json["duration"].isDouble())
        timer.duration = json["duration"].toInt();
    return timer;
}

static QJsonObject toJson(const VeboTimer &timer) {
    QJsonObject json{{"id", timer.id},
                     {"kind", enumName(timer.kind)},
                     {"fireDate", VeboFiles::fromDate(timer.fireDate)}};
    if (timer.label)
        json["label"] = *timer.label;
    if (timer.duration)
        json["duration"] = *timer.duration;
    return json;
}

TimerBook::TimerBook() {
    const auto file = VeboFiles::load(path());
    if (!file)
        return;
    const QJsonValue timers = file->object()["timers"];
    for (const QJsonValue &json : timers.toArray())
        if (const auto timer = readTimer(json.toObject()))
            timers_.append(*timer);
    // With ids 3 and 7 in the file, the next new timer gets 8.
    for (const VeboTimer &timer : std::as_const(timers_))
        lastID_ = std::max(lastID_, timer.id);
    std::ranges::sort(timers_, {}, &VeboTimer::fireDate);
    if (!timers.isArray() || timers_.size() < timers.toArray().size()) {
        VeboFiles::setAside(path());
        if (!QFile::exists(path()))
            save();
    }
}

VeboTimer TimerBook::add(VeboTimer timer) {
    if (timer.id == 0)
        timer.id = ++lastID_;
    // Behind those of the same moment, so equals stay in the order they were added.
    const auto later = std::ranges::upper_bound(timers_, timer.fireDate, {}, &VeboTimer::fireDate);
    timers_.insert(later, timer);
    save();
    return timer;
}

QList<VeboTimer> TimerBook::take(const std::function<bool(const VeboTimer &)> &isMeant) {
    QList<VeboTimer> taken;
    // isMeant is asked twice about a timer, here and in removeIf(), so it must answer the same
    // both times.
    std::ranges::copy_if(timers_, std::back_inserter(taken), isMeant);
    if (!taken.isEmpty()) {
        timers_.removeIf(isMeant);
        save();
    }
    return taken;
}

void TimerBook::followClock(qint64 millisecondsForward) {
    for (VeboTimer &timer : timers_)
        if (timer.duration)
            timer.fireDate = timer.fireDate.addMSecs(millisecondsForward);
    // Only some have moved, so the order may have changed.
    std::ranges::sort(timers_, {}, &VeboTimer::fireDate);
    save();
}

void TimerBook::save() {
    QJsonArray timers;
    for (const VeboTimer &timer : timers_)
        timers.append(toJson(timer));
    isSaved_ = VeboFiles::save(QJsonDocument(QJsonObject{{"timers", timers}}), path()).has_value();
}

} // namespace vebo
