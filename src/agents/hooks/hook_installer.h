#pragma once

#include <QByteArray>

#include "base/error.h"

/// Vebo's entries among the hooks in the settings of `claude`. All else in the document stays; one
/// that can't be understood is an error.
namespace vebo::HookInstaller {

constexpr auto curl = "/usr/bin/curl";

/// Replaces any entries that an earlier Vebo has left.
Result<QByteArray> install(const QByteArray &settings, const QString &socket, const QString &token);
Result<QByteArray> uninstall(const QByteArray &settings);

bool isInstalled(const QByteArray &settings, const QString &socket, const QString &token);

} // namespace vebo::HookInstaller
