/*
 * Notes an exchange and what it was about, for later requests that refer back to it.
 */
#include "brains/router/brain_memory.h"

#include "base/characters.h"

namespace vebo {

void BrainMemory::record(const Exchange &exchange, const WorkedOn &about) {
    constexpr qsizetype mostExchanges = 20;
    exchanges.append(exchange);
    // Keeps the newest: the 21st exchange pushes out the first.
    exchanges = exchanges.last(std::min(exchanges.size(), mostExchanges));
    if (about.agent)
        focusAgent = about.agent;
    // Without a project, the earlier focus stays.
    if (!about.project)
        return;
    focusProject = about.project;
    if (about.task)
        lastTaskByProject[*about.project] = firstCharacters(*about.task, 120);
}

} // namespace vebo
