#pragma once

#include <functional>

#include <QRegularExpression>
#include <QStringList>

#include "base/clock.h"
#include "base/error.h"
#include "model/providers/lane.h"

namespace vebo {

/// Who may read a question.
enum class Privacy {
    anybody,
    nobodyWhoLogs, ///< the user's own texts, and what agents have written
    thisComputer,  ///< other people's words
};

/// A single question, which no conversation remembers.
struct BrainQuestion {
    struct Exchange {
        QString question;
        QString answer;
    };

    QString image = {}; ///< JPEG in Base64
    QString system = {};
    QString request;
    QList<Exchange> earlier = {}; ///< the oldest first
    /// The user's text that it is about. The answer is then a text, too, with nothing around it.
    QString about = {};
    Lane lane = Lane::quick;
    Privacy privacy = Privacy::nobodyWhoLogs;
    int maxTokens = 1600;
    bool bestFirst = false;                   ///< Claude and Codex are asked before all others
    std::optional<milliseconds> timeout = {}; ///< of each online brain; absent: what suits the lane
    bool mayBeginLate = false; ///< it may take the whole of this time for its first word
    std::optional<milliseconds> patience = {}; ///< with them all, and then as long with
                                               ///< the model on this computer
    bool needsEnd = true; ///< otherwise an answer that breaks off is of use, too
    /// Gets the answer of the model on this computer while it is being written.
    std::function<void(const QString &)> onPiece = [](const QString &) {};
};

struct BrainAnswer {
    QString text;
    QString servedBy = "local";           ///< "free/groq/openai/gpt-oss-20b"
    std::optional<QString> provider = {}; ///< who got the question, unless it stayed here: "groq"
};

/// The one door to the language models, for whoever has a question.
class Brain {
public:
    virtual ~Brain() = default;

    /// Asks those that may read it: the online ones first, then the model on this computer. Where
    /// there are none nothing is sent. A failure has its sentence for the user.
    virtual Task<Result<BrainAnswer>> ask(BrainQuestion question) = 0;

    /// The first line of the answer, without quotation marks; nothing when there is none.
    Task<std::optional<QString>> line(BrainQuestion question) {
        static const QRegularExpression lineBreak(R"(\R)");
        static const QRegularExpression around(R"(\A[\s"'`]+|[\s"'`]+\z)");
        question.needsEnd = false;
        const auto answer = co_await ask(std::move(question));
        if (!answer)
            co_return std::nullopt;
        const QString line =
            answer->text.split(lineBreak, Qt::SkipEmptyParts).value(0).remove(around);
        co_return line.isEmpty() ? std::nullopt : std::optional(line);
    }

    enum class Opinion { yes, no, unclear, none };
    /// What a model says that knows nothing but the request, which asks for YES or NO, and the
    /// picture with it.
    Task<Opinion> opinion(QString system, QString request, milliseconds patience = 4s,
                          QString image = {}) {
        static const QRegularExpression yes(R"(\A\W*(?:yes|s[iì])\W*\z)",
                                            QRegularExpression::CaseInsensitiveOption |
                                                QRegularExpression::UseUnicodePropertiesOption),
            no(R"(\A\W*no\W*\z)", QRegularExpression::CaseInsensitiveOption);
        const auto answer = co_await line({.image = std::move(image),
                                           .system = std::move(system),
                                           .request = std::move(request),
                                           .maxTokens = 5,
                                           .patience = patience});
        co_return !answer       ? Opinion::none
        : answer->contains(yes) ? Opinion::yes
        : answer->contains(no)  ? Opinion::no
                                : Opinion::unclear;
    }
};

} // namespace vebo
