#pragma once

#include <QStringList>

namespace vebo {

/// A text may hold several things of which only some are meant: "the bins" of "wash the uniforms
/// and put the bins out".
struct NamedPart {
    QString meant;
    QString rest = {}; ///< stands alone, "ring the school"; empty when all is meant

    /// The first of these words that name a part of the text count. What happens at one time may be
    /// one thing with many names: "lunch with Anna and Ben" `isWhole`.
    static NamedPart of(const QString &text, const QStringList &said, bool isWhole = false);
};

} // namespace vebo
