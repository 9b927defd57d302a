#include "skills/desktop/app_catalog.h"

#include "language/fuzzy_matcher.h"

namespace vebo {

namespace {

/// What everybody calls the programs of a kind. A program is of that kind by all its categories.
struct Kind {
    QStringList categories;
    QStringList names;
    QString butNot; ///< a category that makes it something else
};

const QList<Kind> &kinds() {
    static const QList<Kind> all{
        {{"Calendar"}, {"calendario", "calendar"}},
        {{"Audio", "Player"}, {"musica", "music"}, "Video"},
        {{"Photography"}, {"foto", "photos"}},
        {{"Email"}, {"posta", "mail"}},
        {{"WebBrowser"}, {"browser"}},
        {{"TerminalEmulator"}, {"terminale", "terminal"}},
        {{"Settings"}, {"impostazioni", "settings"}, "HardwareSettings"},
        {{"Calculator"}, {"calcolatrice", "calculator"}},
        {{"TextEditor"}, {"note", "notes"}},
        {{"FileManager"}, {"file", "files"}},
    };
    return all;
}

QStringList aliases(const QStringList &categories) {
    QStringList names;
    for (const Kind &kind : kinds())
        if (!categories.contains(kind.butNot) &&
            std::ranges::all_of(kind.categories,
                                [&](const QString &one) { return categories.contains(one); }))
            names += kind.names;
    return names;
}

} // namespace

AppCatalog::AppCatalog(Clock &clock, Applications &applications)
    : clock_(clock)
    , applications_(applications) {
    applications_.onChange = [this] { nextReload_ = clock_.after(5s, [this] { reload(); }); };
}

void AppCatalog::reload() {
    reading_.start(read());
}

Task<> AppCatalog::read() {
    entries_ = co_await applications_.list();
    if (onReload)
        onReload();
}

std::optional<AppEntry> AppCatalog::find(const QString &spoken) const {
    const FuzzyMatcher::Query query(spoken);
    const auto best = [&](const QStringList &names) {
        double score = 0;
        for (const QString &name : names)
            score = std::max(score, query.score(name));
        return score;
    };
    // Of programs that fit equally well, the one that is really called so, then the one that
    // describes itself so, then the shorter name.
    using Rating = std::tuple<double, bool, bool, qsizetype>;
    std::optional<AppEntry> found;
    Rating highest{0.8, false, false, std::numeric_limits<qsizetype>::min()};
    for (const AppEntry &app : entries_) {
        const double byName = best(app.keys + QStringList(app.name));
        const double byGenericName = best(app.genericNames);
        // Everyday words are heard right: "la porta" is no "posta".
        const double byAlias = best(aliases(app.categories));
        const double score = std::max({byName, byGenericName, byAlias < 0.85 ? 0 : byAlias});
        const Rating rating{score, byName == score, byGenericName == score, -app.name.size()};
        if (rating > highest) {
            highest = rating;
            found = app;
        }
    }
    return found;
}

bool AppCatalog::isOf(const AppWindow &window, const char *category) const {
    return std::ranges::any_of(entries_, [&](const AppEntry &app) {
        return app.categories.contains(QLatin1StringView(category)) && isWindowOf(window, app);
    });
}

QStringList AppCatalog::contextualNames() const {
    QStringList names;
    for (const AppEntry &app : entries_)
        names += app.name;
    names.removeDuplicates();
    return names.first(std::min<qsizetype>(names.size(), 150));
}

} // namespace vebo
