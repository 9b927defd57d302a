#include "screen/operate/file_dialog.h"

#include <QDir>
#include <QRegularExpression>

#include "language/text_normalizer.h"
#include "language/vocabulary/pressing.h"
#include "language/words.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/perceive/perception.h"

namespace vebo::FileDialog {

namespace {

using Kind = UIControl::Kind;

constexpr V::Phrase writing[] = {"salva", "salva con nome", "esporta", "sostituisci",
                                 "save",  "save as",        "export",  "replace"};
constexpr V::Phrase reading[] = {"apri", "open"};

bool isOneOfThese(const QString &name, V::Phrases names) {
    return Request(name).words().isOneOf(names);
}

bool hasButton(const ScreenLook &look, V::Phrases names) {
    return std::ranges::any_of(look.shown, [&](const UIControl &control) {
        return control.kind == Kind::button && isOneOfThese(control.label, names);
    });
}

/// Whether it closes the dialog with its answer.
bool answers(const Step &step) {
    const auto *point = std::get_if<act::Point>(&step.action);
    return writtenBy(step.action).contains('\n') ||
           (point &&
            (point->how == act::Point::How::doubleClick || isOneOfThese(pressedBy(step), writing) ||
             isOneOfThese(pressedBy(step), reading)));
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

Task<std::optional<QString>> fileAtRisk(Perception &eyes, Step step) {
    const bool isWriting = hasButton(step.look, writing);
    if (!step.app.frontWindow().isDialog || !answers(step) ||
        (!isWriting && !hasButton(step.look, reading)))
        co_return std::nullopt;
    QStringList files = step.chosen;
    if (const auto *type = std::get_if<act::Type>(&step.action))
        files = QStringList(type->text.section('\n', 0, 0));
    for (const UIControl &control : step.look.shown) {
        if (control.kind == Kind::field && !control.element.path.isEmpty())
            files +=
                (co_await eyes.desktop.accessibility->content(control.element)).value_or(QString());
        else if (control.kind == Kind::button || control.kind == Kind::tab) // folders on the way
            files += control.label.startsWith('.') ? control.label : QString();
    }
    const bool isForPage = !isWriting && step.app.isAnyOf({"WebBrowser"});
    for (const QString &name : std::as_const(files)) {
        const QString file = absolute(name.trimmed());
        if (file.isEmpty() || step.goal.contains(QFileInfo(file).fileName(), Qt::CaseInsensitive))
            continue;
        const bool isElsewhere = file.startsWith('/') && !file.startsWith(QDir::homePath() + '/');
        if (isHidden(file) || isElsewhere || isForPage)
            co_return isWriting ? localized("salvare come %1", "save it as %1").arg(name)
            : isForPage         ? localized("dare %1 alla pagina", "give %1 to the page").arg(name)
                                : localized("aprire %1", "open %1").arg(name);
    }
    for (const QString &name : std::as_const(files))
        if (const QString file = absolute(name.trimmed());
            isWriting && file.startsWith('/') && QFileInfo(file).isFile() &&
            !containsOneOf(TextNormalizer::normalize(step.goal), V::replacing))
            co_return localized("sostituire %1", "replace %1").arg(name);
    co_return std::nullopt;
}

} // namespace vebo::FileDialog
