#include "answers/conversation/call_transcript.h"

#include <QRegularExpression>

#include "base/case_table.h"

namespace vebo {

static constexpr milliseconds window = 4min;
static constexpr qsizetype maxLines = 30;
static constexpr milliseconds repeatWindow = 4s; // also of an echo

static constexpr CaseTable<SpeakerOrigin, Text> labels({
    {SpeakerOrigin::them, {"Interlocutore", "Them"}},
    {SpeakerOrigin::you, {"Tu", "You"}},
    {SpeakerOrigin::room, {"Stanza", "Room"}},
});

static bool isAcronym(const QString &word) {
    return std::ranges::count_if(word, [](QChar c) { return c.isLetter(); }) >= 2 &&
           std::ranges::all_of(word, [](QChar c) { return c.isUpper() || c.isDigit(); });
}

std::optional<SpeakerOrigin> CallTranscript::speakerOf(StealthBand::Source source,
                                                       const QString &text, milliseconds now,
                                                       StealthBand::Source listenedTo,
                                                       VoiceVerdict voice) const {
    using enum StealthBand::Source;
    if (source == call)
        return SpeakerOrigin::them;
    const auto isEchoed = [&](const Line &line) {
        return line.origin == SpeakerOrigin::them && now - line.at <= repeatWindow &&
               isSameSentence(text, line.text);
    };
    if (source == vebo || std::ranges::any_of(lines_, isEchoed))
        return std::nullopt;
    return voice == VoiceVerdict::you || listenedTo == call ? SpeakerOrigin::you
                                                            : SpeakerOrigin::room;
}

void CallTranscript::add(SpeakerOrigin origin, const QString &text, milliseconds now) {
    lines_ = recent(now);
    const auto repeated = std::find_if(lines_.rbegin(), lines_.rend(), [&](const Line &line) {
        return now - line.at <= repeatWindow && isSameSentence(text, line.text);
    });
    if (repeated == lines_.rend())
        lines_.append({origin, text, now});
    else if (origin == SpeakerOrigin::them)
        repeated->origin = origin;
    if (lines_.size() > maxLines)
        lines_.removeFirst();
}

QList<CallTranscript::Line> CallTranscript::recent(milliseconds now) const {
    QList<Line> lines = lines_;
    lines.removeIf([now](const Line &line) { return now - line.at > window; });
    return lines;
}

QString CallTranscript::rendered(milliseconds now, Language language) const {
    const auto written = [&](const Line &line) {
        return labels[line.origin].in(language) + ": " + line.text;
    };
    return textsOf(recent(now), written).join('\n');
}

QStringList CallTranscript::terms(milliseconds now) const {
    static const QRegularExpression marks(R"(^[^\P{P}'-]+|[^\P{P}'-]+$)");
    QStringList terms;
    for (const Line &line : recent(now)) {
        bool beginsSentence = true;
        for (const QString &written : line.text.simplified().split(' ', Qt::SkipEmptyParts)) {
            const QString word = QString(written).remove(marks);
            if (word.size() >= 2 && word.front().isUpper() && (!beginsSentence || isAcronym(word)))
                terms.append(word);
            beginsSentence = QStringView(u".?!").contains(written.back());
        }
    }
    terms.removeDuplicates();
    return terms;
}

} // namespace vebo
