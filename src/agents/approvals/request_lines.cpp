#include "agents/approvals/request_lines.h"

#include <QRegularExpression>

#include "base/characters.h"
#include "base/json.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "model/jobs/request_text.h"
#include "model/jobs/risk_classifier.h"

namespace vebo::RequestLines {

namespace {

/// Whoever only listens must know that there is more.
QString beginning(const QString &text, qsizetype length) {
    return shortened(text, length, localized("… e altro", "… and more"));
}

/// "url: https://example.org, private: true"
QString spokenInput(const PermissionRequest &request) {
    static const QRegularExpression signs(R"([{}\[\]"]+)");
    const QJsonObject input = Json::object(request.inputJSON);
    QStringList parts;
    for (auto part = input.begin(); part != input.end(); ++part)
        parts.append(Json::compact({{part.key(), part.value()}}).replace(signs, " ").simplified());
    return parts.join(", ");
}

} // namespace

QString announcement(const QString &agent, const PermissionRequest &request, int questionIndex) {
    if (!request.questions.isEmpty())
        return agent + localized(" chiede: ", " asks: ") + question(request, questionIndex);
    if (request.plan)
        return agent + localized(" ha un piano pronto: ", " has a plan ready: ") +
               beginning(visible(request.summary), 80) +
               localized(". Lo approvo?", ". Approve it?");
    if (const Risk risk = RiskClassifier::assess(request))
        return localized("Attenzione: ", "Careful: ") + agent +
               localized(" vuole eseguire un'azione distruttiva, ",
                         " wants to do something destructive, ") +
               *risk +
               localized(". Di' «confermo» per procedere, o «no».",
                         ". Say “confirm” to go ahead, or “no”.");
    const QString wider = RequestText::widerScope(request);
    return agent + localized(" vuole usare ", " wants to use ") + toolUse(request) +
           localized(". Consento?", ". Allow?") +
           (wider.isEmpty()
                ? QString()
                : localized(" «Sempre» vale anche per %1.", " “Always” also means %1.").arg(wider));
}

QString toolUse(const PermissionRequest &request) {
    // The summary of an outside tool is its name.
    if (const QString input = spokenInput(request);
        request.toolName.startsWith("mcp__") && !input.isEmpty())
        return visible(request.summary) + ": " + beginning(visible(input), 60);
    if (request.summary.isEmpty())
        return request.toolName;
    return request.toolName + ": " + beginning(visible(request.summary), 60);
}

QString question(const PermissionRequest &request, int index) {
    const AgentQuestion &question = request.questions[index];
    QString line;
    if (const qsizetype total = request.questions.size(); total > 1)
        line = localized("Domanda %1 di %2: ", "Question %1 of %2: ").arg(index + 1).arg(total);
    line += visible(question.question);
    QStringList options;
    for (const AgentQuestion::Option &option : question.options)
        options.append(QString::number(options.size() + 1) + ", " + visible(option.label));
    if (!options.isEmpty())
        line += localized(" Opzioni: ", " Options: ") + options.join("; ") + '.';
    return line;
}

QString confirmation(const QString &risk) {
    return localized("È un'azione distruttiva (", "That's destructive (") + risk +
           localized("): di' «confermo» per procedere, o «no».",
                     "): say “confirm” to go ahead, or “no”.");
}

} // namespace vebo::RequestLines
