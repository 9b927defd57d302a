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

    /// The text that "make it shorter" is about; nothing when other requests have come since.
    std::optional<QString> latest() const;
    /// Another version takes its place.
    Task<> change(QString text);
    /// The version before comes back; the first one goes away.
    Task<> takeBack();

private:
    void begin(const QString &text);
    Task<> replace(QString old, QString text);
    void showPage(const QString &text, std::optional<quint32> source, bool isMarkdown = false);

    SkillIO &io_;
    Clock &clock_;
    Desktop &desktop_;
    TextSkill &writer_;
    FieldText &field_;
    std::optional<quint32> source_;

    QStringList versions_; ///< the newest last
    QString request_;
    int requests_ = 0;
    int requestOfText_ = 0;
};

} // namespace vebo
