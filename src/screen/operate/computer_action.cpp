/*
 * Puts an action into words, for two kinds of reader. One visitor over the variant serves both:
 * describe() gives the model numbers or coordinates that it can point to again, and forUser() sets
 * a flag that swaps them for labels read from the ScreenLook. The helpers beside it find where an
 * action starts on the screen and whether a goal asks for a drawing.
 */
#include "screen/operate/computer_action.h"

#include "base/characters.h"
#include "base/visible_text.h"
#include "language/intent_parser.h"
#include "language/vocabulary/screen.h"
#include "language/words.h"
#include "screen/operate/key_combo.h"

namespace vebo {

namespace {

// Holds the look by reference, so it must not outlive the call that it is made for.
struct ActionText {
    const ScreenLook &look;
    bool isForUser = false;

    QString named(const ComputerTarget &target, const QString &label = {}) const {
        const QString real = look.label(target);
        // What the user reads depends on how the name was found. A label of the thing's own gives
        // “Save”, one that look.label() finds elsewhere gives beside “Save”, and none gives a
        // place without a name. That last text has no %1, which replace() ignores where arg()
        // would warn.
        if (isForUser)
            return (!look.thingAt(target).label.isEmpty() ? localized("«%1»", "“%1”")
                    : !real.isEmpty() ? localized("accanto a «%1»", "beside “%1”")
                                      : localized("un punto senza nome", "a place without a name"))
                .replace("%1", quotable(real));
        const auto *point = std::get_if<QPointF>(&target);
        const QString place = point ? QString("@%1,%2").arg(int(point->x())).arg(int(point->y()))
                                    : QString("#%1").arg(std::get<int>(target));
        // The model's own label goes before the one on the screen. Element 14 becomes #14 “Save”,
        // a bare point becomes @120,45.
        const QString name = label.isEmpty() ? real : label;
        return name.isEmpty() ? place : place + " “" + name + "”";
    }

    QString operator()(const act::Point &a) const {
        // Indexed by Point::How, so the order must follow that enum.
        constexpr Text verbs[] = {{"clic ", "click "},
                                  {"doppio clic ", "double click "},
                                  {"clic destro ", "right click "},
                                  {"puntatore su ", "hover "}};
        return localized(verbs[int(a.how)]) + named(a.target, a.label);
    }
    QString operator()(const act::Drag &a) const {
        return localized("trascina ", "drag ") + named(a.from) + " → " + named(a.to);
    }
    // The sign becomes the word: -5 reads “scroll down 5”.
    QString operator()(const act::Scroll &a) const {
        return (a.notches < 0 ? localized("scorri giù ", "scroll down ")
                              : localized("scorri su ", "scroll up ")) +
               QString::number(std::abs(a.notches)) +
               (isForUser && a.at ? localized(" su ", " on ") + named(*a.at) : QString());
    }
    QString operator()(const act::Type &a) const {
        constexpr int longest = 60;
        // The limit of 60 applies to the model's line, not to the user's.
        return localized("scrivi «%1»", "type “%1”")
            .arg(isForUser ? quotable(a.text) : shortened(a.text, longest));
    }
    QString operator()(const act::Key &a) const {
        return localized("premi ", "press ") + KeyCombo::symbol(a.keys);
    }
    QString operator()(const act::OpenApp &a) const {
        return localized("apri l'app ", "open app ") + quotable(a.name);
    }
    QString operator()(const act::OpenURL &a) const {
        return localized("apri ", "open ") + quotable(a.url.toString());
    }
    QString operator()(const act::Menu &a) const { return "menu " + quotable(a.path.join(" ▸ ")); }
    QString operator()(const act::Wait &a) const {
        return localized("attendi %1 s", "wait %1 s").arg(a.seconds, 0, 'f', 1);
    }
    QString operator()(const act::Done &a) const {
        return localized("fatto: ", "done: ") + a.summary;
    }
    QString operator()(const act::Ask &a) const {
        return localized("domanda: ", "question: ") + a.question;
    }
    QString operator()(const act::Draw &a) const {
        return localized("disegna ", "draw ") + a.subject;
    }
};

} // namespace

std::optional<ComputerTarget> targetOf(const ComputerAction &action) {
    if (const auto *point = std::get_if<act::Point>(&action))
        return point->target;
    if (const auto *drag = std::get_if<act::Drag>(&action))
        return drag->from;
    const auto *scroll = std::get_if<act::Scroll>(&action);
    // A scroll without a place has no target, like the actions that need no pointer.
    return scroll ? scroll->at : std::nullopt;
}

QString describe(const ComputerAction &action, const ScreenLook &look) {
    return std::visit(ActionText{look}, action);
}

QString forUser(const ComputerAction &action, const ScreenLook &look) {
    return std::visit(ActionText{look, true}, action);
}

bool isDrawingGoal(const QString &goal) {
    return std::holds_alternative<intent::Draw>(IntentParser::parse(goal)) ||
           Request(goal).words().containsAnyOf(V::drawingVerbs);
}

} // namespace vebo
