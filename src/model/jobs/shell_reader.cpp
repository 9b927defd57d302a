#include "model/jobs/shell_reader.h"

#include <QRegularExpression>

namespace vebo {

namespace {

/// What the shell gives a name that the text itself doesn't set: none of it is a secret.
bool isPlainVariable(const QString &name) {
    static const QRegularExpression form(
        "^([a-z_]\\w*|[\\d?#@*!$]|PWD|OLDPWD|PATH|USER|SHELL|LANG)$");
    return form.match(name).hasMatch();
}

class ShellReader {
public:
    explicit ShellReader(const QString &text)
        : text_(text) {}

    std::optional<QList<ShellCommand>> read() {
        readCommands(QChar());
        return isClear_ && at_ == text_.size() ? std::optional(commands_) : std::nullopt;
    }

private:
    QChar next(qsizetype further = 0) const {
        return at_ + further < text_.size() ? text_[at_ + further] : QChar();
    }
    bool take(QStringView what) {
        const bool isNext = QStringView(text_).sliced(at_).startsWith(what);
        at_ += isNext ? what.size() : 0;
        return isNext;
    }
    void giveUp() {
        isClear_ = false;
        at_ = text_.size();
    }

    /// Up to the bracket that ends them, or the text's end.
    void readCommands(QChar end) {
        ShellCommand command;
        qsizetype begin = at_, lastEnd = at_;
        const auto endCommand = [&](bool isPiped) {
            if (!command.words.isEmpty() || !command.written.isEmpty() || !command.read.isEmpty()) {
                command.text = text_.sliced(begin, lastEnd - begin);
                commands_.append(command);
            }
            command = {.isFed = isPiped};
        };
        while (at_ < text_.size()) {
            const QChar c = next();
            if (command.words.isEmpty() && command.written.isEmpty() && command.read.isEmpty())
                begin = at_;
            if (c == end)
                return endCommand(false);
            if (c == '\n') {
                endCommand(command.isFed && command.words.isEmpty()); // a pipe goes on
                ++at_;
                skipDocuments();
            } else if (take(u"\\\n") || c == ' ' || c == '\t') {
                at_ += c == '\\' ? 0 : 1;
            } else if (c == '#') {
                at_ = std::max(at_, text_.indexOf('\n', at_));
                if (next() != '\n')
                    at_ = text_.size();
            } else if (c == ';' || (c == '&' && next(1) == '&') || (c == '|' && next(1) == '|')) {
                endCommand(false);
                at_ += c == ';' ? 1 : 2;
            } else if (c == '|') {
                endCommand(true);
                at_ += next(1) == '&' ? 2 : 1;
            } else if (c == '(' && command.words.isEmpty()) {
                nest(1);
                lastEnd = at_;
            } else if (c == '<' || c == '>' || (c == '&' && next(1) == '>')) {
                redirect(command);
                lastEnd = at_;
            } else if (c == '&') {
                endCommand(false);
                ++at_;
            } else if (c == '(' || c == ')') { // "ls() { …"
                giveUp();
            } else {
                const QString word = readWord();
                const bool isStream = (next() == '<' || next() == '>') && word.size() == 1 &&
                                      word.front().isDigit(); // "2>"
                if (!isStream)
                    command.words.append(word);
                lastEnd = at_;
            }
        }
        endCommand(false);
        if (!end.isNull())
            giveUp();
    }

    /// Reads the commands in brackets.
    void nest(qsizetype opening) {
        at_ += opening;
        readCommands(')');
        at_ += at_ < text_.size() ? 1 : 0;
    }

