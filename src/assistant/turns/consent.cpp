#include "assistant/turns/consent.h"

#include "base/enum_names.h"
#include "base/text.h"
#include "language/ai_target.h"
#include "language/text_normalizer.h"

namespace vebo::Consent {

namespace {

/// Whether the user has said it, or a word of it that tells enough.
bool isNamed(const QString &name, const QString &utterance) {
    const QStringList said = TextNormalizer::words(utterance);
    return std::ranges::any_of(TextNormalizer::words(name), [&](const QString &word) {
        return word.size() > 2 && said.contains(word);
    });
}

/// "stackoverflow.com" is named by "stack overflow", "google.evil.example" by neither.
bool isSiteNamed(const QString &host, const QString &utterance) {
    static const QStringList kinds{"co", "com", "org", "net", "gov", "ac", "edu"};
    QStringList labels = host.split('.');
    labels.removeLast();
    if (labels.size() > 1 && kinds.contains(labels.last()))
        labels.removeLast();
    return !labels.isEmpty() &&
           TextNormalizer::compact(utterance).contains(TextNormalizer::compact(labels.last()));
}

/// What is done with the deed, in the words of a question; nothing for one that can do no harm.
struct Questions {
    using Question = std::optional<QString>;

    Reads hasRead;
    const QString &utterance;

    Question operator()(const deed::OpenURL &d) const {
        constexpr qsizetype longQuery = 60; // may carry what was read
        const bool isLong = d.url.path().size() + d.url.query().size() > longQuery;
        if (isSiteNamed(d.url.host(), utterance) && !isLong)
            return std::nullopt;
        return localized("Apro %1?", "Open %1?").arg(d.url.toDisplayString());
    }
    Question operator()(const deed::Delegate &d) const {
        return afterReading(
            d.agent, localized("Affido a un agente «%1»?", "Hand “%1” to an agent?").arg(d.task));
    }
    Question operator()(const deed::Orchestrate &d) const {
        QStringList tasks;
        for (const deed::Orchestrate::Task &one : d.tasks)
            tasks += one.project + ": " + one.task;
        return afterReading({},
                            localized("Faccio partire questi lavori? %1.", "Start these jobs? %1.")
                                .arg(tasks.join("; ")));
    }
    Question operator()(const deed::Remember &d) const {
        return afterReading({}, localized("Me lo ricordo: «%1»?", "Remember “%1”?").arg(d.fact));
    }
    Question operator()(const deed::Forget &d) const {
        return afterReading({}, localized("Dimentico «%1»?", "Forget “%1”?").arg(d.fact));
    }
    Question operator()(const deed::RunShortcut &d) const {
        return afterReading(d.name, localized("Eseguo %1?", "Run %1?").arg(d.name));
    }
    Question operator()(const deed::QuitApp &d) const {
        return afterReading(d.app, localized("Chiudo %1?", "Quit %1?").arg(d.app));
    }
    Question operator()(const deed::Git &d) const {
        const bool onlyReads = d.command == GitCommand::summary || d.command == GitCommand::show;
        const QString command = enumName(d.command);
        return onlyReads ? std::nullopt
                         : afterReading(command,
                                        localized("Faccio %1 con git?", "Git: %1?").arg(command));
    }
    Question operator()(const deed::RemoveEntry &d) const {
        return afterReading(d.name, localized("Tolgo «%1»?", "Remove “%1”?").arg(d.name));
    }
    Question operator()(const deed::ChangeEntry &d) const {
        return afterReading(d.name, localized("Cambio «%1»?", "Change “%1”?").arg(d.name));
    }
    Question operator()(const auto &) const { return std::nullopt; }

private:
    Question afterReading(const QString &name, const QString &question) const {
        return hasRead == Reads::nothing || isNamed(name, utterance) ? std::nullopt
                                                                     : std::optional(question);
    }
};

} // namespace

std::optional<QString> question(const Deed &deed, Reads hasRead, const QString &utterance) {
    return std::visit(Questions{hasRead, utterance}, deed);
}

} // namespace vebo::Consent
