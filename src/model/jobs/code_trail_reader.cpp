/*
 * Reads a shell text character by character, gathers words into a command and hands it to
 * CodeTrail::run as soon as a separator ends it. What stands in "$(…)", backquotes or "<(…)" is
 * read first by a Reader of its own on the same CodeTrail, so its marks exist when the outer
 * command is judged. Meanwhile the places of words that merely get printed, searched for or
 * recorded are collected. Where the reading is uncertain, mayBeMisread_ is set, and follow() then
 * leaves the text unshortened.
 */
#include "model/jobs/code_trail.h"

#include <algorithm>

#include "model/jobs/command_effect.h"

namespace vebo {

/// Cuts a text into commands, each of which runs as soon as it has ended.
class CodeTrail::Reader {
public:
    // The input belongs to the first command; later ones get what is piped to them.
    Reader(CodeTrail &trail, QStringView text, Origin input)
        : trail_(trail)
        , text_(text)
        , command_{.words = {}, .written = {}, .input = input} {}

    Origin read() {
        while (at_ < text_.size())
            step();
        // Has to come before endCommand(), which clears isQuoting_.
        trail_.mayBeMisread_ |= isQuoting_; // a part that was cut too short
        // endWord() takes begunAt_ for the end of a word, and no further step sets it for the last
        // one.
        begunAt_ = text_.size();
        endCommand(false);
        trail_.hasOnlyRead_ = onlyReads_;
        return most_;
    }

private:
    QChar next() const { return at_ < text_.size() ? text_[at_] : QChar(); }

    // The order of the branches is that of the shell's quoting: backslash, closing quote and
    // substitutions still work within double quotes and are tried before the test of isQuoting_.
    // Single quotes, redirections, comments and separators are plain characters there and come
    // after it.
    void step() {
        begunAt_ = at_;
        const QChar c = text_[at_++];
        if (c == '\\') {
            // A backslash before a line break joins the lines, so both vanish. Any other character
            // is taken literally.
            if (next() != '\n' && !next().isNull())
                add(next());
            ++at_;
        } else if (c == '"') {
            isQuoting_ = !isQuoting_;
            beginWord().isQuoted = true;
        } else if (c == '`') {
            const qsizetype end = text_.indexOf('`', at_);
            // A backslash before the second backquote points to backquotes within backquotes. If
            // there is no second one, end is -1 and the character looked at is the first
            // backquote, which keeps the index in range.
            trail_.mayBeMisread_ |= text_[std::max(end, at_) - 1] == '\\';
            nest(end, Origin::here);
        } else if (c == '$' && next() == '(') {
            ++at_;
            nest(closing(), Origin::here);
        } else if (isQuoting_) {
            add(c);
        } else if (c == '\'') {
            quote(text_.indexOf('\'', at_));
        } else if ((c == '<' || c == '>') && next() == '(') {
            ++at_;
            // Commands in ">(…)" are given this command's input: in "curl x | tee >(sh)" the shell
            // gets what was downloaded.
            nest(closing(), c == '>' ? command_.input : Origin::here);
        } else if (c == '<' || c == '>') {
            redirect(c);
        } else if (c == '#' && !word_) {
            // Stops before the line break, so that endLine() still ends the command.
            const qsizetype end = text_.indexOf('\n', at_);
            at_ = end < 0 ? text_.size() : end;
        } else if (c == '\n') {
            endLine();
        } else if (c == '&' && next() == '>') {
            // "&>" is a redirection and no separator; the next step handles the ">".
            endWord();
        } else if (c == '|' || c == '&' || c == ';' || c == '(' || c == ')') {
            trail_.mayBeMisread_ |= c == '(' || c == ')';
            // "||", "&&" and ";;" are taken in one go, and of them all just a single "|" passes
            // the output on.
            const bool isDouble = next() == c;
            at_ += isDouble ? 1 : 0;
            endCommand(c == '|' && !isDouble);
        } else if (c.isSpace()) {
            endWord();
        } else {
            add(c);
        }
    }

    Word &beginWord() {
        // The place is that of the step, so it includes an opening quote or "$(".
        if (!word_)
            word_.emplace().begin = begunAt_;
        return *word_;
    }
    void add(QChar c) { beginWord().text += c; }

    void quote(qsizetype end) {
        const bool isC = at_ > 1 && text_[at_ - 2] == '$'; // there "\'" doesn't end it
        trail_.mayBeMisread_ |= end < 0 || isC;
        end = end < 0 ? text_.size() : end;
        beginWord().text += text_.sliced(at_, end - at_);
        word_->isQuoted = true;
        at_ = std::min(end + 1, text_.size());
    }

