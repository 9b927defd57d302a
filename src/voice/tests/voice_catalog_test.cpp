/*
 * Checks how VoiceCatalog reads a text listing of voices, picks those of a language and finds the
 * voice chosen for one. The functions under test are static and keep nothing between calls, so the
 * cases are independent.
 */
#include "voice/voice_catalog.h"

#include <gmock/gmock.h>

using namespace vebo;
using testing::ElementsAre;

namespace {

const VoiceInfo alice{"Alice (Italiano (Italia))", "Alice", "it_IT", "Ciao, io sono Alice."};
const VoiceInfo good{"Good News", "Good News", "en_US", "Hi # there"};
const VoiceInfo sinji{"Sinji", "Sinji", "yue_HK", ""};

TEST(VoiceCatalog, ReadsTheLinesOfTheListing) {
    // The first # begins the sample, so “Hi # there” stays whole. Lines without a name, a # or a
    // language such as en_US or yue_HK are left out, and so is the heading.
    EXPECT_THAT(VoiceCatalog::parse("Alice (Italiano (Italia)) it_IT    # Ciao, io sono Alice.\n"
                                    "\n"
                                    "Voice    Language    # Sample\n"
                                    "Bruce    en_US       without a sample\n"
                                    "Upper    EN_US       # Hi\n"
                                    "en_US    # a voice without a name\n"
                                    "Good News           en_US    # Hi # there\n"
                                    "Sinji               yue_HK   # "),
                ElementsAre(alice, good, sinji));
}

TEST(VoiceCatalog, FiltersByLanguage) {
    const VoiceInfo second{"Alice", "Alice", "it_CH", ""};
    const QList<VoiceInfo> voices{good, {"Zoe", "Zoe", "it_IT", ""}, alice, second};
    // Case, separator and region don't matter, so it_CH is found as well. The result is sorted by
    // name, and the two called Alice keep their order.
    for (const char *language : {"it", "it-IT", "IT_it"})
        EXPECT_THAT(VoiceCatalog::filter(voices, language), ElementsAre(alice, second, voices[1]));
    EXPECT_TRUE(VoiceCatalog::filter(voices, "").isEmpty());
}

TEST(VoiceCatalog, FindsTheVoiceChosenForALanguage) {
    const auto voice = [](const QVariant &id) { return QVariantMap{{"voiceId", id}}; };
    // A flat list in which a language is followed by its choice. The odd entries must be passed
    // over: a number as language, a text as choice, and “fr” at the end with nothing after it.
    const QVariantList selections{
        7,    voice("a"),    "EN", "no selection", "en", voice("org.voices.Annie"),
        "it", QVariantMap(), "it", voice("b"),     "fr"};
    const auto label = [&](const char *language) {
        return VoiceCatalog::systemVoiceLabel(VoiceCatalog::voiceID(selections, language));
    };
    // en-GB finds the choice for “en”, and the label is what follows the last dot of the ID.
    EXPECT_EQ(label("en-GB"), "Annie");
    EXPECT_EQ(label("it"), std::nullopt) << "the first choice counts, though it names no voice";
    EXPECT_EQ(label("fr"), std::nullopt);
}

} // namespace
