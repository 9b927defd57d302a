#pragma once

/// What a developer does all day without losing anything: looking around, building, testing,
/// formatting, and git as long as it stays here. Whatever doesn't stand here is asked about, so a
/// program that is missing costs one more word, and none that is dangerous must be thought of.
namespace vebo::HarmlessCommands {

enum class Kind {
    read,   ///< nothing is changed, whatever its arguments are; of a folder, only names are told
    search, ///< nothing is changed; of a folder, all that lies below may be told
    look,   ///< nothing is changed
    fetch,  ///< nothing is changed, and whoever has the address learns what it says
    change, ///< the project changes, and nothing in it runs
    work,   ///< what the project's files say is run, or files in it are replaced
    script, ///< the same, where only the file's name and folders tell what it does
};

using enum Kind;

struct Row {
    Kind kind;
    const char *command;      ///< program and sub-command, as a pattern; <name> is one of the forms
    const char *letters = ""; ///< its short options as in [a-z], or null where all are harmless
    const char *words = "-";  ///< its long options that have one dash
};

// clang-format off

constexpr const char *const forms[][2] = {
    {"name", R"(\w(?:[\w/-]|\.(?!\.))*)"},
    {"folder", R"([\w-]+(?:/[\w-]+)*)"},
    {"package", R"((?:(?:@[\w-]+/)?\w[\w.-]*(?:[@=<>~!^]+[\w.*^~<>=,-]*)?|\.|\w[\w/.-]*\.txt))"},
    // Only reads, and calls nothing that may do more
    {"sql", R"((?i: *(?:select|show|describe|explain select)\b(?!.*\binto\b)(?:[^;(\\\n]|(?<=count|sum|avg|min|max|in )\()*;? *|\.tables|\.schema|\\d))"},
    // Scripts are read as a whole: no more than these plain ones
    {"sed", R"((?:<lines>(?:,<lines>)?[pdq]|s(?:/<text>/<text>/|([|#,])[^\\|#,\n]*\g{-1}[^\\|#,\n]*\g{-1})[gIp\d]*))"},
    {"lines", R"((?:\d+|\$|/<text>/))"},
    {"awk", R"((?:<test>(?: && <test>)*|(?:<test> ?)?\{ ?print(?:[ ,]*(?:\$?(?:\d+|N[FR])|"[^"\\\n]*"))* ?\}|\{ ?[a-z]+ ?\+= ?\$?\d+ ?\} ?END ?\{ ?print [a-z]+ ?\}))"},
    {"test", R"((?:(?:N[FR]|\$\d+) ?[<>=!]=? ?\d+|/[\w .:-]+/))"},
    // It puts something in the place of a word, or of a name's value
    {"edit", R"((?:s(?:/<told>/(?!/)<text>/|([|#,])[\w:/. -]*[a-zA-Z]{2}[\w:/. -]*\g{-1}[^\\|#,\n]+\g{-1})[gI\d]*))"},
    {"told", R"(<sign>*[a-zA-Z]{2}<sign>*(?:[=:] ?"?\.\*"?)?)"},
    {"sign", R"((?:\\[./]|[^][\\/\n*+?{}|]))"},
    {"text", R"((?:\\[./sw\d]|[^\\/\n])*)"},
    // Short options, and then what is looked for; no link is followed
    {"pattern", R"((?![\s\S]*\n-(?:-follow|-deref|\w*[RL]))(?:\n-[a-dg-zA-NP-Z\d]*[ef]?)*(?:\n[^-\n].*)?)"},
    // Folders that say nothing else of what lies in them
    {"parts", R"((?:api|apps|backend|bin|ci|client|examples?|frontend|lib|packages|scripts?|src|tools?|utils?|<task>))"},
    // It writes no text
    {"built", R"((?![\s\S]*\n-\w*o\n.*\.(?!(?:o|so|a|out|exe)(?:\n|$))))"},
    // What a program of the project is told to do, unless it tests: then that is what it tests
    {"orders", R"((?:(?<=test|tests|unit|e2e|lint|test\.\w\w)|(?!(?:\n.*)*\n(?<!--mode\n)(?!(?:<task>|\d+|[\w*~-]*[./].*)(?=\n|$))[^-\n])))"},
    // "test", "build:web", "assembleDebug", "run-tests"
    {"task", R"((?:[-_:]?(?i:all|app|build|compile|assemble|check|tests?|unit|e2e|integration|lint|format|types?|typecheck|dev|start|serve|server|run|watch|)"
             R"(preview|coverage|docs?|bench|clean|verify|debug|fix|js|css|web|main|index))+)"},
};

