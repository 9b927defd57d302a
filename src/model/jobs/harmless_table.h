#pragma once

#include <string_view>

/// What a developer does all day without losing anything: looking around, building, testing,
/// formatting, and git as long as it stays here. Whatever doesn't stand here is asked about, so a
/// program that is missing costs one more word, and none that is dangerous must be thought of.
namespace vebo::HarmlessCommands {

/// What the words that are no options may be.
enum class Operands {
    any,
    none,
    one,      ///< at most
    own,      ///< places of the user's
    here,     ///< places in the project, or temporary ones
    inside,   ///< places in the project
    tasks,    ///< of the project: "test", "build:web"
    script,   ///< one of the project's that is called like a task
    branches, ///< by the names that people give them, and no files
    remotes,  ///< and what lies there, by name
    address,  ///< of a repository
    packages, ///< by name
    urls,
    sed,
    awk,
    sql,
};

enum class Effect {
    none,
    brings, ///< files that nobody here has read
    runs,   ///< what the project's files say
};

struct Harmless {
    std::string_view programs;
    std::string_view subcommands; ///< "pr/list" is "gh pr list"
    std::string_view options;     ///< "-[abc]" are letters, "*" is any, also at the end of a word
    Operands operands = Operands::any;
    Effect effect = Effect::none;
};

constexpr std::string_view usual =
    "-[vqxswhkmtnijpabcVerldu] --verbose --quiet --silent --watch --watchAll --coverage --fix "
    "--check --write --ci --bail "
    "--release --all --workspace --workspaces --if-present --all-targets --all-features --features "
    "--locked --run "
    "--runInBand --passWithNoTests --testNamePattern --testPathPattern --reporter --filter --grep "
    "--tb --maxfail --lf "
    "--ff --cov --cov-report --noEmit --project --pretty --stacktrace --info --tests --help "
    "--version --color --colors "
    "--debug --mode --port --host --parallel --jobs --output-on-failure --test-dir -DskipTests "
    "--max-warnings --ext "
    "--diff --strict --select "
    "--ignore --list --headed --ui --exact --nocapture --test-threads --lib --bin --example "
    "--package --workers "
    "--dry-run --target --config=Release --config=Debug --keep-going --no-*";

constexpr std::string_view javaScriptTools =
    "tsc eslint prettier jest vitest mocha vite next nuxt webpack rollup esbuild astro biome "
    "stylelint "
    "playwright cypress storybook svelte-check vue-tsc tsup depcheck madge knip markdownlint";
constexpr std::string_view pythonTools =
    "pytest unittest mypy black ruff isort flake8 pylint pyflakes pycodestyle coverage json.tool "
    "py_compile compileall "
    "tox nox";

// clang-format off
constexpr Harmless harmless[] = {
    // Looking around
    {"cat head tail wc stat file ls echo grep egrep fgrep diff cmp du df cut nl which type basename dirname realpath "
     "readlink pwd true false : seq sleep tr paste fold rev tac strings md5sum sha1sum sha256sum od hexdump id whoami "
     "uname nproc free uptime ps pgrep lsof cd pushd popd column comm jq lscpu wait jobs exit break continue done fi }", "", "*"},
    {"printf", "", "--"},
    {"test [ [[", "", "-f -d -e -z -n -s -r -w -x -h -L -nt -ot"},
    {"set", "", "-[euxo]"},
    {"command", "-v", ""},
    {"nvm", "use ls current", ""},
    {"rg ag", "", "-[nilwvcFoSsegtTABCjuUhHNPL0] --files --hidden --glob --type --no-* --count --json --stats --sort --context "
                  "--files-with-matches --ignore-case --fixed-strings --max-count --multiline --heading --color --line-number"},
    {"find", "", "-name -iname -path -ipath -type -size -mtime -mmin -newer -maxdepth -mindepth -empty -print -print0 -not -o "
                 "-or -a -prune -regex -iregex -regextype -perm -user -executable -xdev -quit -ls -L"},
    {"fd fdfind", "", "-[HIagstedEL] --hidden --no-ignore --type --extension --exclude --glob --max-depth"},
    {"sort", "", "-[bdfgiMhnRrVcsuzkt] --reverse --numeric-sort --unique --key"},
    {"uniq", "", "-[cdiuz]", Operands::here},
    {"tree", "", "-[aCdfFhpsDLIP] --noreport --dirsfirst --prune --gitignore"},
    {"sed", "", "-[nErie]", Operands::sed},
    {"awk gawk", "", "-[Fv]", Operands::awk},
    {"date", "", "-[uIRd] --date --utc"},
    {"tar", "-tf -tvf -tzf tf tvf tzf", ""},
    {"unzip crontab", "-l", "", Operands::any},
    {"journalctl", "", "-[nuexb] --user --no-pager --since"},
    {"systemctl", "status is-active list-units list-timers cat", "--user --no-pager"},
    {"psql mysql sqlite3", "", "-[hUpdtAxceq] -json -header -column -csv -readonly", Operands::sql},
    {"redis-cli", "ping info get hget hgetall ttl exists llen lrange smembers dbsize", ""},

    // Files of the project
    {"mkdir touch", "", "-[pv]", Operands::own},
    {"cp ln", "", "-[apnrRvs]", Operands::here},
    {"mv", "", "-[nv]", Operands::inside},
    {"tee", "", "-[a]", Operands::here, Effect::brings},
    {"chmod", "+x u+x a+x 755 644", "", Operands::here},

    // git
    {"git", "status log show diff blame shortlog describe rev-parse rev-list ls-files ls-tree cat-file merge-base "
            "for-each-ref check-ignore grep reflog/show stash/list stash/show",
     "-[abcdeghilmnprstuvwzBCEFGLMSU] --oneline --graph --all --stat --shortstat --numstat --name-only --name-status "
     "--since --until --after --before --author --grep --format --pretty --decorate --abbrev-commit --follow --merges "
     "--no-* --first-parent --reverse --date --cached --staged --word-diff --color --patch --diff-filter --summary "
     "--check --unified --short --branch --porcelain --untracked-files --ignored --max-count --quiet --abbrev-ref "
     "--show-toplevel --verify --count --exclude-standard --others --modified --deleted --tags --always --dirty "
     "--contains --merged --list --remotes --show-current --sort --left-right --git-dir --is-inside-work-tree"},
    {"git", "add commit mv revert cherry-pick",
     "-[aAmnpsSuvqxF] --all --update --amend --no-* --message --signoff --allow-empty --fixup --continue --abort --author"},
    {"git", "reflog stash", "", Operands::none},
    {"git", "branch", "-[arvmdu] --set-upstream-to --list --all --remotes --show-current --merged --no-merged --contains --sort --format"},
    {"git", "tag", "-[aslmn] --list --sort --contains --points-at"},
    {"git", "rm/--cached", "-[r]"},
    {"git", "restore/--staged", ""},
    {"git", "stash/push stash/save stash/apply stash/pop", "-[mupk] --include-untracked --keep-index --staged --message"},
    {"git", "switch", "-[ctq] --create --track"},
    {"git", "checkout", "-[q]", Operands::branches},
    {"git", "checkout/-b", "-[bq]"},
    {"git", "reset", "-[q] --soft --mixed"},
    {"git", "merge rebase", "-[m] --no-ff --ff-only --squash --no-edit --continue --abort --autostash --onto --skip"},
    {"git", "init worktree/list worktree/add submodule/status submodule/update bisect/start bisect/good bisect/bad bisect/log",
     "-[bq] --init --recursive"},
    {"git", "remote", "-[v]", Operands::none},
    {"git", "remote/show remote/get-url", ""},
    {"git", "clean/-n clean/-nd clean/--dry-run", "-n -nd --dry-run -d"},
    {"git", "fetch pull", "-[pqv] --all --prune --tags --rebase --ff-only --no-* --autostash --depth", Operands::remotes},
    {"git", "clone", "-[bq] --depth --branch --recurse-submodules --single-branch", Operands::address, Effect::brings},
    {"git", "push", "-[uvn] --set-upstream --tags --follow-tags --dry-run --no-verify", Operands::remotes},
    {"git", "config", "-[l] --global --local --get --list --get-all --show-origin", Operands::one},
    {"gh glab", "pr/list pr/view pr/status pr/diff pr/checks issue/list issue/view issue/status run/list run/view run/watch "
                "release/list release/view repo/view repo/list workflow/list auth/status search/issues search/prs",
     "-[LsRjqlaAcNBH] --json --jq --limit --state --repo --log --log-failed --comments --label --author --assignee --web=false"},
    {"gh", "api", "-q --jq --paginate"},
    {"gh glab", "pr/create pr/comment pr/edit pr/ready issue/create issue/comment issue/edit",
     "-[tbBHlrad] --title --body --base --head --draft --fill --label --reviewer --assignee --repo"},

    // Packages, those that the project asks for or that are named
    {"npm pnpm yarn bun", "install i ci add update outdated audit ls list why explain view info remove uninstall dedupe",
     "-[DdEySwr] --save-dev --dev --save-exact --frozen-lockfile --legacy-peer-deps --immutable --prefer-offline --no-* "
     "--depth --silent --yes --workspace", Operands::packages},
    {"npm pnpm yarn bun", "init", "-[y]", Operands::none},
    {"pip pipenv poetry uv", "install uninstall list show freeze check add remove sync lock update venv pip/install pip/list",
     "-[eqUryGD] --upgrade --quiet --dev --group --no-* --frozen --outdated --extra --all-extras", Operands::packages},
    {"cargo", "add remove update fetch search", "--dev --features --no-*", Operands::packages},
    {"bundle composer", "install update show list check outdated validate dump-autoload require", "--dev --quiet --no-*",
     Operands::packages},
    {"go", "get mod/tidy mod/download mod/verify mod/graph mod/init", "-[ut]", Operands::packages},

    // Building, testing and formatting
    {"npm pnpm yarn bun", "run", usual, Operands::tasks, Effect::runs},
    {"npm pnpm yarn bun make ninja just rake gradlew gradle mvn mvnw turbo nx ng", "", usual, Operands::tasks, Effect::runs},
    {"cargo", "build b test t check c clippy fmt run r doc bench tree metadata clean nextest/run", usual, Operands::any, Effect::runs},
    {"go", "build test vet fmt run list generate env doc version", "-v -race -cover -count -run -bench -short -timeout -m -json "
     "-tags", Operands::here, Effect::runs},
    {"cmake", "", "--build --preset --target --config --parallel --clean-first -S -B -G -j* "
     "-DCMAKE_BUILD_TYPE -DCMAKE_EXPORT_COMPILE_COMMANDS -DBUILD* -DENABLE* -DWITH*", Operands::any, Effect::runs},
    {"meson", "setup compile test", usual, Operands::here, Effect::runs},
    {javaScriptTools, "", usual, Operands::any, Effect::runs},
    {pythonTools, "", usual, Operands::any, Effect::runs},
    {"venv", "", "", Operands::one},
    {"rspec phpunit ctest bats rubocop gofmt goimports clang-format clang-tidy rustfmt swiftlint shellcheck shfmt hadolint "
     "yamllint ktlint phpstan pre-commit golangci-lint", "", usual, Operands::any, Effect::runs},
    {"rails artisan manage.py", "test routes server s check runserver makemigrations migrate showmigrations db:migrate route:list",
     usual, Operands::here, Effect::runs},
    {"dotnet swift flutter dart mix stack cabal zig deno", "build test run restore format analyze compile check lint fmt pub/get "
     "package/resolve deps.get", usual, Operands::here, Effect::runs},
    {"gcc g++ cc c++ clang clang++ rustc javac", "", "-std -O* -g* -c -S -E -o -Wall -Wextra -Werror -Wno-* -Wpedantic -fPIC "
     "-fsanitize -fsyntax-only -D* -I* -l* -L* -pthread", Operands::here, Effect::runs},
    {"node", "--check", ""},
    {"php", "-l", ""},
    {"sh bash zsh", "-n", ""},
    {"python ruby node php perl", "", "-[u] --check --test", Operands::script, Effect::runs},
    {"sh bash zsh", "", "-[exu]", Operands::script, Effect::runs},

    // Services
    {"docker podman", "ps images logs inspect info stats top port diff history version", "-[afnqst] --all --filter --format "
     "--tail --since --no-* --quiet"},
    {"docker podman", "build", "-[tfq] --tag --file --target --no-cache --pull --progress", Operands::here, Effect::runs},
    {"docker-compose", "ps logs config build pull up start stop restart down top images", "-[dfa] --build --wait --detach --tail "
     "--follow --no-deps --quiet", Operands::here, Effect::runs},
    {"kubectl", "get/pods get/services get/svc get/deployments get/nodes get/events get/all get/ingress get/namespaces describe/pod "
     "describe/deployment describe/service describe/node logs top/pods version config/current-context config/get-contexts",
     "-[nfoAlwp] --tail --since --all-namespaces --namespace --context --selector --previous"},
    {"terraform tofu helm", "fmt validate plan show version list status lint template", "-recursive -check -diff -no-color"},
    {"curl", "", "-[sSfLIigkvmwXdH] --silent --fail --location --head --include --compressed --show-error --max-time --retry "
     "--request --data --json --header --write-out", Operands::urls},
};
// clang-format on

} // namespace vebo::HarmlessCommands
