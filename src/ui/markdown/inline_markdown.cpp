#include "ui/markdown/inline_markdown.h"

#include <array>
#include <optional>

#include "ui/markdown/emphasis.h"

namespace vebo::Markdown {

namespace {

enum Style { emphasis, strong, struck, code, styles }; // begins like Emphasized::Kind

constexpr qsizetype longestAddress = 4000;
constexpr qsizetype longestTitle = 500;

bool isSpace(QChar sign) {
    return sign.isSpace();
}

bool isAsciiPunctuation(QChar sign) {
    const char16_t code = sign.unicode();
    return code > 32 && code < 127 && !sign.isLetterOrNumber();
}

bool isPunctuation(QChar sign) {
    return isAsciiPunctuation(sign) || sign.isPunct();
}

/// Cuts the text into pieces, each a mark or a stretch of words; a style goes from one piece to
/// another. No search goes far, or is made twice in vain, so that no text takes long.
class InlineReader {
public:
    explicit InlineReader(QStringView text)
        : text_(text) {}

    InlineText read() {
        while (position_ < text_.size())
            readPiece();
        endMarks(0);
        return assemble();
    }

private:
    struct Piece {
        QStringView text;
        qsizetype length = 0; ///< what stays of a mark
    };
    struct Link {
        qsizetype from = 0;
        qsizetype to = 0; ///< not included
        QString target;
    };

    void readPiece() {
        switch (text_[position_].unicode()) {
        case '\\':
            return readEscape();
        case '`':
            return readCode();
        case '<':
            return readAutolink();
        case '*':
        case '_':
        case '~':
            return readMark();
        case '[':
            brackets_.push_back({qsizetype(pieces_.size()), qsizetype(marks_.size())});
            return addText(1);
        case ']':
            return closeBracket();
        case '!': // of a picture, which shows as its description
            if (position_ + 1 < text_.size() && text_[position_ + 1] == '[') {
                addText(1);
                brackets_.push_back({qsizetype(pieces_.size()), qsizetype(marks_.size()), true});
            }
            return addText(1);
        default:
            return readWords();
        }
    }

    void readWords() {
        qsizetype end = position_ + 1;
        while (end < text_.size() && !QStringView(u"\\`<*_~[]!").contains(text_[end]))
            ++end;
        addText(end - position_);
    }

    void addText(qsizetype length) {
        pieces_.push_back({text_.sliced(position_, length), length});
        position_ += length;
    }

    void readEscape() {
        const bool escapes =
            position_ + 1 < text_.size() &&
            (isAsciiPunctuation(text_[position_ + 1]) || text_[position_ + 1] == '\n');
        if (escapes)
            ++position_;
        addText(1);
    }

    void readCode() {
        const qsizetype marks = runLength(position_);
        const auto end = findCodeEnd(position_ + marks, marks);
        if (!end)
            return addText(marks);
        QStringView words = text_.sliced(position_ + marks, *end - position_ - marks);
        if (words.size() > 2 && words.front() == ' ' && words.back() == ' ' &&
            !words.trimmed().isEmpty())
            words = words.sliced(1, words.size() - 2);
        spans_.push_back({code, qsizetype(pieces_.size()), qsizetype(pieces_.size()) + 1});
        pieces_.push_back({words, words.size()});
        position_ = *end + marks;
    }

    qsizetype runLength(qsizetype start) const {
        qsizetype end = start;
        while (end < text_.size() && text_[end] == text_[start])
            ++end;
        return end - start;
    }

    std::optional<qsizetype> findCodeEnd(qsizetype start, qsizetype marks) {
        if (codeEndless_.contains(marks))
            return std::nullopt;
        for (qsizetype at = text_.indexOf('`', start); at >= 0; at = text_.indexOf('`', at)) {
            const qsizetype found = runLength(at);
            if (found == marks)
                return at;
            at += found;
        }
        codeEndless_ += marks;
        return std::nullopt;
    }

