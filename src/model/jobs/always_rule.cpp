/*
 * Puts into words what a standing permission allows beyond the request at hand. A rule is split
 * into a tool name and the part in parentheses, and the first case that fits words it. An empty
 * string means that nothing more is allowed, while no value means that the rule can't be
 * described.
 */
#include "model/jobs/always_rule.h"

#include <QRegularExpression>

#include "base/text.h"
#include "base/visible_text.h"

namespace vebo {

std::optional<QString> allowedBesides(const QString &rule) {
    static const QRegularExpression parts(R"(^(\w[\w-]*)(?:\((.+)\))?$)"),
        beginning(R"(^([^*\n]+)(?: |:)\*$)");
    const QRegularExpressionMatch match = parts.match(rule);
    const QString tool = match.captured(1), what = match.captured(2);
    if (tool == "WebFetch" && what.startsWith("domain:"))
        return localized("tutte le pagine di %1", "all pages of %1")
            .arg(visible(what.section(':', 1)));
    if (tool == "WebSearch" && what.isEmpty())
        return localized("tutte le ricerche sul web", "all searches of the web");
    // Drops the prefix and separates the rest: "mcp__files__read" becomes "files · read".
    if (tool.startsWith("mcp__") && what.isEmpty())
        return localized("«%1», qualunque cosa riceva", "“%1”, whatever it is given")
            .arg(visible(tool.section("__", 1).replace("__", " · ")));
    // Without a star the rule covers just that command, so this has to come before the cases with
    // wildcards.
    if (tool == "Bash" && !what.isEmpty() && !what.contains('*'))
        return QString();
    // Fits a single star at the end, after a space or colon: "git push:*" gives "git push". A star
    // elsewhere, as in "git * main", falls to the next case.
    if (const auto command = beginning.match(what); tool == "Bash" && command.hasMatch())
        return localized("tutti i comandi che cominciano con «%1»",
                         "all commands that begin with “%1”")
            .arg(visible(command.captured(1)));
    if (tool == "Bash" && !what.isEmpty() && !what.contains('\n'))
        return localized("«%1», con qualsiasi cosa al posto di *",
                         "“%1”, with anything in the place of *")
            .arg(visible(what));
    return std::nullopt;
}

QString allowedBesides(const PermissionRequest &request) {
    const QString rule = request.always.value_or(QString());
    return rule.isEmpty() || rule.startsWith("Edit(") || rule.startsWith("Read(")
               ? QString()
               : allowedBesides(rule).value_or(QString());
}

} // namespace vebo
