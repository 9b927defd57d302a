#include "model/notch/mascot.h"

#include "base/enum_names.h"
#include "language/agent_names.h"

namespace vebo {

MascotBrain mascotBrainOf(QStringView provider) {
    const auto agent = agentOfProgram(provider);
    if (const auto family =
            enumFromName<MascotBrain>(agent ? QString(agentEntry(*agent).family) : provider))
        return *family;
    const bool isGoogle = provider.contains(u"gemini") || provider.contains(u"antigravity") ||
                          provider.contains(u"google");
    return isGoogle ? MascotBrain::gemini : MascotBrain::cloud;
}

std::uint32_t mascotTint(std::optional<MascotBrain> brain) {
    if (!brain)
        return 0xFFFFFF;
    switch (*brain) {
    case MascotBrain::local:
        return 0xA78BFA;
    case MascotBrain::claude:
        return 0xE08A64;
    case MascotBrain::openai:
        return 0x10A37F;
    case MascotBrain::gemini:
        return 0x5B8DEF;
    case MascotBrain::cloud:
        return 0x2DD4BF;
    }
}

std::uint32_t mascotTint(MascotMood mood, std::optional<MascotBrain> brain) {
    switch (mood) {
    case MascotMood::idle:
    case MascotMood::sleeping:
        return 0xFFFFFF;
    case MascotMood::listening:
        return 0x7DD3FC;
    case MascotMood::thinking:
    case MascotMood::speaking:
        return mascotTint(brain);
    case MascotMood::waiting:
        return 0xFF5F1F;
    case MascotMood::done:
        return 0x34D399;
    case MascotMood::error:
        return 0xE24B4A;
    }
}

} // namespace vebo
