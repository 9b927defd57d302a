#include "assistant/turns/consent.h"

#include <functional>

#include <QRegularExpression>

#include "assistant/turns/deed_question.h"
#include "assistant/turns/likely_meaning.h"
#include "assistant/turns/telling.h"
#include "base/one_of.h"
#include "language/deed_wish.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/offer.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/rules/named_in_request.h"
#include "language/text_normalizer.h"
#include "language/text_request.h"
#include "language/time_shift.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/everyday.h"
#include "language/web_address.h"

namespace vebo::Consent {

namespace {

/// Whether the user has said all of a deed: its thing, and what is done with it.
class Said {
public:
    Said(const Wish &wish, bool isForbidden)
        : wish_(wish)
        , isForbidden_(isForbidden)
        , own_(wish.said + '\n' + Offer::proposalIn(wish.agreedTo)) {}

    template <typename Case>
    bool operator()(const Case &deed) const {
        return want(tellingOf(deed));
    }

    bool operator()(const deed::RemoveEntry &d) const {
        const QStringList lines = d.line.value_or(d.name).split('\n', Qt::SkipEmptyParts);
        return std::ranges::all_of(lines, [&](const QString &line) {
            deed::RemoveEntry one = d;
            (d.line ? one.line.emplace() : one.name) = line;
            return want(tellingOf(one));
        });
    }
    bool operator()(const deed::ChangeEntry &d) const {
        if (!d.isName)
            return want(tellingOf(d));
        Wish rest = wish_; // "call it tea with Anna" says nothing but "call it"
        rest.said.remove(d.change, Qt::CaseInsensitive);
        return own_.tellMostOf(d.change) && Said(rest, isForbidden_).want(tellingOf(d));
    }
    bool operator()(const deed::Forget &d) const { // "my sister forgets everything"
        return DeedWish::of(wish_.said) == DeedWish::order && want(tellingOf(d));
    }
    bool operator()(const deed::Remember &d) const {
        constexpr int inOtherWords = 2; // "the user lives in …" for "I moved to …"
        const QStringList spokenOf{wish_.heard, wish_.before, wish_.said, wish_.justDone.join(' ')};
        const bool isOfTalk = // "remember the name", and "and capers" after a fact about olives
            !wish_.hasRead || own_.pointBack(Aim::note) || own_.tell(Aim::note);
        const OwnWords told(isOfTalk ? spokenOf.join(' ') : wish_.said);
        return !own_.onlyAsk() && told.tellOf(d.fact) && told.cover(d.fact, inOtherWords) &&
               std::ranges::all_of(WebAddress::in(d.fact), std::bind_front(&OwnWords::hold, told));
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
               (WebAddress::isOfKnownSite(d.url, known()) && tellsLittle(d.url.toString()));
    }
    bool operator()(const OneOf<deed::WebSearch, deed::YoutubeSearch> auto &d) const {
        return own_.cover(d.query, mostOthers, wish_.told) ||
               ((own_.orderIt() || own_.say(V::called::searches)) && tellsLittle(d.query) &&
                OwnWords(known()).cover(d.query, mostOthers, wish_.told)); // "look it up"
    }
    bool operator()(const deed::PlayMusic &d) const {
        const bool wantsMusic = mayMean(tellingOf(d), wish_); // "something the kids can dance to"
        return tellsLittle(d.what) &&
               OwnWords(known() + '\n' + wish_.playing)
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
        return QStringList{wish_.said, wish_.before, wish_.heard,
                           QString(wish_.read).remove(number)}
            .join(' ');
    }
    /// Of what others have written, a few words may leave with the user's own: "google it without
    /// butter".
    bool tellsLittle(const QString &text) const {
        const QStringList words = OwnWords(wish_.said + ' ' + wish_.before).addedBy(text);
        return std::ranges::count_if(
                   words, std::bind_front(&OwnWords::contain, OwnWords(wish_.read))) <= mostOthers;
    }

private:
    static constexpr int mostOthers = 3; ///< words that a brain adds to the user's

