/*
 * Sets up an app model with an invented agent run, so that the jobs page can be shown in a known
 * condition. A run is made, fed the same course of work, and in nearly all states then halted by a
 * request for permission or by questions. The small functions that return requests are passed on
 * as functions and called when a state is set up, while state() joins run, work, request and an
 * optional half-given answer. The run has to hold its request before the draft of an answer can be
 * touched.
 */
#include "developer/pages/named_states.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"

namespace vebo {

namespace {

using Ask = std::function<PermissionRequest()>;

std::shared_ptr<RunViewModel> run(AITarget agent) {
    return std::make_shared<RunViewModel>(
        agent,
        localized("sistema i test e aggiungi quelli che mancano per il carrello",
                  "fix the tests and add those that are missing for the basket"),
        localized("Orto", "Orchard"));
}

// Feeds the run text, tool uses and a note in the order in which an agent would send them. The
// entries vary on purpose: a command too long for a short line, a tool with an empty detail, a
// note between two tools.
void work(RunViewModel &run) {
    run.apply(ai::Text{localized("Guardo prima i **test** che falliscono.",
                                 "First I look at the **tests** that fail.")});
    run.apply(ai::Tool{"Read", "tests/basket_test.py"});
    run.apply(ai::Tool{"Grep", "def total"});
    run.apply(ai::Tool{"Bash", "npm run test -- --watch=false --reporter=verbose "
                               "--coverage.enabled=false src/basket src/orders src/payments"});
    run.apply(ai::Note{localized("Il modello scelto è occupato: continuo con un altro.",
                                 "The chosen model is busy: I go on with another one.")});
    run.apply(ai::Tool{"WebFetch", "https://example.org/rounding"});
    run.apply(ai::Tool{"Edit", "src/basket.py"});
    run.apply(ai::Tool{"TodoWrite", ""});
    // This comes as a delta and no ai::Finished follows, so the run is left in the middle of its
    // work. The text holds a fenced diff besides bold words and inline code.
    run.apply(ai::TextDelta{
        localized("Il totale arrotondava **due volte**. Ora `total()` arrotonda solo alla fine:\n\n"
                  "```diff\n- return round(sum(round(p) for p in prices))\n"
                  "+ return round(sum(prices))\n```\n",
                  "The total was rounded **twice**. Now `total()` rounds only at the end:\n\n"
                  "```diff\n- return round(sum(round(p) for p in prices))\n"
                  "+ return round(sum(prices))\n```\n")});
}

// The plain case, on which longCommand() builds. The requests here can share the id "1", because a
// state applies just one of them to a run of its own.
PermissionRequest command() {
    return {.id = "1",
            .toolName = "Bash",
            .summary = "npm run test -- --watch=false",
            .detail = localized("Esegue i test una volta", "Runs the tests once"),
            .always = "Bash(npm run test)"};
}

PermissionRequest webPage() {
    return {.id = "1",
            .toolName = "WebFetch",
            .summary = "https://example.org/rounding",
            .detail = localized("Come si arrotonda?", "How is it rounded?"),
            .always = "WebFetch(domain:example.org)"};
}

// Keeps the tool, the detail and the rule of command() and swaps the summary: four lines, four
// times over, make 16 lines with indents and quotes.
PermissionRequest longCommand() {
    PermissionRequest request = command();
    request.summary = QString("for name in src/*; do\n    python3 -m pytest --quiet \"$name\"\n"
                              "    echo \"$name is done\" >> build/tests.log\ndone\n")
                          .repeated(4);
    return request;
}

// The change itself travels in `detail`, as a removed and an added line, while `summary` holds
// just the shortened path.
PermissionRequest edit() {
    return {.id = "1",
            .toolName = "Edit",
            .summary = "…/src/basket.py",
            .detail = "- return round(sum(round(p) for p in prices))\n+ return round(sum(prices))",
            .always = "Edit(//home/me/shop/a.ts)"};
}

// Has neither a detail nor a rule in `always`, unlike command(), so the request is shown with the
// bare command.
PermissionRequest destroy() {
    return {.id = "1",
            .toolName = "Bash",
            .summary = "sudo rm -rf /var/lib/orchard/cache",
            .always = QString()};
}

// Carries its rule in `retryRule` and leaves `always` null, which sets it apart from the other
// requests for a command.
PermissionRequest retry() {
    return {.id = "1",
            .toolName = "Bash",
            .summary = "npm install",
            .retryRule = "Bash(npm install)",
            .always = QString()};
}

PermissionRequest plan() {
    return {.id = "1",
            .toolName = "ExitPlanMode",
            .summary = localized("Il carrello", "The basket"),
            .plan = localized("# Il carrello\n\n1. Arrotondare **una volta**, alla fine\n"
                              "2. Un test per ogni valuta\n3. Togliere `legacy_total`\n\n"
                              "Non tocco gli ordini già fatti.\n\n"
                              "## Poi\n\n- La pagina del carrello\n- Le ricevute",
                              "# The basket\n\n1. Round **once**, at the end\n"
                              "2. A test for each currency\n3. Remove `legacy_total`\n\n"
                              "Orders that are made already stay as they are.\n\n"
                              "## Then\n\n- The page of the basket\n- The receipts")};
}

// Three copies of the plan, parted by blank lines so that each heading starts a block of its own.
// plan() has to fill `plan`, since it is dereferenced here.
PermissionRequest longPlan() {
    PermissionRequest request = plan();
    request.plan = (*request.plan + "\n\n").repeated(3);
    return request;
}

// The three options differ in what goes with them: a short description, an empty one, and one long
// enough to wrap. The parameter decides whether several of them may be chosen together.
AgentQuestion currency(bool severalMayBe) {
    return {
        .id = "currency",
        .header = localized("Valute", "Currencies"),
        .question = localized("Quali valute accetta il **carrello**?",
                              "Which currencies does the **basket** take?"),
        .options = {{"Euro", localized("Quella di oggi", "As it does today")},
                    {localized("Dollari", "Dollars"), ""},
                    {localized("Franchi svizzeri", "Swiss francs"),
                     localized("Si arrotonda a cinque centesimi, quindi il totale deve conoscere "
                               "la valuta e alcuni test cambiano",
                               "Sums end on five cents, so that the total has to know the "
                               "currency and some of the tests change")}},
        .multiSelect = severalMayBe};
}

// Gives no options and no header, so this question is left to be answered in words.
AgentQuestion name() {
    return {.id = "name",
            .question =
                localized("Come si chiama il nuovo modulo?", "What is the new module called?")};
}

// The list must not be empty, because the summary is taken from its first question.
PermissionRequest ask(const QList<AgentQuestion> &questions) {
    return {.id = "1",
            .toolName = "AskUserQuestion",
            .summary = questions.first().question,
            .questions = questions};
}

// Each line doubles the options, from 3 to 6 to 12. The doubles are equal in text, which is enough
// to show a long list.
PermissionRequest askAtLength() {
    AgentQuestion question = currency(false);
    question.options += question.options;
    question.options += question.options;
    return ask({question});
}

// The returned function holds copies of the agent, the request maker and the answer, so it can run
// long after this call. It makes a new run each time, and nothing of an earlier set-up is carried
// over.
NamedState state(const char *name, AITarget agent, const Ask &request,
                 const std::function<void(QuestionDraft &)> &answer = {}) {
    return {QString("run-") + name, [=](AppModel &model) {
                const auto asking = run(agent);
                work(*asking);
                asking->apply(request());
                if (answer) {
                    // The draft is copied, changed and handed back, as changes to the copy alone
                    // wouldn't reach the run. Dereferencing it relies on the request applied just
                    // before.
                    QuestionDraft draft = *asking->draft();
                    answer(draft);
                    asking->setDraft(draft);
                }
                // The chip takes its project from the run, so that the two agree, and it waits in
                // focus as the single running job.
                model.jobs().setJobChips({{.id = 1,
                                           .agent = agent,
                                           .project = asking->projectName(),
                                           .state = JobState::waiting,
                                           .focused = true}});
                model.jobs().setRunningCount(1);
                model.jobs().setRun(asking);
                model.notch().open(NotchPage::jobs);
            }};
}

} // namespace

std::vector<NamedState> runStates() {
    using enum AITarget;
    return {
        {"run-working",
         [](AppModel &model) {
             // The run goes into the model first and is then worked through the model's own
             // pointer, so its events arrive while the model already holds it.
             model.jobs().setRun(run(claudeCode));
             work(*model.jobs().run());
             model.jobs().setRunningCount(1);
             model.notch().open(NotchPage::jobs);
         }},
        state("asks-command", claudeCode, command),
        {"run-asks-whether-it-was-for-this",
         [](AppModel &model) {
             // Borrows the whole set-up of another state and then changes the run that it left in
             // the model. The other order would find no run from this state to change.
             state("asks-command", claudeCode, command).setUp(model);
             model.jobs().run()->setAsksAgain(true);
         }},
        state("asks-web-page", claudeCode, webPage),
        state("asks-long-command", claudeCode, longCommand),
        state("asks-edit", claudeCode, edit),
        state("asks-destructive", codex, destroy),
        state("asks-again", gemini, retry),
        state("asks-plan", claudeCode, plan),
        state("asks-long-plan", claudeCode, longPlan),
        state("asks-one", codex, [] { return ask({currency(false), name(), name()}); }),
        state(
            "asks-several", claudeCode, [] { return ask({name(), currency(true)}); },
            [](QuestionDraft &draft) {
                // The answers follow the order of the questions: words for name(), which has no
                // options, then options 0 and 2, the euro and the Swiss franc, for currency(true),
                // which takes several.
                draft.answer("money");
                draft.choose(0);
                draft.choose(2);
            }),
        state("asks-words", claudeCode, [] { return ask({name()}); }),
        state("asks-at-length", claudeCode, askAtLength),
    };
}

} // namespace vebo
