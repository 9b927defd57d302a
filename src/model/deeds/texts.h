#pragma once

#include <optional>

#include <QString>

#include "model/deeds/deed_case.h"
#include "model/deeds/values.h"

/// Texts, files, facts and sums.
namespace vebo::deed {

/// Reads the text that the user means by "this".
struct Look {
    VEBO_DEED(Look, foreignTexts, none)
    LookSource source;
};
/// Types into the front application.
struct Write {
    VEBO_DEED(Write, nothing, answering)
    QString text;
    std::optional<WritePlace> place = {}; ///< of a brain's text
    bool isTyped() const { return place >= WritePlace::latest; }
};
struct Note {
    VEBO_DEED(Note, nothing, reversible)
    QString text;
    std::optional<QString> title = {};
    Found found = {}; ///< the note that is called so already, and gets the text
};
struct ReadNote {
    VEBO_DEED(ReadNote, foreignTexts, answering)
    QString name;
};

struct FindFiles {
    VEBO_DEED(FindFiles, foreignTexts, answering)
    QString query;
    FileKind kind = FileKind::any;
};
/// A result of the last file search, 0 for the first and -1 for the last, or else the best for the
/// query.
struct OpenResult {
    VEBO_DEED(OpenResult, foreignTexts, lasting)
    std::optional<int> index;
    std::optional<QString> query = {};
    Found found = {}; ///< its path
};

struct Remember {
    VEBO_DEED(Remember, nothing, taking)
    QString fact;
};
struct Forget {
    VEBO_DEED(Forget, nothing, taking)
    QString fact; ///< some words of it, or "everything"
    Found found = {};
};

struct Calculate {
    VEBO_DEED(Calculate, nothing, none)
    QString expression;
};

/// Has everything as it was before the last deed, or before the one that is called so.
struct TakeBack {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::taking;
    std::optional<QString> what;
    bool isGone = false;  ///< it was taken away before, and is to be there again
    bool isWhole = false; ///< with all that was done for the same request
    Found found = {};     ///< the number of what was done
    bool operator==(const TakeBack &) const = default;
};

} // namespace vebo::deed
