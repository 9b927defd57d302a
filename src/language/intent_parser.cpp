#include "language/intent_parser.h"

#include <algorithm>

#include "language/rules/rules.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/selection.h"
#include "language/vocabulary/wake_names.h"
#include "language/words.h"

namespace vebo::IntentParser {
namespace {

using Rule = rules::Match (*)(const Words &core, const ParseContext &context);

/// The first rule that knows a request decides what it means.
constexpr Rule inOrder[] = {
    rules::assistantCommand, rules::agentCommand,     rules::mediaCommand,
    rules::sessionCommand,   rules::projectCommand,   rules::musicLibraryCommand,
    rules::selectionCommand, rules::drawingCommand,   rules::screenCommand,
    rules::timerCommand,     rules::agendaCommand,    rules::memoryCommand,
    rules::weatherCommand,   rules::dictationCommand, rules::systemCommand,
    rules::noteCommand,      rules::musicCommand,     rules::fileCommand,
    rules::webCommand,       rules::appCommand,
};

/// "sì grazie" and "yes allow it" agree to their end; "ok later" and "certo che no" don't.
bool onlyAgrees(Words words) {
    while (words) {
        const int count = std::max({words.prefix(V::yes), words.prefix(V::afterYes),
                                    words.prefix(V::always), words.prefix(V::confirm),
                                    words.prefix(V::trailingFillers), words.prefix(V::wakeNames)});
        if (count == 0)
            return false;
        words = words.from(count);
    }
    return true;
}

/// "ok no" and "no, don't do it" refuse to their end; "don't delete the data" may be another order.
bool onlyRefuses(Words words) {
    while (const int count = words.prefix(V::leadingFillers))
        words = words.from(count);
    const bool refuses = words.prefix(V::no) > 0;
    while (const int count = std::max(
               {words.prefix(V::no), words.prefix(V::trailingFillers), words.prefix(V::wakeNames)}))
        words = words.from(count);
    return refuses && !words;
}

rules::Match answerToQuestion(const Words &whole) {
    const bool isShort = whole.count() <= 3;
    if (whole.isOneOf(V::yes) || (isShort && whole.prefix(V::yes) && onlyAgrees(whole)))
        return intent::Approve{};
    if (onlyRefuses(whole) || (isShort && isOneOf(whole[0], V::no)))
        return intent::Deny{};
    return std::nullopt;
}

/// Greetings with or without the assistant's name, and what may follow them.
bool isSmallTalk(const Words &whole) {
    constexpr size_t longest = std::ranges::max(V::smallTalk, {}, &V::Phrase::size).size();
    bool greeted = false;
    std::string rest;
    for (int i = 0; i < whole.count() && rest.size() <= longest; ++i) {
        const std::string_view word = whole[i];
        if (isOneOf(word, V::wakeNames))
            continue;
        if (rest.empty() && isOneOf(word, V::greetings))
            greeted = true;
        else
            rest.append(rest.empty() ? "" : " ").append(word);
    }
    return rest.empty() ? greeted : isOneOf(rest, V::smallTalk);
}

Words withoutFillers(Words words) {
    while (const int count = words.suffix(V::trailingFillers))
        words = words.first(words.count() - count);
    // In "puoi parlare" the first word is no filler.
    while (words.prefix(V::leadingFillers) && !words.isOneOf(V::voiceOn))
        words = words.from(words.prefix(V::leadingFillers));
    return words;
}

} // namespace

Intent parse(const QString &text, const ParseContext &context) {
    const Request request(text);
    const Words whole = request.words();
    if (!whole)
        return intent::None{};
    if (whole.isOneOf(V::confirm))
        return intent::Confirm{};
    if (context.awaitingAnswer)
        if (const rules::Match answer = answerToQuestion(whole))
            return *answer;
    if (whole.isOneOf(V::briefing))
        return intent::Briefing{};
    if (isSmallTalk(whole))
        return intent::SmallTalk{request.text()};

    const Words core = withoutFillers(whole);
    if (!core)
        return intent::None{};
    for (const Rule rule : inOrder)
        if (rules::Match intent = rule(core, context))
            return *std::move(intent);
    return rules::askBrains(core);
}

} // namespace vebo::IntentParser
