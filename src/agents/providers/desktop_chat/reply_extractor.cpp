/*
 * Picks the reply out of the texts of a window, taken in their order. findPrompt gives the anchor,
 * and what follows it up to the next field is the reply, less the application's own labels, its
 * signs of thinking and short captions at the end. The result depends on nothing but its
 * arguments, so a caller can poll it and compare. Without the prompt there is no anchor and no
 * state.
 */
#include "agents/providers/desktop_chat/reply_extractor.h"

#include <algorithm>

#include <QRegularExpression>

#include "base/characters.h"
#include "language/text_normalizer.h"

namespace vebo::ReplyExtractor {

namespace {

using Kind = ShownText::Kind;
using Place = std::vector<ShownText>::const_iterator;

/// A text of the application itself, such as the name of a button.
bool isChrome(const QString &text) {
    static const QRegularExpression label(
        "^(copy|copia|copied|copiato|copy message|copia messaggio|retry|riprova|edit|modifica|share"
        "|condividi|reply|rispondi|regenerate|rigenera|read aloud|leggi ad alta voce|good response"
        "|bad response|more|altro|hai detto|you said|chatgpt ha detto|chatgpt said|ultima risposta"
        "|latest response)$");
    static const QRegularExpression warning(
        "can make mistakes|commettere errori|puo sbagliare"
        "|^(pensato per|thought for|ragionato per|reasoned for)");
    static const QRegularExpression time(R"(^\s*\d{1,2}[:.]\d{2}(\s?([AaPp][Mm]))?\s*$)");
    const QString words = TextNormalizer::normalize(text);
    // The labels must match as a whole: "copy" is dropped, while "copy the file" stays as part of
    // a reply.
    return words.isEmpty() || words.contains(label) || words.contains(warning) ||
           text.contains(time);
}

bool stops(const ShownText &shown) {
    static const QRegularExpression label("^(stop( generating| response| streaming| answering)?"
                                          "|interrompi( la generazione| risposta)?|ferma)$");
    return shown.kind == Kind::button && TextNormalizer::normalize(shown.text).contains(label);
}

/// What the application shows while there is no reply yet.
bool isThinking(const ShownText &shown) {
    static const QRegularExpression beginning(
        "^(sto pensando|thinking|pensando|ragionamento|reasoning|sto cercando|searching"
        "|sto generando|generating)");
    return shown.kind == Kind::text && TextNormalizer::words(shown.text).size() <= 4 &&
           TextNormalizer::normalize(shown.text).contains(beginning);
}

/// The last text that shows the prompt. The application may have cut it, or put more around it.
Place findPrompt(const std::vector<ShownText> &shown, const QString &prompt) {
    constexpr qsizetype enough = 60;
    const QString whole = TextNormalizer::normalize(prompt);
    const QString beginning = firstCharacters(whole, enough);
    const auto last = [&](const auto &fits) {
        const auto found = std::find_if(shown.rbegin(), shown.rend(), [&](const ShownText &one) {
            return one.kind == Kind::text && fits(TextNormalizer::normalize(one.text));
        });
        // base() of a reverse iterator points one past its element, hence the step back.
        return found == shown.rend() ? shown.end() : std::prev(found.base());
    };
    if (beginning.isEmpty())
        return shown.end();
    const Place found = last([&](const QString &text) {
        // A longer prompt may be shown cut, so its first 60 characters suffice. One of up to 60
        // must match in full here: for "hi", a reply "hi there" below it isn't taken for the
        // prompt.
        return text == whole || (whole != beginning && text.startsWith(beginning));
    });
    // Just when nothing matched that strictly may the beginning stand anywhere within a text.
    return found != shown.end()
               ? found
               : last([&](const QString &text) { return text.contains(beginning); });
}

} // namespace

std::optional<ReplyState> state(const std::vector<ShownText> &shown, const QString &prompt) {
    const Place anchor = findPrompt(shown, prompt);
    if (anchor == shown.end())
        return std::nullopt;
    const Place begin = std::next(anchor);
    // The next field closes the reply. Without one it runs to the end of what is shown.
    const Place end = std::ranges::find(begin, shown.end(), Kind::field, &ShownText::kind);
    // Signs of thinking count within the reply, but a stop button counts below the field too.
    const bool isGenerating =
        std::any_of(begin, end, isThinking) || std::any_of(begin, shown.end(), stops);

    QStringList lines;
    // After three lines and then a button, sure is 3, and a short third line such as "Done." is
    // kept. A caption below that button would be the fourth and is removed. Starting at 1 protects
    // a reply of a single short line.
    qsizetype sure = 1; // lines that belong to the reply, as its buttons stand below them
    for (Place one = begin; one != end; ++one) {
        if (one->kind == Kind::button)
            sure = std::max<qsizetype>(sure, lines.size());
        else if (!isChrome(one->text) && !isThinking(*one))
            lines += one->text;
    }
    // Short ones below are captions, such as the name of the model.
    while (lines.size() > sure && TextNormalizer::words(lines.last()).size() < 4)
        lines.removeLast();
    // The text may be empty here, as long as the prompt is shown but no line of a reply is.
    return ReplyState{lines.join('\n').trimmed(), isGenerating};
}

} // namespace vebo::ReplyExtractor
