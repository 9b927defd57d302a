/*
 * Moves one real window through four arrangements and checks what PlaceWatch says of a strip of
 * the screen: whether it is free, and whether a full-screen window is there.
 */
#include "platform/place_watch.h"

#include "platform/windows.h"
#include "testing/program_window.h"
#include "testing/run_task.h"

using namespace vebo;

TEST(PlaceWatch, TellsWhatOthersShowThere) {
    SystemClock clock;
    PlaceWatch watch(clock);
    // y counts upwards from the lower edge: 868 + 32 = 900, the height of the screen, and 625 +
    // 190 / 2 = 720, half its width.
    watch.setPlace({625, 868, 190, 32}); // in the middle of the upper edge
    EXPECT_TRUE(watch.isFree());

    const auto windows = Windows::ofSystem(clock);
    const ProgramWindow film("film");
    const struct {
        WindowAction action;
        bool isFree, isFullScreen;
    } cases[] = {{WindowAction::bottom, true, false},
                 {WindowAction::maximize, false, false},
                 {WindowAction::fullscreen, false, true},
                 {WindowAction::minimize, true, false}};
    for (const auto &[action, isFree, isFullScreen] : cases) {
        EXPECT_TRUE(runTask(windows->arrange(film.id(), action)));
        EXPECT_TRUE(waitUntil([&] {
            return watch.isFree() == isFree && watch.isFullScreen() == isFullScreen;
        })) << int(action);
    }
}
