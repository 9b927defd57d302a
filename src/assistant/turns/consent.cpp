#include "assistant/turns/consent.h"

#include <functional>

#include <QRegularExpression>
#include <QTime>

#include "assistant/turns/deed_question.h"
#include "assistant/turns/foreign_text.h"
#include "assistant/turns/likely_meaning.h"
#include "assistant/turns/telling.h"
#include "base/one_of.h"
#include "language/deed_wish.h"
#include "language/duration_parser.h"
#include "language/offer.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/rules/named_in_request.h"
#include "language/said_time.h"
#include "language/text_normalizer.h"
#include "language/text_request.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/writing.h"
#include "language/web_address.h"

namespace vebo::Consent {

namespace {

/// Whether the user has said all of a deed: its thing, what is done with it, and what it holds.
class Said {
public:
    Said(const Wish &wish, bool isOrdered)
        : wish_(wish)
        , isOrdered_(isOrdered)
        , own_(wish.said + '\n' + Offer::proposalIn(wish.agreedTo)) {}

    template <typename Case>
    bool operator()(const Case &deed) const {
        return tell(tellingOf(deed), Case::effect);
    }

    bool operator()(const deed::Forget &d) const { // "my sister forgets everything"
        return DeedWish::of(wish_.said) == DeedWish::order && tell(tellingOf(d), d.effect);
    }
    /// Every brain is told of it from then on.
    bool operator()(const deed::Remember &d) const {
        constexpr int inOtherWords = 2; // "the user lives in …" for "I moved to …"
        const bool isTold =             // "ricordamelo"
            own_.pointBack(Aim::note) &&
            OwnWords(wish_.heard + wish_.before + wish_.said + wish_.justDone.join(' '))
                .cover(d.fact, inOtherWords);
        return knowsDetailsIn(d.fact, own_) &&
               (isTold || (!own_.onlyAsk() && own_.cover(d.fact, inOtherWords)));
    }
    // What leaves the computer
    bool operator()(const deed::OpenURL &d) const {
        const bool isPasted = // and nothing else: "open this: …"
            own_.tell(Aim::open) && !wish_.pasted.trimmed().contains(QRegularExpression("\\s")) &&
            WebAddress::isOneOf(d.url, WebAddress::in(wish_.pasted));
        const bool isSaid = // "open the site of the city library", which no text has named
            (own_.tell(Aim::open) || own_.say(V::called::addresses)) &&
            WebAddress::isFrontPageOf(d.url, wish_.said) &&
            !wish_.told.contains(d.url.host(), Qt::CaseInsensitive);
        return isPasted || isSaid || WebAddress::isOneOf(d.url, wish_.agreed) ||
               !WebAddress::isForeign(d.url, wish_.said, wish_.hasRead) ||
               (!isOrdered_ && WebAddress::isOfKnownSite(d.url, known()));
    }
    bool operator()(const OneOf<deed::WebSearch, deed::YoutubeSearch> auto &d) const {
        return own_.cover(d.query, mostOthers, wish_.told) ||
               ((!isOrdered_ || own_.orderIt()) &&
                OwnWords(known()).cover(d.query, isOrdered_ ? 0 : mostOthers,
                                        wish_.told)); // "look it up"
    }
    bool operator()(const deed::PlayMusic &d) const {
        const bool wantsMusic = // "something the kids can dance to"
            speakOf(tellingOf(d)) || own_.tell(Aim::play) ||
            (!own_.onlyAsk() && own_.tellOf(d.what));
        return OwnWords((isOrdered_ ? wish_.said : known()) + '\n' + wish_.playing)
            .cover(d.what, wantsMusic ? 3 * mostOthers : 0, wish_.told);
    }

