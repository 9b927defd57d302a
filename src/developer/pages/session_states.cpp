/*
 * Fills the model with invented projects, past sessions and a conversation, for the history page
 * and for the page that shows one session again. remember() lays the ground: the project and
 * conversation states call it first and then pick from what it stored, so the order of its lists
 * matters to them. rememberMuch() stands apart and puts a long list of its own in place.
 */
#include "developer/pages/named_states.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"

namespace vebo {

namespace {

// In seconds, the unit in which session() takes an age.
constexpr int hour = 60 * 60;

// The title serves as the id too, so two sessions are told apart just as far as their titles
// differ, and one without a title has an empty id. The age is counted back from now, which keeps
// "three hours ago" true whenever the state is set up.
SessionSummary session(AITarget agent, const QString &folder, const QString &title, int age) {
    return {.id = title,
            .target = agent,
            .cwd = "/home/anna/" + folder,
            .title = title,
            .updatedAt = QDateTime::currentDateTime().addSecs(-age)};
}

void remember(AppModel &model) {
    using enum AITarget;
    const QString orchard = localized("orto", "orchard");
    // Newest first, because the project takes its own time from the first entry. The second was
    // held in a worktree below the project's folder, and the third has no title.
    const QList<SessionSummary> ofOrchard{
        session(codex, orchard,
                localized("aggiungi i test che mancano per il carrello",
                          "add the tests that are missing for the basket"),
                200),
        session(claudeCode, orchard + "/.claude/worktrees/fix",
                localized("perché il totale è arrotondato due volte?",
                          "why is the total rounded twice?"),
                3 * hour),
        session(claudeCode, orchard, {}, 50 * hour),
    };
    const QList<SessionSummary> ofWebsite{
        session(claudeCode, "website",
                localized("riscrivi la pagina dei contatti in modo che si legga bene anche sul "
                          "telefono e…",
                          "rewrite the contact page so that it reads well on a phone too, and…"),
                26 * hour),
    };
    // The last project has neither sessions nor a time, to show an empty one beside the others.
    model.jobs().setProjects({{orchard, "/home/anna/" + orchard, ofOrchard, ofOrchard[0].updatedAt},
                              {"website", "/home/anna/website", ofWebsite, ofWebsite[0].updatedAt},
                              {"notes", "/home/anna/notes"}});
    model.jobs().setFocusProject(orchard);
}

void rememberMuch(AppModel &model) {
    QList<Project> projects;
    // The number is also the age in hours, so project-1 is the newest and project-15 the oldest.
    // Each holds the same session twice, with one id.
    for (int number = 1; number <= 15; ++number) {
        const QString name = QString("project-%1").arg(number);
        const SessionSummary one = session(AITarget::codex, name, "fix the tests", number * hour);
        projects += Project{name, one.cwd, {one, one}, one.updatedAt};
    }
    model.jobs().setProjects(projects);
}

void chooseProject(AppModel &model) {
    remember(model);
    // Projects are chosen by path, not by name, and there is none to choose before remember() has
    // run.
    model.jobs().setHistoryProject(model.jobs().projects().first().path);
}

QList<SessionEntry> entries() {
    using enum SessionEntry::Kind;
    return {
        {.kind = user,
         .text = localized("Perché il totale è arrotondato due volte?",
                           "Why is the total rounded twice?")},
        {.kind = assistant,
         .text = localized("Guardo prima i **test** che falliscono.",
                           "First I look at the **tests** that fail.")},
        {.kind = tools,
         .tools = {{"Read", "src/basket.py"}, {"Bash", "npm test"}, {"Read", "src/total.py"}}},
        {.kind = assistant,
         .text = localized("`total()` arrotonda ogni prezzo **e** la somma:\n\n"
                           "```diff\n- return round(sum(round(p) for p in prices))\n"
                           "+ return round(sum(prices))\n```\n\nOra lo fa solo alla fine.",
                           "`total()` rounds each price **and** the sum:\n\n"
                           "```diff\n- return round(sum(round(p) for p in prices))\n"
                           "+ return round(sum(prices))\n```\n\nNow it does so only at the end.")},
        {.kind = user, .text = localized("Grazie!", "Thank you!")},
    };
}

// Opens the second session of the first project, whose title is the question that entries() begins
// with. With no entries, `loading` alone tells a conversation still being fetched from an empty
// one.
void converse(AppModel &model, const QList<SessionEntry> &entries, bool loading = false) {
    remember(model);
    const SessionSummary session = model.jobs().projects().first().sessions[1];
    model.jobs().setConversation(OpenConversation{session, session.title, entries, loading});
}

void read(AppModel &model) {
    converse(model, entries());
}

void readMuch(AppModel &model) {
    QList<SessionEntry> all;
    // Thirty rounds of five entries make 150, and one more with thirty short lines ends the list.
    // That last entry names no kind and so keeps the default one.
    for (int turn = 0; turn < 30; ++turn)
        all += entries();
    all += SessionEntry{.text = localized("una riga\n", "a line\n").repeated(30)};
    converse(model, all);
}

void type(AppModel &model) {
    // The page is opened here, before composing is switched on, so that the typing starts on the
    // conversation page.
    read(model);
    model.notch().open(NotchPage::conversation);
    model.notch().setComposing(true);
}

} // namespace

std::vector<NamedState> sessionStates() {
    using enum NotchPage;
    return {
        pageState(history, "all", remember),
        pageState(history, "project", chooseProject),
        pageState(history, "many", rememberMuch),
        pageState(conversation, "short", read),
        pageState(conversation, "long", readMuch),
        {"page-conversation-typing", type},
        pageState(conversation, "loading", [](AppModel &model) { converse(model, {}, true); }),
        pageState(conversation, "empty", [](AppModel &model) { converse(model, {}); }),
    };
}

} // namespace vebo
