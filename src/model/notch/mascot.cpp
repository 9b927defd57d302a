/*
 * Turns a provider's identifier into a family of brains, and a mood with that family into a
 * colour. Each table has an entry for every value of its enum, so a new value needs one too.
 */
#include "model/notch/mascot.h"

#include "base/case_table.h"
#include "language/agent_names.h"

namespace vebo {

MascotBrain mascotBrainOf(QStringView provider) {
    const auto agent = agentOfProgram(provider);
    // A known agent counts by its family, any other provider by its own name. Only what names no
    // family goes on to the search for Google's names, and after that to cloud.
    if (const auto family =
            enumFromName<MascotBrain>(agent ? QString(agentEntry(*agent).family) : provider))
        return *family;
    const bool isGoogle = provider.contains(u"gemini") || provider.contains(u"antigravity") ||
                          provider.contains(u"google");
    return isGoogle ? MascotBrain::gemini : MascotBrain::cloud;
}

std::uint32_t mascotTint(MascotMood mood, std::optional<MascotBrain> brain) {
    constexpr std::uint32_t white = 0xFFFFFF;
    static constexpr CaseTable<MascotBrain, std::uint32_t> ofBrains({
        {MascotBrain::local, 0xA78BFA},
        {MascotBrain::claude, 0xE08A64},
        {MascotBrain::openai, 0x10A37F},
        {MascotBrain::gemini, 0x5B8DEF},
        {MascotBrain::cloud, 0x2DD4BF},
    });
    using enum MascotMood;
    static constexpr CaseTable<MascotMood, std::uint32_t> ofMoods({
        {idle, white},
        {listening, 0x7DD3FC},
        {thinking, white},
        {speaking, white},
        {waiting, 0xFF5F1F},
        {done, 0x34D399},
        {error, 0xE24B4A},
        {sleeping, white},
    });
    // Without a brain, thinking and speaking are white. Listening stays 0x7DD3FC whichever brain
    // answers.
    const bool showsBrain = brain && (mood == thinking || mood == speaking);
    return showsBrain ? ofBrains[*brain] : ofMoods[mood];
}

} // namespace vebo
