#include "language/screen_request.h"
#include "language/sentences/names.h"
#include "language/sentences/sentence.h"
#include "language/sentences/sentences.h"

namespace vebo::sentences {

namespace {

Match search(const Found &found) {
    return intent::WebSearch{found["query"].written()};
}

Match watch(const Found &found) {
    return intent::YoutubeSearch{found["text"].written()};
}

/// "Ok google, what's the weather" is a request like any other, and so is an order.
Match ask(const Found &found) {
    const Words asked = found["query"];
    if (Match request = understand(asked, found.context()))
        return request;
    const bool isOrder = ScreenRequest::kind(asked.written()) == ScreenRequest::Kind::act;
    return isOrder ? std::nullopt : search(found);
}

constexpr Sentence table[] = {
    {"(cerca|cercami|trova|trovami|metti|guarda|fammi vedere) [su] youtube {text}|"
     "(cerca|cercami|trova|trovami|metti|guarda|fammi vedere) {text} su youtube",
     "search [on] youtube [for] {text}|youtube search {text}|play on youtube {text}|"
     "(search [for]|look up|play|watch|find|show me) {text} on youtube",
     watch},
    {"(vai (su|a|al|sul)|<apri>) [il sito|la pagina|il sito web] {address}",
     "(go to|visit|<open>) [the] [web] [site|website|page] {address}",
     [](const Found &found) -> Match { return intent::OpenURL{addressNamed(found["address"])}; }},
    {"(cerca|cercami|googla) [su google|con google|in internet|su internet|sul web|nel web|online] "
     "{query} [su google|su internet|online|in internet]",
     "(search|look) [on google|on the web|online] for {query} [on google|on the web|online]|"
     "search (google|the web|the internet|online) [for] {query}|"
     "(search|look up) {query} [on google|on the web|online]",
     search},
    {"", "google {query} [for me]", ask},
};

} // namespace

const Sentences web = table;

} // namespace vebo::sentences
