#pragma once

#include <optional>

#include <QStringList>

/// What a program does to the user's data, by its name and the words that follow.
namespace vebo::CommandEffect {

/// "x" for "https://a.example/x?y"
QString nameOf(const QString &word);

/// "python" for "/usr/bin/python3.11"
QString programOf(const QString &word);

/// A path to where programs keep keys and passwords.
inline constexpr auto secretPlace =
    R"((^|[\s/@])\.((ssh|gnupg|password-store)/|(aws/credentials|netrc|pgpass|git-credentials)\b))";
bool holdsSecrets(const QString &path);

/// Whether it changes nothing, whatever its words are: it prints them, or what it reads.
bool onlyReads(const QStringList &command);

/// Which word of the command is a text for people, such as the message of a commit.
bool isMessage(const QStringList &command, qsizetype place);

/// What deletes data for good, such as "docker volume rm"; nothing for other commands.
std::optional<QString> deletion(const QStringList &command);

/// The same for a tool that an agent has from elsewhere: "delete_repository".
bool isDeletion(const QString &toolName);

} // namespace vebo::CommandEffect
