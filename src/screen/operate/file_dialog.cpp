#include "screen/operate/file_dialog.h"

#include <QDir>
#include <QRegularExpression>

#include "base/text.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/pressing.h"
#include "language/words.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/operate/press_risk.h"
#include "screen/perceive/perception.h"

namespace vebo::FileDialog {

namespace {

using Kind = UIControl::Kind;

constexpr V::Phrase writing[] = {"salva", "salva con nome", "esporta", "sostituisci",
                                 "save",  "save as",        "export",  "replace"};
constexpr V::Phrase reading[] = {"apri", "open"};

QList<UIControl> controlsIn(const QRectF &frame, const ScreenLook &look) {
    QList<UIControl> inside = look.shown;
    inside.removeIf([&](const UIControl &control) {
        return !control.frame || !frame.contains(control.frame->center());
    });
    return inside;
}

bool hasButton(const QList<UIControl> &controls, V::Phrases names) {
    return std::ranges::any_of(controls, [&](const UIControl &control) {
        const Request name(control.label);
        return control.kind == Kind::button && name.words().isOneOf(names);
    });
}

/// Whether it closes the dialog with its answer.
bool answers(const ComputerAction &action, const ScreenLook &look) {
    if (const auto *key = std::get_if<act::Key>(&action))
        return key->keys.key() == Qt::Key_Return;
    if (const auto *type = std::get_if<act::Type>(&action))
        return type->text.contains('\n');
    const auto *point = std::get_if<act::Point>(&action);
    const auto control = point ? look.control(point->target) : std::nullopt;
    return control && !PressRisk::backsOut(control->label) &&
           (control->kind == Kind::button || control->kind == Kind::text ||
            point->how == act::Point::How::doubleClick);
}

QString absolute(QString path) {
    if (path.startsWith("~/"))
        path.replace(0, 1, QDir::homePath());
    return path.startsWith('/') ? QDir::cleanPath(path) : path;
}

/// Some programs read such a file by themselves, and do what it says.
bool isHidden(const QString &path) {
    static const QRegularExpression hidden(R"((^|/)\.\w)");
    return path.contains(hidden);
}

} // namespace

Task<std::optional<QString>> fileAtRisk(Perception &eyes, ComputerAction action, ScreenLook look,
                                        RunningApp app, QString said) {
    const AppWindow &window = app.frontWindow();
    if (!window.isDialog || !answers(action, look))
        co_return std::nullopt;
    const QList<UIControl> controls = controlsIn(window.frame, look);
    const bool isWriting = hasButton(controls, writing);
    if (!isWriting && !hasButton(controls, reading))
        co_return std::nullopt;
    QStringList paths;
    for (const UIControl &control : controls) {
        if (control.kind == Kind::field && !control.element.path.isEmpty())
            paths +=
                (co_await eyes.desktop.accessibility->content(control.element)).value_or(QString());
        else if (control.kind == Kind::button || control.kind == Kind::tab) // folders on the way
            paths += control.label.startsWith('.') ? control.label : QString();
    }
    if (const auto *type = std::get_if<act::Type>(&action))
        paths += type->text.section('\n', 0, 0);
    for (const QString &path : std::as_const(paths)) {
        const QString file = absolute(path.trimmed());
        const bool isPath = file.startsWith('/');
        const bool isElsewhere = isPath && !file.startsWith(QDir::homePath() + '/');
        const bool isNamed = said.contains(QFileInfo(file).fileName(), Qt::CaseInsensitive);
        const bool isForPage = isPath && !isWriting && app.isAnyOf({"WebBrowser"});
        if ((isHidden(file) || isElsewhere || isForPage) && !isNamed)
            co_return isWriting ? localized("salvare come %1", "save it as %1").arg(path)
                                : localized("aprire %1", "open %1").arg(path);
        if (isWriting && isPath && QFileInfo(file).isFile() &&
            !containsOneOf(TextNormalizer::normalize(said), V::replacing))
            co_return localized("sostituire %1", "replace %1").arg(path);
    }
    co_return std::nullopt;
}

} // namespace vebo::FileDialog
