#pragma once

#include "model/deeds/effect.h"
#include "model/deeds/reads.h"

/// What every deed says first: what whoever wants it learns of the user by its outcome, and the
/// most that it can do to a user who hasn't wanted it.
///
///     VEBO_DEED(QuitApp, nothing, lasting)
#define VEBO_DEED(Name, whatItReads, whatItDoes)                                                   \
    static constexpr Reads reads = Reads::whatItReads;                                             \
    static constexpr Effect effect = Effect::whatItDoes;                                           \
    bool operator==(const Name &) const = default;
