/*
 * Sends searches to the web or YouTube and opens addresses. search and ask first offer the words
 * to understand, which runs them through the sentences again, because "look up" or "google" may
 * stand before a request that can be answered here. The table tells the two kinds of search apart
 * by slot: {web query} where the web is named, {query} where it isn't.
 */
#include "base/one_of.h"
#include "language/screen_request.h"
#include "language/sentences/names.h"
#include "language/sentences/sentence.h"
#include "language/sentences/sentences.h"
#include "language/vocabulary/guide.h"

namespace vebo::sentences {

static Match search(const Found &found) {
    // Only {query} leaves open where to look, so only that slot gets the second chance below.
    const Words query = found["query"] ? found["query"] : found["web query"];
    // A weather answer is the one kind accepted. "Look up" before anything else that is understood
    // still means a search for those words.
    if (found["query"]) // "look up the weather", and not on Google
        if (Match told = understand(query, found.context());
            told && isOneOf<intent::Weather>(*told))
            return told;
    return intent::WebSearch{query.name()};
}

static Match watch(const Found &found) {
    return intent::YoutubeSearch{found["text"].name()};
}

/// "Ok google, what's the weather" is a request like any other, and so is an order.
static Match ask(const Found &found) {
    const Words asked = found["web query"];
    // Unlike in search, an intent of any kind is accepted here.
    if (Match request = understand(asked, found.context()))
        return request;
    // "Google maps" names a product, so these first words are no query.
    constexpr V::Phrase products[] = {"maps",     "drive", "photos", "docs",
                                      "calendar", "home",  "play",   "is"};
    // An order that wasn't understood is refused instead of being searched for as text.
    const bool isOrder = ScreenRequest::kind(asked.written()) == ScreenRequest::Kind::act ||
                         isOneOf(asked[0], V::otherOrders);
    // In this row {query} is not filled, so search goes straight to a WebSearch of the same words.
    return isOrder || isOneOf(asked[0], products) ? std::nullopt : search(found);
}

static constexpr Sentence table[] = {
    {"(cerca|cercami|trova|trovami|metti|guarda|fammi vedere) [su] youtube {text}|"
     "(cerca|cercami|trova|trovami|metti|guarda|mostrami|fammi vedere) {text} su youtube",
     "search [on] youtube [for] {text}|youtube search {text}|play on youtube {text}|(search "
     "[for]|look up|<play>|watch|find [me]|show me) "
     "{text} on youtube",
     watch},
    {"(vai (su|a|al|sul)|<apri>) [il sito|sito|la pagina|il sito web] {address}",
     "((go|browse) to|visit|<open>) [the] [web] [site|website|page] {address}",
     [](const Found &found) -> Match { return intent::OpenURL{addressNamed(found["address"])}; }},
    {"(cerca|cercami) <sul web> {web query}|(cerca|cercami) {web query} <sul web>|"
     "(cerca|cercami) {query}|googla {web query}|(fai|fammi) una ricerca <sul web> (su|di|per) "
     "{web query}",
     "search <on the web> [for] {web query}|look <on the web> for {web query}|"
     "search (google|the (web|internet|net)) [for] {web query}|(search [for]|look [up|for]) {web "
     "query} <on the web>|(search [for]|look (up|for)) {query}",
     search},
    {"", "google {web query} [for me]", ask},
};

const Sentences web = table;

} // namespace vebo::sentences
