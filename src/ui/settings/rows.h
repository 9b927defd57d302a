#pragma once

#include <QColor>
#include <QFont>

#include "base/text.h"
#include "model/app_model.h"
#include "model/notch/notch_page.h"
#include "ui/kit/colors.h"
#include "ui/kit/row_list.h"

namespace vebo {

/// What such a page is worked out from.
struct PageState {
    AppModel &model;
    QString &unfolded; ///< the name of the row that the user has unfolded
};

/// The body scrolls between what stays above and below it.
struct PageRows {
    QList<Row> top;
    QList<Row> body;
    QList<Row> bottom;
    int spacing = 12; ///< in the body
};

} // namespace vebo

/// The kinds of rows that the pages of the settings and of the set-up are made of.
namespace vebo::Rows {

using Tap = std::function<void()>;

/// A tap that asks an area for something: `wish(model, &SetupActions::runAccountStep, 1)`. Without
/// that area it does nothing.
template <typename Actions, typename... Parameters, typename... Arguments>
Tap wish(AppModel &model, void (Actions::*operation)(Parameters...), Arguments... arguments) {
    return [&model, operation, arguments...] {
        if (Actions *actions = model.actions<Actions>())
            (actions->*operation)(arguments...);
    };
}

// Rows in rows

Row section(const QString &name, const Text &title, QList<Row> rows);
struct Room {
    int between = 6;
    int around = 0;
};
Row group(const QString &name, Room room, QList<Row> rows);

/// Shows its rows only while the user has it unfolded, which folds up any other.
struct Fold {
    QString name;
    QString symbol;
    QColor color;
    QString title;
    QString aside;
};
Row fold(const PageState &page, const Fold &fold, const std::function<QList<Row>()> &rows);

// Things to read

/// White text. It wraps, and with `lines` it is cut off after so many.
struct Words {
    QString text;
    double size = 12;
    double opacity = 0.7;
    QFont::Weight weight = QFont::Normal;
    int lines = 0;
    QString design; ///< see Type
    QString spoken; ///< what a screen reader says in its place
};
Row text(const QString &name, const Words &words);
/// A page's large title, with a small text beside it.
Row heading(const QString &name, const QString &title, double size, const QString &aside = {});
Row progress(const QString &name, const QString &label, double fraction);
Row steps(const QString &name, int reached, int count);

struct Chip {
    enum class Look { plain, filled };

    QString name;
    QString symbol;
    QString text;
    Tap tap;
    Look look = Look::plain;
    QColor tint = Qt::white;
};
Row chips(const QString &name, const QList<Chip> &left, const QList<Chip> &right = {});

/// What stands before a line.
struct Sign {
    enum class Kind { none, dot, bullet, symbol, spinner };

    Kind kind = Kind::none;
    QColor color = Qt::white;
    QString symbol;
};
/// Green or orange.
Sign readiness(bool isReady);

/// A title and its mark over a detail, with a value, chips or the sign of work at its end.
struct Line {
    QString name;
    Sign sign;
    Words title;
    Words mark;
    Words detail;
    Words value;
    QList<Chip> chips;
    bool isBusy = false;
    bool hasPlate = false; ///< it stands out from the page
};
Row line(const Line &line);

// Controls of the setting that they are named after

Row toggle(const char *setting, const Text &title, const QString &subtitle = {},
           const QColor &tint = Colors::accent, const QColor &subtitleColor = Colors::white(0.45));
Row choice(const char *setting, const QList<std::pair<QVariant, QString>> &options);
Row speed(const char *setting, const Text &label, double from, double to);
Row mascots();

// Other controls

Row toggle(const QString &name, const Text &title, const QString &subtitle, bool isOn,
           std::function<void(bool)> set);

/// One of a list to choose from.
struct Option {
    QString name;
    QString title;
    QString subtitle;
    bool isChosen = false;
    Tap choose;
    Tap preview; ///< absent where there is nothing to hear
};
Row option(const Option &option);

/// Leads to another page.
Row navigation(AppModel &model, NotchPage page, const QString &symbol, const QColor &tint,
               const QString &value = {});
Row removable(const QString &name, const QString &text, const QString &removeLabel, Tap remove);

} // namespace vebo::Rows
