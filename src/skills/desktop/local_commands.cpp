/*
 * Carries out what the user asks of programs, windows, the browser, media keys and folders. A
 * spoken name is looked up in the catalog, while “this window” and the browser's keys go by the
 * window in front; the work itself is passed to the desktop's services or to the app and folder
 * commands. For quitting, find() settles which windows are meant, and perform() then keeps to that
 * choice. Opening or switching to a program leaves a record with a deadline, which openedWindow()
 * reads to wait before something is written there.
 */
#include "skills/desktop/local_commands.h"

#include <QFileInfo>

#include "base/text.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/computer.h"
#include "language/words.h"
#include "platform/desktop_limits.h"
#include "skills/desktop/app_commands.h"
#include "skills/desktop/failure_text.h"
#include "skills/desktop/folder_commands.h"
#include "skills/media_toast.h"

namespace vebo {

namespace {

using Command = Task<Result<Toast>>;
using DesktopLimits::Ability;

// Page and toast are taken by value: callers pass temporaries, and a reference to one could dangle
// once the coroutine is suspended.
Command openPage(Desktop &desktop, QUrl page, Toast toast) {
    // The sentence about the browser is used only for notFound; any other error gets the general
    // one from failureText().
    CO_TRY(explained(co_await desktop.applications->open(page),
                     localized("Non trovo nessun browser.", "I can't find a browser.")));
    co_return toast;
}

/// On Wayland the first window that Vebo knows may lie behind the one that the user means.
Result<AppWindow> frontWindow(const Desktop &desktop) {
    // Where keys can't be pressed, the window in front isn't trusted either. So this also stops
    // closing “this window”, arranging it and the browser's commands.
    if (!DesktopLimits::allows(Ability::pressKeys))
        return DesktopLimits::refusal(Ability::otherWindows);
    const auto windows = desktop.windows->list();
    // The list is read as running from front to back, so the first visible window is the front
    // one.
    const auto front = std::ranges::find_if(windows, &AppWindow::isVisible);
    if (front == windows.end())
        return failure(Error::Code::notFound,
                       localized("Non c'è nessuna finestra aperta.", "There's no open window."));
    return *front;
}

/// What a program understands by its pages and tabs; nothing where the keys may do something else.
std::optional<QKeyCombination> keys(BrowserAction action, const AppCatalog &catalog,
                                    const AppWindow &window) {
    const bool isBrowser = catalog.isOf(window, "WebBrowser");
    const bool hasPages = isBrowser || catalog.isOf(window, "FileManager");
    const bool isTerminal = catalog.isOf(window, "TerminalEmulator");
    const auto onlyIf = [](bool isKnown, QKeyCombination combination) {
        return isKnown ? std::optional(combination) : std::nullopt;
    };
    switch (action) {
    case BrowserAction::newTab:
        // In a terminal, plain Ctrl+T and Ctrl+W go to the shell, where Ctrl+W commonly deletes a
        // word, so its tabs need Shift as well.
        return isTerminal ? Qt::CTRL | Qt::SHIFT | Qt::Key_T
                          : onlyIf(hasPages, Qt::CTRL | Qt::Key_T);
    // The one action with keys for every kind of program, so fits() accepts it whenever there is a
    // front window.
    case BrowserAction::closeTab: // what it holds: a page, a document, a shell
        return isTerminal ? Qt::CTRL | Qt::SHIFT | Qt::Key_W : Qt::CTRL | Qt::Key_W;
    // Browsers only: in a terminal the same keys would open a new tab, as above.
    case BrowserAction::reopenTab:
        return onlyIf(isBrowser, Qt::CTRL | Qt::SHIFT | Qt::Key_T);
    case BrowserAction::back:
        return onlyIf(hasPages, Qt::ALT | Qt::Key_Left);
    case BrowserAction::forward:
        return onlyIf(hasPages, Qt::ALT | Qt::Key_Right);
    case BrowserAction::reload:
        return onlyIf(hasPages, isBrowser ? Qt::CTRL | Qt::Key_R : Qt::Key_F5);
    }
}

// Being an unexpected, it converts to a Result of whatever type the caller returns.
std::unexpected<Error> unknown(const QString &program) {
    return failure(Error::Code::notFound,
                   localized("Non trovo %1.", "I can't find %1.").arg(program));
}

bool isFrontWindow(const QString &name) {
    return isOneOf(TextNormalizer::normalize(name), V::frontWindow);
}

} // namespace

// All three are kept as references and must outlive this object, which in turn must outlive the
// commands it has started, as their coroutines use its members.
LocalCommands::LocalCommands(SkillIO &io, Desktop &desktop, const AppCatalog &catalog)
    : io_(io)
    , desktop_(desktop)
    , catalog_(catalog) {}

std::optional<AppEntry> LocalCommands::program(const QString &name,
                                               const QList<AppWindow> &windows) const {
    return catalog_.find(TextNormalizer::normalize(name), windows);
}

// “This window” counts as known even if none is open; that comes out only in windowsMeant().
bool LocalCommands::knows(const QString &app) const {
    return isFrontWindow(app) || program(app);
}

// Looks at the front window alone. False doesn't mean that perform() would fail: a new tab can
// still go to a browser further back.
bool LocalCommands::fits(const deed::Browser &deed) const {
    const auto front = frontWindow(desktop_);
    return front && keys(deed.action, catalog_, *front);
}

std::expected<deed::OpenApp, DeedOutcome> LocalCommands::find(const deed::OpenApp &wish,
                                                              const QString & /*said*/) const {
    // The spoken name is replaced by the catalog's, so the later perform() looks up the program by
    // its proper name.
    if (const auto app = program(wish.app, desktop_.windows->list()))
        return deed::OpenApp{app->name};
    const Error error = unknown(wish.app).error();
    return std::unexpected(io_.failed(error.message, error.code));
}

// The deed returned holds the windows' identifiers. When it is handed to perform(), those same
// windows are closed, even if another has come to the front since.
std::expected<deed::QuitApp, DeedOutcome> LocalCommands::find(const deed::QuitApp &wish,
                                                              const QString & /*said*/) const {
    if (const auto found = windowsMeant(wish))
        return *found;
    else
        return std::unexpected(io_.failed(found.error().message, found.error().code));
}

Result<deed::QuitApp> LocalCommands::windowsMeant(const deed::QuitApp &wish) const {
    // Already settled by an earlier call, so nothing is looked up again.
    if (!wish.found.identifiers.isEmpty())
        return wish;
    if (isFrontWindow(wish.app)) {
        const AppWindow front = TRY(frontWindow(desktop_));
        // The quoted title takes the place of the program's name, so the toast reads “Closing the
        // window “Letter””.
        return deed::QuitApp{localized("la finestra «%1»", "the window “%1”").arg(front.title),
                             {{QString::number(front.id)}}};
    }
    const auto app = program(wish.app, desktop_.windows->list());
    if (!app)
        return unknown(wish.app);
    const QList<AppWindow> windows = TRY(AppCommands::openWindows(desktop_, *app));
    deed::QuitApp found{app->name};
    // Identifiers travel as decimal text, 42 as “42”, and perform() turns them back into numbers.
    for (const AppWindow &window : windows)
        found.found.identifiers += QString::number(window.id);
    return found;
}

// Not a coroutine itself: it returns the command's own task, or a finished one holding the error,
// so callers can await either alike. The command gets its own copy of the program's entry.
LocalCommands::Command LocalCommands::with(const QString &name, AppCommand command,
                                           const QList<AppWindow> &windows) {
    if (const auto app = program(name, windows))
        return command(desktop_, *app);
    return ready<Result<Toast>>(unknown(name));
}

// Name and windows are taken by value, since they are used after the caller's deed may be gone.
LocalCommands::Command LocalCommands::open(QString name, AppCommand command,
                                           QList<AppWindow> windows) {
    if (const auto app = program(name, windows))
        opened_ = {*app, clock_.uptime() + 5s};
    Result<Toast> outcome = co_await with(name, command, windows);
    // Without this, openedWindow() would wait for a window that isn't coming. It also drops the
    // record of an earlier program when the new name is unknown.
    if (!outcome)
        opened_.reset();
    co_return outcome;
}

Task<> LocalCommands::openedWindow() {
    const auto isInFront = [this] {
        const auto windows = desktop_.windows->list();
        return !windows.isEmpty() && isWindowOf(windows.first(), opened_->app);
    };
    // The record is tested first in each round, because isInFront() dereferences it and a failed
    // opening may clear it during the pause. It stays set after the window has come; once the
    // deadline has passed, later calls return at once.
    while (opened_ && clock_.uptime() < opened_->patience && !isInFront())
        co_await clock_.pause(50ms);
}

LocalCommands::Command LocalCommands::perform(const deed::OpenApp &deed) {
    // No windows are given, so the lookup doesn't favour a program that is already running, unlike
    // switching below.
    return open(deed.app, AppCommands::open, {});
}

LocalCommands::Command LocalCommands::perform(const deed::SwitchToApp &deed) {
    return open(deed.app, AppCommands::switchTo, desktop_.windows->list());
}

LocalCommands::Command LocalCommands::perform(deed::QuitApp wish) {
    const deed::QuitApp deed = CO_TRY(windowsMeant(wish));
    // The windows are only asked, and nothing waits for them to go; hence the toast says “Closing”
    // and not “Closed”.
    for (const QString &window : deed.found.identifiers)
        desktop_.windows->close(window.toUInt());
    // Looked up only for the toast. A deed for a single window carries its title here, which need
    // not name a program, and then the toast has no path.
    const auto app = program(deed.app);
    co_return Toast{localized("Chiudo %1", "Closing %1").arg(deed.app), "checkmark",
                    app ? std::optional(app->path) : std::nullopt};
}

LocalCommands::Command LocalCommands::perform(const deed::HideApp &deed) {
    return with(deed.app, AppCommands::hide, desktop_.windows->list());
}

LocalCommands::Command LocalCommands::perform(const deed::OpenURL &deed) {
    QString host = deed.url.host();
    host = host.startsWith("www.") ? host.sliced(4) : host;
    return openPage(desktop_, deed.url,
                    {localized("Apro %1", "Opening %1").arg(host), "arrow.up.forward.app"});
}

LocalCommands::Command LocalCommands::searchFor(const QString &query, const char *address) {
    const QString text = localized("Cerco %1", "Searching for %1").arg(query);
    // The query is encoded before it is joined to the address: “a&b” becomes “a%26b”, where a bare
    // “&” would end the parameter and cut the search short.
    return openPage(desktop_, QUrl::fromEncoded(address + QUrl::toPercentEncoding(query)),
                    {text, "magnifyingglass"});
}

LocalCommands::Command LocalCommands::perform(const deed::WebSearch &deed) {
    return searchFor(deed.query, "https://www.google.com/search?q=");
}

LocalCommands::Command LocalCommands::perform(const deed::YoutubeSearch &deed) {
    return searchFor(deed.query, "https://www.youtube.com/results?search_query=");
}

/// The program in front is meant. Only a new tab may also be for the browser behind it.
LocalCommands::Command LocalCommands::perform(deed::Browser deed) {
    const quint32 front = CO_TRY(frontWindow(desktop_)).id;
    const auto windows = desktop_.windows->list();
    auto meant = std::ranges::find(windows, front, &AppWindow::id);
    const bool opensOne =
        deed.action == BrowserAction::newTab || deed.action == BrowserAction::reopenTab;
    // With an editor in front, a new tab goes to the first browser in the list. A terminal or file
    // manager has keys for a new tab and keeps it, but reopening one passes to the browser from
    // there too.
    if (opensOne && !keys(deed.action, catalog_, *meant))
        meant = std::ranges::find_if(
            windows, [&](const AppWindow &other) { return catalog_.isOf(other, "WebBrowser"); });
    if (meant == windows.end())
        co_return failure(Error::Code::notFound,
                          localized("Nessun browser è aperto.", "No browser is open."));
    // Worked out again, since another window may be meant by now. What is refused here is going
    // back, forward or reloading in a program without pages.
    const auto combination = keys(deed.action, catalog_, *meant);
    if (!combination)
        co_return failure(Error::Code::refused,
                          localized("Il programma davanti non ha pagine da sfogliare.",
                                    "The program in front has no pages to go through."));
    // Keys go to whichever window has the focus, so the one meant must come first; if that fails,
    // nothing is pressed, or the keys could land in another program.
    CO_TRY(explained(co_await desktop_.windows->activate(meant->id)));
    CO_TRY(explained(desktop_.keyboard->press(*combination)));
    co_return Toast();
}

LocalCommands::Command LocalCommands::perform(deed::Media deed) {
    CO_TRY(explained(co_await desktop_.music->pressAnywhere(deed.key),
                     localized("Non c'è niente in riproduzione.", "Nothing is playing.")));
    co_return mediaToast(deed.key);
}

LocalCommands::Command LocalCommands::perform(deed::Window deed) {
    const quint32 front = CO_TRY(frontWindow(desktop_)).id;
    // The window is given by its identifier, so it stays the one meant even if another comes
    // forward meanwhile. notFound is told as the lack of a second screen.
    CO_TRY(explained(co_await desktop_.windows->arrange(front, deed.action),
                     localized("C'è un solo schermo.", "There's only one screen.")));
    co_return Toast();
}

LocalCommands::Command LocalCommands::perform(deed::SettingsPane deed) {
    CO_TRY(explained(co_await desktop_.applications->openSettings(deed.page),
                     localized("Non trovo le impostazioni di questo computer.",
                               "I can't find this computer's settings.")));
    co_return Toast{localized("Apro le impostazioni", "Opening settings"), "gearshape.fill"};
}

LocalCommands::Command LocalCommands::perform(deed::LockScreen) {
    CO_TRY(explained(co_await desktop_.session->lock(),
                     localized("Non trovo niente che blocchi lo schermo.",
                               "I can't find anything that locks the screen.")));
    co_return Toast();
}

LocalCommands::Command LocalCommands::perform(deed::SleepDisplay) {
    CO_TRY(explained(
        co_await desktop_.session->sleepDisplay(),
        localized("Questo schermo non si può spegnere.", "This display can't be switched off.")));
    co_return Toast();
}

LocalCommands::Command LocalCommands::perform(const deed::OpenFolder &deed) {
    return seen(FolderCommands::open(desktop_, deed.folder));
}

/// The program that opens folders may start and show none.
LocalCommands::Command LocalCommands::seen(Command opening) {
    // Read before the opening is awaited, because a difference from this list is the sign that a
    // window has come up.
    const auto before = desktop_.windows->list();
    const Toast opened = CO_TRY(co_await opening);
    const QString folder = QFileInfo(opened.appPath.value_or(QString())).fileName();
    // If the folder is already in front, opening it again may change nothing in the list, and the
    // wait below would end in a false failure. For “/home/user/Downloads” the title has to contain
    // “Downloads”.
    const bool isOpen = !before.isEmpty() && before.first().title.contains(folder);
    // Where other windows can't be seen there is nothing to compare, so the toast is given
    // unchecked.
    if (isOpen || !DesktopLimits::allows(Ability::otherWindows))
        co_return opened;
    for (const milliseconds end = clock_.uptime() + 8s; clock_.uptime() < end;) {
        // Any change in the list within 8 seconds is enough; it isn't checked that the new window
        // shows this folder.
        if (desktop_.windows->list() != before)
            co_return opened;
        co_await clock_.pause(50ms);
    }
    // The path is dereferenced here, so an opening passed to seen() must give a toast that has
    // one, as FolderCommands::open() does.
    co_return failure(Error::Code::unavailable,
                      localized("Non vedo aprirsi nessuna finestra. La cartella è %1.",
                                "I can't see any window open. The folder is %1.")
                          .arg(*opened.appPath));
}

LocalCommands::Command LocalCommands::perform(const deed::NewFolder &) {
    return FolderCommands::makeFolder(desktop_);
}

LocalCommands::Command LocalCommands::perform(const deed::LastDownload &) {
    return FolderCommands::showLastDownload(desktop_);
}

LocalCommands::Command LocalCommands::perform(const deed::Screenshot &) {
    // The time comes from the same clock as the waits, and ends up in the picture's file name.
    return FolderCommands::takeScreenshot(desktop_, clock_.now());
}

} // namespace vebo
