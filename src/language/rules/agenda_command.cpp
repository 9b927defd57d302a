#include "language/rules/rules.h"
#include "language/vocabulary/time.h"

namespace vebo::rules {

/// "che impegni ho questa settimana?", but not "cosa ho in frigo?"
Match agendaCommand(const Words &core, const ParseContext & /*context*/) {
    const int asked = core.prefix(V::agendaPrefixes);
    if (asked == 0)
        return std::nullopt;
    QStringList day;
    for (int i = asked; i < core.count(); ++i) {
        if (isOneOf(core[i], V::agendaFillers))
            continue;
        if (!isOneOf(core[i], V::dayWords))
            return std::nullopt;
        day.append(core.word(i).toString());
    }
    return intent::Agenda{unlessEmpty(day.join(u' '))};
}

} // namespace vebo::rules
