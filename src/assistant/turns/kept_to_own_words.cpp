#include <QRegularExpression>
#include <QUrl>

#include "assistant/turns/consent.h"
#include "base/one_of.h"
#include "language/deed_wish.h"
#include "language/intent_parser.h"
#include "language/offer.h"
#include "language/own_words.h"
#include "language/rules/named_in_request.h"
#include "language/text_normalizer.h"
#include "language/web_address.h"

namespace vebo::Consent {

/// Nobody can agree to what a question doesn't show: it is left out.
constexpr qsizetype longestShown = 200;

/// They allow what is pressed, so a brain can neither add to them nor leave out a "not". What Vebo
/// does by itself isn't for the screen: "click save and set a timer".
static QString wantedOnScreen(const QString &task, const Wish &wish) {
    const auto isOther = [&task](QStringView part) {
        const Intent meant = IntentParser::parse(part.toString(), {});
        return !isOneOf<intent::Ask, intent::AgentTask, intent::None>(meant) &&
               !OwnWords(part.toString()).name(task);
    };
    QStringList parts;
    for (const QStringView part : Clause::cut(wish.said))
        if (!isOther(part))
            parts += part.trimmed().toString();
    const QString own = parts.isEmpty() ? wish.said.trimmed() : parts.join(", ");
    QStringList words{OwnWords(wish.said).orderIt() ? wish.before : QString(), // "set it to 14"
                      Offer::proposalIn(wish.agreedTo), own, wish.pasted};
    words.removeAll(QString());
    return words.join('\n');
}

/// "Maybe Sara is allergic to nuts" isn't "Sara is allergic to nuts": what leaves out or bends a
/// word or two of theirs is remembered as they have said it.
static QString asSaid(const QString &fact, const QString &said) {
    constexpr int most = 2;
    const QStringList told = TextNormalizer::words(fact);
    for (const Clause &clause : Clause::of(said)) {
        const auto lost = std::ranges::count_if(clause.words, [&](const QString &word) {
            return !isSmall(word) && !told.contains(word);
        });
        if (!clause.asks && !clause.tells(Aim::note) && lost > 0 && lost <= most &&
            OwnWords(clause.text).hold(fact))
            return clause.text;
    }
    return fact;
}

void keepToOwnWords(Deed &deed, const Wish &wish) {
    if (auto *const work = std::get_if<deed::AgentTask>(&deed))
        work->task = wantedOnScreen(work->task.value_or(""), wish);
    if (!wish.mayBeMisled)
        return;
    if (auto *const remembered = std::get_if<deed::Remember>(&deed))
        remembered->fact = asSaid(remembered->fact, wish.said);
    const OwnWords own(wish.said + '\n' + wish.agreedTo);
    if (auto *const shown = std::get_if<deed::ShowMe>(&deed); shown && !own.cover(shown->request))
        shown->request = wish.said.trimmed();
    if (auto *const weather = std::get_if<deed::Weather>(&deed)) {
        const QString city = weather->city.value_or("");
        weather->isHome &= own.mean(city);
        static const QRegularExpression noPlace(R"(\d|(\s\S+){4})");
        if ((wish.hasRead || city.contains(noPlace)) &&
            !OwnWords(wish.known()).cover(city, mostOthers, wish.told))
            weather->city.reset();
    }
    const OwnWords said(wish.said);
    const auto keep = [&](QString &task, const QString &project) { // may also leave out a "not"
        const OwnWords all(wish.said + '\n' + wish.pasted);
        const bool wantsJob = !rules::agentsIn(wish.said).isEmpty() ||
                              DeedWish::of(wish.said) >= DeedWish::deed || said.name(project);
        if (wantsJob && !said.onlyAsk() && all.tellMostOf(QString(task).remove(project)))
            task = (wish.said.trimmed() + '\n' + wish.pasted).trimmed();
        else
            task.truncate(longestShown);
    };
    if (auto *const work = std::get_if<deed::Delegate>(&deed))
        keep(work->task, work->project);
    if (auto *const work = std::get_if<deed::Orchestrate>(&deed); work && work->tasks.size() == 1)
        keep(work->tasks.first().task, work->tasks.first().project);
    else if (work)
        for (deed::Orchestrate::Task &one : work->tasks)
            one.task.truncate(longestShown / work->tasks.size());
    if (auto *const page = std::get_if<deed::OpenURL>(&deed);
        page && page->url.toEncoded().size() > longestShown &&
        !WebAddress::isOneOf(page->url, WebAddress::in(wish.said) + wish.agreed))
        page->url = page->url.adjusted(QUrl::RemovePath | QUrl::RemoveQuery | QUrl::RemoveFragment);
}

} // namespace vebo::Consent
