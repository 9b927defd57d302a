/*
 * Tries readings from the strictest to the loosest, and the first that fits wins, so the order of
 * the steps in parse decides what ambiguous words mean. Pasted texts leave early, then come
 * answers to a pending question, greetings, whole sentences and looser rules, and the brains take
 * the rest. A sequel has no grammar of its own: it puts a topic such as "meteo" before the
 * fragment and sends it through parse again.
 */
#include "language/intent_parser.h"

#include <algorithm>

#include "base/one_of.h"
#include "language/agreement.h"
#include "language/fuzzy_matcher.h"
#include "language/rules/named_in_request.h"
#include "language/rules/rules.h"
#include "language/sentences/sentences.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/selection.h"
#include "language/vocabulary/time.h"
#include "language/vocabulary/wake_names.h"
#include "language/words.h"
#include "language/words_of_text.h"

namespace vebo::IntentParser {
namespace {

/// Vebo's question has named the word, so that "conform" is meant for it.
bool soundsLikeConfirm(const Words &whole) {
    constexpr double threshold = 0.75;
    const QString said = TextNormalizer::compact(whole.normalized());
    // Short remarks only, and none with a negation: a loose match must not turn a refusal into the
    // word that releases a risky action.
    return whole.count() <= 2 && !whole.containsAnyOf(V::negations) &&
           std::ranges::any_of(V::confirm, [&](V::Phrase word) {
               return FuzzyMatcher::similarity(said, QString::fromLatin1(word)) >= threshold;
           });
}

/// "No, use yarn" and "no, alle 8" want something else instead, "no, leave it there" doesn't.
bool tellsMore(const Words &words) {
    const QString staying = "lascia, tieni, rimetti, serve, tocca, ancora, dov, "
                            "leave, keep, need, put, touch, still";
    constexpr int few = 2;
    const QString text = words.normalized();
    // Gets the words after the "no". "Leave it there" has three, but "leave" is among the staying
    // words; "alle 8" has only two and counts for its digit.
    return (words.count() > few && !WordsOfText(text).say(staying)) ||
           !WordsOfText(staying).addedBy(text).isEmpty() ||
           std::ranges::any_of(text, [](QChar letter) { return letter.isDigit(); });
}

rules::Match answerToQuestion(const Words &whole, const ParseContext &context) {
    // The explicit word is tested before a plain yes, as the two give different intents. When
    // nothing here fits, parse goes on as if no question were pending.
    if (soundsLikeConfirm(whole) || Agreement::confirms(whole.wish()))
        return intent::Confirm{};
    if (Agreement::agrees(whole))
        return intent::Approve{};
    // A "no" in front is enough only in a short remark that tells nothing more and that no
    // sentence explains. Otherwise "no, use yarn" would lose its second half.
    if (Agreement::refuses(whole) ||
        (whole.count() <= 6 && isOneOf(whole[0], V::no) && !tellsMore(whole.from(1)) &&
         !sentences::understand(whole, context))) // "blocca lo schermo"
        return intent::Deny{};
    return std::nullopt;
}

/// Greetings and thanks, with or without the assistant's name.
bool isGreeting(Words words) {
    // Takes the longer of the two prefixes in each round, so names and greetings may alternate. It
    // is a greeting if nothing is left.
    while (const int count = std::max(words.prefix(V::greetings), words.prefix(V::wakeNames)))
        words = words.from(count);
    return !words;
}

/// Longer than anything that people say: something was pasted, and only an agent's name before it
/// matters.
constexpr qsizetype longestSaid = 10'000;

/// Nothing when no words stand at its beginning.
std::optional<Intent> aboutPasted(const QString &text, const ParseContext &context) {
    constexpr qsizetype longestName = 200;
    // Cuts at the first space from position 200 on, so that no word is split, or at 10,000 if
    // there is none before. The text must be longer than that, as parse has checked, or first(end)
    // would reach past its end.
    const qsizetype space = text.indexOf(' ', longestName);
    const qsizetype end = space < 0 ? longestSaid : std::min(space, longestSaid);
    const Request beginning(text.first(end));
    if (!beginning.words())
        return std::nullopt;
    const auto named = rules::agentCommand(beginning.wish(), context);
    if (!named)
        return intent::Ask{std::nullopt, text.trimmed(), std::nullopt, false};
    // Relies on agentCommand giving an Ask: with another case std::get would throw.
    auto ask = std::get<intent::Ask>(*named);
    // The rest is added as it was pasted. It begins with the space of the cut, so the words stay
    // apart.
    ask.prompt += text.sliced(end);
    return ask;
}

} // namespace

Intent parse(const QString &text, const ParseContext &context) {
    if (text.size() > longestSaid)
        if (auto pasted = aboutPasted(text, context))
            return *std::move(pasted);
    const Request request(text);
    const Words whole = request.words();
    if (!whole)
        return intent::None{};
    // Holds even when nothing is pending; the looser readings of a confirmation need
    // awaitingAnswer.
    if (Agreement::confirms(whole))
        return intent::Confirm{};
    if (context.awaitingAnswer && !request.text().endsWith('?')) // "no?"
        if (const rules::Match answer = answerToQuestion(whole, context))
            return *answer;
    // Stands before the greetings, so a phrase that is in both lists gives the briefing.
    if (whole.trim(V::wakeNames).isOneOf(V::briefing))
        return intent::Briefing{};
    // A bare name passes isGreeting too, but is no small talk and goes on to the checks below.
    if (isGreeting(whole) && !whole.isOneOf(V::wakeNames))
        return intent::SmallTalk{request.text()};

    const Words core = request.wish();
    if (!core)
        return intent::None{};
    if (auto meaning = sentences::understand(core, context))
        return *std::move(meaning);
    // The wish may have lost polite words at its end that were the very text to write. They are
    // put back, but only a Write may profit from them.
    if (core.count() < whole.count()) // "scrivi grazie"
        if (auto meaning = sentences::understand(core.toEndOfRequest(), context);
            meaning && std::holds_alternative<intent::Write>(*meaning))
            return *std::move(meaning);
    for (const auto rule :
         {rules::agentCommand, sentences::aboutSessions, sentences::handleProgram})
        if (auto meaning = rule(core, context))
            return *std::move(meaning);
    // The last resort, which gives parse a result for whatever got this far.
    return rules::askBrains(core);
}

std::optional<Intent> aboutControl(const QString &text, const ParseContext &context) {
    return sentences::aboutControl(Request(text).wish(), context);
}

std::optional<Intent> likely(const QString &text, const ParseContext &context) {
    return sentences::guess(Request(text).wish(), context);
}

std::optional<Intent> sequel(const QString &text, const Intent &previous, bool isCityAsked) {
    const Request request(text);
    const Words core = request.wish(), led = core.after(V::sequelLeads);
    const QString rest = (led ? led : core).written();
    // Null unless the previous request was about the weather. Callers may set isCityAsked only
    // after such a request, since the day is read through this pointer below.
    const auto *const weather = std::get_if<intent::Weather>(&previous);
    constexpr V::Phrase anew[] = {"forecast", "meteo", "previsioni", "tempo", "weather"};
    // A question that parses to a bare Weather, with neither city nor day, and doesn't name the
    // weather, is about the same place and day as before.
    if (weather && weather->city && !core.containsAnyOf(anew) &&
        parse(rest) == Intent(intent::Weather{}))
        return intent::Weather{weather->city, weather->day}; // "do I need an umbrella?"
    // After an alarm or a timer, a fragment needs a lead such as "and", or a stray number could
    // set another one.
    if ((!led && isOneOf<intent::Alarm, intent::Timer>(previous)) ||
        (isCityAsked && rules::beginsLikeARequest(core)))
        return std::nullopt;
    // A full weather request takes the earlier day if it names none. Without a city it leaves the
    // question open and gives nothing.
    if (isCityAsked) // "weather in Paris", as the question has proposed
        if (Intent whole = parse(rest); auto *const asked = std::get_if<intent::Weather>(&whole)) {
            asked->day = asked->day ? asked->day : weather->day;
            return asked->city ? std::optional(whole) : std::nullopt;
        }
    // "Paris" becomes "meteo a Paris", while "a Roma" has its own marker and becomes "meteo a
    // Roma".
    const bool isName = isCityAsked && core.count() <= 3 && !core.prefix(V::placeMarkers);
    for (const char *const about :
         {isName ? "meteo a " : "meteo ", "weather ", "agenda ", "timer ", "alarm ", "sveglia "}) {
        Intent next = parse(about + rest);
        // Only a reading of the same kind counts: after an agenda, "tomorrow" also makes a
        // forecast, which is passed over until "agenda tomorrow" fits.
        if (next.index() != previous.index())
            continue;
        // "And at 8" after an alarm for tomorrow stays tomorrow.
        if (auto *const alarm = std::get_if<intent::Alarm>(&next); alarm && !alarm->day)
            alarm->day = std::get<intent::Alarm>(previous).day;
        if (auto *const asked = std::get_if<intent::Weather>(&next)) {
            if (asked->city && !led && !isCityAsked)
                return std::nullopt; // "Perfect", after the answer
            constexpr V::Phrase home[] = {"casa", "home", "qui", "here"};
            // The earlier city is kept unless home was asked for; then it stays absent.
            if (!asked->city && !core.containsAnyOf(home))
                asked->city = weather->city;
            asked->day = asked->day ? asked->day : weather->day;
        }
        return next;
    }
    return std::nullopt;
}

} // namespace vebo::IntentParser
