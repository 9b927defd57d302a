/*
 * Goes back to the brain when its first answer leaves something open, and merges both answers into
 * what is done and heard. afterCalls handles calls that were unclear; isSettled tells whether the
 * end needs asking about, and beforeTheEnd asks. beforeTheEnd also sets isConfirmed_, hasCalled_
 * and heard_, which undone reads to tell what was left out. Until then undone gives nothing, and
 * afterwards isSettled is always true, so the end is asked about once.
 */
#include "assistant/turns/second_question.h"

#include <functional>

#include "assistant/services.h"
#include "assistant/turns/heard_words.h"
#include "assistant/turns/thinking.h"
#include "assistant/turns/wanted_calls.h"
#include "base/text.h"
#include "brains/tools/brain_loop.h"
#include "brains/tools/brain_tools.h"
#include "language/own_words.h"
#include "language/second_thought.h"

namespace vebo {

// The callback throws the streamed text away, so nothing of it has reached the user and isHeard is
// false. An answer that is missing or broken off becomes an empty TurnResult: callers see no calls
// and no text. With `isSeen`, `thinking` lasts until this coroutine ends.
Task<TurnResult> SecondQuestion::ask(bool isSeen) {
    std::optional<Thinking> thinking;
    if (isSeen)
        thinking.emplace(services_.model, services_.turn);
    const auto next = co_await brain_.followUp(BrainTools::names(), [](const QString &) {});
    TurnResult answer = next && next->end != AnswerEnd::brokenOff ? *next : TurnResult();
    answer.isHeard = false;
    co_return answer;
}

// `unclear` must hold at least one action, as its first is read. Without new calls the brain's
// words decide: a question leaves all undone, a refusal leaves it undone only if the first action
// has no deed, and anything else lets the calls go ahead as they were.
Task<TurnResult> SecondQuestion::afterCalls(TurnResult answer, QList<BrainAction> unclear) {
    isCallAsked_ = true;
    TurnResult after = co_await ask(true);
    if (after.actions.isEmpty()) {
        after.text = LabelledAnswer(after.text).spoken();
        const bool isRefused = DeedWish::isRefusal(after.text); // maybe only the unclear field
        const BrainAction &first = unclear.first();
        const bool isLeft = isRefused ? !first.deed : DeedWish::isAskedBackOrRefused(after.text);
        if (isLeft || after.text.endsWith('?')) // the user is to decide
            co_return after;
        if (isRefused) // it is heard beside what is done of it
            std::tie(answer.text, answer.isHeard) = std::pair(after.text, false);
        answer.actions = std::move(unclear);
        co_return answer;
    }
    if (!answer.text.isEmpty()) // now there is only "Done!"
        std::tie(after.text, after.isHeard) = std::tie(answer.text, answer.isHeard);
    // Fields still unused go to the last call, so that they can be told of later. With "place:
    // gym" unused, the part after the colon is looked for: a new call that has "Gym" anywhere uses
    // it, and nothing is added. More calls than before count as having dealt with it.
    BrainAction &mended = after.actions.last();
    for (const BrainAction &action : std::as_const(unclear))
        for (const QString &field :
             action.unused) // unless it is called otherwise now, or more often
            if (action.deed && after.actions.size() <= unclear.size() &&
                !mended.call.contains(field.section(": ", 1), Qt::CaseInsensitive))
                mended.unused += field;
    co_return after;
}

// The checks go from the plainest case to the fullest: already asked, lost calls or mere
// questions, no actions, and at last deeds that must serve the whole wish.
bool SecondQuestion::isSettled(const TurnResult &answer, const DoneActions &done) const {
    const bool isLost =
        answer.hasLostActions || std::ranges::any_of(done.actions, &BrainAction::isUnknown);
    // A deed that was asked back waits for the user, and the brain can't add to that.
    if (isEndAsked_ || done.isAny(DeedOutcome::Kind::askedBack))
        return true;
    const bool onlyAsks = wish_.kind == DeedWish::none &&
                          std::ranges::none_of(done.actions, [](const BrainAction &action) {
                              return action.deed && effectOf(*action.deed) != Effect::none;
                          });
    const Hears wanted = done.hasRead() ? Hears::facts : wantedBy(wish_, !onlyAsks);
    const QString heard = answer.isHeard ? answer.text : heardOf(answer.text, wish_, wanted);
    // A lost call beside an order is never settled. For a mere question it is, if the answer was
    // already heard.
    if (isLost || onlyAsks)
        return onlyAsks && !heard.isEmpty() && (answer.isHeard || !isLost);
    // Words can settle a wish without any action, but not one that both orders and asks.
    if (done.actions.isEmpty())
        return ((answer.isHeard && !answer.text.isEmpty()) ||
                (!answer.written.isEmpty() && wish_.kind <= DeedWish::talk) ||
                DeedWish::isAskedBackOrRefused(answer.text)) &&
               !(wish_.asks() && wish_.kind == DeedWish::order);
    const QDateTime now = services_.clock.now();
    return !done.isAny(DeedOutcome::Kind::notFound) && done.unused(wish_, now).isEmpty() &&
           done.serve(wish_, heard, now);
}

/// What the user is to hear of both its answers. Of what was done, Vebo tells.
QString SecondQuestion::heardLast(const LabelledAnswer &lines, const TurnResult &second,
                                  const TurnResult &first, const DoneActions &done) const {
    const bool isServed = done.deeds() > 0 || !second.actions.isEmpty() ||
                          !lines.refusal.isEmpty() || !lines.question.isEmpty();
    const bool isAsked = isAskedFor(lines, done);
    // How much of a text may pass: an order whose answer is awaited gets facts only, a labelled
    // answer to talk or a question gets all, and the rest gets talk. If no answer is awaited,
    // wantedBy decides.
    const Hears wanted = !isAsked                        ? wantedBy(wish_, isServed)
                         : wish_.kind == DeedWish::order ? Hears::facts
                         : lines.isLabelled && wish_.kind <= DeedWish::talk ? Hears::all
                                                                            : Hears::talk;
    const bool wasTooEarly = // and claims what has failed
        done.hasFailed() || (wish_.kind == DeedWish::order && !wish_.asks() &&
                             std::ranges::any_of(done.actions, &BrainAction::isUnknown));
    QString written;
    // The calls are joined so that a text which only repeats what is written into them isn't said
    // as well.
    for (const BrainAction &action : second.actions)
        written += action.call;
    // The later answer goes first, and the first one is used only if nothing of the later can be
    // heard.
    for (const QString &text : {lines.answer, wasTooEarly ? QString() : first.text}) {
        const bool isKnown =
            OwnWords(written).tellOf(text) || (first.isHeard && OwnWords(first.text).tellOf(text));
        const QString heard =
            isKnown ? QString()
                    : heardOf(text, wish_, wanted, {done.told(), services_.clock.now()});
        // An awaited answer is given whole; otherwise only the part that heardOf let through.
        if (!heard.isEmpty())
            return isAsked ? text : heard;
    }
    return {};
}

QString SecondQuestion::undone(const DoneActions &done) const {
    if (!isEndAsked_ || DeedWish::isAskedBackOrRefused(heard_))
        return {};
    const QString read = BrainLoop::fallbackSpeech(done.outcomes);
    // The order matters: doLikely_ runs only if nothing was heard, done or read. If it succeeds,
    // `read` is empty and nothing is reported as undone.
    if (heard_.isEmpty() && done.deeds() == 0 && (!read.isEmpty() || doLikely_()))
        return read;
    const OwnWords served(done.words() + heard_);
    QList<Clause> orders = wish_.parts;
    orders.removeIf([](const Clause &part) { return DeedWish::of(part) != DeedWish::order; });
    // With two orders and one deed, 1 < 2, so each order is checked: if none of its telling words
    // is in what was done or heard, it was left. With two deeds no order is looked at.
    const bool isLeft = !isConfirmed_ && done.deeds() < orders.size() && !done.hasWritten() &&
                        std::ranges::any_of(
                            orders,
                            [&served](const Clause &part) {
                                return std::ranges::none_of(
                                    part.telling(), std::bind_front(&OwnWords::contain, served));
                            });
    const bool isServed = done.deeds() > 0 || (wish_.asks() && !heard_.isEmpty());
    QStringList undone;
    if (!isServed && (isLeft || heard_.isEmpty()))
        undone += localized("Non ho fatto nulla.", "I haven't done anything.");
    else if (isLeft)
        undone += localized("Altro non ho fatto.", "I haven't done anything else.");
    // Unused fields are kept quiet if the brain confirmed the end, if something failed, or if it
    // made further calls and the wish was served.
    if (const QStringList unused = done.unused(wish_, services_.clock.now());
        !unused.isEmpty() && !isConfirmed_ && !done.hasFailed() &&
        !(hasCalled_ && isServed)) // for them
        undone += localized("Non ho potuto tener conto di: %1.", "I couldn't make use of: %1.")
                      .arg(unused.join("; "));
    return undone.join(' ');
}

/// "No wait, I'm off tomorrow" right after the alarm was set: words alone would leave it as it is.
bool SecondQuestion::isAboutWhatStands() const {
    // Only a recent deed that can still be changed counts, and not a removal, since nothing stands
    // after one.
    const History::Entry *last = services_.history.newest({History::Kind::deed}, History::aWhile);
    return last && last->changeable.change && !last->isRemoval() && wish_.kind >= DeedWish::deed &&
           !wish_.asks() &&
           (OwnWords(wish_.said).pointBack(Aim::end) || SecondThought::correctsLast(wish_.said));
}

Task<TurnResult> SecondQuestion::beforeTheEnd(TurnResult answer, DoneActions done) {
    isEndAsked_ = true;
    brain_.record({questionBeforeTheEnd(wish_, done, answer, services_.clock.now())});
    TurnResult next = co_await ask(done.actions.isEmpty());
    // Without this a deed that the brain calls again would be done twice.
    next.actions = withoutDoubles(next.actions, done.actions, services_.clock.now());
    next.actions.removeIf([](const BrainAction &action) { return !action.deed; });
    LabelledAnswer lines(next.text);
    // The brain says words are enough, yet the user wants a standing thing changed. Both texts are
    // dropped, so that neither passes for the change.
    if (lines.areWordsEnough && done.actions.isEmpty() && isAboutWhatStands()) {
        lines = LabelledAnswer({});
        answer.text.clear();
    }
    // This has to come before lines.answer is replaced below, because isAskedFor reads the brain's
    // own labelled answer.
    isConfirmed_ = isAskedFor(lines, done) || (lines.isLabelled && done.deeds() > 0);
    lines.answer = heardLast(lines, next, answer, done);
    const QString before = answer.isHeard ? answer.text : lines.answer;
    // `before` is what the user hears first. A question or refusal in it makes the labelled one a
    // repetition.
    if (before.contains('?')) // which isn't asked in other words as well
        lines.question.clear();
    if (DeedWish::isRefusal(before))
        lines.refusal.clear();
    next.text = lines.spoken();
    // A labelled list replaces the raw text. The first answer's writing is kept only if the brain
    // says that words were enough.
    if (const QString list = LabelledAnswer(next.written).answer; !list.isEmpty())
        next.written = list;
    else if (lines.areWordsEnough)
        next.written = answer.written;
    hasCalled_ = !next.actions.isEmpty();
    // Set before the return below and before undone is called, as undone reads both this and
    // hasCalled_.
    heard_ = (answer.isHeard ? answer.text : QString()) + next.text;
    // There are calls still to be done, so it is too early to say what was left out.
    if (hasCalled_)
        co_return next;
    next.text = (next.text + ' ' + undone(done)).trimmed();
    brain_.forgetLast(); // it is to remember what was said, and not how it was asked
    if (!next.text.isEmpty() && (answer.isHeard || next.text != answer.text))
        brain_.record(
            {localized("l'utente ha sentito solo: ", "the user has only heard: ") + next.text});
    co_return next;
}

} // namespace vebo
