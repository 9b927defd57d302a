#include "language/sentences/names.h"

#include <algorithm>

#include "language/sentences/patterns.h"
#include "language/vocabulary/computer.h"
#include "language/vocabulary/files.h"

namespace vebo::sentences {

namespace {

/// "esempio.com" from that or from "esempio punto com"; empty when two names stand side by side.
std::string hostName(const Words &words) {
    std::string host;
    bool isAfterName = false;
    for (int i = 0; i < words.count(); ++i) {
        const bool isDot = isOneOf(words[i], V::dotWords);
        if (!isDot && isAfterName)
            return {};
        host.append(isDot ? "." : words[i]);
        isAfterName = !isDot;
    }
    return host;
}

/// "fattura maggio" in "fattura di maggio": the words that a file's name may hold.
QString wordsOfAName(const Words &words) {
    QStringList names;
    for (int i = 0; i < words.count(); ++i)
        if (!isOneOf(words[i], V::fileConnectors) && !isOneOf(words[i], V::articles) &&
            words[i] != "from")
            names += words.word(i).toString();
    return names.join(' ');
}

} // namespace

bool isInstalledProgram(const Words &words, const ParseContext &context) {
    return context.isProgram && context.isProgram(words.normalized());
}

bool isProgram(const Words &words, const ParseContext &context) {
    constexpr int longestName = 3;
    const Words name = words.skip(V::articles);
    if (context.isProgram)
        return isInstalledProgram(words, context);
    return name && name.count() <= longestName && !name.isOneOf(V::notApps);
}

std::optional<QString> paneNamed(const Words &words) {
    const V::Phrase *pane = meaningOf(words.text(), V::settingsPanes);
    return pane ? std::optional(QString::fromLatin1(pane->data(), qsizetype(pane->size())))
                : std::nullopt;
}

bool isPane(const Words &words, const ParseContext & /*context*/) {
    return paneNamed(words).has_value();
}

std::optional<FolderKind> folderNamed(const Words &words) {
    const Words name = words.trim(V::linkWords).trim(V::folderWords).trim(V::linkWords);
    const FolderKind *folder = meaningOf(name.text(), V::folders);
    // "apri musica" means the application.
    const bool isAlsoApplication =
        folder && (*folder == FolderKind::music || *folder == FolderKind::home);
    if (!folder || (isAlsoApplication && !words.containsAnyOf(V::folderWords)))
        return std::nullopt;
    return *folder;
}

bool isFolder(const Words &words, const ParseContext & /*context*/) {
    return folderNamed(words).has_value();
}

/// Names of plain letters, digits and hyphens with one dot between them, the last one well known.
bool isAddress(const Words &words, const ParseContext & /*context*/) {
    constexpr size_t longest = 253;
    const std::string host = hostName(words);
    const size_t lastDot = host.rfind('.');
    return host.size() <= longest && lastDot != std::string::npos &&
           isOneOf(std::string_view(host).substr(lastDot + 1), V::topLevelDomains) &&
           !host.starts_with('.') && !host.contains("..") &&
           std::ranges::all_of(host,
                               [](char character) {
                                   return (character >= 'a' && character <= 'z') ||
                                          (character >= '0' && character <= '9') ||
                                          character == '-' || character == '.';
                               }) &&
           addressNamed(words).isValid();
}

QUrl addressNamed(const Words &words) {
    return QUrl(QStringLiteral("https://") + QString::fromStdString(hostName(words)));
}

bool isQuery(const Words &words, const ParseContext &context) {
    static const Patterns others = [] {
        Patterns patterns;
        // What only the conversation tells, what is the user's own, and what goes on.
        patterns.add(
            "questo|quello|lo|[{text}] <nei miei file> [{text}]|{text} (e|poi) dimmi {text}", 0);
        patterns.add("it|that|this|(this|that) word|[{text}] <in my files> [{text}]|"
                     "(email|mail|calendar|contacts|messages|notes|files) for {text}|"
                     "{text} and [then] tell me {text}",
                     1);
        return patterns;
    }();
    return !others.match(words, context, [](int, const Found &) { return true; });
}

bool isFiles(const Words &words, const ParseContext & /*context*/) {
    return filesNamed(words, false).has_value();
}

std::optional<Intent> filesNamed(const Words &words, bool orOnTheWeb) {
    Words named = words;
    bool isOwn = false;
    while (named && (isOneOf(named[0], V::articles) || isOneOf(named[0], V::possessives))) {
        isOwn = isOwn || isOneOf(named[0], V::possessives);
        named = named.from(1);
    }
    const bool isPaper = named && isOneOf(named[0], V::paperWords);
    if (!named || !(isPaper || isOneOf(named[0], V::fileKindWords)))
        return std::nullopt;
    if (orOnTheWeb && !isOwn && (isPaper || isOneOf(named[0], V::mediaKindWords)))
        return std::nullopt; // "cerca foto di gatti"
    if (isPaper && named.containsAnyOf(V::furtherSteps))
        return std::nullopt; // "find the contract and send it to Luca"
    if (isPaper)
        return intent::FindFiles{wordsOfAName(named), FileKind::any};
    const Words query = named.from(1).skip(V::fileConnectors);
    if (!query)
        return std::nullopt;
    const FileKind *kind = meaningOf(named[0], V::fileKinds);
    return intent::FindFiles{query.written(), kind ? *kind : FileKind::any};
}

bool isOrdinal(const Words &words, const ParseContext & /*context*/) {
    return meaningOf(words.text(), V::ordinals) != nullptr;
}

} // namespace vebo::sentences
