/*
 * Words the lines with which Vebo puts a request to the user. matterOf() picks what they must know
 * of it: a risk, what a command does, a script that runs by itself, or the plain summary.
 * announcement() and askBack() build sentences around that, and question() reads out a question
 * with numbered options. What is longer than may be spoken is cut in the announcement, and the
 * user is sent to the button on the card instead of being offered a spoken answer.
 */
#include "agents/approvals/request_lines.h"

#include <QRegularExpression>

#include "base/characters.h"
#include "base/json.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "language/words_of_text.h"
#include "model/jobs/always_rule.h"
#include "model/jobs/harmless_commands.h"
#include "model/jobs/package_scripts.h"
#include "model/jobs/risk_classifier.h"
#include "model/jobs/tool_kind.h"

namespace vebo::RequestLines {

namespace {

// In characters, and for the matter alone: the sentence around it comes on top.
constexpr qsizetype longestSaid = 160;

/// "url: https://example.org, private: true"
QString spokenInput(const PermissionRequest &request) {
    static const QRegularExpression signs(R"([{}\[\]"]+)");
    const QJsonObject input = Json::object(request.inputJSON);
    QStringList parts;
    // A lone value is wrapped in an object with an empty key to become text, and the first four
    // characters are that wrapping: {"":true} leaves true}, and the signs remove the brace.
    for (auto part = input.begin(); part != input.end(); ++part)
        parts.append(part.key() + ": " +
                     Json::compact({{"", part.value()}})
                         .sliced(4)
                         .replace(signs, " ")
                         .simplified()
                         .replace(" ,", ","));
    return parts.join(", ");
}

/// What it would write: other programs may run that.
QString writtenBy(const PermissionRequest &request) {
    static const QRegularExpression removed("^- .*$", QRegularExpression::MultilineOption);
    static const QRegularExpression sign("^\\+ ", QRegularExpression::MultilineOption);
    // Removed lines go entirely and added ones lose their sign, so "- a" followed by "+ b" gives
    // "b". Only for edits; other tools add nothing.
    const QString text = request.detail.value_or("").remove(removed).remove(sign).simplified();
    return toolKindOf(request.toolName) != ToolKind::edit || text.isEmpty() ? QString()
                                                                            : ": " + visible(text);
}

/// The summary of such a tool is its name.
bool isFromElsewhere(const PermissionRequest &request) {
    return request.toolName.startsWith("mcp__");
}

/// What the user must know of it.
QString matterOf(const PermissionRequest &request) {
    // Input for a tool from elsewhere is told in full, because its summary is just a name.
    if (const QString input = spokenInput(request); isFromElsewhere(request) && !input.isEmpty())
        return visible(request.summary + ": " + input);
    const bool isShell = toolKindOf(request.toolName) == ToolKind::shell;
    const QString deeds =
        isShell ? visible(HarmlessCommands::judge(RiskClassifier::subject(request), request.folder)
                              .deeds.join("; "))
                : QString();
    const Risk risk = RiskClassifier::assess(request);
    const QStringList scripts = scriptsAddedBy(request);
    // A script is named in this way if there is no risk or the risk is the script itself. Any
    // other risk goes first, below.
    if (!scripts.isEmpty() && (!risk || scripts.contains(*risk)))
        return visible(request.summary) +
               localized(", con uno script che parte da solo: ",
                         ", with a script that runs by itself: ") +
               visible(scripts.join("; "));
    if (risk)
        return (deeds.isEmpty() ? *risk : *risk + "; " + deeds) + writtenBy(request);
    const QString summary = visible(request.summary);
    // A shell command of up to 80 characters is read as it stands. A longer one is replaced by its
    // deeds, or cut if it has none.
    return !isShell || summary.size() <= longestSaid / 2 ? summary
           : deeds.isEmpty() ? shortened(summary, longestSaid / 2) // it only looks
                             : deeds;
}

QString toPress(const PermissionRequest &request) {
    // The button to name depends on the risk, and must be the one that the user finds on the card.
    // The leading space lets it follow another sentence.
    return localized(" È troppo lungo da leggere: guardalo e premi «%1».",
                     " It's too long to read out: look at it and press “%1”.")
        .arg(RiskClassifier::assess(request) ? localized("Confermo", "Confirm")
                                             : localized("Consenti", "Allow"));
}

} // namespace

bool canBeSaid(const PermissionRequest &request) {
    // Measures the uncut matter, as a yes to half a command would be a yes to something unheard. A
    // plan passes at any length, since just the start of its summary is announced.
    return request.plan || matterOf(request).size() <= longestSaid;
}

