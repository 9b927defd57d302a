#include "model/jobs/shell_reader.h"

#include <QRegularExpression>

namespace vebo {

namespace {

class ShellReader {
public:
    explicit ShellReader(const QString &text)
        : text_(text + '\n') {}

    std::optional<QList<ShellCommand>> read() {
        readCommands();
        return isClear_ && at_ == text_.size() ? std::optional(commands_) : std::nullopt;
    }

private:
    QChar next(qsizetype further = 0) const {
        return at_ + further < text_.size() ? text_[at_ + further] : QChar();
    }
    bool isNextOf(QStringView signs) const { return at_ < text_.size() && signs.contains(next()); }
    /// What stands here in this form: a name or some signs.
    QRegularExpressionMatch take(const QRegularExpression &form) {
        constexpr qsizetype longest = 80;
        const auto match = form.match(text_.mid(at_, longest));
        at_ += match.capturedLength();
        return match;
    }
    void giveUp() {
        isClear_ = false;
        at_ = text_.size();
    }

    /// Up to the text's end, or to a bracket that was opened before.
    void readCommands() {
        int brackets = 0;
        while (at_ < text_.size() && (next() != ')' || brackets > 0)) {
            if (next() == '#') {
                const qsizetype end = text_.indexOf('\n', at_);
                at_ = end < 0 ? text_.size() : end;
            } else if (next() == '\n' && !documentEnd_.isEmpty()) {
                skipDocument();
            } else if (isNextOf(u" \t\n;&|()")) {
                brackets += next() == '(' ? 1 : next() == ')' ? -1 : 0;
                ++at_;
            } else {
                readCommand();
            }
        }
    }

    void readCommand() {
        ShellCommand command;
        const qsizetype begin = at_;
        qsizetype end = at_;
        while (at_ < text_.size() && !isNextOf(u"\n;|)#") && (next() != '&' || next(1) == '>')) {
            if (isNextOf(u" \t")) {
                ++at_;
                continue;
            }
            if (isNextOf(u"<>&"))
                redirect(command);
            else if (next() == '(') // "ls() { …"
                giveUp();
            else if (const QString word = readWord();
                     !word.isEmpty() && !(isNextOf(u"<>") && isStream(word)))
                command.words.append(word);
            end = at_;
        }
        command.text = text_.mid(begin, end - begin);
        commands_.append(command);
    }

    /// "2>"
    static bool isStream(const QString &word) { return word.size() == 1 && word[0].isDigit(); }

    void redirect(ShellCommand &command) {
        static const QRegularExpression document(R"(^<<[ \t]*(['"]?)(\w+)\1(?=[\s;&|)]))");
        static const QRegularExpression sign(R"(^(?:&?>[>|]?|<(?![<(]))(&[\d-])?[ \t]*)");
        if (const auto begin = take(document); begin.hasMatch()) {
            isDocumentPlain_ = !begin.captured(1).isEmpty();
            if (!std::exchange(documentEnd_, begin.captured(2)).isEmpty())
                giveUp();
        } else if (const auto arrow = take(sign); !arrow.hasMatch()) {
            giveUp();
        } else if (arrow.captured(1).isEmpty()) {
            const QString file = readWord();
            (arrow.captured().startsWith('<') ? command.read : command.written).append(file);
            if (file.isEmpty())
                giveUp();
        }
    }

    /// The lines between "<<end" and "end".
    void skipDocument() {
        const QString end = '\n' + std::exchange(documentEnd_, {}) + '\n';
        const qsizetype place = text_.indexOf(end, at_);
        const QStringView document = QStringView(text_).mid(at_, place - at_);
        if (place < 0 ||
            (!isDocumentPlain_ && (document.contains(u"$(") || document.contains('`'))))
            return giveUp();
        at_ = place + end.size() - 1;
    }

    QString readWord() {
        QString word;
        for (bool isQuoting = false; isQuoting || !isNextOf(u" \t\n;&|<>()"); ++at_) {
            const QChar c = next();
            if (c == '"') {
                isQuoting = !isQuoting;
            } else if (c == '\\') {
                ++at_;
                if (isQuoting && !isNextOf(u"\"\\$`\n"))
                    word += c;
                if (next() != '\n')
                    word += next();
            } else if (c == '\'' && !isQuoting) {
                const qsizetype begin = at_ + 1;
                at_ = text_.indexOf('\'', begin);
                if (at_ < 0) {
                    giveUp();
                    break;
                }
                word += QStringView(text_).sliced(begin, at_ - begin);
            } else if (c == '$') {
                word += expansion(isQuoting);
            } else if (c == '`' || c.isNull()) {
                giveUp();
                break;
            } else if (!isQuoting && isNextOf(u"?[{") && !word.endsWith('@') &&
                       !(word.isEmpty() && QStringView(u" \n}[").contains(next(1)))) {
                word += '*'; // for any of these names
            } else {
                word += c;
            }
        }
        return word;
    }

    /// From the "$" to its last sign. No name that may hold a secret is among them.
    QChar expansion(bool isQuoting) {
        static const QRegularExpression name(
            R"(^\$(?:(?:[a-z_]\w*|HOME|PWD|PATH|USER|[\d?#@*!$])(?!\w)|\{(?:[a-z_]\w*|HOME|PWD)\}))");
        static const QRegularExpression number(R"(^\$(?:\(nproc\)|[?#]))");
        if (take(number).hasMatch()) {
            --at_;
            return '1';
        }
        if (next(1) == '(' && next(2) != '(') {
            at_ += 2;
            readCommands();
            if (next() != ')' || !documentEnd_.isEmpty())
                giveUp();
        } else if (take(name).hasMatch()) {
            --at_;
        } else if (QStringView(u" /|").contains(next(1)) || (isQuoting && next(1) == '"')) {
            return '$';
        } else {
            giveUp();
        }
        return ShellCommand::computed;
    }

    const QString text_;
    qsizetype at_ = 0;
    bool isClear_ = true;
    QList<ShellCommand> commands_;
    QString documentEnd_;          ///< of a text that begins in the next line
    bool isDocumentPlain_ = false; ///< nothing in it is run
};

} // namespace

std::optional<QList<ShellCommand>> readShell(const QString &text) {
    return ShellReader(text).read();
}

} // namespace vebo