    /// The place of the bracket that ends what has just begun.
    qsizetype closing() const {
        // Starts at 1 for the bracket already passed. In "$(a $(b))" the count goes 1, 2, 1, 0 and
        // ends at the last bracket; without an end the rest of the text is taken.
        int open = 1;
        for (qsizetype place = at_; place < text_.size(); ++place) {
            open += text_[place] == '(' ? 1 : text_[place] == ')' ? -1 : 0;
            if (open == 0)
                return place;
        }
        return text_.size();
    }

    void nest(qsizetype end, Origin input) {
        end = end < 0 ? text_.size() : end;
        Word &word = beginWord();
        // The word takes over the worst origin of the nested commands, so "sh <(curl x)" has a
        // downloaded argument.
        word.origin = std::max(word.origin, trail_.run(text_.sliced(at_, end - at_), input));
        // Must follow that run at once, as the next one overwrites hasOnlyRead_.
        word.doesMore |= !trail_.hasOnlyRead_;
        at_ = std::min(end + 1, text_.size());
    }

    void redirect(QChar direction) {
        // The digits name a stream and are no argument of the command.
        if (word_ && std::ranges::all_of(word_->text, [](QChar c) { return c.isDigit(); }))
            word_.reset(); // "2>"
        endWord();
        const qsizetype begin = at_;
        while (next() == direction || next() == '|' || next() == '&')
            ++at_;
        redirection_ = direction;
        // "<<" moves on by one character, "<<<" by two; the latter is treated as ordinary input.
        isHereDocument_ = direction == '<' && at_ == begin + 1;
    }

    void endWord() {
        // Returns before redirection_ is taken, so in "> a" the space leaves it waiting for "a".
        if (!word_ || isQuoting_)
            return;
        word_->end = begunAt_;
        const Word word = *std::exchange(word_, std::nullopt);
        const QChar redirection = std::exchange(redirection_, QChar());
        if (std::exchange(isHereDocument_, false))
            beginDocument(word);
        else if (redirection == '<')
            command_.input = std::max(command_.input, trail_.originOf(word));
        else if (redirection == '>')
            command_.written += word;
        else
            command_.words += word;
    }

    void endLine() {
        endWord();
        if (command_.words.isEmpty() && command_.written.isEmpty())
            return; // a pipe goes on in the next line
        // Asked before endCommand(), which empties the command.
        const bool isForShell = startsShell(command_.words);
        endCommand(false);
        if (!endOfDocument_.isEmpty())
            takeDocument(isForShell);
    }

    /// The lines between "<<end" and "end".
    void takeDocument(bool isForShell) {
        // Taking the end word out allows the next line to begin another document.
        const QString end = std::exchange(endOfDocument_, QString());
        const qsizetype begin = at_;
        qsizetype lineEnd = begin;
        QStringView line;
        for (; at_ < text_.size() && line != end; at_ = lineEnd + 1) {
            lineEnd = text_.indexOf('\n', at_);
            lineEnd = lineEnd < 0 ? text_.size() : lineEnd;
            line = text_.sliced(at_, lineEnd - at_).trimmed();
        }
        // Without a line break at the end of the text, at_ would lie one behind it and the slice
        // below would fail.
        at_ = std::min(at_, text_.size());
        trail_.mayBeMisread_ |= line != end;
        const QStringView document = text_.sliced(begin, at_ - begin);
        // Unless its end word was quoted, the shell runs substitutions in a document, so it can't
        // count as mere data.
        const bool doesMore =
            !isDocumentPlain_ && (document.contains(u"$(") || document.contains('`'));
        onlyReads_ = onlyReads_ && !doesMore;
        // hadOnlyRead_ was set by the endCommand() just before and tells of the pipe that this
        // document feeds.
        if (hadOnlyRead_ && !doesMore)
            trail_.noteData(begin, at_);
        if (isForShell)
            trail_.run(document, Origin::here);
    }

    void endCommand(bool isPiped) {
        // In step() a separator within quotes never gets here, so this matters at the end of the
        // text, where endWord() would otherwise keep the last word back.
        isQuoting_ = false;
        endWord();
        if (!command_.words.isEmpty() || !command_.written.isEmpty()) {
            trail_.mayBeMisread_ |= changesOthers(command_.words);
            noteMessages();
            noteRead(isPiped);
        }
        const Origin output = trail_.run(command_);
        // read() returns the worst of all commands, so "$(curl a; echo b)" counts as downloaded.
        most_ = std::max(most_, output);
        // After a group in brackets there is no command.
        const Origin piped = command_.words.isEmpty() ? most_ : output;
        // In "(curl a; ls) | sh" the bracket has ended the command, so most_ is passed on and the
        // shell gets downloaded input.
        command_ = {.words = {}, .written = {}, .input = isPiped ? piped : Origin::here};
    }

