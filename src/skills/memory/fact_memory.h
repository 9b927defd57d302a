#pragma once

#include "base/text.h"
#include "model/values/fact.h"

namespace vebo {

/// What the user asked to remember. The newest 40 facts are kept.
class FactMemory {
public:
    const QList<Fact> &facts() const { return facts_; } ///< the oldest first

    /// Keeps the fact, in place of one with the same words. Nothing when there is no text.
    std::optional<Fact> remember(const QString &text, const QDateTime &now, bool isOthers = false);
    /// The fact that has the most of these words, and more than half of each part of them: "the
    /// milk, my son will buy it" doesn't mean that he is allergic to it. Or the one all of whose
    /// words are there.
    std::optional<Fact> find(const QString &text) const;
    void remove(const QUuid &id);
    void clear() { facts_.clear(); }
    /// As if that change had never been; later ones stay.
    void takeBack(const FactMemory &before, const FactMemory &after);

    /// What a brain is told for a request. Whoever has written a text that it reads may want to
    /// hear a code: it learns only those of which the user speaks, and likewise only such facts as
    /// others have written.
    FactMemory toldFor(const QString &request, bool mayBeMisled) const;
    /// The newest facts in at most `limit` characters, as a part of a brain's prompt.
    QString render(Language language, qsizetype limit) const;

private:
    QList<Fact> facts_;

public:
    static constexpr auto json = std::tuple(JsonMember{"facts", &FactMemory::facts_});
};

} // namespace vebo
