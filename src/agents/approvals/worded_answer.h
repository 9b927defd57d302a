#pragma once

#include "language/rules/named_in_request.h"
#include "model/jobs/run_view_model.h"
#include "model/questions/open_matter.h"
#include "model/values/speech_kind.h"

namespace vebo {

struct NoAnswer {};

/// The words are meant for the request, but are not enough.
struct AskBack {
    QString line;
    SpeechKind kind;
    bool isForGood = false; ///< a "confirm" to it allows the tool from now on
};

/// The user wants to hear the request again.
struct OnceMore {};

/// Nothing, a reply, the draft with one more answer, or a question back.
using WordedAnswer = std::variant<NoAnswer, PermissionReply, QuestionDraft, AskBack, OnceMore>;

/// "Yes to farm", "no to the other": which of several requests an answer is for.
struct NamedAnswer {
    enum class Whose { named, other, all };
    Whose whose = Whose::named;
    rules::NamesAlone names = {};
    UserWords words = {}; ///< without the names
};
/// One for each part of the words; none when a part is something else.
QList<NamedAnswer> namedAnswers(const UserWords &words, const ParseContext &context);

/// What words, heard or typed, mean for the request of this run.
WordedAnswer wordedAnswer(const RunViewModel &run, const UserWords &words);
/// What answers its question where somebody has the agent told these words: "tell Claude to use
/// Postgres", and not "tell Claude to write a readme".
std::optional<QuestionDraft> toldAnswer(const RunViewModel &run, const QString &words);

} // namespace vebo
