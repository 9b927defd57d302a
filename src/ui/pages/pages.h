/*
 * Answers QML's questions about a page given by name: whether it needs scrolling and which file
 * shows it. Both answers are static lookups without state.
 */
#pragma once

#include <QtQmlIntegration>

#include "base/enum_names.h"
#include "model/notch/notch_page.h"

namespace vebo {

/// What the views ask about a page, by its name.
class Pages : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    // The name must be that of a NotchPage value, as there is no fallback here.
    Q_INVOKABLE static bool needsScroll(const QString &page) {
        return vebo::needsScroll(enumFromName<NotchPage>(page).value());
    }
    /// The file of its view.
    Q_INVOKABLE static QString view(const QString &page) {
        static const QMap<QString, QString> views{
            {"home", "HomePage.qml"},
            {"jobs", "JobsPage.qml"},
            {"files", "FilesPage.qml"},
            {"diff", "DiffPage.qml"},
            {"reply", "ReplyPage.qml"},
            {"result", "ResultPage.qml"},
            {"music", "../music/MusicPage.qml"},
            {"history", "../sessions/HistoryPage.qml"},
            {"conversation", "../sessions/ConversationPage.qml"},
        };
        // Pages missing from the map share the general view of rows, so a page with a view of its
        // own needs an entry above.
        return views.value(page, "../settings/RowsPage.qml");
    }
};

} // namespace vebo
