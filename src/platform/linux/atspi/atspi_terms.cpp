#include "platform/linux/atspi/atspi_terms.h"

#include <QRegularExpression>

namespace vebo::AtSpi {

UINode::Role roleOf(quint32 number, States states, Within within) {
    using enum UINode::Role;
    const bool isEditable = states.has(State::editable);
    switch (number) {
    case 10: // the head of a column, in a page
    case 57: // and in a list
    case 43:
        return button;
    case 11:
        return isEditable ? field : popup;
    case 7:
    case 44:  // a radio button
    case 62:  // a button that stays down, as switches are in most toolkits
    case 130: // a switch
        return checkbox;
    case 37:
        return tab;
    case 88:
        return link;
    case 52: // for numbers
    case 61:
    case 79:
        return field;
    case 40:
        return password;
    case 51:
        return slider;
    case 26: // an icon, as of a file
    case 32: // an item of a list
    case 56: // a cell
    case 91: // an item of a tree
        // Pages, and the pictures beside texts, use them for mere layout.
        if ((within == Within::page || number == 26) && !states.has(State::selectable) &&
            !states.has(State::focusable))
            break;
        return row;
    case 34:
        return within == Within::page ? other : menuBar;
    case 33: // a menu: GTK has it in place of the item that opens it
        return within == Within::menuBar ? menuItem : other;
    case 8: // with a tick
    case 35:
    case 45: // one of several
        return menuItem;
    case 95:
        return isEditable ? field : webArea;
    case 60:
        return terminal;
    case 54:  // a status bar
    case 102: // a notice above all that the window holds
    case 63:
        return toolBar;
    case 29: // a label; that of a page may hold its control
        if (within == Within::page)
            break;
        [[fallthrough]];
    case 116:
        return isEditable ? field : text;
    default:
        break;
    }
    return isEditable ? field : other;
}

bool isParagraph(quint32 number) {
    return QList<quint32>{29, 32, 56, 73, 83, 85}.contains(number);
}

bool isPlace(const QRect &extents) {
    constexpr int farAway = -1'000'000;
    return extents.x() > farAway && extents.y() > farAway && !extents.isEmpty();
}

QTransform fitting(const QRect &described, const QRect &real) {
    const double scale = double(real.width()) / std::max(described.width(), 1);
    return QTransform()
        .translate(real.x(), real.y())
        .scale(scale, scale)
        .translate(-described.x(), -described.y());
}

QString nameFrom(const QString &told, bool isOfGtk4) {
    const QString name = told.trimmed();
    if (!isOfGtk4)
        return name;
    static const QRegularExpression nameOfAClass("^([A-Z][a-z]+){2,}$");
    if (name.contains(nameOfAClass))
        return {};
    static const QRegularExpression mark(R"(_(?=\w))");
    static const QRegularExpression markAtStart(R"((?<!\w)_(?=\w))");
    const qsizetype marked = name.indexOf(mark); // "A_dd Add"
    const QString whole = marked < 0 ? name : QString(name).remove(marked, 1);
    const QString half = whole.left(whole.size() / 2);
    return !half.isEmpty() && whole == half + ' ' + half ? half : QString(name).remove(markAtStart);
}

QString shortcutOf(const QString &keyBinding, bool isItem) {
    // Before an item's shortcut, GTK names its letter and the letters that lead to it.
    const bool hasThreeParts = isItem && keyBinding.count(';') >= 2;
    const QString binding = keyBinding.section(';', hasThreeParts ? 2 : 0, hasThreeParts ? -1 : 0);
    // Qt gives the item's letter, which works only in its open menu, where there is no shortcut.
    static const QRegularExpression letter("^Alt\\+[[:alpha:]]$");
    QString key = binding.section('>', -1);
    if (key.isEmpty() || (isItem && key.contains(letter)))
        return {};
    QStringList keys;
    if (binding.contains("<Primary>") || binding.contains("<Control>"))
        keys += "Ctrl";
    for (const QString modifier : {"Alt", "Shift", "Super"})
        if (binding.contains('<' + modifier + '>'))
            keys += modifier;
    key[0] = key[0].toUpper();
    keys += key.remove('_');
    return keys.join('+');
}

} // namespace vebo::AtSpi
