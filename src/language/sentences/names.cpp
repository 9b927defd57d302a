/*
 * Decides whether words name a program, a project, a settings page, a folder, a web address, a
 * search or a file, and which one. The functions that begin with "is" only answer yes or no, while
 * those that end in "Named" give the thing itself, mostly as an optional that is empty when
 * nothing fits. What this user has comes from the ParseContext, and general words from the
 * vocabulary. The checks build on each other: isQuery accepts only what isWebQuery accepts and
 * filesNamed doesn't claim, and isAddress and addressNamed read the host in the same way.
 */
#include "language/sentences/names.h"

#include <QRegularExpression>

#include "language/clause.h"
#include "language/duration_words.h"
#include "language/project_names.h"
#include "language/sentences/phrasing.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/computer.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/guide.h"
#include "language/vocabulary/screen.h"
#include "language/which.h"

namespace vebo::sentences {

/// "esempio.com" from that or from "esempio punto com"; empty when two names stand side by side.
static QString hostName(const Words &words) {
    QString host;
    bool isAfterName = false;
    for (int i = 0; i < words.count(); ++i) {
        const bool isDot = isOneOf(words[i], V::dotWords);
        // Words are joined without spaces, so "my site dot com" would otherwise become
        // "mysite.com", a host that nobody said.
        if (!isDot && isAfterName)
            return {};
        host += isDot ? QStringView(u".") : words.word(i);
        isAfterName = !isDot;
    }
    return host;
}

// Without a lookup in the context the answer is no, whereas isProgram then accepts almost
// anything. Long phrases are turned down before the lookup is called.
bool isInstalledProgram(const Words &words, const ParseContext &context) {
    constexpr int longestName = 5;
    return words.count() <= longestName && context.isProgram &&
           context.isProgram(words.normalized());
}

/// Where nothing is known of the programs, anything may be the name of one, but no question is, nor
/// "it" or "the second one".
bool isProgram(const Words &words, const ParseContext &context) {
    return context.isProgram
               ? isInstalledProgram(words, context)
               : words.skip(V::beforePrograms).skip(V::functionWords) && !ordinalIn(words) &&
                     !words.first(2).containsAnyOf(V::questionWords);
}

std::optional<QString> projectNamed(const Words &words, const ParseContext &context) {
    constexpr double clear = 0.85;
    const QString name = words.normalized();
    const QStringList &known = context.projectNames;
    // Gives a place in the list, so the result is the project's name as the list has it and not as
    // it was spoken.
    const auto place = ProjectNames::best(name, known, clear);
    return place ? std::optional(known[*place]) : std::nullopt;
}

std::optional<QString> paneNamed(const Words &words) {
    const V::Phrase *pane = meaningOf(words.text(), V::settingsPanes);
    // The size is passed along because a view need not end in a zero.
    return pane ? std::optional(QString::fromLatin1(pane->data(), qsizetype(pane->size())))
                : std::nullopt;
}

std::optional<FolderKind> folderNamed(const Words &words, const ParseContext &context) {
    // Link words are trimmed twice: once around the whole, and again for those that stood between
    // the folder word and the name.
    const Words name = words.trim(V::linkWords).trim(V::folderWords).trim(V::linkWords);
    const FolderKind *usual = meaningOf(name.text(), V::folders);
    const auto own = context.folders.find(name.normalized());
    if (!usual && own == context.folders.end())
        return std::nullopt;
    // The usual meaning wins over a folder of the context with the same name. The iterator is read
    // only when there is no usual meaning, and then the test above has shown that it is valid.
    const FolderKind folder = usual ? *usual : *own;
    // "apri musica" means the application.
    const bool isAlsoApplication = folder == FolderKind::music || folder == FolderKind::home;
    // Looks at the untrimmed words, since name has already lost its folder word. "the music
    // folder" therefore gives the folder and "music" alone gives nothing.
    return isAlsoApplication && !words.containsAnyOf(V::folderWords) ? std::nullopt
                                                                     : std::optional(folder);
}

/// Names of plain letters, digits and hyphens with one dot between them, the last one well known.
bool isAddress(const Words &words, const ParseContext & /*context*/) {
    // An empty host fails here, and so does one with two dots in a row. The last part is captured:
    // for "esempio.com" it is "com", which must then be among the known domains.
    static const QRegularExpression form(R"(^(?=.{1,253}$)[a-z0-9-]+(?:\.[a-z0-9-]+)*\.([a-z]+)$)");
    const auto match = form.match(hostName(words));
    return match.hasMatch() && isOneOf(match.capturedView(1), V::topLevelDomains) &&
           addressNamed(words).isValid();
}

// Meant for words that isAddress accepts; for others the host may be empty.
QUrl addressNamed(const Words &words) {
    return QUrl("https://" + hostName(words));
}

bool isWebQuery(const Words &words, const ParseContext &context) {
    // What only the conversation tells, and what is the user's own
    static const Phrasing others(
        "qualcosa [{text}]|"
        "[{text}] <nei miei file> [{text}]",
        "[for] (me|you|something|anything) [{text}]|[the] "
        "(web|internet|net)|[{text}] <in my files> [{text}]|(email|mail|calendar|contacts|messages|"
        "notes|files) for {text}|(the|this) (document|file|page|text|email) for {text}");
    return !others.fits(words, context);
}

bool isQuery(const Words &words, const ParseContext &context) {
    // Phrasings that point to somebody's own data, such as "anna s birthday" or "il numero di
    // Marta". They are refused here only, because a request that names the web may well ask for
    // them.
    static const Phrasing personal(
        "(di|su|nel|nella|nello|sotto|dietro) {text}|[il|l|la] (numero|telefono|cellulare|"
        "indirizzo|compleanno|mail|email|messaggio) [di (telefono|casa)] (di|da|del|della|con) "
        "{text}",
        "(at|from|under|for|on|to) {text}|{text} s [phone|home|email] (number|address|email|"
        "birthday) [{text}]|[the|an|any] (email|mail|message) (from|about|with) {text}");
    const Words thing = words.first(words.indexOf(V::relatives));
    // A shorter thing means that a relative word was found. "the restaurant that Anna likes"
    // leaves "the restaurant", two words of five, and its article marks it as one the speaker has
    // in mind.
    const bool isKnown = // "the restaurant that Anna likes", and not "shops that deliver"
        thing.count() < words.count() && thing.containsAnyOf(V::definiteArticles);
    return !words.containsAnyOf(V::possessives) && !isKnown && !filesNamed(words) &&
           isWebQuery(words, context) && !personal.fits(words, context);
}

/// Any name will do for what is the user's own: "my holiday photos".
static std::optional<Intent> filesNamed(const Words &words, bool areOwn) {
    const Words named = words.skip(V::quantities).skip(V::beforeThings);
    if (!named)
        return std::nullopt;
    // True when no word like "my" or "the" was skipped, or when the words begin with "a": no
    // particular file is meant.
    const bool isAny = named.count() == words.count() || isOneOf(words[0], V::indefiniteArticles);
    const bool isPaper = isOneOf(named[0], V::paperWords);
    const FileKind *kind = meaningOf(named[0], V::fileKinds);
    Words telling = named;
    while (telling && meaningOf(telling[0], V::fileKinds))
        telling = telling.from(1);
    // The kind may also come last, but only for the user's own things: "my holiday photos" gives
    // images named "holiday". If the last word is no kind either, the check below gives up.
    if (!isPaper && !kind && areOwn) {
        kind = meaningOf(named[named.count() - 1], V::fileKinds);
        telling = named.first(named.count() - 1);
    }
    const Words called = telling.after(V::nameMarkers);
    constexpr V::Phrase joining[] = {"and", "e", "poi", "then"};
    // Behind a name marker these words may be part of the name, so they count only without one.
    const bool isTold = // "the contract that I signed", "the file menu", "… and print it"
        !called && (named.containsAnyOf(joining) || named.containsAnyOf(V::relatives) ||
                    named.containsAnyOf(V::uiWords));
    if (isTold || !(isPaper || kind))
        return std::nullopt;
    // Reading the kind is valid here: whatever is neither paper nor of a known kind has already
    // returned.
    if (isAny && (isPaper || *kind == FileKind::image)) // "photos of cats"
        return std::nullopt;
    constexpr V::Phrase of[] = {"of"};
    const Words about = telling.skip(V::prepositions).skip(of).skip(V::beforeThings);
    const QString name = (called ? called : about).normalized();
    // A kind without a name is not enough: "my photos" leaves nothing to search for and yields no
    // intent.
    return name.isEmpty()
               ? std::nullopt
               : std::optional<Intent>(intent::FindFiles{name, kind ? *kind : FileKind::any});
}

std::optional<Intent> filesNamed(const Words &words) {
    return filesNamed(words, words.containsAnyOf(V::possessives));
}

Intent ownFilesNamed(const Words &words) {
    // Where no name is found, the words themselves become the name: "my photos" searches for
    // "photos" among files of any kind.
    return filesNamed(words, true)
        .value_or(intent::FindFiles{words.skip(V::beforeThings).normalized(), FileKind::any});
}

bool isTitle(const Words &words) {
    constexpr V::Phrase places[] = {"on", "su"};
    const Words name = words.skip(V::definiteArticles);
    const int last = name.count() - 1;
    // The test for an empty name comes first, since last is then -1. In "Blue on Someradio" the
    // word before the last is "on", so the end is taken for a place and not for part of a title.
    bool isWritten = name && name.isCapitalized() && name.from(last).isCapitalized() &&
                     !(last > 0 && isOneOf(name[last - 1], places));
    for (int i = 1; i < last && isWritten; ++i)
        isWritten = name.from(i).isCapitalized() || isSmall(name.word(i).toString()) ||
                    isOneOf(name[i], V::functionWords);
    return isWritten;
}

std::optional<int> ordinalNamed(const Words &words) {
    // The whole text is looked up first. Callers must handle -1 before they use the result as an
    // index.
    if (const int *const number = meaningOf(words.text(), V::optionNumbers))
        return *number == V::lastOption ? -1 : *number - 1;
    constexpr int most = 8; // that are shown
    // Only the first word is read as a number, so "three" gives 2 and "nine" is out of range.
    // Articles are left out because "a" or "un" could count as one.
    const auto place = DurationWords::isArticle(words.word(0))
                           ? std::nullopt
                           : DurationWords::number(words.word(0));
    return place && *place >= 1 && *place <= most ? std::optional(int(*place) - 1) : std::nullopt;
}

} // namespace vebo::sentences
