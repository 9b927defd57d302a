#pragma once

#include <QMap>
#include <QSet>

#include "screen/perceive/running_apps.h"
#include "screen/perceive/screen_look.h"

namespace vebo {

struct Perception;

/// Finds what a program still asks: in a dialog, or in what it draws within its own window. Only
/// what has come up since counts.
class OpenQuestion {
public:
    explicit OpenQuestion(Perception &eyes);

    void see(const ScreenLook &look);

    struct Found {
        QString window;
        QString text = {};      ///< it may be without words
        bool isCertain = false; ///< else a program may only be busy, or is meant to stay open
    };
    Task<std::optional<Found>> in(ScreenLook look) const;

    /// Vebo's own text is no question of the program's.
    void noteOwn(const QString &text) { own_ += text; }

private:
    Task<std::optional<Found>> inTerminal(AppWindow window, ScreenLook look) const;
    bool isOwn(const QString &line) const;
    static QString placeOf(const AppWindow &window, const ScreenLook &look);

    Perception &eyes_;
    QString own_;
    QSet<quint32> oldWindows_;
    QMap<QString, QSet<QString>> shown_; ///< buttons and lines of each window or page, at first
};

} // namespace vebo
