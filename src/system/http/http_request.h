#pragma once

#include <QUrl>

#include "base/clock.h"

namespace vebo {

struct HttpRequest {
    QUrl url;
    QByteArray method = "GET";
    QList<std::pair<QByteArray, QByteArray>> headers;
    QByteArray body;
    milliseconds idleLimit = 30s; ///< the longest silence of the other side
};

} // namespace vebo
