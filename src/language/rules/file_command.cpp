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

/// "fattura maggio" in "fattura di maggio": the words that a file's name may hold.
QString namesIn(const Words &words) {
    QStringList names;
    for (int i = 0; i < words.count(); ++i)
        if (!isOneOf(words[i], V::fileConnectors) && !isOneOf(words[i], V::articles) &&
            words[i] != "from")
            names += words.word(i).toString();
    return names.join(' ');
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
    const bool isPaper = named && isOneOf(named[0], V::paperWords);
    if (!named || !(isPaper || isOneOf(named[0], V::fileKindWords)))
        return std::nullopt;
    if (verb.isOneOf(V::webFindVerbs) && (isPaper || isOneOf(named[0], V::mediaKindWords)) &&
        !isOwn)
        return std::nullopt; // "cerca foto di gatti"
    if (isPaper && named.containsAnyOf(V::furtherSteps))
        return std::nullopt; // "find the contract and send it to Luca"
    if (isPaper)
        return intent::FindFiles{namesIn(named), FileKind::any};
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
