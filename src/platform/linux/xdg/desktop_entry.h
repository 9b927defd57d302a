#pragma once

#include <QHash>
#include <QStringList>
#include <QUrl>

namespace vebo {

/// One ".desktop" file: how a program is called, shown and started.
class DesktopEntry {
public:
    /// Without any value when there is no such file. Other files of this format have other groups.
    explicit DesktopEntry(const QString &path, const QString &group = "Desktop Entry");

    const QString &path() const { return path_; }
    /// `language` is a short code such as "it"; without a translation it is the plain value.
    QString value(const QString &key, const QString &language = {}) const;
    QStringList list(const QString &key) const;

    /// Some are made for certain desktops alone.
    bool isForThisDesktop() const;
    /// A program that is installed and stands in the menu of this desktop.
    bool isInMenu() const;

    /// The program and its arguments; empty when the entry starts nothing.
    QStringList command(const QUrl &document = {}) const;

private:
    QString path_;
    QHash<QString, QString> values_;
};

} // namespace vebo
