/*
 * Puts the questions from the command line to the online brains, one after the other, and prints
 * the sentences as they arrive. main() starts the work as a coroutine and then runs Qt's event
 * loop, which the network needs; run() ends that loop with the exit code. The keys are loaded and
 * the health is refreshed before the first question, since both bear on who can be asked. One
 * UpperBrain serves all questions.
 */
#include <cstdio>

#include <QCoreApplication>

#include "base/vebo_files.h"
#include "brains/context_snapshot.h"
#include "brains/lane_picker.h"
#include "brains/online/brain_health.h"
#include "brains/online/brain_rows.h"
#include "brains/online/provider_http.h"
#include "brains/online/upper_brain.h"
#include "language/coding_signal.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "platform/system_keychain.h"

using namespace vebo;

namespace {

const char usage[] = R"(vebo-ask QUESTION…
Asks the online brains as Vebo does, with the user's settings and keys. Several questions make one
conversation. The answers go to the standard output; who can be asked, and who is, to the other.
)";

void say(FILE *file, const QString &line) {
    // Output into a pipe or a file is buffered in blocks; without the flush, sentences would show
    // up late and out of step with the lines on the other stream.
    std::fprintf(file, "%s\n", qPrintable(line));
    std::fflush(file);
}

/// Gives the exit code.
Task<int> ask(Settings &settings, Clock &clock, QStringList questions) {
    ProviderHttp http;
    SystemKeychain keys(clock, providerKeyService);
    // A key is looked up when a service wants it, so this can be set up before the keys are
    // loaded. A missing one becomes an empty text.
    const OnlineServices services{settings, clock, http, [&keys](const QString &provider) {
                                      return keys.key(provider).value_or(QString());
                                  }};
    BrainHealth health(services);
    UpperBrain brain(services, health, VeboFiles::path("token-ledger.json"));
    brain.runner().onOutgoing = [](const QString &line) { say(stderr, line); };

    QStringList providers;
    for (const ProviderEntry &entry : ProviderCatalog::all())
        providers.append(entry.id);
    // This is reported but doesn't end the program.
    if (const auto loaded = co_await keys.load(providers); !loaded)
        say(stderr, "no keys: " + loaded.error().detail);
    co_await health.refresh();
    say(stderr, BrainRows::healthLines(health.statuses()).join('\n'));
    for (const QString &question : questions) {
        const Lane lane = LanePicker::lane(question, CodingSignal::isCoding(question));
        const ContextSnapshot context{.now = clock.now(), .language = settings.language()};
        const auto result =
            co_await brain.turn(question, {}, context.renderLive(), lane,
                                [](const QString &sentence) { say(stdout, sentence); });
        if (!result) {
            say(stderr, "no answer, or no more than a part of it");
            // The first failure ends the conversation; the questions after it aren't asked.
            co_return 1;
        }
        for (const BrainAction &action : result->actions)
            say(stdout, '[' + action.tool + ']');
    }
    co_return 0;
}

Task<> run(Task<int> work) {
    QCoreApplication::exit(co_await work);
}

} // namespace

int main(int argc, char **argv) {
    QCoreApplication application(argc, argv);
    const QStringList questions = application.arguments().sliced(1);
    if (questions.isEmpty() || questions.first().startsWith('-'))
        return std::fputs(usage, stderr), 2;
    SystemClock clock;
    // The slot holds the task while the event loop runs, and is destroyed before the clock that
    // the task uses.
    const TaskSlot task(run(ask(Settings::shared(), clock, questions)));
    return QCoreApplication::exec();
}
