#include "language/day_phrase.h"
#include "language/sentences/sentence.h"
#include "language/sentences/values.h"
#include "language/vocabulary/time.h"

namespace vebo::sentences {

static Match agenda(const Found &found) {
    if (!found["day"] && found.sentence().containsAnyOf(V::weekWords)) // "my week"
        return intent::Agenda{"this week"};
    const Words words = found["day"];
    auto day = dayNamed(words);
    if (day && DayPhrase::partOfDay(words.word(words.count() - 1))) // "friday afternoon"
        *day += ' ' + words.word(words.count() - 1).toString();
    return intent::Agenda{day};
}

static constexpr Sentence table[] = {
    {"(cosa|che cosa|che|cos) ho [da fare|in programma|in agenda|in calendario] [[per] {day}] "
     "[in agenda|in calendario|in programma|da fare]|[ho|che|quali|quanti|<mostra>|ci sono] [<il>] "
     "[<mio>] <impegni> [ho|ci sono|abbiamo] [in agenda|in calendario|in programma] "
     "[[per|di] {day}|della settimana] [in agenda|in calendario]|ho (qualcosa|niente) "
     "[da fare|in programma|in agenda] [[per] {day}]|ho (da fare|(un|una|qualche) <impegni>) {day}|"
     "com e [messa] la mia (giornata|settimana) [{day}]|qual e il [mio] programma (di|per) "
     "{day}|(cosa|che cosa) c e (in|sul) [<mio>] "
     "(agenda|calendario|programma) [[per] {day}]|[<mostra>|qual e] [<il>] [<mio>] "
     "(agenda|calendario) [[per|di] {day}]|{day} (ho [qualche|altri|altre|gia] "
     "<impegni>|(cosa|che) devo fare|sono (libero|libera))|ho (altri|altre|gia) <impegni> {day}|"
     "[per] {day} (cosa|che) (ho|impegni ho) [in agenda|in programma|da fare]|"
     "(cosa|che cosa|che) devo fare {day}|devo fare qualcosa {day}|"
     "sono (libero|libera|occupato|occupata|impegnato|impegnata) [per] {day}",

     "(am i (free|busy|available|doing anything)|how busy am i|what am i (doing|supposed to do)) "
     "[on|for] {day}|(what have i got|have i got anything) [on|planned|scheduled] {day}|"
     "[is there|do i have] anything on [for] {day}|"
     "how does my (calendar|schedule|day|week|agenda) look <on the day>|"
     "what [all] (do i have|i have) "
     "[going on|planned|scheduled|coming up|to do] <on the day>|[<show>] "
     "(what s|what is|is there (anything|something)) "
     "((scheduled|planned|coming up|happening) <on the day>|<on my calendar> [[for|on] {day}]|"
     "[for|on] {day} [<on my calendar>])|(do|check if|see if|tell me if|know if) i have "
     "(anything|something|any <meetings>|<meetings>|a meeting) "
     "[going on|planned|scheduled|coming up|to do] <on the day>|(what|which|how many) <meetings> "
     "(do i have|are there|have i got|are) [scheduled|planned] <on the day>|"
     "(what s|what is) on for {day}|[are there|have i got] any [upcoming] <meetings> <on the day>|"
     "is there (a|an|any) <meetings> <on the day>|"
     "what (does|s) my (schedule|calendar|day|week|agenda) look like <on the day>|"
     "[<show>] [all] [of] [my|the] [upcoming|next|calendar] <meetings> <on the day>|"
     "[<show>|what s|what is|how s|how is] (my|the) [upcoming] (agenda|schedule|calendar) "
     "[looking|like] <on the day>|[<show>] {day} s (<meetings>|agenda|schedule|calendar)|"
     "<show> [my] {day} [s] <meetings>|(how s|how is|what s|what is) my (day|week) [looking|like] "
     "<on the day>|[give me] a summary of [my] ({day} s <meetings>|<meetings> <on the day>)",
     agenda},
};

const Sentences calendar = table;

} // namespace vebo::sentences
