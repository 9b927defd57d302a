/*
 * Makes readable text out of the loose lines seen on a screen. `corrected` puts a program's own
 * wording in place of what was misread, and `wordsAround` joins lines into paragraphs, drops
 * labels and scraps, and shortens the rest to what can be listened to. Danger words and amounts,
 * found by `says` and `isWeighty`, decide what survives the shortening. All positions have y
 * growing upwards, so the `bottom()` of a QRectF, being y plus height, is the upper edge that one
 * sees.
 */
#include "screen/operate/program_words.h"

#include <QRegularExpression>

#include "base/stable_sort.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/pressing.h"
#include "language/words.h"

namespace vebo {

namespace {

using Kind = UIControl::Kind;

/// Upwards, y grows.
double above(const QRectF &one, const QRectF &other) {
    // The gap from the lower edge of the first to the upper edge of the second: y 100 over a line
    // at 80 that is 14 high gives 6. It is negative where they overlap.
    return one.y() - other.y() - other.height();
}

struct Paragraph {
    TextBox text;
    QRectF end; ///< of its last words
};

/// Behind its last words, or closely below it
bool goesOn(const Paragraph &paragraph, const QRectF &words) {
    const QRectF &end = paragraph.end, &whole = paragraph.text.frame;
    const double gap = words.left() - end.right();
    // On the same row only the distance to the last words counts: with words 20 high, a gap of 25
    // goes on and one of 40 starts another column.
    if (std::abs(words.center().y() - end.center().y()) < words.height() / 2)
        return std::abs(gap) < 1.5 * words.height();
    const double shared =
        std::min(whole.right(), words.right()) - std::max(whole.left(), words.left());
    // A line below has to share more than half the width of the narrower one, which keeps
    // neighbouring columns apart.
    return std::abs(above(whole, words)) < 0.9 * words.height() &&
           shared > std::min(whole.width(), words.width()) / 2;
}

QList<TextBox> paragraphsOf(QList<TextBox> lines) {
    // Rows come from the top down, and each from the left. Rounding to tens puts centres at 204
    // and 196 in one row despite their small difference. `goesOn` compares with the last words
    // added, so it depends on this order.
    stableSort(lines, [](const TextBox &line) {
        return std::pair(-std::lround(line.frame.center().y() / 10), line.frame.x());
    });
    std::vector<Paragraph> paragraphs;
    for (const TextBox &line : std::as_const(lines)) {
        const auto one = std::ranges::find_if(
            paragraphs, [&](const Paragraph &other) { return goesOn(other, line.frame); });
        if (one == paragraphs.end()) {
            paragraphs.push_back({line, line.frame});
        } else {
            one->text.text += ' ' + line.text;
            one->text.frame |= line.frame;
            one->end = line.frame;
        }
    }
    QList<TextBox> texts;
    for (const Paragraph &one : paragraphs)
        texts += one.text;
    return texts;
}

/// Unlike a word or two, such as those before a field, a row of menus, or a misread picture
bool isSentence(const QString &text, bool isDialog) {
    static const QRegularExpression word(R"((?<!\S)[^\s\w]*\p{L}[\p{L}’'-]+[^\s\w]*(?!\S))"),
        question(R"(\p{L}{3}.*[?!]$)"), number(R"(\p{L}{3}.*\d|\d.*\p{L}{3})"),
        small(R"(\s[^\s\w]*\p{Ll}{2})");
    const qsizetype count = text.count(word);
    // More than three words without a small one after the first, such as "File Edit View Help",
    // are a row of menus. In a dialog they still count as a sentence.
    const bool isRowOfNames = count > 3 && !isDialog && !text.contains(small);
    return (count > 2 && !isRowOfNames) || text.contains(question) || isWeighty(text) ||
           (isDialog && text.contains(number));
}

} // namespace

QList<TextBox> corrected(const QList<TextBox> &seen, const QList<TextBox> &told) {
    QList<TextBox> left = seen, all;
    for (const TextBox &text : told) {
        const QSet<QString> words = UIMap::stems(text.text);
        QRectF inSight;
        left.removeIf([&](const TextBox &line) {
            const QSet<QString> own = UIMap::stems(line.text);
            const bool isSmall = own.isEmpty(); // "We", which may stand in many texts
            // A line gives way if at least half of its stems are in the told text: two of four are
            // enough, one of four isn't. A line without stems has to stand in it literally.
            const bool isPartOfIt =
                text.frame.contains(line.frame.center()) &&
                (isSmall ? text.text.contains(line.text) : 2 * (own & words).size() >= own.size());
            inSight |= isPartOfIt && !isSmall ? line.frame : QRectF();
            return isPartOfIt;
        });
        // The told text takes the frame of the lines it replaces, not its own, so it lies where it
        // can be seen. Text of which no such line was found is left out.
        if (!inSight.isNull())
            all += {text.text, inSight};
    }
    return all + left;
}

bool isWeighty(const QString &text) {
    // "3 files", "$5" and "9,99" match. "1.000" doesn't, as a third digit follows.
    static const QRegularExpression amount(
        R"(\d \p{Ll}{3}|[$£€] ?\d|\d ?(?:[$£€]|EUR|USD)|\d[.,]\d\d(?!\d))");
    return text.contains(amount) || says(text, V::grave);
}

bool says(const QString &text, V::Phrases phrases) {
    return containsOneOf(TextNormalizer::normalize(text), phrases);
}

QString wordsAround(const ScreenLook &look, const QList<TextBox> &lines, const QRectF &place,
                    bool isDialog) {
    constexpr qsizetype mostOfDialog = 400, mostOfPage = 200; // characters
    constexpr qsizetype nearest = 4;                          // paragraphs of a page
    static const QRegularExpression end(R"((?<=[.!?])\s+)"), part(R"(.{1,150}(?:\s|$)|.{150})");
    const auto isOnControl = [&](const TextBox &line) {
        const auto on = look.around(line.frame.center());
        if (!on || on->kind == Kind::text || on->kind == Kind::link)
            return false;
        // A control that encloses the place is its background, so a field's text there is kept.
        // Within a dialog, a read-only field is kept too, as it may hold the message itself.
        const bool isBehind = on->frame != place && on->frame->contains(place); // "Discard it?"
        if (on->kind == Kind::field)
            return !isBehind && !(on->isReadOnly && isDialog);
        return TextNormalizer::normalize(on->label) == TextNormalizer::normalize(line.text) ||
               on->frame->height() < 3 * line.frame.height(); // else a page puts all on a "button"
    };
    QList<TextBox> free = lines;
    free.removeIf(isOnControl);
    QList<TextBox> paragraphs = paragraphsOf(free);
    paragraphs.removeIf([&](const TextBox &one) { return !isSentence(one.text, isDialog); });
    if (!isDialog) {
        stableSort(paragraphs, [&](const TextBox &one) { return distance(one.frame, place); });
        paragraphs = paragraphs.mid(0, nearest);
    }
    // Back from nearness to reading order, as the sentences are numbered next.
    stableSort(paragraphs, [](const TextBox &one) { return -one.frame.bottom(); });

    struct Sentence {
        QString text;
        qsizetype number;
        double distance;
        // Points into `paragraphs`, which must not change from here on.
        const TextBox *paragraph;
    };
    QList<Sentence> all, told;
    for (const TextBox &one : std::as_const(paragraphs))
        for (const QString &sentence : one.text.split(end, Qt::SkipEmptyParts))
            for (const auto &some : part.globalMatch(sentence))
                all += {some.captured().trimmed(), all.size(), distance(one.frame, place), &one};
    stableSort(all, [](const Sentence &one) {
        return std::pair(!says(one.text, V::grave), one.distance);
    });
    qsizetype left = isDialog ? mostOfDialog : mostOfPage;
    // The size is taken off even when the sentence doesn't fit, so nothing after it gets in
    // either. On a page, 120, 100 and 50 characters leave 80, then -20, then -70: the first alone
    // is told. The very first is taken however long it is.
    for (const Sentence &one : std::as_const(all))
        if (left -= one.text.size(); left >= 0 || told.isEmpty())
            told += one;
    stableSort(told, &Sentence::number);
    QString text;
    const Sentence *last = nullptr;
    for (const Sentence &one : std::as_const(told)) {
        // The dots mark each gap in the numbering, and also a beginning that was left out, since
        // the first sentence is expected to be number 0.
        const bool isNext = one.number == (last ? last->number + 1 : 0);
        const bool isRunOn = // for whoever only hears it
            last && last->paragraph != one.paragraph && text.back().isLetterOrNumber();
        text += (!isNext ? " … " : isRunOn ? ". " : " ") + one.text;
        last = &one;
    }
    return text.trimmed();
}

} // namespace vebo
