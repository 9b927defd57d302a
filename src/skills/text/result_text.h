#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/deeds/texts.h"
#include "model/skill_io.h"
#include "skills/text/front_text.h"
#include "skills/text/text_writer.h"

namespace vebo {

class TypingPlace;

/// A text that Vebo has written for the user: on its page of the notch, or in the program where
/// they wanted it. Where it stands, it can be changed and taken back.
class ResultText {
public:
    ResultText(SkillIO &io, Desktop &desktop, FrontText &front, TextWriter &writer,
               TypingPlace &place);

    /// On its page. It can be written `into` this window.
    void show(const QString &text, std::optional<quint32> into = {}) { offer(text, into, {}); }
    /// Another version of what is marked, whose place it can take.
    void show(const QString &text, const FrontText::Passage &marked);

    /// What a text says or means. It can be changed, and has changed nothing.
    void tell(const QString &text);

    /// An answer that can't be read aloud, to be copied from there.
    void showAnswer(const QString &markdown);

    /// The last one, whose page has closed. False when there is none.
    bool showAgain();

    /// The text, or else what stands on the page. False when there is none.
    bool copy(QString text = {});

    /// Writes it where it belongs. When that can't be done, it is shown again, to be copied.
    Task<> insert();

    /// Finds where a text belongs whose brain hasn't said it: where these words want it, else on
    /// its page.
    std::expected<deed::Write, DeedOutcome> find(deed::Write text, const QString &said) const;
    Task<DeedOutcome> put(deed::Write text);

    /// The last one, or nothing once it was taken back.
    const QString &latest() const { return text_; }
    /// Whether the user has marked something else since, and so means that.
    bool isOther(const FrontText::Passage &marked) const {
        return marked.text != text_ && marked.text != original_ && marked.text != marked_;
    }
    /// Another version takes its place.
    Task<> change(QString text);

    /// Has it changed as the user wants: "make it shorter".
    std::function<Task<>(QString wish)> rewrite;

private:
    void note(WayBack undo, History::Again again = {}, bool isNew = false);
    void forgetPage();
    std::optional<Task<>> goOn(const QString &words);
    void offer(const QString &text, std::optional<quint32> into, const QString &original);
    Task<DeedOutcome> offerAgain(QString text, std::optional<quint32> into, QString original);
    void begin(const QString &text, std::optional<quint32> into);
    void begin(const Writing &writing);
    void joinPieces(const QString &wish);
    Task<Result<>> takeOut(Writing writing);
    Task<DeedOutcome> putBack(Writing writing);
    Task<DeedOutcome> changeAgain(QString before, QString text);
    Task<Result<>> replaceBy(QString version);
    void showPage(const QString &text, std::optional<quint32> into, bool isMarkdown = false);

    SkillIO &io_;
    Desktop &desktop_;
    FrontText &front_;
    TextWriter &writer_;
    TypingPlace &place_;

    QString text_;
    QList<int> onPage_;              ///< its versions there, by their numbers in the history
    QString original_;               ///< what is marked in its place
    QString marked_;                 ///< since before it was written
    std::optional<quint32> into_;    ///< the window for which its page offers it
    std::optional<Writing> written_; ///< where it stands, unless that is its page
    QString earlier_;                ///< what was written just before it there
};

} // namespace vebo