QString announcement(const QString &agent, const PermissionRequest &request, int questionIndex) {
    if (!request.questions.isEmpty())
        return agent + localized(" chiede: ", " asks: ") + question(request, questionIndex);
    if (request.plan)
        return agent + localized(" ha un piano pronto: ", " has a plan ready: ") +
               shortened(visible(request.summary), 80, localized("… e altro", "… and more")) +
               localized(". Lo approvo?", ". Approve it?");
    const QString matter = shortened(matterOf(request), longestSaid);
    const bool isRisky = RiskClassifier::assess(request).has_value();
    // In these cases the tool's name is left out in front: a risk speaks for itself, a tool from
    // elsewhere has its name in the summary, and without a summary the name may stand alone.
    const bool isNamed = isRisky || request.summary.isEmpty() || isFromElsewhere(request);
    const QString what = isNamed ? matter : request.toolName + ": " + matter;
    const QString line = isRisky
                             ? localized("Attenzione: ", "Careful: ") + agent +
                                   localized(" vuole eseguire un'azione forse distruttiva, ",
                                             " wants to do something that may be destructive, ") +
                                   what + '.'
                             : agent + localized(" vuole usare ", " wants to use ") +
                                   (what.isEmpty() ? request.toolName : what) + '.';
    // Too long to hear in full, so no yes is invited here, and "always" isn't offered either.
    if (!canBeSaid(request))
        return line + toPress(request);
    const QString besides = allowedBesides(request);
    const QString always =
        besides.isEmpty()
            ? QString()
            : localized(" Con «sempre» consenti %1.", " “Always” allows %1.").arg(besides);
    // A risky request asks for "confirm" instead of a simple yes and never mentions "always", even
    // if there is a rule for it.
    return line + (isRisky ? localized(" Di' «confermo» per procedere, o «no».",
                                       " Say “confirm” to go ahead, or “no”.")
                           : localized(" Consento?", " Allow?") + always);
}

QString question(const PermissionRequest &request, int index) {
    // The index must be within the questions. It counts from zero but is spoken from one: index 1
    // of three is "Question 2 of 3".
    const AgentQuestion &question = request.questions[index];
    QString line;
    if (const qsizetype total = request.questions.size(); total > 1)
        line = localized("Domanda %1 di %2: ", "Question %1 of %2: ").arg(index + 1).arg(total);
    line += visible(question.question);
    QStringList labels, whole;
    for (const AgentQuestion::Option &option : question.options) {
        // The spoken numbers begin at 1, as OptionMatcher reads them.
        const QString label = QString::number(labels.size() + 1) + ", " + visible(option.label);
        const QString more = visible(option.description).simplified();
        labels += label;
        // A description is added only if it has words that the label lacks, so nothing is said
        // twice.
        whole += WordsOfText(option.label).addedBy(more).isEmpty() ? label : label + ": " + more;
    }
    if (labels.isEmpty())
        return line;
    // Descriptions are read for all options or for none, depending on whether together they stay
    // within 160 characters.
    const bool isShort = whole.join("; ").size() <= longestSaid;
    line += localized(" Opzioni: ", " Options: ") + (isShort ? whole : labels).join("; ") + '.';
    return isShort ? line
                   : line + localized(" Che cosa fanno sta sulla scheda.",
                                      " What they do is on the card.");
}

// The follow-up names what would be allowed from then on, so there must be such a text, and the
// request must be short enough to be heard.
bool canConfirmForGood(const PermissionRequest &request) {
    return isFromElsewhere(request) && canBeSaid(request) && !allowedBesides(request).isEmpty();
}

// The length goes first, since neither of the other lines may invite a spoken "confirm" to
// something too long to say.
QString askBack(const PermissionRequest &request, bool isForGood) {
    if (!canBeSaid(request))
        return toPress(request).trimmed();
    if (isForGood)
        return localized("Non so che cosa può fare. Di' «confermo» per consentire sempre %1, o "
                         "«no».",
                         "I can't tell what it may do. Say “confirm” to always allow %1, or “no”.")
            .arg(allowedBesides(request));
    return localized("È un'azione forse distruttiva (", "That may be destructive (") +
           matterOf(request) +
           localized("): di' «confermo» per procedere, o «no».",
                     "): say “confirm” to go ahead, or “no”.");
}

} // namespace vebo::RequestLines
