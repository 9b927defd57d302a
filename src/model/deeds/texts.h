#pragma once

#include <optional>

#include <QString>

#include "model/deeds/effect.h"
#include "model/deeds/reads.h"
#include "model/deeds/values.h"

/// Texts, files, facts and sums.
namespace vebo::deed {

/// Reads the text that the user means by "this".
struct Look {
    static constexpr Reads reads = Reads::foreignTexts;
    static constexpr Effect effect = Effect::none;
    LookSource source;
    bool operator==(const Look &) const = default;
};
/// Types into the front application.
struct Write {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    QString text;
    bool operator==(const Write &) const = default;
};
struct Note {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    QString text;
    std::optional<QString> title = {};
    bool operator==(const Note &) const = default;
};

struct FindFiles {
    static constexpr Reads reads = Reads::foreignTexts;
    static constexpr Effect effect = Effect::none;
    QString query;
    FileKind kind = FileKind::any;
    bool operator==(const FindFiles &) const = default;
};
/// A result of the last file search, 0 for the first and -1 for the last, or else the best for the
/// query.
struct OpenResult {
    static constexpr Reads reads = Reads::foreignTexts;
    static constexpr Effect effect = Effect::lasting;
    std::optional<int> index;
    std::optional<QString> query = {};
    bool operator==(const OpenResult &) const = default;
};

struct Remember {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::lasting;
    QString fact;
    bool operator==(const Remember &) const = default;
};
struct Forget {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::taking;
    QString fact; ///< some words of it, or "everything"
    bool operator==(const Forget &) const = default;
};

struct Calculate {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::none;
    QString expression;
    bool operator==(const Calculate &) const = default;
};

} // namespace vebo::deed
