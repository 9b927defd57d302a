#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/skill_io.h"
#include "skills/text/field_text.h"

namespace vebo {

/// A text that Vebo has written for the user: on its page of the notch, or in the field where they
/// wanted it. Where it stands, it can be changed and taken back.
class ResultText {
public:
    ResultText(SkillIO &io, Clock &clock, Desktop &desktop, TextSkill &writer, FieldText &field);

    /// On its page. `source` is the window from which it came and into which it can be written
    /// back.
    void show(const QString &text, std::optional<quint32> source);

    /// An answer that can't be read aloud, to be copied from there.
    void showAnswer(const QString &markdown);

    /// The last one, whose page has closed. False when there is none.
    bool showAgain();

    void copy();

    /// Writes it back. In any other program it could do harm: when its window doesn't come to the
    /// front, it is shown again, to be copied.
    Task<> insert();

    /// A request for a brain begins, which may ask for a text.
    void noteRequest(const QString &request);
    /// Takes the text that a brain has written for that request: to where the words want it, else
    /// to its page.
    Task<DeedOutcome> put(QString text);

    /// The last one, or nothing once it was taken back.
    const QString &latest() const { return text_; }
    /// Another version takes its place.
    Task<> change(QString text);

    /// Has it changed as the user wants: "make it shorter".
    std::function<Task<>(QString wish)> rewrite;

private:
    void begin(const QString &text);
    void note(const QString &before);
    std::optional<Task<>> goOn(const QString &words, bool areNext);
    Task<Result<>> replace(QString old, QString text);
    bool isOnShow() const;
    void showPage(const QString &text, std::optional<quint32> source, bool isMarkdown = false);

    SkillIO &io_;
    Clock &clock_;
    Desktop &desktop_;
    TextSkill &writer_;
    FieldText &field_;
    std::optional<quint32> source_;

    QString text_;
    QString request_;
};

} // namespace vebo
