#include "language/sentences/sentence.h"

namespace vebo::sentences {

static constexpr Sentence table[] = {
    {"[mostrami] che (ore sono|ora e|ora sono|ora si e fatta|ore si sono fatte|orario e) "
     "[<adesso>|di preciso]|[dimmi|dammi|mi dici] (l ora [esatta]|l orario)|ora esatta|"
     "sai che ore sono|dimmi le ore",
     "what time is it [now|right now]|[what s|what is|tell me|show [me]|give me|got] the "
     "[current|exact] time [now|right now|it is]|what time it is [now]|what [s] the time is|"
     "[current] time|do you have the time|what time do you have",
     is<intent::Clock{ClockQuestion::time}>},
    {"(che|quale) (giorno|data) e [oggi]|oggi che (giorno|data) e|[oggi] quanti ne abbiamo [oggi]|"
     "che giorno [della settimana] e [oggi]|(dimmi|qual e) il giorno [di oggi]|"
     "data (di oggi|odierna)|[qual e|dimmi] la data [di oggi|odierna]|in che data siamo|"
     "che giorno del mese e [oggi]",
     "(what|which) (day|date) [of the (week|month)] (is it|is today|it is|are we on) [today]|"
     "what day is today|[what s|what is|tell me|give me|show me] (the|today s|the current) "
     "[current] (date|day) [of the week] [today|is it]|what date is it [today]|(what s|what is) "
     "today|date",
     is<intent::Clock{ClockQuestion::date}>},
};

const Sentences clockQuestions = table;

} // namespace vebo::sentences
