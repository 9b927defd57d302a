#include "base/enum_names.h"
#include "language/rules/named_in_request.h"
#include "language/sentences/names.h"
#include "language/sentences/sentence.h"

namespace vebo::sentences {

/// On the work of the agent who is named, or on all there is.
template <GitCommand command>
static Match git(const Found &found) {
    intent::Git git{command, projectNamed(found["project"], found.context())};
    const auto names = rules::namesAlone(found["job"], found.context());
    if (names && names->agent)
        git.agent = rules::workerCalled(*names->agent);
    if (names && !git.project)
        git.project = names->project;
    return git;
}

static Match stopJob(const Found &found) {
    const auto names =
        rules::namesAlone(found["job"], found.context()).value_or(rules::NamesAlone());
    return intent::StopJob{.project = names.project.value_or(QString()),
                           .agent = names.agent ? enumName(*names.agent) : QString()};
}

static constexpr Sentence table[] = {
    {"[<mostra>] ([che] cosa (ha|e|hai) [fatto|stato] (cambiato|modificato) [{job}]|"
     "cos (e|ha) cambiato [{job}]|"
     "(quali|che) file (ha|hai|sono stati) (cambiato|modificato|cambiati|modificati)) [<in un "
     "progetto>]",
     "[<show>] (what [has|s] [been] changed|what (did|has) (it|the agent|{job}) "
     "(change|changed)|"
     "(which|what) files ([have] [been]|did it) (changed|change)) [<in a project>]",
     git<GitCommand::summary>},
    {"(mostrami|mostra|fammi vedere) (le modifiche|il diff) [(di|del|dell) {job}] "
     "[<in un progetto>]",
     "(show [me]|see) (the [{job}]|{job}) (changes|diff) [<in a project>]", git<GitCommand::show>},
    {"[si] (<committa>|<in un progetto> <committa>)", "[yes] (<commit>|<in a project> <commit>)",
     git<GitCommand::commit>},
    {"[si] (<pusha>|<in un progetto> <pusha>)", "[yes] (<push>|<in a project> <push>)",
     git<GitCommand::push>},
    {"[si] [<in un progetto>] <committa> [e|poi|e poi] <pusha>",
     "[yes] [<in a project>] <commit> [and|then|and then] <push>", git<GitCommand::commitAndPush>},
    {"(annulla|disfa|butta via) <quello che ha fatto un agente> [<in un progetto>]",
     "(undo|revert|discard|throw away) <the changes> [<in a project>]|"
     "take back <what an agent did> [<in a project>]",
     git<GitCommand::undo>},
    {"(apri|crea|fai) una (pr|pull request) [con <le modifiche>] [<in un progetto>]",
     "(open|create|make) a (pr|pull request) [(for|from|of|with) <the changes>] [<in a project>]",
     git<GitCommand::pr>},
    {"[si] ((unisci|integra|mergia|fondi) [<le modifiche>|il "
     "worktree]|uniscilo|uniscile|uniscili|fai [il] merge [<delle modifiche>]) [<in un progetto>]|"
     "unisci [anche] {job}",
     "[yes] merge [it|them|that|the worktree|<the changes>] [in|into the project|<in a project>]|"
     "merge [also] [the] {job} [changes|work|worktree] [too|as well]",
     git<GitCommand::merge>},

    {"[solo] <ferma> (il lavoro|l agente|la sessione|quello) [{job}]|[solo] <ferma> [solo] [il "
     "lavoro] {job} [<e gli altri no>]|smetti di lavorare [{job}]|<basta> {job}|in {job} <basta>",
     "stop working [{job}]|<enough> {job}|in {job} <enough>|[only|just] <stop> (the|that|this|my) "
     "[current|running] (job|agent|task|session|work) [{job}]|"
     "[only|just] <stop> [only|just] [the] {job} [job|agent|task|session|work] [<and no other>]",
     stopJob},
    {"<ferma gli agenti>", "<stop the agents>", is<intent::CancelAll{}>},
};

const Sentences agents = table;

} // namespace vebo::sentences
