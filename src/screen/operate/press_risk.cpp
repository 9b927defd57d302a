/*
 * Judges from words alone how much a press needs the user's consent. `Place::of` gathers what is
 * said around the button, `mattersIn` turns text into kinds of harm, and `need` weighs the button,
 * the place and the user's own words against each other. The same few kinds of harm are looked for
 * in all three, which is what makes them comparable. The remaining public functions answer
 * narrower questions with the same helpers.
 */
#include "screen/operate/press_risk.h"

#include <QLineF>
#include <QRegularExpression>

#include "base/stable_sort.h"
#include "base/text.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/guide.h"
#include "language/vocabulary/pressing.h"
#include "language/words.h"

namespace vebo::PressRisk {

namespace {

// The values index `wordsOf`, so both have to keep the same order.
enum Matter { deleting, losing, replacing, paying, sending };
constexpr V::Phrases wordsOf[] = {V::deleting, V::losing, V::replacing, V::paying, V::sending};

using Matters = QSet<int>;

Matters mattersIn(const QString &text) {
    static const QRegularExpression ending(R"((?<=\w{3})s\b)"); // "this sends your letter"
    const QString told = TextNormalizer::normalize(text);
    // The text is searched twice over, as it is and without the final s of longer words: "sends"
    // is also found as "send", while words that really end in s are still there in the first half.
    const QString words = told + " . " + QString(told).remove(ending);
    Matters found;
    for (const Matter matter : {deleting, losing, replacing, paying, sending})
        if (containsOneOf(words, wordsOf[matter]))
            found += matter;
    static const QRegularExpression price(R"([€$£]\s?\d|\d\s?(€|eur\b|usd\b|gbp\b))",
                                          QRegularExpression::CaseInsensitiveOption);
    // A price is looked for in the text as it was given, before normalizing. "€5", "$ 5" and "5
    // eur" all count as paying.
    if (text.contains(price))
        found += paying;
    return found;
}

/// "Replace with:" beside a field says nothing yet.
Matters mattersToldIn(const QString &lines) {
    constexpr qsizetype shortest = 4;
    Matters found;
    for (const QString &line : lines.split('\n')) {
        // "Replace with:" has two words, no digit and no question mark, so it is passed over;
        // "Delete 3 files" counts for its digit.
        const bool isSentence = line.contains('?') || line.contains(QRegularExpression("\\d")) ||
                                TextNormalizer::words(line).size() >= shortest;
        if (isSentence)
            found += mattersIn(line);
    }
    return found;
}

/// Whether all that the lines name is named by the user as well: "Delete “draft.txt”?"
bool areNamesOf(const OwnWords &own, const QString &lines) {
    static const QRegularExpression name(R"([“«"‘']([^”»"’'\n]+)[”»"’']|([\w-]+)\.\w{2,4}\b)",
                                         QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression ending(R"(\.\w{2,4}$)");
    // One of the two groups matches, the quoted name or the file name before its ending, and the
    // last captured index tells which. “draft.txt” is cut to "draft", so the user needn't have
    // said the ending. Lines that name nothing give true.
    for (const auto &found : name.globalMatch(lines))
        if (!own.hold(found.captured(found.lastCapturedIndex()).remove(ending)))
            return false;
    return true;
}

bool isAnyOf(const QString &button, V::Phrases phrases) {
    const Request request(button);
    return request.words().isOneOf(phrases);
}

constexpr V::Phrase opening[] = {"apri", "open"};

/// Numbers, too: those of a calendar, or of pages. Beside a thing, "×" takes it away.
bool isKnownToBeHarmless(const QString &button, const Place &place) {
    static const QRegularExpression number(R"(^\s*\d+\s*$)");
    const QStringList words = TextNormalizer::words(button);
    const auto isNumber = [](const QString &word) { return word.front().isDigit(); };
    const bool opensDialog = button.endsWith("…") || button.endsWith("...");
    // This has to come first: a label that is unclear alone must not reach the more generous tests
    // below. It passes if it ends in dots, as it then opens a dialog, or if it means to open
    // something within a dialog.
    if (isAnyOf(button, V::unclearAlone))
        return opensDialog || (place.isDialog && isAnyOf(button, opening));
    const auto isLooking = [&](const QString &word) {
        return isOneOf(word, V::looking) || (opensDialog && isOneOf(word, V::openingDialogs));
    };
    // The last test wants at least one word of looking and no word beyond numbers, looking and
    // what is looked at. A single unknown word is enough to fail it.
    return button.contains(number) || isAnyOf(button, V::harmlessOnButtons) || backsOut(button) ||
           isAnyOf(button, V::bareConsent) ||
           (std::ranges::any_of(words, isLooking) &&
            std::ranges::all_of(words, [&](const QString &word) {
                return isNumber(word) || isLooking(word) || isOneOf(word, V::lookedAt);
            }));
}

/// "Archive the letters", "press Archive"; not "don't archive anything" or "who archives them".
bool isOrdered(const QString &button, const QString &said) {
    const Request request(button);
    const int added = request.words().prefix(V::adding);
    return std::ranges::any_of(Clause::of(said), [&](const Clause &clause) {
        // Where button and clause both speak of adding, the button's own words for it are dropped
        // and the rest is compared, so the two may put the adding differently.
        const bool adds = added && Request(clause.text).words().containsAnyOf(V::adding);
        const Words name = request.words().from(adds ? added : 0);
        const bool saves = request.words().isOneOf(V::saving) && clause.says("salva|save");
        // A clause that asks or denies orders nothing, even if it holds the button's name.
        return !clause.asks && !clause.denies(clause.words.size()) &&
               (saves || OwnWords(clause.text).hold(name.written()) || // "press one"
                containsPhrase(Request(clause.text).words().text(), name.text()));
    });
}

bool areBeside(const QRectF &one, const QRectF &other) {
    return std::abs(one.center().y() - other.center().y()) < 10;
}

/// "Make this your browser? Yes No" above a page with "Next"
bool isForOthers(const TextBox &question, const QList<UIControl> &controls, const QString &button) {
    QStringList answers;
    for (const UIControl &one : controls)
        if (one.kind == UIControl::Kind::button && one.frame &&
            areBeside(*one.frame, question.frame))
            answers += one.label;
    const auto agrees = [](const QString &label) { return isAnyOf(label, V::bareConsent); };
    // The question is left out only if its own row has both a consent and a way out, and the
    // button in hand isn't in that row. For "Next", the row "Yes No" takes its question with it;
    // for "Yes", the question stays.
    return !answers.contains(button) && std::ranges::any_of(answers, backsOut) &&
           std::ranges::any_of(answers, agrees);
}

bool showsDigits(const QList<UIControl> &controls) {
    constexpr qsizetype enough = 9; // the stars that one may give are fewer
    QSet<QString> digits;
    // Equal labels count once, so it takes nine different digits. Five stars, or the pages 1 to 5,
    // are too few.
    for (const UIControl &one : controls)
        if (one.label.size() == 1 && one.label[0].isDigit())
            digits += one.label;
    return digits.size() >= enough;
}

bool leavesAll(const QString &button, const Matters &matters) {
    // Where a loss is told of, the common ways out don't suffice: the button has to be one of the
    // ways to keep things.
    return matters.contains(losing) ? isAnyOf(button, V::waysToKeep) : backsOut(button);
}

} // namespace

Place Place::of(const RunningApp &app, const ScreenLook &look, const QString &button,
                const std::optional<UIControl> &control) {
    constexpr qsizetype enough = 30;
    const AppWindow &window = app.frontWindow();
    const auto isName = [&](const TextBox &line) {
        return std::ranges::any_of(look.shown, [&](const UIControl &one) {
            const double most = one.kind == UIControl::Kind::field ? 4 : 3; // with its edge
            return one.frame && one.frame->contains(line.frame.center()) &&
                   one.frame->height() < most * line.frame.height();
        });
    };
    QList<TextBox> lines = look.text;
    lines.removeIf([&](const TextBox &line) {
        return !window.frame.contains(line.frame.center()) || isForOthers(line, look.shown, button);
    });
    QStringList words;
    for (const TextBox &line : std::as_const(lines))
        if (!isName(line))
            words += line.text;
    // `words` is already gathered at this point and keeps the order of the look; only `near` is
    // sorted by distance. It also keeps the names of controls, which `words` leaves out. Without a
    // control's frame it is simply the first 30 lines.
    if (control && control->frame)
        stableSort(lines, [middle = control->frame->center()](const TextBox &line) {
            return QLineF(line.frame.center(), middle).length();
        });
    const QStringList near = textsOf(lines.first(std::min(enough, lines.size())), &TextBox::text);
    return {words.join('\n'), window.isDialog,
            look.canUndo && !window.isDialog &&
                app.isAnyOf({"WordProcessor", "Spreadsheet", "Presentation", "TextEditor",
                             "Graphics", "AudioVideoEditing", "Publishing"}),
            showsDigits(look.shown), near.join('\n')};
}

bool backsOut(const QString &button) {
    return isAnyOf(button, V::waysOut);
}

bool isFinal(const QString &name) {
    return !(mattersIn(name) - Matters{replacing}).isEmpty(); // a word is replaced by another one
}

/// A message ends nothing.
static Need needFor(const Matters &matters) {
    // Sending alone gives `unlikely`; sending together with paying leaves something over and gives
    // `confirm`, as replacing does.
    return (matters - Matters{sending}).isEmpty() ? Need::unlikely : Need::confirm;
}

bool endsSomething(const QString &name) {
    return isFinal(name) && needFor(mattersIn(name)) == Need::confirm;
}

bool mayBeRepeated(const QString &button, const Place &place) {
    const bool isKey = place.hasDigits && button.trimmed().size() == 1;
    return !isFinal(button) && (isKey || place.canUndo || isKnownToBeHarmless(button, place));
}

Need need(const QString &button, const Place &place, const QString &said) {
    const bool isNamed = isOrdered(button, said);
    const bool isPressed = isNamed && Request(said).words().containsAnyOf(V::pressing);
    const Matters told = mattersToldIn(place.words);
    // The user's words have to cover every matter told here and every name in it. For "Delete
    // “draft.txt”?", "delete draft" does so and "delete notes" doesn't.
    const bool isWanted = told.isEmpty() || (mattersIn(said).contains(told) &&
                                             areNamesOf(OwnWords(said), place.words));
    // In a dialog that tells of harm, its text decides and not the label, since "OK" says nothing
    // of what it does. This has to stand before the tests of the button.
    if (place.isDialog && !told.isEmpty())
        return isWanted || leavesAll(button, told) ? Need::likely : needFor(told);
    // Naming a final button isn't enough by itself: the user has to speak of pressing it, or the
    // place has to be able to undo it.
    if (isFinal(button))
        return isPressed || (isNamed && place.canUndo) ? Need::likely : needFor(mattersIn(button));
    if (isAnyOf(button, V::bareConsent) && !isWanted)
        return needFor(told);
    // The order matters for a button without a name: where the place can undo, it is already
    // `likely` and doesn't get to `yes`.
    return isNamed || mayBeRepeated(button, place) ? Need::likely
           : button.isEmpty()                      ? Need::yes
                                                   : Need::unlikely;
}

} // namespace vebo::PressRisk
