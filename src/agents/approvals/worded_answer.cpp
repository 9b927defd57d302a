/*
 * Turns what the user said or typed into a WordedAnswer for a request. wordedAnswer() sends the
 * words to toQuestion() when the run has an open question and to toPermission() otherwise; both
 * are chains of checks whose order decides what ambiguous words mean. namedAnswers() comes before
 * that where several requests wait, and splits words into an answer and the names it is for.
 * toldAnswer() uses the same reading for words that are to be passed on to the agent. Drafts are
 * changed as copies, so nothing here alters the run.
 */
#include "agents/approvals/worded_answer.h"

#include "agents/approvals/option_matcher.h"
#include "agents/approvals/request_lines.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/agreement.h"
#include "language/deed_wish.h"
#include "language/free_words.h"
#include "language/intent_json.h"
#include "language/intent_parser.h"
#include "language/leaning_words.h"
#include "language/sentences/phrasing.h"
#include "language/vocabulary/agents.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/conversation.h"
#include "language/words.h"
#include "language/words_of_text.h"
#include "model/jobs/risk_classifier.h"

namespace vebo {

namespace {

using Kind = PermissionReply::Kind;

/// "What does the agent want?"
bool asksWhatItWants(const Words &words) {
    static const sentences::Phrasing phrasing(
        "[che|cosa|che cosa] (vuole|vorrebbe|sta chiedendo|chiede|mi chiede) [fare] [l agente]",
        "what (does|did) (it|the agent|he|she) (want|need|ask) [to do|me|for]|what (is|s) (it|the "
        "agent|he|she) (asking|asking for|trying to do|about to do|going to do|waiting for)");
    return phrasing.fits(words);
}

/// "What is that about?", "repeat that"
bool asksAgain(const Words &words) {
    static const sentences::Phrasing phrasing(
        "[che|cosa|che cosa] devo (approvare|consentire)|(cosa|che cosa|che) (vuoi|devi) fare|"
        "di cosa si tratta|(quali|che) (sono|erano) le (opzioni|scelte|risposte)|(che|quali) "
        "(opzioni|scelte) (ho|ci sono)|tra cosa posso scegliere",
        "what (is|s) (it|this|that) about|(what|which) (request|command|permission) [is "
        "(it|that)]|allow what|for what|what (are|were) (the|my) (options|choices|answers) "
        "[again]|what can i choose [from]|(what|which) (options|choices) (do i have|are there)");
    return asksOnceMore(words) || asksWhatItWants(words) || phrasing.fits(words);
}

/// "Yes but later": nobody else is to answer that as if it had been settled.
bool mayAgree(const Words &words, const UserWords &said) {
    // A yes in a longer sentence is more likely part of other talk, so only up to six words get
    // the question back.
    constexpr int few = 6;
    const auto *ask = std::get_if<intent::Ask>(&said.intent);
    return ask && !ask->agent && words.count() <= few && !WordsOfText(said.text).onlyAsk() &&
           (words.holds(V::yes) || words.holds(V::always) || words.holds(V::confirm));
}

/// "No, wait": the answer is still to come.
bool holdsOn(const Words &words) {
    return words.wish(V::no).isOneOf(V::holdOn);
}

/// "Never mind", "cancel", "annulla": the agent is to do without. "Stop" ends its work.
bool leavesIt(const Words &words) {
    constexpr V::Phrase cancelling[] = {"cancel", "cancella"};
    // A "cancel" can come back as BackWish::stop as well, and only the words themselves tell it
    // from a real stop.
    const auto wish = wantedBack(words);
    return wish == BackWish::waveOff || wish == BackWish::undo || wish == BackWish::cancel ||
           (wish == BackWish::stop && words.containsAnyOf(cancelling));
}

AskBack takeYourTime() {
    return {localized("Fai con calma.", "Take your time."), SpeechKind::permission};
}

AskBack yesOrNo() {
    return {localized("È un sì? Di' «sì» o «no».", "Is that a yes? Say “yes” or “no”."),
            SpeechKind::permission};
}

// The checks run from the most cautious reading to the allowing one: a question, a pause, a
// refusal, and only then a yes. A yes can still end in a question back.
WordedAnswer toPermission(const PermissionRequest &request, const Words &words,
                          const UserWords &said) {
    // Words that aren't clearly meant for the request must ask what the agent wants. "What is that
    // about?" could be about anything, so it counts only when they are.
    if (said.areForThis() ? asksAgain(words) : asksWhatItWants(words))
        return OnceMore();
    if (!said.areForThis())
        return NoAnswer();
    // Comes before the refusal, as "no, wait" starts like one and would otherwise deny the
    // request.
    if (holdsOn(words))
        return takeYourTime();
    if (isOneOf<intent::Deny>(said.answer) || leavesIt(words))
        return PermissionReply{Kind::deny};
    const bool isForAlways = Agreement::agreesForGood(words);
    const bool isConfirmed = isOneOf<intent::Confirm>(said.answer);
    // None of the three kinds of yes was found. What is left is a no with an instruction after it,
    // a doubtful yes, or nothing.
    if (!isForAlways && !isConfirmed && !isOneOf<intent::Approve>(said.answer)) {
        constexpr V::Phrase no[] = {"no",         "nope",    "nah",    "not yet",
                                    "non ancora", "not now", "non ora"};
        // "No, use yarn", "not yet, run the tests first", and not "no wait, what is that"
        const Words instead = words.after(no);
        // For "no, use yarn" the rest is "use yarn", which goes to the agent with the refusal. For
        // "no wait, what is that" the rest only asks something once the "wait" is set aside, so
        // nothing is denied.
        if (!instead || !isOneOf<intent::Ask>(said.intent) ||
            WordsOfText(instead.wish(V::holdOn).written()).onlyAsk())
            return mayAgree(words, said) ? WordedAnswer(yesOrNo()) : NoAnswer();
        return PermissionReply{.kind = Kind::deny, .instead = instead.written()};
    }
    // What can't be read out in full always leads to a question back, even after a confirmation. A
    // request with a risk does so only after a plain yes, while a confirmation passes.
    if (!RequestLines::canBeSaid(request) || (!isConfirmed && RiskClassifier::assess(request))) {
        // The wish to allow it for good travels in the AskBack, since the next answer may be a
        // simple yes that no longer says "always".
        const bool isForGood = isForAlways && RequestLines::canConfirmForGood(request);
        return AskBack{RequestLines::askBack(request, isForGood), SpeechKind::permission,
                       isForGood};
    }
    return PermissionReply{isForAlways ? Kind::allowAlways : Kind::allow};
}

/// An order for Vebo has a time, a number or an object of its own: "timer 5 minutes", "weather in
/// Rome", "play Vivaldi", and not "weather" or "open the settings".
bool isWholeOrder(const UserWords &said, const Words &words) {
    if (words.count() < 2)
        return false;
    // Spaces at both ends make the search match whole words only, also at the start and the end of
    // the text.
    const QString all = ' ' + words.normalized() + ' ';
    const auto isOwn = [&](const QJsonValue &value) {
        const QString object = ' ' + Request(value.toString()).words().normalized() + ' ';
        // An empty value becomes two spaces, so only a longer text is looked for.
        const qsizetype place = object.size() > 2 ? all.indexOf(object) : -1;
        // The word just before the object decides. In " open the settings " the object starts at
        // 9, the text before it ends in "the", and so it isn't the order's own. In " play vivaldi
        // " that word is "play", and it is.
        const QString before = all.first(std::max<qsizetype>(place, 0)).section(' ', -1);
        return value.isDouble() ||
               (place >= 0 && !isOneOf(QStringView(before), V::definiteArticles));
    };
    const QJsonArray values = toJson(said.intent);
    // The search starts at the second value. A number among them is enough by itself, as in "timer
    // 5 minutes".
    return std::any_of(values.begin() + 1, values.end(), isOwn) || WordsOfText(said.text).onlyAsk();
}

/// Whether an agent may have asked for it, and not only Vebo. It has files, git and the network,
/// too.
bool mayBeForAgent(const UserWords &said, const Words &words, bool isExpected) {
    // An Ask that names an agent has its addressee already, so it isn't taken as an answer here.
    if (const auto *ask = std::get_if<intent::Ask>(&said.intent))
        return !ask->agent;
    // These count only when Vebo was listening for the answer. Otherwise the request must expect
    // such words, and they must not be a whole order.
    const bool isAgents =
        said.isBareAnswer() ||
        isOneOf<intent::ContinueSession, intent::Git, intent::NewFolder, intent::WebSearch>(
            said.intent);
    return (said.wereListenedFor && isAgents) || (isExpected && !isWholeOrder(said, words));
}

/// Beside options, a question or an order isn't one, unless it names an option. A brain, which
/// knows what is asked, can still hand it on.
bool isFreeAnswer(const UserWords &said, const Words &words, const QStringList &labels) {
    if (!said.areForThis())
        return false;
    const auto *task = std::get_if<intent::AgentTask>(&said.intent);
    // Counts even beside options, since it leaves the choice to the agent.
    if (task && !task->task) // "fai tu": the agent is to choose
        return true;
    // Only the first clause is judged, so an order further on in the sentence doesn't spoil an
    // answer.
    const auto isTalk = [](const Words &part) { // as it begins: "a red one, and make it bold"
        const QList<Clause> clauses = Clause::of(part.written());
        return !clauses.isEmpty() && DeedWish::of(clauses.first()) == DeedWish::talk;
    };
    const WordsOfText own(said.text);
    const bool isNamed = std::ranges::any_of(
        labels, [&](const QString &label) { return own.hold(label); }); // "dark mode"
    // Without options any words may be the answer, provided that they were listened for.
    const bool takesAnyWords = said.wereListenedFor && labels.isEmpty();
    return mayBeForAgent(said, words, takesAnyWords || isNamed) &&
           (takesAnyWords || isTalk(words) ||
            isTalk(words.wish(V::aroundOptionNumbers)) || // "use the second one, but darker"
            (!own.onlyAsk() && isNamed));
}

AskBack whichOne() {
    return {localized("Quale? Di' il numero o il nome dell'opzione.",
                      "Which one? Say the option's number or name."),
            SpeechKind::clarification};
}

// Works on its own copy of the draft and returns it with one more answer. The branches go from
// refusals over stops and picked options to free words, so a later one may rely on the earlier
// ones not having matched.
WordedAnswer toQuestion(QuestionDraft draft, const Words &words, const UserWords &said) {
    const AgentQuestion question = *draft.current();
    const QString text = words.request().text();
    const QStringList labels = textsOf(question.options, &AgentQuestion::Option::label);
    const QStringList descriptions = textsOf(question.options, &AgentQuestion::Option::description);
    constexpr V::Phrase nothing[] = {"niente", "nulla", "nothing"};
    // Kept apart from isStop: a refusal can turn the question down, while a stop may be meant for
    // something else altogether.
    const bool isRefused = said.areForThis() && (isOneOf<intent::Deny>(said.answer) ||
                                                 leavesIt(words) || words.isOneOf(nothing));
    const bool isStop = isOneOf<intent::Cancel, intent::CancelAll>(said.answer);

    const QList<int> picks = OptionMatcher::match(text, labels, question.question);
    const bool isAsking = text.endsWith('?');
    // Naming an option with a question mark is no choice yet, so the user is asked to make one.
    if (isAsking && !picks.isEmpty()) // "SQLite?"
        return whichOne();
    // An option that was named wins over "wait", so this holds only without picks.
    if (picks.isEmpty() && holdsOn(words))
        return said.areForThis() ? WordedAnswer(takeYourTime()) : NoAnswer();
    // An option may itself be worded like a refusal. If exactly one matches, it is chosen; if the
    // words merely occur in a label, the agent gets them as they are. Only when neither is so does
    // the refusal deny the request.
    if (!isAsking && (isRefused || words.isOneOf(V::skipQuestion))) {
        if (picks.size() == 1)
            draft.chooseAll(picks);
        else if (OptionMatcher::countHolding(text, labels) >
                 0) // the agent knows whether it is meant
            draft.answer(text);
        else
            return PermissionReply{Kind::deny};
    } else if (!isAsking && question.multiSelect && words.isOneOf(V::doneChoosing) &&
               !(isStop && draft.picked.isEmpty())) { // "basta"
        draft.submit();
    } else if (isStop && picks.isEmpty() && said.areForThis() &&
               OptionMatcher::countHolding(text, labels) > 0) {
        draft.answer(text);
    } else if (isStop && (picks.isEmpty() || !said.areForThis())) {
        // Leaves the stop to whatever else can take it. A stop that picks an option and is meant
        // for this request goes on to be chosen.
        return NoAnswer();
    } else if (picks.size() == 1 || (question.multiSelect && !picks.isEmpty())) {
        // Several picks count only where several may be chosen. For a single choice they fall
        // through to the checks for unclear words.
        draft.chooseAll(picks);
    } else if (said.areForThis() && OptionMatcher::isUnclear(text, labels, question.question)) {
        draft.answer(text); // the agent knows what it has asked
    } else if (!labels.isEmpty() && isOneOf<intent::Approve, intent::Confirm>(said.answer)) {
        // A bare yes doesn't tell which option is meant. Without options it goes on and may be a
        // free answer.
        return whichOne();
    } else if (asksWhatItWants(words) || (said.areForThis() && asksAgain(words))) {
        return OnceMore();
    } else if (isFreeAnswer(said, words, labels) ||
               (said.areForThis() && !isAsking &&
                (OptionMatcher::countHolding(text, labels) > 0 || // "keep going"
                 OptionMatcher::countHolding(text, descriptions) == 1))) {
        draft.answer(text);
    } else {
        return NoAnswer();
    }
    return draft;
}

/// "Farm", "the other one", "both of them"
std::optional<NamedAnswer> whoseAnswer(const Words &named, const ParseContext &context) {
    using Whose = NamedAnswer::Whose;
    // Looked at before the names, so that "the other" isn't searched for among them.
    static const sentences::Phrasing other(
        "[e|ma|invece] [a|all|per|quell|l] [l|quell] (altro|altra) [invece]",
        "[and|but] [to|for] [the] other [one]");
    if (other.fits(named))
        return NamedAnswer{Whose::other};
    if (meansAll(named))
        return NamedAnswer{Whose::all};
    const auto names = rules::namesAlone(named.skip(V::placeWords), context);
    return names ? std::optional(NamedAnswer{Whose::named, *names}) : std::nullopt;
}

std::optional<NamedAnswer> namedAnswer(const UserWords &words, const ParseContext &context) {
    // Takes one split of the words. The names must stand alone and the rest must be a bare answer,
    // else the split is rejected. Everything but the text and the answer is kept from the original
    // words.
    const auto read = [&](const QString &answer, const Words &names) {
        std::optional<NamedAnswer> result = whoseAnswer(names, context);
        if (!result)
            return result;
        result->words = words;
        result->words.text = answer;
        result->words.answer = IntentParser::parse(answer, {.awaitingAnswer = true});
        return result->words.isBareAnswer() ? result : std::nullopt;
    };
    // These sentences hold no yes of their own, so a match is read as "ok" for the job they name.
    static const sentences::Patterns letting = [] { // "let farm install it"
        sentences::Patterns patterns;
        patterns.add("(lascia|lascialo|fallo) [fare] [a] {job}|{job} [lo] puo [pure] (farlo|fare)",
                     0);
        patterns.add("(let|allow) {job} [to] ({word} (it|that|this|them)|proceed|go (on|ahead))",
                     0);
        return patterns;
    }();
    const Request request(toldToSomebody(words.text).value_or(words.text));
    const Words said = request.words();
    std::optional<NamedAnswer> answer;
    // A question settles nothing, so it gives no answer even if it names a job.
    if (request.text().endsWith('?')) // "yes to farm?"
        return answer;
    letting.match(said, context, [&](int, const sentences::Found &found) {
        answer = read("ok", found["job"]);
        return answer.has_value();
    });
    // Tries every place to split, with the answer first and then with the names first. "Yes to
    // farm" splits after "yes"; "farm yes" fails that way round at the same place and succeeds the
    // other way. A single word can't be split and gives nothing.
    for (int cut = 1; !answer && cut < said.count(); ++cut) {
        answer = read(said.first(cut).written(), said.from(cut));
        if (!answer)
            answer = read(said.from(cut).written(), said.first(cut));
    }
    return answer;
}

} // namespace

QList<NamedAnswer> namedAnswers(const UserWords &words, const ParseContext &context) {
    // The whole is tried first, since cutting it into clauses could tear apart names that belong
    // to one answer.
    if (const auto whole = namedAnswer(words, context))
        return {*whole};
    QList<NamedAnswer> answers;
    for (const QStringView part : Clause::cut(words.text)) {
        UserWords said = words;
        said.text = part.toString();
        const auto answer = namedAnswer(said, context);
        // One part that is no answer voids the others, so that half a sentence is never acted on.
        if (!answer)
            return {};
        answers.append(*answer);
    }
    return answers;
}

// The run must have an open question with a draft, or else a permission request, as both are
// dereferenced unchecked.
WordedAnswer wordedAnswer(const RunViewModel &run, const UserWords &words) {
    const Request said(words.text);
    return run.currentQuestion() ? toQuestion(*run.draft(), said.words(), words)
                                 : toPermission(*run.permission(), said.words(), words);
}

// Expects a run with an open question, as its draft is dereferenced below.
std::optional<QuestionDraft> toldAnswer(const RunViewModel &run, const QString &words) {
    constexpr V::Phrase choosing[] = {"scegli", "tieni",   "usa",  "usare", "vai con",
                                      "choose", "go with", "keep", "pick",  "use"};
    const Request said(words);
    const WordedAnswer meant =
        wordedAnswer(run, {.text = words,
                           .intent = IntentParser::parse(words),
                           .answer = IntentParser::parse(words, {.awaitingAnswer = true}),
                           .place = UserWords::Place::last});
    // The words chose an option or were taken as a free answer, so the draft is ready.
    if (const auto *const draft = std::get_if<QuestionDraft>(&meant))
        return *draft;
    const bool mayAnswer = // "put it into a file", "use what the others use"
        FreeWords::pointBack(said.words()) || said.words().prefix(choosing) > 0;
    // Only words without any meaning for the question are given up, and only if they neither point
    // back nor start with a verb of choosing. A refusal or a question back also ends in the draft
    // below, with the words themselves as the answer.
    if (std::holds_alternative<NoAnswer>(meant) && !mayAnswer)
        return std::nullopt;
    QuestionDraft draft = *run.draft();
    draft.answer(words);
    return draft;
}

} // namespace vebo