/// Long options that write no file and start nothing, whatever the program.
constexpr const char *const options =
    "abbrev-ref|all|all-features|all-files|all-targets|amend|author|before|bin|body|branch|build|cached|check|color|continue|count|cov|cov-report|cover|coverage|"
    "date|debug|decorate|depth|dev|diff|diff-filter|draft|dry-run|exclude|ext|features|ff-only|filter|fix|follow|follow-tags|format|frozen-lockfile|glob|graph|grep|"
    "group|gtest_filter|head|headed|hidden|host|help|ignore-case|include|include-untracked|info|input|jobs|json|keep-going|label|lib|list|max-warnings|maxfail|merged|merges|message|mode|"
    "name-only|name-status|no-[\\w-]+|nocapture|noEmit|numstat|oneline|onto|output-on-failure|package|parallel|passWithNoTests|patch|porcelain|port|preset|pretty|"
    "project|quiet|race|rebase|release|reporter|run|runInBand|save-dev|set-upstream|short|show-current|show-toplevel|silent|since|soft|staged|stat|strict|"
    "tags?|tail|target|tb|test|test-dir|testNamePattern|tests|timeout|title|type|until|verbose|watch|watchAll|word-diff|workers|workspaces?|write";

constexpr Row rows[] = {
    {read, "cat|head|tail|wc|stat|file|ls|echo|cmp|du|df|cut|nl|which|type|basename|dirname|realpath|pwd|true|false|seq|sleep|tr|"
     "paste|tac|strings|md5sum|sha256sum|id|whoami|uname|nproc|free|uptime|pgrep|lsof|cd|clear|command -v|column|comm|wait|jq( -[rcsSe]+)*+ (?!-|.*(env|ENV|input|import|include)).+", nullptr},
    {read, "[ef]?grep( -[a-cg-qs-zA-QS-Z\\d]*[ef]?)*( [^-\n].*)?", "a-ce-qs-zA-QS-Z"},
    {search, "[ef]?grep<pattern>|diff", nullptr},
    {search, "rg<pattern>|git( -C <folder>| --no-pager)* (grep<pattern>|diff)", "a-zA-NP-Z"},
    {look, "(test|\\[)( !)?|printf", "defhLnrswxz"},
    {look, "find", "acilno", "empty|i?(name|path|regex)|m(ax|in)depth|[acm](time|min)|newer|not|or|and|ls|print0?|prune|size|type|perm|user"},
    {look, "tee", "a"}, // its files count as its output
    {look, "tree|fd|sort|date", "a-np-wzA-WY"},
    {look, "for [a-z]\\w* in(?![^;]*[./]\\.)( [\\w*]([\\w*./-]*[\\w*])?)+$|fi|done"},
    {look, "(python3? -m json\\.tool( [^- ][^ ]*)?|uniq( -[cdiu]+)*|ps( aux| -ef)?|crontab -l|[\\w-]+ --(version|help)|(node|npm|python3?|java|go|php|ruby) (-v|-V|-version|version))$"},
    {look, "sed( -[nEr]+)* <sed>|g?awk( -F ?.{1,3})* <awk>"},
    {look, "(tar -?t[vzjJf]+|unzip -l) [^-].*$"},
    {look, "(psql|mysql|sqlite3)( -[cetUud]+| <name>)* <sql>( <name>)?$|redis-cli (ping|info|get)"},
    {fetch, "curl( -[sSfLIigkv]+| -o /dev/null| -w (?!@|.*output).+)* (https?://)?\\w[\\w.-]*(:\\d+)?([/?].*)?$"},
    {look, "git( -C <folder>| --no-pager)* (status|log|show|blame|shortlog|describe|rev-parse|ls-files|merge-base|stash (list|show)|"
     "remote (show|get-url)|config (--get|--list|-l))", "a-zA-NP-Z"},
    {look, "git (reflog|remote( -v)?|branch( -[arv]+| --(show-current|merged|list))*|tag|worktree list)$"},
    {look, "gh ((pr|issue|run|release|repo|workflow) (list|view|status|diff|checks)|auth status$)|(docker|podman) (ps|images|logs|inspect|stats|top|port)|"
     "docker compose( -f <name>)* (ps|logs|images|config( --(services|quiet))?$)|systemctl( --user)? status", nullptr},
    {look, "kubectl( -n <name>)* (get (pods?|services|svc|deployments|nodes|events)|describe (pod|deployment|service|node)|logs)", "Aacflnoptw"},
    {look, "terraform (fmt|validate|plan|show)( -check| -diff| -recursive)*$|gh api [\\w./-]+$"},
    {change, "mkdir", "pv"},
    {change, "git( -C <folder>)? commit|kill %\\d+$", nullptr},
    {change, "git( -C <folder>)? add", "ANnpuv"}, // what is ignored stays private
    {change, "git (mv|merge|rebase|revert|cherry-pick|switch|branch|stash (push|save|apply|pop)|reset|restore --staged|rm --cached|checkout -b)", "bcdmnqtur"},
    {change, "git (checkout (main|master|develop|dev|-)|stash( -[uk]+)*|init)$"},
    {change, "git tag", "almn"},
    {change, "git fetch( --all| --prune| -p)*$|git( -C <folder>)? (fetch|pull|push)( -[uvqn]+| --(set-upstream|tags|follow-tags|rebase|all|ff-only)| <name>)*$"},
    {change, "git clone( --depth[ =]\\d+)?( (https://|git@)[\\w.:/@~-]+)( <name>)?$"},
    {change, "gh (pr|issue) (create|comment|edit|ready|checkout)", "btBHl"},
    {work, "((npm|pnpm|yarn|bun|bundle|composer|poetry|uv|(python3? -m )?pip3?) (install|i|ci|add|update|outdated|audit|list|ls|show|freeze|sync|lock)|cargo (add|update|fetch)|yarn(?! \\w))"
     "( -[DEeSrU]+| --(save-dev|dev|frozen-lockfile|upgrade|no-[\\w-]+)| <package>)*$"},
    {change, "go mod (tidy|download|verify)$|python3? -m venv \\.?<folder>$"},
    {work, "(touch|(cp|mv|ln)(?![\\s\\S]*\n--t)|chmod ([ua]?\\+x|644|755)|sed( -[iEre]+)+ (<edit>|\\d+d(?= [^*?[\n]+$)))", "aprRvs"},
    {work, "(source|\\.) \\.?v?env/bin/activate$"},
    {work, "(npm|pnpm|yarn|bun|composer)( -[rs]+| --silent| --filter <name>| --prefix <folder>| workspace <name>)*( run)?+ <task>( -w <name>)?<orders>", "wt"},
    {work, "(make|just|rake|(\\./)?gradlew?)( -C <folder>| -[jksqB]+\\d*| --tests <name>| --info| (:[\\w-]+:)?<task>)*$|"
     "(\\./)?mvnw?( -q| -D(skipTests|test=\\w+)| clean| compile| test| verify| package| install)*$"},
    {work, "(npx |bunx |pnpm |yarn )?(tsc|eslint( \\.| <name>| --ext [.\\w,]+)*|prettier|jest|vitest|mocha|vite|next|webpack|playwright|cypress|vue-tsc|prisma (generate|format|validate))", "ptw"},
    {work, "(python3? -m )?(pytest|unittest|mypy|black|ruff|isort|flake8|pylint|py_compile|tox( -e (<task>|py\\d+))?)", "klmnqsvx"},
    {work, "ninja|ctest|rspec|phpunit|rubocop|gofmt|clang-format( -i)?|rustfmt|shellcheck|shfmt|pre-commit run|golangci-lint run", "CdjlvkwVR"},
    {work, "((bin/)?rails|php artisan|(python3? |\\./)?manage\\.py) (test|routes|server|check|runserver|makemigrations|showmigrations|(db:)?migrate$)", "v"},
    {work, "cargo (build|test|check|clippy|fmt|run<orders>|doc|bench|tree)", "pqvjDW"},
    {work, "go<built> (build|test|vet|fmt|list|doc|run (\\.|(\\./)?(cmd/|<parts>/)*<task>(\\.go)?)<orders>)", "ov", "run|race|count|cover|short|timeout|bench|benchmem|benchtime|tags|json|failfast"},
    {work, "(dotnet|swift|flutter|dart|mix) (build|test|restore|format|analyze|compile)", "cv"},
    {work, "cmake( \\.\\.?| -[SBG]| -D(CMAKE_BUILD_TYPE|BUILD\\w*|ENABLE\\w*|WITH\\w*)=\\w+| --build| <name>)*", "j"},
    {work, "(gcc|g\\+\\+|clang|clang\\+\\+|rustc|javac)<built>( -(std=.+|O\\w?|g|W[\\w-]+|[Il][\\w./-]+))*", "co"},
    {script, "((ba|z)?sh( -[eux]+)?|python3?|node|ruby|php|perl|(?=\\./|bin/|scripts/)) ?(\\./)?(<parts>/)*(<task>|[\\w-]+[-_]tests?)(\\.\\w+)?<orders>", "v"},
    {fetch, "curl( -[sSfigkv]+| -[sSfigkv]*(X GET|H (?i:accept|authorization|content-type|cookie):.*|w (?!@|.*output).+)| (https?://)?(localhost|127\\.0\\.0\\.1)(:\\d+)?(/[a-zA-Z\\d.-]+)*/?(?!.))+$"},
    {work, "docker build|docker compose( -f <name>)* (build|pull|up|start|stop|restart|down)", "dtqf"},
};

/// What only starts another command.
constexpr const char *const starters =
    "(if|then|else|do|!|time|xvfb-run|nohup|env|timeout \\d+[smh]?|xargs( -[0r]+| -[nP] ?\\d+| -I ?\\{\\})*|(poetry|uv) run|bundle exec|docker( compose)? exec( -T| -it?)* [\\w-]+|"
    "((CI|NODE_ENV|DEBUG|PORT|HOST|LANG|TZ|NO_COLOR|LOG_LEVEL|RUST_LOG|RUST_BACKTRACE|QT_QPA_PLATFORM)=[\\w.:*-]*|(RAILS|APP)_ENV=(test|development)|PYTHONPATH=(\\.|src)))";

// clang-format on

} // namespace vebo::HarmlessCommands