    void beginDocument(const Word &word) {
        // One end word can be remembered per line, and "<<-" is read with its dash cut off.
        trail_.mayBeMisread_ |= !endOfDocument_.isEmpty() || // it is the second
                                word.text.startsWith('-');
        endOfDocument_ = word.text.startsWith('-') ? word.text.sliced(1) : word.text;
        isDocumentPlain_ = word.isQuoted;
    }

    // Adds to the look at the words that no substitution in them does more and that output goes
    // nowhere but to /dev/null.
    bool onlyReads() const {
        static const auto isHarmless = [](const Word &word) { return !word.doesMore; };
        return CommandEffect::onlyReads(textsOf(command_.words)) &&
               std::ranges::all_of(command_.words, isHarmless) &&
               std::ranges::all_of(command_.written,
                                   [](const Word &file) { return file.text == "/dev/null"; });
    }

    /// Whether other commands may then do something else than their words say.
    static bool changesOthers(const QList<Word> &words) {
        static const QSet<QString> redefining{
            "alias", "hash", "exec", "eval", "enable", "trap", "source", "function", ".",
            // What is printed between them may go on together.
            "{", "}", "do", "done", "then", "else", "fi", "case", "esac"};
        return redefining.contains(words.value(0).text) ||
               std::ranges::any_of(words,
                                   [](const Word &word) { return word.text.startsWith("PATH="); });
    }

    void noteMessages() {
        const QList<Word> &words = command_.words;
        const QStringList texts = textsOf(unwrapped(words));
        // unwrapped() removes words from the front only, so the difference in size leads back to
        // the word: in "sudo git commit -m a" place 3 is words[4].
        const qsizetype wrapped = words.size() - texts.size();
        for (qsizetype place = 1; place < texts.size(); ++place)
            if (const Word &word = words[wrapped + place];
                !word.doesMore && CommandEffect::isMessage(texts, place))
                trail_.noteData(word.begin, word.end);
    }

    /// The words of programs that only read do nothing, unless another gets what they print.
    void noteRead(bool isPiped) {
        // Words wait in read_ until the pipe has ended. In "grep rm a | head" both programs only
        // read, so the words are noted; in "echo rm | sh" the shell clears areRead_ and "rm" stays
        // in the text. onlyReads() is false for an empty command, which makes sliced(1) valid.
        areRead_ = areRead_ && onlyReads();
        if (areRead_)
            read_ += command_.words.sliced(1);
        if (isPiped)
            return;
        hadOnlyRead_ = std::exchange(areRead_, true);
        onlyReads_ = onlyReads_ && hadOnlyRead_;
        for (const Word &word : std::exchange(read_, {}))
            if (hadOnlyRead_)
                trail_.noteData(word.begin, word.end);
    }

    CodeTrail &trail_;
    // Just a view, so the text must outlive read().
    QStringView text_;
    qsizetype at_ = 0;
    qsizetype begunAt_ = 0; ///< the step under way
    bool isQuoting_ = false;
    std::optional<Word> word_;
    // Null unless a redirection still waits for its file.
    QChar redirection_;
    bool isHereDocument_ = false;
    // Empty unless a document follows the current line.
    QString endOfDocument_;
    bool isDocumentPlain_ = false; ///< nothing in it is run
    QList<Word> read_;             ///< in this pipe, by programs that only read
    bool areRead_ = true;          ///< so far, all words in this pipe
    bool hadOnlyRead_ = false;     ///< the pipe before
    bool onlyReads_ = true;        ///< all of the text
    Command command_;
    Origin most_ = Origin::here;
};

CodeTrail::Origin CodeTrail::run(QStringView text, Origin input) {
    constexpr int deepest = 8;
    // "sh -c" and launchers lead back here too, so this also bounds their recursion. The output
    // counts as decoded, since its content remains unknown.
    if (depth_ == deepest) { // nobody can read that
        risk_ = risk_.value_or("$(…)");
        return Origin::decoded;
    }
    // The outermost text is read at depth 1, on which noteData() relies.
    ++depth_;
    const Origin output = Reader(*this, text, input).read();
    --depth_;
    return output;
}

} // namespace vebo
