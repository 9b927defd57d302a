/*
 * Runs sentences through the intent parser and compares what it understood, mostly as compact
 * JSON. Large tables live in headers as plain text and are walked by two helpers: one expects the
 * exact JSON for each sentence, the other only its beginning for many ways to say the same. The
 * context passed along decides much of the result, so each table comes with the project names,
 * folders or flags it needs. Further tests cover follow-up requests, cautious guesses and extreme
 * input.
 */
#include <gtest/gtest.h>

#include <QJsonDocument>

#include "language/intent_json.h"
#include "language/intent_parser.h"
#include "language/tests/intent_cases.h"
#include "language/tests/plain_commands.h"

namespace vebo {
namespace {

void check(const char *table, const ParseContext &context) {
    for (const QString &line : QString::fromUtf8(table).split(u'\n')) {
        if (line.isEmpty() || line.startsWith(u'#'))
            continue;
        // The separator includes its spaces, so an arrow without them leaves the line in one part.
        const QStringList parts = line.split(QStringLiteral(" → "));
        // A malformed line ends this helper, not only the current round, because ASSERT returns
        // from the function; the rows after it are then not checked.
        ASSERT_EQ(parts.size(), 2) << qPrintable(line);
        const QJsonDocument json(toJson(IntentParser::parse(parts[0], context)));
        // Standard strings let a failure print both sides as readable text.
        EXPECT_EQ(json.toJson(QJsonDocument::Compact).toStdString(), parts[1].toStdString())
            << qPrintable(parts[0]);
    }
}

TEST(IntentParser, UnderstandsRequests) {
    check(intentCases, {});
}

/// A line with a meaning is followed by lines with ways to say it.
void checkCommands(const char *table, const ParseContext &context) {
    // Holds for all lines up to the next meaning. A table has to open with a meaning, since every
    // text starts with an empty one.
    QByteArray meaning;
    for (const QString &line : QString::fromUtf8(table).split(u'\n', Qt::SkipEmptyParts)) {
        // Dropping the closing bracket turns the meaning into a prefix: ["ask",null] becomes
        // ["ask",null and so also fits an answer with more values behind it.
        if (line.startsWith(u'['))
            meaning = line.chopped(1).toUtf8();
        if (line.startsWith(u'[') || line.startsWith(u'#'))
            continue;
        // The pieces keep the spaces around the bars and the indentation, so the parser has to
        // cope with those too; only the failure message trims them.
        for (const QString &command : line.split(u'|')) {
            const QJsonDocument json(toJson(IntentParser::parse(command, context)));
            const QByteArray understood = json.toJson(QJsonDocument::Compact);
            EXPECT_TRUE(understood.startsWith(meaning))
                << qPrintable(command.trimmed()) << " means " << understood.constData()
                << ", and not " << meaning.constData() << ']';
        }
    }
}

TEST(IntentParser, UnderstandsPlainCommands) {
    checkCommands(plainCommands, {.projectNames = {"Orto"}});
    // Phrases such as "open 1" refer to a found file only while there are results. Spoken
    // positions start at one and the index at zero, with -1 for the last.
    checkCommands(commandsAfterSearch, {.hasFileResults = true});
}

TEST(IntentParser, ToldInShortLeavesOutWhatCameLater) {
    // The short form drops some values and trims others: the alarm loses "monday" and StopJob its
    // 3, while "Paris, Texas" becomes "Paris" and "friday afternoon" becomes "friday".
    const std::pair<Intent, const char *> cases[] = {
        {intent::Alarm{7, 0, "gym", "monday"}, R"(["alarm",7,0,"gym"])"},
        {intent::Weather{"Paris, Texas", std::nullopt, true}, R"(["weather","Paris",null])"},
        {intent::Volume{{.kind = VolumeChange::Kind::up}}, R"(["volume","up"])"},
        {intent::Volume{{.level = 30}}, R"(["volume","set",30])"},
        {intent::Selection{}, R"(["selection","explain"])"},
        {intent::Git{}, R"(["git","summary"])"},
        {intent::Git{GitCommand::push, "Orto"}, R"(["git","push","Orto"])"},
        {intent::StopJob{3, "Orto", "codex"}, R"(["stopJob","Orto","codex"])"},
        {intent::PlayMix{MusicMood::calm, true}, R"(["playMix","calm"])"},
        {intent::SettingsPane{"wifi"}, R"(["settingsPane","x-apple.systempreferences:wifi"])"},
        {intent::Agenda{"friday afternoon"}, R"(["agenda","friday"])"},
        {intent::OpenFolder{FolderKind::cloud}, R"(["openFolder","iCloud"])"},
        {intent::Ask{{}, "why", {}, false}, R"(["ask",null,"why",null,false])"},
    };
    for (const auto &[intent, expected] : cases)
        EXPECT_EQ(QJsonDocument(toShortJson(intent)).toJson(QJsonDocument::Compact).toStdString(),
                  expected);
}

TEST(IntentParser, TakesShortWordsAsTheAnswerThatIsAwaited) {
    check(answerCases, {.awaitingAnswer = true});
}

TEST(IntentParser, KnowsProjectsFoldersAndFoundFiles) {
    check(contextCases, {.projectNames = {"Orto", "MyCoolApp"},
                         .folders = {{"scaricati", FolderKind::downloads}},
                         .hasFileResults = true});
}

TEST(IntentParser, KnowsProgramsAndMusic) {
    const auto isOneOf = [](const QStringList &names) {
        // The names are captured by value, so the returned function doesn't depend on the argument
        // of the outer one. The lookup minds case, and a name has to arrive spelled as in the
        // list.
        return [names](const QString &name) { return names.contains(name); };
    };
    check(namesCases,
          {.isProgram = isOneOf({"firefox", "slack"}),
           .isMusic = isOneOf({"via con me", "questo piccolo grande amore", "radio ga ga",
                               "it must have been love", "calm down", "marta"})});
}

TEST(IntentParser, GoesOnFromTheRequestBefore) {
    struct Case {
        const char *before, *text;
        // Cases that leave this out expect that the text does not continue the request before.
        Intent meaning = intent::None();
    };
    // A sequel replaces what it names and keeps the rest: after "weather in Rome on friday", "and
    // at home?" clears the place but keeps the day. A question that stands by itself, such as
    // "what's the weather?" after Rome, inherits nothing.
    const Case cases[] = {
        {"weather in Rome", "and tomorrow?", intent::Weather{"Rome", "tomorrow"}},
        {"che tempo fa domani", "e a Milano?", intent::Weather{"Milano", "domani"}},
        {"what's the weather", "what about London", intent::Weather{"London", std::nullopt}},
        {"weather in Rome", "and on Friday?", intent::Weather{"Rome", "friday"}},
        {"my city is Oslo", "do I need a coat?", intent::Weather{"Oslo", std::nullopt}},
        {"weather in Rome on friday", "and at home?", intent::Weather{std::nullopt, "friday"}},
        {"weather in Rome", "no, I meant Milan", intent::Weather{"Milan", std::nullopt}},
        {"che tempo fa a Roma", "volevo dire domani", intent::Weather{"Roma", "domani"}},
        {"weather in Paris, Texas", "and tomorrow?", intent::Weather{"Paris, Texas", "tomorrow"}},
        {"weather in Oslo on saturday", "do I need an umbrella?",
         intent::Weather{"Oslo", "saturday"}},
        {"che tempo fa a Roma domani", "e serve l'ombrello?", intent::Weather{"Roma", "domani"}},
        {"weather in Rome", "what's the weather?"},
        {"weather tomorrow", "is it raining?"},
        {"weather in Rome", "Perfect"},
        {"weather in Rome", "and why?"},
        {"cosa ho oggi", "e domani?", intent::Agenda{"domani"}},
        {"volume 30", "and tomorrow?"},
        {"alarm at 7 tomorrow", "and 730", intent::Alarm{7, 30, {}, "tomorrow"}},
        {"sveglia alle 7", "e alle 8", intent::Alarm{8, 0, {}, {}}},
        {"timer 5 minutes", "and 3 minutes for the eggs", intent::Timer{180, "eggs"}},
    };
    // The earlier request goes through the parser too, so a change in how it is read can also fail
    // here. No sequel and a sequel of None count as the same.
    for (const Case &one : cases)
        EXPECT_EQ(IntentParser::sequel(one.text, IntentParser::parse(one.before))
                      .value_or(intent::None()),
                  one.meaning)
            << one.text;
    // These need no request before them: the plain parser already takes them for a timer of 5 * 60
    // = 300 seconds.
    for (const char *text : {"and one for 5 minutes", "e uno di 5 minuti"})
        EXPECT_EQ(IntentParser::parse(text), Intent(intent::Timer{300, std::nullopt})) << text;
    // With true as the last argument a bare word is enough: "roma" fills the empty place, and
    // "domani" stays.
    EXPECT_EQ(IntentParser::sequel("roma", intent::Weather{std::nullopt, "domani"}, true),
              Intent(intent::Weather{"roma", "domani"}));
    EXPECT_EQ(
        IntentParser::sequel("weather in Paris", intent::Weather{std::nullopt, "domani"}, true),
        Intent(intent::Weather{"Paris", "domani"}));
    // Even then, a text that is clearly another request must not be swallowed as a place.
    for (const char *text : {"who was Galileo", "tell a joke", "chiama mamma", "apri Safari"})
        EXPECT_FALSE(IntentParser::sequel(text, intent::Weather(), true)) << text;
}

TEST(IntentParser, GuessesWhatDoesNoHarm) {
    const auto likely = [](const char *text) {
        return IntentParser::likely(text).value_or(intent::None());
    };
    // A guessed title is marked as only owned, and keeps "in the kitchen" because nothing tells
    // whether that belongs to it.
    EXPECT_EQ(likely("play Azzurro in the kitchen"),
              Intent(intent::PlayMusic{.what = "Azzurro in the kitchen", .isOnlyOwned = true}));
    EXPECT_EQ(likely("che tempo fa a Roma a Ferragosto"),
              Intent(intent::Weather{"Roma", std::nullopt}));
    EXPECT_EQ(likely("find the holiday photo"),
              Intent(intent::FindFiles{"holiday", FileKind::image}));
    EXPECT_EQ(likely("put on some music for dinner"), Intent(intent::PlayMix{}));
    EXPECT_EQ(likely("annota il latte"), Intent(intent::Note{"il latte"}));
    EXPECT_EQ(likely("remind me to call dad"), Intent(intent::AddReminder{"call dad"}));
    EXPECT_EQ(likely("svegliami alle 8 invece"), Intent(intent::Alarm{8, 0}));
    // A guess here would lose or reverse something: "dopo cena" is a time that would vanish from
    // the reminder, and "cancel my 7 am alarm" must not set one.
    for (const char *text :
         {"ricordami di chiamare papà dopo cena", "remind me to call dad on sunday the 3rd",
          "cancel my 7 am alarm", "metti un timer", "metti in pausa il timer",
          "put on a timer for the pasta", "cerca idraulico nelle note", "find my notes on Rome"})
        EXPECT_EQ(likely(text), Intent(intent::None())) << text;
}

TEST(IntentParser, AnswersToWhateverIsPasted) {
    const auto intentOf = [](const QString &text) { return IntentParser::parse(text); };
    // One half of a surrogate pair, which is no valid character by itself. Alone it means nothing,
    // but within dictated text it has to come through unchanged.
    const QString half(QChar(0xD83D));
    EXPECT_EQ(intentOf(QString(100'000, u'(')), Intent(intent::None{}));
    EXPECT_EQ(intentOf(half), Intent(intent::None{}));
    // The direction marks and the zero-width space are invisible, and must not keep the command
    // from being recognised.
    EXPECT_EQ(intentOf("\u202Eapri\u200B Safari\u202C"), Intent(intent::OpenApp{"safari"}));
    EXPECT_EQ(intentOf("digita " + half + "b"), Intent(intent::Write{half + "b"}));
    // A number too large for a timer turns the whole sentence into a question, with its text
    // intact.
    const QString endless = "timer di " + QString(1000, u'9') + " minuti";
    EXPECT_EQ(intentOf(endless), Intent(intent::Ask{std::nullopt, endless, std::nullopt, false}));
    const QString pasted = QString("line ").repeated(10'000);
    EXPECT_EQ(intentOf("codex fix this: " + pasted),
              Intent(intent::Ask{AITarget::codex, "fix this: " + pasted, std::nullopt, false}));
    // Compares an overlong name with a short project name; it has to end as a question and not as
    // a switch to "Orto".
    const QString longName(100'000, u'x');
    EXPECT_EQ(IntentParser::parse("lavoriamo su " + longName, {.projectNames = {"Orto"}}),
              Intent(intent::Ask{std::nullopt, "lavoriamo su " + longName, std::nullopt, false}));
}

} // namespace

TEST(IntentParser, LeavesWhatATalkWasAboutToABrain) {
    // "restaurant" occurs in this talk and "beatles" does not, which alone decides between a
    // question and a web search.
    const ParseContext context{.talk = "Dinner is at the restaurant Da Gino."};
    EXPECT_TRUE(std::holds_alternative<intent::Ask>(
        IntentParser::parse("search for the restaurant", context)));
    EXPECT_EQ(IntentParser::parse("search for the beatles", context),
              Intent(intent::WebSearch{"the beatles"}));
}

TEST(IntentParser, CourtesyAloneIsAboutNoControl) {
    for (const char *request : {"ok", "va bene", ""})
        EXPECT_FALSE(IntentParser::aboutControl(request, {})) << request;
}

} // namespace vebo
