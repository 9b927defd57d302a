#pragma once

#include <map>
#include <optional>

#include <QString>
#include <QStringList>

#include "base/clock.h"
#include "base/text.h"

namespace vebo {

/// How long the current request has taken, up to each thing that the user notices.
class TurnTimeline {
public:
    enum class Mark { firstToken, firstAudio };

    void start(milliseconds now) { *this = {}, started_ = now; }
    std::optional<milliseconds> started() const { return started_; }

    /// Only the first time counts.
    void mark(Mark mark, milliseconds now) {
        if (started_)
            marks_.try_emplace(mark, now);
    }
    std::optional<double> seconds(Mark mark) const {
        const auto reached = marks_.find(mark);
        if (reached == marks_.end())
            return std::nullopt;
        return std::chrono::duration<double>(reached->second - *started_).count();
    }

    /// "Last answer: 1.8 s to the first word (model 0.9 s)", or an empty text before the first
    /// word.
    QString render(Language language) const {
        const auto text = [language](double seconds) {
            const QString number = QString::number(seconds, 'f', 1);
            return language == Language::italian ? QString(number).replace('.', ',') : number;
        };
        const auto audio = seconds(Mark::firstAudio);
        if (!audio)
            return {};
        QString line =
            Text{"Ultima risposta: %1 s alla prima parola", "Last answer: %1 s to the first word"}
                .in(language)
                .arg(text(*audio));
        if (const auto token = seconds(Mark::firstToken))
            line += Text{" (modello %1 s)", " (model %1 s)"}.in(language).arg(text(*token));
        return line;
    }

private:
    std::optional<milliseconds> started_;
    std::map<Mark, milliseconds> marks_;
};

/// What the parts of the assistant share about the conversation.
struct TurnState {
    int turn = 0; ///< the number of the current request
    TurnTimeline timeline;
    QStringList pasted; ///< what others may have written of it

    /// Vebo was cut off so that this request could be made: it says what is to be stopped.
    int cutOffFor = 0;
    bool wereNewsCutOff = false;
    bool hasSilenced = false; ///< this request, a timer or an alarm that rang
    int thinkers = 0;         ///< how many pieces of work have a brain think

    /// The last answer of a brain was words alone, and no job has begun or reported since. Then
    /// "continue" means the talk.
    bool isInTalk = false;

    /// The screen is locked, and nothing is obeyed.
    bool isLocked = false;
    /// The next words are typed at the cursor.
    bool dictating = false;

    /// When the user last pressed a key in another program, unless they have typed to Vebo since.
    std::optional<milliseconds> typedElsewhereAt;
};

} // namespace vebo
