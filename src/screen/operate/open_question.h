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
        QString window, text; ///< the text may be empty
    };
    std::optional<Found> in(const ScreenLook &look) const;

private:
    static QString placeOf(const AppWindow &window, const ScreenLook &look);

    Perception &eyes_;
    QSet<quint32> oldWindows_;
    QMap<QString, QSet<QString>> shown_; ///< buttons and lines of each window or page, at first
};

} // namespace vebo
