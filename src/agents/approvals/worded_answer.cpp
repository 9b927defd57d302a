#include "agents/approvals/worded_answer.h"

#include <QRegularExpression>

#include "agents/approvals/option_matcher.h"
#include "agents/approvals/request_lines.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/vocabulary/answers.h"
#include "language/words.h"
#include "model/jobs/risk_classifier.h"

namespace vebo {

namespace {

using Kind = PermissionReply::Kind;

WordedAnswer toPermission(const PermissionRequest &request, const Words &words,
                          const Intent &intent) {
    if (isOneOf<intent::Deny>(intent))
        return Kind::deny;
    if (isOneOf<intent::Confirm>(intent))
        return Kind::allow;
    const bool isForAlways = request.always && words.isOneOf(V::always);
    if (!isForAlways && !isOneOf<intent::Approve>(intent))
        return NoAnswer();
    if (const Risk risk = RiskClassifier::assess(request))
        return AskBack{RequestLines::confirmation(*risk), SpeechKind::permission};
    return isForAlways ? Kind::allowAlways : Kind::allow;
}

/// "English and German" names two options where several may be chosen.
QList<int> allOptionsIn(const QString &text, const QStringList &labels) {
    QList<int> picks = OptionMatcher::match(text, labels);
    if (picks.size() != 1)
        return picks;
    static const QRegularExpression between("[,;]|\\b(and|e|ed)\\b");
    for (const QString &part : text.split(between)) {
        for (const int pick : OptionMatcher::match(part, labels))
            if (!picks.contains(pick))
                picks.append(pick);
        if (Request(part).words().containsAnyOf(V::negations))
            break; // it holds for all that follows
    }
    return picks;
}

WordedAnswer toQuestion(QuestionDraft draft, const Words &words, const Intent &intent) {
    const AgentQuestion question = *draft.current();
    const QString text = words.request().text();
    QStringList labels;
    for (const AgentQuestion::Option &option : question.options)
        labels.append(option.label);
    const auto *ask = std::get_if<intent::Ask>(&intent);

    if (isOneOf<intent::Deny, intent::Cancel>(intent) || words.isOneOf(V::skipQuestion)) {
        const std::optional<int> option = OptionMatcher::matchRefusal(text, labels);
        if (!option)
            return Kind::deny;
        draft.chooseAll({*option});
    } else if (isOneOf<intent::CancelAll>(intent)) {
        return NoAnswer();
    } else if (question.multiSelect && words.isOneOf(V::doneChoosing)) {
        draft.submit();
    } else if (const QList<int> picks = question.multiSelect ? allOptionsIn(text, labels)
                                                             : OptionMatcher::match(text, labels);
               !picks.isEmpty()) {
        draft.chooseAll(picks);
    } else if (!labels.isEmpty() && isOneOf<intent::Approve, intent::Confirm>(intent)) {
        return AskBack{localized("Quale? Di' il numero o il nome dell'opzione.",
                                 "Which one? Say the option's number or name."),
                       SpeechKind::clarification};
    } else if (!labels.isEmpty() && (!ask || ask->agent)) {
        return NoAnswer();
    } else {
        draft.answer(text);
    }
    return draft;
}

} // namespace

WordedAnswer wordedAnswer(const RunViewModel &run, const QString &text, const Intent &intent) {
    const Request said(text);
    return run.currentQuestion() ? toQuestion(*run.draft(), said.words(), intent)
                                 : toPermission(*run.permission(), said.words(), intent);
}

} // namespace vebo
