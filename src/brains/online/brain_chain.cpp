/*
 * Turns a wish and the brains that are ready into one ordered list of targets, to be tried from
 * the front. Free, command-line and paid targets are built apart, joined in an order that depends
 * on the mode, and followed by the local model. The caller's test is applied last, so it can drop
 * targets but not reorder them. No state is kept here between calls.
 */
#include "brains/online/brain_chain.h"

#include "brains/online/model_pick.h"
#include "model/providers/cli_brains.h"
#include "model/providers/provider_catalog.h"

namespace vebo::BrainChain {

namespace {

using Kind = BrainTarget::Kind;

constexpr qsizetype modelsPerProvider = 3;

QStringList freeProviders(const Wish &wish, const BrainAvailability &available) {
    QStringList providers = ProviderCatalog::laneOrder(wish.lane);
    // Unless the wish allows anybody, a provider that may log requests drops out, even when it is
    // ready.
    providers.removeIf([&](const QString &provider) {
        return !available.free.contains(provider) ||
               (wish.privacy != Privacy::anybody &&
                ProviderCatalog::entry(provider)->mayLogRequests);
    });
    // Position 0 needs no move, and -1 means that the last good one was filtered out above or is
    // not set, so it can't slip back in.
    if (const qsizetype place = providers.indexOf(wish.lastGood); place > 0)
        providers.move(place, 0);
    return providers;
}

/// The best model of every provider, then everybody's second, then their third.
QList<BrainTarget> freeTargets(const Wish &wish, const BrainAvailability &available) {
    const QStringList providers = freeProviders(wish, available);
    QList<QStringList> models;
    for (const QString &provider : providers)
        models.append(ProviderCatalog::models(wish.lane, *ProviderCatalog::entry(provider),
                                              available.free[provider], modelsPerProvider));
    QList<BrainTarget> targets;
    // The rank is the outer loop: with models A1, A2 and B1 the result is A1, B1, A2, so a failing
    // provider costs one attempt before another gets its turn.
    for (qsizetype rank = 0; rank < modelsPerProvider; ++rank)
        for (qsizetype i = 0; i < providers.size(); ++i)
            if (rank < models[i].size())
                targets.append({Kind::free, providers[i], models[i][rank]});
    return targets;
}

// Vision and thinking get the stronger model of the pair, and pro mode shifts the pair up by one.
BrainTarget claude(const Wish &wish) {
    const bool isHard = wish.lane == Lane::vision || wish.lane == Lane::think;
    if (wish.mode == BrainMode::pro)
        return {Kind::claude, {}, isHard ? "opus" : "sonnet"};
    return {Kind::claude, {}, isHard ? "sonnet" : "haiku"};
}

BrainTarget codex(const Wish &wish) {
    const bool isHard = wish.lane == Lane::vision || wish.lane == Lane::think;
    // In saver mode the effort stays low even for the hard lanes; only the model changes.
    if (wish.mode == BrainMode::saver)
        return {Kind::codex, {}, isHard ? "gpt-6-astra" : "gpt-6-luna", "low"};
    const char *effort = wish.lane == Lane::think    ? "high"
                         : wish.lane == Lane::vision ? "medium"
                                                     : "low";
    return {Kind::codex, {}, "gpt-6-astra", effort};
}

QList<BrainTarget> cliTargets(const Wish &wish, const BrainAvailability &available) {
    QList<BrainTarget> targets;
    for (const QString &id : available.cli)
        if (const CLIBrainSpec *spec = CLIBrains::spec(id);
            spec && spec->models.contains(wish.lane))
            targets.append({Kind::cli, id, spec->models[wish.lane]});
    return targets;
}

} // namespace

QList<BrainTarget> targets(const Wish &wish, const BrainAvailability &available,
                           const std::function<bool(const BrainTarget &)> &isUsable) {
    // This returns nothing at all, not even the local target when that is available.
    if (wish.privacy == Privacy::thisComputer)
        return {};
    const QList<BrainTarget> free = freeTargets(wish, available);
    const QList<BrainTarget> cli = cliTargets(wish, available);
    QList<BrainTarget> paid;
    if (available.claude)
        paid.append(claude(wish));
    if (available.codex)
        paid.append(codex(wish));

    // Only the ends change places: the command-line programs stay in the middle either way.
    QList<BrainTarget> targets =
        wish.mode == BrainMode::saver && !wish.bestFirst ? free + cli + paid : paid + cli + free;
    if (available.local)
        targets.append(BrainTarget{Kind::local});
    targets.removeIf(std::not_fn(isUsable));
    return targets;
}

} // namespace vebo::BrainChain
