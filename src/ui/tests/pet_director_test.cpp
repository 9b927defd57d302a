#include <gtest/gtest.h>

#include "ui/pet/pet_director.h"

using namespace vebo;

namespace {

using enum PetSceneKind;

const PetEvent bash{PetEventKind::tool, "Bash"};
const PetEvent edit{PetEventKind::tool, "Edit"};
const PetEvent read{PetEventKind::tool, "Read"};
const PetEvent done{PetEventKind::done};
const PetEvent failed{PetEventKind::failed};
const PetEvent waiting{PetEventKind::waiting};
const PetEvent timer{PetEventKind::timer};
const PetEvent track{PetEventKind::track};
const PetEvent idle{PetEventKind::idle};

/// A director whose scenes end as soon as they have started.
struct Stage {
    PetDirector director{};

    std::optional<PetSceneKind> play(const PetEvent &event, milliseconds now) {
        const auto cue = director.cue(event, {}, now);
        if (cue)
            EXPECT_FALSE(director.finish(now));
        return cue ? std::optional(cue->kind) : std::nullopt;
    }
};

TEST(PetDirector, KeepsItsPauses) {
    struct Case {
        const char *name;
        std::vector<std::tuple<PetEvent, milliseconds, std::optional<PetSceneKind>>> events;
    };
    const std::optional<PetSceneKind> nothing;
    const Case cases[] = {
        {"the same news", {{done, 0s, bloom}, {done, 7999ms, nothing}, {done, 8s, bloom}}},
        {"other news", {{done, 0s, bloom}, {failed, 1s, droop}, {waiting, 2s, knock}}},
        {"decoration", {{done, 0s, bloom}, {timer, 19999ms, nothing}, {timer, 20s, chime}}},
        {"coding",
         {{edit, 0s, weave}, {track, 20s, groove}, {bash, 49s, nothing}, {bash, 50s, whirl}}},
        {"shell", {{bash, 0s, whirl}, {bash, 60s, scan}, {bash, 120s, whirl}, {bash, 180s, scan}}},
        {"edits", {{edit, 0s, weave}, {edit, 60s, whirl}, {edit, 120s, weave}}},
        {"reading", {{read, 0s, scan}, {read, 60s, weave}, {read, 120s, scan}}},
        {"naps", {{idle, 0s, nap}, {idle, 24h, nothing}, {track, 24h, groove}, {idle, 25h, nap}}},
        {"unknown tools", {{{PetEventKind::tool, "bash"}, 0s, nothing}}},
    };
    for (const Case &test : cases) {
        Stage stage;
        for (const auto &[event, now, scene] : test.events)
            EXPECT_EQ(stage.play(event, now), scene) << test.name << " at " << now.count() << " ms";
    }
}

TEST(PetDirector, OnlyTheNewestImportantNewsWaitsForTheSceneToEnd) {
    PetDirector director;
    EXPECT_TRUE(director.cue(edit, {}, 0s));
    EXPECT_FALSE(director.cue(failed, {}, 1s));
    EXPECT_FALSE(director.cue(waiting, {}, 2s));
    EXPECT_FALSE(director.cue(timer, {}, 3s));
    EXPECT_EQ(director.finish(5s), PetCue{knock});
    EXPECT_FALSE(director.finish(9s));
}

TEST(PetDirector, ClearingTheStageForgetsWhatWaitsButNotThePauses) {
    PetDirector director;
    director.cue(edit, {}, 0s);
    director.cue(failed, {}, 1s);
    director.clear();
    EXPECT_FALSE(director.finish(2s));
    EXPECT_FALSE(director.cue(timer, {}, 3s));
}

TEST(PetDirector, DoesNothingAtTheWrongMoment) {
    for (const PetContext &context : {PetContext{.petScenes = false},
                                      {.stealth = true},
                                      {.reduceMotion = true},
                                      {.notchOpen = true},
                                      {.buddyOut = true},
                                      {.userAway = true}}) {
        PetDirector director;
        EXPECT_FALSE(director.cue(done, context, 0s));
        director.cue(edit, {}, 1s);
        EXPECT_FALSE(director.cue(done, context, 2s));
        EXPECT_FALSE(director.finish(3s)) << "it waited";
    }
}

TEST(PetDirector, ScansFromBothSidesInTurn) {
    PetDirector director;
    for (int number = 0; number < 4; ++number) {
        // Every second scan takes the place of a repeated whirl.
        const auto cue = director.cue(number % 2 ? bash : read, {}, number * 2min);
        ASSERT_TRUE(cue);
        EXPECT_EQ(cue->kind, scan);
        EXPECT_EQ(cue->mirrored, number % 2 == 1);
        director.finish(number * 2min + 5s);
        director.cue(bash, {}, number * 2min + 1min);
        director.finish(number * 2min + 65s);
    }
}

TEST(PetDirector, LongJobsHeatThePet) {
    for (const auto &[seconds, isHeated] : {std::pair(180., false), {181., true}}) {
        PetDirector director;
        EXPECT_EQ(director.cue(edit, {.jobSeconds = seconds}, 0s)->heated, isHeated);
    }
}

} // namespace
