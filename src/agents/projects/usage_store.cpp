/*
 * Holds a usage ledger in memory and writes it whole to its file after each change. The file is
 * read once, on construction. The methods that count pass the clock's current date to the ledger,
 * then changed() saves it and tells the listener.
 */
#include "agents/projects/usage_store.h"

#include "base/vebo_files.h"

namespace vebo {

namespace {

UsageLedger load(const QString &path) {
    const auto document = VeboFiles::load(path);
    if (!document)
        return {};
    const auto ledger = UsageLedger::fromJson(document->object());
    // Has to happen now, as the next change saves to the same path.
    if (!ledger)
        VeboFiles::setAside(path);
    return ledger.value_or(UsageLedger());
}

} // namespace

UsageStore::UsageStore(const QString &path, Clock &clock)
    : path_(path)
    , clock_(clock)
    , ledger_(load(path)) {}

void UsageStore::countJob() {
    ledger_.countJob(clock_.now().date());
    changed();
}

void UsageStore::record(const JobUsage &usage) {
    ledger_.record(usage, clock_.now().date());
    changed();
}

void UsageStore::update(const UsageLimit &limit) {
    ledger_.setLimit(limit);
    changed();
}

void UsageStore::changed() {
    // A failure is logged there; the counts stay in memory for the next time.
    (void)VeboFiles::save(QJsonDocument(ledger_.toJson()), path_);
    if (onChange)
        onChange();
}

} // namespace vebo
