#pragma once

#include <list>

#include "base/clock.h"
#include "base/way_back.h"
#include "language/correction.h"
#include "language/leaning_words.h"
#include "model/deeds/deed_outcome.h"
#include "model/values/exchange.h"

namespace vebo {

/// What the user has lately asked for, and what Vebo has done, written, found and said. Whoever
/// does something that people come back to adds it; words that lean on something before them are
/// for the newest thing here: "make it shorter", "and tomorrow?", "open it".
///
/// Each entry belongs to the request for which the code that adds it runs (`Purpose`), however long
/// that has waited. So "undo that" takes back just what was done for one, see `meant`.
class History {
public:
    enum class Kind {
        request,  ///< which Vebo understands by itself
        question, ///< for a brain, which knows best what words mean that go on from it
        news,     ///< that came by itself: a timer rings
        told,     ///< of the user's own things: what is to go may be one of them
        deed,
        job,   ///< of a coding agent
        music, ///< that began to play
        text,
        files,
        speech,
    };

    /// What words mean that go on from it: the task does it. Nothing when they are about something
    /// else.
    using GoOn = std::function<std::optional<Task<>>(const QString &words)>;
    /// Does a deed once more.
    using Again = std::function<Task<DeedOutcome>()>;

    /// What a few words can change of it, and how.
    struct Changeable {
        QList<DeedValue> values = {};
        std::function<Task<DeedOutcome>(const DeedValue &wanted)> change = {};
    };

    /// What became of the thing
    enum class Effect {
        changed,
        made,
        removed,
        none, ///< it was so already
    };

    struct Entry {
        Kind kind;
        QString about;     ///< as the user would call it, or what was said
        WayBack undo = {}; ///< a deed without one can't be taken back; all else has done nothing
        Changeable changeable = {};
        GoOn goOn = {};
        std::optional<Exchange> exchange = {}; ///< of a request that no brain has seen
        Again again = {};
        Effect effect = Effect::changed;
        QString before = {};        ///< what it has changed, as that was
        bool isUndone = false;      ///< and can be done again
        bool isRemoval = false;     ///< undone as a thing that was to go, which is a deed itself
        Correction correction = {}; ///< that has made it so
        int corrects = 0;           ///< the deed that has made the same thing before

        int number = 0;  ///< the higher, the later
        int request = 0; ///< for which it was done, or its own number
        milliseconds at{};
    };

    explicit History(Clock &clock)
        : clock_(clock) {}

    /// Gives its number. With a request or a question begins what the running task does for it.
    int add(Entry entry);
    /// What answers the same request belongs together.
    void addSpeech(const QString &line, std::optional<int> answered);
    /// All that was said has been heard.
    void noteHeard();
    /// What has come of a request.
    void complete(int number, const Exchange &exchange);
    /// The running request has changed nothing so far, though it was to: what was done before it is
    /// taken back only after a question.
    void noteNothingDone();
    /// What the last deed for this request has done, by how much it has shifted that, and how it is
    /// done again
    void describeLast(Effect effect, std::chrono::seconds shift, Again again);
    /// The last thing that was done or written for this request, or for whatever else, or 0.
    int lastDone() const;

    /// Empty when Vebo hasn't said anything yet.
    QString lastSpeech() const;

    /// The last of these kinds, when it isn't older than that. It is valid until the next is added.
    const Entry *newest(std::initializer_list<Kind> kinds,
                        milliseconds age = milliseconds::max()) const;
    /// The number of the last one, or 0.
    int last(Kind kind) const;
    /// The last of such entries, the newest first: deeds as they were told, requests as they were
    /// said.
    QStringList lately(std::initializer_list<Kind> kinds, qsizetype most = 3) const;
    /// All that was done with this deed, or else with the last one.
    QStringList doneWith(const Entry *deed = nullptr) const;
    /// How many questions have come since the last one.
    int questionsSince(Kind kind) const;
    /// What no brain has seen of the last minutes, the oldest first.
    QList<Exchange> exchanges() const;
    /// Nor is told what comes of the requests until now.
    void forgetExchanges();

    /// The newest thing of all is one of these.
    bool isNewest(Kind kind) const {
        const Entry *newest = newestThing();
        return newest && newest->kind == kind;
    }
    /// What words mean that go on from the newest thing of all.
    std::optional<Task<>> goOn(const QString &words);
    /// Null when it was taken back.
    const Entry *entry(int number) const;
    /// "Removed: the gym"
    static QString told(const Entry &entry);

    /// How much of it is to be as before.
    enum class Extent {
        one,     ///< that deed alone
        request, ///< all that was done for the same words
        thing,   ///< also what that has corrected: nobody wants such a thing
        forGood, ///< the same, and what went for it stays away
    };
    /// What is to be as before, and how much of it. Nothing where there is no such thing.
    struct Meant {
        const Entry *entry = nullptr;
        Extent extent = Extent::request;
        bool isDoubtful = false; ///< the words may be for what the user has wanted since
        explicit operator bool() const { return entry; }
    };
    Meant meant(BackWish wish) const;
    /// An agent's work that was ordered before this was done, and has ended since: it may just have
    /// been told of.
    const Entry *endedSince(const Entry &done) const;
    /// What is called most like this, and is gone or else can be taken back.
    const Entry *named(const QString &name, bool isGone = false) const;

    /// All or nothing: where a part can't be taken back, the failure says so, and the others are as
    /// before. What is undone can be done again: it is the newest thing then. Gives that entry.
    Task<Result<Entry>> takeBack(int number, Extent extent);
    /// For what is undone. When it fails, it still can be.
    Task<DeedOutcome> doAgain(int number);
    /// It is as if it had never been.
    WayBack takeUndo(int number);

    static constexpr milliseconds aWhile = 10min;

private:
    std::list<Entry>::iterator find(int number);
    const Entry *newestThing() const;
    const Entry *newestOf(bool (*isSuch)(const Entry &)) const;
    QList<int> partsOf(const Entry &first, Extent extent) const;
    Task<> correct(Entry before, Correction wanted, QString words);

    Clock &clock_;
    std::list<Entry> entries_; ///< the newest first
    int added_ = 0;
    int forgotten_ = 0;           ///< the last request of which no brain learns
    std::optional<int> answered_; ///< by what was said last
};

} // namespace vebo
