#pragma once

#include <QRandomGenerator>
#include <QString>

namespace vebo {

/// Small letters and digits that nobody can guess.
inline QString randomToken(int length = 24) {
    constexpr std::string_view alphabet = "abcdefghijklmnopqrstuvwxyz0123456789";
    QString token;
    while (token.size() < length)
        token += QChar(alphabet[QRandomGenerator::system()->bounded(quint32(alphabet.size()))]);
    return token;
}

} // namespace vebo