    void readAutolink() {
        const QStringView rest = text_.sliced(position_ + 1);
        const qsizetype end = rest.first(std::min(rest.size(), longestAddress)).indexOf('>');
        if (end < 0)
            return addText(1);
        const QStringView address = rest.first(end);
        const auto target = autolinkTarget(address);
        if (!target)
            return addText(1);
        links_.push_back({qsizetype(pieces_.size()), qsizetype(pieces_.size()) + 1, *target});
        pieces_.push_back({address, address.size()});
        position_ += end + 2;
    }

    static std::optional<QString> autolinkTarget(QStringView address) {
        qsizetype colon = 0;
        while (colon < address.size() && colon < 33 &&
               (address[colon].unicode() < 128 && (address[colon].isLetterOrNumber() ||
                                                   QStringView(u"+.-").contains(address[colon]))))
            ++colon;
        const auto breaks = [](QChar sign) { return isSpace(sign) || sign == '<'; };
        if (std::ranges::any_of(address, breaks))
            return std::nullopt;
        if (colon >= 2 && colon < 33 && colon < address.size() && address[colon] == ':' &&
            address[0].isLetter())
            return address.toString();
        const qsizetype at = address.indexOf('@');
        if (at > 0 && address.indexOf('.', at) > at + 1 && !address.contains('\\'))
            return "mailto:" + address.toString();
        return std::nullopt;
    }

    void readMark() {
        const qsizetype length = runLength(position_);
        const QChar sign = text_[position_];
        const QChar before = position_ > 0 ? text_[position_ - 1] : QChar(' ');
        const QChar after =
            position_ + length < text_.size() ? text_[position_ + length] : QChar(' ');
        const bool leans =
            !isSpace(after) && (!isPunctuation(after) || isSpace(before) || isPunctuation(before));
        const bool ends =
            !isSpace(before) && (!isPunctuation(before) || isSpace(after) || isPunctuation(after));
        Mark mark{qsizetype(pieces_.size()), sign, length, leans, ends};
        if (sign == '_') { // not within a word
            mark.opens = leans && (!ends || isPunctuation(before));
            mark.closes = ends && (!leans || isPunctuation(after));
        }
        if (sign != '~' || length == 2)
            marks_.push_back(mark);
        addText(length);
    }

    /// Pairs the marks from one on, which are then done with.
    void endMarks(qsizetype first) {
        const std::span marks = std::span(marks_).subspan(size_t(first));
        for (const Emphasized &part : pairMarks(marks))
            spans_.push_back({Style(int(part.kind)), part.from, part.to});
        for (const Mark &mark : marks)
            pieces_[size_t(mark.piece)].length = mark.length;
        marks_.resize(size_t(first));
    }

    void closeBracket() {
        if (brackets_.empty())
            return addText(1);
        const Bracket opening = brackets_.back();
        brackets_.pop_back();
        const qsizetype start = position_;
        const auto target = opening.isDead ? std::nullopt : readTarget();
        if (!target) {
            position_ = start;
            return addText(1);
        }
        endMarks(opening.mark);
        pieces_[opening.piece].length = 0;
        if (opening.isPicture) {
            pieces_[opening.piece - 1].length = 0;
            return;
        }
        // No link lies in another one.
        while (!links_.empty() && links_.back().from > opening.piece)
            links_.pop_back();
        links_.push_back({opening.piece + 1, qsizetype(pieces_.size()), *target});
        for (Bracket &outer : brackets_)
            outer.isDead |= !outer.isPicture;
    }

    /// "](address "title")"
    std::optional<QString> readTarget() {
        if (position_ + 1 >= text_.size() || text_[position_ + 1] != '(')
            return std::nullopt;
        position_ += 2;
        skipSpaces();
        const auto address = readAddress();
        if (!address)
            return std::nullopt;
        const bool hasSpace = skipSpaces();
        if (hasSpace && position_ < text_.size() && !skipTitle())
            return std::nullopt;
        skipSpaces();
        if (position_ >= text_.size() || text_[position_] != ')')
            return std::nullopt;
        ++position_;
        return address;
    }

