/*
 * Settles what the user is asked or told when a deed would read something of theirs.
 * readingQuestion goes through the kinds of reading in turn and gives a question where the request
 * doesn't itself point at what would be read; an empty optional means that no question is due.
 * reading words the line that tells of the reading. Neither keeps any state, so they can be called
 * in any order.
 */
#include "assistant/turns/consent.h"

#include "base/one_of.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/vocabulary/matters.h"

namespace vebo::Consent {

namespace {

constexpr Text named(LookSource source) {
    switch (source) {
    case LookSource::screen:
        return {"quello che c'è sullo schermo", "what is on the screen"};
    case LookSource::selection:
        return {"il testo selezionato", "the selected text"};
    case LookSource::clipboard:
        return {"quello che hai copiato", "what you copied"};
    }
}

} // namespace

std::optional<QString> readingQuestion(const Deed &deed, const Wish &wish) {
    const bool isSeen = Pointing::isAtWhatIsSeen(wish.said);
    const auto *look = std::get_if<deed::Look>(&deed);
    const bool isCopied = look && look->source == LookSource::clipboard;
    // The clipboard is asked about even where the wish can't be misled. Other readings end here
    // without a question in that case.
    if (!wish.mayBeMisled && !isCopied)
        return std::nullopt;
    // Pointing at what is seen excuses every source, but asking for an opinion excuses only the
    // screen and the selection.
    if (look && !isSeen && (isCopied || !Pointing::asksForOpinion(wish.said)))
        return localized("Posso leggere %1?", "May I read %1?").arg(localized(named(look->source)));
    const auto *guide = std::get_if<deed::Walkthrough>(&deed);
    // A walkthrough is excused when the request tells of its task; pointing at the screen doesn't
    // count for it.
    if ((std::holds_alternative<deed::ShowMe>(deed) && !isSeen) ||
        (guide && !OwnWords(wish.said).tellOf(guide->task)))
        return localized("Posso guardare lo schermo?", "May I look at the screen?");
    if (isOneOf<deed::Agenda, deed::Reminders>(deed) && !Pointing::isAtPlans(wish.said))
        return localized("Posso guardare i tuoi impegni?", "May I look at your plans?");
    if (const auto *note = std::get_if<deed::ReadNote>(&deed)) {
        const OwnWords own(wish.said);
        // Any one of the three is enough. The optional around the question gives both branches a
        // common type.
        return own.name(note->name) || own.say(V::called::notes) || wish.hasJustDone(note->name)
                   ? std::nullopt
                   : std::optional(visible(
                         localized("Posso leggere la nota «%1»?", "May I read the note “%1”?")
                             .arg(note->name)));
    }
    if (const auto *files = std::get_if<deed::FindFiles>(&deed);
        files && !Pointing::isAtFiles(wish.said, files->query) && !wish.hasJustDone(files->query))
        return visible(localized("Cerco «%1» tra i tuoi file?", "Search your files for “%1”?")
                           .arg(files->query));
    return std::nullopt;
}

// Plans, ShowMe and walkthroughs get no line here, though readingQuestion may ask about them.
std::optional<QString> reading(const Deed &deed) {
    if (const auto *look = std::get_if<deed::Look>(&deed))
        return localized("Leggo %1", "Reading %1").arg(localized(named(look->source)));
    // The name is put in before visible runs, so that it is covered as well.
    if (const auto *note = std::get_if<deed::ReadNote>(&deed))
        return visible(localized("Leggo la nota «%1»", "Reading the note “%1”").arg(note->name));
    if (const auto *files = std::get_if<deed::FindFiles>(&deed))
        return visible(localized("Cerco «%1» tra i tuoi file", "Searching your files for “%1”")
                           .arg(files->query));
    return std::nullopt;
}

} // namespace vebo::Consent
