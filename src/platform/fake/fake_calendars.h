/*
 * Holds entries in a map and joins them into one iCalendar text when they are read; isThere only
 * sets what areShared() answers.
 */
#pragma once

#include "platform/calendars.h"

namespace vebo {

/// Calendars in memory: each entry with its identifier.
struct FakeCalendars : Calendars {
    bool isThere = false;
    QMap<QString, QByteArray> entries;
    std::optional<QByteArray> korganizer;

    bool areShared() const override { return isThere; }
    Task<Result<QByteArray>> read() override {
        co_return "BEGIN:VCALENDAR\r\nVERSION:2.0\r\n" + entries.values().join() +
            "END:VCALENDAR\r\n";
    }
    Task<Result<>> write(QString id, QByteArray entry) override {
        // The old entry goes first, since the new one is filed under its own UID line, not under
        // `id`: "UID:a1\r\n" gives "a1".
        entries.remove(id);
        if (!entry.isEmpty())
            entries[QString::fromUtf8(entry.mid(entry.indexOf("UID:") + 4)).section('\r', 0, 0)] =
                entry;
        co_return Result<>();
    }
    std::optional<QByteArray> ofKOrganizer() const override { return korganizer; }
};

} // namespace vebo
