#pragma once

#include "base/clock.h"
#include "model/questions/open_matter.h"

namespace vebo {

class SkillIO;

/// Said where somebody else may have agreed.
QString askingToType();
/// "Yes, I just said so" allows nothing yet, but is no other request either.
bool saysMoreThanYes(const UserWords &words);
QString askingForYes();

/// A question of Vebo's own. It is open until it is answered or the user turns to something else,
/// and for a minute at most. What an answer does is done for the request that has led to it.
class Question : public OpenMatter {
public:
    explicit Question(SkillIO &io)
        : io_(io) {}

    /// What an answer does. It may ask back.
    using Answer = std::function<Reception(const UserWords &words)>;
    void ask(const QString &line, Answer answer);

    bool isOpen() const override;
    QString question() const override { return line_; }
    Reception take(const UserWords &words) final;
    void end() override { until_.reset(); }

protected:
    /// Says it, and listens for the answer.
    void ask(const QString &line);
    void askAgain() { ask(QString(line_)); }
    /// Somebody else may have agreed.
    Reception askToType();
    virtual Reception answer(const UserWords &words) { return Answer(answer_)(words); }

    SkillIO &io_;

private:
    void say(const QString &line);

    QString line_;
    Answer answer_;
    std::optional<milliseconds> until_; ///< of the clock's uptime
    int purpose_ = 0;                   ///< the request for which it was asked
};

} // namespace vebo
