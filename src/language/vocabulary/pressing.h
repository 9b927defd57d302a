#pragma once

#include "language/vocabulary/phrase.h"

/// What buttons and dialogs say, by which Vebo knows whether a click needs the user's word.
namespace vebo::V {

// What can't be taken back
inline constexpr Phrase deleting[] = {
    "elimina", "eliminare", "eliminato", "eliminati", "cancella", "cancellare", "svuota", "svuotare",
    "disinstalla", "formatta", "definitivamente", "perdere", "perse", "perderai", "scarta", "senza salvare",
    "non salvare",
    "delete", "deleted", "erase", "wipe", "empty", "uninstall", "format disk", "permanently", "lose", "lost",
    "discard", "without saving", "don t save",
};
inline constexpr Phrase paying[] = {
    "paga", "pagare", "pagamento", "acquista", "acquistare", "compra", "comprare", "bonifico", "abbonati",
    "pay", "payment", "buy", "purchase", "checkout", "place order", "order now", "donate", "subscribe",
};

/// Where something would be lost, these keep it.
inline constexpr Phrase waysToKeep[] = {
    "annulla", "indietro", "salva", "mantieni", "cancel", "back", "save", "keep",
};

inline constexpr Phrase pasting[] = {"incolla", "paste"};

/// A button that says no more than this only shows something.
inline constexpr Phrase looking[] = {"mostra dettagli", "show details"};

} // namespace vebo::V
