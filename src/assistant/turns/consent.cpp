#include "assistant/turns/consent.h"

#include <functional>

#include <QRegularExpression>

#include "assistant/turns/deed_question.h"
#include "assistant/turns/likely_meaning.h"
#include "assistant/turns/telling.h"
#include "base/one_of.h"
#include "language/deed_wish.h"
#include "language/offer.h"
#include "language/own_words.h"
#include "language/rules/named_in_request.h"
#include "language/text_normalizer.h"
#include "language/text_request.h"
#include "language/time_reader.h"
#include "language/vocabulary/everyday.h"
#include "language/web_address.h"
#include "language/whole_numbers.h"

namespace vebo::Consent {

namespace {

/// Whether the user has said all of a deed: its thing, and what is done with it.
class Said {
public:
    explicit Said(const Wish &wish)
        : wish_(wish)
        , own_(wish.said + '\n' + Offer::proposalIn(wish.agreedTo)) {}

    template <typename Case>
    bool operator()(const Case &deed) const {
        return want(tellingOf(deed));
    }

    bool operator()(const deed::Remember &d) const {
        constexpr int inOtherWords = 2; // "the user lives in …" for "I moved to …"
        return !own_.onlyAsk() && own_.tellOf(d.fact) && own_.cover(d.fact, inOtherWords) &&
               std::ranges::all_of(WebAddress::in(d.fact), std::bind_front(&OwnWords::hold, own_));
    }
    // What leaves the computer
    bool operator()(const deed::OpenURL &d) const {
        const bool isAddress = !wish_.pasted.trimmed().contains(QRegularExpression("\\s"));
        const QString typed = wish_.said + ' ' + (isAddress ? wish_.pasted : QString());
        return WebAddress::isNamed(d.url, typed) || WebAddress::isOneOf(d.url, wish_.agreed) ||
               WebAddress::isOfKnownSite(d.url, wish_.known(), wish_.secrets());
    }
    bool operator()(const OneOf<deed::WebSearch, deed::YoutubeSearch> auto &d) const {
        return wish_.covers(d.query);
    }
    bool operator()(const deed::PlayMusic &d) const { return wish_.covers(d.what, 3 * mostOthers); }

