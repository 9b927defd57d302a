#pragma once

namespace vebo {

/// What a spoken line is. It decides whether the line is spoken, shown or remembered.
enum class SpeechKind {
    localConfirmation, ///< of a command that needed no brain
    routing,           ///< where a request went, or that it takes a while
    answer,
    clarification, ///< a question to the user
    permission,
    jobResult,
    status,
};

/// It comes by itself, such as the end of a timer.
inline bool isNews(SpeechKind kind) {
    return kind == SpeechKind::status || kind == SpeechKind::jobResult;
}

} // namespace vebo
