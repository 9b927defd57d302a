#include "model/jobs/harmless_places.h"

#include <algorithm>

#include <QRegularExpression>
#include <QSet>

#include "model/jobs/shell_reader.h"

namespace vebo::HarmlessPlaces {

namespace {

using Names = QSet<QString>;

/// Hidden files of projects, which everybody who works there sees.
const Names ofProjects{
    ".gitignore",    ".gitattributes", ".gitmodules",    ".gitkeep",         ".github",
    ".dockerignore", ".editorconfig",  ".eslintignore",  ".prettierignore",  ".env.example",
    ".env.sample",   ".env.template",  ".eslintrc",      ".eslintrc.json",   ".eslintrc.js",
    ".eslintrc.cjs", ".eslintrc.yml",  ".prettierrc",    ".prettierrc.json", ".stylelintrc",
    ".babelrc",      ".nvmrc",         ".flake8",        ".pylintrc",        ".coveragerc",
    ".clang-format", ".clang-tidy",    ".rubocop.yml",   ".gitlab-ci.yml",   ".python-version",
    ".ruby-version", ".node-version",  ".tool-versions", ".changeset",       ".storybook"};

/// What tools put down for themselves.
const Names ofTools{".git",
                    ".venv",
                    ".cache",
                    ".next",
                    ".nuxt",
                    ".turbo",
                    ".tox",
                    ".nox",
                    ".vscode",
                    ".idea",
                    ".bin",
                    ".pytest_cache",
                    ".mypy_cache",
                    ".ruff_cache",
                    ".svelte-kit",
                    ".npm/_logs",
                    ".cargo/registry",
                    ".cargo/bin",
                    ".nvm/versions",
                    ".pyenv/versions",
                    ".rustup/toolchains",
                    ".m2/repository",
                    ".gradle/caches",
                    ".local/lib"};

const Names secretFiles{".env",    ".netrc",  ".npmrc",           ".pypirc",
                        ".pgpass", ".my.cnf", ".git-credentials", ".Xauthority"};

bool isHidden(const QString &part) {
    return part.size() > 1 && part[0] == '.' && part[1] != '.';
}

} // namespace

bool toRead(const QString &path) {
    static const QRegularExpression secret(
        R"(^/proc/[^/]+/|^/etc/(shadow|sudoers|ssl/private)|^id_\w+$|/id_\w+$|)"
        R"(\.(pem|key|p12|pfx|kdbx|keystore|jks)$|_history$)");
    const QStringList parts = path.split('/');
    for (qsizetype i = 0; i < parts.size(); ++i)
        if (isHidden(parts[i]) && !ofProjects.contains(parts[i]) && !ofTools.contains(parts[i]) &&
            !ofTools.contains(parts[i] + '/' + parts.value(i + 1)) &&
            (parts.size() > 1 || secretFiles.contains(parts[i]) || parts[i].contains('*')))
            return false;
    return !secret.match(path).hasMatch();
}

bool toWrite(const QString &path) {
    static const QRegularExpression usual(
        "^(~|/(home/[^/]+|tmp|srv|mnt|media|data|work|workspaces?|projects?|var/www))/(?!bin/)");
    static const QRegularExpression elsewhere("://|\\w@"); // "module@version"
    const QStringList parts = path.split('/');
    return !path.contains(elsewhere) &&
           (usual.match(path).hasMatch() || !(path.startsWith('/') || path.startsWith('~'))) &&
           !path.contains(ShellCommand::computed) && !parts.contains("..") &&
           std::ranges::all_of(parts, [](const QString &part) {
               return !isHidden(part) || ofProjects.contains(part);
           });
}

bool toWriteHere(const QString &path) {
    static const Names streams{"/dev/null", "/dev/stdout", "/dev/stderr"};
    const bool isHere = !path.startsWith('/') && !path.startsWith('~');
    return streams.contains(path) || (toWrite(path) && (isHere || path.startsWith("/tmp/")));
}

} // namespace vebo::HarmlessPlaces