    // What begins or ends work
    bool operator()(const deed::OpenResult &d) const {
        const bool isMeant = d.index || own_.name(QString(d.query.value_or("")).replace('.', ' '));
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
    bool operator()(const deed::AgentTask &) const { return !own_.onlyAsk(); }
    bool operator()(const deed::StopJob &d) const { return endWork(d.project); }
    bool operator()(const deed::Git &d) const {
        if (d.command == GitCommand::undo)
            return endWork(d.project.value_or("")) && !own_.say("commit");
        return std::ranges::any_of(Clause::of(wish_.said), [](const Clause &clause) {
            return !clause.asks && (clause.tells(Aim::note) ||
                                    clause.says("commit|git|modifiche|changes|unisci|unire|branch|"
                                                "merge|push|pubblica"));
        });
    }

private:
    /// "Cancel the dinner", "the dinner is at nine", "Anna can't come for dinner"; "I'm fed up with
    /// dinners" changes none.
    bool want(const Telling &deed) const {
        return !contradicts(wish_.said, deed, wish_.now) &&
               !onlyMentions(wish_.said + '\n' + Offer::proposalIn(wish_.agreedTo)) &&
               ((own_.pointBack(deed.aim) &&
                 (deed.aim == Aim::end ? wish_.hasJustDone(deed.name) // "scrap the 2nd one"
                                       : wish_.hasLastDone(deed.name))) ||
                isMentioned(deed));
    }
    /// "The dentist is ill", "no need to get up at 7", where nobody else has spoken of that
    bool isMentioned(const Telling &deed) const {
        const OwnWords things(deed.name + ' ' + QString(deed.calling).replace('|', ' '));
        const auto names = [&](const QString &text) {
            return Clause{text, TextNormalizer::words(text)}.names(things);
        };
        const bool isRinging = isOneOf(std::string_view(deed.calling), V::called::ringing);
        const bool isList = // which is also named by whoever adds to it
            deed.calling == std::string_view(V::called::notes) && deed.text.isEmpty();
        const bool isOthers = wish_.hasRead && (wish_.read.isEmpty() || names(wish_.read));
        return (!isOthers || names(Offer::proposalIn(wish_.agreedTo))) &&
               (deed.aim == Aim::end || !own_.forbid(deed.name)) &&
               std::ranges::any_of(own_.wishes(), [&](const Clause &clause) {
                   return clause.mayBeFor(deed.aim, OwnWords(deed.name)) &&
                          ((clause.names(things) && (!isList || clause.tells(deed.aim))) ||
                           (deed.aim == Aim::open && !wish_.hasRead && // "open my mail"
                            clause.tells(Aim::open)) ||
                           (isRinging && namesHour(Request(clause.text).words())));
               });
    }
    /// What agents do in the project, or have done
    bool endWork(const QString &project) const {
        const QString work = V::called::jobs + (project.isEmpty() ? QString() : '|' + project);
        const auto endsIt = [&](const Clause &clause) {
            return clause.tells(Aim::end) &&
                   (clause.says(work) || !rules::agentsIn(clause.text).isEmpty());
        };
        const QList<Clause> wishes = own_.wishes();
        const bool isContent = // "I quit my job, write that to mum"
            !wishes.isEmpty() && isOneOf(QStringView(wishes.last().words.value(0)), V::toOthers);
        return !isContent && std::ranges::any_of(wishes, endsIt);
    }
    /// Whoever wants to know something may have an agent find it out.
    bool isTask(const QString &task) const {
        const OwnWords both(own_.name(task) ? wish_.before + '\n' + wish_.said : wish_.said);
        const QString own = QString(task).remove(wish_.pasted); // "the same for the shop"
        return (own_.hold(own) || both.hold(own)) && (!own_.onlyAsk() || OwnWords(task).onlyAsk());
    }

    const Wish &wish_;
    const OwnWords own_;
};

/// What adds something takes nothing from the user. Changes don't either, as they are told and can
/// be taken back, unless others may want them: of what Vebo hasn't just made.
static Effect effectIn(const Deed &deed, const Wish &wish) {
    const Telling telling = tellingOf(deed);
    const auto *removed = std::get_if<deed::RemoveEntry>(&deed);
    const bool isChange = isOneOf<deed::ChangeEntry, deed::ChangeAlarm, deed::ChangeTimer>(deed) ||
                          (removed && removed->line);
    return telling.aim == Aim::note                          ? Effect::reversible
           : !isChange                                       ? effectOf(deed)
           : wish.hasRead && !wish.hasLastDone(telling.name) ? Effect::taking
                                                             : Effect::reversible;
}

} // namespace

static bool isAmong(const QStringList &things, const QString &name) {
    const QString wanted = TextNormalizer::compact(name);
    return !wanted.isEmpty() && std::ranges::any_of(things, [&](const QString &thing) {
        return TextNormalizer::compact(thing).contains(wanted);
    });
}

/// "The Wi-Fi password is …"
static bool namesCode(const QString &text) {
    return OwnWords(text).say(QString(V::called::numbers) + "|password|pin");
}

QString Wish::known() const {
    static const QRegularExpression number(R"(\w*\d{3,}\w*)");
    const QStringList others{before, heard, playing};
    return said + '\n' + others.join('\n').remove(number);
}

QString Wish::secrets() const {
    static const QRegularExpression end(R"([.!?]\s|\n)");
    QStringList lines = (told + '\n' + read).split(end);
    const OwnWords known(this->known());
    lines.removeIf([&](const QString &line) { return known.tellMostOf(line) && !namesCode(line); });
    return lines.join('\n');
}

bool Wish::covers(const QString &text, int others) const {
    return OwnWords(known()).cover(text, others, secrets());
}

bool Wish::hasJustDone(const QString &name) const {
    return isAmong(justDone, name);
}

bool Wish::hasLastDone(const QString &name) const {
    return isAmong(justDone.first(std::min<qsizetype>(justDone.size(), 1)), name);
}

/// Whoever wants their address in a chat wants no gate code there, though a brain knows both.
static bool tellsOtherNumbers(const QString &text, const Wish &wish) {
    constexpr qsizetype shortest = 3; // of a code
    const OwnWords own(wish.said);
    return std::ranges::any_of(wish.facts, [&](const QString &fact) {
        const bool isWanted = namesCode(fact) ? own.name(fact) && namesCode(wish.said)
                                              : own.name(fact) || own.say(V::called::addresses);
        return !isWanted && std::ranges::any_of(WholeNumbers::in(fact), [&](const QString &number) {
            return number.size() >= shortest && WholeNumbers::joined(text).contains(number) &&
                   !WholeNumbers::joined(wish.said).contains(number);
        });
    });
}

std::optional<QString> question(const Deed &deed, const Wish &wish) {
    const QString question = questionFor(deed, wish.now);
    if (const auto *written = std::get_if<deed::Write>(&deed)) // else it is only shown
        return TextRequest::namesItsPlace(wish.said) && tellsOtherNumbers(written->text, wish)
                   ? std::optional(question)
                   : std::nullopt;
    const Effect effect = effectIn(deed, wish);
    const Telling telling = tellingOf(deed);
    const bool isForbidden = OwnWords(wish.said).forbid(question);
    const bool canOnlyErr = // and what it does is told
        !wish.mayBeMisled ||
        (!wish.hasRead && (telling.aim == Aim::note || effectOf(deed) == Effect::reversible));
    if (question.isEmpty() || (canOnlyErr && !isForbidden))
        return std::nullopt;
    const bool isDenied = // "don't set any alarm" names one as well, and "no yoga today" ends it
        isForbidden && telling.aim != Aim::end &&
        (telling.aim == Aim::note ||
         (effectOf(deed) >= Effect::taking &&
          (telling.name.isEmpty() || OwnWords(wish.said).name(telling.name))));
    const bool isWanted =
        (effect == Effect::reversible && mayMean(telling, wish)) || std::visit(Said(wish), deed);
    return !isWanted || isDenied ? std::optional(question) : std::nullopt;
}

bool needsOpinion(const Deed &deed, const Wish &wish, bool isDoubtful) {
    if (isDoubtful)
        return (effectIn(deed, wish) <= Effect::taking || !wish.hasRead ||
                isOneOf<deed::Delegate, deed::Orchestrate>(deed)) && // agents ask by themselves
               !isOneOf<deed::Write>(deed);
    const Aim aim = tellingOf(deed).aim;
    const bool isOrdered = !wish.hasRead && !OwnWords(wish.said).onlyAsk();
    const bool isHarmless = aim == Aim::note ||
                            (isOrdered && (effectOf(deed) == Effect::reversible ||
                                           isOneOf<deed::AgentTask>(deed))) || // it asks itself
                            (isOneOf<deed::Write>(deed) && // it is typed, or only shown
                             !(wish.hasRead && TextRequest::namesItsPlace(wish.said))) ||
                            isOneOf<deed::Volume, deed::Brightness, deed::DarkMode, deed::Media,
                                    deed::Music, deed::PlayMix>(deed);
    return !isHarmless;
}

} // namespace vebo::Consent
