#pragma once

#include <QList>
#include <QObject>

#include "base/observable.h"
#include "base/text.h"

namespace vebo {

/// What the home page offers to do with one tap.
struct HomeSuggestion {
    Q_GADGET
    VEBO_SHOWN(QString, symbol)
    VEBO_SHOWN(QString, text)
    /// As if it had been said, and with "…" as its beginning. Empty to open the page of the brains.
    QString utterance;

    bool operator==(const HomeSuggestion &) const = default;
};

/// What the home page offers, and how it sums up the brains.
namespace HomeSuggestions {

struct Context {
    int hour = 0;
    int running = 0; ///< jobs that are not over
    bool hasUpperBrain = false;
    bool briefedToday = false;
    bool hasText = false; ///< that Vebo has written for the user
};

/// At most three.
QList<HomeSuggestion> pick(const Context &context, Language language);

struct Badge {
    QString text;
    bool ok = false; ///< an online brain can answer

    bool operator==(const Badge &) const = default;
};

Badge badge(bool claude, bool codex, int freeReady, Language language);

} // namespace HomeSuggestions

} // namespace vebo
