#include "language/project_names.h"
#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

template <GitCommand command>
Match git(const Found &found) {
    const QStringList &known = found.context().projectNames;
    const auto place = ProjectNames::best(found["project"].normalized(), known, 0.85);
    return intent::Git{command, place ? std::optional(known[*place]) : std::nullopt};
}

constexpr Sentence table[] = {
    {"([che] cosa (ha|e|hai) (cambiato|modificato)|cos (e|ha) cambiato|quali file ha "
     "(cambiato|modificato)) [(in|su) {project}]",
     "(what [has|s] changed|what (did|has) it (change|changed)|"
     "which files [have] changed) [in {project}]",
     git<GitCommand::summary>},
    {"(mostrami|mostra|fammi vedere) (le modifiche|il diff) [(in|su|di) {project}]",
     "(show [me]|see) the (changes|diff) [(in|of) {project}]", git<GitCommand::show>},
    {"(committa [tutto|le modifiche]|fai [il|un] commit) [(in|su|di) {project}]|"
     "committa {project}",
     "(commit [it|everything|[all] the changes]|make a commit) [in {project}]|commit {project}",
     git<GitCommand::commit>},
    {"(pusha [tutto|le modifiche]|fai [il|un] push) [(in|su|di) {project}]|pusha {project}",
     "push [it|the changes|the commit] [(in|of) {project}]|push {project}", git<GitCommand::push>},
    {"(apri|crea|fai) una (pr|pull request) [(in|su|per) {project}]",
     "(open|create|make) a (pr|pull request) [(in|for) {project}]", git<GitCommand::pr>},
    {"(unisci [le modifiche|il worktree]|fai [il] merge) [(in|su|di) {project}]|unisci {project}",
     "merge [it|the (worktree|changes)] [(in|into|of) {project}]|merge {project}",
     git<GitCommand::merge>},
};

} // namespace

const Sentences agents = table;

} // namespace vebo::sentences
