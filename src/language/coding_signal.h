#pragma once

#include <QStringView>

namespace vebo::CodingSignal {

/// Whether a request is about software work: code, builds, repositories, errors.
bool isCoding(QStringView text);

} // namespace vebo::CodingSignal
