#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/rules/rules.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/time.h"

namespace vebo::rules {
namespace {

/// A word of a duration, as in "10 minuti", which no label holds. "un" may begin either.
bool isAmount(const Words &words, int index) {
    return index < words.count() && DurationWords::isDurationWord(words.word(index)) &&
           !DurationWords::isArticle(words.word(index));
}

/// The label that begins with these words and ends before the next duration.
Words labelAt(Words words) {
    while (words && (isOneOf(words[0], V::articles) || isOneOf(words[0], V::indefinite)))
        words = words.from(1);
    int end = 0;
    while (end < words.count() && !isAmount(words, end) &&
           !(isOneOf(words[end], V::labelStops) && isAmount(words, end + 1)))
        ++end;
    return words.first(end);
}

/// "la pasta" in "metti un timer per la pasta di 10 minuti": what follows one of the connectors.
std::optional<QString> timerLabel(const Words &words, V::Phrases connectors) {
    for (int i = 0; i + 1 < words.count(); ++i)
        if (isOneOf(words[i], connectors) && !isAmount(words, i + 1))
            if (const Words label = labelAt(words.from(i + 1)))
                return label.written();
    return std::nullopt;
}

} // namespace

Match timerCommand(const Words &core, const ParseContext & /*context*/) {
    if (core.isOneOf(V::cancelAlarm))
        return intent::CancelTimer{true};
    if (core.isOneOf(V::cancelTimer))
        return intent::CancelTimer{false};
    if (core.isOneOf(V::timerStatus))
        return intent::TimerStatus{};

    if (const Words reminder = core.after(V::remindIn))
        if (const auto seconds = DurationParser::seconds(reminder.normalized()))
            return intent::Timer{*seconds, timerLabel(core, V::remindLabelConnectors)};
    // The brains have a timer tool for what can't be read here.
    if (core.containsAnyOf(V::timerWords)) {
        if (const auto seconds = DurationParser::seconds(core.normalized()))
            return intent::Timer{*seconds, timerLabel(core, V::timerLabelConnectors)};
        return askBrains(core);
    }
    if (core.containsAnyOf(V::alarmWords)) {
        if (const auto time = DurationParser::clockTime(core.normalized()))
            return intent::Alarm{time->hour, time->minute, std::nullopt};
        return askBrains(core);
    }
    return std::nullopt;
}

} // namespace vebo::rules
