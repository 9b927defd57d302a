#pragma once

#include "assistant/turns/sentence_fate.h"
#include "brains/tool_brain.h"

namespace vebo {

struct LabelledAnswer;

/// What a brain says for one request, sentence by sentence. `fateOf` tells what becomes of each.
class BrainWords {
public:
    explicit BrainWords(DeedWish::Kind wish)
        : wish_(wish) {}

    /// Gets an answer while it is being written; `say` gets what of it is heard at once.
    SentenceHandler listener(SentenceHandler say);
    /// The answer has ended: what of it the listener didn't get is held.
    void end(const QString &written);
    /// What it says when it is asked what is missing. `isCalling`: and does something about it.
    /// `canVouch`: nothing was done, so that its words may be all that was wanted.
    void take(const LabelledAnswer &lines, bool isCalling, bool canVouch);
    /// Something is found out that they may only have guessed.
    void drop();

    /// Weighs what is held once more. Gives what of it is heard now.
    QString weigh(TurnSoFar turn);
    /// Says the judge, or nothing clear: then they stay held.
    void judge(const QStringList &sentences, std::optional<bool> areTrue);

    /// All of it that wasn't dropped
    QString all() const { return join({Fate::heard, Fate::held}); }
    QString heard() const { return join({Fate::heard}); }
    QStringList held() const { return with({Fate::held}); }
    DeedWish::Kind wish() const { return wish_; }

private:
    struct Sentence {
        QString text;
        int answer = 0; ///< the number of the one that it stands in
        bool isAnswer = false;
        std::optional<bool> isTrue = {};
        Fate fate = Fate::held;
    };
    void hold(const QString &text, bool isAnswer = false);
    /// Of other answers: in a song, a line may come twice.
    QString heardBefore(const Sentence &one) const;
    QStringList with(std::initializer_list<Fate> fates) const;
    QString join(std::initializer_list<Fate> fates) const { return with(fates).join(' '); }

    DeedWish::Kind wish_;
    QList<Sentence> sentences_;
    qsizetype begun_ = 0; ///< the first sentence of the answer that is being written
    int answer_ = 0;
};

} // namespace vebo