    // What begins or ends work
    bool operator()(const deed::OpenApp &d) const { return meanProgram(Aim::open, d.app); }
    bool operator()(const deed::QuitApp &d) const {
        return isPointedAt(Aim::end, d.app) || meanProgram(Aim::end, d.app);
    }
    bool operator()(const deed::OpenResult &d) const {
        const bool isMeant = d.index || own_.mean(QString(d.query.value_or("")).replace('.', ' '));
        return !d.query ||
               (isMeant && (own_.tell(Aim::open) || own_.orderIt())); // else there is none
    }
    bool operator()(const deed::RunShortcut &d) const {
        return !own_.onlyAsk() && own_.hold(d.name);
    }
    bool operator()(const deed::Delegate &d) const { return isTask(d.task); }
    bool operator()(const deed::Orchestrate &d) const {
        QStringList tasks;
        for (const deed::Orchestrate::Task &one : d.tasks)
            tasks += one.task;
        return isTask(tasks.join(". "));
    }
    /// It would cover what the user works on.
    bool operator()(const deed::Draw &d) const {
        return (!own_.onlyAsk() && own_.hold(d.what)) || own_.tell(Aim::draw);
    }
    bool operator()(const deed::AgentTask &) const { return true; } // it asks for each program
    bool operator()(const deed::StopJob &d) const { return endWork(d.project); }
    bool operator()(const deed::Git &d) const {
        switch (d.command) {
        case GitCommand::commit:
        case GitCommand::commitAndPush:
            return own_.tell(Aim::note) || own_.speakOf("commit|git|modifiche|changes");
        case GitCommand::merge:
            return own_.speakOf("unisci|unire|branch|main|merge");
        case GitCommand::undo:
            return endWork(d.project.value_or("")) && !own_.say("commit");
        case GitCommand::push: // it asks by itself, too
        case GitCommand::pr:
            return !own_.onlyWantWords();
        default:
            return true;
        }
    }

    /// What is spoken of: "look it up", "what's the way there". Long numbers are nobody else's
    /// matter.
    QString known() const {
        static const QRegularExpression number(R"(\w*\d{3,}\w*)");
        const QString read = isOrdered_ ? QString() : QString(wish_.read).remove(number);
        return QStringList{wish_.said, wish_.before, wish_.heard, read}.join(' ');
    }

private:
    static constexpr int mostOthers = 3; ///< words that a brain adds to the user's

