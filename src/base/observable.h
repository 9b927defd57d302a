#pragma once

#include <QObject>

/// A property with its getter, setter and signal in one line of a QObject class that has a signal
/// `changed()`. Setting it to the value that it has does nothing.
///
///     VEBO_OBSERVABLE(bool, isListening, setIsListening, false)
#define VEBO_OBSERVABLE(Type, name, setName, initial)                                              \
public:                                                                                            \
    Q_PROPERTY(Type name READ name WRITE setName NOTIFY name##Changed)                             \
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
