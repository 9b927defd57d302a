/*
 * Lists the controls of a screen for a model and finds the one that words or a number mean.
 * Matching works on stems, which are sets of shortened words. bestMatch wants label and words to
 * be nearly equal, containedMatch wants the whole label among the words, and directMatch, quoted,
 * resolve and hasCommand build on these two. rankMenu scores menu paths by the same stems.
 */
#include "screen/perceive/ui_map.h"

#include <QRegularExpression>

#include "base/characters.h"
#include "base/enum_names.h"
#include "base/stable_sort.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/guide.h"
#include "language/vocabulary/screen.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"
#include "screen/perceive/grounding.h"

namespace vebo {

namespace {

using Stems = QSet<QString>;

double shared(const Stems &some, const Stems &others) {
    return double((some & others).size());
}

QStringList quotedPhrases(const QString &text) {
    // Each kind of quotation mark has its own group, and the last captured one is that which
    // matched.
    static const QRegularExpression quoted(R"re("([^"]*)"|«([^»]*)»|“([^”]*)”)re");
    QStringList phrases;
    for (const QRegularExpressionMatch &found : quoted.globalMatch(text))
        phrases += found.captured(found.lastCapturedIndex());
    return phrases;
}

/// What follows the label in a list for a model.
QString notesOn(const UIControl &control, const QRectF &display, Language language) {
    QString notes;
    if (!control.shortcut.isEmpty())
        notes += ' ' + control.shortcut;
    if (control.frame) {
        const QPointF middle = Grounding::normalizedRect(*control.frame, display).center();
        notes += QString(" @%1,%2").arg(std::lround(middle.x())).arg(std::lround(middle.y()));
    } else if (control.kind == UIControl::Kind::menuItem) {
        notes += Text{" (nel menu chiuso)", " (in a closed menu)"}.in(language);
    }
    if (control.isOn)
        notes += Text{" (selezionato)", " (selected)"}.in(language);
    if (!control.enabled)
        notes += Text{" (disattivato)", " (disabled)"}.in(language);
    return notes;
}

/// No mere sight, such as a row or a link.
bool isCommand(const UIControl &control) {
    return control.kind != UIControl::Kind::row && control.kind != UIControl::Kind::link;
}

} // namespace

QString kindName(UIControl::Kind kind) {
    return kind == UIControl::Kind::menuItem ? "menu item" : enumName(kind);
}

QString UIMap::describe(const QRectF &display, Language language) const {
    QStringList lines;
    for (const UIControl &control : controls) {
        // Gives lines such as: [7] link “Help” @500,250 (selected). A control with a menu path
        // shows that instead of its label.
        QString line = QString("[%1] %2").arg(control.id).arg(kindName(control.kind));
        if (!control.menuPath.isEmpty())
            line += ' ' + control.menuPath.join(" ▸ ");
        else if (!control.label.isEmpty())
            line += " “" + control.label + "”";
        lines += line + notesOn(control, display, language);
    }
    return lines.join('\n');
}

std::optional<UIControl> UIMap::control(int id) const {
    const auto found = std::ranges::find(controls, id, &UIControl::id);
    return found == controls.end() ? std::nullopt : std::optional(*found);
}

std::optional<UIControl> UIMap::bestMatch(const QString &text) const {
    const Stems said = stems(text);
    if (said.isEmpty())
        return std::nullopt;
    std::optional<UIControl> best;
    double highest = 0;
    for (const UIControl &control : controls) {
        const Stems label = stems(control.label);
        // Divided by the larger set, so that extra words on either side lower the score: two stems
        // shared of three give 0.67 and pass, one of two gives 0.5 and fails. Of equal scores the
        // first stays.
        const double score = shared(said, label) / double(std::max(said.size(), label.size()));
        if (score >= 0.6 && score > highest) {
            best = control;
            highest = score;
        }
    }
    return best;
}

std::optional<UIControl> UIMap::directMatch(const QString &text) const {
    UIMap direct{.controls = controls};
    // Removed beforehand, so that they can't make a match ambiguous either. A label of one stem
    // would be found in too many sentences.
    direct.controls.removeIf(
        [](const UIControl &one) { return !one.enabled || stems(one.label).size() < 2; });
    return direct.containedMatch(text);
}

/// Of several, the one with the most stems; nothing when two with different labels fit equally
/// well.
std::optional<UIControl> UIMap::containedMatch(const QString &text) const {
    const Stems said = stems(text);
    std::optional<UIControl> best;
    qsizetype most = 0;
    bool isAmbiguous = false;
    for (const UIControl &control : controls) {
        const Stems label = stems(control.label);
        if (label.isEmpty() || !said.contains(label))
            continue;
        // A longer label clears an earlier tie: labels of 2, 2 and 3 stems choose the third. The
        // same label twice is no tie, and the first is kept.
        if (label.size() > most) {
            best = control;
            most = label.size();
            isAmbiguous = false;
        } else if (label.size() == most && control.label != best->label) {
            isAmbiguous = true;
        }
    }
    return isAmbiguous ? std::nullopt : best;
}

QList<UIControl> UIMap::quoted(const QString &text) const {
    QList<UIControl> named;
    // Two phrases may mean one control, which is then listed once.
    for (const QString &phrase : quotedPhrases(text))
        if (const auto control = bestMatch(phrase); control && !named.contains(*control))
            named += *control;
    return named;
}

std::optional<UIControl> UIMap::resolve(std::optional<int> id,
                                        const std::optional<QString> &label) const {
    auto named = label ? bestMatch(*label) : std::nullopt;
    if (label && !named)
        named = containedMatch(*label);
    auto numbered = id ? control(*id) : std::nullopt;
    if (!numbered)
        return named;
    const Stems ofNumbered = stems(numbered->label + ' ' + numbered->menuPath.join(' '));
    // The number wins unless the label finds a control and shares no stem with the numbered one,
    // its menus included. If 4 is "Cancel" and the label says "Save", the control "Save" is taken.
    // A label that matches nothing never overrules a number.
    return named && !stems(*label).intersects(ofNumbered) ? named : numbered;
}

/// "What is new" is a question, and no name.
bool UIMap::hasCommand(const QString &text) const {
    const Request name(text);
    if (name.words().containsAnyOf(V::questionWords))
        return false;
    UIMap commands{.controls = controls};
    commands.controls.removeIf(std::not_fn(isCommand));
    const Stems said = stems(text);
    return commands.bestMatch(text) ||
           std::ranges::any_of(commands.controls, [&](const UIControl &control) {
               // For Insert ▸ Table the label has one of the two stems, 0.5, so bestMatch fails;
               // but "table" was said, and the path holds both.
               return stems(control.label).intersects(said) &&
                      stems(control.menuPath.join(' ')).contains(said); // "insert a table"
           });
}

QSet<QString> UIMap::stems(const QString &text) {
    Stems all;
    // Short words are dropped, but not numbers such as the 2 in "Page 2". Five characters let
    // "setting" and "settings" meet as "setti".
    for (const QString &word : TextNormalizer::words(text))
        if ((characterCount(word) >= 3 || word.front().isDigit()) &&
            !isOneOf(word.toStdString(), V::wordsThatNameNoControl))
            all += firstCharacters(word, 5);
    return all;
}

QList<qsizetype> UIMap::rankMenu(const QList<QStringList> &paths, const QString &question,
                                 qsizetype limit) {
    const Stems wanted = stems(question);
    QList<qsizetype> fitting;
    QList<double> scores(paths.size());
    for (qsizetype position = 0; position < paths.size(); ++position) {
        QStringList menus = paths[position];
        // From here on, menus holds only what lies above the item.
        const Stems title = menus.isEmpty() ? Stems() : stems(menus.takeLast());
        if (!title.intersects(wanted))
            continue;
        fitting += position;
        // For the stems of "insert table", Insert ▸ Table gets 2 + 0.5 - 0.05 = 2.45 and Format ▸
        // Table 1.95. The last term prefers shorter titles.
        scores[position] = 2 * shared(title, wanted) +
                           0.5 * shared(stems(menus.join(' ')), wanted) -
                           0.05 * double(title.size());
    }
    // The result holds positions in paths, and equal scores keep their order there.
    stableSort(fitting, [&](qsizetype at) { return -scores[at]; });
    return fitting.mid(0, limit);
}

} // namespace vebo