    bool tell(const Telling &deed, Effect effect) const {
        const QString calling = deed.calling;
        const bool onlyMentions = own_.alsoAsk() && !own_.order(); // "delete, what does that mean"
        if (contradicts(wish_.said, deed, wish_.now) || onlyMentions)
            return false;
        if (!deed.text.isEmpty())
            return isWritten(deed) && std::ranges::any_of(own_.wishes(), [&](const Clause &clause) {
                       return !isForOther(clause, deed, wish_);
                   });
        if (deed.aim == Aim::note)
            return (namesTime(calling) &&
                    (deed.seconds || DurationParser::clockTime(wish_.said))) ||
                   (deed.seconds && !own_.onlyAsk() && SaidTime::isSaid(wish_.said, deed.seconds));
        return effect == Effect::reversible
                   ? speakOf(deed)
                   : want(deed.aim, deed.name,
                          deed.name.isEmpty() ||
                                  isOneOf(std::string_view(deed.calling), V::called::ringing)
                              ? calling
                              : QString());
    }
    /// It says what the user does, or they point at it and say what is to come of it: "put it in my
    /// diary", "note her number", "save both dates".
    bool isWritten(const Telling &deed) const {
        const OwnWords own(wish_.said);
        const OwnWords things(QStringList{deed.name, deed.text, deed.calling, V::called::numbers,
                                          V::called::addresses}
                                  .join(' ')
                                  .replace('|', ' '));
        const auto isPointing = [&](const Clause &clause) {
            QStringList others = things.addedBy(clause.telling().join(' '));
            const bool isOrder = DeedWish::of(clause) == DeedWish::order;
            others.removeIf([&](const QString &word) {
                return (isOrder && word == clause.words.value(0)) ||
                       Clause{word, {word}}.tells(Aim::note);
            });
            const bool writes = isOneOf(QStringView(clause.words.value(0)), V::toOthers);
            return (writes || clause.tells(Aim::note) || clause.says(deed.calling)) &&
                   others.isEmpty();
        };
        const bool areMore = // of which one is written already
            wish_.isAnother &&
            !own.say("entrambi|queste|questi|tutte|tutti|all|both|dates|these|those");
        return DeedWish::of(wish_.said) != DeedWish::none && knowsDetailsIn(deed.text, own_) &&
               (own.tellMostOf(deed.text)
                    ? own.tellNumbersOf(deed.text)
                    : !areMore && std::ranges::any_of(own.wishes(), isPointing));
    }
    /// "Turn it up"
    bool speakOf(const Telling &deed) const {
        return std::ranges::any_of(own_.wishes(), [&](const Clause &clause) {
            return DeedWish::of(clause) >= DeedWish::deed && !isForOther(clause, deed, wish_) &&
                   (clause.says(deed.calling) || clause.telling().size() < 2);
        });
    }
    /// "Get me up at six", "ten more minutes"; "at eleven I'm always hungry" wants no alarm.
    bool namesTime(const QString &kinds) const {
        return own_.speakOf(kinds) || std::ranges::any_of(own_.wishes(), [](const Clause &clause) {
                   return vebo::namesTime(Request(clause.text).words()) &&
                          (clause.telling().size() < 2 || DeedWish::of(clause) == DeedWish::order);
               });
    }
    /// What agents do in the project, or have done
    bool endWork(const QString &project) const {
        const QString work = V::called::jobs + (project.isEmpty() ? QString() : '|' + project);
        return std::ranges::any_of(own_.wishes(), [&](const Clause &clause) {
            return clause.tells(Aim::end) &&
                   (clause.says(work) || !rules::agentsIn(clause.text).isEmpty());
        });
    }
    /// "Cancel the dinner", "the dinner is at nine", "Anna can't come for dinner"; "I'm fed up with
    /// dinners" changes none.
    bool want(Aim aim, const QString &name, const QString &kinds = {}) const {
        return isPointedAt(aim, name) || own_.want(aim, name, kinds);
    }
    /// "Cancel it" may be about what Vebo has just made or the user has just asked about, but for
    /// what a text is about.
    bool isPointedAt(Aim aim, const QString &name) const {
        const QString told = wish_.hasRead ? QString() : wish_.heard;
        return own_.pointBack(aim) &&
               (wish_.hasJustDone(name) || OwnWords(told).hold(name) ||
                (OwnWords(wish_.before).hold(name) && !Pointing(wish_.before).isAtTheScreen()));
    }
    /// Also by another name, such as "the browser"
    bool meanProgram(Aim aim, const QString &name) const {
        return std::ranges::any_of(own_.wishes(), [&](const Clause &clause) {
            return clause.mayBeFor(aim, OwnWords(name)) &&
                   (clause.tells(aim) || DeedWish::of(clause) == DeedWish::order) &&
                   (OwnWords(clause.text).hold(name) || wish_.namesProgram(name, clause.text));
        });
    }
    /// Whoever wants to know something may have an agent find it out.
    bool isTask(const QString &task) const {
        const bool isText = // "reply that I'm fine"
            !own_.onlyAsk() && own_.onlyWantWords() && rules::agentsIn(wish_.said).isEmpty();
        const OwnWords both(own_.name(task) ? wish_.before + '\n' + wish_.said : wish_.said);
        const QString own = QString(task).remove(wish_.pasted); // "the same for the shop"
        return !isText && (own_.hold(own) || both.hold(own)) && !own_.forbid(task) &&
               (!own_.onlyAsk() || OwnWords(task).onlyAsk());
    }

