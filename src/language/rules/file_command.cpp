#include "language/rules/rules.h"
#include "language/vocabulary/files.h"

namespace vebo::rules {
namespace {

/// "apri il secondo", after a file search
Match openResult(const Words &core) {
    const Words named = core.after(V::openVerbs);
    std::string_view position;
    for (int i = 0; i < named.count(); ++i) {
        if (isOneOf(named[i], V::articles) || isOneOf(named[i], V::resultWords))
            continue;
        if (!position.empty())
            return std::nullopt;
        position = named[i];
    }
    if (const int *index = meaningOf(position, V::ordinals))
        return intent::OpenResult{*index};
    return std::nullopt;
}

/// "trova i miei pdf sulla fattura", but not "trova il ristorante"
Match findFiles(const Words &core) {
    const Words verb = core.first(core.prefix(V::findVerbs));
    Words named = core.from(verb.count());
    if (!verb)
        return std::nullopt;
    bool isOwn = false;
    while (named && (isOneOf(named[0], V::articles) || isOneOf(named[0], V::possessives))) {
        isOwn = isOwn || isOneOf(named[0], V::possessives);
        named = named.from(1);
    }
    if (!named || !isOneOf(named[0], V::fileKindWords))
        return std::nullopt;
    if (verb.isOneOf(V::webFindVerbs) && isOneOf(named[0], V::mediaKindWords) && !isOwn)
        return std::nullopt; // "cerca foto di gatti"
    const Words query = named.from(1).skip(V::fileConnectors);
    if (!query)
        return std::nullopt;
    const FileKind *kind = meaningOf(named[0], V::fileKinds);
    return intent::FindFiles{query.written(), kind ? *kind : FileKind::any};
}

} // namespace

Match fileCommand(const Words &core, const ParseContext &context) {
    if (context.hasFileResults)
        if (Match result = openResult(core))
            return result;
    return findFiles(core);
}

} // namespace vebo::rules
