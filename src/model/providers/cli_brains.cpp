/*
 * Keeps the fixed list of command-line brains and answers lookups on it. all() owns the one list
 * for the whole run; offered() copies entries out of it, while spec() points into it. An entry
 * therefore has to be complete in the list itself, since nothing fills it in later.
 */
#include "model/providers/cli_brains.h"

namespace vebo::CLIBrains {

// Built on the first call and constant afterwards, so references and pointers into it stay valid
// until the program ends.
const QList<CLIBrainSpec> &all() {
    // The prompt and the model are arguments of their own. Lane::vision has no model here, so that
    // lane isn't served.
    static const QList<CLIBrainSpec> specs{{
        .id = "antigravity",
        .name = "Antigravity (Google)",
        .binary = "agy",
        .installPage = "https://antigravity.google",
        .login = {"Una volta sola: esegui «agy» e accedi con il tuo account Google nel browser.",
                  "Once: run “agy” and sign in with your Google account in the browser."},
        .models = {{Lane::quick, "gemini-3.8-flash"},
                   {Lane::think, "gemini-3.1-pro"},
                   {Lane::longText, "gemini-3.1-pro"}},
        .arguments = {"-p", "{prompt}", "--output-format", "json", "--model", "{model}", "--effort",
                      "low", "--print-timeout", "2m"},
        .jsonAnswerKey = "response",
        .signedOutMarkers = {"authentication required", "not signed in", "please sign in",
                             "login required"},
        .limitMarkers = {"quota", "rate limit", "limit reached", "resource exhausted"},
        .quota = {"Gratis con l'account Google: limiti settimanali",
                  "Free with a Google account: weekly limits"},
        .notice = {"Gira come programma ufficiale di Google con il tuo login; Vebo non legge le "
                   "credenziali.",
                   "Runs as Google's official program with your login; Vebo never reads the "
                   "credentials."},
    }};
    return specs;
}

QList<CLIBrainSpec> offered() {
    QList<CLIBrainSpec> specs;
    // The member itself is the test: an entry that doesn't set `offered` keeps false and is left
    // out here, though spec() still finds it.
    std::ranges::copy_if(all(), std::back_inserter(specs), &CLIBrainSpec::offered);
    return specs;
}

const CLIBrainSpec *spec(const QString &id) {
    const auto found = std::ranges::find(all(), id, &CLIBrainSpec::id);
    // Points into the static list, so the caller must not delete it.
    return found == all().end() ? nullptr : &*found;
}

} // namespace vebo::CLIBrains
