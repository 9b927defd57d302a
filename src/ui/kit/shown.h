#pragma once

#include <QObject>

/// A member of a gadget that QML reads under its name.
///
///     VEBO_SHOWN(QString, title)
#define VEBO_SHOWN(Type, name, ...)                                                                \
    Q_PROPERTY(Type name MEMBER name)                                                              \
public:                                                                                            \
    Type name{__VA_ARGS__};