    /// "Cancel the dinner", "the dinner is at nine", "Anna can't come for dinner"; "I'm fed up with
    /// dinners" changes none.
    bool want(const Telling &deed) const {
        return !contradicts(wish_.said, deed, wish_.now) &&
               !onlyMentions(wish_.said + '\n' + Offer::proposalIn(wish_.agreedTo)) &&
               (isPointedAt(deed.aim, deed.name) || own_.want(deed.aim, deed.name, deed.kinds()) ||
                isMentioned(deed));
    }
    /// "Choir's not happening", "tomorrow I can sleep in", where nobody else has spoken of that
    bool isMentioned(const Telling &deed) const {
        const OwnWords name(deed.name);
        const QString kinds = wish_.hasRead ? deed.kinds() : deed.calling;
        const OwnWords words(deed.name + ' ' + QString(kinds).replace('|', ' '));
        const auto isNamed = [&](const Clause &clause) { // also by "no alarm"
            return std::ranges::any_of(clause.telling(),
                                       std::bind_front(&OwnWords::contain, words));
        };
        const bool isLine = // "got the milk", after a recipe with milk
            deed.aim == Aim::end && !deed.text.isEmpty();
        const Clause read{wish_.read, TextNormalizer::words(wish_.read)};
        const bool isList = // which is also named by whoever adds to it
            deed.calling == std::string_view(V::called::notes) && !isLine;
        const bool isFree =
            wish_.hasRead ? isLine || (!wish_.read.isEmpty() && !isNamed(read)) : !isForbidden_;
        return isFree && !isList && std::ranges::any_of(own_.wishes(), [&](const Clause &clause) {
                   const bool isMeant = // "no need to get up at 7"
                       (isNamed(clause) && (!kinds.isEmpty() || clause.isAbout(name))) ||
                       (!deed.moment.isEmpty() && DurationParser::clockTime(clause.text));
                   return isMeant && clause.mayBeFor(deed.aim, name);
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
    /// "Cancel it" may be about what Vebo has just made or the user has just asked about, but for
    /// what a text is about.
    bool isPointedAt(Aim aim, const QString &name) const {
        const QString told = wish_.hasRead ? QString() : wish_.heard;
        const bool isOneOfMany = // "move it" is for one thing
            std::ranges::any_of(wish_.justDone, [&](const QString &other) {
                return !OwnWords(other).name(name) && OwnWords(wish_.beside).hold(other);
            });
        return own_.pointBack(aim) && (wish_.beside.isEmpty() || own_.tell(aim)) && !isOneOfMany &&
               (wish_.hasJustDone(name) || OwnWords(told).hold(name) ||
                (OwnWords(wish_.before).hold(name) && !Pointing(wish_.before).isAtTheScreen()));
    }
    /// Also by another name, such as "the browser"
    bool meanProgram(Aim aim, const QString &name) const {
        return std::ranges::any_of(own_.wishes(), [&](const Clause &clause) {
            return clause.mayBeFor(aim, OwnWords(name)) &&
                   (clause.tells(aim) || DeedWish::of(clause) == DeedWish::order) &&
                   (OwnWords(clause.text).hold(name) || wish_.namesProgram(name, clause.text) ||
                    (!wish_.hasRead && clause.tells(aim) && !clause.says(V::called::display)));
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
    const bool isForbidden_; ///< "don't cancel the dinner"
    const OwnWords own_;
};

/// "Don't set any alarm" names one as well.
static bool isMade(const Deed &deed) {
    return isOneOf<deed::AddEvent, deed::AddReminder, deed::Note, deed::Alarm, deed::Timer,
                   deed::Git>(deed);
}

static Effect effectIn(const Deed &deed, const Wish &wish) {
    const auto *forget = std::get_if<deed::Forget>(&deed);
    const auto *change = std::get_if<deed::ChangeEntry>(&deed);
    const auto *removed = std::get_if<deed::RemoveEntry>(&deed);
    if (forget && isOneOf(TextNormalizer::normalize(forget->fact), V::allFacts))
        return Effect::lasting;
    if (deed == Deed(deed::Browser{BrowserAction::closeTab}))
        return Effect::taking;
    const bool isOfLine = (change && change->kind == EntryKind::note && !change->isName) ||
                          (removed && removed->line && !wish.hasRead);
    return isOfLine ? Effect::reversible : effectOf(deed);
}

} // namespace

bool Wish::hasJustDone(const QString &name) const {
    const QString wanted = TextNormalizer::compact(name);
    return !wanted.isEmpty() && std::ranges::any_of(justDone, [&](const QString &done) {
        return TextNormalizer::compact(done).contains(wanted);
    });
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

/// "Okay, put that in" changes nothing that is going to ring.
static bool isOtherThanRinging(const Deed &deed, const QString &said) {
    const Telling telling = tellingOf(deed);
    const OwnWords own(said);
    return isOneOf<deed::ChangeAlarm, deed::ChangeTimer>(deed) && !TimeShift::of(said) &&
           !own.say(telling.calling) && !own.name(telling.name) &&
           std::ranges::none_of(TextNormalizer::words(said), [](const QString &word) {
               return word[0].isDigit() || DurationWords::number(word);
           });
}

/// "No, its Kevin": what goes and what comes in its place are one wish.
static bool isReplacing(const Deed &deed, const Wish &wish) {
    const auto *fact = std::get_if<deed::Remember>(&deed);
    const QString name = fact ? fact->fact : tellingOf(deed).name;
    return !wish.hasRead && OwnWords(wish.beside).name(name) &&
           isOneOf<deed::RemoveEntry, deed::CancelTimer, deed::Forget, deed::Remember>(deed);
}

/// What Vebo has made a moment ago can be corrected in any words: "they can't before two". "Leave
/// the dinner" names what is to stay.
static bool correctsOwnWork(const Deed &deed, const Wish &wish, bool isForbidden) {
    const Telling telling = tellingOf(deed);
    return !wish.hasRead && effectOf(deed) == Effect::taking &&
           (isOneOf<deed::TakeBack>(deed) || wish.hasJustDone(telling.name)) &&
           !(isForbidden && OwnWords(wish.said).name(telling.name)) && mayMean(telling, wish);
}

std::optional<QString> question(const Deed &deed, const Wish &wish) {
    const QString question = questionFor(deed, wish.now);
    if (const auto *written = std::get_if<deed::Write>(&deed)) // else it is only shown
        return TextRequest::namesItsPlace(wish.said) && tellsOtherNumbers(written->text, wish)
                   ? std::optional(question)
                   : std::nullopt;
    const Effect effect = effectIn(deed, wish);
    const bool isForbidden = OwnWords(wish.said).forbid(question);
    const bool canOnlyErr = // and what it does is told
        !wish.mayBeMisled || (!wish.hasRead && effect == Effect::reversible);
    if (question.isEmpty() || (canOnlyErr && !isForbidden) ||
        correctsOwnWork(deed, wish, isForbidden) || isReplacing(deed, wish))
        return std::nullopt;
    const bool isWanted =
        effect == Effect::none ||
        (effect == Effect::reversible
             ? mayMean(tellingOf(deed), wish) && !isOtherThanRinging(deed, wish.said)
             : std::visit(Said(wish, isForbidden), deed));
    return !isWanted || (isForbidden && isMade(deed)) ? std::optional(question) : std::nullopt;
}

bool needsOpinion(const Deed &deed, const Wish &wish, bool isDoubtful) {
    const Effect effect = effectIn(deed, wish);
    if (isDoubtful)
        return (effect <= Effect::taking || !wish.hasRead || isOneOf<deed::PlayMusic>(deed)) &&
               !isOneOf<deed::Write>(deed);
    const bool isHarmless = effect == Effect::none || isMade(deed) || isReplacing(deed, wish) ||
                            isOneOf<deed::Write, deed::Volume, deed::Brightness, deed::DarkMode,
                                    deed::Media, deed::Music, deed::PlayMix>(deed);
    const bool isOrdered = // and no "phew, that was close"
        OwnWords(wish.said).tell(tellingOf(deed).aim) && DeedWish::of(wish.said) == DeedWish::order;
    const bool isGuessed = effect >= Effect::taking && !isOrdered;
    return !isHarmless && (wish.hasRead || isGuessed) && !questionFor(deed, wish.now).isEmpty();
}

} // namespace vebo::Consent
