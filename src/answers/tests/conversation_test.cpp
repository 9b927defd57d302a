#include <gtest/gtest.h>

#include "answers/conversation/call_transcript.h"
#include "answers/conversation/question_detector.h"
#include "answers/conversation/question_joiner.h"
#include "answers/conversation/stealth_topic.h"
#include "base/enum_names.h"

using namespace vebo;
using enum SpeakerOrigin;

namespace {

TEST(QuestionDetector, GoesByTheWords) {
    const std::pair<QString, std::string> cases[] = {
        {"Allora, che cos'è la fotosintesi", "question: che cos'è la fotosintesi"},
        {"ok so what is the capital of france", "question: what is the capital of france"},
        {"il cielo è blu?", "question: il cielo è blu?"},
        {"È vero che la terra è piatta?", "question: È vero che la terra è piatta?"},
        {"e' vero che piove", "fragment: e' vero che piove"},
        {"E, perché il cielo è blu", "question: perché il cielo è blu"},
        {"Parliamo di storia?", "question: Parliamo di storia?"},
        {"walk me through", "fragment: walk me through"},
        {"Dammi un attimo, cosa dicevo?", "fragment: Dammi un attimo, cosa dicevo?"},
        {"Okay, let's move on", "fragment: let's move on"},
        {"can you hear me", ""},
        {"Mi senti?", ""},
        {"Vebo, che ore sono?", ""},
        {"Si va bene", ""},
        {QString("la ").repeated(26), ""},
        {"Allora, oggi ripassiamo la Rivoluzione francese.", "topic: la Rivoluzione francese"},
        {"L'argomento di oggi è la cellula", "topic: la cellula"},
        {"adesso passiamo alla chimica", "topic: chimica"},
        {"Parliamo di ...", ""},
    };
    for (const auto &[text, expected] : cases) {
        QString found;
        if (const auto candidate = QuestionDetector::classify(text))
            found += enumName(candidate->kind) + ": " + candidate->text;
        if (const auto topic = QuestionDetector::announcedTopic(text))
            found += "topic: " + *topic;
        EXPECT_EQ(found.toStdString(), expected) << qPrintable(text);
    }
}

TEST(QuestionJoiner, JoinsWhatAPauseHasCut) {
    struct Case {
        const char *first, *second;
        std::string joined;
        milliseconds after = 6s;
        SpeakerOrigin origin = them;
    };
    for (const auto &[first, second, joined, after, origin] : {
             Case{"Tra la mitosi", "e la meiosi?", "Tra la mitosi e la meiosi?"},
             Case{"Spiegami il?", " ciclo ", "Spiegami il ciclo"},
             Case{"Della storia...", "di Roma", "Della storia di Roma"},
             Case{"Mi parli della", "guerra", "", 6500ms},
             Case{"Mi parli della", "guerra", "", 1s, room},
             Case{"Che cos'è la fotosintesi?", "e la respirazione?", ""},
             Case{"Che differenza c'è", "Quanto costa", ""},
             Case{"Oggi piove", "È vero che nevica", ""},
         }) {
        QuestionJoiner joiner;
        joiner.join(first, them, 0s);
        const QuestionJoiner::Joined result = joiner.join(second, origin, after);
        EXPECT_EQ(result.joined ? result.text.toStdString() : "", joined) << first;
    }
}

TEST(OverheardWords, TellTheSameQuestionFromALikeOne) {
    const QString question = "what is the capital of sweden";
    for (const auto &[other, isSame] : {std::pair{"what is the capital of norway", false},
                                        {"what's the capital of sweden", true},
                                        {"so what was the capital of sweden again", true},
                                        {"qual è la capitale della svezia", false}}) {
        EXPECT_EQ(isSameQuestion(question, other), isSame) << other;
        EXPECT_EQ(isSameQuestion(other, question), isSame) << other;
    }
}

TEST(CallTranscript, KeepsEachSentenceOnceForFourMinutes) {
    CallTranscript transcript;
    transcript.add(room, "che ore sono", 0s);
    transcript.add(them, "Che ore sono?", 1s);
    transcript.add(you, "che ore sono", 2s);
    transcript.add(you, "che ore sono", 5s);
    EXPECT_EQ(transcript.rendered(240s, Language::english),
              "Them: che ore sono\nYou: che ore sono");
    EXPECT_EQ(transcript.rendered(241s, Language::italian), "Tu: che ore sono");
    for (int i = 0; i < 30; ++i)
        transcript.add(room, QString::number(i), 6s);
    EXPECT_EQ(transcript.recent(6s).first().text, "0");
}

TEST(CallTranscript, FindsNamesAndAcronyms) {
    CallTranscript transcript;
    transcript.add(them, "ho parlato con Marco. Lunedì arriva Anna dell'Aquila", 0s);
    transcript.add(them, "OK la NASA e A (Roma), Marco", 0s);
    EXPECT_EQ(transcript.terms(0s), QStringList({"Marco", "Anna", "OK", "NASA", "Roma"}));
}

TEST(CallTranscript, DropsTheEchoOfTheCall) {
    using Source = StealthBand::Source;
    CallTranscript transcript;
    const auto inRoom = [&](milliseconds at, Source listenedTo, VoiceVerdict voice) {
        return transcript.speakerOf(Source::room, "che ore sono ora", at, listenedTo, voice);
    };
    EXPECT_EQ(
        transcript.speakerOf(Source::call, "Che ore sono?", 0s, Source::call, VoiceVerdict::you),
        them);
    transcript.add(them, "Che ore sono?", 0s);
    EXPECT_EQ(inRoom(4s, Source::call, VoiceVerdict::other), std::nullopt);
    EXPECT_EQ(inRoom(4500ms, Source::call, VoiceVerdict::other), you);
    EXPECT_EQ(inRoom(5s, Source::room, VoiceVerdict::you), you);
    EXPECT_EQ(inRoom(5s, Source::room, VoiceVerdict::unknown), room);
}

TEST(StealthTopic, TheUsersOwnStays) {
    StealthTopic topic;
    topic.suggest("**Storia · Roma.**");
    topic.set("**");
    EXPECT_EQ(topic.parts(), QStringList({"Storia", "Roma"}));
    topic.set(QString(80, 'x'));
    topic.suggest("Biologia");
    EXPECT_EQ(topic.subject, QString(60, 'x'));
}

} // namespace
