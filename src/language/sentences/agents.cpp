#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

constexpr Sentence table[] = {
    {"[che] cosa (ha|e|hai) (cambiato|modificato)|cos (e|ha) cambiato|quali file ha (cambiato|"
     "modificato)",
     "what [has|s] changed|whats changed|what (did|has) it (change|changed)|"
     "which files [have] changed",
     is<intent::Git{GitCommand::summary}>},
    {"(mostrami|mostra|fammi vedere) (le modifiche|il diff)", "(show [me]|see) the (changes|diff)",
     is<intent::Git{GitCommand::show}>},
    {"committa [tutto|le modifiche]|fai [il|un] commit",
     "commit [it|everything|[all] the changes]|make a commit", is<intent::Git{GitCommand::commit}>},
    {"pusha [tutto|le modifiche]|fai [il|un] push", "push [it|the changes|the commit]",
     is<intent::Git{GitCommand::push}>},
    {"(apri|crea|fai) una (pr|pull request)", "(open|create|make) a (pr|pull request)",
     is<intent::Git{GitCommand::pr}>},
    {"unisci [le modifiche|il worktree]|fai [il] merge", "merge [it|the (worktree|changes)]",
     is<intent::Git{GitCommand::merge}>},
};

} // namespace

const Sentences agents = table;

} // namespace vebo::sentences
