#pragma once

#include <string_view>

/// What people say to Vebo that no sentence of the tables understands, as patterns for the
/// recogniser alone.
namespace vebo::sentences {

inline constexpr std::string_view otherRequests[] = {
    "", // nothing but its name
    "thanks|thank you|good morning",
    "[give (me|it|the timer)] {duration} (more|less|longer|earlier|later)|snooze [for {duration}]",
    "another {duration}|add {duration} to the timer|make it {duration}",
    // For brains
    "remind me to (call my mother|buy milk) [tomorrow|on monday] [at {count}]",
    "add a meeting with john on friday at {count}",
    "(write|draft) (an email|a message) to (anna|my brother)",
    "who is the (president of france|queen)",
    "how (far|old) is the (moon|queen)",
    "how many people live in italy",
    "what does that mean",
    "tell me a joke",
    "press (enter|escape|space|play|next|cancel)",
    "give me the briefing",
    "what s this song",
    "make it (shorter|bigger|smaller|more realistic)",
    "add a hat",
    // The work of agents
    "new (session|chat)",
    "read me the last answer",
    "show me the (history|last session)",
};

/// What people say when Vebo has asked something, a pattern for each answer. A star is the name of
/// an option.
struct Answers {
    std::string_view plain[4]; ///< the second one refuses
    std::string_view optionByName;
    std::string_view optionsByNumber[4];
    std::string_view lastOption;
};
inline constexpr Answers englishAnswers{
    .plain = {"(yes|yeah|yep|okay|sure|of course) [allow it|go ahead|do it|please]|allow it|"
              "go ahead|do it",
              "(no|nope) [thanks|thank you|don t]|don t [allow it|do it]|deny it|not now",
              "confirm", "always allow it"},
    .optionByName = "[the|use] *|* one",
    .optionsByNumber = {"[the] first [one]|[number|option] one",
                        "[the] second [one]|[number|option] two",
                        "[the] third [one]|[number|option] three",
                        "[the] fourth [one]|[number|option] four"},
    .lastOption = "[the] last [one]"};
inline constexpr Answers italianAnswers{
    .plain = {"(si|ok|certo|va bene) [consenti|fai pure|procedi|grazie]|consenti|fai pure|vai",
              "no [no|grazie]|non (farlo|consentire)|nega|lascia stare", "confermo|conferma",
              "[consenti] sempre"},
    .optionByName = "[il|la|usa] *",
    .optionsByNumber = {"[il|la] (primo|prima)|[numero|opzione] uno",
                        "[il|la] (secondo|seconda)|[numero|opzione] due",
                        "[il|la] (terzo|terza)|[numero|opzione] tre",
                        "[il|la] (quarto|quarta)|[numero|opzione] quattro"},
    .lastOption = "[l] (ultimo|ultima)"};

inline constexpr std::string_view optionsByName = "* and *";

/// A star is the name of an agent, a project or a program.
inline constexpr std::string_view requestsWithNames[] = {
    "[ask|tell|have|get|let] * [to] [[in|for] *] [also] "
    "(fix|add|write|update|check|clean up|change|remove|run|look at|finish|improve|rename|choose|"
    "install|explain|test|build) [the|a|an|some|all|new] (tests|test|bug|login|page|function|code|"
    "button|readme|error|dark mode|home page|login page|search|menu|settings|form|colors|database|"
    "server|api|packages|dependencies|documentation|comments|design|feature|log|header|footer|"
    "sign up|log out|script|warnings|build|release notes|translation|images) "
    "[(in|to|for|on|of) *] [and (run|fix|add) (the tests|a test)]",
    "tell * to continue|continue [the work] [with|in|on] *",
    "always [allow it]|(yes|no) (to|for) * [(yes|no) (to|for) *]",
    "[use|work on|in] * [one]",
    "is * [be] (ready|done)|when will * be (ready|done)",
};

} // namespace vebo::sentences
