/*
 * Finds out which brains are ready and keeps one status for each. A refresh looks for the
 * command-line programs and stored keys first, then probes Codex and Claude while it lists the
 * models of keyless providers. Statuses can also be set from outside between refreshes, and two of
 * them, a signed-out program and an invalid key, outlast a refresh. Every change of status ends in
 * onChange, and availability() condenses the statuses into what a chain can be built from.
 */
#include "brains/online/brain_health.h"

#include "base/log.h"
#include "base/text.h"
#include "brains/online/provider_keys.h"
#include "brains/online/upper_backend.h"
#include "model/providers/cli_brains.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "system/process/cli_environment.h"
#include "system/process/process_runner.h"

namespace vebo {

namespace {

using State = BrainStatus::State;

// Sends a real, tiny request, as an installed program may still be signed out or blocked.
Task<BrainStatus> askClaude(Clock &clock, Language language) {
    if ((co_await CLIEnvironment::find("claude")).isEmpty())
        co_return BrainStatus{State::notInstalled};
    // Two layers come back: the outer one is empty when the 30 seconds ran out, the inner one
    // holds the reply or the backend's error.
    const auto answer = co_await withTimeLimit(
        clock, 30s,
        claudeBackend("haiku", language)("Reply with: ok", {{.content = "ok?"}}, 16,
                                         [](const QString &) {}));
    if (!answer)
        co_return BrainStatus{State::blocked, Text{"non risponde", "no answer"}.in(language)};
    if (*answer)
        co_return BrainStatus{State::ready};
    const UpperError &error = answer->error();
    // Who is let in as far as that is signed in.
    if (error.kind == UpperError::Kind::http || error.kind == UpperError::Kind::silent)
        co_return BrainStatus{State::ready};
    // A blocked program counts as signed out on status 401 or when its message speaks of a login;
    // otherwise the message is kept as the reason that the user reads.
    const bool isSignedOut =
        error.kind == UpperError::Kind::blocked &&
        (error.status == 401 || error.message.contains("login", Qt::CaseInsensitive) ||
         error.message.contains("not logged", Qt::CaseInsensitive));
    co_return isSignedOut ? BrainStatus{State::signedOut}
                          : BrainStatus{State::blocked, error.message};
}

Task<BrainStatus> askCodex() {
    const QString codex = co_await CLIEnvironment::find("codex");
    if (codex.isEmpty())
        co_return BrainStatus{State::notInstalled};
    // Only the exit status counts: 0 means signed in, anything else signed out.
    const ProcessResult result = co_await ProcessRunner::run(codex, {"login", "status"}, {}, 15s);
    co_return BrainStatus{result.status == 0 ? State::ready : State::signedOut};
}

} // namespace

// The hour starts when a refresh has ended, so two rounds of this loop can't overlap.
Task<> BrainHealth::refreshHourly() {
    while (true) {
        co_await refresh();
        co_await services_.clock.pause(1h);
    }
}

Task<> BrainHealth::refresh() {
    for (const CLIBrainSpec &program : CLIBrains::offered())
        co_await lookForProgram(program);
    lookForKeys();

    // The slots are local, so both completions must be awaited before the end: otherwise the
    // probes would lose their owner while still running.
    const Completion<> codex, claude;
    const TaskSlot codexProbe(complete(codex, probe(askCodex(), {BrainTarget::Kind::codex})));
    const TaskSlot claudeProbe(
        complete(claude, probe(askClaude(services_.clock, services_.settings.language()),
                               {BrainTarget::Kind::claude})));
    co_await listKeylessModels();
    co_await codex;
    co_await claude;
}

/// Each counts as soon as it ends.
Task<> BrainHealth::probe(Task<BrainStatus> status, BrainTarget program) {
    const BrainStatus found = co_await status;
    qCInfo(upperLog) << "health:" << program.providerKey() << enumName(found.state);
    setStatus(program, found);
}

// The spec is taken by value, since a reference might not outlive the wait inside.
Task<> BrainHealth::lookForProgram(CLIBrainSpec program) {
    const bool isInstalled = !(co_await CLIEnvironment::find(program.binary)).isEmpty();
    // Looked up after the wait, so that no reference into the map is held while other code may
    // change it.
    BrainStatus &status = statuses_.cli[program.id];
    // Finding the binary says nothing about the login. Only setStatus() can lift a signed-out
    // state.
    if (status.state != State::signedOut) // until the user signs in again
        status = {isInstalled ? State::ready : State::notInstalled};
    onChange();
}

void BrainHealth::lookForKeys() {
    for (const ProviderEntry &entry : ProviderCatalog::all()) {
        BrainStatus &status = statuses_.free[entry.id];
        // The rejected key may still be stored and would make the provider look ready again, so
        // the state stays until setStatus() replaces it.
        if (status.state == State::invalidKey) // until there is another one
            continue;
        const bool canAsk =
            entry.setup == SetupEase::keyless || !services_.storedKey(entry.id).isEmpty();
        status = {canAsk ? State::ready : State::missing};
    }
    onChange();
}

Task<> BrainHealth::listKeylessModels() {
    for (const ProviderEntry &entry : ProviderCatalog::all()) {
        if (entry.setup != SetupEase::keyless)
            continue;
        const auto tested = co_await ProviderKeys::test(services_.http, entry, {});
        if (!tested || tested->models.isEmpty()) // the old list is better than none
            continue;
        // Read anew after the wait, so that lists changed in the meantime are not overwritten with
        // old ones.
        StringLists models = services_.settings.freeModels();
        models[entry.id] = tested->models;
        services_.settings.setFreeModels(models);
    }
}

BrainAvailability BrainHealth::availability(bool localReady) const {
    BrainAvailability available{.claude = statuses_.claude.isReady(),
                                .codex = statuses_.codex.isReady(),
                                .local = localReady};
    // A ready provider without a stored list still gets an entry, with an empty list, and so
    // counts as an online brain.
    for (auto free = statuses_.free.begin(); free != statuses_.free.end(); ++free)
        if (free->isReady())
            available.free[free.key()] = services_.settings.freeModels()[free.key()];
    for (auto cli = statuses_.cli.begin(); cli != statuses_.cli.end(); ++cli)
        if (cli->isReady())
            available.cli.append(cli.key());
    return available;
}

void BrainHealth::setStatus(const BrainTarget &target, const BrainStatus &status) {
    using Kind = BrainTarget::Kind;
    auto &others = target.kind == Kind::free ? statuses_.free : statuses_.cli;
    // The last branch alone touches `others`, so a status of claude or codex leaves no stray entry
    // in a map.
    BrainStatus &known = target.kind == Kind::claude  ? statuses_.claude
                         : target.kind == Kind::codex ? statuses_.codex
                                                      : others[target.provider];
    known = status;
    onChange();
}

} // namespace vebo
