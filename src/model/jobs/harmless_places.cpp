#include "model/jobs/harmless_places.h"

#include <QRegularExpression>

namespace vebo::HarmlessPlaces {

namespace {

/// Hidden files of projects, which everybody who works there sees.
const char *const ofProjects =
    R"(git(?:hub|ignore|attributes|modules|keep|lab-ci\.yml)|env\.(?:example|sample|template)|)"
    R"((?:docker|eslint|prettier)ignore|(?:eslint|prettier|stylelint|babel|pylint|coverage|nvm)rc(?:\.\w+)?|)"
    R"(editorconfig|clang-(?:format|tidy)|flake8|rubocop\.yml|\w+-versions?|storybook|changeset)";

/// What tools put down for themselves.
const char *const ofTools =
    R"(git|venv|vscode|idea|cache|next|nuxt|turbo|tox|nox|bin|\w+_cache|svelte-kit|npm/_logs|)"
    R"(cargo/(?:registry|bin)|(?:nvm|pyenv)/versions|rustup/toolchains|m2/repository|gradle/caches|local/lib)";

} // namespace

bool toRead(const QString &path) {
    static const QRegularExpression secret(
        QString(
            R"((?:(?<!\ns)/|(?:^|[\s=:\x{FFFC}])(?=[^/\s]+/))\.(?!(?:%1|%2)(?:[/\s]|$))[^/.\s]|)"
            R"((?:^|[\s=:\x{FFFC}])\.(?:env(?!\.(?:example|sample|template))|netrc|npmrc|pypirc|pgpass|my\.cnf|)"
            R"(git-credentials|Xauthority|\w*[*\x{FFFC}])|)"
            R"(\bid_(?:rsa|dsa|ecdsa|ed25519|\*)|\.(?:pem|key|p12|pfx|kdbx|keystore|jks)(?:\s|$)|)"
            R"(_history\b|/proc/[^/]+/|/dev/(?:tcp|udp)/|/etc/(?:shadow|sudoers|ssl/private))")
            .arg(QString(ofProjects), QString(ofTools)));
    return !path.contains(secret);
}

bool toWrite(const QString &path) {
    static const QRegularExpression usual(
        "^(?:(?:~|/(?:home/[^/]+|tmp|srv|mnt|media|data|work|workspaces?|projects?|var/www))/"
        "(?!bin/))?" +
        inProject() + "$");
    return path.contains(usual);
}

QString inProject() {
    return QString(
               R"((?!@|\S*\.desktop(?:\n|$)|\S*(?:://|\w@))(?:(?:[^-.~/\s\x{FFFC}][^/\n\x{FFFC}]*|\.|\.env(?:\.\w+)?|\.(?:%1)))"
               R"((?:/+|(?=\n|$)))+)")
        .arg(ofProjects);
}

} // namespace vebo::HarmlessPlaces
