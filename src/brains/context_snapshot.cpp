#include "brains/context_snapshot.h"

#include <functional>

#include <QLocale>
#include <QTimeZone>

#include "base/characters.h"
#include "base/enum_names.h"
#include "base/fenced_text.h"
#include "language/calendar_formatting.h"

namespace vebo {

namespace {

/// Writes one snapshot in its language.
class Writer {
public:
    explicit Writer(const ContextSnapshot &snapshot)
        : snapshot_(snapshot)
        , language_(snapshot.language)
        , locale_(localeOf(language_)) {}

    void clock() {
        add(Text{"Data e ora: ", "Date and time: "}.in(language_) +
            locale_.toString(
                snapshot_.now,
                Text{"dddd d MMMM yyyy, HH:mm", "dddd, MMMM d, yyyy, HH:mm"}.in(language_)));
    }

    void timeZone() {
        add(Text{"Fuso orario: ", "Time zone: "}.in(language_) +
            QString::fromUtf8(snapshot_.now.timeZone().id()));
    }

    void nextDays() {
        QStringList days;
        for (int count = 1; count <= 6; ++count) {
            const QDate day = snapshot_.now.date().addDays(count);
            days += locale_.toString(day, u"dddd") + ' ' + day.toString(Qt::ISODate);
        }
        add(Text{"Prossimi giorni: ", "Next days: "}.in(language_) + days.join(", "));
    }

    void application() {
        if (snapshot_.frontmostApp)
            add(Text{"App in primo piano: ", "Frontmost app: "}.in(language_) +
                *snapshot_.frontmostApp);
    }

    void projectNames(qsizetype limit) {
        QList<Project> projects = snapshot_.projects.first(qMin(limit, snapshot_.projects.size()));
        std::ranges::sort(projects, {}, &Project::name);
        add(Text{"PROGETTI:", "PROJECTS:"}.in(language_));
        fence(!projects.isEmpty(), [&] {
            for (const Project &project : projects) {
                QStringList agents;
                for (const AITarget agent : enumValues<AITarget>)
                    if (!project.sessionsOf(agent).isEmpty())
                        agents += enumName(agent);
                add("- " + shortName(project.name) +
                    (agents.isEmpty() ? "" : " (" + agents.join(", ") + ')'));
            }
        });
        addNoneIf(projects.isEmpty());
    }

    void jobs() {
        add(Text{"LAVORI:", "JOBS:"}.in(language_));
        for (const JobSummary &job : snapshot_.jobs) {
            QStringList parts{"- #" + QString::number(job.id) + ' ' + enumName(job.agent)};
            if (job.project)
                parts += shortName(*job.project);
            parts += quoted(job.task, 60);
            parts += job.state;
            add(parts.join(separator));
        }
        addNoneIf(snapshot_.jobs.isEmpty());
    }

    void focus() {
        QStringList parts;
        if (snapshot_.focusAgent)
            parts += enumName(*snapshot_.focusAgent);
        if (snapshot_.focusProject)
            parts += shortName(*snapshot_.focusProject);
        add("FOCUS: " +
            (parts.isEmpty() ? Text{"nessuno", "none"}.in(language_) : parts.join(separator)));
    }

    void timers() {
        if (!snapshot_.timers.isEmpty())
            add(Text{"Timer e sveglie: ", "Timers and alarms: "}.in(language_) + snapshot_.timers);
    }

    void selection() {
        if (snapshot_.hasSelection)
            add(Text{"C'è del testo selezionato.", "Some text is selected."}.in(language_));
    }

    void music() {
        if (snapshot_.playing)
            add(Text{"Musica: ", "Music: "}.in(language_) + *snapshot_.playing);
    }

    /// Puts a fence around what `write` adds, when others can have written some of it.
    void fence(bool isByOthers, const std::function<void()> &write) {
        const QStringList before = std::exchange(lines_, {});
        write();
        const QStringList written = std::exchange(lines_, before);
        lines_ += isByOthers ? QStringList(fenced(written.join('\n'), language_)) : written;
    }

    void recentRequests(bool openly) {
        if (snapshot_.recent.isEmpty())
            return;
        add(Text{"Richieste precedenti, già concluse:", "Previous requests, already dealt with:"}
                .in(language_));
        for (const Exchange &one : snapshot_.recent)
            add("- " +
                (openly ? one.kind : quoted(one.said, 120) + " → " + firstCharacters(one.did, 80)));
    }

    QString result() const { return lines_.join('\n'); }

private:
    static inline const QString separator = " · ";

    /// A cloned folder has its name from anybody, and it may be a whole letter.
    static QString shortName(const QString &project) {
        constexpr qsizetype longest = 40;
        return firstCharacters(project.simplified(), longest);
    }
    static QString quoted(const QString &text, qsizetype length) {
        return '"' + firstCharacters(text, length) + '"';
    }
    void add(const QString &line) { lines_.append(line); }
    void addNoneIf(bool isNone) {
        if (isNone)
            add(Text{"- nessuno", "- none"}.in(language_));
    }

    const ContextSnapshot &snapshot_;
    Language language_;
    QLocale locale_;
    QStringList lines_;
};

} // namespace

QString ContextSnapshot::renderLive() const {
    Writer writer(*this);
    writer.clock();
    writer.timeZone();
    writer.nextDays();
    writer.application();
    writer.selection();
    writer.timers();
    writer.jobs();
    writer.focus();
    // Songs and invitations have their titles from anybody.
    const bool isByOthers = playing || std::ranges::any_of(recent, &Exchange::holdsForeignText);
    writer.fence(isByOthers, [&] {
        writer.music();
        writer.recentRequests(false);
    });
    return writer.result();
}

QString ContextSnapshot::renderOpenly() const {
    Writer writer(*this);
    writer.clock();
    writer.timeZone();
    writer.nextDays();
    writer.timers();
    writer.recentRequests(true);
    return writer.result();
}

QString ContextSnapshot::renderProjects(qsizetype limit) const {
    Writer writer(*this);
    writer.projectNames(limit);
    return writer.result();
}

} // namespace vebo
