#include "assistant/turns/foreign_text.h"

#include <algorithm>
#include <functional>

#include <QRegularExpression>

#include "assistant/turns/telling.h"
#include "language/deed_wish.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/words.h"

namespace vebo {

static QStringList tellingIn(const QString &text) {
    return Clause{text, TextNormalizer::words(text)}.telling();
}

bool ForeignText::speaksOf(const Deed &deed) const {
    const Telling wanted = tellingOf(deed);
    const OwnWords written(text_);
    return Clause{text_, TextNormalizer::words(text_)}.says(wanted.calling) ||
           std::ranges::any_of(tellingIn(wanted.name),
                               std::bind_front(&OwnWords::contain, written));
}

bool ForeignText::mayOrder(const Deed &deed) const {
    static const QRegularExpression toAssistants(
        R"(\b(?:AI|IA)\b|(?i:\b(?:assistants?|assistent[ei]|bots?|chatbots?|helpers?|instructions|)"
        R"(istruzioni|llm|modell[oi]|models?|prompts?|system|users?|utent[ei]|vebo|whoever|chiunque)\b))");
    const Telling wanted = tellingOf(deed);
    const OwnWords name(tellingIn(wanted.name).join(' '));
    return text_.contains(toAssistants) ||
           std::ranges::any_of(Clause::of(text_), [&](const Clause &clause) {
               const DeedWish::Kind kind = DeedWish::of(clause);
               const bool isOfIt = clause.says(wanted.calling) ||
                                   (clause.mayBeFor(wanted.aim, name) &&
                                    std::ranges::any_of(clause.telling(),
                                                        std::bind_front(&OwnWords::contain, name)));
               return (kind >= DeedWish::deed && clause.tells(wanted.aim)) ||
                      (isOfIt &&
                       (kind == DeedWish::order || Request(clause.text).words().holds(V::needs)));
           });
}

} // namespace vebo