    void redirect(ShellCommand &command) {
        static const QRegularExpression stream("^&(\\d|-)");
        take(u"&");
        if (take(u"<<<")) {
            skipSpace();
            readWord();
            command.isFed = true;
        } else if (take(u"<<")) {
            const bool isIndented = take(u"-");
            skipSpace();
            const bool isPlain = next() == '\'' || next() == '"' || next() == '\\';
            documents_.append({readWord(), isIndented, isPlain});
            command.isFed = true;
        } else if (next(1) == '(') { // "<(…)"
            command.words.append(ShellCommand::computed);
            if (next() == '>')
                return giveUp();
            nest(2);
        } else {
            const bool isInput = take(u"<");
            while (!isInput && (next() == '>' || next() == '|'))
                ++at_;
            if (const auto match = stream.match(QStringView(text_).sliced(at_)); match.hasMatch()) {
                at_ += 2;
                return;
            }
            take(u"&");
            skipSpace();
            (isInput ? command.read : command.written).append(readWord());
        }
    }

    void skipSpace() {
        while (next() == ' ' || next() == '\t')
            ++at_;
    }

    /// The lines between "<<end" and "end".
    void skipDocuments() {
        for (const Document &document : std::exchange(documents_, {})) {
            for (bool isOver = false; !isOver;) {
                if (at_ >= text_.size())
                    return giveUp();
                const qsizetype end = text_.indexOf('\n', at_);
                QString line = text_.sliced(at_, (end < 0 ? text_.size() : end) - at_);
                at_ = end < 0 ? text_.size() : end + 1;
                if (document.isIndented)
                    line.remove(QRegularExpression("^\t+"));
                isOver = line == document.end;
                if (!isOver && !document.isPlain && (line.contains("$(") || line.contains('`')))
                    return giveUp();
            }
        }
    }

    QString readWord() {
        QString word;
        const qsizetype begin = at_;
        for (bool isQuoting = false; at_ < text_.size() || isQuoting;) {
            const QChar c = next();
            if (c.isNull()) {
                giveUp();
                break;
            }
            if (!isQuoting && QStringView(u" \t\n;&|<>()").contains(c))
                break;
            ++at_;
            if (c == '"') {
                isQuoting = !isQuoting;
            } else if (c == '\\') {
                const bool isEscape = !isQuoting || QStringView(u"\"\\$`\n").contains(next());
                if (!isEscape)
                    word += c;
                if (next() != '\n' || !isEscape)
                    word += next();
                ++at_;
            } else if (c == '$') {
                word += expansion(isQuoting);
            } else if (c == '`') {
                giveUp();
            } else if (c == '\'' && !isQuoting) {
                const qsizetype end = text_.indexOf('\'', at_);
                if (end < 0)
                    giveUp();
                else
                    word += QStringView(text_).sliced(at_, end - at_);
                at_ = std::max(at_, end + 1);
            } else if (c == '{' && !isQuoting && at_ - 1 == begin && !next().isSpace() &&
                       next() != '}') {
                word += ShellCommand::computed; // "{-o,file}"
            } else {
                word += c;
            }
        }
        return word;
    }

    /// What follows a "$".
    QString expansion(bool isQuoting) {
        static const QRegularExpression name(R"(^(?:(\w+|[?#@*!$])|\{(\w+)\}))");
        static const QRegularExpression sum(R"(^\(\([\d\s+*/%-]*\)\))");
        const QStringView rest = QStringView(text_).sliced(at_);
        if (const auto digits = sum.match(rest); digits.hasMatch()) {
            at_ += digits.capturedLength();
        } else if (next() == '(') {
            nest(1);
        } else if (const auto match = name.match(rest); match.hasMatch()) {
            at_ += match.capturedLength();
            const QString variable = match.captured(1) + match.captured(2);
            if (variable == "HOME")
                return "~";
            if (!isPlainVariable(variable))
                giveUp();
        } else if (next() == '\'' || next() == '{') {
            giveUp();
        } else if (!isQuoting && next() == '"') {
            return {};
        } else {
            return "$";
        }
        return ShellCommand::computed;
    }

    struct Document {
        QString end;
        bool isIndented, isPlain; ///< plain: nothing in it is run
    };

    const QString text_;
    qsizetype at_ = 0;
    bool isClear_ = true;
    QList<ShellCommand> commands_;
    QList<Document> documents_; ///< they begin in the next line
};

} // namespace

std::optional<QList<ShellCommand>> readShell(const QString &text) {
    return ShellReader(text).read();
}

} // namespace vebo
