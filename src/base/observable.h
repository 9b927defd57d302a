#pragma once

#include <optional>

#include <QObject>
#include <QVariant>

#include "base/enum_names.h"

/// A property with its getter, setter and signal in one line of a QObject class that has a signal
/// `changed()`. Setting it to the value that it has does nothing.
///
///     VEBO_OBSERVABLE(bool, isListening, setIsListening, false)
#define VEBO_OBSERVABLE(Type, name, setName, initial)                                              \
public:                                                                                            \
    Q_PROPERTY(Type name READ name WRITE setName NOTIFY name##Changed)                             \
    VEBO_OBSERVABLE_VALUE(Type, name, setName, initial)

/// The same for a type that QML does not know; it reads there as a `ViewType`, see toView(). The
/// getter for QML is a template so that only moc's file, which calls it, has to compile it.
///
///     VEBO_OBSERVABLE_AS(QString, NotchPage, page, setPage, NotchPage::home)
#define VEBO_OBSERVABLE_AS(ViewType, Type, name, setName, initial)                                 \
public:                                                                                            \
    Q_PROPERTY(ViewType name READ name##ForView NOTIFY name##Changed)                              \
    template <typename = void>                                                                     \
    ViewType name##ForView() const {                                                               \
        return toView(name##_);                                                                    \
    }                                                                                              \
    VEBO_OBSERVABLE_VALUE(Type, name, setName, initial)

/// A member of a gadget that QML reads under its name.
///
///     VEBO_SHOWN(QString, title)
#define VEBO_SHOWN(Type, name, ...)                                                                \
    Q_PROPERTY(Type name MEMBER name)                                                              \
public:                                                                                            \
    Type name{__VA_ARGS__};

/// A constant of a class that QML reads under its name.
///
///     VEBO_CONSTANT(QColor, red, 255, 69, 58)
#define VEBO_CONSTANT(Type, name, ...)                                                             \
    Q_PROPERTY(Type name MEMBER name CONSTANT)                                                     \
public:                                                                                            \
    static constexpr Type name{__VA_ARGS__};

#define VEBO_OBSERVABLE_VALUE(Type, name, setName, initial)                                        \
    const Type &name() const {                                                                     \
        return name##_;                                                                            \
    }                                                                                              \
    void setName(Type value) {                                                                     \
        if (name##_ == value)                                                                      \
            return;                                                                                \
        name##_ = std::move(value);                                                                \
        Q_EMIT name##Changed();                                                                    \
        Q_EMIT changed();                                                                          \
    }                                                                                              \
    Q_SIGNAL void name##Changed();                                                                 \
                                                                                                   \
private:                                                                                           \
    Type name##_ = initial;

namespace vebo {

template <typename T>
QVariant toView(const T &value) {
    return QVariant::fromValue(value);
}

/// An enumeration's value reads in QML as its name.
template <typename Enum>
    requires std::is_enum_v<Enum>
QString toView(const Enum &value) {
    return enumName(value);
}

template <typename T>
QVariantList toView(const QList<T> &values) {
    QVariantList list;
    for (const T &value : values)
        list += QVariant(toView(value));
    return list;
}

/// What is absent reads in QML as undefined.
template <typename T>
QVariant toView(const std::optional<T> &value) {
    return value ? QVariant(toView(*value)) : QVariant();
}

} // namespace vebo
