#pragma once

#include <functional>

#include <QStringList>
#include <QUrl>

#include "base/error.h"
#include "base/task.h"

namespace vebo {

/// A program of the desktop's menu.
struct AppEntry {
    QString path;              ///< of its desktop entry
    QString name;              ///< as the menu shows it
    QStringList keys;          ///< what else people call it, also in other languages
    QStringList categories;    ///< as the menu sorts it: "Calculator", "WebBrowser"
    QStringList windowClasses; ///< by which its windows may be known
    QStringList
        genericNames; ///< what kind of program it is, which others may be too: "Text Editor"
    bool needsTerminal = false;
    /// What the desktop opens with it rather than with others: "text/plain".
    QStringList preferredFor = {};
};

/// The programs that are installed, started without a shell.
class Applications {
public:
    static std::unique_ptr<Applications> ofSystem();

    virtual ~Applications() = default;

    /// Applications were installed or removed.
    std::function<void()> onChange;

    virtual Task<QList<AppEntry>> list() = 0;
    virtual Task<Result<>> start(AppEntry application) = 0;

    /// A web page, a file or a folder, in the program that the user prefers for it.
    virtual Task<Result<>> open(QUrl document) = 0;
    /// Shows a file in its folder.
    virtual Task<Result<>> reveal(QString file) = 0;
    /// The desktop's settings, at a page such as "bluetooth" where there is one for it.
    virtual Task<Result<>> openSettings(QString page) = 0;
    /// A terminal window in which a program runs with these arguments, which no shell reads. It
    /// stays open when the program fails.
    virtual Task<Result<>> openTerminal(QString folder, QStringList command) = 0;
};

} // namespace vebo
