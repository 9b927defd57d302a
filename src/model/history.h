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
/// does something that people come back to adds it; words that lean on something before them ask
/// here: "undo that", "make it shorter", "and tomorrow?", "open it", "what did you say?"
class History {
public:
    enum class Kind {
        request,  ///< which Vebo understands by itself
        question, ///< for a brain, which knows best what words mean that go on from it
        deed,
        job,   ///< of a coding agent
        music, ///< that began to play
        text,
        files,
        speech,
    };

    /// What words mean that go on from it: the task does it. Nothing when they are about something
    /// else. `areNext`: it is recent and the last of its kind that words can go on from, and no
    /// brain was asked anything since.
    using GoOn = std::function<std::optional<Task<>>(const QString &words, bool areNext)>;

    /// What "no, …" can change of it, and how. The first value that the words can mean counts.
    struct Changeable {
        QList<DeedValue> values = {};
        std::function<Task<DeedOutcome>(const DeedValue &wanted)> change = {};

        /// Something has gone, and another one of these may have been meant, the likeliest first.
        /// `named` gives the `Which::Other` of each, `take` does the same to it.
        template <typename Thing>
        static Changeable another(const QList<Thing> &things, const auto &named, auto take) {
            Which which;
            for (const Thing &thing : things)
                which.others += named(thing);
            return {{which}, [=](const DeedValue &other) -> Task<DeedOutcome> {
                        return take(things[std::get<Which>(other).meant]);
                    }};
        }
    };

    /// Does a deed once more.
    using Again = std::function<Task<DeedOutcome>()>;

    struct Entry {
        Kind kind;
        QString about;     ///< as the user would call it, or what was said
        WayBack undo = {}; ///< empty when it can't be taken back
        Changeable changeable = {};
        GoOn goOn = {};
        std::optional<Exchange> exchange = {}; ///< of a request that no brain has seen
        QString thing = {};                    ///< what was made, opened or changed, by its name
        Again again = {};
        bool isNew = false;        ///< it has replaced nothing that one could want back
        bool isCorrection = false; ///< of the deed before it
        int sort = -1;             ///< which of the deeds it was
        /// What "ten more" has changed, and the values before that: "no, 20" is about the ten.
        std::optional<TimeShift> shift = {};
        QList<DeedValue> former = {};

        int number = 0; ///< the higher, the later
        milliseconds at{};

        /// Something was removed: who wants it back takes that back.
        bool isRemoval() const;
    };

    explicit History(Clock &clock)
        : clock_(clock) {}

    /// Gives its number.
    int add(Entry entry);
    /// What answers the same request belongs together.
    void addSpeech(const QString &line, std::optional<int> answered);
    /// All that was said has been heard.
    void noteHeard();
    /// What has come of a request.
    void complete(int number, const Exchange &exchange);

    /// Empty when Vebo hasn't said anything yet.
    QString lastSpeech() const;

    /// The last of these kinds, when it isn't older than that. It is valid until the next is added.
    const Entry *newest(std::initializer_list<Kind> kinds,
                        milliseconds age = milliseconds::max()) const;
    /// What was done last. Whoever doesn't clearly speak of that means only what was done just now.
    const Entry *lastDone(bool isSaidClearly) const;
    /// What is to be taken back, if anything.
    const Entry *meant(const BackWish &wish) const;
    /// What the last deed was about: whoever corrects it may not say that again.
    void describeLast(const QString &thing, bool isNew, Again again, int sort = -1);
    /// The last deed of that sort, with a thing of that name if it has one, that can be taken back
    /// and whose thing is still there.
    const Entry *lastOf(int sort, const QString &thing) const;
    /// The names of what was made, opened or changed of late.
    QStringList things() const;
    /// The last of such entries, the newest first: deeds as they were told, requests as they were
    /// said.
    QStringList lately(std::initializer_list<Kind> kinds) const;
    /// All that was done for the last request that brought a deed.
    QStringList doneLast() const;
    /// The name of a task, with what was spoken of before where it leans on that: "pay it (the gas
    /// bill is here)".
    QString explained(const QString &task) const;
    /// The number of the last one, or 0.
    int last(Kind kind) const;
    /// How many questions have come since the last one.
    int questionsSince(Kind kind) const;
    /// What no brain has seen of the last minutes, the oldest first.
    QList<Exchange> exchanges() const;
    void forgetExchanges();

    /// What there is to be changed also where nobody has spoken of it lately, the likeliest first.
    std::function<QList<Entry>()> standing = [] { return QList<Entry>(); };
    /// What words mean that go on from something: what they name, or else the newest.
    std::optional<Task<>> goOn(const QString &words);
    /// After that it is as if it had never been.
    WayBack takeUndo(int number);
    /// How much of it is to be as before.
    enum class Extent {
        change,  ///< a correction alone, where there was one
        thing,   ///< also what was corrected: nobody wants such a thing, and "undo" brings it back
        request, ///< all that was done for the same words
    };
    /// Who names a thing means that alone.
    static Extent extentOf(const QString &name) {
        return name.isEmpty() ? Extent::request : Extent::change;
    }
    /// What "undo" would take back, as it was told; for what was taken back already, that it was.
    QString toTakeBack(const QString &name) const;
    /// The same, done at once.
    Task<Result<>> takeBack(int number, Extent extent);
    /// Gives it other values, one after the other.
    Task<DeedOutcome> change(int number, QList<DeedValue> wanted);
    /// What was taken back last, as it was told.
    QString undone() const { return undone_ ? undone_->about : QString(); }
    /// What was taken back last, when that is wanted once more and nothing was done since.
    Again takeAgain(const BackWish &wish);

    static constexpr milliseconds aWhile = 10min;

private:
    Entry *lastDeed();
    bool isMadeHere(const Entry &entry) const;
    int deedBefore(int number) const;
    Task<DeedOutcome> replace(int number, Again deed);
    Task<DeedOutcome> change(Entry before, QList<DeedValue> wanted, QString words);
    std::optional<DeedValue> wantedOf(const Entry &entry, const QString &words) const;
    std::optional<Task<>> changeStanding(const QString &words);

    Clock &clock_;
    std::list<Entry> entries_;    ///< the newest first
    std::optional<Entry> undone_; ///< the last one, since which nothing was done
    bool isGone_ = false;         ///< rather than undone
    int added_ = 0;
    std::optional<int> answered_; ///< by what was said last
};

} // namespace vebo
