#pragma once

#include <string_view>

#include <QString>

namespace vebo {

/// The name of a variant's case: "openApp" for intent::OpenApp.
template <typename Case>
QString caseName() {
    std::string_view text = __PRETTY_FUNCTION__; // "… [Case = vebo::intent::OpenApp]"
    text.remove_suffix(1);
    text = text.substr(text.rfind(':') + 1);
    QString name = QString::fromLatin1(text.data(), static_cast<qsizetype>(text.size()));
    name[0] = name[0].toLower();
    return name;
}

} // namespace vebo
