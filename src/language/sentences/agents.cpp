#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

template <GitCommand command>
Match git(const Found & /*found*/) {
    return intent::Git{command};
}

constexpr Sentence table[] = {
    {"[che] cosa (ha|e|hai) (cambiato|modificato)|cos (e|ha) cambiato|quali file ha (cambiato|"
     "modificato)",
     "what [has|s] changed|whats changed|what (did|has) it (change|changed)|"
     "which files [have] changed",
     git<GitCommand::summary>},
    {"(mostrami|mostra|fammi vedere) (le modifiche|il diff)", "(show [me]|see) the (changes|diff)",
     git<GitCommand::show>},
    {"committa [tutto|le modifiche]|fai [il|un] commit",
     "commit [it|everything|[all] the changes]|make a commit", git<GitCommand::commit>},
    {"pusha [tutto|le modifiche]|fai [il|un] push", "push [it|the changes|the commit]",
     git<GitCommand::push>},
    {"(apri|crea|fai) una (pr|pull request)", "(open|create|make) a (pr|pull request)",
     git<GitCommand::pr>},
    {"unisci [le modifiche|il worktree]|fai [il] merge", "merge [it|the (worktree|changes)]",
     git<GitCommand::merge>},
};

} // namespace

const Sentences agents = table;

} // namespace vebo::sentences
