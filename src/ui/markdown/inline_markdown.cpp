/*
 * Lets md4c read the text as a single heading and gathers its callbacks into plain text and runs.
 * `enter` and `leave` keep track of the marks around the current spot, and `add` appends words
 * with the look that these give. `result` comes last and takes away what `asHeading` put in.
 */
#include "ui/markdown/inline_markdown.h"

#include <QMap>
#include <QUrl>

#include <md4c.h>

namespace vebo::Markdown {

namespace {

// The library reads whole documents. So the text becomes a heading, in which no list begins; but
// that has a single line, and loses the spaces at its ends.
constexpr char lineBreak = '\f';
constexpr char edge = '\v';

QByteArray asHeading(QStringView text) {
    // " a\nb " becomes "# \v a\fb \v": the edges shield the outer spaces, and the break no longer
    // ends the heading.
    return "# " + (edge + text.toUtf8().replace('\r', ' ').replace('\n', lineBreak) + edge);
}

/// Puts together what the library reads.
class InlineReader {
public:
    void enter(MD_SPANTYPE kind, const void *detail) {
        // Counts instead of setting a flag, because emphasis can stand within emphasis and the
        // inner end must not switch off the outer one.
        ++depth_[kind];
        if (kind == MD_SPAN_A) {
            const MD_ATTRIBUTE &target = static_cast<const MD_SPAN_A_DETAIL *>(detail)->href;
            link_ = QString::fromUtf8(target.text, target.size);
            linkStart_ = text_.size();
        }
    }

    void leave(MD_SPANTYPE kind) {
        --depth_[kind];
        if (kind != MD_SPAN_A)
            return;
        const QString host = QUrl(link_).host();
        if (!host.isEmpty() && !text_.sliced(linkStart_).contains(host, Qt::CaseInsensitive))
            add(MD_TEXT_NORMAL, " (" + host + ')'); // nobody is led elsewhere unawares
        link_.clear();
    }

    void add(MD_TEXTTYPE kind, QString words) {
        // The library takes `\f` for an ordinary sign and leaves a backslash before it in place.
        // In code that backslash is part of the text and stays.
        if (kind == MD_TEXT_NORMAL) // a break may be escaped
            words.replace(QString('\\') + lineBreak, QString(lineBreak));
        const qsizetype start = text_.size();
        text_ += words;
        if (!runs_.isEmpty()) {
            InlineRun &last = runs_.last();
            // Words may arrive in several portions, and those that look alike and touch form one
            // run. `look` gets the last run's own place, so that the comparison depends on the
            // style alone.
            if (last.start + last.length == start && last == look(last.start, last.length)) {
                last.length += words.size();
                return;
            }
        }
        // Plain words get no run.
        if (look(0, 0) != InlineRun())
            runs_ += look(start, words.size());
    }

    InlineText result() {
        // The text loses its first sign below, so the runs move along: one that starts at 1 then
        // starts at 0.
        for (InlineRun &run : runs_)
            --run.start; // the edge
        return {text_.sliced(1).chopped(1).replace(lineBreak, '\n'), runs_};
    }

private:
    InlineRun look(qsizetype start, qsizetype length) const {
        return {.start = start,
                .length = length,
                .isCode = depth_[MD_SPAN_CODE] > 0,
                .isEmphasized = depth_[MD_SPAN_EM] > 0,
                .isStrong = depth_[MD_SPAN_STRONG] > 0,
                .isStruck = depth_[MD_SPAN_DEL] > 0,
                .link = link_};
    }

    QString text_;
    QList<InlineRun> runs_;
    QMap<MD_SPANTYPE, int> depth_;
    QString link_;
    qsizetype linkStart_ = 0;
};

InlineReader &reader(void *data) {
    return *static_cast<InlineReader *>(data);
}

} // namespace

InlineText parseInline(QStringView text) {
    // Returning 0 tells the library to go on; anything else would stop it. The callbacks below
    // return it through the comma operator.
    const auto ignore = [](MD_BLOCKTYPE, void *, void *) { return 0; };
    const MD_PARSER parser{
        .abi_version = 0,
        .flags = MD_FLAG_STRIKETHROUGH | MD_FLAG_NOHTMLSPANS,
        .enter_block = ignore,
        .leave_block = ignore,
        .enter_span = [](MD_SPANTYPE kind, void *detail,
                         void *data) { return reader(data).enter(kind, detail), 0; },
        .leave_span = [](MD_SPANTYPE kind, void *,
                         void *data) { return reader(data).leave(kind), 0; },
        .text =
            [](MD_TEXTTYPE kind, const char *words, MD_SIZE size, void *data) {
                return reader(data).add(kind, QString::fromUtf8(words, size)), 0;
            },
        .debug_log = nullptr,
        .syntax = nullptr};
    const QByteArray heading = asHeading(text);
    InlineReader result;
    // If the library fails, the text is shown as written, marks included.
    if (md_parse(heading.constData(), MD_SIZE(heading.size()), &parser, &result) != 0)
        return {text.toString(), {}};
    return result.result();
}

} // namespace vebo::Markdown
