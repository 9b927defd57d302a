/*
 * Words the sentences, in Italian or English, that put an agent's request to the user. An
 * announcement takes one of four forms, for questions, a plan, a destructive action or the plain
 * use of a tool, and leaves questions to the function that numbers them and lists their options.
 * Nothing is kept between calls.
 */
#include "agents/jobs/request_lines.h"

#include "base/characters.h"
#include "base/text.h"
#include "model/jobs/risk_classifier.h"

namespace vebo::RequestLines {

QString announcement(const QString &agent, const PermissionRequest &request) {
    // The order decides: questions win over a plan and a plan over a risk, so the risk is assessed
    // only for a request with neither. Of several questions just the first is said, with their
    // total, as in "Question 1 of 3: ".
    if (!request.questions.isEmpty())
        return agent + localized(" chiede: ", " asks: ") +
               question(request.questions.first(), 1, int(request.questions.size()));
    if (request.plan)
        return agent + localized(" ha un piano pronto: ", " has a plan ready: ") +
               firstCharacters(request.summary, 80) + localized(". Lo approvo?", ". Approve it?");
    if (const Risk risk = RiskClassifier::assess(request))
        return localized("Attenzione: ", "Careful: ") + agent +
               localized(" vuole eseguire un'azione distruttiva, ",
                         " wants to do something destructive, ") +
               *risk +
               localized(". Di' «confermo» per procedere, o «no».",
                         ". Say “confirm” to go ahead, or “no”.");
    QString what = request.toolName;
    if (!request.summary.isEmpty())
        what += ": " + firstCharacters(request.summary, 60);
    return agent + localized(" vuole usare ", " wants to use ") + what +
           localized(". Consento?", ". Allow?");
}

QString question(const AgentQuestion &question, int number, int total) {
    QString line;
    if (total > 1)
        line = localized("Domanda %1 di %2: ", "Question %1 of %2: ").arg(number).arg(total);
    line += question.question;
    QStringList options;
    // The size before the append gives the number, so options count from 1: "Yes" and "No" become
    // " Options: 1, Yes; 2, No."
    for (const AgentQuestion::Option &option : question.options)
        options.append(QString::number(options.size() + 1) + ", " + option.label);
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
