#include "assistant/questions/project_question.h"

#include "agents/projects/project_registry.h"
#include "language/rules/named_in_request.h"
#include "model/notch/notch.h"
#include "model/skill_io.h"
#include "model/state/jobs_state.h"

namespace vebo {

void ProjectQuestion::ask(const QString &line, const RouteHints &hints) {
    hints_ = hints;
    io_.model().notch().showToast({line, "questionmark.bubble.fill"}, 5s);
    Question::ask(line);
}

OpenMatter::Reception ProjectQuestion::answer(const UserWords &words) {
    const ParseContext context{.projectNames =
                                   ProjectRegistry::names(io_.model().jobs().projects())};
    const Request said(words.text);
    const bool isOrder = !isOneOf<intent::None, intent::Ask>(words.intent); // "stop" is no "shop"
    const auto names = rules::namesAlone(
        said.words(), context, words.areForThis() && !isOrder ? rules::unclear : rules::clear);
    if (!names)
        return Reception::notMine;
    RouteHints hints = hints_;
    hints.utterance += " — " + words.text;
    if (names->agent)
        hints.agent = names->agent;
    if (names->project)
        hints.project = names->project;
    goOn_(hints);
    return Reception::answered;
}

} // namespace vebo
