/*
 * Measures a request from its start to the first token and the first audio, and renders that as
 * one line.
 */
#include "assistant/voice/turn_state.h"

namespace vebo {

void TurnTimeline::mark(Mark mark, milliseconds now) {
    // Marks before a start are dropped, and try_emplace keeps the earliest time.
    if (started_)
        marks_.try_emplace(mark, now);
}

std::optional<double> TurnTimeline::seconds(Mark mark) const {
    const auto reached = marks_.find(mark);
    if (reached == marks_.end())
        return std::nullopt;
    // A mark exists only after a start, so started_ has a value. From 10000 ms to 11800 ms gives
    // 1.8.
    return std::chrono::duration<double>(reached->second - *started_).count();
}

QString TurnTimeline::render(Language language) const {
    const auto text = [language](double seconds) {
        const QString number = QString::number(seconds, 'f', 1);
        return language == Language::italian ? QString(number).replace('.', ',') : number;
    };
    // Without audio there is no line, even if a token came.
    const auto audio = seconds(Mark::firstAudio);
    if (!audio)
        return {};
    QString line =
        Text{"Ultima risposta: %1 s alla prima parola", "Last answer: %1 s to the first word"}
            .in(language)
            .arg(text(*audio));
    if (const auto token = seconds(Mark::firstToken))
        line += Text{" (modello %1 s)", " (model %1 s)"}.in(language).arg(text(*token));
    return line;
}

} // namespace vebo
