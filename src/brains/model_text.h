#pragma once

#include <QString>

namespace vebo {

/// A text for language models, in both languages.
struct ModelText {
    const char *english = nullptr;
    const char *italian = nullptr;

    QString in(bool isItalian) const { return QString::fromUtf8(isItalian ? italian : english); }
};

} // namespace vebo
