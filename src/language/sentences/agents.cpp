#include "base/enum_names.h"
#include "language/agent_names.h"
#include "language/project_names.h"
#include "language/rules/named_in_request.h"
#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

template <GitCommand command>
Match git(const Found &found) {
    const QStringList &known = found.context().projectNames;
    const auto place = ProjectNames::best(found["project"].normalized(), known, 0.85);
    return intent::Git{command, place ? std::optional(known[*place]) : std::nullopt};
}

Match undo(const Found &found) {
    auto undo = std::get<intent::Git>(*git<GitCommand::undo>(found));
    const auto names = rules::namesAlone(found["job"], found.context());
    if (names && names->agent) // many call Claude Code just "Claude"
        undo.agent = enumName(agentOfProgram(enumName(*names->agent)).value_or(*names->agent));
    if (names && !undo.project)
        undo.project = names->project;
    return undo;
}

Match stopJob(const Found &found) {
    const auto names = rules::namesAlone(found["job"], found.context());
    if (!names)
        return intent::StopJob{};
    return intent::StopJob{.project = names->project.value_or(QString()),
                           .agent = names->agent ? enumName(*names->agent) : QString()};
}

constexpr Sentence table[] = {
    {"[<mostra>] ([che] cosa (ha|e|hai) [fatto|stato] (cambiato|modificato)|cos (e|ha) cambiato|"
     "(quali|che) file (ha|hai|sono stati) (cambiato|modificato|cambiati|modificati)) [<in un "
     "progetto>]",
     "[<show>] (what [has|s] [been] changed|what (did|has) (it|the agent) (change|changed)|"
     "(which|what) files ([have] [been]|did it) (changed|change)) [<in a project>]",
     git<GitCommand::summary>},
    {"(mostrami|mostra|fammi vedere) (le modifiche|il diff) [<in un progetto>]",
     "(show [me]|see) the ([{project}] (changes|diff)) [<in a project>]", git<GitCommand::show>},
    {"[si] (committa [tutto|<le modifiche>]|committalo|committale|fai [il|un] commit "
     "[<delle modifiche>]) [<in un progetto>]|committa [anche] {project}",
     "[yes] [git] (commit [it|that|them|this|everything|[all] <the changes>]|make a commit) "
     "[<in a project>]|commit [also] [the] {project} [changes|work] [too|as well]",
     git<GitCommand::commit>},
    {"(pusha [tutto|<le modifiche>]|fai [il|un] push [<delle modifiche>]) [<in un progetto>]|"
     "pusha [anche] {project}",
     "[git] push [it|everything|<the changes>|the commit] [<in a project>]|"
     "push [also] [the] {project} [changes|work] [too|as well]",
     git<GitCommand::push>},
    {"[si] (committa [tutto|<le modifiche>]|fai [il|un] commit [<delle modifiche>]) (e|poi|e poi) "
     "(pusha [tutto|<le modifiche>]|fai [il|un] push|[il] push) [<in un progetto>|{project}]",
     "[yes] [git] commit [it|that|them|this|everything|[all] <the changes>] (and|then|and then) "
     "[git] push [it|that|them|everything|<the changes>|to (origin|the server)] "
     "[<in a project>|{project}]",
     git<GitCommand::commitAndPush>},
    {"(annulla|disfa|butta via) (quello|tutto quello|cio) che (ha fatto {job}|{job} ha fatto) "
     "[<in un progetto>]|(annulla|disfa|butta via) (il lavoro|<le modifiche>) (di|del|dell) {job} "
     "[<in un progetto>]",
     "(undo|revert|discard|throw away) (what|everything|all) [that] ({job}|the agent|it) [has] "
     "(did|done|changed|made|wrote) [<in a project>]|(undo|revert|discard|throw away) "
     "(<the changes>|{job} (changes|work)) [<in a project>]",
     undo},
    {"(apri|crea|fai) una (pr|pull request) [<in un progetto>]",
     "(open|create|make) a (pr|pull request) [<in a project>]", git<GitCommand::pr>},
    {"[si] ((unisci|integra|mergia|fondi) [<le modifiche>|il worktree]|uniscilo|uniscile|uniscili|"
     "fai [il] merge [<delle modifiche>]) [<in un progetto>]|unisci [anche] {project}|"
     "(porta|metti) <le modifiche> nel progetto|portale nel progetto",
     "[yes] merge [it|them|that|the worktree|<the changes>] [<in a project>]|"
     "bring (it|them|<the changes>) (in|into the project)|merge [also] [the] {project} "
     "[changes|work|worktree] [too|as well]",
     git<GitCommand::merge>},

    {"<ferma> (il lavoro|l agente|la sessione|quello) [{job}]|<ferma> [il lavoro] {job}|smetti di "
     "lavorare [{job}]|<basta> {job}|in {job} <basta>",
     "stop working [{job}]|<enough> {job}|in {job} <enough>|<stop> (the|that|this|my) "
     "[current|running] "
     "(job|agent|task|session|work) [{job}]|<stop> [the] {job} [job|agent|task|session|work]",
     stopJob},
};

} // namespace

const Sentences agents = table;

} // namespace vebo::sentences
