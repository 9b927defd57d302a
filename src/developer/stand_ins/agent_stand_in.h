#pragma once

#include <optional>

#include <QJsonObject>
#include <QStringList>

/// A program that stands for a coding agent: speaks its protocol and does what a small script says.
class AgentStandIn {
public:
    virtual ~AgentStandIn() = default;

    /// Says how to use it, with its own steps and those that all have. Gives the exit status.
    static int explain(const QString &name, const char *ownUsage);

protected:
    /// The script of "codex" is in FAKE_CODEX_SCRIPT or .fake-codex; without one it tells `story`.
    AgentStandIn(QString name, QString story)
        : name_(std::move(name))
        , story_(std::move(story)) {}

    /// Absent while the script goes on.
    using ExitStatus = std::optional<int>;
    ExitStatus play(const QString &prompt);

    /// Does one step. An agent passes on those that are not its own.
    virtual ExitStatus take(const QString &what, const QString &rest);
    /// Tells a whole message.
    virtual void say(const QString &text) = 0;

    static void send(const QJsonObject &message);
    /// The next message, or an empty one at the end of the input.
    static QJsonObject receive();
    static QString wholeInput();

    /// The odd pieces in which a text streams.
    static QStringList piecesOf(const QString &text);
    static QString newID();

private:
    enum class Group { same, own };
    void leaveChild(Group group);

    QString name_;
    QString story_;
};
