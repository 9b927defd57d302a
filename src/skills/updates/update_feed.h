#pragma once

#include "model/values/update_info.h"

/// The document "latest.json", which names the newest build.
namespace vebo::UpdateFeed {

/// The build option VEBO_UPDATE_FEED, if it is an https address. For trying things out, the
/// environment variable of that name may name one on this machine. Empty when there is no feed.
QUrl address(const QString &standIn = qEnvironmentVariable("VEBO_UPDATE_FEED"));

/// The number of this build: the build option VEBO_BUILD.
qint64 currentBuild();

/// Nothing when a field is missing or of the wrong kind.
std::optional<UpdateInfo> parse(const QByteArray &document);

} // namespace vebo::UpdateFeed