    bool skipSpaces() {
        const qsizetype start = position_;
        while (position_ < text_.size() && isSpace(text_[position_]))
            ++position_;
        return position_ > start;
    }

    std::optional<QString> readAddress() {
        QString address;
        const bool isEnclosed = position_ < text_.size() && text_[position_] == '<';
        int depth = 0;
        for (position_ += isEnclosed; position_ < text_.size(); ++position_) {
            const QChar sign = text_[position_];
            if (isEnclosed ? sign == '>' : isSpace(sign) || (sign == ')' && depth == 0)) {
                position_ += isEnclosed;
                return address;
            }
            if (sign == '\n' || (isEnclosed && sign == '<') || address.size() > longestAddress)
                return std::nullopt;
            if (sign == '\\' && position_ + 1 < text_.size() &&
                isAsciiPunctuation(text_[position_ + 1]))
                ++position_;
            else if (sign == '(' && ++depth > 32)
                return std::nullopt;
            else if (sign == ')')
                --depth;
            address += text_[position_];
        }
        return std::nullopt;
    }

    bool skipTitle() {
        const QChar opening = text_[position_];
        if (opening == ')')
            return true;
        if (!QStringView(u"\"'(").contains(opening))
            return false;
        const QChar closing = opening == '(' ? QChar(')') : opening;
        const qsizetype end = std::min(text_.size(), position_ + longestTitle);
        for (++position_; position_ < end; ++position_) {
            if (text_[position_] == '\\') {
                ++position_;
            } else if (text_[position_] == closing) {
                ++position_;
                return true;
            }
        }
        return false;
    }

    InlineText assemble() const {
        std::vector<std::array<int, styles>> changes(pieces_.size() + 1);
        for (const Span &span : spans_) {
            ++changes[span.from][span.kind];
            --changes[span.to][span.kind];
        }
        InlineText result;
        result.text.reserve(text_.size());
        std::array<int, styles> depth{};
        auto link = links_.begin();
        for (size_t piece = 0; piece < pieces_.size(); ++piece) {
            for (int kind = 0; kind < styles; ++kind)
                depth[kind] += changes[piece][kind];
            while (link != links_.end() && link->to <= qsizetype(piece))
                ++link;
            const bool isLinked = link != links_.end() && link->from <= qsizetype(piece);
            const QStringView words = pieces_[piece].text.first(pieces_[piece].length);
            add(words,
                {0, 0, depth[code] > 0, depth[emphasis] > 0, depth[strong] > 0, depth[struck] > 0,
                 isLinked ? link->target : QString()},
                result);
        }
        return result;
    }

    static void add(QStringView words, InlineRun run, InlineText &result) {
        run.start = result.text.size();
        result.text += words;
        if (words.isEmpty() || run == InlineRun{run.start, 0, false, false, false, false, {}})
            return;
        run.length = words.size();
        if (!result.runs.isEmpty()) {
            InlineRun &last = result.runs.last();
            InlineRun longer = run;
            longer.start = last.start;
            longer.length = last.length;
            if (last.start + last.length == run.start && longer == last) {
                last.length += run.length;
                return;
            }
        }
        result.runs += run;
    }

    struct Bracket {
        qsizetype piece = 0;
        qsizetype mark = 0; ///< the first one after it
        bool isPicture = false;
        bool isDead = false; ///< holds a link already
    };
    struct Span {
        Style kind = code;
        qsizetype from = 0;
        qsizetype to = 0;
    };

    QStringView text_;
    qsizetype position_ = 0;
    std::vector<Piece> pieces_;
    std::vector<Mark> marks_;
    std::vector<Bracket> brackets_;
    std::vector<Span> spans_;
    std::vector<Link> links_;
    QList<qsizetype> codeEndless_; ///< lengths of backtick runs that have no partner any more
};

} // namespace

InlineText parseInline(QStringView text) {
    return InlineReader(text).read();
}

} // namespace vebo::Markdown
