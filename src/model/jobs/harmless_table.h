#pragma once

/// What a developer does all day without losing anything: looking around, building, testing,
/// formatting, and git as long as it stays here. Whatever doesn't stand here is asked about, so a
/// program that is missing costs one more word, and none that is dangerous must be thought of.
///
/// Each row is a pattern for a command. A space parts two of its words, a dot is any sign within
/// one, and <file> stands for a form of words.
namespace vebo::HarmlessCommands {

// clang-format off

constexpr const char *const wordForms[][2] = {
    {"rest", R"((?=\n|$)[\s\S]*)"},
    {"word", R"((?!\*?-)[^{\n\x{FFFC}][^\n\x{FFFC}]*)"}, // never an option
    {"name", R"(\w[\w./-]*)"},
    {"package", R"((@[\w-]+/)?\w[\w.-]*(\[[\w,-]+\])?([@=<>~!^]+[\w.*^~<>=,-]*)?|\.|\w[\w/.-]*\.txt)"},
    // Variables that neither load nor start anything
    {"setting", R"(((CI|NODE_ENV|DEBUG|PORT|HOST|LANG|LC_ALL|TZ|FORCE_COLOR|NO_COLOR|LOG_LEVEL|RUST_LOG|RUST_BACKTRACE|)"
                R"(CGO_ENABLED|QT_QPA_PLATFORM|(RAILS|RACK|APP|FLASK|MIX)_ENV)=[\w.:*-]*|PYTHONPATH=(\.|src)))"},
    // Only reads, and calls nothing that may do more
    {"sql", R"((?i)( *(select|show|describe|explain select)\b(?!.*\binto\b)([^;(\\\n]|(?<=count|sum|avg|min|max|in |lower|upper)\()*;? *|)"
            R"(\.(tables|schema)|\\d))"},
    {"sed", R"((\d+|\$|/[^/]*/)?(,(\d+|\$|/[^/]*/))?([pdq]|s(?<q>[/|#,])(\\.|(?!\k<q>)[^\\])*\k<q>(\\.|(?!\k<q>)[^\\])*\k<q>[gIp\d]*))"},
    // "test", "build:web", "assembleDebug", "run-tests"
    {"task", R"((:?[\w-]+:)*([-_:]?(?i:all|build|compile|bundle|assemble|check|tests?|unit|e2e|integration|spec|lint|format|fmt|style|)"
             R"(types?|typecheck|dev|start|serve|server|run|watch|preview|coverage|docs?|bench|benchmark|clean|verify|validate|help|)"
             R"(debug|fix|js|css|web|main|index))+(?!\w))"},
    // A file of the user's or a word of its own
    {"argument", R"((?&file)|(~|/home/[^/\n]+)/(?!bin/)(?&file)|\.(/[\w-]+)*/\.\.\.|\.?\w[^/=\n\x{FFFC}]*)"},
    // What long options are called that write no file and start nothing, whatever the program
    {"flag", R"((abbrev-commit|abbrev-ref|abort|after|all|all-extras|all-features|all-files|all-namespaces|all-targets|author|autostash|bail|before|)"
             R"(bin|branch|build|cached|check|ci|clean-first|color|colors|continue|contains|count|cov|cov-report|coverage|date|debug|decorate|depth|detach|dev|)"
             R"(diff|diff-filter|dirsfirst|dry-run|exact|example|exclude|exclude-standard|extension|features|ff|ff-only|files|files-with-matches|filter|fix|)"
             R"(fixed-strings|follow|follow-tags|format|frozen-lockfile|get|get-all|gitignore|glob|graph|grep|group|headed|hidden|host|if-present|ignore|)"
             R"(ignore-case|include-untracked|info|init|jobs|json|keep-going|keep-index|legacy-peer-deps|lf|lib|list|local|locked|max-count|max-depth|)"
             R"(max-warnings|maxfail|merged|merges|first-parent|message|mode|modified|multiline|name-only|name-status|namespace|no-[\w-]+|nocapture|noEmit|noreport|)"
             R"(numstat|oneline|onto|others|outdated|output-on-failure|package|parallel|passWithNoTests|patch|points-at|porcelain|port|prefer-offline|pretty|)"
             R"(previous|project|pull|quiet|rebase|recurse-submodules|recursive|release|reporter|reverse|run|runInBand|save-dev|save-exact|select|set-upstream|)"
             R"(set-upstream-to|short|shortstat|show-current|show-origin|show-toplevel|silent|since|single-branch|skip|sort|squash|stacktrace|staged|stat|stats|)"
             R"(strict|tag|tags|tail|target|tb|test-dir|test-threads|testNamePattern|testPathPattern|tests|timeout|type|ui|until|upgrade|verbose|verify|wait|watch|)"
             R"(watchAll|word-diff|workers|workspaces?|write))"},
    {"look", R"(--(?&flag)(=.*)?|(?&word))"}, // what follows a command that only reads
    // For programs that run what the project says. No letter starts or writes anything for any of them.
    {"option", R"(-[ahjklmnqstvwx]+\d*|--(?&flag)(=(?&argument))?|--)"},
};

/// Nothing is changed.
constexpr const char *const looks[] = {
    "(cat|head|tail|wc|stat|file|ls|echo|e?grep|fgrep|diff|cmp|du|df|cut|nl|which|type|basename|dirname|realpath|readlink|"
    "pwd|true|false|:|seq|sleep|tr|paste|fold|rev|tac|strings|md5sum|sha1sum|sha256sum|od|hexdump|id|whoami|uname|nproc|free|"
    "uptime|pgrep|lsof|cd|pushd|popd|column|comm|wait|jobs|exit|break|continue|done|fi|then|do|else|})<rest>",
    "ps( aux| -aux| -ef| -p \\d+)?",
    "jq( -[rcsSe]+)* (?!.*(\\benv\\b|ENV|input))[^-\\n].*( <word>)*",
    "for [a-z]\\w*( in<rest>)?",
    "(?!path)[a-z_]\\w*=(?!\\.[^/])[^`(\\n]*", // for this text alone
    "export( <setting>)+",
    "set -[euxo]+( pipefail)?",
    "(printf|basename)( <word>)*",
    "(test|\\[{1,2})( !| -[defhLnrswxz] .*| <word>)*",
    "(command -v [\\w-]+|read( -r)?( [a-z]\\w*)+)",
    "[a-z][\\w-]* --(version|help)",
    "(node|npm|yarn|pnpm|python3?|ruby|php|java|go|cargo|rustc|gcc|docker) (-v|-V|-version)",
    "(rg|ag)( -[nilwvcFoSsegtTABCjuUhHNPL0]+\\d*| <look>)*",
    "find( -(name|iname|path|ipath|type|size|mtime|mmin|newer|maxdepth|mindepth|empty|print|print0|not|o|or|a|prune|regex|perm|user|"
    "executable|xdev|quit|ls)| -\\d+| \\+\\d+| <word>| -exec (cat|head|tail|e?grep|ls|wc|file|stat)( (?![;+]\\n|[;+]$).*)* [;+])*",
    "fd(find)?( -[HIagstedEL]+| <look>)*",
    "sort( -[bdfgiMhnRrVcsuz]+| -k ?[\\d.,bdfgiMhnRrV]+| -t.?| <word>)*",
    "uniq( -[cdiuz]+)*( <word>)?",
    "tree( -[aCdfFhpsDLIP]+| <look>)*",
    "sed( -[nEr]+)* (-e )?<sed>( -e <sed>)*( <word>)*",
    "g?awk( -F.{0,3}| -v \\w+=\\w*)* (?!-|.*(system|getline|close|ENVIRON))([^|>@\\n]|>=)+( <word>)*",
    "date( -[uIR]| -d .*| --(date|utc)(=.*)?| \\+.*)*",
    "tar -?t[vzjJf]+ <word>",
    "(unzip|crontab) -l( <word>)?",
    "journalctl( -[nuexb]+| --user| <look>)*",
    "systemctl( --user| --no-pager)* (status|is-active|list-units|list-timers|cat)( <word>)*",
    "(psql|mysql|sqlite3)( -[AUcdehpqtx]+| -(header|column|json|csv|readonly)| <name>)* <sql>( <name>)*",
    "redis-cli (ping|info|get|hgetall|ttl|exists|dbsize)( <word>)*",
    "curl( -[sSfLIigkv]+| --(silent|fail|location|head|include|compressed|show-error)| -o /dev/null| -w (?!@|.*output).*)* <word>",
    "git( -C <argument>| --no-pager)* (status|log|show|diff|blame|shortlog|describe|rev-parse|rev-list|ls-files|ls-tree|cat-file|merge-base|"
    "for-each-ref|check-ignore|grep|reflog show|stash list|stash show|remote show|remote get-url|worktree list|submodule status)"
    "( -[a-zA-NP-Z\\d]+(,\\d+)?| --| <look>)*",
    "git (reflog|remote( -v)?|clean( -nd?| --dry-run)+|branch( -[arv]+| --<flag>(=.*)?)+)",
    "git config( --(global|<flag>)| -l)*( <name>)?",
    "(gh|glab) ((pr|issue|run|release|repo|workflow) (list|view|status|diff|checks|watch)|search (issues|prs|code))<rest>",
    "gh (auth status|api( -q| --jq| --paginate| <word>)*)",
    "(docker|podman) (ps|images|logs|inspect|info|stats|top|port|diff|history|version)<rest>",
    "docker[ -]compose( -f <file>)* (ps|logs|config|images|top)<rest>",
    "kubectl( -n <name>)* (get (pods?|services|svc|deployments|nodes|events|all|ingress|namespaces)|describe (pod|deployment|service|node)|"
    "logs|top (pods|nodes)|version)( -[nfoAlwp]+| --<flag>(=.*)?| <name>)*",
    "(terraform|tofu) (fmt|validate|plan|show|version)( -(recursive|check|diff|no-color))*",
};

/// The project changes, and nothing in it runs.
constexpr const char *const changes[] = {
    "mkdir( -[pv]+| [^-\\n].*)*",
    "touch( <argument>)*",
    "(cp|ln)( -[apnrRvs]+| <file>| /tmp/<file>)*",
    "mv( -[nv]+| <file>)*",
    "tee( -a)?( <file>| /tmp/<file>)*",
    "chmod ([ua]?\\+x|755|644)( <file>)+",
    "kill( %\\d+)+",
    "sed( -[nEr]+)* -[nEr]*i[Er]*( -[nEr]+)* (-e )?<sed>( -e <sed>)*( <file>)+",
    "git( -C <argument>)* (add|commit)<rest>",
    "git (mv|stash (push|save|apply|pop)|stash(?! \\w))( -[mupkv]+| <look>)*",
    "git (merge|rebase|revert|cherry-pick)( -[mn]+| <look>)*",
    "git branch( -[dmuv]+| <look>)*",
    "git tag( -[aslmn]+\\d*| <look>)*",
    "git (switch( -[cqt]+| --create| --track| <name>| -)*|checkout( -q)? (-b( <name>)+|-|main|master|develop|dev|trunk|staging|[0-9a-f]{7,40}|"
    "v\\d[\\d.]*|(origin/)?(feature|feat|fix|bugfix|hotfix|chore)/[\\w/-]+))",
    "git (reset( -q| --soft| --mixed| <word>)*|restore --staged( <word>)+|rm --cached( -r)?( <word>)+)",
    "git (init|worktree add|submodule update|bisect (start|good|bad|log))( -[bq]+| --<flag>| <file>)*",
    "git( -C <argument>)* (fetch|pull)( -[pqv]+| --(prune|<flag>)(=\\d+)?| <name>)*",
    "git( -C <argument>)* push( -[uvqn]+| --<flag>| <name>)*",
    "git clone( -[bq]+| --<flag>(=.*)?| (https://|git@)[\\w.:/@~-]+| <name>)*",
    "(gh|glab) (pr|issue) (create|comment|edit|ready)( (-[btBHlra]|--(title|body|base|head|label|reviewer|assignee)) .*| --(draft|fill)| <word>)*",
    "((npm|pnpm|yarn|bun|bundle|composer|poetry|pipenv|uv|(uv |python3? -m )?pip3?) (install|i|ci|add|update|outdated|audit|ls|list|why|view|"
    "info|show|check|freeze|remove|uninstall|dedupe|sync|lock|require|validate)|cargo (add|remove|update|fetch|search)|yarn(?! \\w)|(npm|yarn) init -y)"
    "( -[DdEeySwrqU]+| --<flag>| <package>)*",
    "go (mod (tidy|download|verify|graph|init)|get)( -[ut]+| <name>(@[\\w.-]+)?)*",
    "(python3? -m )?venv \\.?<name>",
};

/// What the project's files say is run.
constexpr const char *const works[] = {
    "(source|\\.) ((~/|/home/)?([\\w-]+/)+)?\\.?v?env/bin/activate",
    "(npm|pnpm|yarn|bun|composer)( -[rs]+| --silent| (--prefix|--filter|--cwd|-C|-w|workspace) <file>)*( run)?+ <task>( <option>| <argument>)*",
    "(make|just|rake|(\\./)?gradlew?|turbo|nx|ng)( -C <file>| <option>| --tests <name>| <task>| \\d+| [A-Z]+=\\d+)*",
    "(\\./)?mvnw?( <option>| -D(skipTests|test=[\\w.#*]+)| install| package| <task>)*",
    "(npx |bunx |pnpm |yarn )?(tsc( -[bp]+)?|eslint|prettier|jest|vitest|mocha|vite|next|nuxt|webpack|rollup|esbuild|astro|biome|stylelint|playwright|"
    "cypress|svelte-check|vue-tsc|tsup|markdownlint|prisma (generate|format|validate))( <option>| <argument>)*",
    "(python3? -m )?(pytest|unittest|mypy|black|ruff|isort|flake8|pylint|pyflakes|coverage|json\\.tool|py_compile|nox|tox( -e <name>)?)( <option>| <argument>)*",
    "(ninja|ctest|rspec|phpunit|bats|rubocop|gofmt|goimports|clang-format|clang-tidy|rustfmt|swiftlint|shellcheck|shfmt|yamllint|ktlint|phpstan|"
    "pre-commit|golangci-lint)( -C <file>| -[iLRd]| <option>| <argument>)*",
    "((bin/)?rails|php artisan|(python3? |\\./)?manage\\.py) ((db:)?migrate|"
    "(test|routes|server|s|check|runserver|makemigrations|showmigrations)( <option>| <argument>)*)",
    "cargo( \\+\\w+)? (build|b|test|t|check|c|clippy|fmt|run|r|doc|bench|tree|metadata|clean|nextest run)( -[pDW] <name>| <option>| <argument>)*",
    "go (build|test|vet|fmt|list|env|doc|version|run (?=\\.|\\S+\\.go))( -o <file>| -(v|race|cover|count|run|bench|short|timeout|json|tags)(=.*)?| <argument>)*",
    "(dotnet|swift|flutter|dart|mix|stack|cabal|zig|meson) (build|test|run|restore|format|analyze|compile|setup|check|lint|fmt|pub get|deps\\.get)"
    "( <option>| <argument>)*",
    "cmake( --(preset|config|<flag>)| -[SBGj]\\d*| -D(CMAKE_BUILD_TYPE|CMAKE_EXPORT_COMPILE_COMMANDS|BUILD\\w*|ENABLE\\w*|"
    "WITH\\w*)=\\w+| <argument>)*",
    "(gcc|g\\+\\+|cc|c\\+\\+|clang|clang\\+\\+|rustc|javac)( -(std=.*|O\\w?|g\\d?|c|S|E|o|W[\\w-]+|fPIC|fsanitize=.*|fsyntax-only|pthread|[DIlL][\\w./=-]+)"
    "| <file>)*",
    "(node --check|php -l|(ba|z)?sh -n)( <file>)+",
    "((ba|z)?sh( -[eux]+)?|python3?( -u)?|node|ruby|php|perl|(?=.*/)) ?(\\./)?([\\w-]+/)*<task>(\\.\\w+)?( <option>| <argument>)*",
    "curl( -[sSfLigkvHdXw]| --(silent|fail|include|json|data|header|request)| (GET|POST|PUT|PATCH)| (?<=-H |-d |header |json |data )[^@\\n].*| (?<=-w )(?!@|.*output).*| "
    "(https?://)?(localhost|127\\.0\\.0\\.1|0\\.0\\.0\\.0)(:\\d+)?([/?].*)?(?!.))+",
    "docker build( -[tfq]+| --(file|<flag>)(=.*)?| <argument>)*",
    "docker[ -]compose( -f <file>)* (build|pull|up|start|stop|restart|down)( -d| --<flag>| <name>)*",
};

/// What only starts another command.
constexpr const char *const starters =
    "(then|do|else|if|elif|while|until|!|{|time|nohup|env|nice|timeout( -\\w+)* \\d+[smh]?|xargs( -[0rtnPLI]+\\d*| \\d+| {}|%)*|"
    "(poetry|uv|pipenv) run|(bundle|pnpm|yarn) exec|docker[ -]compose (exec|run)( -T| --rm| -it?)* [\\w-]+|<setting>) ";

// clang-format on

} // namespace vebo::HarmlessCommands
