#pragma once

#include <QJsonObject>

#include "base/enum_names.h"
#include "language/when.h"
#include "model/deeds/values.h"

namespace vebo {

/// The arguments of a tool call, read as generously as language models need it: numbers may stand
/// in texts, a moment in several fields. It knows which fields were read: a tool that has no use
/// for one that says something has not understood the call.
class ToolArgs {
public:
    /// `texts` are the names of those that hold a text, which may look like anything, and `request`
    /// is what the user has said.
    ToolArgs(QJsonObject values, QDateTime now, QStringList texts = {},
             const QString &request = {});

    const QDateTime &now() const { return now_; }

    /// Whether anything is said there. This is no reading.
    bool has(const QString &name) const;

    QJsonValue value(const QString &name) const;
    /// Never empty, and without space around it.
    std::optional<QString> string(const QString &name) const;
    /// Of a tool that has one parameter
    std::optional<QString> onlyText() const { return string(texts_.value(0)); }
    std::optional<int> integer(const QString &name) const;

    /// The value of that name, which must match exactly.
    template <typename Enum>
    std::optional<Enum> choice(const QString &name) const {
        const auto value = enumFromName<Enum>(textOf(values_[name]));
        return value ? (string(name), value) : value;
    }

    /// A length of time, whatever units it is told in: {"minutes": 20}, {"duration": "PT1H"},
    /// {"length": 3, "unit": "minutes"}. `name` is the field, and the unit of a bare number in it.
    std::optional<int> seconds(const QString &name) const;

    /// What all fields about time say together: {"date": "30/12/2026", "from": "9 pm", "to": …}.
    struct Times {
        std::optional<When> start, end;
        std::optional<When> former; ///< of what gets another time
    };
    /// Of what is there, a call may say both when it is and when it shall be. What is made is still
    /// to come; what is noted may have been, if the user tells it so, and what is asked about too.
    /// What is moved is looked for on the day that is named apart from its new hour or length.
    enum class Thing { made, noted, there, moved, asked };
    Times times(Thing thing = Thing::made) const;
    /// The day and the moment of something new. After midnight "tomorrow" stays so, as that may be
    /// the day which has just begun: whoever sets it asks.
    QString dayOf(const When &when) const;
    QString momentText(const When &when) const;
    /// Whether the user wants something again and again: brains often set the first time alone.
    Wanted wanted() const;
    /// Models are wrong about the year now and then.
    bool isPast(const When &when) const { return when.day && *when.day < now_.date(); }
    /// The day of that, or what the field says of several: "this week".
    std::optional<QString> day(const QString &name) const;
    /// Whether this field says a part of that.
    bool isOfTime(const QString &name) const;

    /// "genre: jazz" for each that says something and wasn't read.
    QStringList unread() const;

private:
    struct Field {
        QString name, text;
    };
    static QString textOf(const QJsonValue &value);
    QList<Field> fields() const;
    QString lengthIn(const Field &field) const;
    std::optional<When> unify(const QList<Field> &fields) const;
    std::optional<When> stillToCome(const When &when) const;
    bool namesPresentDay(const Field &field) const;

    QString request_;
    QJsonObject values_;
    QDateTime now_;
    QStringList texts_;
    std::optional<QDate> ownDay_; ///< the only one that the user has named
    mutable QStringList read_;
};

} // namespace vebo
