#pragma once

#include "platform/ui_node.h"
#include "platform/windows.h"
#include "screen/perceive/screen_look.h"

namespace vebo {

/// What a window holds, also out of sight
struct WindowContent {
    struct Chosen {
        QString name;
        QRectF place;
        const UINode *list; ///< that holds the row; null for a tick
    };

    const ScreenLook &look;
    QList<const UINode *> fields = {};
    QList<Chosen> chosen = {};
    const UINode *listInUse = nullptr; ///< it has the keyboard
    QList<TextBox> texts = {};
    QList<TextBox> told = {};                      ///< of the texts, as the program has them
    QMap<QString, std::optional<bool>> ticks = {}; ///< by name, and by that with its menu's
    QMap<QString, QStringList> shortcuts = {};
    QList<QRectF> dialogs = {}; ///< inside the window
    QList<QRectF> parts = {};   ///< pages and bars, which speak of what stands in them
    QList<QRectF> pages = {};
    bool isForm = true; ///< without commands or a page

    /// The picture shows most of what the program tells, too.
    void addText(TextBox text);
    /// What is selected in other lists, such as the places beside the files, isn't meant, nor is it
    /// by a button in another row.
    QStringList chosenNames(const UIControl &touched) const;
    /// The innermost dialog around a place, or the whole window
    QRectF dialogAround(const QPointF &place, const QRectF &window) const;
    /// Its fields go with the step. Those of a program's own window tell of a folder or a zoom.
    QRectF formAround(const QPointF &place, const AppWindow &window) const;
    /// The words of a paragraph are in its place.
    void add(const UINode &node, const QRectF &place, const UINode *parent = nullptr,
             const QString &menu = {});
};

} // namespace vebo
