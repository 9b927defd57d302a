#pragma once

#include <optional>

#include <QSet>
#include <QStringList>

namespace vebo {

/// Follows what commands bring in through a text for the shell, to where it is started: what runs
/// then stands nowhere in the text. Also finds what is set up to start later by itself.
class CodeTrail {
public:
    /// What starts something unseen in the text, such as "curl | sh"; nothing for other texts.
    static std::optional<QString> risk(const QString &text);

private:
    /// Where some output, file or word comes from, the worst last.
    enum class Origin { here, decoded, downloaded };
    struct Word {
        QString text;
        Origin origin = Origin::here;
        bool isQuoted = false;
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
    std::optional<QString> risk_;
};

} // namespace vebo
