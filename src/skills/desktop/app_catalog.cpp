#include "skills/desktop/app_catalog.h"

#include "base/text.h"
#include "language/fuzzy_matcher.h"
#include "language/project_names.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/files.h"
#include "language/words.h"

namespace vebo {

namespace {

/// What everybody calls the programs of a kind. A program is of that kind by all its categories.
struct Kind {
    QStringList categories;
    QStringList names;
    QString butNot = {};        ///< a category that makes it something else
    QString preferredType = {}; ///< the desktop's choice for it is the one that is meant
};

const QList<Kind> &kinds() {
    static const QList<Kind> all{
        {{"Calendar"}, {"calendario", "calendar"}},
        {{"Audio", "Player"}, {"musica", "music", "lettore musicale", "music player"}, "Video"},
        {{"Photography"}, {"foto", "photos"}},
        {{"Email"},
         {"posta", "mail", "email", "e mail", "posta elettronica"},
         {},
         "x-scheme-handler/mailto"},
        {{"WebBrowser"},
         {"browser", "web browser", "internet browser", "browser web", "internet"},
         {},
         "x-scheme-handler/http"},
        {{"TerminalEmulator"}, {"terminale", "terminal"}},
        {{"Settings"}, {"impostazioni", "settings"}, "HardwareSettings"},
        {{"Calculator"}, {"calcolatrice", "calculator"}},
        {{"TextEditor"},
         {"note", "notes", "editor", "text editor", "editor di testo", "blocco note", "notepad"},
         {},
         "text/plain"},
        {{"ContactManagement"},
         {"contatti", "rubrica", "contacts", "contact list", "address book"}},
        {{"FileManager"},
         {"file", "files", "gestore file", "gestore dei file", "file manager", "file explorer",
          "file browser"},
         {},
         "inode/directory"},
    };
    return all;
}

bool isOfKind(const AppEntry &app, const Kind &kind) {
    return !app.needsTerminal && !app.categories.contains(kind.butNot) &&
           std::ranges::all_of(kind.categories, [&](const QString &category) {
               return app.categories.contains(category);
           });
}

/// "Text Editor", which some programs are called; of "Calculator" people say "calc".
bool isKindInWords(const QString &name) {
    const QString words = TextNormalizer::normalize(name);
    return words.contains(' ') && std::ranges::any_of(kinds(), [&](const Kind &kind) {
               return kind.names.contains(words);
           });
}

/// "vs code" for "Visual Studio Code".
QString shortened(const QString &name) {
    const QStringList words = name.split(' ', Qt::SkipEmptyParts);
    QString initials;
    for (const QString &word : words.first(std::max<qsizetype>(words.size() - 1, 0)))
        initials += word.front();
    return initials.size() < 2 ? QString() : initials + ' ' + words.last();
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

/// Recognisers write a name that they don't know as words that sound like it.
static std::optional<AppEntry> findBySound(const QString &spoken, const QList<AppEntry> &apps) {
    constexpr double alike = 0.9;
    const auto place = ProjectNames::best(spoken, textsOf(apps, &AppEntry::name), alike);
    return place ? std::optional(apps[*place]) : std::nullopt;
}

std::optional<AppEntry> AppCatalog::find(const QString &spoken,
                                         const QList<AppWindow> &windows) const {
    const Request request(spoken);
    const Words name = request.words().trim(V::aroundPrograms);
    std::optional<AppEntry> found = findNamed(spoken, windows);
    if (!found && name)
        found = findNamed(name.normalized(), windows);
    return found ? found : findBySound(name ? name.normalized() : spoken, entries_);
}

std::optional<AppEntry> AppCatalog::findNamed(const QString &spoken,
                                              const QList<AppWindow> &windows) const {
    const Request request(spoken);
    const QString words = request.words().trim(V::aroundPrograms).normalized(); // "a text editor"
    const QString said = request.words().normalized();
    const FuzzyMatcher::Query query(spoken);
    const auto best = [&](const QStringList &names) {
        double score = 0;
        for (const QString &name : names)
            score = std::max(score, query.score(name));
        return score;
    };
    // Everyday words are heard right and said whole: "la porta" is no "posta", "the test" no
    // "testo", and "the process" no "word processor".
    const auto isSaidWhole = [&](const QString &kind) {
        constexpr double rightWord = 0.9;
        return FuzzyMatcher::similarity(words, TextNormalizer::normalize(kind)) >= rightWord ||
               query.score(kind) == 1 ||
               std::ranges::all_of(TextNormalizer::words(said), [&](const QString &word) {
                   return std::ranges::any_of(
                       TextNormalizer::words(kind), [&](const QString &other) {
                           return FuzzyMatcher::similarity(word, other) >= rightWord;
                       });
               });
    };
    // Of programs that fit equally well, the one that runs, then the one that is really called so,
    // then the one that the desktop prefers, then the one that describes itself so, then the one
    // whose name begins so, for a program file may belong to several, then the shorter name.
    using Rating = std::tuple<double, bool, bool, bool, bool, bool, qsizetype>;
    std::optional<AppEntry> found;
    Rating highest{0.8, false, false, false, false, false, std::numeric_limits<qsizetype>::min()};
    for (const AppEntry &app : entries_) {
        QStringList names = app.keys + QStringList(app.name), genericNames = app.genericNames;
        names.removeIf(
            [&](const QString &name) { return isKindInWords(name) && !isSaidWhole(name); });
        genericNames.removeIf([&](const QString &kind) { return !isSaidWhole(kind); });
        const double byName = best(names);
        const double byGenericName = best(genericNames);
        double score = std::max(byName, byGenericName);
        bool isPreferred = false;
        for (const Kind &kind : kinds()) {
            if (!isOfKind(app, kind) || !kind.names.contains(words))
                continue;
            score = 1;
            isPreferred = app.preferredFor.contains(kind.preferredType);
        }
        if (query.score(shortened(app.name)) == 1)
            score = 1;
        const bool isRunning = std::ranges::any_of(
            windows, [&](const AppWindow &window) { return isWindowOf(window, app); });
        const Rating rating{score,
                            isRunning,
                            byName == score,
                            isPreferred,
                            byGenericName == score,
                            TextNormalizer::normalize(app.name).startsWith(said),
                            -app.name.size()};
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
    QStringList names = textsOf(entries_, &AppEntry::name);
    names.removeDuplicates();
    return names.first(std::min<qsizetype>(names.size(), 150));
}

} // namespace vebo
