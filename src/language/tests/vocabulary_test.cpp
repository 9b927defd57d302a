/*
 * Guards the phrase tables of the vocabulary against slips that compile without complaint. Each
 * table listed here is checked for three things: that it has the number of phrases written beside
 * it, that its phrases already have the form TextNormalizer gives to a text, and that none stands
 * in it twice. Adding or removing a phrase therefore means changing its number here too, and a new
 * table is checked only once it has an entry of its own.
 */
#include <gtest/gtest.h>

#include <set>

#include "language/text_normalizer.h"
#include "language/vocabulary/agents.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/mac.h"
#include "language/vocabulary/music.h"
#include "language/vocabulary/screen.h"
#include "language/vocabulary/selection.h"
#include "language/vocabulary/system.h"
#include "language/vocabulary/time.h"
#include "language/vocabulary/writing.h"

namespace vebo {
namespace {

// One row of the check: a phrase table with the size it should have. Rows are filled by position,
// so the order of the members has to match the one in COUNTED.
struct Table {
    // Printed with a failure, since a phrase or a number alone doesn't tell which table it comes
    // from.
    const char *name;
    V::Phrases phrases;
    size_t count; ///< a phrase that is lost by accident is missed by nobody else
};

// Takes the name once and uses it twice, as text for the messages and as the table in V, so that
// the two can't drift apart: COUNTED(yes, 23) becomes Table{"yes", V::yes, 23}. A name that isn't
// in V doesn't compile.
#define COUNTED(name, count)                                                                       \
    Table {                                                                                        \
        #name, V::name, count                                                                      \
    }

// clang-format off
const Table tables[] = {
    COUNTED(confirm, 10), COUNTED(yes, 23), COUNTED(no, 13), COUNTED(leadingFillers, 19),
    COUNTED(trailingFillers, 6), COUNTED(greetings, 11), COUNTED(smallTalk, 19),
    COUNTED(cancelAll, 7), COUNTED(cancel, 13), COUNTED(notTalkingToYou, 11),
    COUNTED(dismissCores, 14), COUNTED(dismissWords, 21), COUNTED(micOff, 12), COUNTED(micOn, 11),
    COUNTED(voiceOff, 19), COUNTED(voiceOn, 13), COUNTED(stealthOn, 15), COUNTED(stealthOff, 12),
    COUNTED(topicPrefixes, 9), COUNTED(status, 18), COUNTED(usage, 16), COUNTED(clockTime, 13),
    COUNTED(clockDate, 16), COUNTED(askVerbs, 20), COUNTED(tellVerbs, 7),
    COUNTED(tellConnectors, 4), COUNTED(newSession, 5), COUNTED(sessionSwitch, 12),
    COUNTED(sessionConnectors, 8), COUNTED(newChat, 5), COUNTED(chatConnectors, 8),
    COUNTED(continueWords, 7), COUNTED(lastAnswerPrefixes, 14), COUNTED(lastSessionPrefixes, 15),
    COUNTED(historyPrefixes, 15), COUNTED(projectPrefixes, 13), COUNTED(inWords, 4),
    COUNTED(focusPrefixes, 21), COUNTED(projectStatusPrefixes, 22), COUNTED(projectConnectors, 24),
    COUNTED(projectWords, 3), COUNTED(projectTrailers, 7), COUNTED(gitSummary, 7),
    COUNTED(gitShow, 10), COUNTED(gitCommit, 9), COUNTED(gitPush, 6), COUNTED(gitPr, 9),
    COUNTED(gitMerge, 9), COUNTED(rememberPrefixes, 10), COUNTED(forgetPrefixes, 11),
    COUNTED(notePrefixes, 15), COUNTED(shortcutPrefixes, 10), COUNTED(dictateVerbs, 6),
    COUNTED(writeVerbs, 3), COUNTED(composeStarters, 27), COUNTED(musicVerbs, 12),
    COUNTED(musicSuffix, 5), COUNTED(youtubePrefix, 11), COUNTED(youtubeSuffix, 2),
    COUNTED(changeMix, 5), COUNTED(otherMoodPrefixes, 3), COUNTED(favoriteOn, 11),
    COUNTED(favoriteOff, 8), COUNTED(saveToLibrary, 8), COUNTED(playPlaylist, 7),
    COUNTED(addToPlaylist, 9), COUNTED(makePlaylist, 7), COUNTED(playlistConnectors, 6),
    COUNTED(playlistNamed, 4), COUNTED(enqueueNext, 3), COUNTED(enqueue, 7), COUNTED(calmWords, 14),
    COUNTED(focusPhrases, 3), COUNTED(focusWords, 6), COUNTED(energeticWords, 11),
    COUNTED(happyWords, 7), COUNTED(musicFillers, 34), COUNTED(drawPrefixes, 10),
    COUNTED(drawPlaces, 16), COUNTED(agentAlone, 8), COUNTED(agentPrefixes, 5),
    COUNTED(clickPrefixes, 6), COUNTED(walkthroughPrefixes, 10), COUNTED(showMePrefixes, 15),
    COUNTED(whereIs, 7), COUNTED(uiWords, 32), COUNTED(howDoI, 5), COUNTED(herePhrases, 11),
    COUNTED(briefing, 10), COUNTED(draftReply, 11), COUNTED(summarizeVerbs, 2),
    COUNTED(summaryPrefixes, 2), COUNTED(documentWords, 12), COUNTED(referenceWords, 8),
    COUNTED(textWords, 11), COUNTED(explainVerbs, 7), COUNTED(translateVerbs, 3),
    COUNTED(languageMarkers, 3), COUNTED(rewriteVerbs, 2), COUNTED(correctVerbs, 6),
    COUNTED(replyVerbs, 4), COUNTED(instructionStarters, 20), COUNTED(timerWords, 3),
    COUNTED(alarmWords, 4), COUNTED(cancelTimer, 12), COUNTED(cancelAlarm, 10),
    COUNTED(timerStatus, 14), COUNTED(remindIn, 9), COUNTED(remindLabelConnectors, 6),
    COUNTED(timerLabelConnectors, 2), COUNTED(labelStops, 3), COUNTED(indefinite, 5),
    COUNTED(dayWords, 28), COUNTED(weekWords, 2), COUNTED(thisWords, 3), COUNTED(nextWords, 3),
    COUNTED(eveningWords, 2), COUNTED(agendaPrefixes, 13), COUNTED(agendaFillers, 12),
    COUNTED(weatherPrefixes, 15), COUNTED(weatherFillers, 30), COUNTED(placeMarkers, 4),
    COUNTED(otherTimeWords, 10), COUNTED(volumeUp, 17), COUNTED(volumeDown, 17), COUNTED(mute, 12),
    COUNTED(unmute, 7), COUNTED(playPause, 19), COUNTED(nextTrack, 46), COUNTED(previousTrack, 26),
    COUNTED(restartTrack, 10), COUNTED(lock, 11), COUNTED(sleepDisplay, 10),
    COUNTED(screenshotWords, 3), COUNTED(battery, 14), COUNTED(darkOn, 11), COUNTED(darkOff, 11),
    COUNTED(darkToggle, 3), COUNTED(brightUp, 8), COUNTED(brightDown, 8), COUNTED(wifiOn, 16),
    COUNTED(wifiOff, 16), COUNTED(bluetoothOn, 7), COUNTED(bluetoothOff, 7), COUNTED(focusOn, 12),
    COUNTED(focusOff, 9), COUNTED(settingsWords, 4), COUNTED(linkWords, 22),
    COUNTED(folderWords, 2), COUNTED(newFolder, 8), COUNTED(lastDownload, 9),
    COUNTED(windowWords, 26), COUNTED(windowObjects, 4), COUNTED(browserNewTab, 5),
    COUNTED(browserCloseTab, 6), COUNTED(browserReopenTab, 7), COUNTED(browserBack, 4),
    COUNTED(browserForward, 3), COUNTED(browserReload, 7), COUNTED(openVerbs, 14),
    COUNTED(quitVerbs, 9), COUNTED(switchVerbs, 18), COUNTED(hideVerbs, 5), COUNTED(articles, 12),
    COUNTED(dotWords, 2), COUNTED(topLevelDomains, 20), COUNTED(findVerbs, 15),
    COUNTED(fileKindWords, 27), COUNTED(fileConnectors, 26), COUNTED(webFindVerbs, 4),
    COUNTED(mediaKindWords, 9), COUNTED(possessives, 5), COUNTED(resultWords, 5),
    COUNTED(searchPrefix, 13), COUNTED(googleSuffix, 4), COUNTED(chainMarkers, 7),
};
// clang-format on

/// A phrase in another form would never be found.
TEST(Vocabulary, PhrasesAreNormalAndStandOnce) {
    for (const Table &table : tables) {
        // An eleventh phrase in confirm gives 11 against 10 and fails with "confirm" in the
        // message. EXPECT, unlike ASSERT, lets the loop go on, so one run shows the failures of
        // all tables.
        EXPECT_EQ(table.phrases.size(), table.count) << table.name;
        // Starts empty for each table: the same phrase may stand in two tables, just not twice in
        // one.
        std::set<V::Phrase> seen;
        for (const V::Phrase phrase : table.phrases) {
            // The length is passed along, so the conversion doesn't look for a terminating zero.
            const QString text = QString::fromUtf8(phrase.data(), qsizetype(phrase.size()));
            // A phrase is normal if normalizing it changes nothing. "e-mail" would come out as "e
            // mail" and "perché" as "perche", so either would fail here.
            EXPECT_EQ(TextNormalizer::normalize(text), text) << table.name;
            // insert gives false in second for a phrase that is already there. The count alone
            // would miss this: a phrase overwritten with a copy of another leaves the size as it
            // was.
            EXPECT_TRUE(seen.insert(phrase).second) << table.name << ": " << phrase;
        }
    }
}

} // namespace
} // namespace vebo
