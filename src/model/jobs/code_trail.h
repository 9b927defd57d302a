#pragma once

#include <optional>

#include <QSet>
#include <QStringList>

namespace vebo {

/// Follows what commands bring in through a text for the shell, to where it is started: what runs
/// then stands nowhere in the text. Also finds what is set up to start later by itself.
class CodeTrail {
public:
    struct Findings {
        /// What starts something unseen in the text, such as "curl | sh".
        std::optional<QString> unseen;
        std::optional<QString> deletion; ///< see `CommandEffect`
        /// The text without the words that are only printed, searched for or written down.
        QString acting;
    };
    static Findings follow(const QString &text);

private:
    /// Where some output, file or word comes from, the worst last.
    enum class Origin { here, decoded, downloaded };
    struct Word {
        QString text;
        Origin origin = Origin::here;
        bool isQuoted = false;
        bool doesMore = false; ///< a command in it does more than read
        qsizetype begin = 0;   ///< its place in the text
        qsizetype end = 0;
    };
    struct Command {
        QList<Word> words;
        QList<Word> written; ///< files that get its output
        Origin input = Origin::here;
    };
    class Reader;

    /// Where the output of the commands comes from.
    Origin run(QStringView text, Origin input);
    Origin run(const Command &command);
    /// The same without what only wraps the command: "sudo", "timeout 5".
    static QList<Word> unwrapped(QList<Word> words);
    static bool startsShell(const QList<Word> &words);
    static QStringList textsOf(const QList<Word> &words);
    /// The text has one more part that does nothing.
    void noteData(qsizetype begin, qsizetype end);

    void start(const QList<Word> &words, Origin input);
    void interpret(const QList<Word> &arguments, Origin input, bool isShell);
    static bool startsLater(const QString &program, const QList<Word> &arguments);
    Origin originOf(const Word &word) const;
    void note(const QList<Word> &files, Origin origin);
    void report(Origin origin);

    QSet<QString> downloaded_; ///< names of files and variables
    QSet<QString> decoded_;
    Origin unpacked_ = Origin::here; ///< files whose names the text doesn't tell
    int depth_ = 0;
    bool hasOnlyRead_ = true; ///< the commands that were run last
    /// Words may mean something else than they seem to, or what they print goes elsewhere.
    bool mayBeMisread_ = false;
    QList<std::pair<qsizetype, qsizetype>> data_;
    std::optional<QString> risk_;
    std::optional<QString> deletion_;
};

} // namespace vebo
