#pragma once

#include <array>
#include <vector>

#include "base/clock.h"
#include "model/questions/open_matter.h"
#include "model/values/words_from.h"

namespace vebo {

/// Knows all that the user's words may answer, and since when each thing has been put to them:
/// heard, or on show for long enough to be read. Words are for what had been put last when they
/// began, and that may also have been something that needs no answer.
class OpenMatters {
public:
    explicit OpenMatters(Clock &clock)
        : clock_(clock) {}

    /// It takes words from now on, also before it is put to the user.
    void add(OpenMatter &matter) { entry(matter); }

    /// Vebo is about to say it: whatever else is asked gives way.
    void announce(OpenMatter &matter);
    /// Words that begin now can be meant for it; typed ones only when it has a card, and that has
    /// been seen.
    void put(OpenMatter &matter, bool isSeen = true);
    /// No words can be meant for it until it is put again.
    void withdraw(OpenMatter &matter);
    /// Vebo is about to say it, and the user has yet to hear or see it.
    bool isComing(OpenMatter &matter) { return entry(matter).isComing; }
    /// Vebo has said or done something else, and an "ok" is for that.
    void putOther();
    /// Whatever Vebo was about to say isn't said.
    void fellSilent();

    /// Words that weren't for Vebo were heard in the time for an answer.
    std::function<void()> onTalk;

    /// Told with the first sound.
    void wordsBegan(milliseconds uptime, bool wereListenedFor) {
        begin(WordsFrom::microphone, uptime, wereListenedFor);
    }
    /// The reply page opens. Gives the question that it is to show: whatever is put meanwhile, what
    /// is typed there is for that one.
    QString askOnPage();
    /// The page was left, and no draft that goes on when it opens again.
    void leavePage() { began_[size_t(WordsFrom::keyboard)].reset(); }
    bool isOnPage(const OpenMatter &matter) const;
    /// Vebo's latest question comes once more, in the place of what has been put since.
    void askAgain();
    /// False when nothing takes them, and they go their usual way.
    bool take(UserWords words, WordsFrom source);
    /// The user has said nothing. Gives the question of Vebo's for which it has listened.
    OpenMatter *takeSilence();

    bool isAnyOpen() const;
    /// Whether Vebo has asked something itself, and waits for the answer.
    bool hasQuestion() const;
    /// And the user has yet to hear or see it.
    bool isQuestionComing() const;
    /// Forgets it. False when there is none.
    bool endQuestion();

private:
    struct Entry {
        OpenMatter *matter;
        int subject = 0;       ///< changes when it is withdrawn, as it may ask something else then
        bool isComing = false; ///< Vebo is about to say it
        bool isSeen = false;
        std::optional<milliseconds> putAt{};
    };
    /// What had been put last, or nothing that takes words.
    struct Put {
        OpenMatter *matter = nullptr;
        int subject = 0;
        milliseconds at{};
    };
    struct Began {
        Put meant;
        milliseconds at{};
        bool wereListenedFor = false;
    };

    static bool isQuestion(const Entry &entry);
    static bool isTalk(const UserWords &words, const Began &began);
    Entry &entry(OpenMatter &matter);
    Entry &bringToFront(OpenMatter &matter);
    Put &last(WordsFrom source) { return last_[size_t(source)]; }
    void note(OpenMatter &matter, WordsFrom source);
    void begin(WordsFrom source, milliseconds uptime, bool wereListenedFor = false);
    Began takeBeginning(WordsFrom source);
    static UserWords::Place placeOf(const Entry &entry, const Began &began);

    Clock &clock_;
    std::vector<Entry> entries_; ///< the latest comes first
    std::array<Put, 2> last_;    ///< for each way in which words come
    std::array<std::optional<Began>, 2> began_;
};

} // namespace vebo