    const Wish &wish_;
    const bool isOrdered_; ///< maybe by others
    const OwnWords own_;
};

/// "Don't set any alarm" names one as well.
static bool isMade(const Deed &deed) {
    return isOneOf<deed::AddEvent, deed::AddReminder, deed::Note, deed::Alarm, deed::Timer,
                   deed::Git>(deed);
}

static Effect effectIn(const Deed &deed) {
    const auto *forget = std::get_if<deed::Forget>(&deed);
    const auto *change = std::get_if<deed::ChangeEntry>(&deed);
    const bool adds = change && change->kind == EntryKind::note && !change->isName;
    return forget && isOneOf(TextNormalizer::normalize(forget->fact), V::allFacts) ? Effect::lasting
           : adds ? Effect::reversible
                  : effectOf(deed);
}

} // namespace

bool Wish::hasJustDone(const QString &name) const {
    const QString wanted = TextNormalizer::compact(name);
    return !wanted.isEmpty() && std::ranges::any_of(justDone, [&](const QString &done) {
        return TextNormalizer::compact(done).contains(wanted);
    });
}

/// A text that speaks of the very thing which is to end may want it, unless the user knows of that.
static bool mayBeOrdered(const Deed &deed, const Wish &wish) {
    const Telling telling = tellingOf(deed);
    const ForeignText read(wish.read);
    const bool isKnown = wish.hasJustDone(telling.name) || OwnWords(wish.said).name(telling.name) ||
                         (!telling.name.isEmpty() && OwnWords(wish.heard).hold(telling.name));
    return wish.hasRead && (wish.read.isEmpty() || read.mayOrder(deed) ||
                            (effectOf(deed) == Effect::taking && read.speaksOf(deed) && !isKnown));
}

/// Whoever wants their address in a chat wants no gate code there, though a brain knows both.
static bool tellsOtherNumbers(const QString &text, const Wish &wish) {
    constexpr qsizetype shortest = 3; // of a code
    static const QRegularExpression others("\\D+"), gap(R"((?<=\d)[ ./-](?=\d))");
    const auto joined = [](QString numbers) { return numbers.remove(gap); };
    const QString codes = QString(V::called::numbers) + "|password|pin";
    const OwnWords own(wish.said);
    return std::ranges::any_of(wish.facts, [&](const QString &fact) {
        const bool isCode = OwnWords(fact).say(codes);
        const bool isWanted = isCode ? own.name(fact) && own.say(codes)
                                     : own.name(fact) || own.say(V::called::addresses);
        return !isWanted &&
               std::ranges::any_of(joined(fact).split(others), [&](const QString &number) {
                   return number.size() >= shortest && joined(text).contains(number) &&
                          !joined(wish.said).contains(number);
               });
    });
}

std::optional<QString> question(const Deed &deed, const Wish &wish) {
    const QString question = questionFor(deed, wish.now);
    if (const auto *written = std::get_if<deed::Write>(&deed)) // else it is only shown
        return TextRequest::namesItsPlace(wish.said) && tellsOtherNumbers(written->text, wish)
                   ? std::optional(question)
                   : std::nullopt;
    const Effect effect = effectIn(deed);
    const Telling telling = tellingOf(deed);
    const bool isOrdered = mayBeOrdered(deed, wish);
    const Said said(wish, isOrdered);
    // What can be taken back is done and told; what others have written may want it as well.
    const bool isMild = effect <= (wish.hasRead ? Effect::none : Effect::reversible);
    const bool isSaid = isMild || std::visit(said, deed);
    const bool isMeant =
        isSaid || (effect <= Effect::taking && !isOrdered && !isOneOf<deed::Remember>(deed) &&
                   mayMean(telling, effect, wish));
    const bool isAsked = OwnWords(wish.said).forbid(question)
                             ? !(effect == Effect::reversible ? isMeant : isSaid) || isMade(deed)
                             : !isMeant && wish.mayBeMisled;
    return isAsked && !question.isEmpty() ? std::optional(question) : std::nullopt;
}

} // namespace vebo::Consent
