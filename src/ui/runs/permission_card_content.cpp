/*
 * Turns a run's pending request into the texts, colours and answers of its card. The risk is
 * assessed once and handed to each helper, so that title, hint and buttons agree. It comes first
 * in each choice, before questions, plans and retries. Answers that don't apply stay empty.
 */
#include "ui/runs/permission_card_content.h"

#include "base/text.h"
#include "base/visible_text.h"
#include "model/jobs/always_rule.h"
#include "model/jobs/request_text.h"
#include "model/jobs/risk_classifier.h"
#include "ui/kit/colors.h"
#include "ui/kit/type.h"

namespace vebo {

namespace {

/// " · 2/3" on the second of three questions.
QString progress(const QuestionDraft &draft) {
    const qsizetype count = draft.questions.size();
    // A single question needs no count. The index counts from 0 and may have passed the end: 3 of
    // three still reads 3/3 and not 4/3.
    return count < 2
               ? QString()
               : QString(" · %1/%2").arg(std::min<qsizetype>(draft.index + 1, count)).arg(count);
}

// The first match wins, so a risky plan is announced by its risk and not as a plan.
QString titleOf(const RunViewModel &run, const PermissionRequest &request, const Risk &risk) {
    const QString agent = displayName(run.target());
    if (risk)
        return localized("Forse distruttiva: ", "Maybe destructive: ") + *risk;
    if (run.draft())
        return agent + localized(" ti chiede", " asks you") + progress(*run.draft());
    if (request.plan)
        return agent + localized(" ha un piano", " has a plan");
    if (request.retryRule)
        return agent + localized(" è stato bloccato su ", " was blocked from ") + request.toolName;
    return agent + localized(" vuole usare ", " wants to use ") + request.toolName;
}

QString hintOf(const PermissionRequest &request, const Risk &risk) {
    if (risk)
        return localized("di' «confermo» / «no»", "say “confirm” / “no”");
    if (!request.questions.isEmpty())
        return localized("di' «la prima», «la seconda»…", "say “the first”, “the second”…");
    // Without a rule to keep, “always” isn't offered as a word to say.
    if (!request.always)
        return localized("oppure di' «sì» / «no»", "or say “yes” / “no”");
    // Tells what “always” would allow where `allowedBesides` has something to name.
    if (const QString besides = allowedBesides(request); !besides.isEmpty())
        return localized("«sempre» consente ", "“always” allows ") + besides;
    return localized("di' «sì», «sempre» o «no»", "say “yes”, “always” or “no”");
}

QString allowLabel(const PermissionRequest &request, const Risk &risk) {
    if (risk)
        return localized("Confermo", "Confirm");
    if (request.plan)
        return localized("Approva il piano", "Approve plan");
    if (request.retryRule)
        return localized("Consenti e riprova", "Allow & retry");
    return localized("Consenti", "Allow");
}

void addAnswers(PermissionCardContent &content, const PermissionRequest &request,
                const Risk &risk) {
    content.deny = request.plan ? localized("Continua a pianificare", "Keep planning")
                                : localized("Nega", "Deny");
    // Three cases: no rule gives no such answer, an empty one lasts for the session, and any other
    // is a plain “Always”. A risky request never gets it, so each one is confirmed by itself.
    if (request.always && !risk) {
        content.always = request.always->isEmpty()
                             ? localized("Sempre in questa sessione", "Always this session")
                             : localized("Sempre", "Always");
        const QString besides = allowedBesides(request);
        // With nothing to name besides, the help falls back on the request's own summary.
        content.alwaysHelp = localized("Non chiedere più per: ", "Don't ask again for: ") +
                             (besides.isEmpty() ? RequestText::summary(request) : besides);
    }
    content.allow = allowLabel(request, risk);
}

} // namespace

// The run must have a pending permission, as it is dereferenced unchecked.
PermissionCardContent permissionCardContent(const RunViewModel &run) {
    const PermissionRequest &request = *run.permission();
    const Risk risk = RiskClassifier::assess(request);
    const bool asksQuestions = !request.questions.isEmpty();
    // Risk decides over questions, and questions over a plan, for tint and symbol alike. Newlines
    // in the summary become line separators, so it remains one paragraph with its breaks kept.
    PermissionCardContent content{
        .tint = risk            ? Colors::red
                : asksQuestions ? Colors::veboOrange
                                : Colors::orange,
        .symbol = risk            ? "exclamationmark.triangle.fill"
                  : asksQuestions ? "questionmark.bubble.fill"
                  : request.plan  ? "list.bullet.clipboard.fill"
                                  : "hand.raised.fill",
        .title = titleOf(run, request, risk),
        .hint = (run.asksAgain() ? localized("era per questo? ", "was that for this? ") : "") +
                hintOf(request, risk),
        .isDestructive = risk.has_value(),
        .plan = visible(request.plan.value_or(QString())),
        .summary = {{.text = RequestText::summary(request).replace('\n', QChar::LineSeparator),
                     .font = Type::font(11.5, QFont::Normal, "monospaced"),
                     .color = Colors::white(0.92)}},
        .detail = visible(request.detail.value_or(QString())),
    };
    // Allowing and denying are for requests without questions; with them `allow` and `always` stay
    // empty.
    if (!asksQuestions) {
        addAnswers(content, request, risk);
        return content;
    }
    content.deny = localized("Salta", "Skip");
    // Only where several options can be ticked is there a choice to send off.
    if (const AgentQuestion *question = run.currentQuestion(); question && question->multiSelect)
        content.send = localized("Invia", "Send");
    return content;
}

} // namespace vebo
